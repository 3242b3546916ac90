using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>
/// The town's camera. One pointer pans, two pinch, and the land under them stays there; the wheel and the plus and minus keys zoom
/// around the middle of the view. A flight overrides all of them. Zoom is half the visible height, in units of the town's plane:
/// the smaller, the nearer. The camera moves in steps of a sixtieth of a second; what is seen lies between the last two of them, so
/// that the land moves evenly at any rate of the screen.
/// </summary>
public sealed partial class MapPanZoom : Component, IStep, ILayout
{
    const float PanBeyond = 1, WheelStep = 0.22f, KeyStep = 0.4f;
    static readonly SKRect panBounds = new(-18.4f, -12.5f, 23.5f, 10.1f);

    readonly Follower x = new(), y = new(), pinch = new();
    readonly List<Grip> hands = [];
    readonly Hold cameraLock = new("camera"), scrollLock = new("camera wheel");
    float pinchStart, pinchDistance, wantedPinch;
    bool hasPinched;
    Key? zoomKey;
    Vector2 focus;
    Tween.Base? flight;
    Func<Vector2>? followed;
    SKRect fitted = SKRect.Create(Scene.Size);

    /// <param name="Held">The point of the land that it has taken hold of.</param>
    /// <param name="Before">Where it was in the last frame, on the canvas.</param>
    readonly record struct Grip(Pointer Hand, Vector2 Held, Vector2 Before);

    /// <summary>Where the camera was a step ago.</summary>
    (Vector2 Position, float Zoom) earlier;

    /// <summary>Where the last flight went.</summary>
    (float Zoom, Vector2 Position) landing;

    /// <summary>The range from which scripts choose their zoom.</summary>
    public float PinchMin { get; } = 0.4f;

    public float PinchMax { get; } = 9;

    /// <summary>The player zooms no nearer: from here on the pictures would blur.</summary>
    public const float Nearest = 1.5f;

    /// <summary>The land just fills the window, whatever its shape. Nobody zooms farther.</summary>
    public float Farthest => Math.Max(PinchMin, Math.Min(panBounds.Width / fitted.Width, panBounds.Height / fitted.Height) * Scene.Size.Height / 2);

    public bool PanEnabled => !cameraLock.IsHeld;
    public bool PinchEnabled => !cameraLock.IsHeld;
    public bool IsScrollLocked => cameraLock.IsHeld || scrollLock.IsHeld;

    /// <summary>A flight is under way, and past its delay.</summary>
    public bool IsZooming => flight is { IsRunning: true, IsDelayed: false };

    bool IsFlying => flight is { IsRunning: true };

    public bool IsFollowing => followed != null;

    /// <summary>As it is seen now.</summary>
    public float GetPinch() => pinch.Current + (earlier.Zoom - pinch.Current) * Scene.UntilStep;

    /// <summary>The middle of the view as it is seen now, in the town's plane.</summary>
    public Vector2 GetPosition() => At + (earlier.Position - At) * Scene.UntilStep;

    /// <summary>Where the camera has been taken by its last step.</summary>
    Vector2 At => new(x.Current, y.Current);

    /// <summary>How large signs are on the canvas: from afar they keep their size, and they grow a little as the town comes near.</summary>
    public float GetObjectsScale() => Math.Max(1, MathF.Sqrt((PinchMin + PinchMax) / 2 / GetPinch()));

    /// <summary>Points of the canvas for a point of the town.</summary>
    public float Scale => Scene.Size.Height / 2 / (GetPinch() * Ground.Unit);

    static Vector2 Middle => new(Scene.Size.Width / 2, Scene.Size.Height / 2);

    public MapPanZoom()
    {
        pinch.Feel(0.5f, 25, 30);
        pinch.SetBounds(PinchMin, Farthest, beyond: 0);
        pinch.Jump(wantedPinch = earlier.Zoom = 3);
    }

    protected override void OnCreated() => FitBounds();

    protected override void OnEnabled() => Scene.Input.KeyPressed += OnKey;

    protected override void OnDisabled()
    {
        Scene.Input.KeyPressed -= OnKey;
        zoomKey = null;
        ReleaseTouches();
    }

    /// <summary>From the middle of the view to a point of the canvas, in the town's plane.</summary>
    static Vector2 Offset(Vector2 at, float zoom) => (at - Middle) * new Vector2(1, -1) * zoom / (Scene.Size.Height / 2);

    Vector2 Offset(Vector2 at) => Offset(at, pinch.Current);

    public Vector2 ToWorld(Vector2 canvas) => GetPosition() + Offset(canvas, GetPinch());

    /// <summary>Where a point of the canvas will be when the flight that is under way has landed.</summary>
    public Vector2 WhenLanded(Vector2 canvas) => !IsFlying ? canvas
        : Middle + (ToWorld(canvas) - landing.Position) * new Vector2(1, -1) * (Scene.Size.Height / 2) / landing.Zoom;

    // Locks

    /// <summary>The player can neither pan nor zoom until the token is given back. Clicks on the town and flights still work.</summary>
    public IDisposable Lock(string reason)
    {
        ReleaseTouches();
        return cameraLock.Take(reason);
    }

    /// <summary>Only the wheel is off until the token is given back.</summary>
    public IDisposable LockScroll(string reason) => scrollLock.Take(reason);

    // Hands

    /// <summary>A hand takes hold of the land, if it has not yet.</summary>
    public void OnPress(Pointer hand)
    {
        if (hands.Exists(held => held.Hand == hand)) return;
        if (!PanEnabled || hands.Count > 1) return;
        hands.Add(new(hand, Pull + Offset(hand.Position), hand.Position));
        followed = null;
        hasPinched = hands.Count == 2;
        if (hasPinched) (pinchStart, pinchDistance) = (pinch.Current, Distance);
    }

    public void OnRelease(Pointer hand)
    {
        var pull = Pull;
        if (hands.RemoveAll(held => held.Hand == hand) > 0) Regrip(pull);
    }

    /// <summary>Where the hands that are down pull the middle of the view: beyond the edge of the land that lags behind.</summary>
    Vector2 Pull
    {
        get
        {
            if (hands.Count == 0) return At;
            var pull = Vector2.Zero;
            foreach (var grip in hands) pull += (grip.Held - Offset(Place(grip))) / hands.Count;
            return pull;
        }
    }

    /// <summary>The hands that are down pull there from now on, without having moved.</summary>
    void Regrip(Vector2 pull)
    {
        for (int i = 0; i < hands.Count; i++) hands[i] = hands[i] with { Held = pull + Offset(Place(hands[i])) };
        if (hands.Count == 2) (pinchStart, pinchDistance) = (pinch.Current, Distance);
    }

    /// <summary>Windows and tutorials take the land out of the player's hands.</summary>
    public void ReleaseTouches() => hands.Clear();

    float Distance => Vector2.Distance(Place(hands[0]), Place(hands[1])) + 1;

    /// <summary>A hand moves evenly between two frames, and some of them hold two steps and some none.</summary>
    Vector2 Place(Grip grip) => Vector2.Lerp(grip.Hand.Position, grip.Before, Scene.UntilFrame);

    /// <summary>Each notch brings the town nearer by the same part, from far and from near.</summary>
    public void OnScroll(float notches)
    {
        if (!IsScrollLocked) ZoomBy(MathF.Pow(1 + WheelStep, -notches));
    }

    void ZoomBy(float factor)
    {
        if (IsFlying) return;
        focus = Middle;
        Aim((pinch.IsMoving ? wantedPinch : pinch.Current) * factor);
    }

    /// <summary>Where a script has left the camera nearer than the player may go, it only stays there.</summary>
    void Aim(float zoom) => pinch.SetExactTarget(wantedPinch = Math.Min(Math.Max(zoom, Math.Min(Nearest, pinch.Current)), Farthest));

    void OnKey(Key key)
    {
        if (key is Key.Plus or Key.Minus && TouchLocker.IsOpen && zoomKey != Key.Plus) zoomKey = key;
    }

    /// <summary>Of two keys that go down together, plus counts.</summary>
    void ZoomByKey()
    {
        if (zoomKey is not { } key) return;
        zoomKey = null;
        Log.Info("OnKeyOnKeyOnKeyOnKey");
        Log.Info($"key{key}");
        if (PinchEnabled) ZoomBy(key == Key.Plus ? 1 - KeyStep : 1 / (1 - KeyStep));
    }

    /// <summary>So far a thing can be carried: nobody loses it beyond the edge of the land.</summary>
    public static Vector2 KeepInSight(Vector2 place) => new(Math.Clamp(place.X, panBounds.Left + 1, panBounds.Right - 1),
        Math.Clamp(place.Y, panBounds.Top + 0.5f, panBounds.Bottom - 1));

    /// <summary>The place nearest to this one from which a view shows nothing beyond the land.</summary>
    /// <param name="half">Half the view's width and height, in the town's plane.</param>
    public static Vector2 KeepOnLand(Vector2 place, Vector2 half) => Vector2.Clamp(place,
        new Vector2(panBounds.Left, panBounds.Top) + half, new Vector2(panBounds.Right, panBounds.Bottom) - half);

    /// <summary>Somebody takes a thing in hand: the land neither glides on nor follows anybody.</summary>
    public void Halt()
    {
        if (!PanEnabled) return;
        followed = null;
        x.SetTarget(x.Current);
        y.SetTarget(y.Current);
    }

    /// <summary>Moves on by points of the canvas, as when something is carried to the edge.</summary>
    public void Push(Vector2 way)
    {
        if (!PanEnabled) return;
        var before = At;
        x.Shift(way.X / (Scale * Ground.Unit));
        y.Shift(-way.Y / (Scale * Ground.Unit));
        earlier.Position += At - before;
    }

    // Flights

    /// <summary>
    /// Flies to a place of the town's plane, in real time. The player cannot break the flight. A later flight or <see cref="Look"/>
    /// takes the camera over, but the returned tween still completes when its time is up.
    /// </summary>
    public Tween.Base ZoomTo(float zoom, Vector2 position, float time, float delay = 0) => Fly(zoom, position, time, delay, EaseType.easeInOutQuad);

    /// <summary>The same, with a longer start and landing.</summary>
    public Tween.Base LongZoomTo(float zoom, Vector2 position, float time, float delay = 0) =>
        Fly(zoom, position, time, delay, EaseType.easeInOutQuart);

    Tween.Base Fly(float zoom, Vector2 position, float time, float delay, EaseType ease)
    {
        var (fromPosition, fromZoom) = (GetPosition(), GetPinch());
        float toZoom = Math.Clamp(zoom, PinchMin, Farthest);
        landing = (toZoom, position);
        var tween = Tween.Value(time, delay);
        return flight = tween.OnUpdate(part =>
        {
            if (flight == tween) Jump(float.Lerp(fromZoom, toZoom, part), Vector2.Lerp(fromPosition, position, part));
        }).Ease(ease).RealTime.Target(this).Start();
    }

    /// <summary>Zooms at once, and then glides to the origin of the town's plane.</summary>
    public void SetPinch(float zoom)
    {
        Look(zoom, GetPosition());
        SetTargetPosition(Vector2.Zero);
    }

    /// <summary>Looks at a place of the town's plane, at once.</summary>
    public void Look(float zoom, Vector2 position)
    {
        flight = null;
        Jump(zoom, position);
    }

    void Jump(float zoom, Vector2 position)
    {
        fitted = Scene.View;
        pinch.SetBounds(PinchMin, Farthest, beyond: 0);
        pinch.Jump(wantedPinch = Math.Clamp(zoom, PinchMin, Farthest));
        FitBounds();
        x.Jump(position.X);
        y.Jump(position.Y);
        earlier = (At, pinch.Current);
        Regrip(At);
    }

    /// <summary>Glides to a place of the town's plane, unless the player takes hold of the land.</summary>
    public void SetTargetPosition(Vector2 position)
    {
        Feel(0.9f, 5, 5);
        x.SetExactTarget(position.X);
        y.SetExactTarget(position.Y);
    }

    /// <summary>Keeps something in the middle until it is told to stop, or the player takes hold of the land.</summary>
    /// <param name="position">Where it is now, in the town's plane.</param>
    public void SetObjectToFollow(Func<Vector2> position) => followed = position;

    public void StopFollowing() => followed = null;

    // Each sixtieth of a second

    public void OnStep()
    {
        FitWindow();
        ZoomByKey();
        earlier = (At, pinch.Current);
        if (IsFlying) return;
        if (hands.Count == 2)
        {
            float wanted = pinchStart * pinchDistance / Distance;
            Aim(wanted);
            // Hands that have gone too far and turn back are answered at once.
            pinchDistance *= wantedPinch / wanted;
            focus = (Place(hands[0]) + Place(hands[1])) / 2;
        }
        var under = Offset(focus);
        pinch.Advance(isHeld: hands.Count == 2);
        if (pinch.Current != earlier.Zoom)
        {
            FitBounds();
            var shift = under - Offset(focus);
            x.Shift(shift.X);
            y.Shift(shift.Y);
        }

        if (hands.Count > 0)
        {
            var pull = Pull;
            pull.X -= SlipSideways(x.Excess(pull.X));
            followed = null;
            Feel(0.9f, 30, hasPinched ? 40 : 6); // the hand that is lifted last after a pinch does not throw the land
            x.SetTarget(pull.X);
            y.SetTarget(pull.Y);
        }
        else if (followed != null) SetTargetPosition(followed());
        x.Advance(hands.Count > 0);
        y.Advance(hands.Count > 0);
    }

    /// <summary>Hands that have gone far beyond the edge of the land slide over it, so that it soon answers when they turn back.</summary>
    float SlipSideways(float way)
    {
        for (int i = 0; way != 0 && i < hands.Count; i++) hands[i] = hands[i] with { Held = hands[i].Held - new Vector2(way, 0) };
        return way;
    }

    void Feel(float follow, float magnitude, float inertia)
    {
        x.Feel(follow, magnitude, inertia);
        y.Feel(follow, magnitude, inertia);
    }

    void FitWindow()
    {
        if (fitted != Scene.View) Jump(pinch.Current, At);
    }

    void FitBounds()
    {
        // A wide window shows more at the sides: its edges must not pass those of the land either.
        var view = fitted;
        var (low, high) = (Offset(new(view.Left, view.Bottom)), Offset(new(view.Right, view.Top)));
        x.SetBounds(panBounds.Left - low.X, panBounds.Right - high.X, PanBeyond);
        y.SetBounds(panBounds.Top - low.Y, panBounds.Bottom - high.Y, PanBeyond);
    }

    /// <summary>Puts the land where it is seen now.</summary>
    public void OnLayout()
    {
        FitWindow();
        for (int i = 0; i < hands.Count; i++) hands[i] = hands[i] with { Before = hands[i].Hand.Position };
        Node.Scale = new(Scale);
        Node.Position = Middle - Ground.OfWorld(GetPosition()) * Scale;
    }
}
