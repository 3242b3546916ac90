using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using static SparkVale.Game.Server.ServerModels;
using static SparkVale.Game.Server.ServerUtils;

namespace SparkVale.Game.Server;

/// <summary>Publishes the player's prestige, and fetches the rankings.</summary>
public sealed class ServerPrestigeController(ServerIO server)
{
    /// <summary>More rows than anybody scrolls through are not read.</summary>
    const int MostRows = 200;

    static readonly Wording wording = Wording.Of("ServerPrestigeController") with { NeedsBody = false },
        boardWording = wording with { Connection = "ServerPrestigeController: {0}" };

    string categories = "[]";
    bool isPublishing;

    /// <summary>Sends the newest prestige when the one under way has arrived.</summary>
    Action? publishNext;

    bool IsReady => server.IsConfigured && State.Player.Synchronized;

    /// <param name="thresholds">The prestige with which each rank begins: the server sorts the players into these.</param>
    public void SetCategories(int[] thresholds) => categories = Json.Write(thresholds);

    /// <summary>One at a time, so that an older prestige never arrives after a newer one. Of those that wait, the newest is sent.</summary>
    /// <param name="onRankReceived">Not called when the request fails, or a newer one takes its place.</param>
    /// <returns>Whether it is taken: not for a player without a name, nor for a bot.</returns>
    public bool PublishPrestige(int prestige, Action<int>? onRankReceived = null)
    {
        var player = State.Player;
        if (!IsReady || player.Name == "" || State.IsBOT) return false;
        var parameters = WithCategories(new() { ["name"] = player.Name, ["prestige"] = Text(prestige), ["level"] = Text(player.Level) });
        publishNext = () => server.Fetch(new("prestige", parameters) { Form = "data=true", Wording = wording, IsPatient = true },
            body => wording.Parse(body).WholeOrNull("rank") ?? 1, rank =>
            {
                PublishNext();
                onRankReceived?.Invoke(rank);
            }, _ => PublishNext());
        if (!isPublishing) PublishNext();
        return true;
    }

    void PublishNext()
    {
        var publish = publishNext;
        (publishNext, isPublishing) = (null, publish != null);
        publish?.Invoke();
    }

    /// <param name="onComplete">Gets null when the ranking cannot be had.</param>
    public void GetLeaderboard(string leaderboard, TimeInterval interval, bool friendsOnly, Action<LeaderboardItem[]?> onComplete)
    {
        var parameters = WithCategories(new() { ["leaderboard"] = leaderboard, ["timeinterval"] = $"{interval}".ToLowerInvariant() });
        if (friendsOnly) parameters["friendsonly"] = "yes";
        string form = friendsOnly ? "friends=" + EscapeURL(string.Join(',', Friends.Get()?.Select(friend => friend.gameId) ?? [])) : "empty=true";
        GetRows(new("leaderboards", parameters) { Form = form, Wording = wording }, onComplete, ReadScores);
    }

    /// <inheritdoc cref="GetLeaderboard"/>
    public void GetPrestigeboard(Action<LeaderboardItem[]?> onComplete) =>
        GetRows(new("prestigeboards", WithCategories([])) { Wording = boardWording }, onComplete, ReadPrestige);

    static LeaderboardItem[] ReadScores(Table reply) => Rows(reply, "scores", (item, row) => item with
    {
        score = Required(row, "score"),
        helpgiven = row.WholeOrNull("helpgiven") ?? 0,
        helpreceived = row.WholeOrNull("helpreceived") ?? 0,
    });

    static LeaderboardItem[] ReadPrestige(Table reply)
    {
        if (reply["error"] is string { Length: > 0 } error) throw boardWording.NoConnection(error);
        return Rows(reply, "prestige", (item, row) => item with
        {
            prestige = Required(row, "prestige"),
            category = Required(row, "category"),
            startInterval = Required(row, "startInterval"),
            endInterval = Required(row, "endInterval"),
        });
    }

    void GetRows(ServerRequest request, Action<LeaderboardItem[]?> onComplete, Func<Table, LeaderboardItem[]> read)
    {
        if (!IsReady) onComplete(null);
        else server.Fetch(request with { IsPatient = true }, body => read(wording.Parse(body)),
            rows => onComplete(MatchFriends(rows)), _ => onComplete(null));
    }

    Table WithCategories(Table parameters)
    {
        parameters["gameid"] = State.GameID;
        parameters["categories"] = categories;
        return parameters;
    }

    /// <summary>A row without a name, a game id or a rank is left out.</summary>
    static LeaderboardItem[] Rows(Table reply, string key, Func<LeaderboardItem, Table, LeaderboardItem> complete) =>
        reply[key] is not List<object?> ? throw new ServerErrorException(wording.NullData) :
        [
            .. from row in reply.GetAll<Table>(key).Take(MostRows)
               let name = row.NameOrNull("name")
               let gameId = row.TextOrNull("gameid")
               let rank = row.WholeOrNull("rank")
               where !string.IsNullOrEmpty(name) && !string.IsNullOrEmpty(gameId) && rank != null
               select complete(new(name, gameId, rank.Value, Required(row, "level")), row),
        ];

    static int Required(Table row, string key) =>
        row.WholeOrNull(key) ?? throw new ServerErrorException($"ServerPrestigeController: a row has no {key}");

    /// <summary>A friend's row shows the name by which the player knows them, and tells the friend's newest level.</summary>
    static LeaderboardItem[] MatchFriends(LeaderboardItem[] rows)
    {
        bool isChanged = false;
        for (int i = 0; i < rows.Length; i++)
        {
            var row = rows[i];
            if (Friends.Get()?.FirstOrDefault(friend => friend.gameId == row.gameid) is not { } known) continue;
            rows[i] = row with { name = known.name ?? row.name, friend = known };
            isChanged |= known.level != row.level;
            known.level = row.level;
        }
        if (isChanged) Friends.SaveCache();
        return rows;
    }
}
