using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.TownMap.Shop;

/// <summary>A decoration as this player may have it: for what, how many more of it, and what it still waits for.</summary>
public sealed class DecorationDescription(Town town, MapObjectKind kind)
{
    /// <summary>As many as the player likes.</summary>
    public const int INFINITY = -1;

    public MapObjectKind Kind => kind;
    public Cost Cost { get; } = kind.GetFirstLevel().Cost;

    /// <summary>What the next one costs.</summary>
    public int Price => town.Map.BuildingProcess.NextPrice(kind);

    /// <summary>The shop's goods, in its order.</summary>
    public static DecorationDescription[] Prepare(Town town) =>
    [
        .. town.Map.Content.Kinds.Where(kind => kind is { IsDecoration: true, IsAppearing: false, IsGroundObject: false })
            .Select(kind => new DecorationDescription(town, kind)).Where(good => good.Cost.ShowInStore).OrderBy(good => good.Cost.SortNumber),
    ];

    /// <summary>How many more may be built.</summary>
    public int Count => GetDecorationCountPossibleToBuild(town, kind, Cost);

    /// <summary>What costs nothing is given piece by piece, and never without end.</summary>
    public static int GetDecorationCountPossibleToBuild(Town town, MapObjectKind kind, Cost cost)
    {
        long most = (cost.RequiredQuestId == "" ? town.Map.Objects.GetMaxCount(kind) : 0) + (long)town.Owner.GrantedCount(kind);
        if (most >= int.MaxValue || most <= 0 && cost.Amount > 0) return INFINITY;
        return (int)Math.Max(0, most - kind.PossibleSkins.Append(kind.Identifier).Distinct().Sum(town.Map.Objects.GetBuildingCount));
    }

    /// <summary>
    /// The same thing, grey and ready to be woken for the same price. Coins are few: nobody should pay them for a second one by mistake. What
    /// dust buys may stand in town as often as it likes.
    /// </summary>
    public MapObject? Sleeper => Cost.Currency != CurrencyType.Premium ? null : town.Map.Objects.MapObjects.FirstOrDefault(
        thing => thing.Kind is { Reconstructable: true } grey && grey.PossibleUpgrades.Contains(kind.Identifier) && !thing.IsInClosedLocation);

    /// <summary>It was given to the player, and is not yet put down.</summary>
    public bool IsPresent => Cost.Amount <= 0 && !IsLocked && Count > 0;

    public bool IsAffordable => town.Owner.GetBalance(Cost.Currency) >= Price;

    /// <summary>It waits for no quest. What is mended on the spot asks for no rank, and for no scroll.</summary>
    public bool IsAvailableByQuest => Cost.RequiredQuestId == "" || town.Owner.HasFinished(Cost.RequiredQuestId);

    public bool IsLocked => LacksQuest || LacksRank;

    /// <summary>A night round opens only what it has given, not all that names it.</summary>
    bool LacksQuest => Cost.RequiredQuestId is not "" and var quest && (Misc.IsQuestFinisher(quest)
        ? State.Player.Finisher.GetRewardDecorCount(kind.Identifier) <= 0 : !town.Owner.HasFinished(quest) || town.Owner.IsScrollLying(quest));

    bool LacksRank => State.Current.PrestigeRank < Cost.RequiredPrestigeRank;

    /// <summary>Its price names a quest that the story does not have yet.</summary>
    public bool WaitsForUnknownQuest => LacksQuest && !WaitsForFinisher && IStory.Instance.LevelsOf(Cost.RequiredQuestId) == null;

    bool WaitsForFinisher => LacksQuest && Misc.IsQuestFinisher(Cost.RequiredQuestId);
    string Rank => Misc.GetPrestigeRankRomanNumber(Cost.RequiredPrestigeRank);

    /// <summary>What it waits for, on a key.</summary>
    public string ShortLock => WaitsForFinisher ? Terms.Text("decorations_item_locked_by_finisher")
        : LacksQuest ? Levels("_short") : Terms.Text("decorations_item_locked_by_prestige_rank", Rank);

    /// <summary>The same as a sentence that says what to do.</summary>
    public string Lock => WaitsForFinisher ? Terms.Text("alert_decoration_required_finisher")
        : LacksQuest ? Levels("") : Terms.Text("alert_decoration_required_rank", Rank);

    string Levels(string form)
    {
        if (IStory.Instance.LevelsOf(Cost.RequiredQuestId) is not var (first, last))
            return Terms.Text("alert_decoration_required_levels_to_appear_soon");
        if (form != "" && State.Current.Level > last) return Terms.Text("alert_decoration_required_job_short"); // its star waits in town
        return first == last
            ? Terms.Text($"alert_decoration_required_levels_single{form}", first)
            : Terms.Text($"alert_decoration_required_levels_multiple{form}", first, last);
    }
}
