using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Quests;

/// <summary>One line of a dialog on its panel, under the speaker's name. The letters come one after the other.</summary>
public sealed class DialogBox : Component, IFrame
{
    const float LettersPerSecond = 60, RiseTime = 0.2f;

    /// <summary>Seconds for which a click on a whole line does not count: who has seen it being written means to have all of it, and a
    /// double click is one.</summary>
    const float Written = 0.4f, Shown = 0.2f;

    /// <summary>On the canvas, for a speaker on the left.</summary>
    const float MiddleX = 647, MiddleY = 606;

    /// <summary>From the middle of the panel.</summary>
    const float TextX = 18, TextY = 8, NameEdge = -278, MoreX = 355, MoreY = 58;

    const float Width = 770, Height = 172, Gap = 26, TextWidth = 610, NameSize = 25, NameHeight = 42, NameMargin = 32;

    /// <summary>The quest in which the town finds out what the warlock is called.</summary>
    const string NameFound = "loc04q03";

    static readonly SKColor nameEdge = new(0x0F, 0x4A, 0x52);

    readonly DialogSide side;
    readonly Node moved, more;
    readonly Label label;
    readonly string text;
    Node? plates;
    float written, risen, settling = Written;
    int floor;

    /// <param name="text">In the player's language.</param>
    public DialogBox(Node stack, DialogSide side, CitizenName speaker, string text)
    {
        (this.side, this.text) = (side, text);
        int way = side.Way();
        // The motion's node is mirrored for the right side, and the page within it turned back.
        var root = stack.Add(new Node("line", side.X(MiddleX), MiddleY) { Scale = new(way, 1) });
        moved = root.Add(new Node("moved"));
        var page = moved.Add(new Node("page") { Scale = new(way, 1) });
        page.Fill("ui/panel", -Width / 2, -Height / 2, Width, Height);
        if (Enum.IsDefined(speaker) && speaker != CitizenName.None) AddName(page, Terms.Text(NameOf(speaker)));
        label = page.Ink(Words.Plain(""), way * TextX - TextWidth / 2, TextY, size: 26, TextWidth, SKTextAlign.Left, lines: 3);
        more = page.Put("ui/more", side == DialogSide.Left ? MoreX : -MoreX, MoreY).Node;
        Test();
        root.Add(this);
        Motions.Play($"DialogBox.{side}CharAppear", [moved]);
        Motions.Play("DialogBox.More", [more]);
    }

    public string Text => label.Layout.Shown;

    /// <summary>All letters are there.</summary>
    public bool IsWhole => written >= Text.Length;

    /// <summary>It has been whole for a moment, so a click means the next line.</summary>
    public bool IsSettled => IsWhole && settling <= 0;

    /// <summary>Sets the label from the line's text and formats it. A developer calls it again after a change to the label.</summary>
    public void Test()
    {
        plates?.Destroy();
        plates = label.Highlight(text, "icon/star-40");
        Write(written);
    }

    public void ShowAll()
    {
        settling = Shown;
        Write(Text.Length);
    }

    /// <summary>The player has clicked on.</summary>
    public void EndTurn() => more.IsActive = false;

    /// <summary>Makes room below for the next line.</summary>
    public void Rise() => floor++;

    public void Hide() => Motions.Play($"DialogBox.{side}CharDisappear", [moved]).OnEnd(Node.Destroy);

    public void OnFrame(float seconds)
    {
        if (!IsWhole) Write(written + seconds * LettersPerSecond);
        else settling -= seconds;
        risen = Math.Min(floor, risen + seconds / RiseTime);
        Node.Position = Node.Position with { Y = MiddleY - risen * (Height + Gap) };
    }

    void Write(float letters)
    {
        written = letters;
        label.Layout.WriteUpTo((int)letters);
        more.IsActive = IsWhole;
        plates?.Alpha = Math.Min(1, letters / Text.Length);
    }

    static string NameOf(CitizenName who) =>
        who == CitizenName.Warlock && GameQuestsSingleton.Instance.QuestsManager.GetQuestCompleteTotalCount(NameFound) == 0 ? "Warlock_unnamed" : $"{who}";

    void AddName(Node page, string name)
    {
        float half = Lettering.Width(name, NameSize, Weight.Black) / 2 + NameMargin, x = side.Way() * (NameEdge + half);
        page.Fill("ui/name", x - half, -(Height + NameHeight) / 2, 2 * half, NameHeight);
        page.Edged(Words.Plain(name), x, -Height / 2, NameSize, 2 * half, nameEdge);
    }
}
