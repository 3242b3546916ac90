/*
 * Plays 35 days with a bot whose steps the constructor fits to the habit. For each day that the
 * habit is there, Play lets Return move the clock to the visit and SpendEvening play until it
 * ends. Meanwhile Step watches the running game: it compares the stocks with those of the step
 * before, books each difference under the place it came from, and counts lives and levels. The
 * public properties read these accounts, or the state of the game at that moment.
 */
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Bench.Weeks;

/// <summary>Plays day after day at the hours of a habit, thinks before each move, and keeps accounts.</summary>
sealed class Regular : Pupil
{
    const int Days = 35, DaysOfWeek = 7;

    readonly Habit habit;
    readonly PlayerBot bot;
    /// <summary>
    /// Session IDs, so a level seen in many steps counts once. A level that was begun counts as
    /// lost until it is won: 12 tries of which 9 were won make 3 lost.
    /// </summary>
    readonly HashSet<string> tries = [], wins = [];
    (int Coins, int Dust) before;
    int wonDust;
    bool wasAtNone;

    public Regular(Habit habit, ulong seed)
    {
        (this.habit, Seed) = (habit, seed);
        this.UseDesktopShops(hasWaits: true);
        bot = new(this) { IsQuick = false, IsHelpful = true, TakesLongFrames = true };
        // Without this step the bot does not wait for lives; IsWithoutLives ends the visit
        // instead.
        bot.Steps.RemoveAll(step => step is WaitForLives);
        // The replacements take the exact place of the old steps, so the order of the list stays.
        // The bot must have these steps, as an index of -1 would throw.
        bot.Steps[bot.Steps.FindIndex(step => step is DeclineStarterPack)] = new TakeBasket();
        bot.Steps[bot.Steps.FindIndex(step => step is MakeMove)] = new ThinkAndMove();
        // TakePack comes along with either purchase, because Purse.CanRaise also agrees when the
        // coins are short but the shop has a pack.
        if (habit.BuysMoves) bot.Steps.InsertRange(0, [new BuyMoves(), new TakePack()]);
        if (habit.BuysLives) bot.Steps.InsertRange(0, [new BuyLives(), new TakePack()]);
    }

    /// <summary>Lives that were lost, and that requests for help gave back; how often none was left.</summary>
    public int Lost => tries.Except(wins).Count();

    /// <inheritdoc cref="Lost"/>
    public int GivenBack { get; private set; }

    /// <inheritdoc cref="Lost"/>
    public int TimesAtNone { get; private set; }

    /// <summary>What each place in the game has paid, and taken, of coins and dust.</summary>
    public SortedDictionary<string, int> Flows { get; } = [];

    /// <summary>Level, coins, dust and rank as each level of the story was reached.</summary>
    public OrderedDictionary<int, string> Path { get; } = [];

    /// <summary>Level, coins, dust and rank.</summary>
    public string Balance => $"{(GameQuestsSingleton.Instance.QuestsManager.IsMainGameComplete ? "end" : $"{State.Player.Level}")} · "
        + $"{State.Player.PremiumCurrency:N0} · {State.Player.GameCurrency:N0} · {State.Player.HighestPrestigeRank}";

    public int Renown => State.Player.Prestige;

    public int LargePlaces => Game.Town.Map.CountLargePlaces();

    /// <summary>Yields at the end of each week.</summary>
    public IEnumerable<int> Play()
    {
        Start();
        var first = Wall.Date;
        for (int day = 0; day < Days; day++)
        {
            // The days match at most once, so the step is added once: on the first day for 0, at
            // the start of the fifth week for 28, never for int.MaxValue.
            if (day == habit.DecoratesFrom) bot.Steps.Insert(bot.Steps.FindIndex(step => step is StartNextLevel), new Decorate());
            if (habit.IsThere(day))
            {
                // Counted from midnight of the first day: 23.5 on day 2 is 23:30 two days after
                // the start.
                Return(first.AddDays(day).AddHours(habit.From));
                SpendEvening();
            }
            // Day 6 ends week 1 and day 34 ends week 5. Days away count too.
            if ((day + 1) % DaysOfWeek != 0) continue;
            // A visit may have ended within a level, so the bot first brings the town to rest
            // before the week is read.
            bot.PlayUntil(() => IsTownAtRest);
            yield return (day + 1) / DaysOfWeek;
        }
    }

    protected override Scene Build(Ports ports)
    {
        var scene = base.Build(ports);
        // Makes the next Step skip its booking, so that the stocks a new scene starts with do not
        // pass for income.
        before = default;
        CharacterHelpDesiresManager.Instance.OnHelpDesireCompleted += _ => GivenBack++;
        return scene;
    }

    protected override void Step(double seconds)
    {
        base.Step(seconds);
        var player = State.Player;
        // A level counts from its first move on; one that was only opened is no try.
        if (Screen?.Game is { IsZeroTurn: false } level)
        {
            // With infinite lives a try costs none, so it cannot become a lost life.
            if (!player.EnergyState.IsEnergyInfinity) tries.Add(level.LevelSessionID);
            if (level.IsLevelWin) wins.Add(level.LevelSessionID);
            wonDust = level.IsLevelWin ? level.GetGameCurrencyCount() : 0;
        }
        bool isAtNone = Screen == null && player.EnergyState.IsEnergyOver();
        // Counts only the change from some to none: none in three steps running is one time.
        if (isAtNone && !wasAtNone) TimesAtNone++;
        wasAtNone = isAtNone;
        // TryAdd keeps the first balance at a level, the one from when the town first came to rest
        // there.
        if (Screen == null && IsTownAtRest) Path.TryAdd(player.Level, Balance);
        var now = (player.PremiumCurrency, player.GameCurrency);
        if (before != default && now != before)
        {
            int paid = now.GameCurrency - before.Dust;
            // The first match decides: a gain of exactly the dust last won comes from "levels",
            // another change during a level from "level", and the rest goes to the open window or
            // the town. If 23 was won and dust rises from 100 to 123, "dust from levels" grows by
            // 23.
            string place = paid > 0 && paid == wonDust ? "levels" : Screen != null ? "level" : DialogsManager.GetActiveWindow()?.Node.Name ?? "town";
            Note("coins", now.PremiumCurrency - before.Coins);
            Note("dust", now.GameCurrency - before.Dust);

            void Note(string stock, int change)
            {
                string name = $"{stock} {(change > 0 ? "from" : "for")} {place}";
                // Expenses stay negative: two purchases of 30 dust in the same place add up to
                // -60.
                if (change != 0) Flows[name] = Flows.GetValueOrDefault(name) + change;
            }
        }
        before = now;
    }

    void Return(DateTime at)
    {
        // A visit that lasted beyond the next hour of play leaves the clock as it is, for time
        // cannot go back.
        if (at <= Wall) return;
        if (habit.Quits) Restart(after: at - Wall);
        else Skip(at - Wall);
    }

    void SpendEvening()
    {
        var end = Wall.AddHours(habit.Hours);
        // Being without lives ends the visit at any hour. Otherwise the time must be up and the
        // habit's stopping point reached, so a visit can last longer than Hours.
        bot.PlayUntil(() => Wall >= end && CanStop() || IsWithoutLives());
    }

    /// <summary>
    /// Who closes in levels stops only after a move and before the win, in the middle of a try.
    /// </summary>
    bool CanStop() => habit.ClosesInLevels ? Screen?.Game is { IsZeroTurn: false, IsLevelWin: false } : IsTownAtRest;

    /// <summary>
    /// Open requests keep the visit going, as answering them can give lives back; so does a refill
    /// that the habit buys and can pay for.
    /// </summary>
    bool IsWithoutLives() => State.Player.EnergyState.IsEnergyOver() && IsTownAtRest && CharacterHelpDesiresManager.Instance.ActiveDesires.Count == 0
        && !(habit.BuysLives && BuyLives.IsAffordable);
}
