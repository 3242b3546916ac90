using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Tutorials;

namespace SparkVale.TownMap;

/// <summary>The player whose profile is on show. Quests, tutorials and prizes put in here what they have to say in town.</summary>
public sealed class TownOwner : ITownOwner
{
    static GameState State => Game.Player.State.Current;

    /// <summary>A quest has been finished at least once.</summary>
    public Func<string, bool> HasFinishedQuest { get; set; } = _ => false;

    /// <summary>A quest was just finished for the first time, and the scroll that unlocks its decoration still lies on the map.</summary>
    public Func<string, bool> IsScrollLying { get; set; } = _ => false;

    /// <summary>Each feature that gives the right to build decorations adds how many of a kind it has given.</summary>
    public List<Func<MapObjectKind, int>> Grants { get; } = [];

    /// <summary>How many of a decoration may be built beside what its kind allows.</summary>
    public int GrantedCount(MapObjectKind kind) => Grants.Sum(granted => granted(kind));

    /// <summary>For a decoration that only a collection gives: what its key in the panel does in place of selling it. Null for all others.</summary>
    public Func<MapObjectKind, Action?> CollectionPrize { get; set; } = _ => null;

    /// <summary>Gives the player an item for the collections.</summary>
    public Action<string> RevealCollectionItem { get; set; } = _ => { };

    /// <summary>Puts the story's own icon for a location into a box on a node. Null where the story has none.</summary>
    public Func<Location, Engine.Node, SkiaSharp.SKRect, Engine.Node?> PutLocationIcon { get; set; } = (_, _, _) => null;

    /// <summary>What a tutorial lets the player select.</summary>
    public Func<MapObject, bool> CanSelect { get; set; } = _ => true;

    /// <summary>Lets a prize fall out of a map object.</summary>
    internal Action<MapObject, PrizeKind, int>? Drop { get; set; }

    public bool IsVisited => State.IsAlien;
    public double Now => State.Time.RealTime;
    public Table Map { get => State.Map; set => State.Map = value; }
    public string MapVersion { get => State.MapVersion; set => State.MapVersion = value; }
    public int OpenLocation { get => State.LastOpenLocationId; set => State.LastOpenLocationId = (byte)value; }
    public int Prestige { get => State.Prestige; set => State.Prestige = value; }
    public int BonusPrestige => State.BonusPrestige;
    public int Level => State.Level;

    public int GetBalance(CurrencyType currency) => State[currency.ToStock()];
    public void Earn(CurrencyType currency, int amount) => State.Earn(currency.ToStock(), amount);
    public bool TrySpend(CurrencyType currency, int amount) => State.TrySpend(currency.ToStock(), amount);

    public bool Meets(Cost cost) =>
        !cost.DisableCost && State.Level >= cost.RequiredUserLevel && (cost.RequiredQuestId == "" || HasFinished(cost.RequiredQuestId));

    public bool IsTownBroken => Tutorial.IsTutorialOver(Tutorial.Type.MapIntro) && Tutorial.IsTutorialOver(Tutorial.Type.MapFlashback);

    public bool IsLearningToDecorate => TownHolds.FirstDecoration.IsHeld;
    public bool HasFinished(string quest) => HasFinishedQuest(quest);

    public bool MaySelect(MapObject thing) => !TownHolds.Selection.IsHeld && CanSelect(thing);

    public void DropPrize(MapObject from, PrizeKind kind, int amount) => Drop?.Invoke(from, kind, amount);
}
