namespace SparkVale.Tutorials;

/// <summary>The times, in seconds, and the amounts of the tutorials.</summary>
public static class TutorialConfig
{
    /// <summary>How long the player may hesitate before an arrow helps.</summary>
    public const float ThirdQuestQuestWindowHelperArrowTime = 3, FourthQuestQuestButtonHelperArrowTime = 3, FourthQuestQuestWindowHelperArrowTime = 3,
        FifthQuestQuestButtonHelperArrowTime = 4.5f, FifthQuestQuestWindowHelperArrowTime = 3;

    public const float DustTutorialAutocollectTime = 6, PrestigeTutorialAutocollectTime = 6;
    public const int CoinsTutorialCoinsCount = 200, DustTutorialDustCount = 250, Match3IntroBonusesTutorialShowCount = 3;
}
