using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using SDL;
using SparkVale.Engine;
using static SDL.SDL3;
using static SDL.SDL_EventType;

namespace SparkVale.Desktop;

// What the player and the desktop do to the window.
sealed unsafe partial class Window
{
    /// <summary>Under a resting mouse the cursor is looked at only in every so many frames: the town is slow to search.</summary>
    const int CursorFrames = 8;

    /// <summary>Milliseconds for which the window has to stand still before its new place is told.</summary>
    const int Rest = 1000;

    /// <summary>
    /// Nanoseconds after a press in which no hand presses again at the same point. On X11 SDL reports a click as short as a touchpad's tap
    /// twice, if the window manager has held it back for a moment.
    /// </summary>
    const ulong Echo = 40_000_000;

    readonly SDL_Cursor* hand;
    bool showsHand;

    (Placement Placement, bool IsFullScreen) last;
    ulong restsAt;
    SDL_MouseButtonEvent pressed;
    ExceptionDispatchInfo? fault;

    /// <summary>Nobody can see the game, and it stands still.</summary>
    public bool IsMinimized { get; private set; }

    /// <summary>Told whenever <see cref="IsMinimized"/> changes.</summary>
    public event Action<bool>? Minimized;

    /// <summary>The window has been moved, resized or made to fill the screen, and stands still again.</summary>
    public event Action? Placed;

    /// <summary>
    /// Asks for the next frame while the player drags the border or the title bar: Windows does not return from <see cref="Read"/>
    /// until they let go.
    /// </summary>
    public event Action? Dragged;

    /// <summary>Rests for a moment, unless something happens.</summary>
    public static void Wait() => SDL_WaitEventTimeout(null, 100);

    /// <summary>Hands on what the player did. False when the window was closed.</summary>
    public bool Read(Scene scene)
    {
        if (IsLost) return false;
        var input = scene.Input;
        bool hasEvents = false;
        for (SDL_Event e; SDL_PollEvent(&e); hasEvents = true)
            switch (e.Type)
            {
                case SDL_EVENT_QUIT: return false;
                case SDL_EVENT_WINDOW_MINIMIZED: Minimize(scene, true); break;
                case SDL_EVENT_WINDOW_RESTORED: Minimize(scene, false); break;
                case SDL_EVENT_WINDOW_ENTER_FULLSCREEN: isFullScreen = true; break;
                case SDL_EVENT_WINDOW_LEAVE_FULLSCREEN: isFullScreen = false; break;
                case SDL_EVENT_WINDOW_FOCUS_LOST: input.CancelAll(); break;
                case SDL_EVENT_WINDOW_FOCUS_GAINED: TimeZoneInfo.ClearCachedData(); break; // the player may have travelled

                // Fingers come as themselves: the mouse that the system makes of them is left out.
                case SDL_EVENT_MOUSE_MOTION when e.motion.which != SDL_TOUCH_MOUSEID: input.Move(OnCanvas(e.motion.x, e.motion.y)); break;
                case SDL_EVENT_MOUSE_BUTTON_DOWN when IsLeft(e.button):
                    if (e.button.timestamp > pressed.timestamp + Echo || (e.button.x, e.button.y) != (pressed.x, pressed.y))
                        input.Press(OnCanvas(e.button.x, e.button.y));
                    pressed = e.button;
                    break;
                case SDL_EVENT_MOUSE_BUTTON_UP when IsLeft(e.button): input.Release(OnCanvas(e.button.x, e.button.y)); break;
                case SDL_EVENT_MOUSE_WHEEL: input.Wheel(OnCanvas(e.wheel.mouse_x, e.wheel.mouse_y), e.wheel.y, e.wheel.x); break;
                case SDL_EVENT_FINGER_DOWN or SDL_EVENT_FINGER_MOTION or SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED
                    when SDL_GetTouchDeviceType(e.tfinger.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT:
                    break; // on a touchpad, which moves the mouse
                case SDL_EVENT_FINGER_DOWN: input.Press(OnCanvas(e.tfinger), Number(e.tfinger)); break;
                case SDL_EVENT_FINGER_MOTION: input.Move(OnCanvas(e.tfinger), Number(e.tfinger)); break;
                case SDL_EVENT_FINGER_UP: input.Release(OnCanvas(e.tfinger), Number(e.tfinger)); break;
                case SDL_EVENT_FINGER_CANCELED: input.Cancel(Number(e.tfinger)); break;

                case SDL_EVENT_KEY_DOWN: Press(e.key, input); break;
                case SDL_EVENT_NOTIFICATION_ACTION_INVOKED: BringBack(); break; // the player has clicked a reminder
                case SDL_EVENT_TEXT_INPUT: input.Type(e.text.GetText() ?? ""); break;
            }
        fault?.Throw();
        if (hasEvents) NotePlacement();
        TellPlacement();
        TakeText(input.TakesText);
        if (hasEvents || scene.Clock.Frame % CursorFrames == 0) ShowHand(input.IsOverClickable);
        return true;
    }

    void Press(SDL_KeyboardEvent pressed, Input input)
    {
        var key = Keys.Named(pressed.key);
        if (pressed.repeat && !Keys.Repeats(key)) return;
        if (pressed.key == SDL_Keycode.SDLK_F11 || key == Key.Enter && (pressed.mod & SDL_Keymod.SDL_KMOD_ALT) != 0) IsFullScreen = !IsFullScreen;
        else input.Type(key);
    }

    /// <summary>Else a screen keyboard could lie over the game, and an input method take its keys.</summary>
    void TakeText(bool isWanted)
    {
        if (isWanted == SDL_TextInputActive(window)) return;
        if (isWanted) SDL_StartTextInput(window);
        else SDL_StopTextInput(window);
    }

    void Minimize(Scene scene, bool isMinimized)
    {
        if (IsMinimized == isMinimized) return;
        IsMinimized = isMinimized;
        scene.Pause(isMinimized);
        Minimized?.Invoke(isMinimized);
    }

    void NotePlacement()
    {
        var flags = SDL_GetWindowFlags(window);
        if (isFullScreen || (flags & (SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) != 0) return;
        int x, y;
        SDL_GetWindowPosition(window, &x, &y);
        if (wayland != 0) (x, y) = (placement.Bounds.Left, placement.Bounds.Top); // which tells no place
        placement = (flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0
            ? placement with { IsMaximized = true } : new(SKRectI.Create(new(x, y), Size), false);
    }

    void TellPlacement()
    {
        ulong now = SDL_GetTicks();
        if (last != (placement, isFullScreen)) (last, restsAt) = ((placement, isFullScreen), now + Rest);
        if (now < restsAt) return;
        restsAt = ulong.MaxValue;
        Placed?.Invoke();
    }

    /// <summary>Sees each event as it comes. No exception may pass through SDL, so it waits for the end of the drag.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Watch(nint self, SDL_Event* e)
    {
        var window = (Window)GCHandle.FromIntPtr(self).Target!;
        if (e->Type != SDL_EVENT_WINDOW_EXPOSED || e->window.data1 != 1 || window.fault != null) return true;
        try { window.Dragged?.Invoke(); }
        catch (Exception error) { window.fault = ExceptionDispatchInfo.Capture(error); }
        return true;
    }

    void ShowHand(bool shows)
    {
        if (shows != showsHand) SDL_SetCursor((showsHand = shows) ? hand : SDL_GetDefaultCursor());
    }

    static bool IsLeft(SDL_MouseButtonEvent button) => button.which != SDL_TOUCH_MOUSEID && button.button == SDL_BUTTON_LEFT;

    /// <summary>The mouse has 0.</summary>
    static int Number(SDL_TouchFingerEvent finger) => 1 + (int)((ulong)finger.fingerID % int.MaxValue);

    Vector2 OnCanvas(SDL_TouchFingerEvent finger)
    {
        var size = Size;
        return OnCanvas(finger.x * size.Width, finger.y * size.Height);
    }

    Vector2 OnCanvas(float x, float y)
    {
        var size = Size;
        return Fit(size.Width, size.Height).Invert().MapPoint(x, y).ToVector();
    }
}
