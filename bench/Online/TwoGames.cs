/*
 * Takes one account through two games and two server processes over real sockets, and throws at
 * the first claim that does not hold. Game A earns a town, logs in and quits; game B logs in under
 * the same name at a new server on the same folder. B then visits a friend, takes a gift from the
 * mail and meets six kinds of broken reply. The player's state is reached through the static
 * State, so A must be gone before B begins.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Mail;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.StandIn;

namespace SparkVale.Bench;

sealed class TwoGames : Measurement
{
    public override string Name => "two-games";
    public override string About => "two games and the stand-in server over real sockets: an account moves, a visit, a gift, a broken line";

    public override int Run(string[] arguments)
    {
        using var folder = new TempFolder();
        string town;
        int level;
        using (var first = new ServerProcess(folder.Path))
        {
            using var a = new SocketGame(first.Settings, seed: 1);
            a.Start();
            a.SkipToLevel(4);
            a.LogIn("Зоя");
            a.WaitUntil(() => State.Player.Name == "Зоя");
            // Waits until what was sent has arrived, before the town is noted and the server is
            // killed at the end of this block.
            a.Settle();
            (town, level) = (Town(a), State.Player.Level);
            a.Game.Quit();
        }

        using var server = new ServerProcess(folder.Path); // it has only its file to go by
        using var b = new SocketGame(server.Settings, seed: 2);
        b.Start();
        b.LogIn("Зоя");
        b.LoadOtherProfile();
        b.WaitUntil(() => State.Player.IsSynchronizedWithFb);
        b.Settle();
        // Without level > 1 two untouched new games would pass as well.
        Check(State.Player.Level == level && level > 1 && Town(b) == town, "B has logged in with A's account, and has A's level and town");

        b.WaitUntil(() => Friends.Get()?.Count > 1);
        // Taken after the friends have come and just before the visit, so that a difference can
        // only stem from the visit and the return.
        byte[] before = Profile(b);
        State.SwitchToFriend(Friends.Get()!.Single(friend => friend.name == Neighbours.All[0].Name));
        b.WaitUntil(() => State.Current.IsFriend);
        b.Settle();
        Check(Town(b) != town, "B visits a friend's town");
        State.SwitchToPlayer();
        b.WaitUntil(() => !State.Current.IsAlien);
        b.Settle();
        Check(Profile(b).SequenceEqual(before), "The visit has left B's profile the same to the byte");

        int coins = State.Player.PremiumCurrency;
        server.Order("gift?type=premium+currency&count=25");
        // The gift was ordered while B was running; the restarted game finds it as mail.
        b.Restart();
        b.WaitUntil(() => State.Player.GameMails.IsHaveMails);
        DialogsManager.Show<MailsWindow>();
        b.Press("ui_take");
        Check(State.Player.PremiumCurrency == coins + 25, "A gift has come by mail");

        foreach (var fault in (Fault[])[Fault.Drop, Fault.Cut, Fault.Status, Fault.Huge, Fault.Garbage, Fault.Silent])
        {
            b.Settle();
            server.Order($"fault?method=load&fault={fault}&times=9"); // the client itself may repeat a request on a closed connection
            State.SwitchToAlien(Neighbours.Bot.GameId);
            // Waits for the request to begin, so that the seconds below count from there. A quick
            // fault may have brought the message already, and then IsSending alone might never be
            // seen.
            b.WaitUntil(() => b.IsSending || MessageBox.Visible);
            double seconds = b.WaitUntil(() => MessageBox.Visible);
            b.Press("okey");
            b.Settle();
            // The same limit holds for all six faults, whether the line breaks at once or stays
            // silent.
            Check(seconds < 5.1 && !State.Current.IsAlien, $"{fault}: a message after {seconds:0.00} s, and the player's own town");
        }
        // Comes last, so that it covers the warnings from all that B went through.
        Check(!b.Errors.Warnings.Exists(line => line.Contains(server.Settings.Key!) || line.Contains("127.0.0.1")),
            "The log holds neither key nor address");
        return 0;
    }

    /// <summary>What stands where.</summary>
    static string Town(PlayedGame game) => string.Join(' ',
        game.Game.Town.Map.Objects.MapObjects.Select(thing => $"{thing.Identifier}:{thing.X},{thing.Y}:{thing.CurrentLevel.Level}")
            .Order(StringComparer.Ordinal));

    /// <summary>
    /// Saves and lets Prefs settle before reading, as the file could otherwise lag behind the state
    /// in memory.
    /// </summary>
    static byte[] Profile(PlayedGame game)
    {
        State.Player.Save();
        Prefs.Settle();
        return game.Files.Read("prefs-gamestate.txt")!;
    }

    /// <summary>
    /// Throws instead of returning a result, so no later step builds on one that failed.
    /// </summary>
    static void Check(bool isSo, string what) => Console.WriteLine(isSo ? what : throw new InvalidOperationException($"Not so: {what}"));
}
