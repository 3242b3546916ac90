/*
 * Fills its page from the selected map object at each opening, and hides again when nothing is
 * selected. Lay clears the page, so it has to run before the prestige, the story line and the work
 * are added. Only while an upgrade runs does TellOfWork add a countdown in the strip that the
 * footer makes room for.
 */
using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.TownMap.Signs;

namespace SparkVale.TownMap.Panels;

/// <summary>Tells about the selected map object: what it is, its prestige, and how long it is still being built.</summary>
public sealed class BuildInformationUUI(Town town) : InfoPage
{
    const float LaurelX = 700, PrestigeLine = 440, WorkHeight = 90, FinishX = 776;

    /// <summary>
    /// Lies in the footer: the plain frame ends at 500, and WorkHeight moves that to 590.
    /// </summary>
    static readonly SKRect progress = new(336, 502, 640, 530);

    protected override void OnOpening()
    {
        if (town.Map.Objects.SelectedObject is not { } thing)
        {
            Hide();
            return;
        }
        // True while the work is still going on, not once it is done.
        bool isBuilt = thing.Upgrade.Upgrading;
        // The picture shows what the work leads to, while prestige and story line keep to the
        // current level.
        var shown = isBuilt ? thing.GetNextLevel() ?? thing.CurrentLevel : thing.CurrentLevel;
        Lay(thing.NameTerm, thing.DescriptionTerm, footer: isBuilt ? WorkHeight : 0)
            .Add(new MapObjectIcon(thing.Kind, shown.Level, PictureBox) { SpreadSmallIcons = false });
        if (PartInStory(thing) is { } part) AddPartInStory(part);
        if (thing.CurrentLevel.Cost.Prestige is > 0 and var prestige)
        {
            Page.Put(Award.PrestigeIcon, LaurelX, PrestigeLine, size: 0.8f);
            Page.Ink(new(() => $"{Terms.Text("ui_building_info_prestige")}: {Terms.Number(prestige)}"),
                LaurelX + 36, PrestigeLine, size: 21, room: 220, SKTextAlign.Left, Kit.Heading);
        }
        if (isBuilt) TellOfWork(thing);
    }

    /// <summary>What the story still does for it, if anything.</summary>
    static Words? PartInStory(MapObject thing) =>
        thing is { CurrentLevel.IsCursed: true, Kind.IsDecoration: false } ? new("ui_building_info_asleep")
        : !MapObjectSigns.HasLevels(thing) ? null
        : thing.GetNextLevel() == null ? new("ui_building_info_top_grade", thing.CurrentLevel.Level)
        : new("ui_building_info_grade", thing.CurrentLevel.Level, thing.Kind.TopLevel);

    /// <summary>All of it goes when there is nothing left to wait for.</summary>
    void TellOfWork(MapObject thing)
    {
        var work = Page.Add(new Node("work"));
        work.Countdown(progress, thing.Upgrade, "amber", () => Math.Round(thing.Upgrade.TimeLeft));
        // Whether there is a key is settled at opening; its price is asked for through a function.
        if (thing.Upgrade.SpeedUpPrice > 0)
            work.TaggedKey(FinishX, KeyLine, width: 240, "ui_finish_now", () => thing.Upgrade.SpeedUpPrice,
                () => new PanelActions(town).FinishNow(thing, Fsm));
        // Sits on a node beside the one it switches. With 0.4 left the time rounds to 0, and bar
        // and key go together.
        Page.Add(new Node("watch")).Add(new Watch(() => work.IsActive = Math.Round(thing.Upgrade.TimeLeft) > 0));
    }
}
