/*
 * Checks the queue of message boxes: messages wait for each other, and each asker gets one answer
 * even if the window is closed or destroyed. Callbacks made by Answer write their text into one
 * list, which therefore shows who was answered, in which order and how often. Press clicks at
 * fixed points of the screen once a box is visible.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Tests.Ui;

public sealed class MessageBoxTests : PlayedScene
{
    /// <summary>
    /// Screen points of the keys: the only one, the right one of two, and the exit key. They depend
    /// on the box's layout and must move with it.
    /// </summary>
    static readonly Vector2 oneKey = new(640, 460), rightKey = new(765, 460), exitKey = new(940, 187);

    readonly List<string> answers = [];

    public MessageBoxTests() => Start();

    Action Answer(string text) => () => answers.Add(text);

    /// <summary>
    /// Waits for the box and gives it half a second, then clicks twice: the second click must
    /// neither answer again nor fall through to the next message.
    /// </summary>
    void Press(Vector2 at)
    {
        WaitUntil(() => MessageBox.Visible);
        Pass(0.5f);
        Scene.Input.Click(at);
        Scene.Input.Click(at);
    }

    [Fact]
    public void Messages_come_one_after_the_other_and_each_is_answered_once()
    {
        // With the clock's scale at zero, a box that waited for scaled time would never open or
        // answer.
        Scene.Clock.Scale = 0; // the game stands still meanwhile
        MessageBox.Show(MessageBox.Error.ConnectionProblem, Answer("again"));
        MessageBox.Show("ui_play", "ui_buy", "ui_ok", "ui_take", Answer("keep"), Answer("no"), showExitButton: true, Answer("left"));
        // The same question a second time, to show that equal messages are not merged: one is
        // answered "no", the other "left".
        MessageBox.Show("ui_play", "ui_buy", "ui_ok", "ui_take", Answer("keep"), Answer("no"), showExitButton: true, Answer("left"));
        Press(oneKey);
        // A click does not answer at once; the callback comes some frames later.
        Assert.Empty(answers);
        WaitUntil(() => answers.Count == 1);
        Press(rightKey);
        WaitUntil(() => answers.Count == 2);
        Press(exitKey);
        Pass(2);
        Assert.Equal(["again", "no", "left"], answers);
        Assert.False(MessageBox.Visible);
        Assert.Empty(TouchLocker.Reasons);
    }

    [Fact]
    public void Whoever_waits_is_answered_whatever_becomes_of_the_window()
    {
        MessageBox.Show(MessageBox.Error.ServerError, Answer("first"));
        Pass(0.2f);
        // The box is destroyed before anyone could answer, yet Press finds it visible again. The
        // second destruction falls between click and callback, and "first" must still arrive
        // exactly once.
        DialogsManager.DestroyAllWindows(); // as between town and board
        Press(oneKey);
        DialogsManager.DestroyAllWindows();
        Pass(1);
        Assert.Equal(["first"], answers);

        MessageBox.Show(MessageBox.Error.ServerError, Answer("second"));
        MessageBox.Show("ui_play", "ui_buy", "ui_ok", "ui_take", Answer("third"), Answer("never"));
        Pass(0.2f);
        // Closing from code counts as the first answer: the question gives "third", not "never".
        // It also lets the next message in the queue come up.
        MessageBox.Close();
        WaitUntil(() => answers.Count == 2);
        MessageBox.Close();
        Pass(1);
        Assert.Equal(["first", "second", "third"], answers);
        Assert.Empty(TouchLocker.Reasons);
    }

    [Fact]
    public void A_question_keeps_the_height_and_the_portrait_of_the_message_before_it_until_the_box_is_made_anew()
    {
        MessageBox.Show("ui_play", "ui_buy", "ui_ok", null, citizenIcon: false, size: MessageBox.WindowSize.minSize);
        var small = Look();
        Assert.Equal((345, false), small);
        // This call names neither size nor icon, so the box keeps 345 and no portrait. After its
        // destruction the same call gets a new box with 370 and the portrait.
        MessageBox.Show("ui_play", "ui_buy", "ui_ok", "ui_take", null, null);
        Assert.Equal(small, Look());
        DialogsManager.DestroyAllWindows();
        MessageBox.Show("ui_play", "ui_buy", "ui_ok", "ui_take", null, null);
        Assert.Equal((370, true), Look());

        (float, bool) Look()
        {
            // Measures while the box is open, then closes it and waits, so that the next Show does
            // not queue behind it.
            WaitUntil(() => MessageBox.Visible);
            var box = DialogsManager.Get<MessageBox>();
            var look = (box.Box.Height, box.Page.Find("portrait") != null);
            MessageBox.Close();
            Pass(2);
            return look;
        }
    }

    [Fact]
    public void Plain_text_has_the_exit_button_alone()
    {
        MessageBox.Show("No term, this.", "Nor this", showExitButton: true, Answer("left"));
        // A count of one is the proof that no other key is there to click.
        WaitUntil(() => Clickables().Count == 1);
        Press(exitKey);
        Assert.Equal(["left"], answers);
    }
}
