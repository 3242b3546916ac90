/*
 * Plays small levels on the real screen and checks what is drawn: places and sizes of pictures,
 * the fit of texts, and the grey values of pixels. Each test writes its level as text and puts the
 * PlayedLevel made from it into the shared field, which Dispose clears away. Cells are named by
 * column letter and by row counted from the bottom, so a1 is at the lower left. Time goes on
 * through Pass, Advance and WaitUntil, and many tests look at every frame on the way, not only at
 * the end.
 */
using SparkVale.Engine;
using SparkVale.Game.Board;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests.Board;

/// <summary>What the player sees of a level.</summary>
public sealed class BoardLookTests : IDisposable
{
    /// <summary>As high as the canvas; the two spheres take nearly all of it, and most of what falls is wanted.</summary>
    const string Tall = """
        moves: 12
        goals: 900 red
        colours: red 3, blue, green, yellow

        board:
          . . . . .
          . . @ . .
          . . . . .
          . . . . .
          . . . . .
          . . @ . .
          . . . . .
          . . . . .
          x . . . .
        """;

    /// <summary>
    /// Each test sets this before it uses any helper, and Dispose counts on it.
    /// </summary>
    PlayedLevel level = null!;

    public void Dispose() => level.Dispose();

    IEnumerable<PiecedPicture> Pictures(Node on) => on.GetInChildren<PiecedPicture>();

    /// <summary>
    /// A special piece goes off when its cell is clicked twice: the first click selects it, the
    /// second sets it off.
    /// </summary>
    void SetOff(string cell)
    {
        level.Click(level[cell]);
        level.Click(level[cell]);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ru")]
    public void Every_lesson_fits_its_bubble(string language)
    {
        const string Shown = "m3_lesson_match";
        level = new(LevelText.Read($"{Tall}\nlesson 0: {Shown}\n  tap\n")) { Language = language };
        // The label of the lesson on screen lends its style, with the real font and width of the
        // bubble, to all other lesson texts.
        var words = level.Scene.Root.GetInChildren<Label>().Single(label => label.Text == Terms.Text(Shown));
        // The keys come from the English file for both languages, and only the part before the
        // first comma is needed.
        var terms = File.ReadLines(Path.Combine(ShippedData.Folder("terms"), "en.csv")).Select(line => line.Split(',')[0]);
        Assert.All(terms.Where(term => term.StartsWith("m3_lesson_", StringComparison.Ordinal)), term =>
        {
            using var told = new TextLayout(Terms.Text(term), words.Style);
            // A text may be shrunk by at most 5 % to fit.
            Assert.InRange(told.Scale, 0.95f, 1);
        });
    }

    [Fact]
    public void Gains_of_dust_fly_one_after_the_other_each_with_its_own_number()
    {
        level = new(LevelText.Read(Tall));
        var dust = level.Screen.Hud.Dust!;
        Dictionary<Node, (string Text, double Start)> flights = [];
        // All three gains come in the same moment, so any distance between their flights is made
        // by the counter.
        foreach (int points in (int[])[10, 20, 30]) level.Game.ScoreController.Add(points);
        // The condition runs again and again while time goes on, so it also serves to watch.
        // TryAdd keeps the moment at which a gain was first seen, and the wait ends when the
        // counter shows 10 + 20 + 30.
        level.WaitUntil(() =>
        {
            foreach (var gain in dust.Node.Children.Where(child => child.Name == "gain"))
                flights.TryAdd(gain, (gain.Get<Label>()!.Text, level.Scene.Clock.Now));
            return dust.Shown == 60;
        });
        var (texts, starts) = (flights.Values.Select(flight => flight.Text), flights.Values.Select(flight => flight.Start).ToArray());
        Assert.Equal(["+10", "+20", "+30"], texts);
        // Times the scale of the clock, the starts must lie about 0.2 s apart. The upper limit is
        // wider because a start is only noticed at the next look.
        Assert.All(starts.Zip(starts.Skip(1)), pair => Assert.InRange((pair.Second - pair.First) * level.Scene.Clock.Scale, 0.199, 0.25));
    }

    [Fact]
    public void A_chip_that_flies_to_its_goal_is_whole_and_on_the_screen()
    {
        level = new(LevelText.Read(Tall));
        var flown = new HashSet<PiecedPicture>();
        SetOff("c8");
        level.WaitUntil(() =>
        {
            foreach (var picture in Pictures(level.Screen.Field.Sky))
            {
                flown.Add(picture);
                Assert.Null(picture.Gate);
                // M32 is the vertical place on the screen, so nothing may fly out at the top or
                // the bottom, though the sphere is near the top of a board as high as the canvas.
                Assert.InRange(picture.Node.World.M32, 16, Scene.Size.Height);
            }
            return level.Game.IsReady;
        });
        // Without this count the checks above would also pass if nothing had flown at all.
        Assert.InRange(flown.Count, 20, 900);
        level.Pass(1);
        Assert.All(Pictures(level.Screen.Node), picture => Assert.Null(picture.Gate));
    }

    [Fact]
    public void Beams_that_meet_share_a_post_and_new_sand_flows_in_from_where_sand_lies()
    {
        level = new(LevelText.Read("""
            moves: 9
            goals: 9 sand
            colours: blue, green, red, yellow, black

            board:
              r g|b g
              S k|y b
                  -
              S S r y
            """));
        var board = level.Screen.Field.Board;
        // Three beams have six ends: two stand on each other between columns b and c, and one lies
        // under c2. Ends that meet share a post, which leaves the top, the joint, the corner and
        // the far end.
        Assert.Equal(4, board.Find("posts")!.Children.Count);
        var before = board.Find("sand")!.Children.ToList();
        var place = level.Screen.Field.Place(level["b2"]);
        // Sand is made directly and its task started by hand, so no move is needed and nothing
        // else on the board stirs.
        level.Game.SandController.GenerateSand();
        level.Game.TaskManager.ProcessTask();
        var grown = board.Find("sand")!.Children.Except(before).Single();
        level.Pass(0.1);
        var at = board.ToLocal(grown.World.Translation);
        // The new sand belongs in b2, with sand to its left and below it. Y grows downwards, so
        // shortly after the start it must still be to the left of its place and lower.
        Assert.True(at.X < place.X - 5 && at.Y > place.Y + 5, $"{at} on the way to {place}");
    }

    [Fact]
    public void What_comes_out_of_a_portal_follows_the_one_before_it_and_leaves_no_twin()
    {
        // The blanks leave column b without cells. The portal leads from a1, the foot of the first
        // column, to d4, the top of column d, which gets no drops of its own. So whatever refills
        // column d after d1 has gone off must come through the portal.
        level = new(LevelText.Read("""
            moves: 9
            goals: 99 green
            colours: blue, green, white, yellow, black
            portal: a1 d4
            drops d: nothing

            board:
              b   k w y
              k   g y k
              g   w b y
              w   k o b
            """));
        var board = level.Screen.Field.Board;
        float x = level.Screen.Field.Place(level["d4"]).X, nearest = float.MaxValue;
        bool hasSunk = false;
        SetOff("d1");
        level.Pass(0.45); // what is hit has burst
        for (int frame = 0; frame < 30; frame++, level.Advance())
        {
            // At least once a chip must be seen sinking into the entry, cut off at a floor.
            hasSunk |= Pictures(board).Any(picture => picture.Gate is { IsFloor: true });
            // Only chips in column d that are almost fully visible count; those that fade away
            // would spoil the distances.
            float[] heights = [.. Pictures(board).Where(picture => picture.Node.Name == "GameElementColorView" && picture.Node.Presence > 0.9f)
                .Select(picture => board.ToLocal(picture.Node.World.Translation)).Where(at => Math.Abs(at.X - x) < 5).Select(at => at.Y).Order()];
            for (int i = 1; i < heights.Length; i++) nearest = Math.Min(nearest, heights[i] - heights[i - 1]);
        }
        Assert.True(hasSunk);
        // Less than 0.6 of a cell would mean that two chips overlap or that one is drawn twice.
        // More than 1.2 would mean that they never close up, and the starting value fails here too
        // if no two were seen together.
        Assert.InRange(nearest, Grid.Pitch * 0.6f, Grid.Pitch * 1.2f);
        level.WaitUntil(() => level.Game.IsReady);
        level.Pass(1);
        Assert.DoesNotContain(Pictures(board), picture => picture.Gate != null);
    }

    [Fact]
    public void What_goes_back_through_a_portal_rises_out_of_its_entry()
    {
        // The portal leads from d2 to b2. The ball lies at the exit b2 and the entry d2 is empty,
        // so sending things from out to in moves just the ball.
        level = new(LevelText.Read("""
            moves: 9
            goals: 99 red
            colours: blue, red, white
            portal: d2 b2
            drops b: nothing
            drops d: nothing

            board:
              r x b x r r w
              b c w _ w b r
              r x b x r w b
            """));
        var ball = level["b2"].ElementView;
        level.Game.PortalsController.CheckPortals(new(), TeleportDirection.FromOutToIn);
        level.Game.TaskManager.ProcessTask();
        // The cells change at once and keep the same view; only its picture takes time to follow.
        Assert.Same(ball, level["d2"].ElementView);
        var heights = new List<float>();
        // Single also proves that there is exactly one picture of the ball in every frame, with no
        // twin at the other end.
        for (int frame = 0; frame < 60; frame++, level.Advance())
            heights.Add(level.Screen.Field.Board.ToLocal(Pictures(level.Screen.Field.Board).Single(IsBall).Node.World.Translation).Y);
        float end = level.Screen.Field.Place(level["d2"]).Y;
        // Y grows downwards: the ball starts one cell below its new place and rises into it.
        Assert.Equal(end + Grid.Pitch, heights.Max(), 1f);
        Assert.Equal(end, heights[^1], 1f);
        Assert.DoesNotContain(Pictures(level.Screen.Field.Board), picture => picture.Gate != null);

        static bool IsBall(PiecedPicture picture) => picture.Node.Name == "GameElementCrystalBallView";
    }

    [Fact]
    public void The_dust_counter_shows_all_that_is_paid_when_the_reward_comes()
    {
        // Three red are quickly reached with the sphere, so the level is won with most of the 25
        // moves left.
        level = new(LevelText.Read(Tall.Replace("900 red", "3 red").Replace("moves: 12", "moves: 25")));
        SetOff("c8");
        level.WaitUntil(() => DialogsManager.IsWindowActive("M3RewardGameWindow"));
        int shown = level.Screen.Hud.Dust!.Shown;
        // The range makes sure that something was paid; otherwise the next check could compare 0
        // with 0.
        Assert.InRange(shown, 40, 500);
        Assert.Equal(level.Game.GetGameCurrencyCount(), shown);
    }

    [Fact]
    public void The_chip_under_the_pointer_answers_before_any_click_and_what_cannot_be_moved_does_not()
    {
        // The digit behind the dot puts a chain on c1. The x at a1 cannot be moved either, while
        // d2 holds an ordinary chip.
        level = new(LevelText.Read(Tall.Replace("x . . . .", "x . .1. .")));
        Assert.Equal(1.1f, SizeUnderPointer("d2"), 0.02f);
        Assert.Equal(1, SizeUnderPointer("a1"), 0.02f);
        Assert.Equal(1, SizeUnderPointer("c1"), 0.02f); // chained
        // By now the pointer has moved on, so the first chip must have shrunk back.
        Assert.Equal(1, Size("d2"), 0.02f);

        float SizeUnderPointer(string cell)
        {
            level.Hover(level.Screen.Centre(level[cell]));
            level.Pass(0.2);
            return Size(cell);
        }

        // The determinant is width times height of the scaling, so its root is the size: 1.1 both
        // ways gives 1.21 and again 1.1. The picture nearest to the centre of the cell is taken as
        // its chip.
        float Size(string cell) => MathF.Sqrt(Pictures(level.Screen.Field.Board)
            .MinBy(picture => (picture.Node.World.Translation - level.Screen.Centre(level[cell])).Length())!.Node.World.GetDeterminant());
    }

    [Theory, InlineData("x"), InlineData("Q"), InlineData("S"), InlineData("s"), InlineData("M"), InlineData("r")]
    public void Each_layer_of_a_carpet_is_told_from_the_others_in_grey_whatever_lies_on_it(string cover)
    {
        const int Clearly = 48, LeastPixels = 150;
        // The same cover lies on b2, d2, f2 and h2, with no carpet, one, two and three layers
        // below it. So differences between the four must come from the carpet.
        level = new(LevelText.Read($"""
            moves: 9
            goals: 3 carpet
            colours: blue, green, white, yellow

            board:
              . . . . . . . . .
              . {cover} . {cover} . {cover} . {cover} .
              . . . . . . . . .

            carpets:
              . . . . . . . . .
              . . . 1 . 2 . 3 .
              . . . . . . . . .
            """));
        Rest();
        int[][] greys = [.. "bdfh".Select(column => Grey(level.Screen.Field.Box(level[$"{column}2"])))];
        // Each pair is compared once, six in all, pixel by pixel. At least 150 pixels must differ
        // by more than 48 of 255 grey steps.
        for (int one = 0; one < greys.Length; one++)
            for (int other = 0; other < one; other++)
                Assert.InRange(greys[one].Zip(greys[other]).Count(pair => Math.Abs(pair.First - pair.Second) > Clearly), LeastPixels, int.MaxValue);
    }

    [Fact]
    public void Ice_is_seen_over_sand()
    {
        level = new(LevelText.Read("""
            moves: 9
            goals: 3 sand
            colours: blue, green, white, yellow
            Z = sand ice 2

            board:
              . . . . .
              . S . Z .
              . . . . .
            """));
        Rest();
        var (open, frozen) = (Grey(level.Screen.Field.Box(level["b2"])), Grey(level.Screen.Field.Box(level["d2"])));
        // Ice need only change the sand a little, by more than 12 grey steps, but over at least a
        // quarter of the cell.
        Assert.InRange(open.Zip(frozen).Count(pair => Math.Abs(pair.First - pair.Second) > 12), open.Length / 4, open.Length);
    }

    [Fact]
    public void A_lesson_frames_its_cells_as_one()
    {
        const string Level = """
            moves: 9
            goals: 9 blue
            colours: blue, green, white, yellow, black

            board:
              b k b w y
              k g w b k
              g w g y w
              w b k w g
            """;
        level = new(LevelText.Read(Level + "\n\nlesson 0: m3_lesson_match\n  swap b3 b2\n  show c2 d2\n"));
        Rest();
        var (left, right) = (level.Screen.Field.Box(level["c2"]), level.Screen.Field.Box(level["d2"]));
        // Looks at the right edge of d2, where the frame must end with a bright line, and at the
        // edge between c2 and d2, where two separate frames would each draw one.
        int end = Brightest(right.Right, right.MidY), between = Brightest(left.Right, left.MidY);
        Assert.InRange(end, 220, 255);
        Assert.InRange(between, 0, 180);

        // Takes the brightest pixel of a small square, so that the line need not lie exactly on
        // the edge.
        int Brightest(float x, float y) => Grey(SKRect.Create(x - 2, y - 2, 4, 4)).Max();
    }

    /// <summary>A swipe that leads nowhere: the chip starts that way and comes back, though the hand still holds it.</summary>
    [Fact]
    public void A_refused_chip_springs_back()
    {
        level = new(LevelText.Read(Tall));
        var cell = level["a5"];
        // The picture is chosen before the drag, while it still lies in the middle of its cell.
        var picture = Pictures(level.Screen.Field.Board).MinBy(picture => (picture.Node.World.Translation - level.Screen.Centre(cell)).Length())!;
        // Column a is the leftmost, so a pull to the left has no cell to go to.
        level.Drag(cell, -60, 0);
        float furthest = 0;
        // The furthest point is sought over all frames, because at the end the chip is back and
        // would show nothing of its way.
        for (int frame = 0; frame < 30; frame++, level.Advance()) furthest = Math.Max(furthest, Off());
        Assert.InRange(furthest, 7, 25);
        Assert.InRange(Off(), 0, 1);
        level.LetGo();

        // Positive when the chip is to the left of its cell, the way it was pulled.
        float Off() => level.Screen.Centre(cell).X - picture.Node.World.M31;
    }

    void Rest()
    {
        // The pointer goes to the corner so that no chip is enlarged under it, and half a second
        // lets movements end before pixels are compared.
        level.Hover(default);
        level.Pass(0.5);
    }

    int[] Grey(SKRect box)
    {
        using var image = level.Snapshot(box);
        using var pixels = SKBitmap.FromImage(image);
        // The weights follow the brightness that the eye sees and add up to 100, so white stays
        // 255 and the result lies between 0 and 255.
        return Array.ConvertAll(pixels.Pixels, pixel => (30 * pixel.Red + 59 * pixel.Green + 11 * pixel.Blue) / 100);
    }
}
