using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.TownMap;

/// <summary>The player whose profile is on show. Quests, lessons and prizes put in here what they have to say in town.</summary>
public sealed class TownOwner : ITownOwner
{
    const int Decoration = 11, MapIntro = 20, MapFlashback = 21;

    static GameState State => Game.Player.State.Current;

    /// <summary>A quest has been finished at least once.</summary>
    public Func<string, bool> HasFinishedQuest { get; set; } = _ => false;

    /// <summary>How many of a decoration ranks, collections and quests have given the right to build, beside what its kind allows.</summary>
    public Func<MapObjectKind, int> GrantedCount { get; set; } = _ => 0;

    /// <summary>A lesson of this number is running.</summary>
    public Func<int, bool> IsLessonActive { get; set; } = _ => false;

    /// <summary>What a lesson lets the player select.</summary>
    public Func<MapObject, bool> CanSelect { get; set; } = _ => true;

    /// <summary>Lets a prize fall out of a thing. Until somebody shows how, the player has it at once.</summary>
    public Action<MapObject, PrizeKind, int> Drop { get; set; } = (_, kind, amount) =>
    {
        if (kind == PrizeKind.Prestige) State.Prestige += amount;
        else State.PremiumCurrency += amount;
    };

    public bool IsVisited => State.IsAlien;
    public double Now => State.Time.Now;
    public Table Map { get => State.Map; set => State.Map = value; }
    public string MapVersion { get => State.MapVersion; set => State.MapVersion = value; }
    public int OpenLocation { get => State.LastOpenLocationId; set => State.LastOpenLocationId = (byte)value; }
    public int Prestige { get => State.Prestige; set => State.Prestige = value; }
    public int BonusPrestige => State.BonusPrestige;

    public int GetBalance(CurrencyType currency) => currency == CurrencyType.Game ? State.GameCurrency : State.PremiumCurrency;

    public void SetBalance(CurrencyType currency, int amount)
    {
        if (currency == CurrencyType.Game) State.GameCurrency = amount;
        else State.PremiumCurrency = amount;
    }

    public bool Meets(Cost cost) =>
        !cost.DisableCost && State.Level >= cost.RequiredUserLevel && (cost.RequiredQuestId == "" || HasFinished(cost.RequiredQuestId));

    public bool IsRestoring => IsOver(MapIntro) && IsOver(MapFlashback);

    bool IsOver(int lesson) => Array.IndexOf(State.Get<int[]>("tutorials", []), lesson) >= 0 && !IsLessonActive(lesson);

    public bool IsLearningToDecorate => IsLessonActive(Decoration);
    public bool HasFinished(string quest) => HasFinishedQuest(quest);
    public bool MaySelect(MapObject thing) => CanSelect(thing);
    public void DropPrize(MapObject from, PrizeKind kind, int amount) => Drop(from, kind, amount);
}
