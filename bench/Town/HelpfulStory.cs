using SparkVale.Desires;
using SparkVale.Game.Player;

namespace SparkVale.Bench;

/// <summary>Fails unless a player who does what the citizens ask finishes every list and answers requests.</summary>
sealed class HelpfulStory : Measurement
{
    /// <summary>After each level the player is short of lives, and lets this time pass.</summary>
    const int LivesLeft = 2, MinutesALevel = 4;

    /// <summary>The bot wins without a move, which brings no dust. This is the least that a played level pays.</summary>
    const int DustALevel = 19;

    public override string Name => "helpful-story";
    public override string About => "the whole story by a player who answers requests and finishes the to-do lists with the pointer [SEED]";

    public override int Run(string[] arguments)
    {
        using var game = new PlayedGame { HasTutorials = true, Seed = Number(arguments, 0, 1UL) };
        game.Launch();
        game.WaitUntil(() => game.Game.Town.IsAwake);
        var (bot, lists) = (new PlayerBot(game) { IsHelpful = true }, CharacterLocationDesiresManager.Instance);
        var asked = new List<string>();
        CharacterHelpDesiresManager.Instance.OnHelpDesireCompleted += request => asked.Add(request.Id);
        int leastDust = int.MaxValue;
        while (State.Player.Level <= ShippedLevels.Count)
        {
            int next = State.Player.Level + 1;
            State.Player.EnergyState.ChangeEnergy(LivesLeft, forceDropTimer: true);
            game.Skip(TimeSpan.FromMinutes(MinutesALevel));
            game.Pass(1);
            State.Player.Earn(Stock.Dust, DustALevel);
            bot.PlayUntil(() =>
            {
                leastDust = Math.Min(leastDust, State.Player.GameCurrency);
                return State.Player.Level >= next && game is { IsTownAtRest: true, IsStoryWaiting: false };
            });
        }
        int done = lists.UsedList.Count(list => list.State == CharacterDesireState.Rewarded);
        int all = BaseGameConfig.LoadInEditor(CharacterLocationDesiresConfig.Name, data => new CharacterLocationDesiresConfig(data)).AllList.Count;
        Console.WriteLine($"{done} of {all} lists, {asked.Count} requests of {asked.Distinct().Count()} citizens; "
            + $"dust at least {leastDust}, at the end {State.Player.GameCurrency}");
        return done == all && asked.Count > 0 ? 0 : 1;
    }
}
