using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Quests;

/// <summary>A star over the building of the player's quest, with how many of its levels are won. It leads to the next one.</summary>
static class QuestMark
{
    public static void AddTo(SignBoard signs, GameQuestsManager quests)
    {
        signs.Add("Quest", _ => Star(quests.CurrentQuest!), IsWanted);

        bool IsWanted(MapObject thing) =>
            thing is { Kind.IsDecoration: false, Select.Selected: false } && quests.CurrentQuest?.InitBuilding == thing.Identifier;

        Bubble Star(PuzzleQuest quest) => new("Quest", "icon/star")
        {
            Layer = SignLayer.Quest,
            Badge = $"{quest.DoneLevelsCount}/{quest.Levels.Count}",
            Clicked = quests.StartFirstPossibleMatch3Level,
        };
    }
}
