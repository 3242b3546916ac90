using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Social;
using SparkVale.TownMap;
using SparkVale.Tutorials;
using static SparkVale.Quests.PuzzleQuestRewardDescription;

namespace SparkVale.Quests;

/// <summary>
/// The story as the town shows it: who stands for the quest, its popup, and the way from dialog to reward to dialog. It lives on the
/// town's node, so whatever it plays ends when the town is left; the story asks again at the next arrival.
/// </summary>
public sealed partial class QuestObjectsController(GameQuestsManager story, GameLocationsManager locations, Town town) : Component
{
    public const string Tavern = "b_tavern";

    Routine? starting;
    PopupQuestTouch? armed;

    /// <summary>Set when the citizens are installed.</summary>
    public IQuestCitizens Citizens { get; set; } = null!;

    /// <summary>Nothing covers the town, and no other scene or window has the player's attention.</summary>
    static bool IsCalm() => !TouchLocker.Locked && !WindowsLocker.Locked && !DialogsManager.IsAnyWindowActive();

    public void GeneralLoad()
    {
        story.QuestStateChangedCallback += OnQuestStateChanged;
        story.QuestRewardedCallback += OnQuestStateChanged;
        story.PuzzleStateChangedCallback += OnPuzzleStateChanged;
        town.Map.Replaced += () => Run(ArmAgain());
    }

    /// <summary>The popup has gone with the town that was swapped. It comes back when the new town has its people.</summary>
    IEnumerable<Wait> ArmAgain()
    {
        yield return Wait.Frame;
        if (story.CurrentQuest is { State: not QuestState.WaitingDialog } quest) OnQuestStateChanged(quest, null);
        OnPuzzleStateChanged(story.CurrentState);
    }

    internal Routine Run(IEnumerable<Wait> steps, Action? rescue = null) => Scene.Routines.Start(this, steps, rescue);

    // Who stands for the quest

    /// <summary>Null after the story, and when the building or citizen is not in town.</summary>
    public IQuestObject? GetCurrentQuestObject()
    {
        if (story.IsMainGameComplete || story.CurrentQuest is not { } quest) return null;
        var reward = quest.Reward;
        if (reward.Type == RewardType.Location) return new DarknessPartQuest(town, locations.GetDarknessPart((LocationNumber)reward.Location));
        if (quest.InitBuilding == "")
            return Citizens.GetQuestObject(quest.InitCharacter == CitizenName.Goddess ? CitizenName.Councillor : quest.InitCharacter);
        // What a job has built or cleared takes the place of what was there. A letter leaves all as it was.
        bool isReplaced = !reward.BuildingInfo.IsUpgrade && (reward.BuildingInfo.Id != "" || reward.CleanPositions.Count > 0);
        string id = quest.State > QuestState.Rewarding && isReplaced ? reward.BuildingInfo.Id : quest.InitBuilding;
        // There are many plots of one kind: the one on which the reward is built is meant.
        var onSite = town.Map.Cells[(int)reward.BuildingInfo.Position.X, (int)reward.BuildingInfo.Position.Y];
        return (onSite?.Identifier == id ? onSite : town.Map.Objects.FindExistingObject(id)) is { } building
            ? new MapObjectQuest(town, building) : null;
    }

    /// <summary>In the town's plane.</summary>
    public Vector2 GetCurrentQuestObjectPosition(out IQuestObject? questObject)
    {
        if ((questObject = GetCurrentQuestObject()) != null) return questObject.GetCellPosition();
        if (story.CurrentQuest is { InitBuilding: not "", Reward: { BuildingInfo.Id: "", CleanPositions: [var cell, ..] } })
            return Map.Cell2WorldPosition(cell.X, cell.Y);
        var part = locations.GetLastDarknessPart(locations.CurrentLocationId);
        return Map.Cell2WorldPosition(part.X, part.Y);
    }

    public MapObjectPuzzle? GetPuzzleObject() => town.Map.Objects.FindExistingObject(Tavern) is { } tavern ? new(tavern) : null;

    /// <summary>Lets the camera go with the quest's object for a while, if the quest asks for that.</summary>
    public void TryToFollowQuestObject(PuzzleQuest? quest, IQuestObject? questObject)
    {
        if (quest is { IsCameraFollowingCharacter: true } && questObject != null) town.Follow(questObject.ObjectTransform, quest.CameraFollowingTime);
    }

    // The quest's states

    void OnQuestStateChanged(PuzzleQuest quest, Action? action)
    {
        if (!IsAwake) return;
        switch (quest.State)
        {
            case QuestState.WaitingDialog:
                starting?.Stop();
                starting = Run(Begin(quest, action), rescue: action);
                break;
            case QuestState.Started:
                SetQuestObjectPopupQuestCallback(quest, isQuestComplete: false);
                break;
            case QuestState.Completed or QuestState.Rewarding when quest.HasReward && !Game.Player.State.Player.WasCurrentQuestRewarded:
                SetQuestObjectPopupQuestCallback(quest, isQuestComplete: true);
                break;
            case QuestState.FinalDialog when action != null:
                Run(End(quest, action), rescue: action);
                break;
            case QuestState.Finished:
                ReleaseStars();
                break;
        }
    }

    IEnumerable<Wait> Begin(PuzzleQuest quest, Action? take)
    {
        yield return Wait.Until(IsCalm);
        StopMapInteractions();
        Report(quest);
        Tutorial.Trigger(Tutorial.Signal.QuestStartDialogStarted);
        yield return Wait.Run(Citizens.PlayStartDialog(quest, take));
        Tutorial.Trigger(Tutorial.Signal.QuestTaken);
        yield return Wait.Until(() => armed is not { IsHidden: false, Post: not null, IsShown: false });
        yield return Wait.Frame; // it has its place a frame later
        if (armed is { IsShown: true, Node: { } popup } && !Tutorial.IsTutorialActive()) town.BringIntoSight(popup.WorldPosition);
    }

    IEnumerable<Wait> End(PuzzleQuest quest, Action finish)
    {
        yield return Wait.Until(IsCalm);
        Tutorial.Trigger(Tutorial.Signal.QuestFinishDialogStarted);
        Citizens.PlayFinishDialog(quest, HidePopupQuest, finish);
    }

    /// <summary>Arms the popup of the quest's object. A reward whose object is not in town is given without a click.</summary>
    public void SetQuestObjectPopupQuestCallback(PuzzleQuest quest, bool isQuestComplete)
    {
        if (GetCurrentQuestObject() is not { } questObject)
        {
            // No fault when a reward is taken in a window before the town has changed: it is paid all the same.
            Log.Error($"Could not find quest object for quest {quest.ID} in state {quest.State}");
            if (isQuestComplete && !IsRewarding) rewarding = Run(RewardWhenCalm(quest), story.OnPuzzleQuestRewarded);
            return;
        }
        if (armed != questObject.PopupQuestTouchInstance) HidePopupQuest(quest);
        armed = questObject.PopupQuestTouchInstance;
        questObject.SetPopupQuestLayer(Popups.Instance.Layers.GetLayerForQuestPopup());
        questObject.PrepareQuestTouchActivation(() => OnQuestObjectClicked(quest), isQuestComplete, quest.DoneLevelsCount, quest.Levels.Count);
    }

    public void OnQuestObjectClicked(PuzzleQuest quest)
    {
        StopMapInteractions();
        Report(quest);
        if (IsRewarding || !IsRewardDue(quest)) return;
        Tutorial.Trigger(Tutorial.Signal.QuestRewardTaken);
        TakeReward(quest);
    }

    /// <summary>Clicks the popup with which the story goes on, if one is shown.</summary>
    public void ClickWaitingPopup()
    {
        PopupTouch? popup = story.CurrentState == PuzzleState.NeedDigging ? GetPuzzleObject()?.PopupPuzzleTouchInstance : armed;
        if (popup is not { IsHidden: false }) return;
        if (popup == armed) Run(FlyToAndClick(popup));
        else popup.OnClick();
    }

    /// <summary>The camera arrives first: stars fly to where the popup is when they set out.</summary>
    IEnumerable<Wait> FlyToAndClick(PopupTouch popup)
    {
        const float FlightTime = 0.5f;
        using var touches = TouchLocker.Lock("flight to the popup");
        yield return Wait.For(town.Camera.ZoomTo(town.Camera.GetPinch(), GetCurrentQuestObjectPosition(out _), FlightTime));
        if (!popup.IsHidden) popup.OnClick();
    }

    public void HidePopupQuest(PuzzleQuest quest)
    {
        armed?.Hide();
        armed = null;
    }

    static void Report(PuzzleQuest quest) =>
        Analytics.SendCityAnalytic(CityEventCategory.Button, new() { ["Play"] = new Table { [quest.ID] = new Table { ["new"] = "char" } } });

    void StopMapInteractions()
    {
        town.Map.Objects.CancelMovingAndSelection();
        town.Darkness.UnselectLocation();
        town.Camera.StopFollowing();
    }

    // The puzzle's states

    void OnPuzzleStateChanged(PuzzleState state)
    {
        if (!IsAwake) return;
        if (state == PuzzleState.DiggedAndRewarded) HidePopupPuzzle();
        if (state != PuzzleState.NeedDigging || GetPuzzleObject() is not { } tavern) return;
        tavern.SetPopupPuzzleLayer(Popups.Instance.Layers.GetLayerForQuestPopup());
        tavern.PreparePuzzleTouchActivation(OnPuzzleObjectClicked);
    }

    public void OnPuzzleObjectClicked()
    {
        StopMapInteractions();
        DialogsManager.Show<PuzzleWindowUGUI>();
    }

    public void HidePopupPuzzle() => GetPuzzleObject()?.PopupPuzzleTouchInstance.Hide();
}
