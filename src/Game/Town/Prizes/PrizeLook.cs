using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.Tutorials;

namespace SparkVale.TownMap.MapPrizes;

enum Landing { None, Leap, FromSky }

/// <summary>
/// Shows a prize at its place in the town, at the same size at any zoom: its landing, its waiting, and the area that takes its click.
/// </summary>
/// <param name="factor">Stretches the leap; below 0 it goes to the left.</param>
sealed class PrizeLook(Prize prize, Landing landing, float factor) : Component, IFrame, ILayout
{
    /// <summary>The way of "Prize.Animate", in points of the land.</summary>
    static readonly Vector2 leap = new(240, 96);

    /// <summary>Seconds in which a tutorial's arrow appears, and in which a prize goes out of sight.</summary>
    const float ArrowFade = 0.3f, FadeTime = 0.25f;

    /// <summary>Points of the canvas: half the clickable area, and how far a hand may move and still have clicked.</summary>
    const float Reach = 46, Slip = 5;

    const float CaptionBelow = 10, CaptionBelowAmount = 28;

    static readonly SKColor glowColour = new(0xFF, 0xE0, 0x8A, 0xC0);

    readonly Node leaper = new("leaper"), face = new("face") { IsActive = false };
    Sprite picture = null!;
    Node? pointer;

    public bool IsShown => face.IsActive;

    /// <summary>A hand finds it where it lies: neither the window's edge nor the HUD is in the way.</summary>
    public bool IsInSight => prize.Owner.Town.Map.Signs.IsInSight(Node.WorldPosition, SKRect.Inflate(Scene.View, -Reach / 2, -Reach / 2));

    /// <summary>Where it is now, in the town's plane.</summary>
    public Vector2 Position => prize.Owner.Town.Camera.ToWorld(leaper.ToWorld(default));

    /// <summary>From where it leaps to where it comes to rest, in the town's plane.</summary>
    public static Vector2 Way(float factor) => new(factor, -0.4f * Math.Abs(factor));

    public bool Covers(Vector2 canvas) => IsShown && Kit.Around(2 * Reach, 2 * Reach).Contains(face.ToLocal(canvas).ToPoint());

    /// <summary>A hand that has not moved has clicked, even if the prize has hopped away from under it. Drags go on to the town.</summary>
    public static void TakeClicks(TouchArea area, Func<Pointer, Prize?> find)
    {
        Prize? held = null;
        area.Pressed = hand => held = find(hand);
        area.Clicked = _ => held?.OnClick();
        area.Released = hand =>
        {
            if (hand.Total.Length() < Slip) held?.OnClick();
        };
    }

    protected override void OnCreated()
    {
        Node.Add(leaper).Add(face);
        if (landing != Landing.None) leaper.Position = -leap;
        var glow = face.Put("fx-core", 0, 0);
        (glow.Width, glow.Tint) = (prize.Width * 2.4f, glowColour);
        picture = face.Put(prize.Icon, 0, 0);
        picture.Width = prize.Width;
        if (prize.Amount > 0) face.Edged(Words.Plain(Terms.Number(prize.Amount)), 0, prize.Width * 0.58f, size: 19, room: 90, Kit.Plum);
        if (prize.Caption is { } caption && !Tutorial.IsTutorialOver(Tutorial.Type.PuzzleCompleted))
            face.Tag(caption, 0, prize.Width * 0.58f + (prize.Amount > 0 ? CaptionBelowAmount : CaptionBelow), room: 240);
        TakeClicks(face.Add(new TouchArea(Kit.Around(2 * Reach, 2 * Reach))), _ => prize);
        OnLayout();
    }

    public void OnFrame(float seconds)
    {
        bool isAside = TownHolds.Prizes.IsHeld && prize is { IsCredited: true, CollectsItself: true };
        face.Alpha = Math.Clamp(face.Alpha + (isAside ? -seconds : seconds) / FadeTime, 0, 1);
        if (IsShown || prize.CollectInProgress || !prize.Owner.TryTakeTurn()) return;
        face.IsActive = true;
        if (prize is { AutoCollectTime: > 0 and var lies } and not Prestige) prize.SetupAutocollect(lies);
        if (landing == Landing.None) Rest();
        else if (landing == Landing.Leap) Motions.Play("Prize.Animate", [leaper]).OnEnd(Rest);
        else Motions.Play("Prize.AnimateInfinityDrop", [leaper]).OnEnd(Bounce);
    }

    void Bounce()
    {
        if (IsAlive && IsShown) Motions.Play("Prize.Bounce", [leaper]).OnEnd(Rest);
    }

    void Rest()
    {
        if (!IsAlive || !IsShown) return;
        Motions.TakeBack(leaper);
        leaper.Position = default;
        Motions.Play("Prize.Wait", [leaper]);
        if (prize.IsTutorial) ShowArrow();
    }

    public void ShowArrow()
    {
        pointer?.DestroyNow();
        var arrow = pointer = face.Put("ui/pointer", 0, -prize.Width * 0.7f, 0.8f).Node;
        Motions.Play("Prize.Arrow", [arrow]);
        Tween.Value(ArrowFade).From(0).To(1).OnUpdate(alpha => arrow.Alpha = alpha).RealTime.Start(arrow);
    }

    /// <summary>Its picture flies on, and all around that fades.</summary>
    /// <returns>Where it was on the canvas.</returns>
    public Vector2 TakeOff()
    {
        var (place, going) = (face.ToWorld(default), leaper.Add(new Node("going")));
        foreach (var part in face.Children.Where(part => part != picture.Node).ToArray()) part.Vanish(going);
        face.IsActive = false;
        return place;
    }

    /// <summary>Its way is measured on the land, and its face on the canvas.</summary>
    public void OnLayout()
    {
        var town = prize.Owner.Town;
        var rest = landing == Landing.FromSky ? prize.InitialPosition + Way(factor) : prize.InitialPosition;
        Node.Position = town.Land.ToWorld(Ground.OfWorld(rest));
        Node.Scale = new Vector2(factor, Math.Abs(factor)) * town.Camera.Scale;
        face.Scale = Vector2.One / Node.Scale;
    }
}
