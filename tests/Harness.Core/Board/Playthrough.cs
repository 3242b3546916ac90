/*
 * Plays a level with seeded random choices and records a hash of the board after each action, so
 * that two runs can be compared. Run opens the game and hands over to Play, which alternates Act
 * and Finish until the game is over or the actions run out. Act obeys a tutorial step first and
 * otherwise picks a bonus, a stray swap, a super element or a possible move. Finish steps the
 * stage until the game has settled, and throws if it never does or if a promised move did not
 * count.
 */
using SparkVale.Adapters;
using SparkVale.MatchGame;

namespace SparkVale.Harness;

/// <summary>A bot that plays a level with any means that a player has, and writes down how the board stands after each action.</summary>
public sealed class Playthrough
{
    /// <summary>A late stage needs some dozen frames for a batch, and the longest turns have a few hundred.</summary>
    const int MostFrames = 200_000;

    readonly Random random;
    readonly Action? step;

    /// <summary>What the rules have called a move must count as one.</summary>
    int promisedTurn;

    public GameController Game { get; }
    public Unseen Player { get; } = new() { BombBonusCount = 5 };
    /// <summary>
    /// The first entry is the board before any action, and each later Finish adds one.
    /// </summary>
    public List<ulong> Log { get; } = [];

    /// <param name="step">Lets some time pass on the stage; none for one that answers at once.</param>
    public Playthrough(GameFieldDescription level, int seed, IBoardStage stage, Action? step = null)
    {
        random = new(seed);
        // A step given by the caller wins over the stage's own. Without either, Finish throws as
        // soon as the game has to wait.
        this.step = step ?? (stage is LateStage late ? late.Step : null);
        Game = new(new() { LevelPath = seed.ToString() }, level, stage, Player, Player, (ulong)seed);
        Game.IntroductoryBonusesController.SetBonuses(
            new(Match3StartingBonusType.Lightnings, random.Next(4) == 0),
            new(Match3StartingBonusType.Star, random.Next(4) == 0),
            new(Match3StartingBonusType.ExplosionAndStar, random.Next(4) == 0));
    }

    /// <summary>Takes over a level that somebody else has built and opened.</summary>
    public Playthrough(GameController game, int seed, Action step)
    {
        // The game keeps the player it was built with; Player here is not connected to it.
        Game = game;
        random = new(seed);
        this.step = step;
    }

    /// <summary>From the start until the level is over.</summary>
    public Playthrough Run(int mostActions = 200)
    {
        Game.Open();
        return Play(mostActions);
    }

    public Playthrough Play(int mostActions)
    {
        Finish();
        for (int i = 0; i < mostActions && Game.State == GameState.Playing; i++)
        {
            Act();
            Finish();
        }
        return this;
    }

    public void Act()
    {
        var lesson = Game.TutorialController;
        if (lesson.CurrentStep is { m_PressToContinue: true })
        {
            lesson.OnFadeClick();
            return;
        }
        if (lesson.StepType == TutorialGameStepElementHighlightedObjectType.BombBonus)
        {
            Game.BonusController.BombBonus.Activate();
            Game.BonusController.Clear();
            return;
        }
        var moves = Game.PossibleMatchController.Moves();
        // Under a tutorial step both ends of a move must be open to clicks.
        if (lesson.CurrentStep != null)
            moves.RemoveAll(move => !lesson.IsClickAllowedForCell(move.From) || !lesson.IsClickAllowedForCell(move.To));
        int luck = random.Next(40);
        var any = Game.GameFieldController.Cells[random.Next(Game.GameFieldController.Cells.Length)];
        // A roll of 0 whose cell cannot take the bomb falls through to the super elements and
        // moves below.
        if (luck == 0 && Game.BonusController.BombBonus.CanTake(any) && Game.BonusController.BombBonus.Count > 0)
        {
            Game.BonusController.BombBonus.Activate();
            Game.SwapElementsController.DetectClick(any);
            if (Game.IsReady) Game.BonusController.Clear();
        }
        else if (luck == 1)
        {
            Game.BonusController.SwapBonus.Activate();
            var cells = Game.GameFieldController.Cells;
            // Random cells may be refused, so up to five clicks are tried while the bonus stays
            // active and the game is ready.
            for (int i = 0; i < 5 && Game.IsReady && Game.BonusController.SwapBonus.IsActive; i++)
                Game.SwapElementsController.DetectClick(cells[random.Next(cells.Length)]);
            if (Game.IsReady) Game.BonusController.Clear();
        }
        else if (luck == 2)
        {
            // A swap that may be refused.
            Game.SwapElementsController.SelectedCell = any;
            Game.SwapElementsController.Drag(random.Next(-80, 80), random.Next(-80, 80));
            Game.SwapElementsController.SelectedCell = null;
        }
        else if ((moves.Count == 0 || luck < 10) && FindSuper() is { } cell)
        {
            Game.SwapElementsController.CancelClick();
            Game.SwapElementsController.DetectClick(cell);
            Game.SwapElementsController.DetectClick(cell);
        }
        else
        {
            // Reached without moves only if FindSuper found nothing either, so the bot is stuck.
            if (moves.Count == 0) throw new InvalidOperationException("The player has nothing left to do");
            var move = moves[random.Next(moves.Count)];
            // Only this branch promises a turn, since the other actions may come to nothing.
            // Finish compares the promise with the turn reached.
            promisedTurn = Game.CurrentTurn + 1;
            Game.SwapElementsController.SelectedCell = move.From;
            // A move from column 3 to column 4 of the same row becomes Drag(80, 0).
            Game.SwapElementsController.Drag(80 * (move.To.Column - move.From.Column), 80 * (move.To.Row - move.From.Row));
            Game.SwapElementsController.SelectedCell = null;
        }
    }

    CellView? FindSuper()
    {
        int first = random.Next(Game.GameFieldController.Cells.Length);
        bool IsSuper(CellView cell) => Game.PossibleMatchController.CanBeSetOff(cell) && Game.TutorialController.IsClickAllowedForCell(cell);
        // Searches from a random cell to the end, then from the start, so a lone match at 10 is
        // still found when first is 50. Null means that there is none.
        return Array.Find(Game.GameFieldController.Cells[first..], IsSuper) ?? Array.Find(Game.GameFieldController.Cells, IsSuper);
    }

    /// <summary>Lets everything that goes on end, and looks whether it has.</summary>
    public void Finish()
    {
        for (int frame = 0; !Game.Continue(); frame++)
        {
            if (step == null || frame > MostFrames) throw new InvalidOperationException($"The turn never ends: {Game.TaskManager}");
            step();
        }
        if (Game.TaskManager.Strandings > 0) throw new InvalidOperationException("A batch waited for hits that no wave would reach");
        if (Game.CurrentTurn < promisedTurn) throw new InvalidOperationException("A possible move has been taken back");
        // The extra draw makes runs differ once their random sources have drifted apart, even if
        // the boards look alike. It also advances the game's source, so compared runs must call
        // Finish equally often.
        Log.Add(Fingerprint(Game) ^ (uint)Game.Random.Next(int.MaxValue));
    }

    /// <summary>Everything that a rule can see, as one number.</summary>
    public static ulong Fingerprint(GameController game)
    {
        // The start value and multiplier are those of 64-bit FNV-1a, but a whole int is mixed in
        // at a time. Order counts, so the same looks in other cells give another number.
        ulong hash = 14695981039346656037;
        foreach (var cell in game.GameFieldController.Cells)
        {
            Mix(cell.CarpetView?.Look.GetHashCode() ?? 0);
            Mix(game.BlockerController.GetChain(cell)?.Look.GetHashCode() ?? 0);
            // Goes from the outermost view inwards, so what a container holds counts too.
            for (var view = cell.ElementView; view != null; view = view.Inner)
            {
                Mix((int)view.ElementModel.GetElementType() + 1);
                Mix(view.Look.GetHashCode());
                Mix(view.IsHighlighted ? 1 : 0);
            }
        }
        foreach (var target in game.TargetController.Targets)
        {
            Mix(target.CountLogic);
            Mix(target.Required);
        }
        Mix(game.ScoreController.Points);
        Mix(game.TurnsLeftLogic);
        Mix(game.CurrentTurn);
        Mix((int)game.State);
        return hash;

        void Mix(int value) => hash = (hash ^ (uint)value) * 1099511628211;
    }
}
