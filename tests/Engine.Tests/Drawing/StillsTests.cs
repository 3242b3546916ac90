/*
 * Compares two painters on the same scene: one paints directly, the other may keep pictures of
 * resting text through Stills. The callback given to Stills counts in made how many surfaces it
 * asks for. Rest moves the hand clock frame by frame while the keeping painter draws, then
 * AssertAlike holds both results against each other. So the tests see both whether a picture was
 * made and whether it looks right.
 */
using System.Numerics;

namespace SparkVale.Engine.Tests.Drawing;

public sealed class StillsTests : SceneTest
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    readonly Painter direct, keeping;
    readonly Node node;
    readonly Label label = new("Spark 12", 24, Ink.Light);
    readonly HandClock clock = new();
    /// <summary>
    /// xUnit builds a new instance for each case, so the count starts at zero.
    /// </summary>
    int made;

    public StillsTests()
    {
        File.WriteAllText(Path.Combine(folder, "atlas.json"), """{"atlases": {}, "pictures": {}}""");
        direct = new(new(folder));
        keeping = new(new(folder), new Stills(size =>
        {
            made++;
            return SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        }, clock));
        node = Add();
        // Scaled by 1.5 this falls on 105.375 and 45.75, between whole pixels, where a kept
        // picture could easily be off.
        node.Position = new(70.25f, 30.5f);
        node.Add(label);
    }

    [Theory]
    [InlineData("text", 2)]
    [InlineData("place", 2)]
    [InlineData("scale", 2)]
    [InlineData("opacity", 1)]
    [InlineData("written in part", 1)]
    public void A_kept_text_looks_as_painted_and_follows_each_change_at_once(string change, int pictures)
    {
        Rest();
        Assert.Equal(1, made);

        if (change == "text") label.Text = "Spark 21";
        else if (change == "place") node.Position += new Vector2(0.5f, 0);
        else if (change == "scale") node.Scale = new(1.1f);
        else if (change == "opacity") node.Alpha = 0.5f;
        else label.Layout.WriteUpTo(3);
        // Compared before any further rest, so an outdated picture would show in the very next
        // frame.
        AssertAlike();
        Rest();
        // Opacity and partial writing must get by with the first picture; the other changes need a
        // second one once the text rests again.
        Assert.Equal(pictures, made);
    }

    [Theory, InlineData(30), InlineData(60), InlineData(240)]
    public void No_picture_is_made_of_a_countdown_at_any_rate_of_frames(int rate)
    {
        // Each text stands for one second, half the rest after which the other test expects a
        // picture.
        for (int second = 0; second < 4; second++)
        {
            label.Text = $"0:0{9 - second}";
            Rest(seconds: 1, rate);
        }
        Assert.Equal(0, made);
    }

    void Rest(double seconds = 2, int rate = 60)
    {
        for (int frame = 0; frame < seconds * rate; frame++)
        {
            // Whole-number division makes the clock run a little slow: at 60 frames a step is 16
            // ms, so two seconds come to 1920 ms.
            clock.Milliseconds += 1000 / rate;
            Picture(keeping);
        }
        AssertAlike();
    }

    /// <summary>But for rounding.</summary>
    void AssertAlike() => Assert.InRange(Picture(direct).Zip(Picture(keeping), (one, other) => Math.Abs(one - other)).Max(), 0, 3);

    byte[] Picture(Painter painter)
    {
        using var screen = new SKBitmap(240, 90);
        using var canvas = new SKCanvas(screen);
        canvas.Clear(SKColors.Green);
        canvas.Scale(1.5f);
        painter.Draw(canvas, Scene.Draw);
        return screen.Bytes;
    }

    public override void Dispose()
    {
        direct.Dispose();
        keeping.Dispose();
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }
}
