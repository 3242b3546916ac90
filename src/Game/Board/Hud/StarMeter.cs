using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The ring that fills with energy until a bonus star leaves it for the board.</summary>
public sealed class StarMeter(StarBonusController star) : Component, IFrame
{
    /// <summary>Of a whole ring in a second.</summary>
    const float Speed = 1.5f;

    int energy;
    float part;

    protected override void OnCreated()
    {
        Node.Add(new Ring(() => part));
        Node.Put("icon/star", 0, 0, 0.62f);
    }

    /// <summary>Energy has arrived.</summary>
    public void Receive(int energy) => this.energy += energy;

    /// <summary>A star has left: what it cost is gone.</summary>
    public void Pay()
    {
        energy = Math.Min(energy, star.LogicEnergyValue);
        Context.Current.Get<Motions>().Play("BonusPanelExplosion-Star", [Node]);
    }

    public void OnFrame(float seconds)
    {
        float goal = Math.Min(1, energy / (float)star.BonusStarEnergy);
        part = part < goal ? Math.Min(goal, part + Speed * seconds) : Math.Max(goal, part - Speed * seconds);
    }
}
