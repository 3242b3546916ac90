/*
 * Waits for the town and the HUD, then plays a single talk while the stage is cleared and the
 * player's hands are held.
 */
using SparkVale.Engine;
using static SparkVale.Quests.CitizenName;

namespace SparkVale.Tutorials.Scripts;

/// <summary>Linnea has heard the haze snore: the talk with which the second chapter begins.</summary>
public sealed class NewLocationStart : Base
{
    protected internal override IEnumerable<Wait> Run()
    {
        using (Holds.Of(ClearStage(), HoldHands()))
        {
            yield return WaitForTown();
            yield return WaitForHud();
            yield return PlayDialog(
                Line(GirlAssistant, "Quests/loc01q00line01"),
                Line(Councillor, "Quests/loc01q00line02"),
                Line(GirlAssistant, "Quests/loc01q00line03"),
                Line(Councillor, "Quests/loc01q00line04", Over(15, 50, zoom: 5)));
        }
        // Outside the block, so stage and hands are already released, and the script ends only
        // after this last wait for the HUD.
        yield return WaitForHud();
    }
}
