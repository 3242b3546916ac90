using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Quests;

/// <summary>What stands for the current quest in town, and carries its popup: a citizen, a map object or a location.</summary>
public interface IQuestObject
{
    /// <summary>Hung on first use, and hidden until it is armed.</summary>
    PopupQuestTouch PopupQuestTouchInstance { get; }

    /// <summary>A node of the land, for the camera to follow.</summary>
    Node ObjectTransform { get; }

    /// <summary>Where the camera looks to see it with its popup, in the town's plane.</summary>
    Vector2 GetCellPosition();

    /// <summary>Arms the popup. It shows as soon as no scene plays.</summary>
    void PrepareQuestTouchActivation(Action callback, bool isQuestComplete, int doneLevels, int totalLevels)
    {
        var popup = PopupQuestTouchInstance;
        popup.SetLevels(isQuestComplete ? totalLevels : doneLevels, totalLevels);
        popup.SetCallback(callback);
        popup.Show();
    }

    /// <inheritdoc cref="PopupTouch.Disarm"/>
    void SetupQuestCallback() => PopupQuestTouchInstance.Disarm();

    void SetPopupQuestLayer(int layer) => PopupQuestTouchInstance.Layer = layer;
}

/// <summary>What the story needs of the town's people.</summary>
public interface IQuestCitizens
{
    /// <summary>Brings that citizen to town if need be. Null for one who has no figure.</summary>
    IQuestObject? GetQuestObject(CitizenName name);

    /// <summary>Plays the scene in which the quest is given, then calls the action.</summary>
    IEnumerable<Wait> PlayStartDialog(PuzzleQuest quest, Action? action);

    /// <summary>Calls <paramref name="prestartAction"/>, plays the scene that ends the quest, then calls the action.</summary>
    void PlayFinishDialog(PuzzleQuest quest, Action<PuzzleQuest> prestartAction, Action action);

    /// <summary>Turns the scientist into the creature, or back.</summary>
    void SwitchCreature(bool isCreature);
}
