using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Citizens;

/// <summary>One of the story's people. They talk when clicked, and carry the bubbles of their quest and their wishes.</summary>
public sealed class ScenarioCitizen : Citizen, IQuestObject, IFrame
{
    readonly Town town;
    readonly GameQuestsManager story;
    PopupQuestTouch? quest;
    PopupDesireTouch? desire;
    PopupHelpDesireTouch? help;
    Action? helpCollapsed;
    bool isAsking, isHelpOpen, hasBuildingDesire, hasHelpDesire, isDesireMuted, isHelpDesireMuted;

    /// <summary>Who they are, whatever they look like.</summary>
    public CitizenName CharName { get; }

    public ScenarioCitizenTalk Talk { get; }
    public TouchArea Touch { get; }

    /// <summary>The post over their head. It is hidden while they are in a house.</summary>
    public SignPost Popups => town.Signs.Over(Model.Sprite.Node, Height);

    public PopupQuestTouch PopupQuestTouchInstance => quest ??= Popups.Hang(new PopupQuestTouch());
    public PopupDesireTouch PopupDesireTouchInstance => desire ??= Popups.Hang(new PopupDesireTouch());
    public PopupHelpDesireTouch PopupHelpDesireTouchInstance => help ??= Popups.Hang(new PopupHelpDesireTouch());
    public Node ObjectTransform => Model.Node;

    public bool HasDesire => hasBuildingDesire || hasHelpDesire;
    public bool HasQuestOrDesirePopup => quest is { IsHidden: false } || desire is { IsHidden: false };

    bool IsHelpMuted => isHelpDesireMuted || TownHolds.HelpDesires.IsHeld;
    float Height => Model.Template.PopupsHeight * Ground.Unit;

    /// <param name="template">Their own look, or somebody else's.</param>
    public ScenarioCitizen(CitizenName name, CitizenTemplate template, Walkways ways, Town town, GameQuestsManager story) : base(template, ways)
    {
        CharName = name;
        this.town = town;
        this.story = story;
        Talk = Model.Node.Add(new ScenarioCitizenTalk(town, this));
        Touch = Model.Sprite.Node.Add(new CitizenTouch(town, template, speaks: true) { Clicked = _ => Talk.OnClick(), Answers = () => Talk.Answers });
    }

    bool IsQuestSuppressed => TownHolds.Askers.IsHeld || story.IsMainGameComplete;

    public Vector2 GetCellPosition() => Model.WorldPosition + new Vector2(0, Model.Template.PopupsHeight);

    public void PrepareDesireBuildingTouchActivation(MapObjectKind wished, int countLeft, Action callback)
    {
        PopupDesireTouchInstance.ShowBuilding(wished, countLeft);
        ArmDesire(callback);
    }

    /// <param name="isPrestige">False for coins.</param>
    public void PrepareDesirePrestigeTouchActivation(bool isPrestige, Action callback)
    {
        PopupDesireTouchInstance.ShowReward(isPrestige);
        ArmDesire(callback);
    }

    /// <param name="icon">The picture of what they ask for.</param>
    /// <param name="desireCollapsedCallback">Called once if a quest takes the place of the request.</param>
    public void PrepareHelpDesireTouchActivation(string icon, Action callback, Action desireCollapsedCallback)
    {
        PopupHelpDesireTouchInstance.SetCallback(callback);
        PopupHelpDesireTouchInstance.Icon = icon;
        helpCollapsed = desireCollapsedCallback;
        hasHelpDesire = true;
    }

    public void HideDesire() => EndWish(desire, out hasBuildingDesire);
    public void HideHelpDesire() => EndWish(help, out hasHelpDesire);
    public void MuteDesire() => isDesireMuted = true;
    public void UnmuteDesire() => isDesireMuted = false;
    public void MuteHelpDesire() => isHelpDesireMuted = true;
    public void UnmuteHelpDesire() => isHelpDesireMuted = false;

    /// <summary>Shows what is armed. Nothing shows during a scene, and a wish for a building waits behind the quest.</summary>
    public void OnFrame(float seconds)
    {
        bool isInScene = TownHolds.Scenes.IsHeld;
        if (quest is { IsHidden: false } ? !isAsking && !isInScene : isAsking) OnQuestChanged();
        desire?.IsHidden = !hasBuildingDesire || isDesireMuted || isAsking || isInScene;
        isHelpOpen = hasHelpDesire && (isHelpOpen || !isInScene);
        help?.IsHidden = !isHelpOpen || IsHelpMuted || isInScene;
    }

    /// <summary>Who asks for a quest stays out of doors, and drops a request for help that was open before, unless it is muted.</summary>
    void OnQuestChanged()
    {
        if (!isAsking && IsQuestSuppressed) quest!.Hide();
        Model.LockGoHome = isAsking = quest is { IsHidden: false };
        if (!isAsking || !isHelpOpen || IsHelpMuted) return;
        HideHelpDesire();
        helpCollapsed?.Invoke();
    }

    void ArmDesire(Action callback)
    {
        PopupDesireTouchInstance.SetCallback(callback);
        hasBuildingDesire = true;
    }

    /// <summary>A second click in the same frame finds nothing to do.</summary>
    static void EndWish(PopupTouch? popup, out bool has)
    {
        has = false;
        popup?.SetCallback(null);
        popup?.Hide();
    }
}
