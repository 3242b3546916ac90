/*
 * Registers the settings window and the language window with DialogsManager, each under its name.
 */
using SparkVale.Engine;

namespace SparkVale.Game.Settings;

public sealed class SettingsFeature : IFeature
{
    public void Install(Main game)
    {
        DialogsManager.Register<SettingsWindow>("SettingsWindow");
        DialogsManager.Register<LanguageWindow>("LanguageWindow");
    }
}
