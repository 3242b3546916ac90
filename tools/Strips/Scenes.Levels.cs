using SparkVale.Adapters;
using SparkVale.Engine;
using SparkVale.Game.Effects;
using SparkVale.Match3.Tests;
using SparkVale.MatchGame;

namespace SparkVale.Strips;

static partial class Scenes
{
    /// <summary>The real rules on a real level: somebody makes one of its moves after the other.</summary>
    static View Level(Stand stand, GameFieldDescription level, int seed, int moves, float from, float to, int frames = 20)
    {
        var pictures = new BoardPictures(stand);
        var stage = new BoardStage(pictures, stand.Motions, EffectPresets.Load(Path.Combine(AppContext.BaseDirectory, "motion")));
        var player = new Unseen();
        var game = new GameController(new() { LevelPath = "strip" }, level, stage, player, player, (ulong)seed);
        foreach (var cell in game.GameFieldController.Cells)
            if (!cell.IsHole) stand.Put((cell.Row + cell.Column) % 2 == 0 ? "cell-dark" : "cell-light", pictures.Place(cell).X, pictures.Place(cell).Y, "cells");
        stage.Answered = () => game.Continue();
        game.Open();
        var routine = stand.Scene.Routines.Start(stand.Motions, Play());
        return new(380, 304, 1140, 720, from, to, frames, 5, 0.3f);

        IEnumerable<Wait> Play()
        {
            for (int i = 0; i < moves; i++)
            {
                yield return Wait.Until(() => game.Continue());
                yield return Wait.Seconds(0.15f);
                var choices = game.PossibleMatchController.Moves();
                if (choices.Count == 0 || game.State != GameState.Playing) yield break;
                var (a, b, _) = choices[i * 7 % choices.Count];
                game.SwapElementsController.Press(a);
                game.SwapElementsController.Drag(80 * (b.Column - a.Column), 80 * (b.Row - a.Row));
                game.SwapElementsController.Release();
            }
        }
    }

    static void Levels()
    {
        All["level"] = stand => Level(stand, RandomLevel.Open(40), seed: 3, moves: 20, from: 0.1f, to: 8, frames: 40);
        All["level-wild"] = stand => Level(stand, RandomLevel.Create(5, 25), seed: 5, moves: 20, from: 0.1f, to: 8, frames: 40);
    }
}
