/*
 * Supplies samples of windows that depend on accounts, mail, leaderboards and online settings.
 * Those that need a server name Online as their preparation, which puts a LocalServer in place
 * before the game is entered. Server then fetches that same server from the context, so that a
 * sample can script answers, delays or gifts before it opens its window. A few samples need no
 * server and show the offline or replacement windows directly.
 */
using SparkVale.Engine;
using SparkVale.Game.Accounts;
using SparkVale.Game.Leaderboard;
using SparkVale.Game.Mail;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Settings;
using SparkVale.Game.Social;
using SparkVale.StandIn;

namespace SparkVale.Harness;

sealed class OnlineSamples : IWindowSamples
{
    /// <summary>
    /// The order matters: Mails takes gifts from the front and gives the one at index 2, the
    /// endless lives, an amount of its own.
    /// </summary>
    static readonly string[] gifts =
        ["game currency", "premium currency", "endless lives", "first start bonus", "second start bonus", "third start bonus", "hammer", "life"];

    public IEnumerable<WindowSample> Samples =>
    [
        new("AccountWindow", "three", _ => SocialService.CurrentSocial.Connect()) { Prepare = Online },
        new("EnterNameWindowUUI", "online", game =>
        {
            DialogsManager.Show<EnterNameWindowUUI>();
            // Lets the game run on before typing, so that the new window is there to receive the
            // text.
            game.Pass(1);
            game.Type("Wilhelmina Wu");
        }) { Prepare = Online },
        new("ReplaceProfileConfirmWindow", "here", _ => ReplaceProfileConfirmWindow.ShowWindow(() => { }, () => { })),
        new("ReplaceProfileConfirmWindow", "account", _ => ReplaceProfileConfirmWindow.ShowWindow(() => { }, () => { }, forgottenLevel: 104)),
        new("ReplaceProfileWindow", "two", _ => ReplaceProfileWindow.ShowWindow(3, 104, () => { }, () => { })),
        new("MailWindow", "one", game => Mails(game, 1)) { Prepare = Online },
        new("MailWindow", "all", game => Mails(game, gifts.Length)) { Prepare = Online },
        new("LeaderboardWindow", "offline", _ => DialogsManager.Show<LeaderboardWindow>()),
        new("LeaderboardWindow", "prestige", _ => DialogsManager.Show<LeaderboardWindow>()) { Prepare = Online },
        new("LeaderboardWindow", "empty", game =>
        {
            // The answer is set before the window is shown, so that its request meets an empty
            // board.
            Server(game).Say("prestigeboards", """{"prestige":[]}""");
            DialogsManager.Show<LeaderboardWindow>();
        }) { Prepare = Online },
        new("LeaderboardWindow", "friends", game =>
        {
            DialogsManager.Show<LeaderboardWindow>();
            game.Press("ui_leaderboard_tab_friends");
        }) { Prepare = Online },
        new("SettingsWindow", "linked", game =>
        {
            game.LogIn();
            // Logging in ends later, and the town may still be moving, so both are awaited before
            // the settings open with the linked account.
            game.WaitUntil(() => SocialService.CurrentSocial.IsLoggedIn && game.IsTownAtRest);
            DialogsManager.Show<SettingsWindow>();
        }) { Prepare = Online },
        new("LeaderboardWindow", "loading", game =>
        {
            // The slow answer is arranged before Show, which keeps the window in its loading
            // state.
            Server(game).Faults.Set("prestigeboards", Fault.Slow);
            DialogsManager.Show<LeaderboardWindow>();
        }) { Prepare = Online },
        new("LeaderboardWindow", "scores", game =>
        {
            DialogsManager.Show<LeaderboardWindow>();
            game.Press("ui_leaderboard_tab_friends");
            // Loads the board directly for all time and not only for friends, after the press has
            // brought up the friends tab.
            DialogsManager.Get<LeaderboardWindow>().FriendsTab.TryLoadBoard(ServerModels.TimeInterval.All, friendsOnly: false);
        }) { Prepare = Online },
        new("SettingsWindow", "online", _ => SettingsSamples.ShowAll())
        {
            Prepare = game =>
            {
                // Joins the desktop ports with the server and the site and report settings, so
                // that the rows which depend on them appear together.
                game.OwnPorts = SettingsSamples.OnDesktop;
                Online(game);
                game.Settings = new()
                {
                    Server = LocalServer.Address,
                    Key = LocalServer.Key,
                    Site = "https://vale.example",
                    Reports = "post@vale.example",
                };
            },
        },
    ];

    static void Online(PlayedGame game) => new LocalServer().Serve(game);

    /// <summary>
    /// Enters the game first, because the context holds its services only then. The cast holds only
    /// for samples prepared with Online.
    /// </summary>
    static LocalServer Server(PlayedGame game)
    {
        game.Enter();
        return (LocalServer)Foundation.Context.Current.Get<IHttp>();
    }

    static void Mails(PlayedGame game, int count)
    {
        // Integer division makes the amounts fall quickly: indexes 0, 1, 3 and 4 give 250, 125, 25
        // and 14, and index 7 still gives 5. Index 2 gets 7200 instead.
        foreach (var (i, gift) in gifts.Take(count).Index()) Server(game).Order($"gift?type={gift}&count={(i == 2 ? 7200 : 250 / (i * i + 1))}");
        ServerIO.Instance.ServerBonusResourcesController.CheckAddBonusResources();
        // The gifts arrive after the check has asked for them, so the window waits until the
        // player's mails number exactly count. Mails already there would keep this from being met.
        game.WaitUntil(() => State.Player.GameMails.Mails.Count == count);
        DialogsManager.Show<MailsWindow>();
    }
}
