using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>No life is missing, or none is taken for a while: then it tells for how long.</summary>
public sealed class HealthCompleteWindow : GameWindow
{
    const float HeartLine = 250, StateLine = 336, HintLine = 390;

    static EnergyState Lives => State.Player.EnergyState;

    protected override void Build()
    {
        Frame(width: 490, height: 440, "ui_lives");
        Page.BigHeart(Middle, HeartLine);
        Page.Ink(new(() => Lives.IsEnergyInfinity ? Terms.Text("infinity_health", Lives.InfinitySecond) : Terms.Text("win_health_restored")),
            Middle, StateLine, size: 24, Room, color: Kit.Heading);
        Page.Ink("hud_heart_hint", Middle, HintLine, size: 19, Room, lines: 2);
        Page.Key(Middle, KeyLine, width: 240, "ui_ok", OnCloseClicked);
    }

    protected override void OnOpening() => LifesUI.Tell("enter");

    protected override void OnCloseClicked()
    {
        Hide();
        LifesUI.Tell("close", marksUnlimited: false);
    }
}
