using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.TownMap.Signs;

namespace SparkVale.TownMap.Buildings;

/// <summary>Shows how far the first order of its queue is, hums while there is one, and holds the queue while it is raised.</summary>
public class Laboratory(MapObject thing, Town town) : Adorned(thing, town)
{
    const string Bar = "ProgressBar";

    Node? hum;

    /// <summary>One queue for each instance of the building.</summary>
    protected virtual IReadOnlyList<BonusesCrafting> Queues => State.Current.Bonuses.Craftings;

    /// <summary>Null for an instance without a queue, which stays idle.</summary>
    public BonusesCrafting? Queue => Queues.ElementAtOrDefault(MapObject.Instance);

    public bool IsCrafting() => Queue?.IsCrafting() == true;

    public override void UpdateBuilding()
    {
        base.UpdateBuilding();
        bool isCrafting = IsCrafting();
        if (isCrafting) UpdateProgress();
        else MapObject.RemoveHUD(Bar);
        hum?.IsActive = isCrafting;
    }

    public override void ShowInformer() => UpdateBuilding();

    public override void OnUpgradeStart()
    {
        base.OnUpgradeStart();
        Queue?.PauseCraft();
    }

    public override void OnUpgrade() => Resume();
    public override void OnUpgradeCancel() => Resume();

    /// <summary>Nothing else would end the pause of a queue whose building is gone.</summary>
    public override void OnRemove() => Queue?.ResuseCarft();

    protected override void Adorn(Node foot)
    {
        Silence();
        (hum = foot.Add(new Node("Hum") { IsActive = false })).Add(new Hum());
    }

    void Silence() => hum?.IsActive = false;

    void Resume()
    {
        Silence(); // it begins anew
        Queue?.ResuseCarft();
        ShowInformer();
    }

    void UpdateProgress()
    {
        var first = Queue!.Craftings[0];
        MapObject.CreateHUD<ProgressBar>(Bar).SetProgress((int)first.CurentLeftTime + 1, first.CraftTime);
    }

    /// <summary>Sounds while its node is active, so it never outlasts the town.</summary>
    sealed class Hum : Component
    {
        const float FadeTime = 0.5f;

        IPlaying? playing;

        protected override void OnEnabled() => playing = Sound.Play("laboratory_building_tesla");
        protected override void OnDisabled() => playing?.Stop(FadeTime);
    }
}

/// <summary>A silent laboratory for the starting boosters.</summary>
public sealed class Academy(MapObject thing, Town town) : Laboratory(thing, town)
{
    protected override IReadOnlyList<BonusesCrafting> Queues => State.Current.PassiveBonuses.Craftings;

    /// <summary>It shows nothing before it has its place.</summary>
    public override void UpdateBuilding()
    {
        if (!MapObject.NewCreated) base.UpdateBuilding();
    }

    protected override void Adorn(Node foot) { }
}
