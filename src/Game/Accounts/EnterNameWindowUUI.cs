/*
 * Keeps the field to an allowed name while the player types, and stores it when they confirm.
 * Build makes the controls and OnOpening resets them. Typed text goes through OnNameInput, which
 * cleans it and sets the alert, the confirm key and the clock that OnFrame runs. SetPlayerName
 * hides the window, and so does ConnectSocial once it has succeeded.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Tutorials;

namespace SparkVale.Game.Accounts;

/// <summary>Asks for the player's name. They may take that of an account instead.</summary>
public sealed class EnterNameWindowUUI : GameWindow, IFrame
{
    public const int MaxLenghtOfNickname = 12;

    /// <summary>Seconds after which a field that was emptied is spoken of.</summary>
    const float AlertTime = 5;

    const float FieldBelowTop = 112, AlertBelowTop = 164, KeyBelowTop = 226, SocialBelowTop = 312;

    UISimpleButton confirm = null!;
    UISimpleButton? connect;
    string? alert;
    float? emptyFor;

    public TextField InputField { get; private set; } = null!;

    protected override void Build()
    {
        Frame(width: 520, height: SocialService.IsOffered ? 384 : 312, "ui_name_title", closes: false);
        InputField = Page.Field(Middle, Box.Top + FieldBelowTop, width: 360, "", TypedText.RoomInField);
        InputField.Changed = OnNameInput;
        Page.Ink(new(() => alert == null ? "" : Terms.Text(alert)), Middle, Box.Top + AlertBelowTop, size: 18, Room, color: Kit.DarkRose);
        confirm = Page.Key(Middle, Box.Top + KeyBelowTop, width: 280, "ui_name_confirm", SetPlayerName);
        if (SocialService.IsOffered)
            connect = Page.Key(Middle, Box.Top + SocialBelowTop, width: 280, SocialService.ConnectWords, ConnectSocial, Tone.Amber, isSmall: true);
    }

    protected override void OnOpening()
    {
        InputField.Text = "";
        alert = null;
        emptyFor = null;
        confirm.AttachedButton.interactable = false;
        connect?.AttachedButton.interactable = !SocialService.CurrentSocial.IsLoggedIn;
    }

    protected override void OnOpened() => InputField.IsActive = true;

    public void OnFrame(float seconds)
    {
        if (!InputField.IsActive) OnNameSubmit();
        // While emptyFor is null the sum stays null and the comparison false, so a window opened
        // with nothing typed yet raises no alert.
        if ((emptyFor += seconds) > AlertTime) alert = "enter_name_alert";
    }

    /// <summary>The player has left the field.</summary>
    void OnNameSubmit()
    {
        // Called in each frame while the field is inactive; the comparison lets only untrimmed
        // text through.
        if (InputField.Text.Trim() is var name && name != InputField.Text) OnNameInput(name);
    }

    void OnNameInput(string typed)
    {
        string name = TypedText.Allowed(typed, MaxLenghtOfNickname);
        alert = name.Length == MaxLenghtOfNickname ? "enter_name_max_length_name_alert" : null;
        while (name.Contains("  ", StringComparison.Ordinal)) name = name.Replace("  ", " ");
        InputField.Keep(name);
        // A space at the end is kept while typing, so that a second word can follow; a name of
        // spaces alone counts as empty.
        confirm.AttachedButton.interactable = name.Trim() != "";
        emptyFor = name.Trim() == "" ? 0 : null;
    }

    void SetPlayerName()
    {
        if (InputField.Text.Trim() is not { Length: > 0 } name) return;
        // Stored before the signal, so that whoever hears it finds the name.
        State.Player.EnteredName = State.Player.Name = name;
        Tutorial.Trigger(Tutorial.Signal.NameEntered);
        Hide();
    }

    void ConnectSocial() => SocialService.CurrentSocial.Connect(isConnected =>
    {
        // The answer may come when the window is gone; without a connection it stays open for a
        // typed name.
        if (isConnected && IsAlive) Hide();
    });
}
