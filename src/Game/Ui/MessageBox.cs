using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;

namespace SparkVale.Game.Ui;

/// <summary>
/// Tells or asks the player something. One message is shown at a time and the others wait, as each has somebody who waits for its answer.
/// </summary>
public sealed class MessageBox : GameWindow, IFrame
{
    public enum Error : byte { Unkown, ConnectionProblem, ServerError, AnotherDeviceConnected, UpdateRequired }

    /// <summary>The height of the frame.</summary>
    public enum WindowSize { minSize = 345, defaultSize = 370 }

    public const string WindowName = "MessageBoxWindow";

    const string Citizen = "girlAssistant_portrait_warm";

    /// <summary>Seconds until whoever asked gets the answer: the box is gone by then.</summary>
    const float Pause = 0.75f;

    const float Width = 620, PortraitWidth = 152, KeyWidth = 230, KeyStep = 250;

    /// <param name="Buttons">None, one, or two; the last one is the one that goes on.</param>
    /// <param name="Close">Called by the exit key.</param>
    /// <param name="IsDue">Null for one that stays until it is answered.</param>
    /// <param name="HasCitizen">Only messages with one button choose this and the size. The others keep what the one before them had.</param>
    /// <param name="Costs">The last button takes something from the player.</param>
    sealed record Message(Words Title, Words Text, (Words Word, Action? Call)[] Buttons, bool HasExit, Action? Close, bool HasFade,
        bool? HasCitizen = null, WindowSize? Size = null, Tone LastTone = Tone.Green, Func<bool>? IsDue = null, bool Costs = false);

    /// <summary>The first one is on the screen, until it has its answer.</summary>
    sealed class Messages : Queue<Message>
    {
        public bool IsAnswered;
        public Message? Unanswered => Count > 0 && !IsAnswered ? Peek() : null;
        public static Messages Current => Context.Current.Get(static () => new Messages());
    }

    bool hasCitizen = true;
    WindowSize size = WindowSize.defaultSize;

    public static bool Visible => DialogsManager.IsWindowActive(WindowName);

    public static void Show(Error error, Action? onClose)
    {
        var (title, text) = error switch
        {
            Error.ConnectionProblem => ("error_title", "error_no_internet"),
            Error.AnotherDeviceConnected => ("error_title", "error_another_device"),
            Error.UpdateRequired => ("attention_title", "error_update_required"),
            _ => ("error_title", "error_internal"),
        };
        Show(title, text, "okey", error == Error.UpdateRequired ? onClose + (() => Links.Open(State.AppURL)) : onClose);
    }

    public static void Show(Words title, Words description, Words button, Action? callback, bool showExitButton = false,
        Action? closeCallback = null, bool showFade = true, bool citizenIcon = true, WindowSize size = WindowSize.defaultSize,
        Tone tone = Tone.Green) =>
        Show(new Message(title, description, [(button, callback)], showExitButton, closeCallback, showFade, citizenIcon, size, tone));

    /// <param name="rightTone">Rose where the right button destroys something.</param>
    /// <param name="isDue">When this is no longer so, the question goes by itself, as if it had been given up.</param>
    /// <param name="costs">The right button takes what the text has named.</param>
    public static void Show(Words title, Words description, Words leftButton, Words rightButton, Action? leftCallback, Action? rightCallback,
        bool showExitButton = false, Action? closeCallback = null, bool showFade = true, Tone rightTone = Tone.Green, Func<bool>? isDue = null,
        bool costs = false) =>
        Show(new Message(title, description, [(leftButton, leftCallback), (rightButton, rightCallback)], showExitButton, closeCallback, showFade,
            LastTone: rightTone, IsDue: isDue, Costs: costs));

    /// <summary>Texts as they stand, without buttons. Without the exit button only <see cref="Close"/> takes it away.</summary>
    public static void Show(string message, string title, bool showExitButton, Action? closeCallback = null, bool showFade = true) =>
        Show(new Message(Words.Plain(title), Words.Plain(message), [], showExitButton, closeCallback, showFade));

    /// <summary>Takes the message away as if it had been given up.</summary>
    public static void Close()
    {
        if (Visible) DialogsManager.Get<MessageBox>().Hide();
    }

    static void Show(Message message)
    {
        Messages.Current.Enqueue(message);
        if (Messages.Current.Count == 1) ShowFirst();
    }

    static void ShowFirst()
    {
        Messages.Current.IsAnswered = false;
        DialogsManager.Show<MessageBox>();
    }

    protected override void OnOpening()
    {
        Page.Clear();
        if (Messages.Current.Unanswered is not { } message)
        {
            Hide();
            return;
        }
        (hasCitizen, size) = (message.HasCitizen ?? hasCitizen, message.Size ?? size);
        // The scene is dark already; other windows are not.
        Dusk.Over(Page, message.HasFade && DialogsManager.IsAnyWindowOpen() ? Dusk.Full : 0);
        Frame(Width, (int)size, message.Title, message.HasExit);
        var text = new SKRect(Box.Left + 60, Box.Top + 68, Box.Right - 60, Box.Bottom - 140);
        if (hasCitizen)
        {
            Page.Portrait(SKRect.Create(text.Left - 14, text.Top, PortraitWidth, text.Height), Citizen);
            text.Left += PortraitWidth + 8;
        }
        Page.Ink(message.Text, text.MidX, text.MidY, size: 24, text.Width, lines: 5);
        for (int i = 0; i < message.Buttons.Length; i++)
        {
            var (word, call) = message.Buttons[i];
            float x = Middle + (i - (message.Buttons.Length - 1) / 2f) * KeyStep;
            var key = Page.Key(x, KeyLine, KeyWidth, word, () => Answer(null, call),
                i == message.Buttons.Length - 1 ? message.LastTone : Tone.Grey, costs: message.Costs);
            if (i == 0 && !message.HasExit) Fsm.CloseKey = key;
        }
    }

    public void OnFrame(float seconds)
    {
        if (Messages.Current.Unanswered is { IsDue: { } isDue } && !isDue()) Hide();
    }

    /// <summary>Closing it by anything but its buttons gives the mildest answer.</summary>
    protected override void OnClosing()
    {
        if (Messages.Current.Unanswered is not { } message) return;
        if (message.HasExit) Answer(message.Close, null);
        else Answer(null, message.Buttons.FirstOrDefault().Call);
    }

    /// <summary>Only the first answer counts. Until whoever asked has it, the player can change nothing that it is about.</summary>
    void Answer(Action? atOnce, Action? later)
    {
        var messages = Messages.Current;
        if (messages.IsAnswered) return;
        messages.IsAnswered = true;
        Hide();
        var hands = later == null ? null : WindowsLocker.Lock("answer");
        Tween.Delay(Pause, () =>
        {
            hands?.Dispose();
            messages.Dequeue();
            if (messages.Count > 0) ShowFirst();
            later?.Invoke();
        }).RealTime.Start();
        atOnce?.Invoke();
    }

    /// <summary>A message outlives its window, as when the game goes from the town to the board: somebody still waits for its answer.</summary>
    protected override void OnDestroyed()
    {
        if (Messages.Current.Unanswered != null) Tween.Delay(0, ShowFirst).RealTime.Start();
    }
}
