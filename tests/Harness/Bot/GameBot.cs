using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Harness;

/// <summary>Plays the whole game by hand, from the town through one level after the other and back.</summary>
public sealed class GameBot : PlayedGame
{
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
        if (State.Player.Level < level) SkipToLevel(level);
        (dust, stars) = (State.Player.GameCurrency, State.Player.QuestStars);
        if (State.Player.EnergyState.IsEnergyOver())
        {
            if (FindKey(Scene, "ui_lives_refill") == null) Click(Game.Hud.PlayKey.Node.WorldPosition);
            Press("ui_lives_refill");
            Diary.Note(Deed.RefillLives);
            WaitUntil(() => TouchLocker.IsOpen);
        }
        Click(Game.Hud.PlayKey.Node.WorldPosition);
        AwaitGoals(Deed.LeaveTown);
    }

    void TakeReward()
    {
        dust += Math.Max(0, Screen!.Game.GetGameCurrencyCount());
        stars++;
        int next = Screen.Game.MatchParams.Number + 1;
        bool goesOn = Screen.Game.MatchParams.ShowPlayNextLevelButton && random.Next(2) == 0;
        if (goesOn) Press("ui_m3_next_level", next);
        else Press("ui_m3_to_town");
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
