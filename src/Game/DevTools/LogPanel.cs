using System.Text.RegularExpressions;
using SparkVale.Engine;

namespace SparkVale.Game.DevTools;

/// <summary>The log's text over the running game. It follows new entries, unless its reader has scrolled up.</summary>
public sealed class LogPanel(CustomDebug debug) : Component, ILateFrame
{
    const int Smallest = 17, Largest = 32;
    const float ControlLine = 112, AtEnd = 1, LetterWidth = 0.62f;
    static readonly SKRect frame = new(650, 80, 1270, 600), area = new(670, 142, 1236, 586);

    /// <summary>Darkens the panel, so that red can be read on it.</summary>
    static readonly SKColor night = new(0x48, 0x48, 0x48);

    Node page = null!;
    Panel back = null!;
    (string Text, int Size) laidOut = ("", Smallest);

    public bool IsShown { get; set; }
    public int LetterSize { get; private set; } = Smallest;
    public ScrollList List { get; private set; } = null!;

    protected override void OnCreated()
    {
        page = Node.Along(1, 0.5f);
        page.IsActive = false;
        back = page.Fill("ui/tooltip", frame);
        back.Tint = night;
        back.Node.Add(new TouchArea(Kit.Around(frame.Width, frame.Height)));
        List = page.List(area);
        page.ScrollBar(List, SKRect.Create(area.Right + 8, area.Top, 12, area.Height));
        page.ToolKey(area.Left + 48, ControlLine, width: 96, "Clear", debug.Clear);
        Caption("Size", area.Left + 140);
        page.Slider(area.Left + 186, ControlLine, width: 140, value: 0, FontSize);
        Caption("Solid", area.Left + 386);
        page.Switch(area.Left + 458, ControlLine, isOn: true, ToogleLogPanelColor);
        page.DotKey(area.Right, ControlLine, "close", debug.ActiveLogPanel);

        void Caption(string text, float x) => page.Edged(Words.Plain(text), x, ControlLine, size: 18, room: 60, Kit.Plum);
    }

    public void ToogleLogPanelColor(bool isSolid) => back.Node.Alpha = isSolid ? 1 : 0.5f;

    /// <param name="part">From 0 to 1.</param>
    public void FontSize(float part) => LetterSize = (int)(Smallest + (Largest - Smallest) * part);

    /// <summary>A flood of messages is laid out once in a frame, and not at all while the panel is hidden.</summary>
    public void OnLateFrame(float seconds)
    {
        page.IsActive = IsShown;
        if (!IsShown || laidOut == (debug.Text, LetterSize)) return;
        bool follows = List.Position >= List.End - AtEnd || !debug.Text.StartsWith(laidOut.Text, StringComparison.Ordinal);
        float position = List.Position;
        laidOut = (debug.Text, LetterSize);
        var row = new Node("text");
        var label = row.Add(new Label(Breakable(debug.Text.Trim('\n')), new TextStyle(LetterSize, new(SKColors.White))
        {
            Align = SKTextAlign.Left,
            From = Edge.Top,
            Width = area.Width,
            Lines = CustomDebug.MaxLogLength,
            IsRich = true,
        }));
        List.Clear();
        List.Add(row, label.Layout.Size.Height);
        List.Position = follows ? List.End : Math.Min(position, List.End);
    }

    /// <summary>A word that is longer than a line, such as a path, would shrink the whole text.</summary>
    string Breakable(string text) => Regex.Replace(text, $@"[^\s<>]{{{(int)(area.Width / (LetterSize * LetterWidth))}}}", "$0 ");
}
