/*
 * Describes what a quest brings to the town and which picture stands for it. Describe names the
 * keys once for both directions, and those named here are optional: a missing one keeps its
 * default. The reward's base works on the same table first, so the two must not share a key.
 */
using System.Numerics;

namespace SparkVale.Quests;

/// <summary>What a quest changes in the town.</summary>
public sealed class PuzzleQuestRewardDescription : TownRewardDescription
{
    /// <summary>
    /// Stored as its number, so a new kind belongs at the end. A strict load in GameQuestsConfig
    /// looks up the building id for all but Custom, and the location only for Location.
    /// </summary>
    public enum RewardType { Building, Decoration, Collection, Location, Custom }

    public RewardType Type { get; set; }
    public string CollectionItemId { get; set; } = "";

    /// <summary>The location that opens; none unless above 0.</summary>
    public int Location { get; set; } = -1;

    public override string ToString() => $"{BuildingInfo.Id} lvl: {BuildingInfo.Level}, collection: {CollectionItemId}, location: {Location}";

    protected override void Describe(RecordKeys keys)
    {
        base.Describe(keys);
        Type = keys.Choice("type", Type);
        CollectionItemId = keys.Text("collection", CollectionItemId);
        Location = keys.Int("location", Location);
    }
}

/// <summary>The picture that the quest window shows in place of the reward's own.</summary>
public sealed class PuzzleQuestCustomIconDescription : StoryRecord
{
    public enum IconType { None, NonAtlas, CollectionAtlas }

    public IconType Type { get; set; }
    public string Path { get; set; } = "";
    public string AtlasName { get; set; } = "";
    public string NameInAtlas { get; set; } = "";
    public Vector2 ShiftPosition { get; set; }
    public float Scale { get; set; } = 1;

    public override string ToString() => $"Icon of type: {Type}, path: {Path}, atlas: {AtlasName}, name: {NameInAtlas}";

    protected override void Describe(RecordKeys keys)
    {
        Type = keys.Choice("type", Type);
        Path = keys.Text("path", Path);
        AtlasName = keys.Text("atlasname", AtlasName);
        NameInAtlas = keys.Text("nameinatlas", NameInAtlas);
        // Writing a shift of 2.7 stores 2 and leaves 2 in the property too.
        ShiftPosition = keys.Cell("shiftX", "shiftY", ShiftPosition);
        Scale = keys.Float("scale", Scale);
    }
}
