/*
 * Checks that a sheet uploaded in strips over several frames arrives complete, whichever way the
 * caller treats it meanwhile. Decode hands out a prepared bitmap and MakeTexture an in-memory
 * texture, so the strips end up in plain memory. Load both asks for the atlas and tells whether it
 * is ready, and Frame draws one frame, between which the upload moves on. At the end the screen
 * must equal the sheet byte for byte.
 */
namespace SparkVale.Engine.Tests.Drawing;

public sealed class UploadTests : IDisposable
{
    sealed class InMemory(SKBitmap bitmap) : ITexture
    {
        /// <summary>
        /// Source and target share one offset, which holds only while both have the same row
        /// length.
        /// </summary>
        public void Write(SKPixmap decoded, int top, int rows) =>
            decoded.GetPixelSpan().Slice(top * decoded.RowBytes, rows * decoded.RowBytes).CopyTo(bitmap.GetPixelSpan()[(top * decoded.RowBytes)..]);

        public SKImage ToImage(bool hasMipmaps) => SKImage.FromBitmap(bitmap);
        public void Dispose() => bitmap.Dispose();
    }

    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    readonly SKBitmap sheet = new(1000, 1001), screen = new(1000, 1001);
    readonly Pictures pictures;
    readonly Painter painter;

    public UploadTests()
    {
        // Red and green carry the row number: row 300 gets 44 and 1. Even rows are opaque and odd
        // ones have alpha 0, so a strip that is one row off shows.
        for (int row = 0; row < sheet.Height; row++)
            sheet.Erase(new((byte)row, (byte)(row >> 8), 9, row % 2 == 0 ? byte.MaxValue : byte.MinValue), new(0, row, sheet.Width, row + 1));
        File.WriteAllText(Path.Combine(folder, "atlas.json"), """
            {"atlases": {"all": {"files": ["sheet"]}},
             "pictures": {"rows": {"file": "sheet", "rect": [0, 0, 1000, 1001], "offset": [0, 0], "size": [1, 1], "pivot": [0, 0], "scale": 1}}}
            """);
        pictures = new(folder) { Decode = _ => Task.FromResult(SKImage.FromBitmap(sheet)), MakeTexture = image => new InMemory(new(image)) };
        painter = new(pictures);
    }

    [Theory]
    [InlineData("waited for")]
    [InlineData("drawn from at once")]
    [InlineData("finished early")]
    [InlineData("freed half way")]
    public void A_sheet_that_goes_strip_by_strip_arrives_whole(string how)
    {
        Assert.False(pictures.Load("all"));
        Frame(_ => { });
        // Still not ready after a frame, which proves that the upload is under way when the cases
        // part.
        Assert.False(pictures.Load("all"));

        // The loop below then asks for the atlas again, and it must still come out whole.
        if (how == "freed half way") pictures.Unload("all");
        if (how == "finished early")
        {
            pictures.FinishUploads();
            Assert.True(pictures.Load("all"));
        }
        // The case left out here draws while the sheet is incomplete, so drawing itself has to
        // bring in the rest.
        if (how != "drawn from at once")
            for (int frame = 0; !pictures.Load("all"); frame++)
            {
                // Fails at the eleventh try instead of looping forever.
                Assert.InRange(frame, 0, 9);
                Frame(_ => { });
            }
        Frame(painter => painter.Put("rows"));
        Assert.True(screen.GetPixelSpan().SequenceEqual(sheet.GetPixelSpan()));
    }

    void Frame(Action<Painter> draw)
    {
        using var canvas = new SKCanvas(screen);
        canvas.Clear();
        // Without any scaling, the sheet meets the screen pixel for pixel.
        painter.Place = System.Numerics.Matrix3x2.Identity;
        painter.Draw(canvas, draw);
    }

    public void Dispose()
    {
        painter.Dispose();
        sheet.Dispose();
        screen.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
