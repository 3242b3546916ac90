using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.TownMap.Signs;
using static SparkVale.Game.Player.ItemLevel;
using static SparkVale.TownMap.Signs.InformerMaster;

namespace SparkVale.TownMap.Buildings;

/// <summary>Each of its levels gives the chips of its colour a new skin, and is announced once.</summary>
public sealed class MasterHouse(MapObject thing) : Base(thing)
{
    readonly InformerColor masterColor =
        Enum.TryParse(thing.Kind.Data.GetText("masterColor"), out InformerColor known) ? known : (InformerColor)(-1);

    /// <summary>The picture of its newest skin.</summary>
    public string Chip => ChipSkins.Picture(Key, Level);

    static ItemLevel Skins => State.Player.ElementLevels;

    ElementKey Key => InformerColorToElementKey(masterColor);
    int Level => MapObject.CurrentLevel.Level;

    /// <summary>A sleeping house has nothing to announce.</summary>
    bool HasNews => !Owner.IsVisited && Level > 0 && !Skins.IsShowElementReminder(Key, Level);

    public ElementKey InformerColorToElementKey(InformerColor color)
    {
        if (Enum.IsDefined(color)) return Enum.Parse<ElementKey>($"{color}");
        Log.Error($"Incorrect color of Master House {MapObject.Identifier}: {ElementKey.Black}");
        return ElementKey.Black;
    }

    public override void OnBuild() => WearNewest();

    public override void OnUpgrade()
    {
        WearNewest();
        base.OnUpgrade();
    }

    /// <summary>Only as the house rises: from then on the player chooses.</summary>
    void WearNewest()
    {
        if (!Owner.IsVisited) Skins.SetLevelByKey(Key, Level);
    }

    public override void OnStartWork() => Solar.CheckSolar(MapObject.Map);
    public override void OnStopWork() => Solar.CheckSolar(MapObject.Map);

    public override void ShowInformer()
    {
        if (!Owner.IsTownBroken || !HasNews || MapObject is not { Connect.IsWork: true, NewCreated: false, IsInClosedLocation: false }) return;
        if (MapObject.Upgrade.Upgrading) HideInformer();
        else if (Informer == null) HangInformer<InformerMaster>("InformerMaster").MasterColor = masterColor;
    }

    public override void OnInformerClicked()
    {
        HideInformer();
        if (HasNews) ShowSkins();
    }

    public void ShowSkins()
    {
        SetNewElment();
        DialogsManager.Show<SelectElementSkinWindow>();
    }

    /// <summary>Notes that its level has been announced, and has the skin window open on the new skin.</summary>
    public void SetNewElment()
    {
        if (!HasNews) return;
        HideInformer();
        Skins.AddShowElementReminder(Key, Level);
        DialogsManager.Get<SelectElementSkinWindow>().SelectNewElement(Key);
    }
}
