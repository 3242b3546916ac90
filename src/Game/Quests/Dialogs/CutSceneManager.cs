using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.TownMap;

namespace SparkVale.Quests;

/// <summary>Who plays a dialog. A skip also covers the next dialog of the same type.</summary>
public enum DialogType { None, PlayLine, Console, Event, Tutorial, CutScene, Finisher }

/// <summary>
/// Plays dialogs over the town, one at a time. A click that comes before a line is whole shows all of it, and does no more than that if it
/// is a little late. One that comes while the camera still flies counts when it has arrived.
/// </summary>
public sealed class CutSceneManager(Town town, GameQuestsManager story) : Component
{
    const string Reason = "dialog";

    /// <summary>People speak of what is behind them, so the town stays easy to see; a cutscene is about nothing else.</summary>
    const float Dimmed = 0.17f, DimmedInCutScene = 0.03f;

    /// <summary>How the camera looks at what a line is about, and the cells from its corner to its middle.</summary>
    const float CloseUp = 3, CloseUpTime = 1;
    const int Aside = 2;

    readonly FacesConfig faces = BaseGameConfig.LoadOrNone(FacesConfig.Name, data => new FacesConfig(data));
    readonly HashSet<DialogType> pendingSkips = [];
    Routine? playing;
    MapPanZoom.MapPanZoomDescription? lastPosition;
    List<DialogMessage>.Enumerator lines;
    IDisposable? held;
    DialogBox? box;
    Tween.Base? flight;
    bool isHurried, isNextWanted;

    public static CutSceneManager Instance => Context.Current.Get<CutSceneManager>();

    /// <summary>From the first line until the click after the last one, or a skip.</summary>
    public bool IsDialogPlaying => View != null;

    public DialogType CurrentDialogType { get; private set; }

    /// <summary>Null while no dialog plays.</summary>
    public DialogView? View { get; private set; }

    /// <summary>For scripts: waits until no other dialog plays, then plays this one to its end. It ends when the script is stopped.</summary>
    public IEnumerable<Wait> Play(DialogType type, DialogDescription dialog, bool showSkip)
    {
        yield return Wait.Until(() => !IsDialogPlaying);
        PlayDialog(type, dialog, showSkip);
        if (View is not { } own) yield break;
        try
        {
            yield return Wait.Until(() => View != own);
        }
        finally
        {
            if (View == own) ResetManager();
        }
    }

    /// <summary>A dialog that still plays is ended first.</summary>
    public void PlayDialog(DialogType type, DialogDescription? dialogDescription, bool showSkip)
    {
        if (dialogDescription?.Dialog is not { Count: > 0 } dialog)
        {
            Log.Warning("Неправильный диалог."); // "A wrong dialog."
            return;
        }
        ResetManager();
        dialog = [.. dialog.Select(Aim).OfType<DialogMessage>()];
        if (dialog.Count == 0) return;
        (CurrentDialogType, lastPosition) = (type, dialog.FindLast(line => line.ZoomDescription != null)?.ZoomDescription);
        if (pendingSkips.Remove(type))
        {
            LookAtLastPosition();
            return;
        }
        bool isShifted = TownHolds.JigsawInTalk.IsHeld
            && story.CurrentQuest?.State == QuestState.FinalDialog;
        held = Holds.Of(TouchLocker.Lock(Reason, fade: 0), TownHolds.Prizes.Take(Reason));
        if (ITownHud.Instance.IsHudShown) held = Holds.Of(held, ITownHud.Away(Reason)); // else it is for the caller to bring it back
        float dimming = isShifted ? 0 : type == DialogType.CutScene ? DimmedInCutScene : Dimmed;
        var speakers = dialog.Select(line => line.Character);
        View = new(Scene.Get(Layer.Windows), speakers, ShowNextDialogBox, showSkip ? ForceStopDialog : null, dimming, isShifted);
        lines = dialog.GetEnumerator();
        NextLine();
    }

    /// <summary>A line about a map object looks at it, wherever it stands in this town; null where there is none to be seen.</summary>
    DialogMessage? Aim(DialogMessage line)
    {
        if (line.About == "") return line;
        if (town.Map.Objects.FindExistingObjectInOpenLocations(line.About) is not { } thing) return null;
        var aimed = line.Clone();
        aimed.ZoomDescription = new() { PositionX = thing.X + Aside, PositionY = thing.Y + Aside, Zoom = CloseUp, Duration = CloseUpTime };
        return aimed;
    }

    /// <summary>What a click does.</summary>
    public void ShowNextDialogBox()
    {
        if (!IsDialogPlaying) Log.Warning("Диалог не найден в менеджере."); // "The manager has no dialog."
        else if (box == null) isHurried = true;
        else if (!box.IsWhole) box.ShowAll();
        else if (!box.IsSettled) return;
        else if (flight is { IsRunning: true }) isNextWanted = true;
        else NextLine();
    }

    /// <summary>They say the present line, or one that is still to come.</summary>
    public bool WillSpeak(CitizenName who)
    {
        if (!IsDialogPlaying) return false;
        var rest = lines;
        do
            if (rest.Current?.Character == who) return true;
        while (rest.MoveNext());
        return false;
    }

    /// <summary>The skip button: ends the dialog where its camera would have ended.</summary>
    public void ForceStopDialog()
    {
        if (!IsDialogPlaying) return;
        LookAtLastPosition();
        pendingSkips.Add(CurrentDialogType);
        ResetManager();
    }

    /// <summary>The next dialog of this type plays, even if the last one was skipped.</summary>
    public void ClearSkipValue(DialogType type) => pendingSkips.Remove(type);

    /// <summary>Ends the dialog, if one plays.</summary>
    public void ResetManager()
    {
        playing?.Stop();
        View?.Close();
        held?.Dispose();
        playing = null;
        View = null;
        held = null;
        box = null;
        flight = null;
    }

    void NextLine()
    {
        playing?.Stop();
        box = null;
        flight = null;
        isHurried = isNextWanted = false;
        if (lines.MoveNext()) playing = Scene.Routines.Start(this, Say(View!, lines.Current), rescue: ResetManager);
        else ResetManager();
    }

    IEnumerable<Wait> Say(DialogView view, DialogMessage line)
    {
        if (line.ZoomDescription is { } target) flight = town.Camera.ZoomTo(target);
        yield return Wait.Until(() => view.IsReady);
        bool hasRisen = false;
        if (view.Prepare(line.Character, faces.Of(line.Message), line.HidePreviousMessages)?.OnReport(() => hasRisen = true) != null)
            yield return Wait.Until(() => hasRisen || isHurried);
        box = view.Say(line.IsTerm ? Terms.Text(line.Message) : line.Message);
        if (isHurried) box.ShowAll();
        yield return Wait.Until(() => flight is not { IsRunning: true });
        if (isNextWanted) NextLine();
    }

    void LookAtLastPosition()
    {
        if (lastPosition != null) town.Camera.ZoomTo(lastPosition);
    }

    /// <summary>The town is being left.</summary>
    protected override void OnDisabled()
    {
        ResetManager();
        pendingSkips.Clear();
    }
}
