/*
 * Puts a key on the screen that opens a debug page of command rows above lines about the player
 * and the device. A row without parameters runs its action when pressed; one with parameters first
 * opens a second sheet of choices. Closing never tidies up the page: ToggleConsole destroys the
 * whole node and has CustomDebug create a fresh console, so each instance opens at most once and
 * its rows are built anew.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;

namespace SparkVale.Game.DevTools;

/// <summary>One button while it is closed. Open, it pauses the game and shows its rows, with what there is to know about the player.</summary>
public sealed class Console(CustomDebug debug, ConsoleCommands commands) : Component
{
    const int RowsInColumn = 9, LinesInColumn = 5, ChoicesInLine = 3;
    const float Margin = 44, FirstRow = 118, ColumnWidth = 228, Gap = 8, FirstLine = 546, LineStep = 23, DeleteWidth = 130;
    static readonly SKRect frame = new(26, 30, 1254, 700), choicesFrame = new(210, 60, 1070, 670), choicesArea = new(254, 122, 1012, 626);
    static readonly SKColor black = new(0x50, 0x48, 0x58);

    /// <summary>
    /// Set in Open and never cleared. The console that takes over starts with null, and so counts
    /// as closed.
    /// </summary>
    Node? page;

    public bool IsOpen => page != null;

    /// <summary>As of the last opening.</summary>
    public IReadOnlyList<ConsoleRow> Rows { get; private set; } = [];

    protected override void OnCreated()
    {
        Node.Along(0, 0.5f).ToolKey(52, 360, width: 96, "Console", ToggleConsole, Tone.Grey);
        ConsoleRows.ServerLevels(); // they have come by the time it is opened
    }

    public void ToggleConsole()
    {
        if (IsOpen) ReLoadConsole();
        else Open();
    }

    /// <summary>A new, closed console takes the place of this one.</summary>
    public void ReLoadConsole()
    {
        Node.DestroyNow();
        debug.CreateConsole();
    }

    void Open()
    {
        page = Node.Sheet(frame, "Debug console", ToggleConsole);
        // The pause belongs to the page, not to the console's node, so a closed console does not
        // hold the game.
        page.Add(new GamePause("console"));
        Rows = [.. ConsoleRows.IntroduceActions(commands, debug)];
        foreach (var (i, row) in ConsoleRow.Arrange(Rows))
        {
            // Slots fill downwards, then to the right. Slot 10 is in column 10 / 9 = 1 and row 10
            // % 9 = 1, so x is 26 + 44 + 1.5 * 228 = 412. The frame's inner width of 1140 has room
            // for five columns, or 45 slots.
            float x = frame.Left + Margin + (i / RowsInColumn + 0.5f) * ColumnWidth, y = FirstRow + i % RowsInColumn * ToolKit.KeyStep;
            var key = page.ToolKey(x, y, ColumnWidth - Gap, row.Name, () => Press(row), row.IsBlack ? Tone.Grey : Tone.Amber);
            key.AttachedButton.interactable = row.IsActive;
            // A black row that is inactive keeps the plain grey, so the dark tint marks those that
            // can be pressed.
            if (row is { IsBlack: true, IsActive: true }) key.Node.Get<Panel>()!.Tint = black;
        }
        // Half the inner width, 1228 / 2 - 44 = 570. The ten lines fill two columns of five; an
        // eleventh would start a third, beyond the right margin.
        float half = frame.Width / 2 - Margin;
        foreach (var (i, line) in Information().Index())
            page.Ink(Words.Plain(line), frame.Left + Margin + Gap + i / LinesInColumn * half, FirstLine + i % LinesInColumn * LineStep,
                size: 17, half - 2 * Gap, SKTextAlign.Left);
    }

    void Press(ConsoleRow row)
    {
        if (row.Parameters.Length > 0) ShowParameters(row);
        else
        {
            // The action runs while the page still stands, and the console is replaced after it;
            // Choose does it the other way round.
            Log.Guard(row.Action);
            ToggleConsole();
        }
    }

    void ShowParameters(ConsoleRow row)
    {
        Node? sheet = null;
        sheet = page!.Sheet(choicesFrame, row.Name, () => sheet!.Destroy());
        var list = sheet.List(choicesArea);
        sheet.ScrollBar(list, SKRect.Create(choicesArea.Right + Gap, choicesArea.Top, 12, choicesArea.Height));
        bool hasOthers = row.OtherParameters.Length > 0;
        // With other parameters each line pairs two choices by position, 628 and 130 wide. Zip
        // stops at the shorter array, so both need the same length for all to appear. Otherwise
        // three equal choices share a line.
        var lines = hasOthers ? row.Parameters.Zip(row.OtherParameters, (one, other) => new[] { one, other }) : row.Parameters.Chunk(ChoicesInLine);
        foreach (var choices in lines)
        {
            var line = list.Add(new Node("line"), ToolKit.KeyStep);
            float left = 0;
            foreach (var (i, choice) in choices.Index())
            {
                float width = !hasOthers ? choicesArea.Width / ChoicesInLine : i == 0 ? choicesArea.Width - DeleteWidth : DeleteWidth;
                line.ToolKey(left + width / 2, ToolKit.KeyStep / 2, width - Gap, choice.Name, () => Choose(choice), choice.Tone);
                left += width;
            }
        }
    }

    void Choose(ConsoleRow.Parameter choice)
    {
        // From here this console's node is gone and a new, closed one stands, so the action must
        // not count on the open page.
        ToggleConsole();
        Log.Guard(choice.Action);
    }

    public static string[] Information()
    {
        // The configuration may be null: then the URL is blank and the key has no stars. Otherwise
        // the key shows only its length.
        var server = ServerIO.Instance.Config;
        var trial = ABTestingData.Instance;
        var push = State.Player.GamePush;
        return
        [
            $"Game State ID: {State.Player.GameId}",
            $"Server URL: {server?.server}",
            $"Server Access Key: {new string('*', server?.accessKey.Length ?? 0)}",
            $"Social Platform: {SocialPlatformSelector.Instance.socialType}",
            $"AB Test Name: {trial.AbTestName}",
            $"AB Test ID: {trial.AbTestId}",
            $"Device Year Class: {DeviceAdapter.DeviceYearClass()}",
            $"Is Low Device?: {DeviceAdapter.IsLowDevice()}",
            $"Is On Local Push: {push.IsSettingsOn}, Is offed push controller: {LocalPushNotificationController.IsOffNotifications}",
            $"Pushes: Life_{push.IsLifePushOn}, Resource_{push.IsResourcePushOn}, Events_{push.IsEventPushOn}, Gifts_{push.IsGiftPushOn}",
        ];
    }
}
