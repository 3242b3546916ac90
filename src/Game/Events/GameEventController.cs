using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Game.Events;

/// <summary>Which events the player can join now, their buttons in the HUD, and what their levels bring. It lives on the town's node.</summary>
public sealed class GameEventController(GameQuestsManager story, UguiHud hud, Clock clock) : Component, IFrame
{
    readonly List<HudElement> buttons = [];
    List<GameEventModel> events = [];

    /// <summary>When the next event begins, as <see cref="Now"/> counts. The player may earn the invitation before that.</summary>
    long nextStart;

    public static GameEventController Instance => Context.Current.Get<GameEventController>();

    /// <summary>As of the last <see cref="Init"/>, in the configuration's order.</summary>
    public List<GameEventModel> ActualEvent { get; private set; } = [];

    /// <summary>The actual events of this profile have been found.</summary>
    public bool IsInit { get; private set; }

    public int CountEvents => ActualEvent.Count;

    /// <summary>The player's wall clock, in seconds since 1970 as if it were UTC: an event begins at midnight wherever they are.</summary>
    public long Now => (long)(clock.LocalNow - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>Until the player's wall clock shows the date of an event.</summary>
    public double SecondsUntil(int date) => clock.SecondsUntil(DateTime.UnixEpoch.AddSeconds(date));

    static GameEventsState Progress => State.Player.Events;

    /// <summary>For each profile that becomes the player's. No event is actual until <see cref="Init"/>.</summary>
    public void Load()
    {
        events = BaseGameConfig.LoadOnce(GameEventsConfig.Name, data => new GameEventsConfig(data)).Events;
        SetActual([]);
        IsInit = false;
    }

    /// <summary>Finds the actual events anew, and gives each its button.</summary>
    public void Init()
    {
        SetActual(events.FindAll(IsActualEvent));
        nextStart = events.Select(model => (long)model.StartDate).Where(start => Now <= start).DefaultIfEmpty(long.MaxValue).Min();
        IsInit = true;
    }

    /// <summary>One that begins while the player looks at the town has its button at once, but moves no keys amid a lesson.</summary>
    public void OnFrame(float seconds)
    {
        if (IsInit && Now > nextStart && !State.Current.IsAlien && !Tutorial.IsTutorialActive()) Init();
    }

    void SetActual(List<GameEventModel> actual)
    {
        buttons.ForEach(hud.Remove);
        buttons.Clear();
        ActualEvent = actual;
        buttons.AddRange(ActualEvent.Select(CreateEventButton));
    }

    /// <summary>An event whose levels are all won stays beyond its end, until its chest is taken.</summary>
    public bool IsActualEvent(GameEventModel model) => model.StartDate < Now && (Now < model.EndDate || IsWon(model)) && IsOpen(model);

    /// <summary>Those that wait for nothing but their date.</summary>
    public List<GameEventModel> GetPossibleEventsInFuture() => events.FindAll(model => Now < model.StartDate && IsOpen(model));

    public static bool IsWon(GameEventModel model) =>
        model.EventLevels.Count > 0 && Progress.IsEventCompleteAllLevel(model.EventId, model.EventLevels);

    bool IsOpen(GameEventModel model) => story.GetQuestCompleteTotalCount(model.StartQuestId) != 0 && !Progress.IsFinishEvent(model.EventId)
        && (model.DependencyEvent == "" || Progress.IsFinishEvent(model.DependencyEvent));

    HudElement CreateEventButton(GameEventModel model)
    {
        bool isWon = IsWon(model);
        bool? stays = null;
        return hud.Put(HudPlace.Dynamic, node =>
        {
            var key = node.ThingKey(0, 0, "jam", () => Open(model)).Node;
            if (isWon) key.Put("icon/done-40", 24, -22, size: 0.7f);
            if (Now >= model.EndDate) return;
            var countdown = key.Add(new Node("countdown", 0, 36) { Scale = new(0.8f) });
            countdown.Tag(EventCounter.Words(model), 0, 0, room: 110);
        }, () => !UguiHud.IsVisiting && (Now < model.EndDate || (stays ??= IsWon(model)))); // it may have been won since
    }

    void Open(GameEventModel model)
    {
        if (Progress.IsCompleteDialog(model.EventId)) ShowEventWindow(model);
        else Scene.Routines.Start(this, PlayDialog(model, ShowEventWindow));
    }

    /// <summary>Whether its levels can be played, or its chest taken. Who comes after its last second is told so.</summary>
    public bool Admits(GameEventModel model)
    {
        if (IsActualEvent(model)) return true;
        if (Now >= model.EndDate && !Progress.IsFinishEvent(model.EventId)) AlertMessage.Show(Terms.Text("ui_event_over"));
        return false;
    }

    /// <summary>After the event's last second only its last level still counts: the chest then waits.</summary>
    public bool IsChainOpen(LoadMatch3Game level) => events.Find(model => model.EventId == level.EventId) is not { } played
        || Now < played.EndDate || level.LevelIndex == played.EventLevels.Count;

    public void ShowEventWindow(GameEventModel? model)
    {
        if (model == null || !Admits(model)) return;
        var window = DialogsManager.Get<EventWindow>();
        window.Init(model);
        window.Show();
    }

    /// <summary>The opening dialog, which is played once.</summary>
    public IEnumerable<Wait> PlayDialog(GameEventModel model, Action<GameEventModel>? then) =>
        SideStory.PlayDialog(DialogType.Event, model.EventDialog, () =>
        {
            Progress.AddFinishDialog(model.EventId);
            then?.Invoke(model);
        });

    /// <summary>A win counts, and a loss that has cost a life takes the event back to its start. Its levels pay nothing but the chest.</summary>
    /// <returns>The event that the result belongs to, if the configuration has it.</returns>
    public GameEventModel? NotifyFinishMatch3(Match3Result result)
    {
        if (!IsInit) Init();
        if (events.Find(model => model.EventId == result.EventId) is not { } played) return null;
        foreach (var won in result.CompletedGames) Progress.AddCompleteLevel(played.EventId, won.LevelId);
        if (result is { CompletedGames: [], FailedGames.Length: > 0, UsedLives: > 0 })
            Progress.ClearCompleteLevels(played.EventId, played.EventLevels);
        return played;
    }
}
