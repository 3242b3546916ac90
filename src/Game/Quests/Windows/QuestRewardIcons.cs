using System.Numerics;
using SparkVale.Engine;
using SparkVale.TownMap;
using static SparkVale.Quests.PuzzleQuestCustomIconDescription;
using static SparkVale.Quests.PuzzleQuestRewardDescription;

namespace SparkVale.Quests;

public static class QuestRewardIcons
{
    /// <summary>The picture of what a quest gives, within a box. Null for a reward that has none.</summary>
    public static Node? RewardIcon(this Node on, SKRect box, PuzzleQuest quest, TownContent content)
    {
        var (custom, reward) = (quest.CustomIcon, quest.Reward);
        var room = SKRect.Create(-box.Width / 2, -box.Height / 2, box.Width, box.Height);
        Component? picture = (custom.Type, reward.Type) switch
        {
            (IconType.CollectionAtlas, _) => new MapObjectIcon(custom.NameInAtlas, room),
            (IconType.NonAtlas, _) => new Sprite(custom.Path),
            (_, RewardType.Collection) => new Sprite(reward.CollectionItemId),
            (_, RewardType.Location) => null,
            _ => FindBuilding() is { } kind ? new MapObjectIcon(kind, reward.BuildingInfo.Level, room) : null,
        };
        if (picture == null) return null;
        var icon = new Node("reward", box.MidX, box.MidY);
        if (picture is MapObjectIcon || custom.Type != IconType.None)
        {
            icon.Position += new Vector2(custom.ShiftPosition.X, -custom.ShiftPosition.Y);
            icon.Scale = new(custom.Scale);
        }
        return on.Add(icon).Add(picture).Node;

        // A custom reward may go by the id of a scene, which is no building.
        MapObjectKind? FindBuilding() => reward.Type == RewardType.Custom || reward.BuildingInfo.Id == ""
            ? content.KindOf(reward.BuildingInfo.Id) : content.FindObject(reward.BuildingInfo.Id);
    }
}
