using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Cutscenes;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;

namespace SparkVale.Game.Finisher;

/// <summary>The night rounds that follow the story: after the last one the first comes again. It lives on the town's node.</summary>
public sealed class GameFinisherController(Town town) : Component
{
    List<GameFinisherModel> rounds = [];

    public static GameFinisherController Instance => Context.Current.Get<GameFinisherController>();

    static GameFinisherState Progress => State.Player.Finisher;

    public void Init() => rounds = BaseGameConfig.LoadOrNone(GameFinisherConfig.Name, data => new GameFinisherConfig(data)).Finishers;

    /// <summary>The first one when the profile names none that is known; null when there is none at all.</summary>
    public GameFinisherModel? GetCurrentFinisherQuest()
    {
        if (rounds.Count == 0)
        {
            Log.Warning("Finisher in config can't == 0");
            return null;
        }
        if (rounds.Find(round => round.FinisherId == Progress.CurrentPlayFinisherId) is { } current) return current;
        Progress.CurrentPlayFinisherId = rounds[0].FinisherId;
        return rounds[0];
    }

    /// <summary>Which of how many rounds that is, counted from 1.</summary>
    public (int Number, int Count) PlaceOf(GameFinisherModel round) => (rounds.IndexOf(round) + 1, rounds.Count);

    public bool IsCurrentFinisherComplete() =>
        GetCurrentFinisherQuest() is { } round && Progress.IsFinisherCompleteAllLevel(round.FinisherId, round.FinisherLevels);

    /// <summary>Opens the current round's window, the first time after its dialog.</summary>
    public void StartFinisher()
    {
        if (GetCurrentFinisherQuest() is not { } round)
        {
            AlertMessage.Show(Terms.Text("ui_finisher_none"));
            return;
        }
        Progress.IsFinisherStarted = true;
        if (Progress.IsCompleteDialog(round.FinisherId)) DialogsManager.Show<FinisherWindowUGUI>();
        else Scene.Routines.Start(this, PlayDialog(round.StartDialog, () =>
        {
            Progress.AddFinishDialog(round.FinisherId);
            DialogsManager.Show<FinisherWindowUGUI>();
        }));
    }

    /// <summary>One without lines only calls what follows.</summary>
    public static IEnumerable<Wait> PlayDialog(DialogDescription dialog, Action? then)
    {
        if (dialog.Dialog.Count > 0) yield return Wait.Run(SideStory.PlayDialog(DialogType.Finisher, dialog, then));
        else then?.Invoke();
    }

    /// <summary>Wins count and pay their dust, unless a loss has cost a life: that takes the round back to its start.</summary>
    public void NotifyFinishMatch3(Match3Result result)
    {
        if (result is { UsedLives: > 0, FailedGames.Length: > 0 })
        {
            Progress.ClearGameProgress();
            return;
        }
        foreach (var won in result.CompletedGames)
        {
            if (GetCurrentFinisherQuest() is { } round) Progress.AddCompleteLevel(round.FinisherId, won.LevelId);
            State.Player.Earn(Stock.Dust, won.GameCurrencyCount);
        }
    }

    /// <summary>Moves on to the next round. Call it in the frame in which this one's reward is credited.</summary>
    public void CompleteCurrentFinisher()
    {
        Progress.ClearGameProgress();
        Progress.ClearDialogProgress();
        if (rounds.Count == 0) Log.Warning("Finisher config can't have 0 finishers");
        else if (rounds.Count == 1) Log.Warning("Finisher config have 1 finisher quest");
        else Progress.CurrentPlayFinisherId = rounds[(rounds.IndexOf(GetCurrentFinisherQuest()!) + 1) % rounds.Count].FinisherId;
    }

    /// <summary>Shows the end of a round that is paid: its scroll drops in town and flies to the shop, and its last dialog is played.</summary>
    public void CompleteFinisher(GameFinisherModel round) => Scene.Routines.Start(this, End(round));

    IEnumerable<Wait> End(GameFinisherModel round)
    {
        const string Reason = "end of a night round";
        var (decoration, cell) = (new BuildingDescription { Id = round.Reward.Decoration.Id }, round.Reward.Camera.Position);
        using (Holds.Of(TouchLocker.Lock(Reason), town.Prizes.KeepClickable(Reason)))
        {
            using (ITownHud.Away(Reason))
                yield return Wait.Answer(done => CutsceneCaller.Run(decoration, scrollAmount: 1, (int)cell.X, (int)cell.Y, done));
            yield return Wait.Until(() => !town.Prizes.All.OfType<ScrollReward>().Any()); // during the dialog it would hang in the air
        }
        yield return Wait.Run(PlayDialog(round.FinishDialog, then: null));
    }
}
