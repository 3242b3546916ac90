/*
 * Tests the harness itself by making mistakes on purpose and by comparing whole games. The first
 * tests expect a wrong name or a covered target to surface as an exception whose message names the
 * culprit. The later ones check the clock, the separation of two games in one process, the
 * prepared profiles and the repeatability of a seed. State and Content show the game that was
 * entered last, which matters wherever two games are alive.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Game.Tests;

/// <summary>What all played tests rely on: faults are noticed, profiles are the game's own work, and a seed gives one game.</summary>
public sealed class HarnessTests : PlayedGame
{
    /// <summary>
    /// Each case misspells one of the two names and leaves the other right, so the message has to
    /// name the wrong one.
    /// </summary>
    [Theory]
    [InlineData("icon/haert", "ui_ok", "icon/haert")]
    [InlineData("icon/heart", "ui_ko", "ui_ko")]
    public void A_misspelt_picture_or_term_fails_the_next_click(string picture, string term, string named)
    {
        Start();
        var node = Scene.Get(Layer.Hud).Add(new Node("test", 640, 360));
        node.Add(new Sprite(picture));
        node.Add(new Label("", 20, Ink.Light).Say(term));
        Assert.Contains(named, Assert.Throws<InvalidOperationException>(() => Click(new(640, 360))).Message);
    }

    [Fact]
    public void A_misspelt_sound_fails_its_frame()
    {
        Start();
        Sound.Play("FlyEmd");
        Assert.Contains("FlyEmd", Assert.Throws<InvalidOperationException>(() => Advance()).Message);
    }

    [Fact]
    public void What_is_covered_cannot_be_clicked()
    {
        Start();
        Assert.Contains(Clickables(), target => target.Node == Game.Hud.PlayKey.Node);
        // The key was clickable just before, so the lock alone makes the list empty. The timeout
        // has to name both the covering node and the holder of the lock.
        using (TouchLocker.Lock("a test"))
        {
            Assert.Empty(Clickables());
            string failure = Assert.Throws<TimeoutException>(() => Click(Game.Hud.PlayKey)).Message;
            Assert.Contains("covered by TouchBlocker", failure);
            Assert.Contains("a test", failure);
        }
        Click(Game.Hud.PlayKey);
        WaitUntil(() => Screen != null);
    }

    [Fact]
    public void Time_passes_while_the_game_runs_and_while_it_is_closed()
    {
        Start();
        var life = TimeSpan.FromSeconds(GameConfig.LifeRestoreTime);
        State.Player.EnergyState.ChangeEnergy(0, forceDropTimer: true);
        // The extra tenth keeps the sums off the boundary: 1.1 lives' time gives 1, then 2.1 gives
        // 2 and 3.1 gives 3, even if a few frames pass in between.
        Skip(life * 1.1);
        Assert.Equal(1, State.Player.EnergyState.GetCurrentEnergy());
        Restart(after: life);
        Assert.Equal(2, State.Player.EnergyState.GetCurrentEnergy());
        CutOff(after: life);
        Assert.Equal(3, State.Player.EnergyState.GetCurrentEnergy());
    }

    [Fact]
    public void Each_game_has_its_own_copy_of_a_profile_and_its_own_content()
    {
        Start(Profiles.AtLevel(10));
        Assert.Equal(10, State.Player.Level);
        // Moves this game on to level 11 before the other starts from the same profile, which
        // would show 11 if the two shared it.
        new PlayerBot(this).PlayUntil(() => State.Player.Level == 11);

        using var other = new PlayedGame();
        other.OverrideContent("note.json", "[]");
        other.Start(Profiles.AtLevel(10));
        Assert.Equal((10, "[]"), (State.Player.Level, Content.Text("note")));
        // Makes the first game current again. Its level is still 11, and the other game's note
        // does not exist here.
        Enter();
        Assert.Equal((11, null), (State.Player.Level, Content.Text("note")));
    }

    [Theory, InlineData("loc00q01"), InlineData("loc01q03")]
    public void A_profile_at_a_quest_has_taken_it_and_won_none_of_its_levels(string id)
    {
        Start(Profiles.AtQuest(id));
        WaitUntil(() => IsTownAtRest);
        var quest = GameQuestsSingleton.Instance.QuestsManager.CurrentQuest!;
        Assert.Equal((id, QuestState.Started, 0), (quest.ID, quest.State, quest.DoneLevelsCount));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_same_seed_gives_the_same_game(bool isOnline)
    {
        string first = Play(seed: 5);
        Assert.Equal(first, Play(seed: 5));
        // Shows that the fingerprint depends on the seed; if it did not, the equality above would
        // prove nothing.
        Assert.NotEqual(first, Play(seed: 6));

        string Play(ulong seed)
        {
            using var game = new PlayedGame { Seed = seed };
            // Offline there is no server, and the orders below fall away through the null checks.
            var server = isOnline ? new LocalServer() : null;
            server?.Serve(game);
            game.Start();
            server?.Order($"gift?game_state_id={State.GameID}&type=hammer&count=1");
            server?.Order("trial/start?name=Same");
            game.Restart(after: TimeSpan.FromHours(1));
            new PlayerBot(game) { IsQuick = false }.PlayUntil(() => State.Player.Level == 2);
            // The random actions draw on a source with the same seed, so the 100 of them repeat as
            // well.
            var random = new RandomSource(seed);
            for (int i = 0; i < 100; i++) game.ActAtRandom(random);
            game.Game.Quit();
            // Sorted by name, since a folder need not list its files in the same order twice. The
            // names decide the order, and the contents alone go into the result.
            var files = TempFolder.ReadAll(game.Home.Path).OrderBy(file => file.Key).Select(file => Convert.ToBase64String(file.Value));
            return string.Join('\n', [State.DeviceID, $"{game.Scene.Clock.Frame}", .. game.Sound.Asked, .. files]);
        }
    }
}
