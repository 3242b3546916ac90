using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.TownMap.Signs;

namespace SparkVale.TownMap.Panels;

/// <summary>Tells about the selected thing: what it is, what it does for the town's renown, and how long it is still being built.</summary>
static class BuildInformationUUI
{
    public const string Name = "BuildingInfoWindow";

    public static void Register(Town town, PanelActions actions) => InfoPage.Register(Name, window =>
    {
        if (town.Map.Objects.SelectedObject is not { } thing) return false;
        bool isBuilt = thing.Upgrade.Upgrading;
        var shown = isBuilt ? thing.GetNextLevel() ?? thing.CurrentLevel : thing.CurrentLevel;
        InfoPage.Lay(window, isBuilt ? 590 : 500, new(() => Terms.Text(thing.NameTerm)), new(() => Terms.Text(thing.DescriptionTerm)),
            new(thing.Kind, shown.Level, InfoPage.PictureBox));
        if (thing.CurrentLevel.Cost.Prestige is > 0 and var prestige)
        {
            window.Page.Put("ui/seal", 700, 430);
            window.Page.Ink(new(() => $"{Terms.Text("ui_building_info_prestige")}: {prestige}"), 730, 430, 21, 220, SKTextAlign.Left, Kit.Heading);
        }
        if (isBuilt) TellOfWork(window.Page, thing, actions);
        return true;
    });

    /// <summary>All of it goes when the work has ended.</summary>
    static void TellOfWork(Node page, MapObject thing, PanelActions actions)
    {
        var work = page.Add(new Node("work"));
        work.Countdown(new(336, 502, 640, 530), () => thing.Upgrade.Work, () => thing.Upgrade.TimeLeft, "amber");
        if (thing.Upgrade.SpeedUpPrice > 0)
            work.TaggedKey(800, 510, 240, "ui_finish_now", () => thing.Upgrade.SpeedUpPrice, () => actions.FinishNow(thing));
        page.Add(new Watch(() => work.IsActive = thing.Upgrade.Upgrading));
    }
}
