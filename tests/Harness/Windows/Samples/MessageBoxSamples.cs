using SparkVale.Game.Ui;
using SparkVale.TownMap.Shop;

namespace SparkVale.Harness;

sealed class MessageBoxSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new(MessageBox.WindowName, "error", _ => MessageBox.Show(MessageBox.Error.ConnectionProblem, null)) { Variants = Messages },
        new(MessageBox.WindowName, "question", _ => MessageBox.Show("win_cancel_desire_title", "win_cancel_desire_description",
            "ui_no", "win_cancel_desire_button", null, null, showExitButton: true)),
        // Its variants are questions, which keep its height.
        new(MessageBox.WindowName, "small", _ => MessageBox.Show("attention_title", "location_desire_todo_list_not_completed_text",
            "all_right", null, showExitButton: true, size: MessageBox.WindowSize.minSize)) { Variants = _ => Removals() },
        new(MessageBox.WindowName, "lost", _ => MessageBox.Show("attention_title", "save_lost", "okey", null)) { Variants = Decorations },
    ];

    static IEnumerable<string> Removals()
    {
        foreach (string question in (string[])["way", "road", "asleep", "wild", "text"])
        {
            MessageBox.Show("attention_title", new($"ui_panel_remove_{question}", 1000, 10), "ui_no", "ui_panel_remove", null, null);
            yield return question;
        }
    }

    static IEnumerable<string> Decorations(PlayedGame game)
    {
        foreach (var kind in DecorationDescription.Prepare(game.Game.Town).Select(good => good.Kind))
        {
            MessageBox.Show(kind.NameTerm, kind.DescriptionTerm, "ui_ok", null, citizenIcon: false);
            yield return kind.Identifier;
        }
    }

    static IEnumerable<string> Messages(PlayedGame game)
    {
        foreach (var error in Enum.GetValues<MessageBox.Error>())
        {
            MessageBox.Show(error, null);
            yield return $"{error}";
        }
    }
}
