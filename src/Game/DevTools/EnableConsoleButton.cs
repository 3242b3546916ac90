using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.DevTools;

/// <summary>
/// A row of ten buttons on the edge of the settings. Pressed in the order of the code and in time, they create the console. There is one
/// attempt for each opening of the window.
/// </summary>
public sealed class EnableConsoleButton(string code, CustomDebug debug) : Component, IFrame
{
    const int Digits = 10;
    const float Step = 44, KeyWidth = 64, KeySize = 0.62f;

    string input = "";
    bool isCounting;

    /// <summary>Seconds, counted from the first press.</summary>
    float timeLeft = 7;

    protected override void OnCreated()
    {
        foreach (int digit in Enumerable.Range(0, Digits))
            Node.Key((digit - (Digits - 1) / 2f) * Step, -4, KeyWidth, $"{digit}", () => ButtonSetting(digit), Tone.Grey, isSmall: true)
                .Node.Scale = new(KeySize);
    }

    /// <summary>A press of the button with this digit. The first one starts the countdown.</summary>
    public void ButtonSetting(int digit)
    {
        isCounting = true;
        CheateConsole(digit);
    }

    void CheateConsole(int digit)
    {
        if (timeLeft <= 0 || input.Length >= code.Length) return;
        input += digit;
        if (input != code) return;
        debug.CreateConsole();
        Log.Info("Сonsole enabled"); // with a Cyrillic С, as ever
    }

    public void OnFrame(float seconds)
    {
        if (isCounting) timeLeft -= seconds;
    }
}
