using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Ui;

/// <summary>
/// Tells or asks the player something. One message is shown at a time and the others wait, as each has somebody who waits for its answer.
/// </summary>
public sealed class MessageBox : Component
{
    public enum Error : byte { Unkown, ConnectionProblem, ServerError, AnotherDeviceConnected, UpdateRequired }

    /// <summary>The height of the frame.</summary>
    public enum WindowSize { minSize = 345, defaultSize = 370 }

    const string WindowName = "MessageBoxWindow", Citizen = "Characters/GirlAssistant";

    /// <summary>Seconds until whoever asked gets the answer: the box is gone by then.</summary>
    const float Pause = 0.75f;

    const float Width = 620, X = 640, Y = 360;

    /// <param name="Buttons">None, one, or two; the last one is the one that goes on.</param>
    /// <param name="Close">Called by the exit key.</param>
    sealed record Message(Words Title, Words Text, (Words Word, Action? Call)[] Buttons, bool HasExit, Action? Close, bool HasFade,
        bool HasCitizen = true, WindowSize Size = WindowSize.defaultSize);

    /// <summary>The first one is on the screen, until it has its answer.</summary>
    sealed class Messages : Queue<Message>
    {
        public bool IsAnswered;
        public static Messages Current => Context.Current.Get(static () => new Messages());
    }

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
        Show(title, text, "okey", onClose);
    }

    public static void Show(Words title, Words description, Words button, Action? callback, bool showExitButton = false,
        Action? closeCallback = null, bool showFade = true, bool citizenIcon = true, WindowSize size = WindowSize.defaultSize) =>
        Show(new Message(title, description, [(button, callback)], showExitButton, closeCallback, showFade, citizenIcon, size));

    public static void Show(Words title, Words description, Words leftButton, Words rightButton, Action? leftCallback, Action? rightCallback,
        bool showExitButton = false, Action? closeCallback = null, bool showFade = true) =>
        Show(new Message(title, description, [(leftButton, leftCallback), (rightButton, rightCallback)], showExitButton, closeCallback, showFade));

    /// <summary>Takes the message away as if it had been given up.</summary>
    public static void Close()
    {
        if (Visible) DialogsManager.GetWindowFSMUI(WindowName).Hide();
    }

    static void Show(Message message)
    {
        Messages.Current.Enqueue(message);
        if (Messages.Current.Count == 1) ShowFirst();
    }

    static void ShowFirst()
    {
        DialogsManager.Register(WindowName, Build);
        var messages = Messages.Current;
        messages.IsAnswered = false;
        DialogsManager.GetWindowReference<MessageBox>(WindowName)!.Lay(messages.Peek());
        DialogsManager.GetWindowFSMUI(WindowName).Show();
    }

    static Node Build()
    {
        var window = Frames.Bare(WindowName, X, Y);
        window.Node.Add(new MessageBox());
        return window.Node;
    }

    void Lay(Message message)
    {
        var window = Node.Get<WindowAnimationController>()!;
        var page = window.Page;
        page.Clear();

        // The scene is dark already; other windows are not.
        Dusk.Over(page, message.HasFade && DialogsManager.IsAnyWindowActive() ? Dusk.Full : 0);
        var box = SKRect.Create(X - Width / 2, Y - (int)message.Size / 2f, Width, (int)message.Size);
        window.Frame(box, message.Title, message.HasExit);
        var text = new SKRect(box.Left + 60, box.Top + 68, box.Right - 60, box.Bottom - 140);
        if (message.HasCitizen)
        {
            page.Portrait(SKRect.Create(text.Left - 14, text.Top, 152, text.Height), Citizen);
            text.Left += 160;
        }
        page.Ink(message.Text, text.MidX, text.MidY, 24, text.Width, lines: 5);
        for (int i = 0; i < message.Buttons.Length; i++)
        {
            var (word, call) = message.Buttons[i];
            bool isLast = i == message.Buttons.Length - 1;
            var key = page.Key(X + (i - (message.Buttons.Length - 1) / 2f) * 250, box.Bottom - 86, 230, word, () => Answer(null, call), isLast ? Tone.Green : Tone.Grey);
            if (message is { HasExit: false, Buttons.Length: 1 }) window.CloseKey = key;
        }

        // Whoever closes it in another way gives the mildest answer.
        window.OnStartHideWindow = () =>
        {
            if (message.HasExit) Answer(message.Close, null);
            else Answer(null, message.Buttons.FirstOrDefault().Call);
        };
    }

    /// <summary>Only the first answer counts.</summary>
    void Answer(Action? atOnce, Action? later)
    {
        var messages = Messages.Current;
        if (messages.IsAnswered) return;
        messages.IsAnswered = true;
        Node.Get<WindowAnimationController>()!.Hide();
        Tween.Delay(Pause, () =>
        {
            messages.Dequeue();
            if (messages.Count > 0) ShowFirst();
            later?.Invoke();
        }).RealTime.Start();
        atOnce?.Invoke();
    }

    /// <summary>A message outlives its window, as when the game goes from the town to the board: somebody still waits for its answer.</summary>
    protected override void OnDestroyed()
    {
        if (Messages.Current is { Count: > 0, IsAnswered: false }) Tween.Delay(0, ShowFirst).RealTime.Start();
    }
}
