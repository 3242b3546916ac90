using System.Numerics;
using System.Runtime.InteropServices;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Panels;
using SparkVale.Tutorials;

namespace SparkVale.Game.Hud;

/// <summary>
/// What stands over the town: a frame of named places along the window's edges, into which each feature puts its own button with
/// <see cref="Put"/>. It slides out for windows and scenes, and back in after them.
/// </summary>
public sealed partial class UguiHud : Component, ITownHud, ILayout
{
    /// <summary>A bubble whose middle is nearer than this to an element is partly hidden by it.</summary>
    const float BubbleMargin = 20;

    readonly Town town;
    readonly Dictionary<HudRow, Node> rows = [];

    /// <summary>In the order of their places.</summary>
    readonly List<HudElement> elements = [];

    public UguiHud(Node node, Town town, GameQuestsManager story)
    {
        this.town = town;
        foreach (var row in HudRow.All) rows[row] = node.Along(row.Corner.X, row.Corner.Y).Add(new Node("row"));
        var floor = node.Along(0.5f, 1).Add(new Node("floor", 640, 636));
        var (going, tray) = (floor.Add(new Node("Going")), floor.Add(new Node("Tray")));
        BottomPanel = floor.Add(new Node("Panel")).Add(new BottomPanelController(town, tray, going));
        TopPanel = rows[HudRow.Top].Add(new TopPanelController());
        var (follow, banner) = (node.Add(new Node("Follow")), node.Along(0.5f, 0));
        FollowButton = follow.Add(new FollowButtonLogic(follow, this, town, story));
        LevelRequired = banner.Add(new LevelRequiredMessage(banner));
        town.Signs.IsCovered = point => Covers(point, BubbleMargin);
        town.Signs.HidesText = point => Covers(point, BubbleMargin) || FollowButton.Covers(point) || Uncovered.Meets(point, BubbleMargin);
    }

    public static UguiHud Instance => Context.Current.Get<UguiHud>();

    /// <summary>The buttons of the selected map object or location. It follows the selection by itself.</summary>
    public BottomPanelController BottomPanel { get; }

    public TopPanelController TopPanel { get; }
    public FollowButtonLogic FollowButton { get; }
    public LevelRequiredMessage LevelRequired { get; }
    public ReadOnlySpan<HudElement> Elements => CollectionsMarshal.AsSpan(elements);

    /// <summary>The first element at that place.</summary>
    public HudElement this[HudPlace place] =>
        elements.Find(element => element.Place == place) ?? throw new KeyNotFoundException($"Nothing was put at {place}");

    public bool Has(HudPlace place) => elements.Exists(element => element.Place == place);

    public UISimpleButton PlayKey => this[HudPlace.Quests].Button;
    public UISimpleButton StoreKey => this[HudPlace.Store].Button;
    public UISimpleButton PuzzleKey => this[HudPlace.Puzzle].Button;

    /// <summary>For rules: the town on show is somebody else's.</summary>
    public static bool IsVisiting => State.Current.IsAlien;

    /// <summary>For rules: the player is at home, and the tutorial is played and over.</summary>
    public static bool IsUnlockedBy(Tutorial.Type tutorial) => !IsVisiting && Tutorial.IsTutorialOver(tutorial);

    /// <summary>Adds an element. A click on any button in it ends what the player was doing on the map.</summary>
    /// <param name="build">Adds its pictures and buttons around the node's origin.</param>
    /// <param name="isWanted">Whether it is there. Asked in each frame, so it must make no garbage.</param>
    public HudElement Put(HudPlace place, Action<Node> build, Func<bool> isWanted)
    {
        var node = rows[HudRow.Of(place)].Add(new Node($"{place}") { IsActive = false });
        build(node);
        if (place != HudPlace.Stars)
            foreach (var button in node.GetInChildren<Button>(inactiveToo: true)) button.onClick = StopMapInteractions + button.onClick;
        var element = new HudElement(place, node, isWanted) { Away = IsHudShown ? 0 : 1, IsClickable = IsHudShown };
        elements.Insert(elements.FindLastIndex(other => other.Place <= place) + 1, element);
        return element;
    }

    /// <summary>Adds a round button with an icon that opens a window.</summary>
    public HudElement Put(HudPlace place, string icon, string windowName, Func<bool> isWanted) =>
        Put(place, node => node.ThingKey(0, 0, icon, () => Open(windowName)), isWanted);

    public void Remove(HudElement element)
    {
        elements.Remove(element);
        element.Node.Destroy();
    }

    /// <summary>Opens a window by name.</summary>
    public static void Open(string windowName) => DialogsManager.GetWindowFSMUI(windowName).Show();

    /// <summary>Shows a term as a floating alert.</summary>
    public static void ShowAlert(string term, Vector2? place = null) => ShowAlertTranslate(term, translate: true, [], place);

    /// <param name="translate">False when the first argument is the text itself.</param>
    /// <param name="values">For the places in the text.</param>
    public static void ShowAlertTranslate(string term, bool translate, object[] values, Vector2? place = null, bool clearOldAlerts = false) =>
        AlertMessage.CreateAlert(translate ? Terms.Text(term, values) : Context.Current.Get<Terms>().Format(term, values), place, clearOldAlerts);

    /// <summary>Makes all elements clickable, or none but the ones given.</summary>
    public void SwitchHUDButtons(bool enabled, params ReadOnlySpan<HudElement> touchAllowed)
    {
        foreach (var element in elements) element.IsClickable = enabled;
        foreach (var element in touchAllowed) element.IsClickable = true;
    }

    /// <summary>Puts back what is in the player's hand, ends the selection, and stops the camera following anybody.</summary>
    public void StopMapInteractions()
    {
        BottomPanel.PutBack();
        town.Camera.StopFollowing();
    }

    /// <summary>Whether an element or the bottom panel lies over a point of the canvas, or nearer to it than the margin.</summary>
    public bool Covers(Vector2 point, float margin = 0)
    {
        foreach (var element in elements)
            if (element.IsInSight && IsNear(element.Box)) return true;
        return BottomPanel.Box is { } panel && IsNear(panel);

        bool IsNear(SKRect box) => SKRect.Inflate(box, margin, margin).Contains(point.ToPoint());
    }

    public void OnLayout()
    {
        foreach (var row in HudRow.All)
        {
            var end = row.Start;
            foreach (var element in elements)
                if (ReferenceEquals(element.Row, row)) end = element.Arrange(end, Scene.Clock.RealDelta);
        }
    }
}
