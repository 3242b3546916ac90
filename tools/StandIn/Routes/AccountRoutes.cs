using System.Text.Json;

namespace SparkVale.StandIn;

/// <summary>Links accounts to profiles; and under "test/" plays the social network, in which everybody is everybody's friend.</summary>
static class AccountRoutes
{
    public static Route[] Of(Records records) =>
    [
        new("GET", "loadgamestatesbytype", request => FindLinked(records, request)),
        new("GET", "replacesocialid", request =>
        {
            records.Links[Link(request)] = request["game_state_id"];
            return new { };
        }),
        new("GET", "social_connect", request => new
        {
            successful = records.Links.TryAdd(Link(request), request["game_state_id"]) || records.Links[Link(request)] == request["game_state_id"],
        }),
        new("GET", "social_disconnect", request =>
        {
            // A link that has moved on belongs to the other profile, and stays.
            if (records.Links.GetValueOrDefault(Link(request)) == request["game_state_id"]) records.Links.Remove(Link(request));
            return new { successful = true };
        }),
        new("POST", "get_friends", request => FindFriends(records, request)),

        new("GET", "test/accounts",
            _ => new { data = records.Accounts.Where(account => account.IsFree).Select(account => new { id = account.Id, name = account.Name }) }),
        new("GET", "test/me", request => new { name = AccountOf(records, request).Name }),
        new("GET", "test/me/friends", request => new
        {
            data = records.Accounts.Except([AccountOf(records, request)]).Select(friend => new
            {
                id = friend.Id,
                name = friend.Name,
                picture = new { data = new { url = $"{request.Origin}test/picture?account={friend.Id}" } },
            }),
        }),
        new("POST", "test/me/feed", request => Post(records, request)),
        new("POST", "test/me/likes", request => Post(records, request)),
        // The game stores the addresses of pictures, so they hold no key.
        new("GET", "test/picture", request => Portraits.Draw(records.Accounts.IndexOf(AccountOf(records, request))),
            IsBytes: true) { NeedsKey = false },
    ];

    static string Link(Request request) => $"{request["social_type"]}:{request["social_id"]}";

    static object FindLinked(Records records, Request request)
    {
        if (records.LinkedTo(request["social_type"], request["social_id"], out string gameId) is not { } linked) return new { };
        var found = new { game_state_id = gameId, device_id = linked.DeviceId, name = linked.Name, level = linked.Level, state = linked.State };
        return new { state_by_social_id = found };
    }

    static Account AccountOf(Records records, Request request) =>
        records.Accounts.Find(account => account.Id == request["account"]) ?? throw new RefusalException("unknown account");

    /// <summary>Nobody reads these pages, so a post is only acknowledged.</summary>
    static object Post(Records records, Request request) => new { id = $"{AccountOf(records, request).Id}_1" };

    /// <summary>Ids come as texts or as numbers of 64 bits, which are taken digit by digit.</summary>
    static Dictionary<string, Dictionary<string, object>> FindFriends(Records records, Request request)
    {
        var found = new Dictionary<string, Dictionary<string, object>>();
        foreach (var (service, ids) in JsonSerializer.Deserialize<Dictionary<string, JsonElement[]>>(request.Form["data"] ?? "") ?? [])
        {
            found[service] = [];
            foreach (string id in ids?.Select(id => id.ToString()) ?? [])
                if (records.LinkedTo(service, id, out string gameId) is { } profile)
                    found[service][id] = new { id = gameId, level = profile.Level, name = profile.Name };
        }
        return found;
    }
}
