using System.Numerics;
using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Game.Hud;

/// <summary>
/// While a bubble that the player must find is out of sight, this button stands at the window's edge, clear of the HUD, and points
/// at it. A click flies the camera there.
/// </summary>
public sealed class FollowButtonLogic : Component, IFrame, ILayout
{
    /// <summary>Points from the button's middle to the window's edge, and to the tip of its arrow.</summary>
    const float Margin = 70, ArrowDistance = 62;

    /// <summary>Points that it keeps from what waits for its place, and from the keys of that.</summary>
    const float HandDistance = 45;

    /// <summary>Points from the button's middle to that of the quest's progress, to the side and up.</summary>
    const float BadgeAside = 23;

    /// <summary>Points by which it steps aside until it is clear of the HUD, and the ways it may go.</summary>
    const float Step = 2;
    static readonly Vector2[] ways = [-Vector2.UnitY, Vector2.UnitY, -Vector2.UnitX, Vector2.UnitX];

    const float FlightTime = 0.5f, FollowZoom = 4.4f, FadeTime = 0.15f;

    /// <summary>The rate per second at which it closes in on its place when the HUD comes or goes beside it.</summary>
    const float Glide = 15;

    /// <summary>The camera looks this far below the bubble, at who or what bears it.</summary>
    static readonly Vector2 belowBubble = new(0, 90);

    readonly UguiHud hud;
    readonly Town town;
    readonly GameQuestsManager story;
    readonly Node button, arrow, progress, done, mark;
    Sprite icon = null!;
    PopupVisible? followed;
    bool isNew;
    string progressText = "", markText = "";

    public FollowButtonLogic(Node node, UguiHud hud, Town town, GameQuestsManager story)
    {
        this.hud = hud;
        this.town = town;
        this.story = story;
        button = node.Add(new Node("button") { IsActive = false });
        arrow = button.Add(new Node("arrow"));
        arrow.Put("ui/pointer-right", ArrowDistance, 0, size: 0.6f);
        Key = button.ThingKey(0, 0, cap => icon = cap.Put("icon/star", 0, 0, size: 0.68f), FlyThere);
        mark = icon.Node.Parent!.Edged(new(() => markText), 0, 0, size: 40, room: 40, Kit.Plum).Node;
        progress = Key.Node.Badge(new(() => progressText), BadgeAside, -BadgeAside);
        done = Key.Node.Badge(new(() => progressText), BadgeAside, -BadgeAside, isGreen: true);
    }

    public UISimpleButton Key { get; }
    public bool IsFollowing => followed != null;

    /// <summary>Where the arrow points: degrees clockwise from the right.</summary>
    public float Angle => arrow.Turn;

    public bool Covers(Vector2 point) => IsFollowing && Vector2.Distance(button.WorldPosition, point) < ArrowDistance;

    /// <summary>Ignored while it follows another bubble.</summary>
    public void StartFollowing(PopupVisible popup)
    {
        if (IsFollowing || popup.Node == null) return;
        (followed, isNew) = (popup, true);
        InitImage(popup.Type);
        button.IsActive = button.TakesTouches = true;
        button.Alpha = 1;
        Motions.Play("StartButton.ShowSlow", [button]);
    }

    /// <summary>It takes no clicks any more, and fades.</summary>
    public void StopFollowing() => (followed, button.TakesTouches) = (null, false);

    protected override void OnDisabled()
    {
        StopFollowing();
        button.IsActive = false;
    }

    /// <summary>It stays with one bubble until that is in sight. Of the others, the story's go before a citizen's request.</summary>
    public void OnFrame(float seconds)
    {
        if (followed != null && hud.IsHudShown && town.Signs.OutOfSight.Contains(followed)) return;
        StopFollowing();
        if (button.IsActive)
        {
            button.Alpha = Math.Max(0, button.Alpha - Scene.Clock.RealDelta / FadeTime);
            button.IsActive = button.Alpha > 0;
            return; // the next one begins elsewhere
        }
        PopupVisible? next = null;
        if (hud.IsHudShown)
            foreach (var popup in town.Signs.OutOfSight)
                if (popup.Type > (next?.Type ?? FollowingButtonType.None)) next = popup;
        if (next != null) StartFollowing(next);
    }

    public void OnLayout()
    {
        if (followed?.Node is not { IsAlive: true, WorldPosition: var target }) return;
        var view = Scene.View;
        var place = FindRoom(target, new(view.Left + Margin, view.Top + Margin), new(view.Right - Margin, view.Bottom - Margin));
        var beyond = new Vector2(Beyond(target.X, view.Left, view.Right), Beyond(target.Y, view.Top, view.Bottom));
        button.WorldPosition = isNew ? place : Vector2.Lerp(button.WorldPosition, place, Math.Min(1, Glide * Scene.Clock.RealDelta));
        isNew = false;
        var way = beyond == default ? target - place : beyond; // what is under the HUD may lie anywhere
        arrow.Turn = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        progress.Position = done.Position = new(way.X > 0 ? -BadgeAside : BadgeAside, -BadgeAside); // it would hide the arrow
    }

    /// <summary>
    /// As near to the target as may be. It goes round the HUD, and round what waits for its place with its keys, by the shortest way: in the
    /// middle of the town it would mark what stands there.
    /// </summary>
    Vector2 FindRoom(Vector2 target, Vector2 least, Vector2 most)
    {
        var (place, hand) = (Vector2.Clamp(target, least, most), BoxInHand());
        for (float far = 0; far < Scene.Size.Width; far += Step)
            foreach (var way in ways)
                if (place + far * way is var aside && Vector2.Clamp(aside, least, most) == aside && !hud.Covers(aside, ArrowDistance)
                    && !hand.Contains(aside.ToPoint())) return aside;
        return place;
    }

    SKRect BoxInHand()
    {
        if (town.Map.Objects.MovingObject is not { NewCreated: true } held) return default;
        if (held.GetHUD("Build") is not { IsShown: true, Node: { } keys } sign) return default;
        var box = keys.OnCanvas(Kit.Around(sign.Size.Width, sign.Size.Height));
        return SKRect.Inflate(SKRect.Union(box, town.BoxOf(held)), HandDistance, HandDistance);
    }

    /// <summary>On which side of the window a place lies: the arrow has eight directions.</summary>
    static int Beyond(float place, float start, float end) => place < start ? -1 : place > end ? 1 : 0;

    void InitImage(FollowingButtonType type)
    {
        markText = type switch { FollowingButtonType.Question => "?", FollowingButtonType.Exclamation => "!", _ => "" };
        progressText = type == FollowingButtonType.Star && story.CurrentQuest is { IsEmpty: false } quest
            ? $"{quest.DoneLevelsCount}/{quest.Levels.Count}" : "";
        icon.Picture = type == FollowingButtonType.Puzzle ? "icon/jigsaw" : "icon/star";
        bool isDone = story.CurrentQuest is { } current && current.DoneLevelsCount >= current.Levels.Count;
        (icon.IsEnabled, mark.IsActive) = (markText == "", markText != "");
        (progress.IsActive, done.IsActive) = (progressText != "" && !isDone, progressText != "" && isDone);
    }

    void FlyThere()
    {
        if (followed?.Node is { } bubble) Scene.Routines.Start(this, Fly(town.Camera.ToWorld(bubble.WorldPosition + belowBubble)));
    }

    IEnumerable<Wait> Fly(Vector2 place)
    {
        using var held = Holds.Of(WindowsLocker.Lock("follow button"), TouchLocker.Lock("follow button"));
        town.Camera.StopFollowing();
        yield return Wait.For(town.Camera.ZoomTo(FollowZoom, place, FlightTime));
    }
}
