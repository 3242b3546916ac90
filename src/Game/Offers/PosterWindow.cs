/*
 * Shows one of the town's posters for a short time, with the reward beside the progress bar, and
 * tells the caller how it ended. Posters.Show picks the poster and calls Play, which keeps it with
 * the callback and shows the window. The frames add up the time until it is full, then hide the
 * window, as the skip key does earlier. OnClosing turns the time watched into Finished or Skipped;
 * paying is left to whoever gets that answer.
 */
using SparkVale.Engine;
using SparkVale.Game.Board;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Offers;

/// <summary>Shows a poster for three seconds, and what that pays. Closing it before pays nothing.</summary>
public sealed class PosterWindow : GameWindow, IFrame
{
    public const float Length = 3;

    /// <summary>The most that one frame counts: it does not run on in a minimized window.</summary>
    const float LongestFrame = 0.1f;

    const float KeeperX = 400, KeeperLine = 278, HouseX = 810, HouseLine = 288, WareX = 604, WareLine = 376, SloganLine = 492, FootLine = 576;

    static readonly SKRect picture = new(240, 124, 1040, 446), progress = new(240, 562, 700, 590), houseBox = new(-190, -146, 190, 146);

    Poster poster = Posters.All[0];
    /// <summary>
    /// Null while nobody waits for a result.
    /// </summary>
    Action<AdvertResult>? answer;
    float watched;

    /// <param name="done">Called once.</param>
    public void Play(Poster next, Action<AdvertResult> done)
    {
        (poster, answer) = (next, done);
        // Poster and callback are in place by now; opening draws the one and closing answers the
        // other.
        Show();
    }

    public void OnFrame(float seconds)
    {
        // A long pause between two frames adds 0.1 at most, so nobody gets to the end by leaving
        // the game: it takes about thirty frames at least.
        watched += Math.Min(Scene.Clock.RealDelta, LongestFrame);
        if (watched >= Length) Hide();
    }

    protected override void OnOpening()
    {
        // The window is used again, and time left from the last poster would end this one early.
        watched = 0;
        Page.Clear();
        Dusk.Over(Page, Dusk.Full);
        Frame(new(200, 60, 1080, 640), poster.Term);
        Page.Fill("ui/dish", picture);
        var stage = Page.Add(new Node("poster") { Clip = SKRect.Inflate(picture, -6, -6) });
        var rays = stage.AddRays(HouseX, HouseLine, size: 900, SKColors.White);
        var house = stage.Add(new Node("house", HouseX, HouseLine));
        house.Add(new MapObjectIcon(poster.House, houseBox));
        stage.Bust(poster.Keeper, KeeperX, KeeperLine, size: 0.86f);
        var ware = stage.Put(poster.Ware.Picture, WareX, WareLine, size: 1.9f).Node;
        stage.Add(new MotionLayers().With(stage.Add(new Node("steam")), "over"));
        Motions.Play("Glory", [rays, house]);
        // The ware moves by itself, as its poster says, while the rays and the house share one
        // motion.
        Motions.Play(poster.Ware.Motion, [ware]);
        Page.Ink(poster.Term + "_text", Middle, SloganLine, size: 30, Room);
        Page.Bar(progress, () => watched / Length, "amber");
        // Without a reward set, the poster runs just the same and the place beside the bar stays
        // free.
        if (AdsController.Instance.Reward != null) ShowReward();
        Page.Key(picture.Right - 90, FootLine, width: 180, "ui_skip", Hide, Tone.Grey, isSmall: true);
    }

    /// <summary>At the end of the bar.</summary>
    void ShowReward()
    {
        // This call also fills count, so the picture has to come before the text. They stand at
        // 734 and 762, right of the bar's end at 700 and level with its middle.
        Page.Put($"Prizes/{AdsController.Instance.GetRewardSetting(out string count)}", progress.Right + 34, FootLine, size: 0.62f);
        Page.Ink(Words.Plain($"+{count}"), progress.Right + 62, FootLine, size: 26, room: 70, SKTextAlign.Left).Weight = Weight.Black;
    }

    /// <summary>
    /// Hiding at the full time leaves watched at 3 or more, so it counts as Finished; a skip at 2.9
    /// does not.
    /// </summary>
    protected override void OnClosing() => Answer(watched >= Length ? AdvertResult.Finished : AdvertResult.Skipped);
    protected override void OnClosed() => Page.Clear(); // gives the portrait back
    protected override void OnDestroyed() => Answer(AdvertResult.Skipped);

    void Answer(AdvertResult result)
    {
        // Taken out first, so closing and then destroying the window gives one answer, and a new
        // Play from within the callback keeps its own.
        var done = answer;
        answer = null;
        done?.Invoke(result);
    }
}
