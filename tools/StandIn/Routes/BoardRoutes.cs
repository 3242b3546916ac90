/*
 * Ranks players by prestige and by level from the stored profiles, working the order out anew for
 * each request. The two prestige routes share Ranked, which splits the named players into
 * categories by the thresholds in the request's "categories". A posted prestige is stored before
 * the ranking runs, so the rank sent back already counts it. The level ranking goes through Scores
 * and has no categories.
 */
using System.Text.Json;

namespace SparkVale.StandIn;

/// <summary>The rankings. A player's category is the number of thresholds that their prestige reaches; ranks count within it.</summary>
static class BoardRoutes
{
    /// <summary>Of each category the first so many are sent, and of the player's so many on either side of them.</summary>
    const int Top = 3, Around = 2;

    sealed record Row(string name, string gameid, int rank, int level, int prestige, int category, int startInterval, int endInterval);

    public static Route[] Of(Records records) =>
    [
        new("POST", "prestige", request =>
        {
            string name = request["name"];
            int prestige = request.Number("prestige"), level = request.Number("level");
            var profile = records.Enrol(request["gameid"]);
            profile.Name = name;
            profile.Prestige = prestige;
            profile.Level = level;
            // The rank is null for a player with an empty name, because Named leaves them out.
            return new { Ranked(records, request).Find(row => row.gameid == request["gameid"])?.rank };
        }),
        new("GET", "prestigeboards", request =>
        {
            var rows = Ranked(records, request);
            var own = rows.Find(row => row.gameid == request["gameid"]);
            // Without a row of their own the player's category is null, which equals no row's, so
            // just the top rows go out. A player at rank 10 gets 1 to 3 and 8 to 12.
            bool IsNear(Row row) => row.category == own?.category && Math.Abs(row.rank - own.rank) <= Around;
            return new { prestige = rows.Where(row => row.rank <= Top || IsNear(row)) };
        }),
        new("POST", "leaderboards", request => new { scores = Scores(records, request) }),
    ];

    static List<Row> Ranked(Records records, Request request)
    {
        int[] thresholds = JsonSerializer.Deserialize<int[]>(request["categories"]) ?? [];
        // With thresholds 100 and 200, a prestige of 150 reaches one, so the category is 1 and the
        // interval 100 to 200. Category 0 starts at 0, and the highest has 0 as its end. Grouping
        // keeps the sorted order, so the place in a group gives the rank; equal prestiges still
        // get different ranks.
        return
        [
            .. Named(records).OrderByDescending(entry => entry.Value.Prestige)
                .GroupBy(entry => thresholds.Count(threshold => entry.Value.Prestige >= threshold))
                .SelectMany(category => category.Select((entry, place) => new Row(entry.Value.Name, entry.Key, place + 1, entry.Value.Level,
                    entry.Value.Prestige, category.Key,
                    thresholds.ElementAtOrDefault(category.Key - 1), thresholds.ElementAtOrDefault(category.Key)))),
        ];
    }

    /// <summary>The score is the level, in every interval.</summary>
    static IEnumerable<object> Scores(Records records, Request request)
    {
        // Null means no filter: the comparison with false below then lets everybody through. The
        // player's own id joins the friends.
        string[]? friends = request.Query["friendsonly"] == "yes" ? [request["gameid"], .. (request.Form["friends"] ?? "").Split(',')] : null;
        var players = Named(records).Where(entry => friends?.Contains(entry.Key) != false);
        return players.OrderByDescending(entry => entry.Value.Level).Select((entry, place) => new
        {
            name = entry.Value.Name,
            gameid = entry.Key,
            rank = place + 1,
            level = entry.Value.Level,
            score = entry.Value.Level,
            helpgiven = entry.Value.HelpGiven,
            helpreceived = entry.Value.HelpReceived,
        });
    }

    static IEnumerable<KeyValuePair<string, Profile>> Named(Records records) => records.Profiles.Where(entry => entry.Value.Name != "");
}
