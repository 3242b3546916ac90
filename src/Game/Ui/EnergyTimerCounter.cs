using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ui;

/// <summary>The countdown under the lives: to the next life, or to the end of unlimited ones. It fades out when there is nothing to wait for.</summary>
public sealed class EnergyTimerCounter : Component, IFrame
{
    const float FadeTime = 0.25f, PulseScale = 1.5f, PulseTime = 0.5f;

    readonly Node countdown, infinityIcon, lifeButtonPlus, number;
    int shown;

    /// <param name="sign">The counter of lives.</param>
    public EnergyTimerCounter(Node sign, Node number, Node lifeButtonPlus)
    {
        (this.number, this.lifeButtonPlus) = (number, lifeButtonPlus);
        infinityIcon = sign.Ink("∞", number.Position.X, -1, size: 34, room: 60).Node;
        countdown = sign.Edged(new(NumberText.Of(() => shown, left => Misc.LeftTimeWithHourToString(left))), 6, 33, size: 17, room: 100, Kit.Plum).Node;
    }

    static EnergyState Lives => State.Player.EnergyState;
    static bool IsCounting => !Lives.IsEnergyFull || Lives.IsEnergyInfinity;

    /// <summary>The seconds left.</summary>
    public static int GetValue() => Lives.TimeLeftToZero();

    /// <summary>Shows the state of the lives at once. Later changes are followed in each frame.</summary>
    public void Init()
    {
        countdown.Alpha = IsCounting ? 1 : 0;
        shown = GetValue();
        SetInfinityIcon(Lives.IsEnergyInfinity);
    }

    public void SetInfinityIcon(bool visible) => (infinityIcon.IsActive, number.Alpha, lifeButtonPlus.IsActive) = (visible, visible ? 0 : 1, !visible);

    /// <summary>The label swells when it starts anew, as a life has come.</summary>
    public void UpdateTimer(int left)
    {
        if (left > shown + 1 && countdown.Alpha == 1)
            Tween.Scale(countdown, PulseTime).To(PulseScale, PulseScale).OnComplete(() => Tween.Scale(countdown, PulseTime).To(1, 1).Start()).Start();
        shown = left;
    }

    protected override void OnEnabled() => Init();

    public void OnFrame(float seconds)
    {
        if (IsCounting && GetValue() != shown) UpdateTimer(GetValue());
        SetInfinityIcon(Lives.IsEnergyInfinity);
        countdown.Alpha = Math.Clamp(countdown.Alpha + (IsCounting ? seconds : -seconds) / FadeTime, 0, 1);
    }
}
