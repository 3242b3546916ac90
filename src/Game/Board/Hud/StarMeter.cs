using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The ring that fills with energy until a bonus star leaves it for the board.</summary>
public sealed class StarMeter(StarBonusController star) : Component, IFrame
{
    /// <summary>Of a whole ring in a second.</summary>
    const float Speed = 1.5f;

    float part;

    protected override void OnCreated()
    {
        Node.Add(new Ring(() => part));
        Node.Put("icon/star", 0, 0, 0.62f);
    }

    /// <summary>A star leaves it for the board.</summary>
    public void LetGo() => Context.Current.Get<Motions>().Play("BonusPanelExplosion-Star", [Node]);

    public void OnFrame(float seconds)
    {
        // A star may have been paid for with what is still on its way here.
        float goal = Math.Clamp(star.ViewEnergyValue / (float)star.BonusStarEnergy, 0, 1);
        part = part < goal ? Math.Min(goal, part + Speed * seconds) : Math.Max(goal, part - Speed * seconds);
    }
}
