/*
 * Offers the accounts as a column of keys and hands the chosen one to the callback given to Ask.
 * Ask stores both before Show, since OnOpening builds the page anew from them. A choice, a closing
 * and a new question all end in Answer, which lets a callback hear only once.
 */
using SparkVale.Engine;
using SparkVale.Game.Social;

namespace SparkVale.Game.Accounts;

/// <summary>The log-in: a button for each of the server's test accounts.</summary>
public sealed class AccountWindow : GameWindow
{
    const float HintBelowTop = 96, ListBelowTop = 138, ListAboveBottom = 40, RowHeight = 68, KeyWidth = 320;
    const int MostRowsInSight = 5;

    IReadOnlyList<TestAccounts.Account> accounts = [];
    Action<TestAccounts.Account?>? done;

    /// <param name="answer">Gets null when the window goes without a choice.</param>
    public void Ask(IReadOnlyList<TestAccounts.Account> offered, Action<TestAccounts.Account?> answer)
    {
        // A question that is still open gets null here, before its callback is overwritten.
        Answer(null);
        (accounts, done) = (offered, answer);
        Show();
    }

    protected override void OnOpening()
    {
        Page.Clear();
        Dusk.Over(Page, DialogsManager.IsAnyWindowOpen() ? Dusk.Full : 0);
        // Three accounts give a height of 138 + 3 * 68 + 40 = 382; from five on it stays 518.
        Frame(width: 520, ListBelowTop + Math.Min(accounts.Count, MostRowsInSight) * RowHeight + ListAboveBottom, "ui_account_title");
        Page.Ink("ui_account_hint", Middle, Box.Top + HintBelowTop, size: 20, Room, lines: 2);
        var list = Page.List(new(Middle - Room / 2, Box.Top + ListBelowTop, Middle + Room / 2, Box.Bottom - ListAboveBottom));
        foreach (var account in accounts)
            list.Add(new Node("account"), RowHeight).Key(Room / 2, RowHeight / 2 - 4, KeyWidth, Words.Plain(account.Name), () =>
            {
                // Answered before Hide, or OnClosing could report null first.
                Answer(account);
                Hide();
            }, Tone.Amber, isSmall: true);
    }

    protected override void OnClosing() => Answer(null);
    protected override void OnDestroyed() => Answer(null);

    void Answer(TestAccounts.Account? account)
    {
        // Cleared before the call, so that a callback may Ask again without losing the new
        // question.
        var answer = done;
        done = null;
        answer?.Invoke(account);
    }
}
