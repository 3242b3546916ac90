using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.Game.Mail;

/// <summary>Lists the gifts that wait. Its one button takes all that the player has room for.</summary>
/// <param name="town">Over it the gifts fly to their counters.</param>
public sealed class MailsWindow(Node town) : GameWindow
{
    const float Width = 640, ListBelowTop = 78, ListAboveBottom = 142, RowHeight = 72, IconX = 44, TextX = 86, AmountRoom = 130;
    const int MostRowsInSight = 5;

    /// <summary>One for each mail that was there when the window opened.</summary>
    readonly List<Node> icons = [];

    static GameMails Letterbox => State.Player.GameMails;

    protected override void OnOpening()
    {
        var mails = Letterbox.Mails;
        if (mails.Count == 0) Log.Error("Mails count can't be 0"); // no fault: the window can be opened by its name, and is empty then
        Page.Clear();
        icons.Clear();
        Frame(Width, ListBelowTop + Math.Clamp(mails.Count, 1, MostRowsInSight) * RowHeight + ListAboveBottom, "ui_mail_title");
        var area = new SKRect(Middle - Room / 2, Box.Top + ListBelowTop, Middle + Room / 2, Box.Bottom - ListAboveBottom);
        var list = Page.List(area);
        if (mails.Count > MostRowsInSight) Page.ScrollBar(list, SKRect.Create(area.Right + 2, area.Top, 14, area.Height));
        foreach (var mail in mails) Lay(list.Add(new Node("mail"), RowHeight), mail);
        Page.Key(Middle, KeyLine, width: 260, "ui_take", OnClickOkButton);
    }

    void Lay(Node row, GameMails.Mail mail)
    {
        const float y = RowHeight / 2 - 3;
        var terms = Context.Current.Get<Terms>();
        row.Fill("ui/row", 0, 0, Room, RowHeight - 6);
        icons.Add(row.Put(Award.IconOf(mail.Gift.Reward), IconX, y, size: 0.8f).Node);
        // The term comes from the profile, and that may come from elsewhere.
        row.Ink(terms.Find(mail.MessageLocalizationId ?? "") != null ? mail.MessageLocalizationId! : "ui_mail_title",
            TextX, y, size: 22, Room - TextX - AmountRoom - 30, SKTextAlign.Left);
        string amount = mail.Gift.Reward == StoreReward.heart_infinite
            ? RewardParams.Duration(mail.BonusCount) : Terms.Number(mail.BonusCount);
        row.Ink(Words.Plain(amount), Room - 24, y, size: 28, AmountRoom, SKTextAlign.Right).Weight = Weight.Black;
    }

    /// <summary>Takes also what has come meanwhile: that flies from the button. Lives wait in the box while none is missing.</summary>
    void OnClickOkButton()
    {
        int row = 0, missing = State.Player.EnergyState.ToMaxEnergyLeft;
        List<Vector2> from = [];
        var gifts = Letterbox.Take(mail =>
        {
            var place = row < icons.Count ? icons[row].WorldPosition : new(Middle, KeyLine);
            row++;
            if (mail.Gift.Reward == StoreReward.heart && missing <= 0) return false;
            missing -= mail.Gift.Reward switch { StoreReward.heart => mail.BonusCount, StoreReward.heart_infinite => missing, _ => 0 };
            from.Add(place with { Y = Math.Clamp(place.Y, Box.Top, Box.Bottom) });
            return true;
        });
        Payout.Give(town, gifts.Select(Award.Of)).Fly(line => from[line]);
        if (Letterbox.IsHaveMails) AlertMessage.CreateAlert(Terms.Text("alert_mail_lives"), clearOldAlerts: true);
        if (gifts.Length > 0 || !Letterbox.IsHaveMails) Hide();
    }
}
