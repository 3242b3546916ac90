namespace SparkVale.Engine;

/// <summary>A row of tabs on the upper edge of a card, of which one is open. Add it after the card, so that the open tab covers the edge.</summary>
public sealed class Tabs : Component
{
    const float High = 46, Apart = 8;

    readonly List<Panel> tabs = [];
    readonly Action<int> opened;

    /// <param name="node">The lower left of the row, on the card's upper edge.</param>
    /// <param name="opened">Called with the index of the page that opens, also for the first one.</param>
    public Tabs(Node node, float width, ReadOnlySpan<Words> names, Action<int> opened)
    {
        this.opened = opened;
        foreach (var name in names)
        {
            int number = tabs.Count;
            var tab = node.Add(new Node("tab", number * (width + Apart) + width / 2, -High / 2));
            tabs.Add(tab.Add(new Panel("ui/tab", Kit.Around(width, High))));
            tab.Ink(name, 0, 1, 18, width - 24);
            tab.Add(new Button(Kit.Around(width, High))).onClick = () => Open(number);
        }
    }

    public int Selected { get; private set; } = -1;

    public void Open(int number)
    {
        if (number == Selected) return;
        Selected = number;
        for (int i = 0; i < tabs.Count; i++)
        {
            bool isOpen = i == number;
            tabs[i].Picture = isOpen ? "ui/tab-chosen" : "ui/tab";
            tabs[i].Box = Kit.Around(tabs[i].Box.Width, High) with { Bottom = High / 2 + (isOpen ? 3 : 0) };
        }
        opened(number);
    }

    protected override void OnCreated() => Open(Math.Max(0, Selected));
}
