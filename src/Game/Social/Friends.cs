/*
 * Keeps one list of friends in memory and in the preferences, and renews it from the social
 * services and the game server. Prepare fills the list from the preferences and asks for the first
 * update. Update only queues a request; a single routine works through the queue and runs Renew
 * for each, which merges what the services deliver, fetches the profiles, drops friends without a
 * game id and stores the rest. The static methods share their state through the one instance that
 * the current context holds.
 */
using System.Globalization;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;

namespace SparkVale.Game.Social;

/// <summary>The player's friends from all social services, as far as the server has a profile for them.</summary>
public sealed class Friends
{
    const string Key = "friends", TimeKey = "friends-time", GameIdKey = "friends-gameid";

    /// <summary>Seconds before new friends are looked for again.</summary>
    const double Pause = 10;

    /// <summary>In the order in which they are asked.</summary>
    static readonly (string Key, Action<Action<Friend[]?>> Ask, bool HasNumbers)[] services =
    [
        (SocialServiceOld.SocialKey, SocialServiceOld.GetFriends, false),
        (FacebookService.SocialKey, done => FacebookService.Instance.GetFriends(done), true),
        (OKService.SocialKey, OKService.GetFriends, true),
    ];

    /// <summary>
    /// Replaced as a whole, never changed in place, though its friends are. While it is null,
    /// SaveCache and RemoveServiceFriends do nothing.
    /// </summary>
    Friend[]? cachedFriends;
    /// <summary>
    /// When a request was last accepted, not when it was finished. After one at 100, a request for
    /// new friends only is dropped at 104, without its callback, and accepted at 110.
    /// </summary>
    double updateCheckTime;

    readonly Queue<(bool OnlyForNewFriends, Action? OnUpdate)> updates = [];
    Routine? updating;

    static Friends Only => Context.Current.Get(static () => new Friends());

    /// <summary>Null before <see cref="Prepare"/>.</summary>
    public static IReadOnlyList<Friend>? Get() => Only.cachedFriends;

    /// <summary>Reads the stored friends, and starts an update. Who has none has the bot.</summary>
    /// <param name="onComplete">Does not wait for the update.</param>
    public static void Prepare(Action? onComplete = null)
    {
        Only.cachedFriends = Prefs.defaultPrefs.Get<Table[]>(Key, []) is { Length: > 0 } stored
            ? [.. stored.OfType<Table>().Select(Friend.FromHashtable)] : [Friend.Bot()];
        Update(onlyForNewFriends: false);
        onComplete?.Invoke();
    }

    /// <summary>One after the other, so that an older answer never takes the place of a newer one.</summary>
    /// <param name="onUpdate">Called when the list has been renewed: not after a failure, nor when there was nothing to do.</param>
    public static void Update(bool onlyForNewFriends, Action? onUpdate = null)
    {
        var server = ServerIO.Instance;
        if (onlyForNewFriends && server.Scene.Clock.Now - Only.updateCheckTime < Pause) return;
        Only.updateCheckTime = server.Scene.Clock.Now;
        Only.updates.Enqueue((onlyForNewFriends, onUpdate));
        // The request has to be in the queue by now, as the routine ends once it finds the queue
        // empty. A running one picks it up by itself.
        if (Only.updating is not { IsRunning: true }) Only.updating = server.Scene.Routines.Start(server, RunUpdates());
    }

    public static void ForceUpdateCache()
    {
        Prefs.defaultPrefs.Set(TimeKey, 0.0);
        // False passes both the pause and the early end for a list without new friends.
        Update(onlyForNewFriends: false);
    }

    public static void SaveCache()
    {
        if (Get() == null) return;
        StoreFriends();
        Prefs.defaultPrefs.Set(TimeKey, State.Player.Time.RealTime);
        Prefs.defaultPrefs.Set(GameIdKey, State.GameID);
    }

    public static void ClearCache()
    {
        // Stopped before the list is dropped: a renewal still waiting for an answer would
        // otherwise put its own list back. Callbacks of the waiting requests are not called.
        Only.updating?.Stop();
        Only.updates.Clear();
        Only.cachedFriends = null;
        Prefs.defaultPrefs.Set(TimeKey, 0.0);
    }

    public static void RemoveServiceFriends(string serviceId)
    {
        if (Get() is not { } friends) return;
        Only.cachedFriends = [.. friends.Where(friend => friend.serviceId != serviceId)];
        StoreFriends();
    }

    /// <summary>
    /// Needs a list, so callers check for null first.
    /// </summary>
    static void StoreFriends() => Prefs.defaultPrefs.Set(Key, Only.cachedFriends!.Select(friend => friend.ToHashtable()).ToArray());

    static IEnumerable<Wait> RunUpdates()
    {
        while (Only.updates.TryDequeue(out var next)) yield return Wait.Run(Renew(next.OnlyForNewFriends, next.OnUpdate));
    }

    static IEnumerable<Wait> Renew(bool onlyForNewFriends, Action? onUpdate)
    {
        // The array is copied but the friends are the cached ones, so a new name or picture shows
        // even if the renewal ends early.
        List<Friend> friends = [.. Get() ?? []];
        int known = friends.Count;
        var found = new Dictionary<string, Friend[]>();
        foreach (var (key, ask, _) in services)
        {
            if (!SocialService.CurrentSocial.IsLoggedIn) continue;
            yield return Wait.Answer(done => ask(delivered =>
            {
                // Set before done, which ends the wait. A null answer becomes an empty one, so the
                // service still counts as asked and its known friends are looked up.
                found[key] = delivered ?? [];
                done();
            }));
            foreach (var friend in found[key]) Merge(friends, friend);
        }
        // Counting is enough because Merge only ever adds: 5 known friends and 3 delivered, 1 of
        // them new, make 6.
        if (onlyForNewFriends && friends.Count == known) yield break;

        Table? profiles = null;
        yield return Wait.Answer(done => ServerIO.Instance.ServerFriendsController.GetFriends(RequestFor(found), reply =>
        {
            // On failure this stays null, but done is called all the same, so that the queue moves
            // on.
            profiles = reply;
            done();
        }, _ => done()));
        if (profiles == null) yield break;
        foreach (var friend in friends) SyncWithServer(friend, profiles);
        Only.cachedFriends = [.. friends.Where(friend => friend.gameId != null)
            .OrderBy(friend => friend.name, StringComparer.CurrentCulture)];
        SaveCache();
        Log.Guard(onUpdate);
    }

    /// <summary>For each service that was asked those whom it has named, and then those known from earlier.</summary>
    static Table RequestFor(Dictionary<string, Friend[]> found)
    {
        var request = new Table();
        foreach (var (key, _, hasNumbers) in services)
        {
            // A service that was not asked gets no entry. If 7 and 9 were delivered and 9 and 4
            // are known, the request holds 7, 9 and 4.
            var friends = found.GetValueOrDefault(key)?.Concat(Get()?.Where(friend => friend.serviceId == key) ?? []) ?? [];
            var ids = friends.Select(friend => friend.id).Distinct().Select(id => hasNumbers ? NumberOrText(id) : id).ToList();
            if (ids.Count > 0) request[key] = ids;
        }
        return request;
    }

    static void Merge(List<Friend> friends, Friend delivered)
    {
        // The service is compared too, since two services may use the same id for different
        // people.
        if (friends.Find(friend => friend.serviceId == delivered.serviceId && friend.id == delivered.id) is not { } known) friends.Add(delivered);
        else if (known.imageUrl == delivered.imageUrl) known.name = delivered.name;
        else
        {
            known.name = delivered.name;
            known.imageUrl = delivered.imageUrl;
            // The loaded picture belongs to the former address.
            known.image = null;
        }
    }

    /// <summary>
    /// "123" goes out as a number; "12a", or digits too many for a long, stay text.
    /// </summary>
    static object NumberOrText(string id) => long.TryParse(id, CultureInfo.InvariantCulture, out long number) ? number : id;

    static void SyncWithServer(Friend friend, Table profiles)
    {
        // Without a profile in the reply the friend keeps the game id from earlier, and so stays
        // in the list; a new one has none and is dropped by Renew.
        if ((profiles[friend.serviceId] as Table)?[friend.id] is not Table profile) return;
        (friend.gameId, friend.level) = (profile.TextOrNull("id"), profile.WholeOrNull("level") ?? 0);
        // Otherwise the name from the social service wins over the one in the profile.
        if (friend.IsBot || string.IsNullOrEmpty(friend.name)) friend.name = profile.NameOrNull("name");
    }
}
