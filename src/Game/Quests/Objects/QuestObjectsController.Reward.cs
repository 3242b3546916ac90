using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Cutscenes;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;
using SparkVale.Tutorials;
using static SparkVale.Quests.PuzzleQuestRewardDescription;

namespace SparkVale.Quests;

// The reward: the camera's flight, the scene, and the prizes with the jigsaw piece.
public sealed partial class QuestObjectsController
{
    /// <summary>Seconds for which a piece of the first jigsaw lies before it flies: a new player reads what it is.</summary>
    const float PieceLies = 1.5f;

    /// <summary>Seconds in which the jigsaw's key answers a piece that has landed.</summary>
    const float KeyAnswers = 0.3f;

    /// <summary>Seconds in which the light that the camera has followed gives way to that of the reward's scene.</summary>
    const float LightHolds = 0.4f, LightFades = 0.5f;

    /// <summary>From the middle of the view to where such a piece appears, in the town's plane: clear of a scroll, and before a house.</summary>
    static readonly Vector2 pieceOffset = new(-0.6f, -0.7f);

    readonly List<Payout> handedOver = [];
    Routine? rewarding;

    public bool IsRewarding => rewarding is { IsRunning: true };

    static bool IsRewardDue(PuzzleQuest quest) =>
        quest.State is QuestState.Completed or QuestState.Rewarding && !State.Player.WasCurrentQuestRewarded;

    /// <summary>Shows the reward of a quest whose levels are won, and leads on to its finish dialog. A second call is ignored.</summary>
    /// <param name="piecePlace">Where a window shows the jigsaw piece, on the canvas: it flies from there at once. Else it appears in town.</param>
    /// <param name="dropsScroll">Whether a scroll tells of a new decoration, if the reward has one.</param>
    public void TakeReward(PuzzleQuest quest, Vector2? piecePlace = null, bool dropsScroll = true)
    {
        if (!IsRewarding) rewarding = Run(Reward(quest, piecePlace, dropsScroll), rescue: story.OnPuzzleQuestRewarded);
    }

    IEnumerable<Wait> RewardWhenCalm(PuzzleQuest quest)
    {
        yield return Wait.Until(IsCalm);
        yield return Wait.Run(Reward(quest));
    }

    IEnumerable<Wait> Reward(PuzzleQuest quest, Vector2? piecePlace = null, bool dropsScroll = true)
    {
        if (!IsRewardDue(quest)) yield break;
        using var held = Holds.Of(TouchLocker.Lock("quest reward"), town.Prizes.KeepClickable("quest reward"));
        StopMapInteractions();
        HidePopupQuest(quest);
        var earlier = town.Prizes.All.ToArray();
        var flight = quest.RewardPuzzlePiece && piecePlace is { } place ? Run(PieceFromWindow(place)) : null;

        yield return Wait.Run(ChangeTown(quest));
        var scroll = dropsScroll && quest.Reward.BuildingInfo is { DropScroll: true } building ? Run([Wait.Answer(done =>
            CutsceneCaller.Run(building, building.Count, (int)quest.ScrollPosition.X, (int)quest.ScrollPosition.Y, done))]) : null;
        if (quest.RewardPuzzlePiece && flight == null)
        {
            bool isNew = !Tutorial.IsTutorialOver(Tutorial.Type.PuzzleCompleted);
            yield return Wait.Run(PuzzleAnimation(town.Camera.GetPosition() + (isNew ? pieceOffset : default), isNew ? PieceLies : 0));
        }

        // The dialog would cover what is still lying about.
        yield return Wait.Until(() => scroll is not { IsRunning: true });
        var dropped = town.Prizes.All.Except(earlier).ToList();
        yield return Wait.Until(() => flight is not { IsRunning: true }
            && !dropped.Exists(static prize => prize is { IsAlive: true, CollectsItself: true }));
        story.OnPuzzleQuestRewarded();
    }

    /// <summary>The HUD is away until the town has changed, and back when the prizes fall.</summary>
    IEnumerable<Wait> ChangeTown(PuzzleQuest quest)
    {
        using var away = ITownHud.Away("quest reward");
        if (quest.Reward.Type == RewardType.Location) Sound.Play("location_open"); // it turns bright as the flight ends
        var target = town.ViewOf(quest.Reward, quest.CameraPosition, quest.IsCameraFollowingBuilding);
        var light = Motions.Play("Reward.Gather", [Spot.In(town.Land, Ground.OfWorld(target))]);
        try
        {
            yield return Wait.For(town.Camera.ZoomTo(quest.Reward.PinchZoom, target, quest.Time));
        }
        finally
        {
            Motions.After(LightHolds, () => light.Stop(LightFades));
        }
        yield return Wait.Answer(done => CutsceneCaller.Run(quest, done, notePaid: () => State.Player.WasCurrentQuestRewarded = true));
    }

    /// <summary>A jigsaw piece flies from a place of the town's plane to its button, which comes in if it is away.</summary>
    /// <param name="lies">Seconds for which it lies there first, unless it is clicked.</param>
    public IEnumerable<Wait> PuzzleAnimation(Vector2 startPosition, float lies = 0)
    {
        using var touches = TouchLocker.Lock("jigsaw piece", fade: 0);
        yield return Wait.Run(ITownHud.Instance.SwitchPuzzleKey(isShown: true));
        var piece = town.Prizes.Create(new PuzzleReward { AutoCollectTime = lies }, startPosition, animationFactor: -1);
        bool hasLanded = false;
        piece.Complete += () => hasLanded = true;
        if (lies == 0) piece.Collect();
        yield return Wait.Until(() => hasLanded);
        yield return Wait.Seconds(KeyAnswers);
    }

    /// <summary>The piece's button comes in alone, as the rest of the HUD is away, and goes again.</summary>
    /// <param name="place">On the canvas.</param>
    IEnumerable<Wait> PieceFromWindow(Vector2 place)
    {
        var hud = ITownHud.Instance;
        yield return Wait.Frame; // by then the HUD is on its way out
        yield return Wait.Run(PuzzleAnimation(town.Camera.ToWorld(place)));
        if (!hud.IsHudShown && !TownHolds.HudAfterScenes.IsHeld) yield return Wait.Run(hud.SwitchPuzzleKey(isShown: false));
    }

    /// <summary>The counter shows one star less from now on. The story takes the stars only when the quest is finished.</summary>
    internal void HandOverStar() => handedOver.Add(Payout.Begin(Node, [new Award(RewardBase.Target.Stars, "icon/star", static () => 1)]));

    void ReleaseStars()
    {
        foreach (var star in handedOver) star.Dispose();
        handedOver.Clear();
    }
}
