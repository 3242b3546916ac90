using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Citizens;

/// <summary>The scenes with which a quest begins and ends: the HUD slides away, the camera flies, two people meet and talk.</summary>
/// <param name="isTravelling">Clouds or suitcase still hide the town.</param>
public sealed class CitizensMeetingsController(SpecialCitizensController owner, Town town, GameQuestsManager story, Func<bool> isTravelling)
{
    /// <summary>Seconds for which two people wait for each other, and those after a finish scene.</summary>
    const float MeetingSafetyTimer = 3, Breath = 0.2f;

    /// <summary>Seconds until the jigsaw's button, which came in alone for its piece, goes again before a finish scene.</summary>
    const float PieceIsSeen = 0.3f;

    /// <summary>Its dialogs can't be skipped.</summary>
    const string FirstPuzzle = "loc00";

    readonly Hold dialogs = new("quest dialog"), meetings = new("meeting");

    public event Action? OnCitizensMeetingStarted, OnCitizensMeetingEnded;

    public bool IsPlaying => meetings.IsHeld;

    /// <summary>A quest's dialog plays, or is about to.</summary>
    public bool WaitingForDialogue => dialogs.IsHeld || IsPlaying;

    static ITownHud Hud => ITownHud.Instance;

    public IEnumerable<Wait> PlayStartDialog(PuzzleQuest quest, Action? approve)
    {
        if (quest.StartDialog.Dialog.Count > 0) yield return Wait.Run(Ask(quest));
        TryToFollowQuestObject(quest);
        if (!TownHolds.HudAfterScenes.IsHeld && Tutorial.IsTutorialPlayed(Tutorial.Type.MapIntro)) yield return Wait.Run(SlideHud(isShown: true));
        approve?.Invoke();
        CutSceneManager.Instance.ClearSkipValue(DialogType.PlayLine);
    }

    IEnumerable<Wait> Ask(PuzzleQuest quest)
    {
        using var pending = dialogs.Take(quest.ID);
        yield return Wait.Until(() => !isTravelling() && !DialogsManager.IsAnyWindowActive() && !Hud.IsHudMoving);
        using (TouchLocker.Lock("start of a quest")) yield return Wait.Run(SlideHud(isShown: false));
        using var away = TownHolds.Hud.Take("start of a quest"); // a picture story that has just closed would let it in again
        using (TouchLocker.Lock("start of a quest"))
        {
            if (quest.StartDialogCameraPosition is { } view) town.Camera.ZoomTo(view);
            TryPlayingMeeting(quest.StartMeeting, quest.StartDialog);
            yield return Wait.Seconds(quest.StartDialogCameraPosition?.Duration ?? 0);
        }
        yield return Wait.Until(() => !IsPlaying);
    }

    public IEnumerable<Wait> PlayFinishDialog(PuzzleQuest quest, Action<PuzzleQuest>? prestartAction, Action? finish)
    {
        if (Hud.IsPuzzleKeyAlone && !TownHolds.JigsawInTalk.IsHeld)
        {
            yield return Wait.Seconds(PieceIsSeen);
            yield return Wait.Run(Hud.SwitchPuzzleKey(isShown: false));
        }
        prestartAction?.Invoke(quest);
        yield return quest.FinishDialog.Dialog.Count > 0 ? Wait.Run(Thank(quest)) : Wait.Frame;
        if (story.GetCompleteQuestPieces(withPuzzle: true) == story.GetPiecesWithPuzzle()) yield return Wait.Run(SlideHud(isShown: true));
        finish?.Invoke();
        yield return Wait.Seconds(Breath);
        // As a rule the next quest has begun by now and sees to the HUD. Where none has, the player must not be left without it.
        if (story.CurrentQuest is not { State: QuestState.WaitingDialog } && !TouchLocker.Locked && !Tutorial.IsTutorialActive()
            && !DialogsManager.IsAnyWindowActive()) Hud.SmoothSwitchAllHUDButtons(true);
    }

    IEnumerable<Wait> Thank(PuzzleQuest quest)
    {
        using var pending = dialogs.Take(quest.ID);
        yield return Wait.Until(() => !isTravelling());
        using (TouchLocker.Lock("end of a quest")) yield return Wait.Run(SlideHud(isShown: false));
        TryPlayingMeeting(quest.FinishMeeting, quest.FinishDialog);
        yield return Wait.Until(() => !IsPlaying);
    }

    /// <summary>False while another plays, in a visited town, and after the story.</summary>
    public bool TryPlayingMeeting(CitizensMeetingDescription description, DialogDescription dialog, Action? callback = null)
    {
        if (IsPlaying || State.Current.IsAlien || State.Player.Finisher.IsFinisherStarted) return false;
        owner.Scene.Routines.Start(owner, Play());
        return true;

        IEnumerable<Wait> Play()
        {
            using (Holds.Of(meetings.Take("meeting"), TownHolds.Scenes.Take("meeting")))
            {
                Log.Guard(OnCitizensMeetingStarted);
                CharacterPhrasesManager.Instance.ForceShutUp();
                if (description is { FirstCharacter: not CitizenName.None, SecondCharacter: not CitizenName.None })
                    yield return Wait.Run(Meet(description.FirstCharacter, description.SecondCharacter));
                yield return Wait.Run(CutSceneManager.Instance.Play(DialogType.PlayLine, dialog, story.CurrentPuzzle is { ID: not FirstPuzzle }));
                Log.Guard(OnCitizensMeetingEnded);
            }
            callback?.Invoke();
        }
    }

    /// <summary>Both stand still where they are.</summary>
    IEnumerable<Wait> Meet(params CitizenName[] names)
    {
        using var touches = TouchLocker.Lock("meeting");
        var both = names.Select(owner.CreateCitizen).OfType<ScenarioCitizen>().ToList();
        foreach (var citizen in both)
        {
            if (!citizen.Model.IsShown) citizen.MoveLogic.Spawn();
            citizen.MoveLogic.ForceStop();
            citizen.Model.State = MoveState.Sleep;
        }
        yield return Wait.Seconds(MeetingSafetyTimer);
        foreach (var citizen in both.Where(citizen => citizen.IsAlive)) citizen.MoveLogic.Resume();
    }

    public void TryToFollowQuestObject(PuzzleQuest quest)
    {
        var objects = GameQuestsSingleton.Instance.QuestObjects;
        objects.TryToFollowQuestObject(quest, objects.GetCurrentQuestObject());
    }

    static IEnumerable<Wait> SlideHud(bool isShown)
    {
        Hud.SmoothSwitchAllHUDButtons(isShown);
        yield return Wait.Until(static () => !Hud.IsHudMoving);
    }
}
