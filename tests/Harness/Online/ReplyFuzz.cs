/*
 * Runs the game's server calls in turn against a local server whose replies are mostly damaged on
 * their way, and checks that each call is answered once and that no warning contains the key. Run
 * prepares honest data, installs Wound as the server's Tamper and then goes round the list from
 * Calls. One seeded random source decides which replies are damaged and how, so the seed in a
 * failure's message helps to repeat it. The class also serves as IAccountWindows, so no choice
 * waits for a player.
 */
using System.Text;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Accounts;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.StandIn;

namespace SparkVale.Harness;

/// <summary>
/// Gives every reader of replies the server's honest answers with wounds in them. None may log an error, and each must answer once.
/// </summary>
public sealed class ReplyFuzz(ulong seed) : IAccountWindows
{
    const string Service = FacebookService.SocialKey;

    /// <summary>
    /// These are raw JSON texts and not values, because some have no proper value: 1e999 is beyond
    /// a double, and 200 opening brackets are not valid JSON. 2147483648 is one more than an int
    /// can hold. The key is among them so that Run notices a reader that logs what it was sent.
    /// </summary>
    static readonly string[] oddValues =
    [
        "null", "true", "0", "-1", "1.5", "2147483648", "-1e300", "1e999", "\"\"", "\"NaN\"", "\"1e400\"", "\"\\ud800\"", "\"\\u0000\"", "\"../..\"",
        "\"<size=999>{0}\"", $"\"{LocalServer.Key}\"", $"\"{new string('x', 5000)}\"", "[]", "[null,[{}]]",
        "{}", "{\"error\":1}", "\"{\\\"1\\\":7}\"", new string('[', 200),
    ];

    readonly RandomSource random = new(seed);

    /// <summary>Each calls back once; those that nobody waits for do so at once.</summary>
    static Action<Action>[] Calls(ServerIO server, PlayedScene game) =>
    [
        done => server.ServerGameStateController.GetGameState(Neighbours.All[0].GameId, reply =>
        {
            // Building a state hands the profile in the reply to its reader, so damage inside the
            // profile is met too.
            _ = new GameState(game.Scene.Clock, "1", new(reply.gamestate, reply.time, IsBot: false));
            done();
        }, _ => done()),
        done =>
        {
            // This call and the next differ only in the user's data: cleared here, with the id of
            // an earlier trial there.
            ABTestingData.Instance.ClearAbTestData();
            server.ServerAbTestingController.CheckUserIsTester(done);
        },
        done =>
        {
            ABTestingData.Instance.AddUserData(ABTestingData.FilterType.AbTestId, "earlier");
            server.ServerAbTestingController.CheckUserIsTester(done);
        },
        done => server.ServerPrestigeController.GetPrestigeboard(_ => done()),
        done => server.ServerPrestigeController.GetLeaderboard("puzzle", ServerModels.TimeInterval.All, friendsOnly: false, _ => done()),
        done => server.ServerSocialController.TryGetGameState(Service, Neighbours.All[0].Account!, _ => done(), _ => done()),
        done => server.ServerSocialController.TryConnectToSocial(Service, "101", _ => done()),
        done => server.ServerSocialController.TryDisconnectFromSocial(Service, "101", _ => done(), _ => done()),
        done => server.ServerSocialController.ReplaceSocialState(Service, "101", _ => done()),
        done => server.ServerLoadLevelController.GetGameStateFromServer("level", _ => done(), _ => done()),
        done => server.ServerGameConfigController.LoadGameConfig("config", _ => done()),
        done =>
        {
            // Without the log-out, later rounds would start with the account already logged in.
            TestAccounts.Instance.LogOut();
            TestAccounts.Instance.LogIn(_ => done());
        },
        Unanswered(() => Friends.Prepare()),
        Unanswered(server.ServerBonusResourcesController.CheckAddBonusResources),
        Unanswered(() => server.ServerPrestigeController.PublishPrestige(5)),
        Unanswered(() => server.ServerLoadLevelController.GetLevelsName()),
        Unanswered(() =>
        {
            // The node is destroyed as soon as the picture has been asked for, so avatars don't
            // gather in the scene round after round.
            var node = game.Scene.Root.Add(new Node());
            node.Add(new Avatar(node)).friend = new(Service, "101") { imageUrl = LocalServer.Address + "test/picture?account=101" };
            node.Destroy();
        }),
    ];

    /// <returns>How many replies were read.</returns>
    public int Run(int count)
    {
        var server = new LocalServer();
        using var game = server.Serve(new PlayedScene());
        game.Start();
        Context.Current.Add<IAccountWindows>(this);
        Context.Current.Add<ISynchronizer>(new NoScreen());
        State.Player.Synchronize("Ada", () => { });
        game.Pass(1);
        server.Order("trial/file?type=LEVEL&name=1.json", "{}"u8.ToArray());
        server.Order("trial/start?name=Trial");
        server.Records.Levels["level"] = server.Records.Profiles[Neighbours.Bot.GameId].State!;
        server.Records.Configs["config"] = CompressData.Zip("{}");
        // Set only now, so that the game starts and synchronizes on honest replies. About one
        // reply in four stays whole, which lets a call of several steps reach its later ones.
        server.Tamper = (_, reply) => random.Next(4) == 0 ? reply : new(Wound(reply.Body));

        var calls = Calls(ServerIO.Instance, game);
        int replies = 0;
        for (int i = 0; i < count; i++)
        {
            // Each round begins with one gift and no mail, whatever the rounds before have used up
            // or left behind.
            server.Records.Gifts.Clear();
            server.Order($"gift?game_state_id={State.GameID}&type=life&count=1");
            State.Player.GameMails.Mails.Clear();
            int answers = 0;
            calls[i % calls.Length](() => answers++);
            // Plays on until two frames in a row end with no reply awaited; a wait sets the count
            // back to zero. A late answer, or a second one, is thus counted before the check
            // below.
            for (int idle = 0; idle < 2; idle = ServerIO.Instance.IsWaiting ? 0 : idle + 1) game.Advance();
            if (answers != 1) throw new InvalidOperationException($"Call {i} of seed {seed} was answered {answers} times");
            if (game.Errors.Warnings.Exists(line => line.Contains(LocalServer.Key)))
                throw new InvalidOperationException($"Call {i} of seed {seed} logged the key");
            replies += server.Requests.Count;
            server.Requests.Clear();
            game.Errors.Warnings.Clear();
        }
        return replies;
    }

    /// <summary>Mostly one value of the JSON, or of the profile in it, becomes an odd one: damaged bytes seldom get past the parser.</summary>
    public byte[] Wound(byte[] body)
    {
        // About one reply in five, and each that does not parse to a table, has its raw bytes
        // damaged instead.
        if (random.Next(5) == 0 || Json.TryParse(Encoding.UTF8.GetString(body)) is not Table reply) return Mutations.Damage(body, random);
        // Some replies keep the profile one table deeper, under this key; the others have it at
        // the top, if at all.
        var holder = reply["state_by_social_id"] as Table ?? reply;
        string odd = oddValues[random.Next(oddValues.Length)];
        if (random.Next(2) == 0 && ProfileText.Read(holder["state"] as string) is { } profile)
        {
            // Here the bytes beneath the Base64 are damaged and encoded again, so the text still
            // decodes and the damage reaches the layers below.
            if (random.Next(2) == 0)
                holder["state"] = Convert.ToBase64String(Mutations.Damage(Convert.FromBase64String(ProfileText.Write(profile)), random));
            else
            {
                // One time in three the value is a whole number from -200 to 199, which can pass
                // for a real amount. Otherwise the odd text is parsed first, since the profile
                // takes values and not raw JSON.
                Replace(profile, random.Next(3) == 0 ? random.Next(400) - 200 : Json.TryParse(odd));
                holder["state"] = ProfileText.Write(profile);
            }
            return Encoding.UTF8.GetBytes(Json.Write(reply));
        }
        // Raw text can't be put into the table, so a string holds its place and is swapped after
        // writing: {"time":"the odd value"} becomes {"time":1e999}.
        const string Mark = "the odd value";
        Replace(reply, Mark);
        return Encoding.UTF8.GetBytes(Json.Write(reply).Replace($"\"{Mark}\"", odd));
    }

    /// <summary>Walks down at random, and puts the value where it stops.</summary>
    void Replace(Table table, object? value)
    {
        // An empty table has no key to draw, so it gets an error entry; so does one in twenty of
        // the others.
        object key = table.Count == 0 || random.Next(20) == 0 ? "error" : table.Keys.ElementAt(random.Next(table.Count));
        // The null, one time in five, ends the walk here and overwrites even a whole table or
        // list. An empty list also falls through to the default and is replaced.
        switch (random.Next(5) == 0 ? null : table[key])
        {
            case Table inner: Replace(inner, value); break;
            // The guard holds for each list that has an element; it serves to draw the place. A
            // table found there is entered four times in five, and otherwise replaced.
            case List<object?> { Count: > 0 } list when random.Next(list.Count) is var place:
                if (list[place] is Table row && random.Next(5) > 0) Replace(row, value);
                else list[place] = value;
                break;
            default: table[key] = value; break;
        }
    }

    static Action<Action> Unanswered(Action call) => done =>
    {
        call();
        done();
    };

    /// <summary>
    /// The answers come at once, and the player's own profile is kept, so later rounds go on in the
    /// same town.
    /// </summary>
    void IAccountWindows.ChooseAccount(IReadOnlyList<TestAccounts.Account> accounts, Action<TestAccounts.Account?> done) => done(accounts[0]);
    void IAccountWindows.ChooseProfile(int socialLevel, Action keepCurrent, Action loadSocial) => keepCurrent();
    IDisposable IAccountWindows.AskForPatience() => Holds.Of();

    sealed class NoScreen : ISynchronizer
    {
        /// <summary>
        /// Lets the replacement go ahead at once, with nothing to do afterwards. Faults and
        /// refusals below are dropped, as damaged replies are expected to cause them.
        /// </summary>
        public void ShowSync(Action<Action> replace) => replace(() => { });
        public void ShowFault(ServerFault fault) { }
        public void ShowRefusal(Exception refusal) { }
    }
}
