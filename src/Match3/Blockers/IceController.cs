/*
 * Wraps the element view of each described cell in an ice view, which takes its place in the cell
 * and keeps it inside. The elements must already stand in their cells, since a missing or empty
 * cell is passed over.
 */
namespace SparkVale.MatchGame;

/// <summary>Freezes what stands in the cells when the level begins.</summary>
public sealed class IceController(GameControllerBase game)
{
    public void Init(IEnumerable<IceDescription> descriptions)
    {
        foreach (var description in descriptions)
        {
            if (description.m_Level == IceLevels.Kill) continue;
            if (game.GameFieldController.GetCellView(description.m_row, description.m_column) is not { ElementView: { } frozen } cell) continue;
            if (frozen is GameElementGiftView) continue; // its four cells cannot go apart
            // The ice takes over the match colour of what it encloses.
            var ice = new GameElementIceView(game, new(description.m_Level, frozen.ElementModel.GetColorForMatch()), frozen);
            cell.ElementView = ice;
            frozen.OnObjectAcquired();
            game.GameFieldControllerStats.AddToStatistic(ice.ElementModel.StatisticKey);
            game.Stage.Add(ice, cell, isHidden: false);
        }
    }
}
