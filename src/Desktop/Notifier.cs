using System.Runtime.InteropServices;
using SDL;
using SparkVale.Game.Player;
using static SDL.SDL3;

namespace SparkVale.Desktop;

/// <summary>
/// The desktop's notifications. No system shows them for a program that has ended, so they come only while the window is minimised.
/// Where there is no service for them, the window asks for attention instead.
/// </summary>
sealed partial class Notifier(Window window) : INotifications
{
    sealed record Notification(DateTime Due, string Title, string Message, bool IsLoud);

    /// <summary>For the answer of Linux's service. Some never give one, and SDL would wait for half a minute.</summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    readonly Dictionary<int, Notification> waiting = [];
    readonly List<Task<uint>> shown = [];

    public bool IsAllowed => true;

    public void Show(int id, TimeSpan delay, string title, string message, bool isLoud) =>
        waiting[id] = new(DateTime.UtcNow + delay, title, message, isLoud);

    public void Cancel(int id) => waiting.Remove(id);

    public void ClearShown()
    {
        foreach (var sent in shown)
            if (sent is { IsCompleted: true, Result: not 0 and var id }) SDL_RemoveNotification(id);
            else window.AskForAttention(false);
        shown.RemoveAll(sent => sent.IsCompleted);
    }

    /// <summary>Called again and again while the window is minimised.</summary>
    public void ShowDue()
    {
        foreach (var (id, notification) in waiting)
        {
            if (notification.Due > DateTime.UtcNow) continue;
            waiting.Remove(id);
            if (shown.TrueForAll(sent => sent.IsCompleted)) // else the service still owes an answer
                shown.Add(OperatingSystem.IsLinux() ? Task.Run(() => Send(notification)) : Task.FromResult(Send(notification)));
            if (!shown[^1].Wait(patience) || shown[^1].Result == 0) window.AskForAttention(true);
        }
    }

    /// <returns>The system's number for it; 0 when it was not shown.</returns>
    static uint Send(Notification notification)
    {
        if (!SDL_RequestNotificationPermission()) return 0;
        var properties = SDL_CreateProperties();
        SDL_SetStringProperty(properties, "SDL.notification.title", notification.Title);
        SDL_SetStringProperty(properties, "SDL.notification.message", notification.Message);
        if (!notification.IsLoud) SDL_SetStringProperty(properties, "SDL.notification.sound", "silent");
        uint id = 0;
        Icon.Lend(icon =>
        {
            SDL_SetPointerProperty(properties, "SDL.notification.image", icon);
            id = SDL_ShowNotificationWithProperties(properties);
        });
        SDL_DestroyProperties(properties);
        return id;
    }

    // The library has these, and its binding does not.

    [LibraryImport("SDL3")]
    [return: MarshalAs(UnmanagedType.U1)]
    private static partial bool SDL_RequestNotificationPermission();

    [LibraryImport("SDL3")]
    private static partial uint SDL_ShowNotificationWithProperties(SDL_PropertiesID properties);

    [LibraryImport("SDL3")]
    [return: MarshalAs(UnmanagedType.U1)]
    private static partial bool SDL_RemoveNotification(uint id);
}
