using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;
using static SparkVale.Game.Player.ItemLevel;

namespace SparkVale.TownMap.Buildings;

/// <summary>The skins of one colour of chips: the plain one, and one for each level that its master house can reach.</summary>
sealed class ChipSkins(Map map, MapObjectKind house, ElementKey key)
{
    /// <summary>For skin 1 and on: the quest that raises the house to that level.</summary>
    readonly string[] openQuestIds = [.. house.Data.GetAll<string>("openQuestIds")];

    public ElementKey Key => key;
    public string HouseName => house.TermOf("name", isBroken: Open == 0);
    public int Count => house.Levels[^1].Level + 1;

    /// <summary>The last skin that can be chosen.</summary>
    public int Open => map.Objects.GetLevelOfColorMasterHouse(Enum.Parse<MatchGame.Color>($"{key}"));

    /// <summary>What the window shows as chosen.</summary>
    public int Selected { get; set; }

    public static ChipSkins[] All(Map map) =>
    [
        .. from key in (ElementKey[])[ElementKey.Blue, ElementKey.Green, ElementKey.Red, ElementKey.Yellow]
           from house in map.Content.Kinds.Where(kind => kind.Data.GetText("masterColor") == $"{key}").Take(1)
           select new ChipSkins(map, house, key),
    ];

    public static string Picture(ElementKey key, int skin) => $"{key}_{skin}".ToLowerInvariant();

    /// <summary>A skin that the player wears stays chosen, even if its house has not come so far.</summary>
    public void Load(bool isNew) => Selected = isNew ? Open : State.Player.ElementLevels.GetLevelByKey(key) is var worn && worn < Count ? worn : 0;

    public void Store()
    {
        if (State.Player.ElementLevels.GetLevelByKey(key) != Selected) State.Player.ElementLevels.SetLevelByKey(key, Selected);
    }

    /// <summary>Says which levels open a skin that is still locked.</summary>
    public string Lock(int skin)
    {
        const string Opens = "level_new_element_skin_will_open";
        var quest = Context.Current.Get<GameQuestsConfig>().GetQuestById(openQuestIds.ElementAtOrDefault(skin - 1) ?? "");
        return quest is { IsEmpty: false } && Context.Current.Get<Terms>().Find(Opens) is { Length: > 0 }
            ? Terms.Text(Opens, Number(quest.Levels[0].ID), Number(quest.Levels[^1].ID))
            : Terms.Text("level_new_element_skin_will_open_default");

        static string Number(string levelId) => levelId.TrimStart('X', '0'); // "X0007" is level 7
    }
}
