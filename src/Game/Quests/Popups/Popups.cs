using SparkVale.Foundation;
using SparkVale.TownMap.Signs;

namespace SparkVale.Quests;

/// <summary>What all popups over citizens, buildings and locations share.</summary>
public sealed class Popups
{
    const int ActiveDesiresMax = 3;

    public static Popups Instance => Context.Current.Get(static () => new Popups());

    public CitizensPopupLayersController Layers { get; } = new(ActiveDesiresMax);
}

/// <summary>Hands out the layers of popups: one for each desire, the quest's over those, and talk over all.</summary>
public sealed class CitizensPopupLayersController(int activeDesiresMax)
{
    const int Step = 2;

    readonly List<int> occupied = [];

    /// <summary>A free layer, which is taken until it is released.</summary>
    public int GetLayerForDesirePopup()
    {
        for (int layer = SignLayer.Desire; layer < GetLayerForQuestPopup(); layer += Step)
        {
            if (occupied.Contains(layer)) continue;
            occupied.Add(layer);
            return layer;
        }
        Log.Error("Could not find unoccupied layer for desire popup, bad situation"); // no fault: it shares that of the quest
        return GetLayerForQuestPopup();
    }

    public int GetLayerForQuestPopup() => SignLayer.Desire + Step * activeDesiresMax;
    public int GetLayerForCitizenTalk() => GetLayerForQuestPopup() + Step;
    public void ReleaseLayer(int layer) => occupied.Remove(layer);
    public void Clear() => occupied.Clear();
}
