/*
 * Adds scenes in which the game's own controller plays on a Stand. Open builds the board and
 * advances the scene until the game is ready; Level then makes a series of moves, while Try puts
 * one element in the middle of a board and lets a given action loose on it. The small methods
 * between them are those actions, and Levels ties them to names and views.
 */
using SparkVale.Adapters;
using SparkVale.Engine;
using SparkVale.Game.Board;
using SparkVale.Game.Effects;
using SparkVale.MatchGame;

namespace SparkVale.Strips;

static partial class Scenes
{
    /// <summary>Boards of any width stand around it.</summary>
    public const float Middle = 5.5f * Grid.Pitch;

    /// <summary>The real rules on a real level: somebody makes one of its moves after the other.</summary>
    static View Level(Stand stand, GameFieldDescription level, int seed, int moves, float from, float to, int frames = 20)
    {
        Open(stand, level, seed, out var game);
        stand.Scene.Routines.Start(stand.Motions, Play());
        return new(Middle, 304, 1220, 720, from, to, frames, 5, 0.3f);

        IEnumerable<Wait> Play()
        {
            for (int i = 0; i < moves; i++)
            {
                // Asked again until the game can go on, so a move never starts while the last one
                // is still being worked out.
                yield return Wait.Until(() => game.Continue());
                yield return Wait.Seconds(0.15f);
                var choices = game.PossibleMatchController.Moves();
                if (choices.Count == 0 || game.State != GameState.Playing) yield break;
                // Steps of seven spread the moves over the board yet repeat from run to run: with
                // 10 choices they are 0, 7, 4, 1.
                Make(game, choices[i * 7 % choices.Count]);
            }
        }
    }

    /// <summary>The board of the game as it waits for its first move, and just enough of its panels.</summary>
    /// <remarks>The middle of its first cell is the origin.</remarks>
    public static void Open(Stand stand, GameFieldDescription level, int seed, out GameController game)
    {
        Node goal = stand.Put("ui/slot", -180, 200, "screen"), moves = stand.Put("ui/counter", -180, 60, "screen"),
            meter = stand.Put("ui/ring", -180, 420, "screen");
        // Shifts the board by its own left and top edge and half a cell, which brings the middle
        // of the first cell to the origin.
        Node place = stand.Put("", -BoardField.Left - Grid.Pitch / 2, -BoardField.Top - Grid.Pitch / 2), sky = stand.Put("", 0, 0, "screen");
        var field = new BoardField(place, sky, new(new Dictionary<Color, int>(), level),
            cue => cue.Target != null ? goal : cue.Preset.Contains("Star") ? meter : moves);
        var stage = new BoardStage(field, stand.Motions, EffectPresets.Load(Path.Combine(AppContext.BaseDirectory, "motion")));
        // One bomb bonus is in stock, which Strike uses up.
        var player = new Unseen { BombBonusCount = 1 };
        // The lambda and the local routine below cannot capture an out parameter, so they use this
        // second variable.
        var opened = game = new GameController(new() { LevelPath = "strip" }, level, stage, player, player, (ulong)seed);
        field.Lay(game.GameFieldController, level);
        place.Add(new Gates(field, stage));
        stage.Answered = () => opened.Continue();
        opened.Open();
        // Must start before the loop below, which advances the scene until the game is ready and
        // counts on Continue being called. It has no end of its own and goes on through the strip.
        stand.Scene.Routines.Start(stand.Motions, Watch());
        while (!opened.IsReady) stand.Scene.Advance(PlayedScene.Frame);

        IEnumerable<Wait> Watch()
        {
            while (true)
            {
                opened.Continue();
                yield return Wait.Frame;
            }
        }
    }

    /// <summary>A full board with something in its middle, and what somebody does to it.</summary>
    static View Try(Stand stand, View view, ElementDescription middle, Action<GameController, CellView> act,
        ElementType beside = ElementType.RandomColor)
    {
        const int Row = 4, Column = 4;
        var level = RandomLevel.Open(6);
        // Elements lie row after row, so the index and the row and column set below must name the
        // same cell.
        int at = Row * GameFieldDescription.Columns + Column;
        // A copy is placed, so a description shared by several scenes stays unchanged.
        level.m_Elements![at] = middle with { m_Row = Row, m_Column = Column };
        // The right-hand neighbour, which is the one that Swap drags the middle towards.
        level.m_Elements[at + 1].m_type = beside;
        Open(stand, level, seed: 1, out var game);
        // The cell is looked up when the action runs, not when the scene is set up.
        stand.At(0.1f, () => act(game, game.GameFieldController.GetCellView(Row, Column)!));
        return view;
    }

    static void Make(GameController game, PossibleMove move)
    {
        game.SwapElementsController.SelectedCell = move.From;
        // One cell is 80: a move from column 3 to 4 in the same row is Drag(80, 0).
        game.SwapElementsController.Drag(80 * (move.To.Column - move.From.Column), 80 * (move.To.Row - move.From.Row));
        game.SwapElementsController.SelectedCell = null;
    }

    /// <summary>The last move of a won level; those that are left become fire.</summary>
    static void Win(GameController game, CellView cell)
    {
        // The move comes first and the goals are met by force after it, so the game is won during
        // that move. The cell is there to fit Try.
        Make(game, game.PossibleMatchController.Moves()[0]);
        game.TargetController.ForceCompleteTargets();
    }

    static void Swap(GameController game, CellView cell)
    {
        game.SwapElementsController.SelectedCell = cell;
        game.SwapElementsController.Drag(80, 0);
    }

    /// <summary>The meter's star comes with the first move.</summary>
    static void Land(GameController game, CellView cell)
    {
        // The star is placed before the moves are listed, and moves that touch its cell are passed
        // over, so it stays where it landed.
        game.StarBonusController.PlaceOnField(cell);
        Make(game, game.PossibleMatchController.Moves().First(move => move.From != cell && move.To != cell));
    }

    static void SetOff(GameController game, CellView cell)
    {
        // Both clicks come in one step, on the same cell.
        game.SwapElementsController.DetectClick(cell);
        game.SwapElementsController.DetectClick(cell);
    }

    static void Strike(GameController game, CellView cell)
    {
        // The bonus has to be active before the click, so that the click is spent on it.
        game.BonusController.BombBonus.Activate();
        game.SwapElementsController.DetectClick(cell);
    }

    static void Idle(GameController game, CellView cell)
    {
        game.MatchHelperController.Update(0);
        // Hands over the waiting time in one step, so the strip need not show it.
        game.MatchHelperController.Update(5);
    }

    static void Levels()
    {
        // The shared view for Try, whose action comes at 0.1, just before the first frame at 0.2.
        // Scenes change what differs: small blasts get a narrower area and a larger zoom, long
        // ones a later end.
        var whole = new View(Middle, 304, 690, 690, 0.2f, 0.86f, 12, 4, 0.5f);
        ElementDescription Super(SuperElementType kind) => new() { m_type = ElementType.Super, m_SuperType = kind };
        ElementDescription star = new() { m_type = ElementType.StarBonus }, chip = new() { m_type = ElementType.RandomColor };
        All["blast-small"] = stand => Try(stand, whole with { Width = 380, Height = 380, From = 0.18f, To = 0.51f, Zoom = 0.72f },
            Super(SuperElementType.SmallLightning_h), SetOff);
        All["blast-medium"] = stand => Try(stand, whole with { Width = 540, Height = 540, To = 0.64f, Zoom = 0.62f },
            Super(SuperElementType.FireRing), SetOff);
        All["blast-big"] = stand => Try(stand, whole, Super(SuperElementType.FireSpark), SetOff);
        All["blast-extra"] = stand => Try(stand, whole, Super(SuperElementType.SphereOfFire), SetOff);
        All["blast-row"] = stand => Try(stand, whole with { Height = 380, To = 0.64f }, Super(SuperElementType.BigLightning_h), SetOff);
        All["blast-column"] = stand => Try(stand, whole with { Width = 380, To = 0.64f, Columns = 6 },
            Super(SuperElementType.BigLightning_v), SetOff);
        All["star-colour"] = stand => Try(stand, whole with { To = 1.3f }, star, Swap);
        All["star-lands"] = stand => Try(stand, new(Middle - 150, 304, 1000, 690, 0.2f, 2.1f, 20, 5, 0.4f), chip, Land);
        All["double-star"] = stand => Try(stand, whole with { To = 2, Frames = 20 }, star, Swap, beside: ElementType.StarBonus);
        All["hammer"] = stand => Try(stand, whole with { Width = 330, Height = 280, From = 0.14f, To = 0.8f, Zoom = 0.9f }, chip, Strike);
        All["hint"] = stand => Try(stand, whole with { From = 0.1f, To = 2.3f }, chip, Idle);
        // Starts at 2.4, well after the move at 0.1, to show the end of the won level.
        All["finale"] = stand => Try(stand, whole with { From = 2.4f, To = 5.5f, Frames = 32 }, chip, Win);
        All["level"] = stand => Level(stand, RandomLevel.Open(40), seed: 3, moves: 20, from: 0.1f, to: 8, frames: 40);
        // Plays the same level, seed and moves as the scene above, so it is a closer look at 1.6
        // to 2.76 of the same game. The seed and level of both must stay alike for that.
        All["level-close"] = stand => Level(stand, RandomLevel.Open(40), seed: 3, moves: 20, from: 1.6f, to: 2.76f, frames: 30)
            with
        { X = 304, Y = 250, Width = 420, Height = 420, Columns = 6, Zoom = 0.6f };
        All["level-wild"] = stand => Level(stand, RandomLevel.Create(5, 25), seed: 5, moves: 20, from: 0.1f, to: 8, frames: 40);
    }
}
