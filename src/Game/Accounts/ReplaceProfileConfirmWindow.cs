using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Accounts;

/// <summary>The profile on this device, or one that has come further in the account, is given up only for a typed word.</summary>
public sealed class ReplaceProfileConfirmWindow : GameWindow
{
    const string ConfirmTargetText = "confirm";
    const int MaxLenghtOfConfirmText = 24;
    const float TextLine = 280, FieldLine = 366;

    UISimpleButton load = null!;
    TextField input = null!;
    Action? onLoad, onClose;
    int? forgotten;

    bool IsConfirmed => input.Text.Equals(ConfirmTargetText, StringComparison.OrdinalIgnoreCase);

    /// <param name="forgottenLevel">That of the account's profile, if this is the one that is given up.</param>
    public static void ShowWindow(Action onLoadClick, Action onCloseClick, int? forgottenLevel = null)
    {
        var window = DialogsManager.Get<ReplaceProfileConfirmWindow>();
        (window.onLoad, window.onClose, window.forgotten) = (onLoadClick, onCloseClick, forgottenLevel);
        window.Show();
    }

    protected override void Build()
    {
        Frame(width: 600, height: 380, "attention_title");
        Page.Ink(new(() => forgotten is { } level ? Terms.Text("ui_replace_forget", level) : Terms.Text("ui_replace_confirm")),
            Middle, TextLine, size: 23, Room, lines: 3);
        input = Page.Field(Middle, FieldLine, width: 320, "", TypedText.RoomInField);
        input.Changed = Check;
        input.Submitted = _ => Load();
        load = Page.Key(Middle, KeyLine, width: 320, new(() => Terms.Text(forgotten == null ? "ui_replace_load" : "ui_replace_forget_it")), Load, Tone.Rose);
    }

    protected override void OnOpening()
    {
        Hold(TownHolds.Hud.Take("choice of profile"));
        Check("");
    }

    protected override void OnOpened() => input.IsActive = true;

    protected override void OnCloseClicked() => Leave(onClose);

    void Check(string typed)
    {
        input.Keep(TypedText.Allowed(typed, MaxLenghtOfConfirmText));
        load.AttachedButton.interactable = IsConfirmed;
    }

    void Load()
    {
        if (IsConfirmed) Leave(onLoad);
    }

    /// <summary>The keyboard still reaches a window that closes: only the first answer counts.</summary>
    void Leave(Action? answer)
    {
        onLoad = onClose = null;
        Hide();
        answer?.Invoke();
    }
}
