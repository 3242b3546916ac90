using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Board;

/// <summary>Asks which messages the player wants while the window is minimised, and thanks for the answer.</summary>
public sealed class M3LocalPushWindow : LevelWindow
{
    const int Thanks = 200;

    static readonly string[] questions = ["ui_m3_push_lives", "ui_m3_push_resources", "ui_m3_push_events", "ui_m3_push_gifts"];

    readonly bool[] wishes = new bool[questions.Length];
    UISimpleButton complete = null!;
    Action? then;

    protected override void Build()
    {
        Frame(new(350, 64, 930, 656), "ui_m3_push_title");
        Page.Ink("ui_m3_push_when", Middle, 162, 19, 490, color: Kit.Heading, lines: 2);
        for (int i = 0; i < questions.Length; i++)
        {
            int wish = i, y = 226 + i * 60;
            Page.Ink(questions[i], 396, y, 22, 370, SKTextAlign.Left);
            Page.Switch(838, y, false, isOn =>
            {
                wishes[wish] = isOn;
                complete.AttachedButton.interactable = wishes.Contains(true);
            });
        }
        Page.Ink("ui_m3_push_thanks", 396, 477, 22, 330, SKTextAlign.Left, color: Kit.Heading, lines: 2);
        Page.Put("icon/coin", 770, 476, 0.9f);
        Page.Ink($"+{Thanks}", 840, 477, 32, 90).Weight = Weight.Black;
        complete = Page.Key(Middle + 125, 570, 230, "ui_ok", Complete);
        Page.Key(Middle - 125, 570, 230, "ui_m3_push_no", Decline, Tone.Grey);
        complete.AttachedButton.interactable = false;
    }

    /// <summary>The win goes on while the window goes.</summary>
    protected override void OnClosing()
    {
        var next = then;
        then = null;
        next?.Invoke();
    }

    public void Show(Action then)
    {
        this.then += then;
        Show();
    }

    /// <summary>Unlike the close button, a no is remembered.</summary>
    void Decline()
    {
        State.Player.GamePush.IsSettingsOn = true;
        Hide();
    }

    void Complete()
    {
        var push = State.Player.GamePush;
        if (push.IsSettingsOn) return;
        push.IsLifePushOn = wishes[0];
        push.IsResourcePushOn = wishes[1];
        push.IsEventPushOn = wishes[2];
        push.IsGiftPushOn = wishes[3];
        push.IsSettingsOn = true;
        DeviceSettings.AreRemindersMuted = false; // an earlier profile may have switched them off, and this one asks for them
        State.Player.Earn(Stock.Coins, Thanks);
        Hide();
    }
}
