/*
 * Tells that lives are full or unlimited, and leads back to where the player was. ShowAndReturnTo
 * stores that window before showing this one, and OnCloseClicked shows it again. Build puts two
 * hearts in the same place, and OnFrame keeps just one of them active.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>No life is missing, or none is taken for a while: then it tells for how long.</summary>
public sealed class HealthCompleteWindow : GameWindow, IFrame
{
    const float HeartLine = 250, StateLine = 336, HintLine = 390;

    Node counted = null!, endless = null!;

    WindowAnimationController? back;

    static EnergyState Lives => State.Player.EnergyState;

    /// <param name="window">The window from which the player has come, if any.</param>
    public void ShowAndReturnTo(WindowAnimationController? window)
    {
        back = window;
        Show();
    }

    protected override void Build()
    {
        Frame(width: 490, height: 440, "ui_lives");
        counted = Page.Add(new Node("lives"));
        counted.BigHeart(Middle, HeartLine);
        endless = Page.Put("heart_inf", Middle, HeartLine, size: 1.9f).Node;
        Page.Ink(new(() => Lives.IsEnergyInfinity ? Terms.Text("infinity_health", Lives.InfinitySecond) : Terms.Text("win_health_restored")),
            Middle, StateLine, size: 24, Room, color: Kit.Heading);
        Page.Ink(EnergyCounter.Cost, Middle, HintLine, size: 19, Room, lines: 2);
        Page.Key(Middle, KeyLine, width: 240, "ui_ok", OnCloseClicked);
    }

    protected override void OnOpening()
    {
        // Chooses the heart at once, so that the two do not overlap until the first frame.
        OnFrame(0);
        LifesUI.Tell("enter");
    }

    /// <summary>
    /// Checked each frame because unlimited lives can run out while the window is open.
    /// </summary>
    public void OnFrame(float seconds) => (counted.IsActive, endless.IsActive) = (!Lives.IsEnergyInfinity, Lives.IsEnergyInfinity);

    protected override void OnCloseClicked()
    {
        Hide();
        // Reports the real count of lives here, even while they are unlimited; on entering, that
        // case is sent as -1.
        LifesUI.Tell("close", marksUnlimited: false);
        back?.Show();
    }
}
