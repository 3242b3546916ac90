using System.Numerics;
using SparkVale.Citizens;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.TownMap;

namespace SparkVale.Harness;

/// <summary>Watches the town's people while a player gets in their way. It throws when somebody stands for good, or a step stays blocked.</summary>
public sealed class StreetLife(PlayedGame game)
{
    /// <summary>Seconds: far more than the tries of somebody who is walled in take.</summary>
    const double Patience = 75, Frame = 0.1;

    static readonly string[] goods = ["d_bench", "d_tree_oak", "d_bush1", "d_picnic", "road"];

    readonly Dictionary<Minion, (Vector2 At, double Since)> seen = [];
    readonly RandomSource random = new(game.Seed);
    double now;

    public double LongestStand { get; private set; }

    /// <summary>Frames that anybody has spent in each state.</summary>
    public Dictionary<StateType, int> Frames { get; } = [];

    public List<Minion> People => [.. game.Game.Town.Picture.People.Children.Select(node => node.Get<Minion>()).OfType<Minion>()];

    Map Map => game.Game.Town.Map;

    /// <param name="meddleEvery">Seconds between two deeds of the player.</param>
    public void Live(double seconds, double meddleEvery = double.PositiveInfinity)
    {
        for (double end = now + seconds, next = now + meddleEvery; now < end; now += Frame)
        {
            if (now >= next)
            {
                Meddle();
                next += meddleEvery;
            }
            game.Advance(Frame);
            Watch();
        }
        CheckGrid();
    }

    public void TripToTheBoard()
    {
        var bot = new PlayerBot(game);
        bot.PlayUntil(() => game.Screen != null);
        if (Map.Navigation.HeldSteps != 0) throw new InvalidOperationException($"{Map.Navigation.HeldSteps} steps are held in an empty town");
        game.Game.Synchronizer.SwitchToTown();
        game.WaitUntil(() => game.Screen == null && game.Game.Town.Map.Loaded);
        State.Player.EnergyState.ChangeEnergy(State.Player.EnergyState.GetCurrentEnergy() + 1, forceDropTimer: false);
        bot.PlayUntil(() => game.IsTownAtRest);
        seen.Clear();
    }

    /// <summary>Puts any map object, also one that players can't move, on the free place nearest to a cell.</summary>
    public void Move(MapObject thing, int x, int y)
    {
        if (Map.Cells.GetSpace(thing.Kind, x, y, thing.LocationId) is { } place) Map.Objects.Put(thing, place, null, default);
    }

    /// <summary>Builds on somebody or before a door, clears what they walk on or to, or moves the house that they are in.</summary>
    void Meddle()
    {
        var people = People;
        var who = people[random.Next(people.Count)].Model;
        var step = random.Next(2) == 0 ? who.Minion : who.Target;
        var (x, y) = (step.Column / 2 + random.Next(-1, 2), step.Row / 2 + random.Next(-1, 2));
        var kind = Map.Content.FindObject(goods[random.Next(goods.Length)])!;
        if (!Map.Cells.IsOpen(x, y)) return;
        if (who is { IsShown: false, TargetObject: { IsAlive: true } house } && random.Next(4) == 0) Move(house, x, y);
        else if (Map.Cells[x, y] is { Kind.Destroyable: true } thing) Map.Objects.Remove(thing);
        else if (Map.Cells.IsFree(kind, x, y)) Map.BuildReward(kind, x, y, level: 1, isNewCitizen: false, isInvisible: false);
    }

    void Watch()
    {
        var people = People;
        foreach (var who in people)
        {
            var at = who.Node.Position;
            Frames[who.MoveLogic.State] = Frames.GetValueOrDefault(who.MoveLogic.State) + 1;
            if (!seen.TryGetValue(who, out var last) || last.At != at) seen[who] = last = (at, now);
            LongestStand = Math.Max(LongestStand, now - last.Since);
            if (now - last.Since > Patience)
                throw new InvalidOperationException($"{who.Node.Name} stands still at {who.Model.Minion} in {who.MoveLogic.State}");
        }
        if (Map.Navigation.HeldSteps > 2 * people.Count) throw new InvalidOperationException($"{Map.Navigation.HeldSteps} steps are held");
    }

    /// <summary>The grid is what a fresh look at the town gives, and steps are held only beside people.</summary>
    void CheckGrid()
    {
        var plan = Map.Content.Plan;
        var people = People;
        var fresh = new MapMinionNavigation(Map.Cells, Map.Objects);
        fresh.Init();
        for (int row = plan.FirstRow * 2; row < (plan.FirstRow + plan.Rows) * 2; row++)
            for (int column = plan.FirstColumn * 2; column < (plan.FirstColumn + plan.Columns) * 2; column++)
            {
                var step = new Cell(row, column);
                bool isHeld = Map.Navigation.GetNavCellStatus(row, column) != fresh.GetGround(step);
                if (Map.Navigation.GetGround(step) != fresh.GetGround(step) || isHeld && !IsAnybodyNear(step))
                    throw new InvalidOperationException($"{step} is {Map.Navigation.GetNavCellStatus(row, column)}, not {fresh.GetGround(step)}");
            }

        bool IsAnybodyNear(Cell step) => people.Exists(who => Vector2.Distance(who.Model.PlaceOf(step), who.Model.WorldPosition) < 3);
    }
}
