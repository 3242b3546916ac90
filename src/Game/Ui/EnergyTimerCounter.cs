using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ui;

/// <summary>The countdown under the lives: to the next life, or to the end of unlimited ones.</summary>
public sealed class EnergyTimerCounter : Component, IFrame
{
    const float FadeTime = 0.25f, PulseScale = 1.5f, PulseTime = 0.5f;

    readonly Node countdown, infinityIcon, lifeButtonPlus, number;
    readonly Uncovered mark;
    int shown;

    /// <param name="sign">The counter of lives.</param>
    public EnergyTimerCounter(Node sign, Node number, Node lifeButtonPlus)
    {
        (this.number, this.lifeButtonPlus) = (number, lifeButtonPlus);
        infinityIcon = sign.Add(new Node("infinity", number.Position.X + 6, 0)).Add(new InfinitySign()).Node;
        var time = NumberText.Of(() => shown, Misc.Countdown);
        countdown = sign.Edged(new(time), 6, 33, size: 17, room: 100, Kit.Plum).Node;
        mark = countdown.Add(new Uncovered(Kit.Around(60, 16)));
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

    public void SetInfinityIcon(bool visible)
    {
        infinityIcon.IsActive = visible;
        number.Alpha = visible ? 0 : 1;
        lifeButtonPlus.IsActive = !visible;
    }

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
        mark.IsEnabled = IsCounting;
        countdown.Alpha = Math.Clamp(countdown.Alpha + (IsCounting ? seconds : -seconds) / FadeTime, 0, 1);
    }

    /// <summary>Our letters have no such sign.</summary>
    internal sealed class InfinitySign : Component, IDrawn, IPainted
    {
        readonly SKPath loops = SKPath.ParseSvgPathData("M0 0C5 -9 16 -9 16 0C16 9 5 9 0 0C-5 -9 -16 -9 -16 0C-16 9 -5 9 0 0Z");
        readonly SKPaint pen = new() { IsAntialias = true, IsStroke = true, StrokeWidth = 4 };

        public void Draw(Painter painter) => painter.Paint(this);

        public void Paint(SKCanvas canvas, float alpha)
        {
            pen.Color = Kit.Dark.Faded(alpha);
            canvas.DrawPath(loops, pen);
        }

        protected override void OnDestroyed()
        {
            loops.Dispose();
            pen.Dispose();
        }
    }
}
