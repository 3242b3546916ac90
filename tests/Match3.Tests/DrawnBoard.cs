/*
 * Lets tests state a situation and its outcome as drawings. The constructor turns a drawing and
 * settings into level text and starts a game on a LateStage; Tell splits a story into acts, Do
 * carries each out, and ToString draws the board for comparison. Acts either run a whole command
 * as a script or leave tasks that RunTasks plays, and both step the stage until the game has
 * finished. Drawing first plays out the remaining cues and compares the stage's views with the
 * cells.
 */
using System.Text;
using SparkVale.Adapters;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

/// <summary>
/// A board drawn in the letters of content/levels, changed by hand and drawn again. Its stage answers late and in disorder, and every
/// drawing first makes sure that the stage shows what the rules have.
/// </summary>
sealed class DrawnBoard
{
    /// <summary>
    /// Each line stands only if the settings do not contain its key with the colon. "colours: blue,
    /// green" replaces the blue, while "stars: 0 near-goals" leaves the goals alone, as no colon
    /// follows.
    /// </summary>
    const string Settings = "moves: 20\ncolours: blue\ngoals: 99 blue\n";

    readonly LateStage stage;
    readonly int rows, columns;
    /// <summary>
    /// Goes up once for each touch act, so cells touched in one act share a number and those of
    /// separate acts do not.
    /// </summary>
    int touches;

    public GameController Game { get; }

    /// <param name="settings">Further lines of the level: letters, goals, layers.</param>
    public DrawnBoard(string board, string settings = "", int seed = 1)
    {
        // Default lines come first, then the settings, then the drawing under "board:", indented
        // by two spaces.
        string text = string.Join('\n', Settings.Split('\n').Where(line => line != "" && !settings.Contains(line[..(line.IndexOf(':') + 1)]))
            .Append(settings).Append("board:").Concat(board.Split('\n').Select(line => "  " + line)));
        var level = LevelText.Read(text);
        // The stage has to exist before the game that plays on it. Both get the same seed, so one
        // number fixes the answers and the draws.
        stage = new(seed);
        Game = new(new(), level, stage, new Unseen(), new Unseen(), (ulong)seed);
        // The size is taken from cells that are not holes, so rows above and columns to the right
        // of the last real cell are not drawn.
        var cells = Game.GameFieldController.Cells.Where(cell => !cell.IsHole).ToList();
        (rows, columns) = (cells.Max(cell => cell.Row) + 1, cells.Max(cell => cell.Column) + 1);
    }

    /// <summary>"c4" is the third column from the left, the fourth row from below.</summary>
    public CellView this[string place] => Game.GameFieldController.GetCellView(place[1] - '1', place[0] - 'a')!;

    /// <summary>
    /// A story: the level's settings, if it needs any, and its board; then lines that begin with > and say what happens, each followed by the
    /// board that comes of it. It is told on several stages, each late in its own way.
    /// </summary>
    public static void Tell(string story)
    {
        // The same outcome must come under four seeds, so a story may not depend on chance or on
        // when the stage answers.
        for (int seed = 1; seed <= 4; seed++) Tell(story, seed);
    }

    static void Tell(string story, int seed)
    {
        // The line break goes with the mark, so an act without a board is a chapter with no line
        // break in it.
        string[] chapters = story.Split("\n>");
        string[] lines = chapters[0].Split('\n');
        int first = Array.FindLastIndex(lines, line => line.Contains(": ") || line.Contains(" = ")) + 1;
        string drawing = string.Join('\n', lines[first..]);
        var board = new DrawnBoard(drawing, string.Join('\n', lines[..first]), seed);
        foreach (string chapter in chapters[1..])
        {
            int end = chapter.IndexOf('\n');
            board.Do((end < 0 ? chapter : chapter[..end]).Trim());
            // Without a board after it an act is only carried out, and the next one starts from
            // what it left.
            if (end >= 0) Assert.Equal(chapter[(end + 1)..], board.ToString());
        }
    }

    public void Do(string act)
    {
        string[] words = act.Split(' ');
        // Only words of two characters are read as places: "touch red a1" yields a1 alone.
        var cells = words[1..].Where(word => word.Length == 2).Select(place => this[place]).ToList();
        // Cases that return have run a command to its end. Those that break have only changed the
        // rules' state, and RunTasks below has to play what follows.
        switch (words[0])
        {
            case "match": Run(new DeleteElementsCommand(Game, [.. cells], isNeedTouch: true)); return;
            case "goals":
                // Remaining cues are played out first, because the visual states asserted below
                // may lag behind the rules until then.
                CheckPictures();
                // A goal with a penalty is written with what it requires, as "3/5"; any other is
                // the bare count.
                Assert.Equal(words[1..], Game.TargetController.Targets.Select(target => $"{target.CountLogic}{(target.Penalty > 0 ? $"/{target.Required}" : "")}"));
                Assert.True(Game.TargetController.AreVisualStatesUpdated);
                break;
            case "hit": cells.ForEach(cell => Game.BlockerController.ChangeBlockersLevels(cell, isSaveVisualStates: false)); break;
            case "touch":
                touches++;
                cells.ForEach(cell =>
                    cell.ElementView!.Touch(new(touches, cell, TouchType.TouchByColor6, Enum.Parse<Color>(words[1], ignoreCase: true))));
                break;
            case "fire": cells.ForEach(cell => cell.EmptyCell(isSaveVisualStates: true)); break;
            case "hammer": Run(new HummerBonusCommand(Game, cells[0])); return;
            case "stars": TwoStarLightning.Fire(Game, cells[0], cells[1]); break;
            case "bears": Game.BearsController.CheckFreeBears(); break;
            case "catchers": Game.CatchersController.CheckCatchers(); break;
            case "sand": Game.SandController.GenerateSand(); break;
            case "lamps": Game.LampsController.FlySuns(); break;
            case "saved": Game.LampsController.UpgradeLampLevels(); break;
            case "guns": Game.GunController.RotateGuns(); break;
            case "rise": Game.GameElementMove.AllMoveUp(new()); break;
            case "backwards": Game.PortalsController.CheckPortals(new(), TeleportDirection.FromOutToIn); break;
            case "close": cells.ForEach(Game.PortalsController.RemovePortal); break;
            case "uncatch": cells.ForEach(Game.CatchersController.RemoveCatcher); break;
            case "fall": Run(new FallElementsCommand(Game)); return;
            case "swap": Run(new TurnPlayerLogic(Game, cells[0], cells[1], Direction.Right).Play()); return;
            case "settle": Run(new AutoMatchLogic(Game).Play()); return;
            default: throw new ArgumentException(act);
        }
        RunTasks();
    }

    public void Shuffle(bool isRedrawn)
    {
        Game.GameFieldController.StartShuffleField(isRedrawn);
        RunTasks();
    }

    void RunTasks()
    {
        // If ProcessTask reports that all is over, the stage is not stepped at all. Otherwise each
        // step is followed by an attempt to close.
        for (bool isOver = Game.TaskManager.ProcessTask(); !isOver; isOver = Game.TaskManager.TryClose()) stage.Step();
    }

    public void Run(BaseCommand command) => Run(command.Play());

    void Run(IEnumerator<Step> play)
    {
        var script = new Script(Game.TaskManager);
        // Begin hands over the steps, and Continue is asked again after each step of the stage
        // until it says the script has ended.
        script.Begin(play);
        while (!script.Continue()) stage.Step();
    }

    public override string ToString()
    {
        CheckPictures();
        var text = new StringBuilder();
        AppendLayer(text, "", (row, column) => Letter(Cell(row, column)), isBoard: true);
        // A layer is drawn only if some cell has something in it, so expected texts name carpets
        // or ice just when there are any left.
        if (Game.GameFieldController.Cells.Any(cell => cell.CarpetView != null))
            AppendLayer(text, "carpets:\n", (row, column) => Cell(row, column).CarpetView is { } carpet ? Digit(carpet.Look.Level) : '.');
        if (Game.GameFieldController.Cells.Any(cell => cell.ElementView is GameElementIceView))
            AppendLayer(text, "ice:\n", (row, column) => Cell(row, column).ElementView is GameElementIceView ice ? Digit(ice.Look.Level) : '.');
        return text.ToString().TrimEnd();
    }

    CellView Cell(int row, int column) => Game.GameFieldController.GetCellView(row, column)!;

    void AppendLayer(StringBuilder text, string name, Func<int, int, char> letter, bool isBoard = false)
    {
        text.Append(name);
        // Row 0 is the lowest, so counting down writes the top row first.
        for (int row = rows - 1; row >= 0; row--)
        {
            string line = "", below = "";
            for (int column = 0; column < columns; column++)
            {
                line += Cell(row, column).IsHole ? ' ' : letter(row, column);
                if (!isBoard) line += ' ';
                else
                {
                    // Every cell takes two characters, itself and the mark towards its right
                    // neighbour. The line below keeps the same width, so a mark stands right under
                    // its cell, and that line is left out if it has no mark.
                    line += column + 1 < columns ? Mark(Cell(row, column), Cell(row, column + 1)) : ' ';
                    below += row > 0 ? $"{Mark(Cell(row, column), Cell(row - 1, column))} " : "";
                }
            }
            text.Append(line.TrimEnd()).Append('\n');
            if (below.Trim() != "") text.Append(below.TrimEnd()).Append('\n');
        }
    }

    char Mark(CellView first, CellView second)
    {
        // A chain may name its two cells in either order, so both are tried. It comes before a
        // fence, and only one mark is drawn between two cells.
        if (stage.Views.Keys.OfType<ChainView>()
            .FirstOrDefault(chain => (chain.First, chain.Second) == (first, second) || (chain.Second, chain.First) == (first, second)) is { } chain)
            return Digit(chain.Look.Level);
        if (stage.Views.Keys.OfType<FenceView>().FirstOrDefault(fence => fence.Separates(first, second)) is not { } fence) return ' ';
        // The first value tells whether the fence withstands hits, the second whether the cells
        // lie side by side: a destructible one between upper and lower cell is '~'.
        return (!fence.IsDestructible, first.Row == second.Row) switch
        {
            (true, true) => '|',
            (true, false) => '-',
            (false, true) => ':',
            _ => '~',
        };
    }

    /// <summary>As in level texts; a digit for what these have no letter for: petals, charges, pearls, grades.</summary>
    static char Letter(CellView cell)
    {
        // Ice is drawn as what it encloses; its own level goes into the ice layer.
        var view = cell.ElementView is GameElementIceView ice ? ice.Inner : cell.ElementView;
        // The strings are indexed by colour, kind or level, so a box of level 2 is "?xX%"[2], an
        // X. Order matters: a lamp above level 0 and a crowd that no longer stands are caught
        // before the types further down, which give L and C to the rest.
        return view switch
        {
            null => '_',
            GameElementColorView or GameElementBeeView => "?bgrykw"[(int)view.Look.Color],
            SuperElementView => "?hv+oHV@"[view.Look.Kind],
            BoxView => "?xX%"[view.Look.Level],
            GameElementMultilevelStoneView => "nmM"[view.Look.Level],
            GameElementGraniteView => "?qQ"[view.Look.Level],
            GameElementDiamondView => "?DdE"[view.Look.Level],
            GameElementCrystalBallView => "cBGRYKW"[(int)view.Look.Color],
            GameElementCrowdView { IsStanding: false } => '!',
            GameElementLampView { Look.Level: > 0 } or GameElementFlowerView => Digit(view.Look.Level),
            GameElementGunView or GameElementPearlBankView or GameElementChipMovesView => Digit(view.Look.Count),
            _ => view.ElementModel.GetElementType() switch
            {
                ElementType.Stone => 's',
                ElementType.Sand => 'S',
                ElementType.SandBank => 'B',
                ElementType.StarBonus => '*',
                ElementType.Lamp => 'L',
                ElementType.Weight => 'O',
                ElementType.Balloon => 'A',
                ElementType.Bear => 'T',
                ElementType.Crowd => 'C',
                ElementType.SecretsBox => 'Z',
                ElementType.Gift => 'P',
                var type => throw new NotSupportedException($"{type}"),
            },
        };
    }

    /// <summary>
    /// Holds for 0 to 9 only; 10 would come out as ':', which is the mark of a fence.
    /// </summary>
    static char Digit(int number) => (char)('0' + number);

    void CheckPictures()
    {
        while (stage.HasCuesLeft) stage.Step();
        // Holds each view with those nested in it. Add throws on a view met twice, so none may
        // belong to two cells.
        var shown = new Dictionary<BoardView, CellView>();
        foreach (var cell in Game.GameFieldController.Cells)
            for (var view = cell.ElementView; view != null; view = view.Inner) shown.Add(view, cell);
        var pictures = stage.Views.Where(view => view.Key is GameElementBaseView).ToDictionary();
        // Compared as sets, this finds both an element without a picture and a picture left behind
        // by an element that is gone.
        Assert.Equal(shown.Keys.ToHashSet(), pictures.Keys.Cast<BoardView>().ToHashSet());
        Assert.Equal(0, Game.TaskManager.Strandings);
        // A shown view may be hidden only while it lies directly inside sand.
        Assert.DoesNotContain(shown.Keys,
            view => stage.Hidden.Contains(view) && !shown.Keys.OfType<GameElementSandView>().Any(sand => sand.Inner == view));
    }
}
