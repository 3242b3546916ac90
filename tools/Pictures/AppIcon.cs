/// <summary>The program's icon, the clasp of the suitcase: a picture for the window, and a file of several sizes for Windows.</summary>
static class AppIcon
{
    const float Radius = 93;

    static readonly int[] sizes = [16, 24, 32, 48, 64, 256];

    public static void Write(string folder)
    {
        Directory.CreateDirectory(folder);
        byte[][] pictures = Array.ConvertAll(sizes, Png);
        File.WriteAllBytes(Path.Combine(folder, "icon.png"), pictures[^1]);

        using var ico = new BinaryWriter(File.Create(Path.Combine(folder, "icon.ico")));
        foreach (int word in (int[])[0, 1, sizes.Length]) ico.Write((short)word);
        int offset = 6 + 16 * sizes.Length;
        foreach (var (size, png) in sizes.Zip(pictures))
        {
            ico.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]); // 256 is written as 0; one plane of 32 bits
            ico.Write(png.Length);
            ico.Write(offset);
            offset += png.Length;
        }
        foreach (byte[] png in pictures) ico.Write(png);
    }

    static byte[] Png(int size)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        surface.Canvas.Scale(size / 2f / Radius);
        surface.Canvas.Translate(Radius, Radius);
        surface.Canvas.ClipRoundRect(new(new(-Radius, -Radius, Radius, Radius), Radius), antialias: true); // without its shadow
        SceneArt.Scenes.Clasp(surface.Canvas);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
