/*
 * Supplies samples of the windows around a match-3 level: goals, leaving, losing, winning,
 * boosters and rewards. The helpers build on one another: Enter loads a level and switches to it,
 * Begin presses play and waits for the board, and BeginStage or RunOutOfMoves go on from there.
 * They must run in that order, because the dialogs belong to the game on the current screen.
 * Variants run on the state which their sample left behind, change the lives, advice or pack, and
 * open the window again.
 */
using SparkVale.Engine;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.MatchGame;

namespace SparkVale.Harness;

sealed class LevelSamples : IWindowSamples
{
    /// <summary>A level with all boosters and no tutorial.</summary>
    const int Usual = 41;

    public IEnumerable<WindowSample> Samples =>
    [
        new("M3GameTaskWindow", "first", game => Enter(game, 1)),
        new("M3GameTaskWindow", "boosters", game =>
        {
            Tutorials.Tutorial.CompleteSomeTutorials(Tutorials.Tutorial.Type.MapIntro, Tutorials.Tutorial.Type.MapFlashback); // else no advice
            Enter(game, Usual);
        }) { Variants = Hints },
        new("ExitWindow", "free", game => Begin(game).OnSettingsButtonClick()),
        new("ExitWindow", "life", game =>
        {
            var dialogs = Begin(game);
            // Waits for both conditions: a turn has been made, and the board is ready again. The
            // dialog then opens on a settled board with the level already begun.
            new PlayerBot(game) { IsQuick = false }.PlayUntil(() => game.Screen!.Game is { IsZeroTurn: false, IsReady: true });
            dialogs.OnSettingsButtonClick();
        }) { Variants = game => OtherLives(Dialogs(game).OnSettingsButtonClick) },
        new("ExitWindow", "chain", game => BeginStage(game).OnSettingsButtonClick()),
        new("ExitWindow", "quit", game =>
        {
            var dialogs = Begin(game);
            // One turn is made before closing is asked for, so the game is no longer at its zero
            // turn.
            game.Screen!.Game.MakeTurn();
            dialogs.AskBeforeClosing();
        }),
        new("M3LeaveWarningWindow", "quit", game => BeginStage(game).AskBeforeClosing()),
        new("M3LeaveWarningWindow", "chain", game => BeginStage(game).ShowLeaveWarning())
        {
            Variants = _ => OtherLives(DialogsManager.Show<Match3LeaveWarningWindow>),
        },
        new("M3GameLostWindow", "first", game => RunOutOfMoves(game, timesBought: 0))
        {
            Variants = _ => OtherLives(DialogsManager.Show<Match3GameLostWindow>),
        },
        new("M3GameLostWindow", "hammers", game =>
        {
            // Set before the level is entered, so that the two hammers are there when the moves
            // run out.
            State.Player.BombBonusCount = 2;
            RunOutOfMoves(game, timesBought: 0);
        }),
        new("M3GameLostWindow", "third", game => RunOutOfMoves(game, timesBought: 2)),
        new("M3GameLostWindow", "warned", game =>
        {
            // The lost window comes first, and giving up in it leads to the warning that this
            // sample shows.
            RunOutOfMoves(game, timesBought: 2, QuestType.GameEvent);
            game.Press("ui_m3_give_up");
        }),
        new("M3GameLostWindow", "too late", game =>
        {
            RunOutOfMoves(game, timesBought: 0, QuestType.GameEvent);
            // Replaced only after the moves have run out, so the level is entered and lost under
            // the former check, and the chain counts as closed from then on.
            Quests.GameQuestsSingleton.Instance.OpenChains[QuestType.GameEvent] = _ => false;
        }),
        new("M3GameLostWindow", "stuck", game => Begin(game).ShowLoseGameDialog()),
        new("LostLiveWindow", "some", game => Begin(game).ShowLostLife()),
        new("LostLiveWindow", "none", game =>
        {
            var dialogs = Begin(game);
            // Lives are emptied after the level has begun, because beginning is done with the
            // lives the player had.
            State.Player.EnergyState.ChangeEnergy(0, forceDropTimer: false);
            dialogs.ShowLostLife();
        }),
        new("M3UseIntroBonusOnReplayWindow", "buy", game => Begin(game).OfferBooster()) { Variants = Advice },
        new("M3BuyBonusesWindow", "hammer", game => Begin(game).ShowBonusStoreDialog(Match3PurchaseableBonusType.Bomb)) { Variants = Packs },
        new("M3GameCompleteWindow", "won", game => Begin(game).ShowWinGameDialog(() => { })),
        new("M3LocalPushWindow", "asked", game =>
        {
            Begin(game);
            DialogsManager.Show<M3LocalPushWindow>();
        }),
        new("M3RewardGameWindow", "star", game => Begin(game).ShowFinalDialog(() => { })),
        new("M3RewardGameWindow", "click", game => Begin(game, hasNext: false).ShowFinalDialog(() => { })),
        .. ((bool[])[true, false]).Select(hasNext =>
            new WindowSample("M3RewardGameWindow", hasNext ? "poster" : "poster click", game => Begin(game, hasNext).ShowFinalDialog(() => { }))
            {
                // The ports are copied with only the adverts exchanged; the others stay as they
                // were given.
                Prepare = game => game.OwnPorts = ports => ports with { Adverts = new Game.Offers.Posters() },
            }),
    ];

    /// <summary>
    /// Needs a running match-3 screen whose dialogs are a DialogAdapter; before Enter there may be
    /// no screen to read it from.
    /// </summary>
    static DialogAdapter Dialogs(PlayedGame game) => (DialogAdapter)game.Screen!.Game.Dialogs;

    /// <summary>Up to the window with the goals.</summary>
    static void Enter(PlayedGame game, int level, bool hasNext = true, QuestType questType = QuestType.PlayLine)
    {
        // The level data must be in place before the switch to match-3 below, which starts from
        // it. The path is the level number as text, so level 41 has the path "41".
        game.Levels.InitFromTown(new()
        {
            LevelPath = $"{level}",
            Number = level,
            Stars = 1,
            QuestType = questType,
            ShowExitToTownButton = true,
            ShowPlayNextLevelButton = hasNext,
        });
        game.Game.Synchronizer.SwitchToMatch3();
    }

    /// <summary>Up to the first move.</summary>
    static DialogAdapter Begin(PlayedGame game, bool hasNext = true, QuestType questType = QuestType.PlayLine)
    {
        Enter(game, Usual, hasNext, questType);
        game.Press("ui_play");
        // Pressing play does not finish the start at once. Both the board and the touch lock are
        // awaited, or later calls and presses could come while input is still closed.
        game.WaitUntil(() => game.Screen!.Game.IsReady && TouchLocker.IsOpen);
        return Dialogs(game);
    }

    /// <summary>Up to the second move, with a life and won stages at stake.</summary>
    static DialogAdapter BeginStage(PlayedGame game)
    {
        // A game event is used because its won stages can be lost, unlike the default play line.
        var dialogs = Begin(game, questType: QuestType.GameEvent);
        game.Screen!.Game.MakeTurn();
        return dialogs;
    }

    static void RunOutOfMoves(PlayedGame game, int timesBought, QuestType questType = QuestType.PlayLine)
    {
        // The count is set before the moves are given up, so that the offer made by Continue takes
        // it into account. With timesBought at 2, the offer shown is the third.
        Begin(game, questType: questType).AdditionalStepsBoughtTimes = timesBought;
        game.Screen!.Game.MakeTurn(); // which takes a life
        // Giving up the turns only ends the moves; Continue then lets the game go on to the lost
        // window.
        game.Screen.Game.GiveUpTurns();
        game.Screen.Game.Continue();
    }

    /// <summary>
    /// Needs the goals window of the "boosters" sample, whose hints are the children of RootHints.
    /// </summary>
    static IEnumerable<string> Hints(PlayedGame game)
    {
        var all = DialogsManager.Get<Match3GameTaskWindow>().RootHints.Children;
        foreach (var (place, shown) in all.Index())
        {
            // Switches the whole row on each pass, so exactly one hint is active: on the second
            // pass the first goes off and the second comes on, labelled "hint 2".
            foreach (var hint in all) hint.IsActive = hint == shown;
            DialogsManager.Show<Match3GameTaskWindow>();
            yield return $"hint {place + 1}";
        }
    }

    /// <summary>
    /// Shows the same window twice, first with no lives left and then with endless ones. The action
    /// passed in has to work without a new level being started, since only the lives change between
    /// the two.
    /// </summary>
    static IEnumerable<string> OtherLives(Action open)
    {
        State.Player.EnergyState.ChangeEnergy(0, forceDropTimer: false);
        open();
        yield return "the last life";
        State.Player.EnergyState.OnEnergyInfinity(7200);
        open();
        yield return "endless lives";
    }

    static IEnumerable<string> Advice(PlayedGame game)
    {
        foreach (var type in Enum.GetValues<MatchGame.Match3StartingBonusType>())
        {
            // The controller's own choice is overwritten before the offer is opened, so that each
            // starting bonus gets its turn as the advised one.
            game.Screen!.Game.IntroductoryBonusesController.MostEffectiveBonus = type;
            Dialogs(game).OfferBooster();
            yield return $"{type}";
        }
    }

    /// <summary>
    /// Opens the store dialog once for each purchasable bonus, on the level that the "hammer"
    /// sample began.
    /// </summary>
    static IEnumerable<string> Packs(PlayedGame game)
    {
        foreach (var type in Enum.GetValues<Match3PurchaseableBonusType>())
        {
            Dialogs(game).ShowBonusStoreDialog(type);
            yield return $"{type}";
        }
    }
}
