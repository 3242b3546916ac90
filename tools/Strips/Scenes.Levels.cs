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
        Open(stand, level, seed, out var game);
        stand.Scene.Routines.Start(stand.Motions, Play());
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

    static void Open(Stand stand, GameFieldDescription level, int seed, out GameController game)
    {
        var pictures = new BoardPictures(stand);
        var stage = new BoardStage(pictures, stand.Motions, EffectPresets.Load(Path.Combine(AppContext.BaseDirectory, "motion")));
        var player = new Unseen();
        var opened = game = new GameController(new() { LevelPath = "strip" }, level, stage, player, player, (ulong)seed);
        foreach (var cell in game.GameFieldController.Cells)
            if (!cell.IsHole) stand.Put((cell.Row + cell.Column) % 2 == 0 ? "cell-dark" : "cell-light", pictures.Place(cell).X, pictures.Place(cell).Y, "cells");
        stage.Answered = () => opened.Continue();
        opened.Open();
    }

    /// <summary>A super chip, or two stars side by side, in the middle of a full board; somebody sets them off.</summary>
    static View Blast(Stand stand, SuperElementType kind, View view)
    {
        var level = RandomLevel.Open(40);
        ElementDescription At(int row, int column) => level.m_Elements![row * GameFieldDescription.Columns + column];
        bool isStar = kind == SuperElementType.TwoStarBonus;
        (At(4, 5).m_type, At(4, 5).m_SuperType) = (isStar ? ElementType.StarBonus : ElementType.Super, kind);
        if (isStar) At(4, 6).m_type = ElementType.StarBonus;
        Open(stand, level, seed: 1, out var game);
        stand.At(0.1f, () =>
        {
            var cell = game.GameFieldController.GetCellView(4, 5)!;
            if (isStar)
            {
                game.SwapElementsController.Press(cell);
                game.SwapElementsController.Drag(80, 0);
            }
            else
            {
                game.SwapElementsController.DetectClick(cell);
                game.SwapElementsController.DetectClick(cell);
            }
        });
        return view;
    }

    static void Levels()
    {
        var whole = new View(418, 304, 912, 690, 0.2f, 0.86f, 12, 4, 0.38f);
        All["blast-small"] = stand => Blast(stand, SuperElementType.SmallLightning_h, new(380, 304, 380, 380, 0.18f, 0.51f, 12, 4, 0.72f));
        All["blast-medium"] = stand => Blast(stand, SuperElementType.FireRing, new(380, 304, 540, 540, 0.2f, 0.64f, 12, 4, 0.62f));
        All["blast-big"] = stand => Blast(stand, SuperElementType.FireSpark, new(380, 304, 690, 690, 0.2f, 0.75f, 12, 4, 0.5f));
        All["blast-extra"] = stand => Blast(stand, SuperElementType.SphereOfFire, whole);
        All["blast-row"] = stand => Blast(stand, SuperElementType.BigLightning_h, new(418, 304, 912, 380, 0.18f, 0.62f, 12, 3, 0.5f));
        All["blast-column"] = stand => Blast(stand, SuperElementType.BigLightning_v, new(380, 304, 380, 690, 0.18f, 0.62f, 12, 6, 0.55f));
        All["double-star"] = stand => Blast(stand, SuperElementType.TwoStarBonus, whole with { From = 0.2f, To = 2, Frames = 20 });
        All["level"] = stand => Level(stand, RandomLevel.Open(40), seed: 3, moves: 20, from: 0.1f, to: 8, frames: 40);
        All["level-close"] = stand => Level(stand, RandomLevel.Open(40), seed: 3, moves: 20, from: 1.6f, to: 2.76f, frames: 30) with { X = 190, Y = 250, Width = 420, Height = 420, Columns = 6, Zoom = 0.6f };
        All["level-wild"] = stand => Level(stand, RandomLevel.Create(5, 25), seed: 5, moves: 20, from: 0.1f, to: 8, frames: 40);
    }
}
