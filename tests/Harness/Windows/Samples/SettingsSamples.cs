/*
 * Shows the settings window as it is on a desktop, by replacing the desktop and notification ports
 * with a small class that does nothing outside the game. ShowAll and OnDesktop are internal
 * because the online samples use them too.
 */
using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.Game.Player;
using SparkVale.Game.Settings;
using SparkVale.Game.Ui;

namespace SparkVale.Harness;

sealed class SettingsSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new("SettingsWindow", "desktop", _ => ShowAll()) { Prepare = game => game.OwnPorts = OnDesktop },
    ];

    /// <summary>With every row: the one of reminders is there once the player has asked for some.</summary>
    internal static void ShowAll()
    {
        State.Player.GamePush.IsLifePushOn = true;
        DialogsManager.Show<SettingsWindow>();
    }

    internal static Ports OnDesktop(Ports ports)
    {
        // One object serves both ports; the remaining ports are carried over unchanged by the
        // copy.
        var desktop = new Desktop();
        return ports with { Desktop = desktop, Notifications = desktop };
    }

    sealed class Desktop : IDesktop, INotifications
    {
        public bool IsFullScreen { get; set; }
        public void Quit() { }

        /// <summary>
        /// Permission is reported as given, so that reminders are not held back, while the methods
        /// below send nothing.
        /// </summary>
        public bool IsAllowed => true;
        public void Show(int id, TimeSpan delay, string title, string message, bool isLoud) { }
        public void Cancel(int id) { }
        public void ClearShown() { }
    }
}
