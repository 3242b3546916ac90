/*
 * Plays a poster as a timed film and reports whether it was seen to its end. Play stores the
 * poster and the callback and then shows the window; OnOpening resets the time and builds the
 * page. OnFrame adds up the time and hides the window when it is full, and the skip key hides it
 * too. Both ways end in OnClosing, which judges by the time watched alone.
 */
using SparkVale.Engine;
using SparkVale.Game.Board;
using SparkVale.Game.Social;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Offers;

/// <summary>Shows a poster for five seconds. Closing it before skips the film.</summary>
public sealed class FilmWindow : GameWindow, IFrame
{
    public const float Length = 5;

    /// <summary>The most that one frame counts: a film does not run on in a minimized window.</summary>
    const float LongestFrame = 0.1f;

    const float KeeperX = 400, KeeperLine = 278, HouseX = 790, HouseLine = 288, SloganLine = 490, FootLine = 600;

    static readonly SKRect Picture = new(240, 124, 1040, 446), Progress = new(240, 532, 1040, 560), House = new(-190, -146, 190, 146);

    /// <summary>
    /// Gives the page something to draw if the window opens without Play.
    /// </summary>
    Poster poster = Posters.All[0];
    Action<AdvertResult>? answer;
    float watched;

    /// <param name="done">Called once.</param>
    public void Play(Poster next, Action<AdvertResult> done)
    {
        (poster, answer) = (next, done);
        // Comes last, as OnOpening reads the poster.
        Show();
    }

    public void OnFrame(float seconds)
    {
        // Counts real time, not the seconds passed in. A frame of 2 seconds adds only 0.1, so the
        // film needs about fifty frames at least.
        watched += Math.Min(Scene.Clock.RealDelta, LongestFrame);
        if (watched >= Length) Hide();
    }

    protected override void OnOpening()
    {
        watched = 0;
        Page.Clear();
        Dusk.Over(Page, Dusk.Full);
        Frame(new(200, 60, 1080, 660), poster.Term);
        Page.Fill("ui/dish", Picture);
        var stage = Page.Add(new Node("poster") { Clip = SKRect.Inflate(Picture, -6, -6) });
        var rays = stage.AddRays(HouseX, HouseLine, size: 900, SKColors.White);
        var house = stage.Add(new Node("house", HouseX, HouseLine));
        house.Add(new MapObjectIcon(poster.House, House));
        stage.Bust(poster.Keeper, KeeperX, KeeperLine, size: 0.86f);
        Motions.Play("Glory", [rays, house]);
        Page.Ink(poster.Term + "_text", Middle, SloganLine, size: 26, Room, lines: 2);
        // The bar asks again for its share: 2.5 seconds watched make it half full.
        Page.Bar(Progress, () => watched / Length, "amber");
        Page.Ink("ui_film_hint", Picture.Left, FootLine, size: 19, room: 580, SKTextAlign.Left, Kit.Heading);
        Page.Key(Picture.Right - 100, FootLine, width: 200, "ui_skip", Hide, Tone.Grey, isSmall: true);
    }

    protected override void OnClosing() => Answer(watched >= Length ? AdvertResult.Finished : AdvertResult.Skipped);
    protected override void OnClosed() => Page.Clear(); // gives the portrait back
    /// <summary>
    /// Answers a caller whose window goes away without closing; after a closing there is no
    /// callback left and this does nothing.
    /// </summary>
    protected override void OnDestroyed() => Answer(AdvertResult.Skipped);

    void Answer(AdvertResult result)
    {
        var done = answer;
        // Emptied before the call, so a callback that starts the next film at once does not lose
        // its own answer.
        answer = null;
        done?.Invoke(result);
    }
}
