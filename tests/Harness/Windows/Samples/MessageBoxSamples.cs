using SparkVale.Game.Ui;

namespace SparkVale.Harness;

sealed class MessageBoxSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new(MessageBox.WindowName, "error", _ => MessageBox.Show(MessageBox.Error.ConnectionProblem, null)) { Variants = Messages },
        new(MessageBox.WindowName, "question", _ => MessageBox.Show("win_cancel_desire_title", "win_cancel_desire_description",
            "ui_no", "win_cancel_desire_button", null, null, showExitButton: true)),
    ];

    static IEnumerable<string> Messages(PlayedGame game)
    {
        foreach (var error in Enum.GetValues<MessageBox.Error>())
        {
            MessageBox.Show(error, null);
            yield return $"{error}";
        }
    }
}
