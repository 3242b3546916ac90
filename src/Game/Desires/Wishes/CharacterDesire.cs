using SparkVale.Foundation;
using SparkVale.Quests;

namespace SparkVale.Desires;

public enum DesireRewardType { Prestige, PremiumCurrency }

public sealed class GameCharacterDesiresConfig(Table data) : DesiresConfig<CharacterDesire>(Name, data)
{
    public const string Name = "default-characters_desires";
}

/// <summary>A citizen's wish for a number of buildings of one kind. Which, and how many, is drawn when the wish is raised.</summary>
public sealed class CharacterDesire : DesireDescription
{
    public List<DesireBuildingDescription> PossibleBuildings { get; set; } = [];
    public DesireRewardType RewardType { get; set; }
    public int RewardAmount { get; set; }
    public string BuildingId { get; set; } = "";

    /// <summary>-1 until the wish is raised, as <see cref="BuildingsToCreateCount"/> is.</summary>
    public int BuildingsCreatedCount { get; set; } = -1;

    public int BuildingsToCreateCount { get; set; } = -1;

    /// <summary>The term in which they ask.</summary>
    public string CharacterPhrase { get; set; } = "";

    protected internal override (string Quest, string Character) Keys => ("questid", "char");

    protected override void Describe(RecordKeys keys)
    {
        base.Describe(keys);
        keys.Require("rewardtype", "rewardamount");
        PossibleBuildings = keys.Records("possiblebuildings", PossibleBuildings);
        RewardType = keys.Choice("rewardtype", RewardType);
        RewardAmount = int.TryParse(keys.Text("rewardamount", $"{RewardAmount}"), out int amount) && amount >= 0
            ? amount
            : throw new FormatException("\"rewardamount\" is no amount");
        BuildingId = keys.Text("buildingid", BuildingId);
        BuildingsCreatedCount = keys.Int("curbuilds", BuildingsCreatedCount, missing: 0);
        BuildingsToCreateCount = keys.Int("builds", BuildingsToCreateCount, missing: 1);
        CharacterPhrase = keys.Text("phrase", CharacterPhrase);
    }

    /// <summary>One thing that they may wish for.</summary>
    public sealed class DesireBuildingDescription : StoryRecord
    {
        public string BuildingId { get; set; } = "";
        public int MinBuildingsCount { get; set; }

        /// <summary>Never drawn, unless it is also the least.</summary>
        public int MaxBuildingsCount { get; set; }

        public string CitizenPhraseLocalizationId { get; set; } = "";

        protected override void Describe(RecordKeys keys)
        {
            keys.Require("buildingId", "minBuilds", "maxBuilds");
            BuildingId = keys.Text("buildingId", BuildingId);
            MinBuildingsCount = keys.Int("minBuilds", MinBuildingsCount);
            MaxBuildingsCount = keys.Int("maxBuilds", MaxBuildingsCount);
            CitizenPhraseLocalizationId = keys.Text("phraseId", CitizenPhraseLocalizationId);
        }
    }
}
