using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;
using SparkVale.TownMap.Signs;

namespace SparkVale.Citizens;

// The popups of wishes: whoever keeps the wishes tells of each change here. A wish of somebody who is not in town is not shown.
public sealed partial class SpecialCitizensController
{
    /// <summary>Seconds for which the popup stays when its prestige has dropped.</summary>
    const float PrestigeDrops = 0.1f;

    /// <summary>The layers that popups have taken, by citizen and kind of wish.</summary>
    readonly Dictionary<(CitizenName Name, bool IsHelp), int> layers = [];

    public event Action<CitizenName>? OnCharacterHelpDesireClicked;

    /// <summary>A quest has taken the place of their request.</summary>
    public event Action<CitizenName>? OnCharacterHelpDesireCollapsed;

    public static CitizensPopupLayersController LayersController => Popups.Instance.Layers;

    /// <summary>Shows what they wish for, and how many are missing; call it again when that number changes.</summary>
    /// <param name="clicked">Opens the wish's window.</param>
    public void OnDesireReadyToActivate(CitizenName name, MapObjectKind wished, int countLeft, Action clicked)
    {
        if (Wisher(name) is not { } citizen) return;
        TakeLayer(name, isHelp: false, citizen.PopupDesireTouchInstance);
        citizen.PrepareDesireBuildingTouchActivation(wished, countLeft, () =>
        {
            town.Map.Objects.CancelMovingAndSelection();
            town.Camera.StopFollowing();
            clicked();
        });
    }

    /// <summary>Shows the reward. A click drops it at their feet.</summary>
    /// <param name="gathered">Called in the frame in which the prize is dropped, so that both are saved together.</param>
    public void OnDesireSatisfied(CitizenName name, PrizeKind reward, int amount, Action gathered)
    {
        if (Wisher(name) is not { } citizen) return;
        TakeLayer(name, isHelp: false, citizen.PopupDesireTouchInstance);
        citizen.PrepareDesirePrestigeTouchActivation(reward == PrizeKind.Prestige, () =>
        {
            citizen.PopupDesireTouchInstance.SetCallback(null); // a second click finds nothing to do
            Prize prize = reward == PrizeKind.Prestige ? new Prestige(amount) : new Coins(amount);
            if (prize is Prestige) town.Prizes.Autocollect<Prestige>();
            town.Prizes.Create(prize, citizen.Model.WorldPosition);
            if (reward == PrizeKind.Prestige) Scene.Routines.Start(citizen, HideSoon(citizen));
            else OnDesireCanceled(name);
            gathered();
        });
    }

    /// <summary>Unless their next wish has taken the popup meanwhile.</summary>
    IEnumerable<Wait> HideSoon(ScenarioCitizen citizen)
    {
        yield return Wait.Seconds(PrestigeDrops);
        if (!citizen.PopupDesireTouchInstance.IsArmed) OnDesireCanceled(citizen.CharName);
    }

    public void OnDesireCanceled(CitizenName name)
    {
        GetCitizen(name)?.HideDesire();
        ReleaseLayer(name, isHelp: false);
    }

    /// <param name="icon">The picture of what they ask for.</param>
    public void OnHelpDesireActivated(CitizenName name, string icon)
    {
        if (Wisher(name) is not { } citizen) return;
        TakeLayer(name, isHelp: true, citizen.PopupHelpDesireTouchInstance);
        citizen.PrepareHelpDesireTouchActivation(icon, () => Log.Guard(OnCharacterHelpDesireClicked, name), () =>
        {
            ReleaseLayer(name, isHelp: true);
            Log.Guard(OnCharacterHelpDesireCollapsed, name);
        });
    }

    /// <summary>Also for a request that has been met.</summary>
    public void OnHelpDesireCanceled(CitizenName name)
    {
        GetCitizen(name)?.HideHelpDesire();
        ReleaseLayer(name, isHelp: true);
    }

    ScenarioCitizen? Wisher(CitizenName name)
    {
        if (GetCitizen(name) == null) Log.Warning($"{name} has a wish, but is not in town");
        return GetCitizen(name);
    }

    void TakeLayer(CitizenName name, bool isHelp, Sign popup)
    {
        if (!layers.ContainsKey((name, isHelp))) layers[(name, isHelp)] = popup.Layer = LayersController.GetLayerForDesirePopup();
    }

    void ReleaseLayer(CitizenName name, bool isHelp)
    {
        if (layers.Remove((name, isHelp), out int layer)) LayersController.ReleaseLayer(layer);
    }
}
