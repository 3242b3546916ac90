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

    Friend[]? cachedFriends;
    double updateCheckTime;
    Routine? update;

    static Friends Only => Context.Current.Get(static () => new Friends());

    /// <summary>Null before <see cref="Prepare"/>.</summary>
    public static IReadOnlyList<Friend>? Get() => Only.cachedFriends;

    /// <summary>Reads the stored friends, and starts an update. Who has none has the bot.</summary>
    public static void Prepare()
    {
        Only.cachedFriends = Prefs.Defaults.Get<Table[]>(Key, []) is { Length: > 0 } stored
            ? [.. stored.OfType<Table>().Select(Friend.FromHashtable)] : [Friend.Bot()];
        Update(onlyForNewFriends: false);
    }

    /// <summary>Takes the place of an update that still runs.</summary>
    /// <param name="onUpdate">Called when the list has been renewed: not after a failure, nor when there was nothing to do.</param>
    public static void Update(bool onlyForNewFriends, Action? onUpdate = null)
    {
        var server = ServerIO.Instance;
        if (onlyForNewFriends && server.Scene.Clock.Now - Only.updateCheckTime < Pause) return;
        Only.updateCheckTime = server.Scene.Clock.Now;
        Only.update?.Stop();
        Only.update = server.Scene.Routines.Start(server, Renew(onlyForNewFriends, onUpdate));
    }

    public static void ForceUpdateCache()
    {
        Prefs.Defaults.Set(TimeKey, 0.0);
        Update(onlyForNewFriends: false);
    }

    public static void SaveCache()
    {
        if (Get() is not { } friends) return;
        Prefs.Defaults.Set(Key, friends.Select(friend => friend.ToHashtable()).ToArray());
        Prefs.Defaults.Set(TimeKey, State.Player.Time.RealTime);
        Prefs.Defaults.Set(GameIdKey, State.GameID);
    }

    public static void ClearCache()
    {
        Only.update?.Stop();
        Only.cachedFriends = null;
        Prefs.Defaults.Set(TimeKey, 0.0);
    }

    public static void RemoveServiceFriends(string serviceId)
    {
        Only.cachedFriends = Get()?.Where(friend => friend.serviceId != serviceId).ToArray();
        SaveCache();
    }

    static IEnumerable<Wait> Renew(bool onlyForNewFriends, Action? onUpdate)
    {
        List<Friend> friends = [.. Get() ?? []];
        int known = friends.Count;
        var request = new Table();
        foreach (var (key, ask, hasNumbers) in SocialService.CurrentSocial.IsLoggedIn ? services : [])
        {
            Friend[]? delivered = null;
            yield return Wait.Answer(done => ask(found =>
            {
                delivered = found;
                done();
            }));
            foreach (var friend in delivered ?? []) Merge(friends, friend);
            var ids = friends.Where(friend => friend.serviceId == key).Select(friend => hasNumbers ? NumberOrText(friend.id) : friend.id).ToList();
            if (ids.Count > 0) request[key] = ids;
        }
        if (onlyForNewFriends && friends.Count == known) yield break;

        Table? profiles = null;
        yield return Wait.Answer(done => ServerIO.Instance.ServerFriendsController.GetFriends(request, reply =>
        {
            profiles = reply;
            done();
        }, _ => done()));
        if (profiles == null) yield break;
        foreach (var friend in friends) SyncWithServer(friend, profiles);
        Only.cachedFriends = [.. friends.Where(friend => friend.gameId != null)
            .OrderBy(friend => friend.name, StringComparer.CurrentCultureIgnoreCase)];
        SaveCache();
        onUpdate?.Invoke();
    }

    static void Merge(List<Friend> friends, Friend delivered)
    {
        if (friends.Find(friend => friend.serviceId == delivered.serviceId && friend.id == delivered.id) is not { } known) friends.Add(delivered);
        else if (known.imageUrl == delivered.imageUrl) known.name = delivered.name;
        else (known.name, known.imageUrl, known.image) = (delivered.name, delivered.imageUrl, null);
    }

    static object NumberOrText(string id) => long.TryParse(id, CultureInfo.InvariantCulture, out long number) ? number : id;

    static void SyncWithServer(Friend friend, Table profiles)
    {
        if ((profiles[friend.serviceId] as Table)?[friend.id] is not Table profile) return;
        (friend.gameId, friend.level) = (profile.TextOrNull("id"), profile.WholeOrNull("level") ?? 0);
        if (string.IsNullOrEmpty(friend.name)) friend.name = profile.NameOrNull("name");
    }
}
