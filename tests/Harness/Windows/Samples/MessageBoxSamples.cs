/*
 * Shows the shared message box with errors, questions, a small size and decoration descriptions.
 * Most calls pass localization terms, not finished texts, together with null for callbacks that
 * are not needed. The variants call Show again with other content and yield a label that tells the
 * pictures apart.
 */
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
            "all_right", null, showExitButton: true, size: MessageBox.WindowSize.minSize)) { Variants = _ => Questions() },
        new(MessageBox.WindowName, "lost", _ => MessageBox.Show("attention_title", "save_lost", "okey", null)) { Variants = Decorations },
    ];

    /// <summary>What the town asks before something is given up.</summary>
    static IEnumerable<string> Questions()
    {
        // The same question may come with different answers, so the label holds both: "remove_way,
        // move" takes its text from ui_panel_remove_way and its button from ui_panel_move.
        foreach (var (question, yes) in ((string, string)[])[("remove_way", "remove"), ("remove_way", "move"),
            ("remove_asleep", "remove"), ("remove_wild", "remove"), ("remove_text", "remove"), ("stop_text", "stop")])
        {
            MessageBox.Show("attention_title", new($"ui_panel_{question}", 1000, 10), "ui_no", $"ui_panel_{yes}", null, null);
            yield return $"{question}, {yes}";
        }
    }

    static IEnumerable<string> Decorations(PlayedGame game)
    {
        // The kinds come from the shop's own preparation for this town, so the list follows what
        // the town's shop data gives.
        foreach (var kind in DecorationDescription.Prepare(game.Game.Town).Select(good => good.Kind))
        {
            MessageBox.Show(kind.NameTerm, kind.DescriptionTerm, "ui_ok", null, citizenIcon: false);
            yield return kind.Identifier;
        }
    }

    static IEnumerable<string> Messages(PlayedGame game)
    {
        // Goes through the enum itself, so a newly added error gets a variant without a change
        // here.
        foreach (var error in Enum.GetValues<MessageBox.Error>())
        {
            MessageBox.Show(error, null);
            yield return $"{error}";
        }
    }
}
