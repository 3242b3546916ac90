using SparkVale.Engine;
using SparkVale.Game.Settings;
using SparkVale.Game.Ui;

namespace SparkVale.Harness;

sealed class SettingsSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new("SettingsWindow", "desktop", _ => DialogsManager.Show<SettingsWindow>())
        {
            Prepare = game => game.OwnPorts = ports => ports with { Desktop = new Desktop() },
        },
    ];

    internal sealed class Desktop : IDesktop
    {
        public bool IsFullScreen { get; set; }
        public void Quit() { }
    }
}
