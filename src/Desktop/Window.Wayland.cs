using System.Runtime.InteropServices;

namespace SparkVale.Desktop;

// On Wayland a desktop that crashes leaves its programs running.
sealed unsafe partial class Window
{
    /// <summary>The connection to the desktop; 0 where that is no Wayland desktop.</summary>
    readonly nint wayland;

    /// <summary>
    /// The connection has ended, and with it the window in which the player could be asked something. SDL might look for its events, or wait for
    /// its display, for ever.
    /// </summary>
    public bool IsLost => wayland != 0 && wl_display_get_error(wayland) != 0;

    [LibraryImport("libwayland-client.so.0")]
    private static partial int wl_display_get_error(nint display);
}
