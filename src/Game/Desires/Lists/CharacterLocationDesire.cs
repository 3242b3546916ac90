/*
 * Holds a to-do list as data: lines whose entries pair a map object's identifier with the count
 * wanted and the progress so far. Completion builds up from there: an entry is done when progress
 * reaches its count, a line when its entries are done, the list when its lines are.
 * CharacterLocationDesiresManager raises the progress and uses IsEverythingComplete to decide when
 * the list is satisfied; the window and the HUD button read the same counts.
 */
using SparkVale.Foundation;
using SparkVale.Quests;

namespace SparkVale.Desires;

public sealed class CharacterLocationDesiresConfig(Table data) : DesiresConfig<CharacterLocationDesire>(Name, data)
{
    public const string Name = "default-characters_location_desires";
}

/// <summary>A to-do list: lines of broken map objects that are to be mended or cleared away, and the chest that it pays.</summary>
public sealed class CharacterLocationDesire : DesireDescription
{
    /// <summary>Only read and written: nothing shows it.</summary>
    public string GeneralPhraseLocalizationId { get; set; } = "";

    /// <summary>Its lines.</summary>
    public List<BuildingsGroupToRestorateDescription> PossibleBuildings { get; set; } = [];

    public CharacterLocationDesireRewardDescription Reward { get; set; } = new();

    /// <summary>
    /// Flattened anew at each use, but it yields the entries themselves, so progress set through it
    /// stays in the lines.
    /// </summary>
    public IEnumerable<DesireBuildingDescription> Entries => PossibleBuildings.SelectMany(line => line.PossibleBuildings);

    protected internal override (string Quest, string Character) Keys => ("questId", "character");

    public bool IsBuildingInDesire(string buildingId) => Entries.Any(entry => entry.BuildingId == buildingId);
    /// <summary>
    /// A list without lines is complete, since 0 equals 0.
    /// </summary>
    public bool IsEverythingComplete() => GetCompletedGroupsCount() == PossibleBuildings.Count;

    public int GetCompletedGroupsCount()
    {
        int count = 0;
        foreach (var line in PossibleBuildings)
            if (line.IsComplete) count++;
        return count;
    }

    /// <summary>One removal counts in every entry that names the object.</summary>
    public void CountDestroyedBuilding(string buildingId)
    {
        // Complete entries are skipped, so this step doesn't carry progress past the count. With
        // 1/2 in one line and 1/1 in another for the same object, a removal gives 2/2 and leaves
        // 1/1.
        foreach (var entry in Entries.Where(entry => entry.BuildingId == buildingId && !entry.IsComplete)) entry.CurrentProgress++;
    }

    protected override void Describe(RecordKeys keys)
    {
        base.Describe(keys);
        GeneralPhraseLocalizationId = keys.Text("generalPhrase", GeneralPhraseLocalizationId);
        PossibleBuildings = keys.Records("possiblebuildings", PossibleBuildings);
        Reward = keys.Record("reward", Reward);
    }

    /// <summary>So many map objects of one kind.</summary>
    public sealed class DesireBuildingDescription : StoryRecord
    {
        public string BuildingId { get; set; } = "";
        public int CountInLocation { get; set; }
        public int CurrentProgress { get; set; }
        public bool IsComplete => CurrentProgress >= CountInLocation;

        protected override void Describe(RecordKeys keys)
        {
            keys.Require("buildingId", "countInLocation");
            BuildingId = keys.Text("buildingId", BuildingId);
            CountInLocation = Math.Max(0, keys.Int("countInLocation", CountInLocation));
            // Must follow the count, which is its upper bound. That bound is kept at 0 or more
            // above, because Math.Clamp throws when the maximum is below the minimum. A saved 5 of
            // 3 becomes 3.
            CurrentProgress = Math.Clamp(keys.Int("currentProgress", CurrentProgress), 0, CountInLocation);
        }
    }

    /// <summary>One line of the list. Its first entry gives the picture.</summary>
    public sealed class BuildingsGroupToRestorateDescription : StoryRecord
    {
        public string PhraseLocalizationId { get; set; } = "";
        public List<DesireBuildingDescription> PossibleBuildings { get; set; } = [];
        /// <summary>
        /// TrueForAll is true for no entries, so a line without them is complete from the start.
        /// </summary>
        public bool IsComplete => PossibleBuildings.TrueForAll(static entry => entry.IsComplete);

        protected override void Describe(RecordKeys keys)
        {
            keys.Require("phrase");
            PhraseLocalizationId = keys.Text("phrase", PhraseLocalizationId);
            PossibleBuildings = keys.Records("possiblebuildings", PossibleBuildings);
        }
    }
}
