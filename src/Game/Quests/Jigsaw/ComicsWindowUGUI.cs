using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Quests;

/// <summary>Shows a puzzle's picture story. At the end of the current puzzle, the next one begins when this window has closed.</summary>
public sealed class ComicsWindowUGUI(GameQuestsManager story) : GameWindow, ILayout
{
    public const string WindowName = "ComicsWindow";

    const float ButtonX = 1232, ButtonY = 48, InviteDelay = 3;

    /// <summary>Seconds before a click on the page goes on: the second half of a double click must not skip the story.</summary>
    const float FirstLook = 1.5f;

    /// <summary>Seconds until the dialog that follows a chapter's picture story takes the HUD away itself.</summary>
    const float NextTalk = 0.6f;

    Node sheet = null!;
    Button anywhere = null!;
    double openedAt;
    Playing? invitation;

    /// <summary>Set by whoever opens the window.</summary>
    public Puzzle? Puzzle { get; set; }

    /// <summary>Called when the player closes it. It is forgotten at each closing.</summary>
    public Action? Read { get; set; }

    public UISimpleButton ComicsButton { get; private set; } = null!;

    public void OnEndClick()
    {
        Read?.Invoke();
        Hide();
    }

    public void OnLayout() => anywhere.Area = Scene.View;

    void OnPageClick()
    {
        if (Scene.Clock.Now >= openedAt + FirstLook) OnEndClick();
    }

    protected override void Build()
    {
        sheet = Page.Add(new Node("sheet"));
        anywhere = Page.Add(new Node("anywhere")).Add(new Button(default) { onClick = OnPageClick });
        Fsm.CloseKey = ComicsButton = Page.Along(1, 0).RoundKey(ButtonX, ButtonY, "next", OnEndClick, Tone.Green);
        ComicsButton.Node.Add(new Shortcut(Key.Enter));
    }

    protected override void OnOpening()
    {
        Hold(ITownHud.Away(WindowName));
        openedAt = Scene.Clock.Now;
        OnLayout();
        sheet.Clear();
        if (Puzzle == story.CurrentPuzzle) story.ReadComics();
        if (Puzzle != null && ComicsPageUGUI.Exists(Puzzle.CutsceneID)) _ = new ComicsPageUGUI(sheet, Puzzle.CutsceneID);
        invitation = Motions.Play("Button.Invite", [ComicsButton.Node], InviteDelay);
    }

    protected override void OnClosed()
    {
        Read = null;
        invitation?.Stop();
        sheet.Clear();
        if (Puzzle != story.CurrentPuzzle) return;
        story.CompleteRecipe();
        // Most chapters begin with a dialog: the HUD doesn't come in for the moment before it.
        if (story.CurrentQuest is { State: QuestState.WaitingDialog, StartDialog.Dialog.Count: > 0 })
            Tween.Delay(NextTalk, ITownHud.Away("next chapter").Dispose).RealTime.Start();
    }

    protected override void OnDestroyed() => invitation?.Stop();
}
