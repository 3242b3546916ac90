/*
 * Draws the named levels into a grid on one picture and prints what saving it returns. Faults
 * found while reading are printed first, and the levels that were read are still drawn. Each level
 * gets a Stand of its own, so nothing carries over from one to the next.
 */
using SparkVale.Engine;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Strips;

/// <summary>Levels as they stand at the start, small on one sheet.</summary>
static class LevelSheet
{
    const int Across = 8, Width = 970, Height = 820;
    const float Scale = 0.32f;

    public static void Write(string[] names, string path)
    {
        var faults = new List<LevelFault>();
        var levels = LevelFolder.Read(names, faults);
        faults.ForEach(Console.WriteLine);
        // The division rounds up: nine levels make 8 across and 2 down, three make 3 across and 1
        // down.
        int across = Math.Min(Across, levels.Count), down = (levels.Count + Across - 1) / Across;
        using var surface = SKSurface.Create(new SKImageInfo((int)(across * Width * Scale), (int)(down * Height * Scale)));
        var (canvas, painter) = (surface.Canvas, new Painter(Easel.Pictures));
        canvas.Clear(new(0x6F, 0x8F, 0x9F));
        canvas.Scale(Scale);
        for (int i = 0; i < levels.Count; i++)
        {
            var (name, level, _) = levels[i];
            var stand = new Stand();
            Scenes.Open(stand, level, seed: 1, out _);
            string goals = string.Join(", ", level.m_levelSettings!.m_targets!.Select(Rating.Describe));
            stand.Word($"{name}: {goals} in {level.m_levelSettings.m_Turns}", Scenes.Middle, -90, 48);
            canvas.Save();
            // Level 10 counted from 0 goes to column 2, row 1. The clip is set before the second
            // shift, so it covers exactly the cell; that shift then centres the board and leaves
            // room above for the title at -90.
            canvas.Translate(i % Across * Width, i / Across * Height);
            canvas.ClipRect(new(0, 0, Width, Height));
            canvas.Translate(Width / 2 - Scenes.Middle, 150);
            painter.Draw(canvas, stand.Scene.Draw);
            canvas.Restore();
            stand.Errors.Check();
        }
        using var sheet = surface.Snapshot();
        Console.WriteLine(Easel.Save(sheet, path));
    }
}
