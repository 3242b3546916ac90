/*
 * Runs levels and single cues on a real BoardStage with bare nodes for pictures. The class is
 * itself the IBoardPictures that the stage asks for nodes: pictures remembers the node of each
 * view, and changes the looks that were altered, in order. A Playthrough drives the rules and is
 * handed a callback that moves the scene on by 0.02; after that the tests advance the scene by
 * hand and read nodes, changes or the answers given to the cue's owner.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Effects;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests.Effects;

/// <summary>Whole levels with everything in them, on the stage that the player sees.</summary>
public sealed class BoardStageTests : IBoardPictures
{
    static readonly string data = Path.Combine(AppContext.BaseDirectory, "motion");
    static readonly EffectPresets presets = EffectPresets.Load(data);

    readonly ErrorLog errors = new();
    readonly Dictionary<BoardView, Node> pictures = [];
    readonly List<(Type View, int Level)> changes = [];
    readonly Scene scene;
    readonly BoardStage stage;

    public BoardStageTests()
    {
        scene = BareScene.Begin(errors);
        // The board is moved off the origin, so a picture placed without regard to its parent
        // would be found out.
        Board = scene.Root.Add(new Node("board", 184, 18));
        Sky = scene.Root.Add(new Node("sky"));
        stage = new(this, Context.Current.Get<Motions>(), presets);
    }

    public Node Board { get; }
    public Node Sky { get; }
    /// <summary>
    /// Cells are 76 apart and their middles 38 in; higher rows have a smaller y. Column 2 of row 1
    /// lies at (190, 570).
    /// </summary>
    public Vector2 Place(CellView cell) => new(cell.Column * 76 + 38, 646 - cell.Row * 76);
    public Node Create(BoardView view, Look look) => pictures[view] = Board.Add(new Node(view.GetType().Name));
    void IBoardPictures.Change(Node picture, BoardView view, Look look) => changes.Add((view.GetType(), look.Level));
    public Node Create(Cue flight) => new();
    public Node Counter(Cue cue) => Sky;

    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7), InlineData(8)]
    public void No_timing_changes_a_level_and_every_picture_ends_in_its_cell(int seed)
    {
        errors.Allow("Can't init this key"); // a generator may drop what no limit can name
        errors.Allow("There is no place to shoot"); // a small board may have no chip left for a lamp
        var level = RandomLevel.Create(seed, blockers: seed * 6);
        // The same level and seed on a stage without delays give the log that the timed run must
        // repeat.
        var expected = new Playthrough(level, seed, new InstantStage()).Run(mostActions: 12);
        // Each step of 0.02 now covers 0.4 seconds, so motions are crossed in great leaps.
        scene.Clock.Scale = 20;
        var played = new Playthrough(level, seed, stage, () => scene.Advance(0.02)).Run(mostActions: 12);
        Assert.Empty(errors);
        Assert.Equal(expected.Log, played.Log);

        // Forty steps at twentyfold speed leave 16 seconds for the last motions to end.
        for (int i = 0; i < 40; i++) scene.Advance(0.02);
        // Elements can lie inside one another, so the walk goes inwards from the outermost until
        // there is none.
        foreach (var cell in played.Game.GameFieldController.Cells)
            for (var view = cell.ElementView; view != null; view = view.Inner)
            {
                var world = pictures[view].World;
                Assert.True(pictures[view].IsActiveInScene, $"{view} of {cell.Row}, {cell.Column} is hidden");
                float off = Vector2.Distance(world.Translation, Board.ToWorld(Place(cell)));
                Assert.True(off < 3, $"{view} of {cell.Row}, {cell.Column} is at {world.Translation}");
                Assert.Equal(1, world.M11, 0.15f); // fire breathes
            }
        Assert.Empty(errors);
    }

    /// <summary>A far star arrives after a near one that has left later; and two bonus stars let no cell wait for their end.</summary>
    [Theory]
    [InlineData("StarEffect"), InlineData("StarEffect-LampSmallStar"), InlineData("SuperStarEffect")]
    public void A_wish_is_fulfilled_when_all_has_arrived(string preset)
    {
        var field = new Playthrough(RandomLevel.Open(0), seed: 1, stage, () => scene.Advance(0.02)).Game.GameFieldController;
        CellView[] full = [.. field.Cells.Where(cell => !cell.IsCellEmpty)];
        CellView from = full[0], near = full[1], far = full[^1];
        var answers = new Answers();
        int ended = 0;
        stage.Ended += _ => ended++;
        stage.Play(new(answers, preset)
        {
            View = from.ElementView,
            From = from,
            To = near,
            Flying = [far.ElementView!, near.ElementView!],
            Cells = preset == "SuperStarEffect" ? field.Cells : [],
        });
        for (int i = 0; i < 150; i++) scene.Advance(0.02);
        // One mark for each of the two that fly; the super star adds one for each cell of the
        // field.
        Assert.Equal(preset == "SuperStarEffect" ? field.Cells.Length + 2 : 2, answers.Marks);
        Assert.True(answers.IsDone);
        Assert.Equal(1, ended);
    }

    /// <summary>The light of a cell takes a while to the middle; where nothing is hit, no light comes from.</summary>
    [Fact]
    public void Two_bonus_stars_draw_light_only_from_cells_in_which_something_is_hit()
    {
        var cells = new Playthrough(RandomLevel.Open(0), seed: 1, stage, () => scene.Advance(0.02)).Game.GameFieldController.Cells;
        var (middle, untouched, hit) = (cells[1], cells[0], cells[2]);
        // Marks this cell as hit; cells[0] is left without a state and so sends no light.
        hit.AddVisualState();
        var answers = new Answers();
        stage.Play(new(answers, "SuperStarEffect")
        {
            From = middle,
            To = middle,
            Flying = [middle.ElementView!],
            Cells = [middle, untouched, hit],
        });
        for (int i = 0; i < 100 && answers.Marks < 3; i++) scene.Advance(0.02); // the star, the middle, and a neighbour
        // Five steps, 0.1 seconds, don't bring the fourth mark, but fifteen more do: the hit
        // cell's light is on its way for longer than an untouched cell's answer takes.
        for (int i = 0; i < 5; i++) scene.Advance(0.02);
        Assert.Equal(3, answers.Marks);
        for (int i = 0; i < 15; i++) scene.Advance(0.02);
        Assert.Equal(4, answers.Marks);
    }

    [Fact]
    public void A_diamond_flies_without_its_glass_and_a_flower_with_all_its_petals()
    {
        var level = LevelText.Read("moves: 9\ncolours: blue\ngoals: 1 diamond, 1 flower\nF = flower red 3\nboard:\n  D F b");
        var game = new Playthrough(level, seed: 1, stage, () => scene.Advance(0.02)).Game;
        // Three hits for the diamond in column 0, one for the flower in column 1.
        foreach (int column in (int[])[0, 0, 0, 1])
            game.BlockerController.ChangeBlockersLevels(game.GameFieldController.GetCellView(0, column)!, isSaveVisualStates: false);
        game.TaskManager.ProcessTask();
        for (int i = 0; i < 100; i++) scene.Advance(0.02);
        // Three hits make a single change of the diamond's picture, straight to level 4.
        Assert.Equal([(typeof(GameElementDiamondView), 4), (typeof(GameElementFlowerView), 4)], changes);
        Assert.True(game.TargetController.IsTargetsCompleted);
        Assert.Empty(errors);
    }

    /// <summary>The second explosion is nearer to the chain's other cell.</summary>
    [Fact]
    public void A_chain_that_two_waves_reach_in_another_order_never_looks_stronger_again()
    {
        var level = LevelText.Read("moves: 9\ncolours: blue\ngoals: 9 blue\nchain: l1 d2 3\nboard:\n  b b H b b b b b b b b b\n  b H b b b b b b b b b b");
        var game = new Playthrough(level, seed: 1, stage, () => scene.Advance(0.02)).Game;
        game.GameFieldController.GetCellView(0, 1)!.EmptyCell(isSaveVisualStates: true);
        game.TaskManager.ProcessTask();
        for (int i = 0; i < 100; i++) scene.Advance(0.02);
        // A later wave that brought back an older look would add a second entry.
        Assert.Equal([(typeof(ChainView), 1)], changes);
    }

    /// <summary>It rocks from its start on, and its landing doesn't make it begin anew.</summary>
    [Fact]
    public void A_star_that_has_landed_rocks_on_without_a_jerk()
    {
        var level = RandomLevel.Open(0);
        // Puts a star into the first element, which is the cell at row 0, column 0.
        level.m_Elements![0] = new() { m_type = ElementType.StarBonus };
        var cell = new Playthrough(level, seed: 1, stage, () => scene.Advance(0.02)).Game.GameFieldController.GetCellView(0, 0)!;
        var (star, answers) = (cell.ElementView!, new Answers());
        stage.Play(new(answers, "FlyBonusEffect-Star") { View = star, To = cell, Reveals = star, Cells = [cell] });
        // The angle in degrees, taken from the first row of the world matrix.
        float Turn() => MathF.Atan2(pictures[star].World.M12, pictures[star].World.M11) * 180 / MathF.PI;
        // 66 steps are 1.32 seconds: the star has landed, but the cue isn't done.
        for (int i = 0; i < 66; i++) scene.Advance(0.02);
        Assert.False(answers.IsDone); // the others still come back from where it has pushed them
        for (int i = 0; i < 20; i++)
        {
            float before = Turn();
            scene.Advance(0.02);
            // A motion begun anew would jump; between two steps the angle may differ by one degree
            // at most.
            Assert.Equal(before, Turn(), 1f);
        }
        Assert.True(answers.IsDone);
    }

    /// <summary>
    /// Takes the stage's answers in place of the rules: counts marks, and remembers the end.
    /// </summary>
    sealed class Answers : ICueOwner
    {
        public int Marks { get; private set; }
        public bool IsDone { get; private set; }

        public void OnMark(Cue cue, Mark mark) => Marks++;
        public void OnDone(Cue cue) => IsDone = true;
    }
}
