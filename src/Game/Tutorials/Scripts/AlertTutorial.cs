using SparkVale.Engine;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>Answers a click on the star of a quest that still has levels: how many they are, and where they are played.</summary>
public sealed class AlertTutorial : Base
{
    const float ReadingTime = 3, RestTime = 1;

    protected internal override IEnumerable<Wait> Run()
    {
        if (Story.CurrentQuest is not { } quest) yield break;
        int remaining = quest.Levels.Count - quest.DoneLevelsCount;

        PointAt(Hud.PlayKey, ArrowSide.Left);
        Overlay.Message.Show(Speaker, () => Terms.Text("hud_allert_star", remaining));
        yield return WaitAtMost(ReadingTime, () => !IsCalm);
        Hush();
        yield return WaitAtMost(RestTime, () => !IsCalm);
    }
}
