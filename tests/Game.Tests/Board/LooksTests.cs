/*
 * Checks the drawing side of the board without a real screen: the area and the darkness that
 * Spotlight makes, and the picture names that Looks gives. The Spotlight tests ask the shape about
 * single points or read pixels from a bitmap. The Looks tests compare names with the atlas, and
 * one of them plays random levels with Watcher as the stage, which reports each look as it turns
 * up. Both begin a fresh context before anything else.
 */
using SparkVale.Engine;
using SparkVale.Game.Board;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests.Board;

public sealed class LooksTests
{
    [Theory]
    [InlineData(76, 80, 72), InlineData(-76, 80, 4)]
    public void Cells_that_only_meet_at_a_corner_are_framed_as_one(float lower, float besideX, float besideY)
    {
        // With lower at 76 the second cell spans 76 to 152 both ways, so (80, 72) lies in neither
        // cell and is inside only because the corner is bridged. With -76 the same goes for (80,
        // 4).
        using var shape = Spotlight.Together([SKRect.Create(0, 0, 76, 76), SKRect.Create(76, lower, 76, 76)]);
        Assert.True(shape.Contains(besideX, besideY));
        Assert.False(shape.Contains(76 + 38, 38));
    }

    [Fact]
    public void A_cell_amid_those_that_are_framed_is_not_framed_with_them()
    {
        SKRect[] around = [.. from row in Enumerable.Range(0, 3) from column in Enumerable.Range(0, 3) where (row, column) != (1, 1)
                              select SKRect.Create(76 * column, 76 * row, 76, 76)];
        using var shape = Spotlight.Together(around);
        // The left cell of the ring has its centre at (38, 114), the hole at (114, 114).
        Assert.Equal((true, false), (shape.Contains(38, 114), shape.Contains(114, 114)));
    }

    /// <summary>It is drawn in two pieces, and the window's scale puts their edge between pixels.</summary>
    [Fact]
    public void The_night_around_a_light_has_no_seam()
    {
        using var bitmap = new SKBitmap(300, 300);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.White);
        canvas.Scale(1.37f);
        new Spotlight([SKRect.Create(80, 80, 60, 60)]).Paint(canvas, 1);
        Assert.Equal(SKColors.White, bitmap.GetPixel(150, 150));
        // The light begins at 80 * 1.37, about pixel 109.6, so the walk along row and column 150
        // ends at 107, short of its edge.
        for (int i = 1; i < 108; i++)
        {
            Assert.InRange(bitmap.GetPixel(i, 150).Red - bitmap.GetPixel(i - 1, 150).Red, -3, 3);
            Assert.InRange(bitmap.GetPixel(150, i).Red - bitmap.GetPixel(150, i - 1).Red, -3, 3);
        }
        // A canvas left white would pass every step above, so the rim has to be dark as well.
        Assert.InRange(bitmap.GetPixel(0, 150).Red, 0, 200);
    }

    /// <summary>A picture that is missing would only be noticed in the one level that has it.</summary>
    [Fact]
    public void Everything_that_can_stand_on_a_board_has_its_pictures()
    {
        FreshContext.Begin(); // not that of whichever test had this thread before
        using var pictures = new Pictures(Path.Combine(AppContext.BaseDirectory, "atlas"));
        var missing = new List<string>();
        for (int seed = 0; seed < 60; seed++)
        {
            var level = RandomLevel.Create(seed, blockers: 40);
            var looks = new Looks(new Dictionary<Color, int>(), level);
            new Playthrough(level, seed, new Watcher(looks, Look)).Run(mostActions: 20);
        }
        Assert.Empty(missing.Distinct());

        // Only gathers names while the level is played, so that a failure lists all that are
        // missing and not just the first.
        void Look(Piece[] pieces) => missing.AddRange(pieces.Select(piece => piece.Picture).Where(name => !pictures.Has(name)));
    }

    /// <summary>Else one would look for four red ones.</summary>
    [Theory]
    [InlineData("blue", "blue", "flower-blue-4"), InlineData("red", "white", "goal-flower")]
    public void The_goal_shows_a_flower_of_one_colour_only_where_no_other_grows(string one, string other, string picture)
    {
        FreshContext.Begin();
        using var pictures = new Pictures(Path.Combine(AppContext.BaseDirectory, "atlas"));
        var level = LevelText.Read($"""
            moves: 9
            goals: all flower
            colours: blue, red, white
            F = flower {one} 1
            G = flower {other} 2

            board:
              . . . .
              . F . G
              . . . .
            """);
        // Blue with blue gives the name with the colour in it, red with white the plain one.
        string shown = new Looks(new Dictionary<Color, int>(), level).Goal(new(level.m_levelSettings!.m_targets![0]));
        Assert.Equal((picture, true), (shown, pictures.Has(shown)));
    }

    /// <summary>Asks for the looks of all that comes to the board and of all that changes there.</summary>
    sealed class Watcher(Looks looks, Action<Piece[]> look) : IBoardStage
    {
        public void Add(BoardView view, CellView at, bool isHidden) => Show(view, view.Look);
        public void Remove(BoardView view) { }
        public void Stop(Cue cue) { }

        public void Play(Cue cue)
        {
            // A cue without a new look is not asked about, but it is still answered like the
            // others.
            if (cue is { View: { } view, Look: { } changed }) Show(view, changed);
            InstantStage.Answer(cue);
        }

        void Show(BoardView view, Look now)
        {
            if (view is not GameElementSandView) look(looks.Of(view, now));
        }
    }
}
