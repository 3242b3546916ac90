/*
 * Looks for a bonus star that can be swapped right now and wraps it and its partner in a lesson
 * step. TutorialController.TryUpdate asks for it with each waiting monitor whose turn has come:
 * null keeps the monitor waiting, while a step is shown and uses the monitor up. Nothing is
 * remembered between calls.
 */
namespace SparkVale.MatchGame;

/// <summary>Makes a lesson out of a bonus star that can be swapped with a chip, once there is one.</summary>
public static class ScriptableStarMonitor
{
    /// <summary>
    /// Indexed by the star's row, so its nine entries serve rows 0 to 8.
    /// </summary>
    static readonly float[] heightOfDialog = [0.4f, 0.5f, 0.6f, 0.7f, 0.2f, 0.3f, 0.3f, 0.4f, 0.5f];

    /// <summary>Null while no star can be used.</summary>
    public static TutorialStepDescription? GetMonitorStep(GameControllerBase game, StarMonitorSettingsDescription monitor)
    {
        var stars = Array.FindAll(game.GameFieldController.Cells,
            cell => cell.Element is GameElementBonusStar && !game.BlockerController.IsCellUnderBlocker(cell));
        // Two passes over the stars: one with a goal partner wins even over an earlier star that
        // has only another partner.
        foreach (bool isGoal in (ReadOnlySpan<bool>)[true, false])
            foreach (var star in stars)
                if (game.StarBonusController.FindPartner(star, isGoal) is { } partner) return Describe(monitor, star, partner);
        return null;
    }

    static TutorialStepDescription Describe(StarMonitorSettingsDescription monitor, CellView star, CellView partner) => new()
    {
        m_GameStepId = monitor.m_GameStepId.ToString(),
        m_CreateFade = monitor.m_CreateFade,
        m_AnalyticsId = monitor.m_AnalyticsId,
        m_PressToContinue = monitor.m_PressToContinue,
        m_Dialog = new()
        {
            m_LocalizationId = monitor.m_Dialog?.m_LocalizationId ?? "",
            m_PreviewText = monitor.m_Dialog?.m_PreviewText ?? "",
            m_PercentX = 0.5f,
            m_PercentY = heightOfDialog[star.Row],
        },
        m_HighlightedCells = [Light(star), Light(partner)],
        m_DoubleArrows =
        [
            new()
            {
                m_FirstElementX = star.Column, m_FirstElementY = star.Row, m_SecondElementX = partner.Column, m_SecondElementY = partner.Row,
            },
        ],
    };

    /// <summary>
    /// Must be Active, as TutorialController counts no other lit cell as part of the step.
    /// </summary>
    static TutorialHighlightedCellDescription Light(CellView cell) =>
        new() { m_CellType = HighlightedCellType.Active, m_CellRow = cell.Row, m_CellColumn = cell.Column };
}
