/*
 * Shows the laboratory window without a queue and with the player's first crafting queue holding
 * two jobs, one short and one long; the queue is handed to the window before Show, so that it is
 * there on opening.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.TownMap.Buildings;

namespace SparkVale.Harness;

sealed class CraftingSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new(nameof(LaboratoryWindow), "idle", _ =>
        {
            DialogsManager.Get<LaboratoryWindow>().Queue = null;
            DialogsManager.Show<LaboratoryWindow>();
        }),
        new(nameof(LaboratoryWindow), "working", _ =>
        {
            var queue = State.Player.Bonuses.Craftings[0];
            queue.Add((int)BonusType.StepPlus1, craftTime: 8);
            queue.Add((int)BonusType.BombCross, craftTime: 4000);
            DialogsManager.Get<LaboratoryWindow>().Queue = queue;
            DialogsManager.Show<LaboratoryWindow>();
        }),
    ];
}
