using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>
/// Answers a click on the star of a quest that still has levels: what is to be done there, how many they are, and where they are played. It
/// hides as soon as a level is started, a window opens, somebody else speaks or something in town is selected.
/// </summary>
public sealed class AlertTutorial : Base
{
    const float LeastTime = 3, RestTime = 1;

    bool forceHide;

    protected internal override IEnumerable<Wait> Run()
    {
        if (Story.CurrentQuest is not { } quest) yield break;
        Town.Map.Objects.SelectedObject?.Select.UnSelect(); // its panel would lie under the bubble
        Beside(WaitForPlayButtonClick());
        Beside(WaitForOthers());
        int remaining = quest.Levels.Count - quest.DoneLevelsCount;
        PointAt(Hud.PlayKey, ArrowSide.Left);
        Overlay.Message.Show(Speaker, Left);
        yield return Wait.Seconds(LeastTime);
        yield return WaitAtMost(Reading.Time(Left()) - LeastTime, () => forceHide);
        if (forceHide) yield break;
        Hush();
        yield return Wait.Seconds(RestTime);

        string Left() => Terms.Text("hud_allert_star", remaining, Terms.Text(quest.InfoID));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        DialogsManager.onSomeWindowOpened += SomeWindowOpened;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        DialogsManager.onSomeWindowOpened -= SomeWindowOpened;
    }

    IEnumerable<Wait> WaitForPlayButtonClick()
    {
        yield return WaitForSignal(Tutorial.Signal.QuestMatchGame);
        ForceHide();
    }

    IEnumerable<Wait> WaitForOthers()
    {
        yield return Wait.Until(() => IsPanelIn || CutSceneManager.Instance.IsDialogPlaying);
        ForceHide();
    }

    void SomeWindowOpened(string windowName) => ForceHide();

    /// <summary>Once: what is shown later is another tutorial's.</summary>
    void ForceHide()
    {
        if (!forceHide) Hush();
        forceHide = true;
    }
}
