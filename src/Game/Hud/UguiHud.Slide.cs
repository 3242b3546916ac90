using SparkVale.Engine;
using SparkVale.Game.Ui;
using static SparkVale.Game.Hud.HudElementSmoothSwitcher;

namespace SparkVale.Game.Hud;

public sealed partial class UguiHud : IFrame
{
    /// <summary>The HUD stays for the windows whose name starts so.</summary>
    const string QuietWindow = "QuestRewardWindow";

    Tween.Base? slide;

    /// <summary>From <see cref="Activate"/> until <see cref="Leave"/>.</summary>
    bool isInTown;

    /// <summary>It was to slide in while it was blocked or under a window, and does so as soon as it can.</summary>
    bool isWantedBack;

    /// <summary>Somebody holds <see cref="TownHolds.Hud"/>.</summary>
    public static bool ForceBlockHud => TownHolds.Hud.IsHeld;

    /// <summary>It is in, or on its way in.</summary>
    public bool IsHudShown { get; private set; }

    public bool IsHudMoving => slide is { IsRunning: true };

    /// <summary>It is in, and stands still.</summary>
    public bool IsShown => IsHudShown && !IsHudMoving;

    public bool IsPuzzleKeyAlone => !IsHudShown && !IsHudMoving && this[HudPlace.Puzzle].IsInSight;

    /// <summary>The town can be seen. Before the intro is over the HUD stays out: the tutorials bring it in.</summary>
    public void Activate()
    {
        isInTown = true;
        if (!IsVisiting && !town.Owner.IsTownBroken) return;
        ComeBack();
        SwitchTownUI(buildingInformers: true, drop: true);
    }

    /// <summary>The player leaves the town: it slides out, blocked or not.</summary>
    public void Leave()
    {
        isInTown = isWantedBack = false;
        if (IsHudShown) Slide(isShown: false);
    }

    public void SmoothSwitchAllHUDButtons(bool isShown)
    {
        isWantedBack = isShown && ForceBlockHud;
        if (isShown != IsHudShown && !ForceBlockHud && IsAwake) Slide(isShown);
    }

    /// <summary>Shows or hides the signs over the town, and the prizes. The end of each slide shows or hides the signs too.</summary>
    public void SwitchTownUI(bool buildingInformers, bool drop) => (town.Signs.IsSwitchedOn, town.Prizes.AreShown) = (buildingInformers, drop);

    /// <summary>Slides one element in, whatever its rule says, until it next slides out.</summary>
    /// <param name="despiteHud">Without it, the element slides out instead while the HUD is shown.</param>
    public IEnumerable<Wait> SmoothlyRevealHudElement(HudElement element, Action? onStart = null, Action? onFinish = null, bool despiteHud = false) =>
        HudElementSmoothSwitcher.Slide(element, despiteHud || !IsHudShown, onStart, onFinish);

    /// <summary>Slides one element out, until the whole HUD next slides in.</summary>
    public IEnumerable<Wait> SmoothlyHideHudElement(HudElement element, Action? onStart = null, Action? onFinish = null) =>
        HudElementSmoothSwitcher.Slide(element, isShown: false, onStart, onFinish);

    public IEnumerable<Wait> SwitchPuzzleKey(bool isShown)
    {
        var key = this[HudPlace.Puzzle];
        return isShown ? SmoothlyRevealHudElement(key, despiteHud: true) : SmoothlyHideHudElement(key, () => key.IsClickable = false);
    }

    protected override void OnEnabled()
    {
        DialogsManager.onSomeWindowOpened += OnWindowOpened;
        DialogsManager.onSomeWindowClosed += OnWindowClosed;
        SwitchTownUI(buildingInformers: false, drop: false);
    }

    protected override void OnDisabled()
    {
        DialogsManager.onSomeWindowOpened -= OnWindowOpened;
        DialogsManager.onSomeWindowClosed -= OnWindowClosed;
        AlertMessage.DeleteAllAlerts();
        slide?.Stop();
        isInTown = isWantedBack = IsHudShown = false;
        SwitchTownUI(buildingInformers: true, drop: true);
        foreach (var element in elements)
        {
            Tween.Stop(element);
            element.Away = 1;
            element.IsRevealed = false;
            element.Node.IsActive = false;
        }
    }

    public void OnFrame(float seconds)
    {
        if (isWantedBack && !ForceBlockHud && !DialogsManager.IsAnyWindowActive()) ComeBack();
    }

    void OnWindowOpened(string name)
    {
        AlertMessage.DeleteAllAlerts();
        if (isInTown && !ForceBlockHud && !IsQuiet(name)) SmoothSwitchAllHUDButtons(false);
    }

    void OnWindowClosed(string name)
    {
        if (isInTown && !IsQuiet(name)) ComeBack();
    }

    static bool IsQuiet(string windowName) => windowName.StartsWith(QuietWindow, StringComparison.Ordinal);

    void ComeBack()
    {
        if (DialogsManager.GetActiveWindow() is { } window && !IsQuiet(window.Node.Name)) isWantedBack = true;
        else SmoothSwitchAllHUDButtons(true);
    }

    void Slide(bool isShown)
    {
        foreach (var element in elements) SmoothlySwitchHudElement(element, isShown);
        IsHudShown = isShown;
        SwitchHUDButtons(false);
        if (!isShown) BottomPanel.Hide();
        else if (town.Map.Objects.SelectedObject != null) BottomPanel.Show();

        slide?.Stop();
        slide = Tween.Delay(SlideTime, () =>
        {
            if (isShown) SwitchHUDButtons(true);
            SwitchTownUI(buildingInformers: isShown, drop: true);
        }).Start();
    }
}
