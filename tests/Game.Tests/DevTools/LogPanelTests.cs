/*
 * Checks the developer's log in its three forms: the marked-up text in Debug.Text, what the
 * panel's label shows, and the entries in the log file. The tests write through Log and let the
 * game run on before they read the panel, so that the list has taken in the new text.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.DevTools;
using SparkVale.Game.Offers;

namespace SparkVale.Game.Tests.DevTools;

public sealed class LogPanelTests : DeveloperGame
{
    static string Shown => Debug.Panel.List.Content.GetInChildren<Label>().Single().Layout.Shown;

    [Fact]
    public void Messages_are_shown_in_their_colours_and_written_with_their_lengths()
    {
        // Old bytes are laid down before the start. A zero byte reads as an empty string, so any
        // left at the front would fail the first check of the file below.
        Files.Replace(DebugLogFile.Name, new byte[9000]);
        OwnPorts = ports => ports with { Adverts = new Posters() }; // without films there would be an error first
        Start(Profiles.AtLevel(10));
        Run("Log Panel");
        Log.Info("plain");
        Log.Warning("ёлка </color><size=900><sprite=none>");
        Errors.Expect("broken");
        try { throw new InvalidOperationException("broken"); }
        catch (InvalidOperationException exception) { Log.Error(exception); }
        Pass(0.5);
        Picture("log-panel");
        Assert.Matches("(?s)<color=white>Log file created.*<color=orange>.*Warning:\n.*<color=red>.*Exception:\n.*broken</color>\n$", Debug.Text);
        Assert.Contains("ёлка </color><size=900><sprite=none>", Shown);

        using var file = new BinaryReader(new MemoryStream(Files.Read(DebugLogFile.Name)!));
        string line = $"\n{new string('=', 82)}\n\n\n";
        // ReadString takes a length in bytes of UTF-8: the four letters of the first word count as
        // eight.
        Assert.EndsWith(", Warning:\nёлка </color><size=900><sprite=none>" + line, file.ReadString());
        Assert.EndsWith("broken" + line, file.ReadString());
        Assert.Equal(file.BaseStream.Length, file.BaseStream.Position);
    }

    [Fact]
    public void The_panel_follows_the_log_unless_its_reader_has_scrolled_up_and_a_flood_is_bounded()
    {
        Start(Profiles.AtLevel(10));
        Run("Log Panel");
        var list = Debug.Panel.List;
        Warn(20, "a line");
        Assert.True(list.Position == list.End && list.End > 0);
        list.Position = 40;
        Warn(1, "one more");
        Assert.Equal(40, list.Position);

        Debug.Panel.FontSize(1);
        // 1500 entries of 50,000 characters come to 75 million, and text and file both have to
        // stay within their limits.
        Warn(1500, new('x', 50_000));
        Look();
        Assert.Equal((32, list.End), (Debug.Panel.LetterSize, list.Position));
        Assert.InRange(Debug.Text.Length, 1, CustomDebug.MaxLogLength);
        Assert.InRange(Files.Read(DebugLogFile.Name)!.Length, DebugLogFile.Largest, DebugLogFile.Largest + 4 * CustomDebug.LongestEntry);
        ClickNamed("Clear");
        Advance();
        Assert.Equal("", Shown);

        void Warn(int times, string text)
        {
            for (int i = 0; i < times; i++) Log.Warning(text);
            Advance();
        }
    }

    [Fact]
    public void A_log_file_that_cannot_be_written_is_told_of_once()
    {
        // A folder with the file's name makes writing the file fail.
        Directory.CreateDirectory(Path.Combine(Home.Path, DebugLogFile.Name));
        Launch();
        Log.Warning("first");
        Log.Warning("second");
        // Splitting at one occurrence gives two pieces, so 2 means a single report.
        Assert.Equal(2, Debug.Text.Split("The log file cannot be written").Length);
        Assert.Contains("second", Debug.Text);
    }
}
