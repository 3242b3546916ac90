using SparkVale.Adapters;
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Daily;
using SparkVale.Game.Events;
using SparkVale.Game.Finisher;
using SparkVale.Game.Player;
using SparkVale.Game.Ranks;
using SparkVale.MatchGame;
using SparkVale.Quests;
using SparkVale.StandIn;
using SparkVale.TownMap;
using SparkVale.TownMap.Buildings;
using SparkVale.TownMap.MapPrizes;
using SparkVale.Tutorials;
using StoreReward = SparkVale.Game.Player.RewardBase.StoreReward;

namespace SparkVale.Harness;

/// <summary>
/// What the player must own, by the configurations. It never sees a payment: it knows deeds, each under a name of its own, and outlives
/// restarts. So a deed that is paid twice leaves the profile with too much, and one that is forgotten with too little.
/// </summary>
public sealed class Ledger : IFeature
{
    const int BoostersPerLesson = 3;

    static readonly Stock[] boosters = [Stock.Hammers, Stock.FirstBooster, Stock.SecondBooster, Stock.ThirdBooster];
    static readonly Stock[] audited = [Stock.Coins, Stock.Dust, Stock.BonusPrestige, .. boosters];

    /// <summary>The gifts of the server that are stocks, by their names there.</summary>
    static readonly OrderedDictionary<string, Stock> presents = new()
    {
        ["premium currency"] = Stock.Coins,
        ["game currency"] = Stock.Dust,
        ["hammer"] = Stock.Hammers,
        ["first start bonus"] = Stock.FirstBooster,
    };

    readonly OrderedDictionary<(string Deed, Stock Stock), int> entries = [];
    readonly Dictionary<string, string> wins = [];

    /// <summary>The kinds that the player has put down, by cell.</summary>
    readonly Dictionary<(int X, int Y), string> placed = [];

    /// <summary>The last prize of each garden, and the game's time before which it can have no other.</summary>
    readonly Dictionary<string, (Prize Prize, double Next)> gardens = [];

    readonly LifeBook lives = new();
    readonly StageBook stages = new();
    readonly int[] boostersBefore = new int[boosters.Length];
    Main game = null!;
    int uses, requestsBefore, taken;
    double takenAt;
    bool wasPresentOffered;

    /// <summary>The day of the calendar, from 0, that was taken on each date.</summary>
    public OrderedDictionary<DateTime, int> Presents { get; } = [];

    public int Harvests { get; private set; }
    public int Requests { get; private set; }

    /// <summary>What the server has for this player and others. Each gift that was taken there lies in a letter, or is credited.</summary>
    public List<Gift> Gifts { get; init; } = [];

    /// <summary>The letter of each gift that was taken has had the time to come.</summary>
    public bool HasLetters => Player.Time.RealTime - takenAt > 2;

    /// <summary>The kinds of gifts that it can count.</summary>
    public static IReadOnlyList<string> GiftKinds => presents.Keys;

    public List<GameFinisherModel> NightRounds =>
        field ??= BaseGameConfig.LoadOrNone(GameFinisherConfig.Name, data => new GameFinisherConfig(data)).Finishers;

    public List<GameEventModel> Events => field ??= BaseGameConfig.LoadOrNone(GameEventsConfig.Name, data => new GameEventsConfig(data)).Events;

    static Game.Player.GameState Player => State.Player;
    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;

    public bool Has(string deed) => audited.Any(stock => entries.ContainsKey((deed, stock)));

    /// <summary>A second note of the same deed takes the place of the first.</summary>
    public void Note(string deed, Stock stock, int amount) => entries[(deed, stock)] = amount;

    public void Note(string deed, IEnumerable<RewardBase.Rewards> lines)
    {
        foreach (var line in lines)
            if (StockOf(line.Reward) is { } stock) Note(deed, stock, line.countS);
    }

    public void Install(Main game)
    {
        (this.game, wasPresentOffered) = (game, false);
        stages.Open();
        if (entries.Count == 0) Array.ForEach(audited, stock => Note("a new profile", stock, Player[stock]));
        game.Town.Map.Happened += Hear;
        CharacterHelpDesiresManager.Instance.OnHelpDesireCompleted += request =>
            Note($"request {++Requests}", Stock.Dust, -request.RightSolution!.DustPrice);
    }

    /// <summary>After each frame: notes the deeds of which the profile keeps no list.</summary>
    public void Watch()
    {
        var daily = DailyController.Instance;
        if (wasPresentOffered && daily.IsTake) NotePresent(daily);
        wasPresentOffered = !daily.IsTake;
        foreach (var prize in game.Town.Prizes?.All ?? [])
            if (prize is CurrencyPrizeBase { MapObject.Building: PrizeBuilding garden }) NoteHarvest(prize, garden);
        var level = game.Levels.Level?.Game;
        lives.Watch(level, isGift: DialogsManager.IsAnyWindowActive() || requestsBefore != Requests);
        requestsBefore = Requests;
        stages.Watch(level);
        if (Gifts.Count(gift => gift.IsTaken) is var count && count != taken) (taken, takenAt) = (count, Player.Time.RealTime);
        if (level is { IsLevelWin: true }) NoteWin(level);
        for (int i = 0; i < boosters.Length; i++)
        {
            int change = Player[boosters[i]] - boostersBefore[i];
            if (level != null && change < 0) Note($"use {++uses} in level {level.MatchParams.LevelPath}", boosters[i], change);
            if (level != null && change > 0) NoteLesson(boosters[i], change);
            boostersBefore[i] += change;
        }
    }

    /// <summary>The player closes the program.</summary>
    public void NoteQuit() => stages.GiveUp();

    /// <summary>Returns what takes the ledger back to this moment, for a game that is cut off while the disk refuses the profile.</summary>
    public Action Bookmark()
    {
        var (counts, before) = ((uses, Harvests, Requests), boostersBefore.ToArray());
        return Keep(entries) + Keep(wins) + Keep(placed) + Keep(gardens) + Keep(Presents) + lives.Bookmark() + stages.Bookmark() + (() =>
        {
            (uses, Harvests, Requests) = counts;
            before.CopyTo(boostersBefore, 0);
        });

        static Action Keep<T>(ICollection<T> book)
        {
            T[] page = [.. book];
            return () =>
            {
                book.Clear();
                foreach (var line in page) book.Add(line);
            };
        }
    }

    /// <summary>Call it when the town is at rest, and no prize lies about.</summary>
    /// <exception cref="InvalidOperationException">The profile or the town differs from the ledger.</exception>
    public void Audit()
    {
        NoteRewards();
        foreach (var stock in audited)
        {
            var lines = entries.Where(entry => entry.Key.Stock == stock).ToArray();
            if (lines.Sum(line => line.Value) is var due && Player[stock] != due)
                throw new InvalidOperationException($"The player has {Player[stock]} {stock}, and should have {due}. The last deeds: " +
                    string.Join(", ", lines.TakeLast(6).Select(line => $"{line.Key.Deed} {line.Value:+0;-0}")));
        }
        stages.Audit(Events, NightRounds);
        foreach (var ((x, y), kind) in placed)
            if (!game.Town.Map.Objects.MapObjects.Any(thing => (thing.X, thing.Y, thing.Identifier) == (x, y, kind)))
                throw new InvalidOperationException($"The {kind} that was put down at ({x}, {y}) is gone");
    }

    /// <summary>A starting booster is given once. The level that teaches the hammer fills the stock up at each try.</summary>
    void NoteLesson(Stock booster, int change)
    {
        if (booster == Stock.Hammers && Player[booster] == BoostersPerLesson) Note($"refill {++uses}", booster, change);
        else Note("a lesson's present", booster, BoostersPerLesson);
    }

    void NoteRewards()
    {
        foreach (var puzzle in Story.Config.Puzzles)
        {
            if (Story.IsPuzzleComplete(puzzle.ID)) Note($"the chest of {puzzle.ID}", puzzle.Reward);
            foreach (var quest in puzzle.Quests)
                if (quest.Reward.BuildingInfo.PremiumCoinsCount is > 0 and var coins && Story.GetQuestCompleteTotalCount(quest.ID) > 0)
                    Note(quest.ID, Stock.Coins, coins);
        }
        for (int number = 2; number <= Player.HighestPrestigeRank; number++)
        {
            var rank = PrestigeRanksManager.Instance.Config[number];
            Note($"rank {number}", rank.CurrencyType.ToStock(), rank.CurrencyAmount);
        }
        foreach (var list in CharacterLocationDesiresManager.Instance.UsedList.Where(list => list.State == CharacterDesireState.Rewarded))
            Note($"the list of {list.QuestId}", list.Reward);
        foreach (var model in Events)
            if (Player.Events.IsFinishEvent(model.EventId)) Note(model.EventId, model.EventReward);
        foreach (var round in NightRounds)
            for (int lap = 1; lap <= Player.Finisher.GetRewardDecorCount(round.Reward.Decoration.Id); lap++)
                Note($"{round.FinisherId} in lap {lap}", round.Reward.Goods);
        NoteLetters();
    }

    void NoteLetters()
    {
        foreach (var gift in Gifts.Where(gift => gift.IsTaken && gift.GameId == State.GameID))
            if (presents.TryGetValue(gift.Type, out var stock)) Note($"the gift of {gift.CreatedAt}", stock, gift.Count);
        foreach (var stock in presents.Values)
            Note("what lies in letters", stock, -Player.GameMails.Mails.Where(letter => StockOf(letter.Type) == stock).Sum(letter => letter.BonusCount));
    }

    void Note(string deed, IRewards chest) => Note(deed, chest.GetChestRewards().Prizes()
        .Where(prize => prize.Kind != null).Select(prize => new RewardBase.Rewards(prize.Kind!.Value, prize.Quantity)));

    void NotePresent(DailyController daily)
    {
        var date = daily.LastVisit.ToLocalTime().Date;
        int day = (daily.CurrentDay + daily.Days.Length - 1) % daily.Days.Length;
        if (Presents.TryAdd(date, day)) Note($"the present of {date:d}", daily.Days[day].Rewards);
    }

    /// <summary>What a garden brings is a matter of chance, but not how often.</summary>
    void NoteHarvest(Prize prize, PrizeBuilding garden)
    {
        string name = prize.MapObject!.Identifier;
        var last = gardens.GetValueOrDefault(name);
        if (last.Prize == prize) return;
        if (Player.Time.RealTime < last.Next) throw new InvalidOperationException($"{name} was harvested twice");
        gardens[name] = (prize, Player.Time.RealTime + garden.TimeLeft / 2);
        Note($"harvest {++Harvests}", prize is Coins ? Stock.Coins : Stock.Dust, prize.Amount);
    }

    /// <summary>The dust grows while the moves that are left blast, and counts as far as the board has handed it over.</summary>
    void NoteWin(GameController level)
    {
        var (name, type) = (level.MatchParams.LevelPath, level.MatchParams.QuestType);
        if (type == QuestType.GameEvent || Context.Current.Get<Match3ResultAdapter>().LevelsComplete is not [.., var result]) return;
        string attempt = level.LevelSessionID, deed = type == QuestType.Finisher ? $"{name} ({attempt})" : $"level {name}";
        if (!wins.TryAdd(deed, attempt) && wins[deed] != attempt) throw new InvalidOperationException($"Level {name} had to be won twice");
        Note(deed, Stock.Dust, Math.Max(0, result.GameCurrencyCount));
    }

    /// <summary>What the player puts down costs its price, unless it is a tutorial's present.</summary>
    void Hear(TownNews news, MapObject thing)
    {
        if (news == TownNews.Removed && !thing.NewCreated) placed.Remove((thing.X, thing.Y));
        if (news != TownNews.Placed || !thing.Kind.IsDecoration) return;
        if (Tutorial.IsTutorialActive(Tutorial.Type.RestoreAllDecoration) || !game.Town.Owner.IsTownBroken) return;
        placed[(thing.X, thing.Y)] = thing.Identifier;
        var cost = (thing.Kind.GetLevel(1) ?? thing.Kind.Levels[0]).Cost;
        string deed = $"{thing.Identifier} at ({thing.X}, {thing.Y})";
        Note(deed, cost.Currency.ToStock(), -cost.Amount);
        if (cost.BonusCoins > 0) Note($"the bonus of {deed}", Stock.Coins, cost.BonusCoins);
    }

    static Stock? StockOf(GameMails.MailType letter) => letter switch
    {
        GameMails.MailType.AddedPremiumCurrency => Stock.Coins,
        GameMails.MailType.AddedGameCurrency => Stock.Dust,
        GameMails.MailType.AddedHammer => Stock.Hammers,
        GameMails.MailType.AddedFirstStartBonus => Stock.FirstBooster,
        _ => null,
    };

    static Stock? StockOf(StoreReward kind) => kind switch
    {
        StoreReward.coin => Stock.Coins,
        StoreReward.dust => Stock.Dust,
        StoreReward.Presige => Stock.BonusPrestige,
        StoreReward.Bonus_001 => Stock.FirstBooster,
        StoreReward.Bonus_002 => Stock.SecondBooster,
        StoreReward.Bonus_003 => Stock.ThirdBooster,
        StoreReward.Bonus_sladge => Stock.Hammers,
        _ => null,
    };
}
