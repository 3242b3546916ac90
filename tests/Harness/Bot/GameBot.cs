using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Harness;

/// <summary>Plays the whole game by hand, from the town through one level after the other and back.</summary>
public sealed class GameBot : PlayedGame
{
    /// <summary>Once in so many visits to the town the lives are gone: by losing alone that would hardly ever happen.</summary>
    const int Refilling = 6;

    readonly RandomSource random;

    /// <summary>What the player must have, once back in the town.</summary>
    int dust, stars;

    public Diary Diary { get; } = new();

    /// <param name="seed">The same number plays the same game.</param>
    public GameBot(ulong seed)
    {
        random = new(seed);
        Seed = seed;
        Start();
    }

    /// <summary>So many levels, spread over the story up to the last one; those between them are won at once.</summary>
    public void Play(int levels, int last)
    {
        for (int i = 0; i < levels; i++)
        {
            if (Screen == null) LeaveTown(level: (i + 1) * last / levels);
            int number = int.Parse(Screen!.Game.MatchParams.LevelPath);
            new BoardBot(this, ShippedLevels.Read(number), Diary).Play();
            if (Screen.Game.IsLevelWin) TakeReward();
            else GiveUp();
        }
    }

    void LeaveTown(int level)
    {
        SkipToLevel(level);
        (dust, stars) = (State.Player.GameCurrency, State.Player.QuestStars);
        bool buysLives = random.Next(Refilling) == 0;
        if (buysLives) State.Player.EnergyState.ChangeEnergy(0, forceDropTimer: false);
        Click(Game.Hud.PlayKey);
        if (buysLives)
        {
            Press("ui_lives_refill");
            Diary.Note(Deed.RefillLives);
        }
        AwaitGoals(Deed.LeaveTown);
    }

    void TakeReward()
    {
        dust += Math.Max(0, Screen!.Game.GetGameCurrencyCount());
        stars++;
        int next = Screen.Game.MatchParams.Number + 1;
        bool goesOn = Screen.Game.MatchParams.ShowPlayNextLevelButton && random.Next(2) == 0;
        if (goesOn) Press("level_x", next);
        else Press(Screen.Game.MatchParams.ShowPlayNextLevelButton ? "ui_m3_to_town" : "ui_tap_to_continue");
        double flight = WaitUntil(() => !DialogsManager.IsWindowActive("M3RewardGameWindow"));
        if (goesOn) AwaitGoals(Deed.GoToNextLevel, flight);
        else AwaitTown(flight);
    }

    void GiveUp()
    {
        Press("ui_m3_give_up");
        Diary.Note(Deed.GiveUp);
        int lives = State.Player.EnergyState.GetCurrentEnergy();
        if (lives == 0 || lives > 1 && random.Next(2) == 0)
        {
            Press("ui_m3_to_town");
            AwaitTown();
            return;
        }
        Press("ui_exit_replay");
        if (DialogsManager.IsWindowActive("M3UseIntroBonusOnReplayWindow"))
        {
            Press("ui_take");
            Diary.Note(Deed.TakeAdvice);
        }
        AwaitGoals(Deed.TryAgain);
    }

    /// <param name="flight">Seconds in which the reward has flown to its counters before.</param>
    void AwaitTown(double flight = 0)
    {
        Wait(Deed.GoToTown, flight, () => Screen == null && (TouchLocker.IsOpen || DialogsManager.IsAnyWindowActive()));
        var (paidDust, paidStars) = (State.Player.GameCurrency, State.Player.QuestStars);
        if (paidDust != dust || paidStars > stars) // a finished quest takes its stars at once
            throw new InvalidOperationException($"Won levels have brought {paidDust} dust and {paidStars} stars, not {dust} and {stars}");
    }

    void AwaitGoals(Deed way, double flight = 0)
    {
        var before = Screen;
        Wait(way, flight, () => Screen != null && Screen != before && FindKey(Scene, "ui_play") != null);
    }

    void Wait(Deed way, double flight, Func<bool> condition)
    {
        double seconds = WaitUntil(condition);
        Diary.Note(way);
        Diary.NoteWait(flight + seconds, $"{way}", $"{flight:0.0} flight of the reward, {seconds:0.0} behind the suitcase");
    }
}
