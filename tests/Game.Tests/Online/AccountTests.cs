/*
 * Plays log-ins, profile choices and friend lists against a test server, and checks both the game
 * and the server's records. Server.Records.Links maps an account to a game ID, so assertions on it
 * tell which profile the account ended up with. Tests about two profiles call PlayElsewhere first,
 * then start their own game and log in to the same account, which brings up the choice. Faults and
 * delays are set on Server between two steps, to strike the requests that follow.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Accounts;
using SparkVale.Game.Player;
using SparkVale.Game.Settings;
using SparkVale.Game.Social;
using SparkVale.StandIn;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Online;

public sealed class AccountTests : OnlineTest
{
    /// <summary>
    /// The account's key in Server.Records.Links, made of the service and the user ID; 101 is
    /// Robin.
    /// </summary>
    const string Link = "facebook:101";

    static bool IsLoggedIn => SocialService.CurrentSocial.IsLoggedIn;

    /// <summary>The account has a profile of level 20 from another device.</summary>
    string PlayElsewhere()
    {
        // State and Prefs are static and speak of this other game until the test starts its own,
        // so call this before Begin or Start.
        using var other = Server.Serve(new PlayedGame { Seed = 2 });
        other.Start(Profiles.AtLevel(20));
        // A game ID and device ID of its own make this a second device; the restart lets the game
        // take them up before it logs in.
        Prefs.defaultPrefs.Set("gameid", "77");
        Prefs.defaultPrefs.Set("device-id", "elsewhere");
        other.Restart();
        other.LogIn();
        other.WaitUntil(() => Me.Name == "Robin");
        // Read while the other game is still there, as the using disposes of it on return.
        return State.GameID;
    }

    [Fact]
    public void The_first_log_in_links_the_profile_pays_once_and_finds_friends()
    {
        Begin();
        int coins = Me.PremiumCurrency, linked = 0;
        SocialService.Instance.Linked += () => linked++;
        this.LogIn();
        Settle();
        Assert.Equal(("Robin", coins + 20, State.GameID, 1), (Me.Name, Me.PremiumCurrency, Server.Records.Links[Link], linked));
        Assert.Equal("Robin", Server.Last("save")["facebook"]);
        Assert.Equal(["Henrietta", "Juniper", "Maelis", "Old Tobias", "Марфа"], Friends.Get()!.Select(friend => friend.name));
        // 9007199254740993 is 2^53 + 1, which a double can't hold, so this fails if the IDs pass
        // through floating point.
        Assert.Contains("\"facebook\":[102,103,9007199254740993,", Server.Last("get_friends").Form["data"]);
        Assert.Contains("\"googleplayid\":[\"102\",", Server.Last("get_friends").Form["data"]);

        // With the friend request failing, the five friends seen after the restart have to come
        // from what was kept earlier.
        Server.Faults.Set("get_friends", Fault.Error);
        Restart();
        Settle();
        Assert.Equal((true, 5), (IsLoggedIn, Friends.Get()!.Count));
        DialogsManager.Show<SettingsWindow>();
        Press("settings_fb_disconnect");
        WaitUntil(() => !IsLoggedIn);
        Assert.False(Server.Records.Links.ContainsKey(Link));
        // Linking the same account again must not pay the 20 coins a second time.
        this.LogIn();
        Settle();
        Assert.Equal(coins + 20, Me.PremiumCurrency);
    }

    [Fact]
    public void A_log_out_brings_back_the_name_that_was_typed()
    {
        Begin();
        // The log-in replaces Name but not what was typed, so the log-out has something to go back
        // to.
        Me.EnteredName = Me.Name = "Ada";
        this.LogIn();
        Settle();
        Assert.Equal("Robin", Me.Name);
        DialogsManager.Show<SettingsWindow>();
        Press("settings_fb_disconnect");
        WaitUntil(() => !IsLoggedIn);
        Assert.Equal("Ada", Me.Name);
    }

    [Fact]
    public void A_server_that_takes_its_time_is_waited_for_in_sight()
    {
        Begin();
        Server.Faults.Set("test/accounts", Fault.Slow);
        DialogsManager.Show<SettingsWindow>();
        Press("settings_fb_connect");
        Pass(0.5);
        Picture("account-busy");
        Assert.NotNull(FindButton("settings_fb_busy"));
        WaitUntil(() => DialogsManager.IsWindowActive("AccountWindow"));
    }

    [Fact]
    public void The_check_for_any_service_answers_once_and_a_failure_ends_the_link()
    {
        Begin();
        this.LogIn();
        Settle();
        // A list catches a callback that runs twice as well as one that brings the wrong answer.
        List<bool> answers = [];
        SocialService.OpenSelectGameStateWindow(answers.Add);
        Settle();
        Assert.True(IsLoggedIn);
        Server.Faults.Set("loadgamestatesbytype", Fault.Error);
        SocialService.OpenSelectGameStateWindow(answers.Add);
        WaitUntil(() => !IsLoggedIn);
        Assert.Equal([true, false], answers);
    }

    [Fact]
    public void A_log_in_takes_the_place_of_a_typed_name()
    {
        Begin();
        DialogsManager.Show<EnterNameWindowUUI>();
        Press("settings_fb_connect");
        WaitUntil(() => Clickables().Exists(target => Clickable.Says(target.Node, "Robin")));
        // Picking the account has to close the name window too, as no window may be left at the
        // end.
        Click(Clickables().Find(target => Clickable.Says(target.Node, "Robin"))!);
        Settle();
        Assert.Equal(("Robin", false), (Me.Name, DialogsManager.IsAnyWindowActive()));
        Assert.Equal(("101", "Robin"), (SocialServiceOld.UserID, SocialServiceOld.UserName));
    }

    [Fact]
    public void The_friends_of_one_service_go_with_it_and_each_update_is_run_to_its_end()
    {
        Begin();
        this.LogIn();
        Settle();
        OKService.DisconnectOK();
        Assert.Equal(5, Friends.Get()!.Count);
        // Removing a service's friends is not an update, so the time kept here must not move.
        double saved = Prefs.defaultPrefs.Get("friends-time", 0.0);
        Friends.RemoveServiceFriends(FacebookService.SocialKey);
        Assert.InRange(Friends.Get()!.Count, 0, 4);
        Assert.Equal(saved, Prefs.defaultPrefs.Get("friends-time", 0.0));
        int news = 0;
        // The second update starts without waiting for the first, and both callbacks still have to
        // run.
        Friends.Update(onlyForNewFriends: false, () => news++);
        Friends.Update(onlyForNewFriends: false, () => news++);
        WaitUntil(() => news == 2);
        Assert.Equal(5, Friends.Get()!.Count);

        // Whom the service names comes first, and then who is known from earlier.
        Server.Say("test/me/friends", """{"data":[{"id":"9007199254740997","name":"Zoe"}]}""");
        Friends.ForceUpdateCache();
        Settle();
        // The service now names one friend only, yet those known from earlier are not dropped.
        Assert.Equal(5, Friends.Get()!.Count);
        Assert.Contains("\"facebook\":[9007199254740997,9007199254740993,", Server.Last("get_friends").Form["data"]);
    }

    [Fact]
    public void The_other_profile_is_loaded_only_for_the_typed_word_and_the_old_one_is_kept()
    {
        PlayElsewhere();
        Begin();
        string gameId = State.GameID;
        this.LogIn();
        Press("ui_replace_load");
        Pass(1);
        // This text is not accepted: neither Enter nor another press on the button may load the
        // other profile, and the level stays 10.
        Type("confirm ");
        Type(Key.Enter);
        Press("ui_replace_load");
        Type(Key.Escape);
        Pass(1);
        Assert.Equal(10, Me.Level);

        this.LoadOtherProfile();
        Settle();
        // The level 20 profile arrives under this game's own ID, and the account's link moves to
        // that ID.
        Assert.Equal((20, gameId, gameId), (Me.Level, State.GameID, Server.Records.Links[Link]));
        Assert.Equal(20, ProfileText.Read(Server.Records.Profiles[gameId].State)!["level"]);
        // The replaced level 10 profile must remain as the one debug save.
        Assert.Equal(10, Prefs.ReadOtherPath(Assert.Single(Prefs.DebugSaveNames()))!["level"]);
        // Cutting the game off shows that the loaded profile had already been saved, not just put
        // in memory.
        CutOff();
        Settle();
        Assert.Equal(20, Me.Level);
    }

    [Fact]
    public void A_choice_that_was_left_open_is_asked_again_and_keeping_moves_the_account_here_for_the_typed_word()
    {
        string other = PlayElsewhere();
        Begin();
        string name = Me.Name;
        this.LogIn();
        WaitUntil(() => FindButton("ui_replace_keep") != null);
        // The choice is still open here, so the restart has to bring it back without another
        // log-in.
        Restart();
        WaitUntil(() => FindButton("ui_replace_keep") != null);
        Type(Key.Enter);
        Press("ui_replace_keep");
        Pass(1);
        Picture("account-forgets");
        // Without the typed word, neither Enter nor the button may take the account from the other
        // profile.
        Type(Key.Enter);
        Press("ui_replace_forget_it");
        Type(Key.Escape);
        Pass(1);
        Assert.Equal(other, Server.Records.Links[Link]);
        this.KeepLesserProfile();
        Settle();
        Assert.Equal((10, name, State.GameID), (Me.Level, Me.Name, Server.Records.Links[Link]));
    }

    /// <summary>The choice can't be closed, so it may wait for days.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_has_gone_on_elsewhere_while_the_choice_was_open_is_asked_anew(bool keeps)
    {
        string other = PlayElsewhere();
        // Both towns are at level 20, so keeping this one takes a single press and no typed word,
        // unlike keeping a lesser one.
        Start(Profiles.AtLevel(20));
        this.LogIn();
        WaitUntil(() => FindButton("ui_replace_keep") != null);
        // Only the record's level becomes 30. The state is given "later" as a mark, and finding it
        // in the profile at the end proves that the newer state was loaded and not the one first
        // offered.
        var town = Server.Records.Profiles[other];
        (town.Level, town.State) = (30, ProfileText.Write(ProfileText.Read(town.State)!.With(new() { ["later"] = 1 })));
        // Replies that take two seconds leave a moment, three seconds after the choice, when the
        // old window is gone and the new one has not come.
        Server.Tamper = (_, reply) => reply with { Delay = TimeSpan.FromSeconds(2) };
        if (keeps) Press("ui_replace_keep");
        else this.LoadOtherProfile();
        Pass(3);
        Assert.Empty(Clickables()); // the newer town is on its way
        WaitUntil(() => Clickable.Says(Scene.Get(Layer.Windows), Terms.Text("ui_replace_text", 20, 30)), patience: 10);
        Assert.Equal(other, Server.Records.Links[Link]);
        this.LoadOtherProfile();
        Settle();
        Assert.Equal((1, State.GameID), (Me.Get("later", 0), Server.Records.Links[Link]));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_choice_that_the_server_does_not_answer_is_waited_for_in_sight_and_put_again(bool keeps)
    {
        string other = PlayElsewhere();
        Start(Profiles.AtLevel(20));
        this.LogIn();
        WaitUntil(() => FindButton("ui_replace_keep") != null);
        Server.Faults.Set("loadgamestatesbytype", Fault.Silent);
        if (keeps) Press("ui_replace_keep");
        else this.LoadOtherProfile();
        Pass(15);
        Picture("account-patience");
        Assert.True(Clickable.Says(Scene.Get(Layer.Tools), Terms.Text("settings_fb_busy")));
        Assert.Empty(Clickables());
        Press("okey");
        Settle();
        // Without an answer nothing is decided: the level and the link are as they were before the
        // choice.
        Assert.Equal((20, other), (Me.Level, Server.Records.Links[Link]));
        // Leaving the game and coming back is what puts the choice again.
        Scene.Pause(true);
        Scene.Pause(false);
        WaitUntil(() => FindButton("ui_replace_keep") != null);
    }

    [Theory, InlineData("at once"), InlineData("from a visit"), InlineData("and chooses before the second look is answered")]
    public void Who_comes_back_twice_chooses_once(string how)
    {
        string other = PlayElsewhere();
        Start(Profiles.AtLevel(20)); // the other town has come no further
        this.LogIn();
        Press("ui_replace_keep");
        Settle();
        // Hands the account back to the other profile, so that the next return to the game has
        // something to ask about.
        Server.Records.Links[Link] = other;
        // The wording of the test data picks the path here and below, so a changed text in
        // InlineData can change what is tested.
        bool isQuick = how.Contains("chooses");
        Server.Tamper = (_, reply) => reply with { Delay = TimeSpan.FromSeconds(isQuick ? 3 : 0.5) };
        ComeBack();
        // With the 0.2 seconds inside ComeBack, the second return comes 1.7 seconds after the
        // first. Replies take 3 seconds, which leaves a gap to choose in before the second look is
        // answered. In the other cases the delay is half a second and the two looks overlap more
        // closely.
        if (isQuick) Pass(1.5);
        if (how == "from a visit")
        {
            State.SwitchToAlien(Neighbours.Bot.GameId);
            WaitUntil(() => State.Current.IsAlien && Game.Hud.IsShown);
            Pass(2); // the choice waits for the way home
            State.SwitchToPlayer();
        }
        else ComeBack();
        WaitUntil(() => FindButton("ui_replace_keep") != null);
        if (!isQuick) Pass(2);
        Press("ui_replace_keep");
        Settle(); // a second one would hold the touches
        Assert.Equal(State.GameID, Server.Records.Links[Link]);

        void ComeBack()
        {
            Scene.Pause(true);
            Scene.Pause(false);
            Pass(0.2);
        }
    }

    [Fact]
    public void A_damaged_profile_is_not_offered()
    {
        string other = PlayElsewhere();
        Begin();
        // The damaged reply has to end the log-in with a message and leave the link alone, so the
        // other device keeps its account.
        Server.Faults.Set("loadgamestatesbytype", Fault.Damaged);
        this.LogIn();
        Press("okey");
        Assert.Equal((false, other), (IsLoggedIn, Server.Records.Links[Link]));
    }

    [Fact]
    public void An_account_whose_profile_was_never_saved_moves_here_at_once()
    {
        string other = PlayElsewhere();
        Begin();
        // Without a saved state there is nothing to choose between, so the link moves with no
        // window to answer.
        Server.Records.Profiles[other].State = null;
        this.LogIn();
        Settle();
        Assert.Equal((10, "Robin", State.GameID), (Me.Level, Me.Name, Server.Records.Links[Link]));
    }

    /// <summary>
    /// While typing, a run of spaces shrinks to one, and "ё" and the emoji are dropped; the long
    /// name ends after twelve characters. A space at the start is still shown then, and goes when
    /// the field is left: " Ada Li" becomes "Ada Li".
    /// </summary>
    [Theory]
    [InlineData("  Ada   Li", " Ada Li", "Ada Li"), InlineData("Пёс 😀Шарик-Бобик-Барбос", "Пс Шарик-Боб", "Пс Шарик-Боб"),
        InlineData("  ", " ", null)]
    public void A_name_is_filtered_as_it_is_typed(string typed, string shown, string? name)
    {
        Begin();
        int signals = 0;
        Tutorial.Instance.Signalled += signal => signals += signal == Tutorial.Signal.NameEntered ? 1 : 0;
        DialogsManager.Show<EnterNameWindowUUI>();
        Pass(1);
        Type(typed);
        var field = DialogsManager.Get<EnterNameWindowUUI>().InputField;
        Assert.Equal(shown, field.Text);
        // Leaving the field and advancing applies the last trimming; the field is made active
        // again so that Enter reaches it.
        field.IsActive = false;
        Advance();
        Assert.Equal(name ?? "", field.Text);
        field.IsActive = true;
        Type(Key.Enter);
        // A name of nothing but spaces is not taken: the name stays "Spark Vale" and NameEntered
        // is not signalled.
        Assert.Equal((name ?? "", name ?? "Spark Vale", name == null ? 0 : 1), (Me.EnteredName, Me.Name, signals));
    }
}
