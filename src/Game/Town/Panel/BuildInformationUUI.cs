using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap.Panels;

/// <summary>Tells about the selected thing: what it is, what it does for the town's renown, and how long it is still being built.</summary>
public static class BuildInformationUUI
{
    const string Name = "BuildingInfoWindow";

    public static void Register(Town town, PanelActions actions) => Templates.Add("Windows/UUI/" + Name, () => Build(town, actions));

    public static void Show() => DialogsManager.GetWindowFSMUI(Name).Show();

    static Node Build(Town town, PanelActions actions)
    {
        var window = Frames.Bare(Name, 640, 360);
        window.OnStartShowWindow = () =>
        {
            while (window.Page.Children.Count > 0) window.Page.Children[^1].DestroyNow();
            if (town.Map.Objects.SelectedObject is { } thing) Tell(window, thing, actions);
            else window.Hide();
        };
        return window.Node;
    }

    static void Tell(WindowAnimationController window, MapObject thing, PanelActions actions)
    {
        bool isBuilt = thing.Upgrade.Upgrading;
        var shown = isBuilt ? thing.GetNextLevel() ?? thing.CurrentLevel : thing.CurrentLevel;
        var page = window.Page;
        window.Frame(new(290, 140, 990, isBuilt ? 590 : 500), new(() => Pieces.Term(thing.NameTerm)));
        page.Fill("ui/dish", 336, 206, 250, 250);
        page.Add(new Node("picture", 461, 331)).Add(new MapObjectIcon(thing.Kind, shown.Level, new(-105, -105, 105, 105)));
        page.Ink(new(() => Pieces.Term(thing.DescriptionTerm)), 776, 300, 23, 330, lines: 5);
        if (thing.CurrentLevel.Cost.Prestige is > 0 and var prestige)
        {
            page.Put("ui/seal", 700, 430);
            page.Ink(new(() => $"{Pieces.Term("ui_building_info_prestige")}: {prestige}"), 730, 430, 21, 220, SKTextAlign.Left, Kit.Heading);
        }
        if (!isBuilt) return;

        // All of it goes when the work has ended.
        var work = page.Add(new Node("work"));
        work.Bar(new(336, 502, 640, 530), () => thing.Upgrade.Work is { Total: > 0 } time ? 1 - (float)(thing.Upgrade.TimeLeft / time.Total) : 1, "amber",
            new(() => Misc.GetTime((float)Math.Ceiling(thing.Upgrade.TimeLeft))));
        if (thing.Upgrade.SpeedUpPrice > 0)
            work.TaggedKey(800, 510, 240, "ui_finish_now", () => thing.Upgrade.SpeedUpPrice, () => actions.FinishNow(thing));
        page.Add(new Signs.Watch(() => work.IsActive = thing.Upgrade.Upgrading));
    }
}
