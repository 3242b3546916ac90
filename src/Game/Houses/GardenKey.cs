using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.TownMap.Buildings;

static class GardenKey
{
    const float TagLine = 42, TagScale = 0.72f, IconSize = 0.68f;

    /// <summary>What still grows is paler: else it would look like a price.</summary>
    const float Growing = 0.4f;

    static readonly SKRect tag = new(-72, -20, 72, 20);

    /// <summary>The panel's key that harvests. It shows what grows, and below it the time until that is ripe.</summary>
    public static void PutKey(this PrizeBuilding garden, Node on)
    {
        Sprite icon = null!;
        on.ThingKey(0, 0, cap => icon = cap.Put(Icon(), 0, 0, IconSize), garden.DropPrize).ToolTipText =
            new(() => Terms.Text(garden.IsReadyToDrop ? "ui_panel_harvest" : "ui_panel_growing"));
        var timer = on.Add(new Node("timer", 0, TagLine) { Scale = new(TagScale), IsActive = !garden.IsReadyToDrop });
        timer.Fill("ui/label", tag);
        timer.Edged(new(NumberText.Of(() => (int)garden.TimeLeft, _ => garden.TimerText)), 0, -2, size: 24, tag.Width - 16, Kit.Plum);
        on.Add(new Watch(() =>
            (icon.Picture, icon.Node.Alpha, timer.IsActive) = (Icon(), garden.IsReadyToDrop ? 1 : Growing, !garden.IsReadyToDrop)));

        string Icon() => garden.CraftResourceType == CurrencyType.Premium ? "icon/coin" : "icon/dust";
    }
}
