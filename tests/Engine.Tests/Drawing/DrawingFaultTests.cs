/*
 * Checks that a fault in one component spoils nothing that is drawn after it. Each case puts a
 * broken component on a clipped and batching node, then adds a blue fill and a red picture, and
 * draws the scene three times. The pixels and the canvas's save count show whether the clip, the
 * batch and the saves of the broken node were undone, and the error log shows that the fault was
 * reported once.
 */
namespace SparkVale.Engine.Tests.Drawing;

public sealed class DrawingFaultTests : SceneTest
{
    sealed class Drawn(Action<Painter> draw) : Component, IDrawn
    {
        public void Draw(Painter painter) => draw(painter);
    }

    sealed class Painted(Action<SKCanvas> paint) : IPainted
    {
        public void Paint(SKCanvas canvas, float alpha) => paint(canvas);
    }

    [Theory]
    [InlineData("unknown picture")]
    [InlineData("in a batch")]
    [InlineData("on the canvas")]
    public void A_fault_is_logged_once_and_the_rest_of_the_frame_is_drawn(string fault)
    {
        // If its clip of 1 by 1 outlived this node, neither of the two pixels checked below would
        // get its colour.
        var broken = Add();
        (broken.Clip, broken.Batching) = (new SKRect(0, 0, 1, 1), Batching.Together);
        broken.Add<Component>(fault switch
        {
            "unknown picture" => new Sprite("misspelt"),
            "in a batch" => new Drawn(painter =>
            {
                painter.BeginTogether();
                painter.Put("misspelt");
            }),
            _ => new Drawn(painter => painter.Paint(new Painted(canvas =>
            {
                // Leaves a save open and an empty clip in force. Unless the painter restores the
                // canvas, later drawing is invisible and the save count stays above 1.
                canvas.Save();
                canvas.ClipRect(default);
                throw new InvalidOperationException("broken");
            }))),
        });
        // In a batch that was left open, the text would be drawn over the picture that comes after it.
        Add().Add(new Drawn(painter => painter.Paint(new Painted(canvas => canvas.DrawColor(SKColors.Blue)))));
        Add().Add(new Sprite("red"));

        using var painter = new Painter(OneRedPicture());
        using var screen = new SKBitmap(8, 8);
        using var canvas = new SKCanvas(screen);
        // One frame could not show that the fault is kept from being logged again.
        for (int frame = 0; frame < 3; frame++)
        {
            canvas.Clear();
            painter.Draw(canvas, Scene.Draw);
            // The red picture covers 4 by 4, so (2, 2) is red while (6, 6) still shows the blue
            // beneath. A canvas with no open save counts 1.
            Assert.Equal((SKColors.Red, SKColors.Blue, 1), (screen.GetPixel(2, 2), screen.GetPixel(6, 6), canvas.SaveCount));
        }
        Assert.Single(TakeErrors());
    }

    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    Pictures OneRedPicture()
    {
        using var red = new SKBitmap(8, 8);
        red.Erase(SKColors.Red);
        using (var file = File.Create(Path.Combine(folder, "red.png"))) red.Encode(file, SKEncodedImageFormat.Png, 100);
        File.WriteAllText(Path.Combine(folder, "atlas.json"), """
            {"atlases": {}, "pictures": {"red": {"file": "red.png", "rect": [0, 0, 8, 8], "offset": [0, 0], "size": [4, 4], "pivot": [0, 0]}}}
            """);
        return new(folder);
    }

    public override void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }
}
