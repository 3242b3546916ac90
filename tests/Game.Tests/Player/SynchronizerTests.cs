/*
 * Sends the synchronizer back and forth between the town, the board and the towns of other
 * players, with two bare nodes as places. The test class plays the server and the town's camera
 * flight, and can make one atlas fail to load. Trips are started by a call and followed frame by
 * frame until ComeTo finds the place open and all covers gone. What was sent, unloaded, played or
 * reported on the way is then compared.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Tests.Player;

/// <summary>Between town, board and other towns. Whatever happens, the player ends where something can be done.</summary>
public sealed class SynchronizerTests : PlayerTest, IGameServer, ITownFlight
{
    readonly Node town = new("Town") { IsActive = false }, board = new("Board") { IsActive = false };
    readonly Synchronizer synchronizer;
    /// <summary>
    /// The base constructor already calls OwnPorts, so this list and the sound must be set by
    /// initialisers; assigned in the constructor body they would come too late.
    /// </summary>
    readonly List<string> unloaded = [];
    readonly SilentSound sound = new();
    /// <summary>
    /// The atlas of this name throws when it is loaded. Tests change it in the middle of a trip.
    /// </summary>
    string damaged = "";
    int sentFromTown, sent;

    public SynchronizerTests()
    {
        // The scene exists by now, since the base constructor has started it. Both places go in
        // first, switched off, and the synchronizer is added last.
        Scene.Get(Layer.World).Add(town);
        Scene.Get(Layer.World).Add(board);
        synchronizer = new Synchronizer(town, board, this, new Atlases(Load, _ => []));
        Scene.Root.Add(synchronizer);
    }

    bool Load(string atlas) => atlas != damaged ? true : throw new FileNotFoundException("No sheet");

    protected override Ports OwnPorts(Ports ports) => ports with { UnloadAtlas = atlas => unloaded.Add(atlas), Sound = sound };

    // Only one other player has a town, and only the server's port knows when it answers.

    protected override IGameServer Server => this;

    /// <summary>
    /// The answer takes a second, and by then the clouds must have hidden the town. Player 7 can be
    /// visited, 9 comes with a number too large to be used, and any other id fails as a lost
    /// connection.
    /// </summary>
    void IGameServer.GetGameState(string gameId, Action<VisitedProfile> done, Action<ServerFault> failed) => Tween.Delay(1, () =>
    {
        Assert.False(town.IsActive);
        if (gameId == "7") done(new(new Table { ["name"] = "Ada" }, 5, IsBot: false));
        else if (gameId == "9") done(new(new Table { ["name"] = "Eve" }, double.MaxValue, IsBot: false));
        else failed(ServerFault.Connection);
    }).Start();

    void IGameServer.SaveGameState(Table profile, IEnumerable<string>? resourceIds)
    {
        sent++;
        // Tells a save made while the town is still in view from one made behind the clouds.
        if (town.IsActive) sentFromTown++;
    }

    void IGameServer.CheckUserIsTester(Action done) => done();
    string IGameServer.GetConfig(string name) => "";

    void ITownFlight.Rise(float seconds) { }
    void ITownFlight.Land(float seconds) { }

    void WaitUntil(Func<bool> condition)
    {
        // The limit is 1200 frames of 1/60 second. The condition is tested before the first frame,
        // so one that is already met costs no time.
        for (int frame = 0; !condition(); frame++)
        {
            Assert.True(frame < 1200, $"Waited for twenty seconds; locked by {string.Join(", ", TouchLocker.Reasons)}");
            Pass(1 / 60.0, 1);
        }
    }

    /// <summary>
    /// Arriving means that the place is active, touches and windows are free, the other place is
    /// off and neither cover is left. The transitions must have been loaded before this is called.
    /// </summary>
    void ComeTo(Node place)
    {
        Pass(1, 1 / 60.0); // the way begins with the next frame, and ends later
        WaitUntil(() => place.IsActive && TouchLocker.IsOpen && WindowsLocker.IsOpen);
        Assert.False((place == town ? board : town).IsActive);
        Assert.False(synchronizer.IsSynchronizing || synchronizer.IsSynchronizeStarted);
        Assert.False(synchronizer.cloudsTransition!.Node.IsActive || synchronizer.caseTransition!.Node.IsActive);
    }

    void Answer()
    {
        UISimpleButton? key = null;
        // The condition also stores the key it finds, so the click goes to the very key that ended
        // the wait.
        WaitUntil(() => (key = PlayedLevel.FindKey(Scene, "okey")) != null);
        key!.AttachedButton.Click();
    }

    [Fact]
    public void The_first_picture_stays_until_the_town_is_ready_and_the_suitcase_moves_in_pairs()
    {
        var splash = Scene.Get(Layer.Splash).Children;
        Pass(0.5, 1 / 60.0);
        Assert.Equal((1, false), (splash.Count, town.IsActive));
        ComeTo(town);
        Assert.Empty(splash);
        Assert.Equal(["start"], unloaded);

        List<(CaseState, bool, bool)> covered = [];
        synchronizer.Covered += () => covered.Add((synchronizer.caseTransition!.State, town.IsActive, board.IsActive));
        Assert.Equal("ShowIn Visible ShowOut Hidden", States(synchronizer.SwitchToMatch3));
        // One trip reports twice that it is covered, with the suitcase closed both times: first
        // when neither place is active, then when the board is already there behind it.
        Assert.Equal([(CaseState.Visible, false, false), (CaseState.Visible, false, true)], covered);
        Assert.Equal("RestartStart Visible RestartEnd Hidden", States(synchronizer.RestartMatchGame));
        Assert.Equal("HideIn Visible HideOut Hidden", States(synchronizer.SwitchToTown));
        // A restart of the board asks for the puzzle music again, hence the name twice in a row.
        Assert.Equal(["Map", "Puzzle", "Puzzle", "Map"], sound.Asked.Where(name => name is "Map" or "Puzzle"));

        string States(Action travel)
        {
            List<CaseState> seen = [];
            travel();
            WaitUntil(() =>
            {
                // The state is noted in each frame, and Distinct leaves the order in which the
                // states first appeared.
                seen.Add(synchronizer.caseTransition!.State);
                return !synchronizer.IsSynchronizeStarted;
            });
            return string.Join(' ', seen.Distinct());
        }
    }

    [Fact]
    public void A_visit_leads_home_again_also_from_a_town_that_is_not_reached()
    {
        ComeTo(town);
        Player.GameCurrency = 5;
        int before = sent;
        State.SwitchToAlien("7");
        // The player's own profile is sent the moment the visit is asked for.
        Assert.Equal((before + 1, 1), (sent, sentFromTown)); // the clouds have not come yet
        ComeTo(town);
        Assert.Equal(("Ada", true), (State.Current.Name, State.Current.IsAlien));

        Player.GameCurrency = 6;
        State.SwitchToAlien("8");
        Answer();
        ComeTo(town);
        // The failed visit leaves the player in Ada's town, and the count shows that nothing was
        // sent on leaving somebody else's town, although the coins had changed.
        Assert.Equal(("Ada", before + 1), (State.Current.Name, sent));

        State.SwitchToPlayer();
        ComeTo(town);
        Assert.Same(Player, State.Current);
    }

    [Fact]
    public void A_profile_that_cannot_be_read_holds_nobody_behind_the_clouds()
    {
        ComeTo(town);
        State.SwitchToAlien("9");
        Answer();
        ComeTo(town);
        Assert.Same(Player, State.Current);
        // The unusable profile leaves one error in the log, besides the message the player has to
        // confirm.
        Assert.Single(Errors.Take());
    }

    [Fact]
    public void A_player_who_is_forgotten_begins_anew()
    {
        ComeTo(town);
        var (id, before) = (State.GameID, Player.GameCurrency);
        Player.GameCurrency = 5;
        State.Reset();
        ComeTo(town);
        // Both ways to the state must lead to the new player; one that still held the old one
        // would show 5.
        Assert.Equal((before, before), (Player.GameCurrency, State.Current.GameCurrency));
        Assert.NotEqual(id, State.GameID);
    }

    [Fact]
    public void Damaged_pictures_hold_nobody_behind_a_cover()
    {
        damaged = "interface";
        WaitUntil(() => MessageBox.Visible);
        // Changed before the answer, so that the interface loads on the next attempt and the board
        // is now the one that fails.
        damaged = "board";
        Answer();
        ComeTo(town);

        synchronizer.SwitchToMatch3();
        Answer();
        // The board could not be loaded, so confirming the message leads back to the town.
        ComeTo(town);
        Assert.NotEmpty(Errors.Take());

        damaged = "";
        synchronizer.SwitchToMatch3();
        ComeTo(board);
    }

    [Fact]
    public void The_way_back_is_open_while_somebody_waits_for_the_town()
    {
        synchronizer.SwitchToMatch3(); // there is no suitcase yet
        ComeTo(town);
        synchronizer.SwitchToMatch3();
        // A second request during the trip must neither start another one nor disturb the first.
        synchronizer.SwitchToMatch3();
        ComeTo(board);

        int shown = 0;
        synchronizer.TownShown += _ => shown++;
        synchronizer.Synchronize();
        synchronizer.RestartMatchGame();
        ComeTo(board);
        synchronizer.SwitchToTown();
        WaitUntil(() => shown == 2);
        ComeTo(town);
    }

    [Fact]
    public void The_clouds_lock_only_what_they_are_asked_to_and_the_suitcase_waits_if_it_is_told_to()
    {
        ComeTo(town);
        var clouds = synchronizer.cloudsTransition!;
        // Each lock is asked for without the other, on the way in and on the way out, so a lock
        // that takes its neighbour along would show.
        foreach (var (touches, windows) in ((bool, bool)[])[(true, false), (false, true)])
        {
            clouds.CloudsIn(null, touches, windows);
            Assert.Equal((touches, windows), (TouchLocker.Locked, !WindowsLocker.IsOpen));
            WaitUntil(() => !clouds.AreMovingIn);
            clouds.CloudsOut(null, touches, windows);
            Assert.Equal((touches, windows), (TouchLocker.Locked, !WindowsLocker.IsOpen));
            WaitUntil(() => !clouds.AreMoving);
        }

        var suitcase = synchronizer.caseTransition!;
        double late = Seconds(done => suitcase.CaseRestartOpen(done, delay: 2)), prompt = Seconds(done => suitcase.CaseRestartClose(done));
        // Taking the difference cancels out the movement itself, so only the delay of 2 seconds
        // remains; the tolerance is three frames.
        Assert.Equal(2, late - prompt, tolerance: 0.05);

        double Seconds(Action<Action> move)
        {
            double start = Scene.Clock.Now;
            bool isDone = false;
            move(() => isDone = true);
            WaitUntil(() => isDone);
            return Scene.Clock.Now - start;
        }
    }

    [Fact]
    public void Clouds_that_are_asked_twice_drift_once()
    {
        ComeTo(town);
        var clouds = synchronizer.cloudsTransition!;
        List<string> answers = [];
        clouds.CloudsIn(() => answers.Add("covered"));
        // The clouds are already moving in, so this call only adds somebody to be told. That it
        // throws must not keep the clouds from leaving.
        clouds.CloudsIn(() =>
        {
            answers.Add("covered too");
            throw new InvalidOperationException("Who was called fails");
        });
        // Asked for while the clouds still come in, the way out has to wait until both callers
        // have been told.
        clouds.CloudsOut(() => answers.Add("free"));
        WaitUntil(() => answers.Count == 2);
        Assert.True(clouds.AreMovingOut);
        ComeTo(town);
        Assert.Equal(["covered", "covered too", "free"], answers);
        Assert.Single(Errors.Take());
    }
}
