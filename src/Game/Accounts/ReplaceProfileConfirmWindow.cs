using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Accounts;

/// <summary>The profile on this device is given up only for a typed word.</summary>
public sealed class ReplaceProfileConfirmWindow : GameWindow
{
    const string ConfirmTargetText = "confirm";
    const int MaxLenghtOfConfirmText = 24;
    const float TextLine = 280, FieldLine = 366;

    UISimpleButton load = null!;
    TextField input = null!;
    Action? onLoad, onClose;

    bool IsConfirmed => input.Text.Equals(ConfirmTargetText, StringComparison.OrdinalIgnoreCase);

    public static void ShowWindow(Action onLoadClick, Action onCloseClick)
    {
        var window = DialogsManager.Get<ReplaceProfileConfirmWindow>();
        (window.onLoad, window.onClose) = (onLoadClick, onCloseClick);
        window.Show();
    }

    protected override void Build()
    {
        Frame(width: 600, height: 380, "attention_title");
        Page.Ink("ui_replace_confirm", Middle, TextLine, size: 23, Room, lines: 3);
        input = Page.Field(Middle, FieldLine, width: 320, "", TypedText.RoomInField);
        input.Changed = Check;
        input.Submitted = _ => Load();
        load = Page.Key(Middle, KeyLine, width: 320, "ui_replace_load", Load, Tone.Rose);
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
