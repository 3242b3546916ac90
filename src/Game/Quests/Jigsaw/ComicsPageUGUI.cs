using System.Globalization;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;

namespace SparkVale.Quests;

/// <summary>A picture story: one picture as large as the canvas, with its captions. It appears when its atlas has been read.</summary>
public sealed class ComicsPageUGUI : Component, IFrame
{
    const float FadeTime = 0.15f, LetterSize = 21, LineHeight = 25;
    const float TitleX = 230, TitleY = 28, TitleSize = 1.3f, TitleRoom = 300;
    const float EndX = 640, EndY = 676, EndSize = 0.8f, EndRoom = 300;

    readonly LentSprite picture;

    public ComicsPageUGUI(Node page, string id)
    {
        Id = id;
        var node = page.Add(new Node(id) { Alpha = 0 });
        picture = node.Add(new LentSprite(atlas: id, picture: id));
        var notes = (Table)Json.Parse(File.ReadAllText(NotesOf(id)))!;
        var ink = new SKColor(uint.Parse(notes.GetText("ink").TrimStart('#'), NumberStyles.HexNumber));
        foreach (var (i, numbers) in notes.GetAll<List<object?>>("captions").Index())
        {
            float[] sides = [.. numbers.Select(Convert.ToSingle)];
            var box = SKRect.Create(sides[0], sides[1], sides[2], sides[3]);
            node.Ink($"{id}_{i + 1}", box.MidX, box.MidY, LetterSize, box.Width, color: ink, lines: (int)(box.Height / LineHeight));
        }
        node.Add(new Node("title", TitleX, TitleY) { Scale = new(TitleSize) }).Tag($"{id}_title", 0, 0, TitleRoom);
        if (notes.GetBool("isLast")) node.Ribbon("ui_the_end", EndX, EndY, EndRoom).Scale = new(EndSize);
        node.Add(this);
    }

    /// <summary>The cutscene id of its puzzle, which names its atlas and its terms too.</summary>
    public string Id { get; }

    /// <param name="id">From a file that may be replaced.</param>
    public static bool Exists(string id) =>
        id.StartsWith("comics", StringComparison.Ordinal) && id.All(char.IsAsciiLetterOrDigit) && File.Exists(NotesOf(id));

    public void OnFrame(float seconds)
    {
        if (Node.Alpha < 1 && picture.IsReady) Node.Alpha = Math.Min(1, Node.Alpha + Scene.Clock.RealDelta / FadeTime);
    }

    /// <summary>Where the captions stand, and their colour: written beside the atlas.</summary>
    static string NotesOf(string id) => Path.Combine(AppContext.BaseDirectory, "atlas", id + ".json");
}
