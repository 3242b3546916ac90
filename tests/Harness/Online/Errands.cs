/*
 * Maps methods of the server to actions that make the game call them, and plays on until the game
 * is calm again. A caller runs an errand's Begin and then Finish, as FaultTable does, and compares
 * the server's count of requests before and after. Begin may first change the server's records or
 * the player's data, so that the game has a reason for the call. Waiting goes through Hurry, which
 * moves the game's clock and throws when its patience runs out.
 */
using System.Text;
using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.Game.Accounts;
using SparkVale.Game.Leaderboard;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.StandIn;

namespace SparkVale.Harness;

/// <summary>For each method of the server: what a player or a developer does that makes the game call it.</summary>
public static class Errands
{
    /// <param name="Begin">Sets it going. The windows that follow are answered by <see cref="Finish"/>.</param>
    public sealed record Errand(string Method, Action<PlayedGame, LocalServer> Begin);

    /// <summary>
    /// Seconds of game time in one step of Hurry. Finish derives its number of calm frames from it,
    /// so the calm time stays about a second if this changes.
    /// </summary>
    const double LongFrame = 0.1;
    const string Link = "facebook:101", Config = "default-gamecurrency";

    static ServerIO Server => ServerIO.Instance;

    public static IReadOnlyList<Errand> All { get; } =
    [
        new("load", (_, _) => State.SwitchToAlien(Neighbours.All[3].GameId)),
        new("save", (_, _) => State.Player.Save(force: true)),
        new("ping", (game, server) =>
        {
            // Pings may have gone out earlier, so only a rise in the count shows that a new one
            // was sent.
            int before = server.Count("ping");
            Server.PingServer.StartPing(() => true);
            Hurry(game, () => server.Count("ping") > before, patience: 200);
        }),
        new("check_ab_testing", JoinTrial),
        new("load_ab_file", JoinTrial),
        new("get_ab_test_status", (game, server) =>
        {
            // The id of an earlier trial gives the synchronization something to ask the status of.
            ABTestingData.Instance.AddUserData(ABTestingData.FilterType.AbTestId, "earlier");
            game.Game.Synchronizer.Synchronize();
        }),
        new("get_bonus_resource", FetchGift),
        new("activate_bonus_resource", FetchGift),
        new("prestige", (_, _) => Server.ServerPrestigeController.PublishPrestige(100)),
        new("prestigeboards", (_, _) => DialogsManager.Show<LeaderboardWindow>()),
        new("leaderboards", (game, _) =>
        {
            DialogsManager.Show<LeaderboardWindow>();
            game.Press("ui_leaderboard_tab_friends");
            DialogsManager.Get<LeaderboardWindow>().FriendsTab.TryLoadBoard(ServerModels.TimeInterval.Week, friendsOnly: false);
        }),
        .. ((string[])["test/accounts", "test/me", "test/me/friends", "get_friends", "social_connect"])
            .Select(method => new Errand(method, (_, server) => LogIn(server, linkedTo: null))),
        new("loadgamestatesbytype", (_, server) => LogIn(server, Neighbours.All[0].GameId)),
        new("replacesocialid", (_, server) => LogIn(server, Neighbours.All[0].GameId)),
        new("social_disconnect", (game, server) =>
        {
            // Disconnecting needs a finished log-in, so Finish runs here too, before the caller's
            // own.
            LogIn(server, linkedTo: null);
            Finish(game, server);
            SocialService.CurrentSocial.Disconnect();
        }),
        new("test/me/feed", (_, _) => FacebookService.Instance.PostScore("Level 3")),
        new("test/me/likes", (_, _) => FacebookService.Instance.Like("page")),
        new("test/picture", (game, _) =>
        {
            var node = game.Scene.Get(Layer.Hud).Add(new Node("friend"));
            node.Add(new Avatar(node)).friend = new("test", "101") { imageUrl = LocalServer.Address + "test/picture?account=101" };
        }),
        new("load_levels", (_, server) =>
        {
            server.Records.Levels["listed"] = "";
            Server.ServerLoadLevelController.GetLevelsName();
        }),
        new("save_levels", (_, _) => Server.ServerLoadLevelController.SaveLevelToServer("own")),
        new("load_level", (_, server) =>
        {
            // The save comes first because the next line copies the server's record of this
            // profile, which then serves as the level to load.
            State.Player.Save(force: true);
            server.Records.Levels["own"] = server.Records.Profiles[State.GameID].State!;
            Server.ServerLoadLevelController.LoadLevel("own");
        }),
        new("saveConfig", (_, _) => TestZipData.Send("{}", Config, LocalServer.Key)),
        new("loadConfig", (_, server) =>
        {
            // The record is filled directly, in zipped form, so this errand does not depend on
            // saveConfig having run before.
            server.Records.Configs[Config] = Foundation.CompressData.Zip("{}");
            Server.ServerGameConfigController.LoadGameConfig(Config);
        }),
    ];

    /// <summary>
    /// Answers every window as a player who wants to keep their town, and goes home from a visit, until nothing is held and no reply is
    /// awaited. Throws if that does not come.
    /// </summary>
    public static void Finish(PlayedGame game, LocalServer server)
    {
        // Calm frames in a row; one that is not calm sets the count back to zero. The end needs
        // more than 1 / 0.1 = 10 of them, so a window that opens a little late is still answered.
        int calmFrames = 0;
        // A message calls back some time after it has gone.
        Hurry(game, until: () => calmFrames > 1 / LongFrame, patience: 40, each: () =>
        {
            calmFrames = IsCalm(game) && server.Underway == 0 ? calmFrames + 1 : 0;
            if (DialogsManager.IsAnyWindowActive())
            {
                // At most one answer is given in a frame, and the next frame looks again, since a
                // click may open another window. The leaderboard is left by Escape, but only once
                // the server is not waiting, so that its request is not cut short.
                if (FindAnswer(game) is { } button)
                {
                    if (button.Area is Button { interactable: false }) game.Type("confirm"); // the account's town has come further
                    else game.Click(button);
                }
                else if (DialogsManager.IsWindowActive("LeaderboardWindow") && !Server.IsWaiting) game.Type(Key.Escape);
            }
            else if (State.Current.IsAlien && TouchLocker.IsOpen) State.SwitchToPlayer();
        });
        game.Look();
    }

    /// <summary>
    /// True when no reply is awaited, nothing is held, touches are open and the player is in their
    /// own town. Finish also checks the server's replies underway.
    /// </summary>
    static bool IsCalm(PlayedGame game) =>
        !Server.IsWaiting && !Holds.All.Any() && TouchLocker.IsOpen && !State.Current.IsAlien && game.Game.Synchronizer.IsInTown;

    /// <summary>
    /// The order decides when several buttons are in sight: okey, then the two that keep the
    /// player's town, and an account only if none of these is there. Null means that there is
    /// nothing to press yet.
    /// </summary>
    static Clickable? FindAnswer(PlayedGame game) => game.FindButton("okey") ?? game.FindButton("ui_replace_keep")
        ?? game.FindButton("ui_replace_forget_it") ?? FirstAccount(game);

    static Clickable? FirstAccount(PlayedGame game) => game.Clickables().Find(target => Clickable.PathOf(target.Node).Contains("/account/"));

    /// <summary>
    /// Calls each and then advances the game, until the condition holds. The condition is tested
    /// first, so one that is already true costs no frame. Patience is measured in game time, not in
    /// real time.
    /// </summary>
    static void Hurry(PlayedGame game, Func<bool> until, double patience, Action? each = null)
    {
        game.Enter();
        for (double seconds = 0; !until(); seconds += LongFrame)
        {
            if (seconds > patience) throw new TimeoutException($"The errand did not end. {game.Situation}");
            each?.Invoke();
            game.Advance(LongFrame);
        }
    }

    /// <summary>
    /// Takes the game and the server out of any earlier trial, uploads the game's own config as the
    /// trial's file, starts the trial and lets the game synchronize. What goes through Order is
    /// answered at once and is not in the server's count, so only the game's own calls are counted.
    /// </summary>
    static void JoinTrial(PlayedGame game, LocalServer server)
    {
        ABTestingData.Instance.LeaveTrial();
        server.Order("trial/discard");
        server.Order($"trial/file?type=CONFIG&name={Config}.json", Encoding.UTF8.GetBytes(Content.Text(Config)!));
        server.Order("trial/start?name=Same");
        game.Game.Synchronizer.Synchronize();
    }

    /// <summary>
    /// Earlier gifts are cleared, so a repeated errand finds just the one hammer.
    /// </summary>
    static void FetchGift(PlayedGame game, LocalServer server)
    {
        server.Records.Gifts.Clear();
        server.Order($"gift?game_state_id={State.GameID}&type=hammer&count=1");
        Server.ServerBonusResourcesController.CheckAddBonusResources();
    }

    /// <summary>
    /// With null the account has no town yet; with a game id it belongs to another one, which leads
    /// to the choice between two profiles. Logging out first makes Connect go through the log-in
    /// again after an earlier errand.
    /// </summary>
    static void LogIn(LocalServer server, string? linkedTo)
    {
        TestAccounts.Instance.LogOut();
        if (linkedTo == null) server.Records.Links.Remove(Link);
        else server.Records.Links[Link] = linkedTo;
        SocialService.CurrentSocial.Connect();
    }
}
