/*
 * Plain data for a level's tutorial, which hangs from the level record's m_Tutorial and computes
 * or checks nothing itself. Field names double as the file's keys, so renaming one loses its
 * value; lists and nested records may be null.
 */
namespace SparkVale.MatchGame;

// The records of a level file's lessons, under the file's own names.

public sealed record TutorialDescription
{
    public TutorialStepDescription[]? m_Steps;
    public StarMonitorSettingsDescription[]? m_Monitors;
    public TutorialGlobalSettingsDescription? m_GlobalSettings;
}

public sealed record TutorialStepDescription
{
    public string m_GameStepId = "";
    public bool m_CreateFade;
    public TutorialStepDialogDescription? m_Dialog;
    public string m_AnalyticsId = "";
    public bool m_PressToContinue;
    /// <summary>
    /// Zero is Goal here and None is 6, so a default entry does not mean nothing.
    /// </summary>
    public TutorialGameStepElementHighlightedObjectType[]? m_HighlightedObjects;
    public TutorialSingleArrowDescription[]? m_SingleArrows;
    public TutorialDoubleArrowDescription[]? m_DoubleArrows;
    public TutorialHighlightedCellDescription[]? m_HighlightedCells;
}

public sealed record TutorialStepDialogDescription
{
    public string m_LocalizationId = "", m_PreviewText = "";
    public float m_PercentX, m_PercentY;
    public bool m_flip;
}

public sealed record TutorialSingleArrowDescription
{
    public TutorialSingleArrowType m_Side;
    public int m_RowToPoint, m_ColumnToPoint;
}

public sealed record TutorialDoubleArrowDescription
{
    public int m_FirstElementX, m_FirstElementY, m_SecondElementX, m_SecondElementY;
}

public sealed record TutorialHighlightedCellDescription
{
    /// <summary>
    /// Left out, it is 0 and so Active, not Blocked.
    /// </summary>
    public HighlightedCellType m_CellType;
    public int m_CellRow, m_CellColumn;
}

public sealed record StarMonitorSettingsDescription
{
    /// <summary>
    /// A number, whereas TutorialStepDescription keeps its step id as text.
    /// </summary>
    public int m_GameStepId;
    public bool m_CreateFade;
    public TutorialMonitorDialogDescription? m_Dialog;
    public string m_AnalyticsId = "";
    public bool m_PressToContinue;
}

public sealed record TutorialMonitorDialogDescription
{
    public string m_LocalizationId = "", m_PreviewText = "";
}

public sealed record TutorialGlobalSettingsDescription
{
    public TutorialBonusActivityDescription[]? m_BonusesActivity;
}

/// <summary>
/// StarBonusController.Init takes the last entry of type Star: an active one followed by an
/// inactive one leaves the meter off, as does having none.
/// </summary>
public sealed record TutorialBonusActivityDescription
{
    public BonusActivityModel.BonusType m_BonusType;
    public bool m_IsActive, m_RestoreEveryLaunch, m_ShowTutorial;
    public string m_TutorialLocalizationKey = "";
}
