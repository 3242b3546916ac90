using SparkVale.MatchGame;

namespace SparkVale.Harness;

/// <summary>Plays a random level twice, on a stage that answers at once and on one that answers late and out of order.</summary>
public static class Comparison
{
    /// <summary>What has gone wrong; null when all is well.</summary>
    public static string? Play(int seed, out int turns) => Play(RandomLevel.Create(seed), seed, mostActions: 200, out turns);

    public static string? Play(GameFieldDescription level, int seed, int mostActions, out int turns)
    {
        turns = 0;
        try
        {
            var atOnce = new Playthrough(level, seed, new InstantStage()).Run(mostActions);
            turns = atOnce.Game.CurrentTurn;
            var stage = new LateStage(seed);
            var later = new Playthrough(level, seed, stage).Run(mostActions);
            if (!atOnce.Log.SequenceEqual(later.Log))
                return $"differs after action {atOnce.Log.Zip(later.Log).TakeWhile(pair => pair.First == pair.Second).Count()}";
            while (stage.HasCuesLeft) stage.Step();
            return FindLostPicture(later.Game, stage) ?? FindWrongCount(later.Game);
        }
        catch (Exception error)
        {
            return error.ToString();
        }
    }

    /// <summary>Every element has its picture, in its own cell and in sight, and there are no others.</summary>
    public static string? FindLostPicture(GameController game, LateStage stage)
    {
        var seen = stage.Views.Keys.OfType<GameElementBaseView>().ToHashSet();
        foreach (var cell in game.GameFieldController.Cells)
        {
            if (cell.ElementView is not { } view) continue;
            var shownIn = stage.Views.GetValueOrDefault(view);
            if (shownIn != cell) return $"{view} of {cell} is shown in {shownIn?.ToString() ?? "no cell"}";
            if (stage.Hidden.Contains(view)) return $"{view} in {cell} was never revealed";
            for (var inner = view; inner != null; inner = inner.Inner) seen.Remove(inner);
        }
        return seen.Count == 0 ? null : $"{seen.First()} is left over";
    }

    /// <summary>The counts of the board are those of its cells, but for the crowd: who was hit counts no more.</summary>
    public static string? FindWrongCount(GameController game)
    {
        var counts = new Dictionary<string, int>();
        foreach (var cell in game.GameFieldController.Cells)
            for (var view = cell.ElementView; view is not (null or GameElementCrowdView { IsStanding: false }); view = view.Inner)
                counts[view.ElementModel.StatisticKey] = counts.GetValueOrDefault(view.ElementModel.StatisticKey) + 1;
        foreach (var (key, count) in counts)
            if (game.GameFieldControllerStats.GetCountFromStatistic(key) != count)
                return $"counts {game.GameFieldControllerStats.GetCountFromStatistic(key)} {key}, but {count} stand on the board";
        return null;
    }
}
