/*
 * Shows two cards built from the sides array, which ShowWindow fills before Show because OnOpening
 * reads it. The page is cleared and rebuilt at each opening, so the levels are those of the latest
 * call. A key hides the window and then runs the action of its side, which may open another
 * window.
 */
using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Accounts;

/// <summary>The profile on this device beside that of the account. The player has to choose one: it has no close button, nor one for Enter.</summary>
public sealed class ReplaceProfileWindow : GameWindow
{
    const float TextLine = 208, CardTop = 256, CardHeight = 190, CardWidth = 280, CardsApart = 304;

    /// <param name="Choose">Called when the window begins to close.</param>
    sealed record Side(int Level, string Place, string Sign, string KeyTerm, Action Choose);

    /// <summary>
    /// This device's profile stands first, the account's second; the text in OnOpening counts on
    /// that order.
    /// </summary>
    Side[] sides = [];

    public static void ShowWindow(int currentProgress, int socialProgress, Action leaveCurrent, Action loadNew)
    {
        var window = DialogsManager.Get<ReplaceProfileWindow>();
        window.sides =
        [
            new(currentProgress, "ui_replace_here", "icon/map", "ui_replace_keep", leaveCurrent),
            new(socialProgress, "ui_replace_there", "icon/mail", "ui_replace_load", loadNew),
        ];
        window.Show();
    }

    protected override void OnOpening()
    {
        Hold(TownHolds.Hud.Take("choice of profile"));
        Page.Clear();
        Frame(width: 700, height: 480, "ui_replace_title", closes: false);
        Page.Ink(new("ui_replace_text", sides[0].Level, sides[1].Level), Middle, TextLine, size: 22, Room, lines: 2);
        foreach (var (i, side) in sides.Index())
        {
            // The centres lie at Middle - 152 and Middle + 152, which leaves 24 between cards 280
            // wide.
            float x = Middle + (i - 0.5f) * CardsApart;
            var card = Page.Add(new Node("card", x, CardTop));
            card.Fill("ui/card", -CardWidth / 2, 0, CardWidth, CardHeight);
            card.Ink(side.Place, 0, 32, size: 20, CardWidth - 40, color: Kit.Heading);
            card.Put(side.Sign, 0, 92);
            card.Ink(new("level_x", side.Level), 0, 152, size: 30, CardWidth - 40).Weight = Weight.Black;
            Page.Key(x, KeyLine - 4, CardWidth, side.KeyTerm, () =>
            {
                // Hidden first, as the action may show the confirmation, whose closing shows this
                // window again.
                Hide();
                side.Choose();
            }, Tone.Amber);
        }
    }
}
