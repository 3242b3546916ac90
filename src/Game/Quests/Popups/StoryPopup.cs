using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Shell;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;
using SparkVale.Tutorials;

namespace SparkVale.Quests;

/// <summary>
/// The popup that shows where the story goes on. The follow button leads to it. It gives way to a scene, and to the name of its
/// bearer while that is selected. It comes only when the town takes clicks: after a level, not before the suitcase is gone.
/// </summary>
public abstract class StoryPopup : PopupTouch
{
    protected StoryPopup(string name, string icon, FollowingButtonType type) : base(name, icon)
    {
        Layer = SignLayer.Quest;
        (PopupVisible = new()).SetType(type);
    }

    protected override bool TakesClicks => base.TakesClicks && !TownHolds.Quests.IsHeld;

    internal override bool IsWithheld => TownHolds.Scenes.IsHeld || IsTownArriving || !IsShown && TouchLocker.IsOpening || Post?.Bearer switch
    {
        MapObject thing => thing.Select.Selected && !Tutorial.IsTutorialActive(), // a tutorial may be asking for the popup
        Location location => GameQuestsSingleton.Instance.GameLocationsManager.Darkness.HasTitle(location),
        _ => false,
    };

    /// <summary>The way from a level ends a frame after the suitcase is gone.</summary>
    static bool IsTownArriving => Context.Current.Get<Synchronizer>() is { caseTransition.State: CaseState.Visible or CaseState.HideOut }
        or { IsSynchronizeStarted: true, caseTransition.State: CaseState.Hidden };

    protected override void OnTouched()
    {
        Motions.Sound("click", 0);
        if (Body is { IsAlive: true } body) Motions.Play("Popup.pop_touch", [body]);
    }
}

/// <summary>Over the tavern, when a jigsaw is complete and can be dug.</summary>
public sealed class PopupPuzzleTouch : StoryPopup
{
    public PopupPuzzleTouch() : base("Puzzle", "icon/jigsaw", FollowingButtonType.Puzzle) => PopupVisible!.SetShowParticles(true);

    internal override bool IsWithheld => base.IsWithheld || TownHolds.Jigsaw.IsHeld;

    protected override void Build(Node node)
    {
        base.Build(node);
        Body!.Put("icon/done-40", Shoulder.X, Shoulder.Y, 0.8f);
        Motions.Play("Popup.Ready", [Body!]);
    }
}
