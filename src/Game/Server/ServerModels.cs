using System.Globalization;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Server;

/// <summary>What the server's replies hold.</summary>
public static class ServerModels
{
    /// <summary>Bytes; a finished town has some tens of thousands. A short text can unpack to millions, and hold the game for seconds.</summary>
    const int LargestProfile = 1 << 20;

    public enum TimeInterval { Day, Week, Month, Year, All }

    /// <summary>A profile as the server keeps it.</summary>
    /// <param name="time">The server's clock, in seconds since 1970.</param>
    /// <param name="gamestate">Empty when the server has none, or a damaged one.</param>
    public sealed record GameState(double time, string? id, string? deviceid, string? name, Table? connectedServices, Table gamestate,
        List<object?>? resources, List<object?>? guests)
    {
        /// <summary>In the year 5138. No date can be made of much more.</summary>
        const double LatestTime = 1e11;

        public static GameState Read(Table reply)
        {
            if (!double.TryParse(reply.TextOrNull("time"), NumberStyles.Float, CultureInfo.InvariantCulture, out double time)
                || time is not (>= 0 and < LatestTime))
                throw new ServerErrorException("ServerGameStateController: the value of the 'time' can not be empty");
            if (reply["version"] is Table versions && versions[$"{Version.store}"] is double newest && Version.version < Math.Truncate(newest))
                throw new ServerUpdateRequiredException("ServerGameStateController: an update is required");
            return new(time, reply.TextOrNull("id"), reply.TextOrNull("deviceid"), reply.NameOrNull("name"), reply["services"] as Table,
                ReadProfile(reply) ?? [], reply["resources"] as List<object?>, reply["guests"] as List<object?>);
        }
    }

    /// <summary>The profile to which an account is linked.</summary>
    /// <param name="stateid">Its game id.</param>
    /// <param name="gameState">Null when the server has none yet. A damaged one is refused with the whole reply.</param>
    public sealed record GameStateSocial(string? stateid, string? deviceid, string? name, int level, Table? gameState)
    {
        /// <summary>Null when the account is linked to none.</summary>
        public static GameStateSocial? Read(Table reply)
        {
            if (reply["state_by_social_id"] is not { } found) return null;
            if (found is Table linked && int.TryParse(linked.GetText("level"), CultureInfo.InvariantCulture, out int level)
                && ReadProfile(linked) is var profile && (profile != null || linked["state"] == null))
                return new(linked.TextOrNull("game_state_id"), linked.TextOrNull("device_id"), linked.NameOrNull("name"), level, profile);
            throw new ServerErrorException("ServerSocialController: the linked profile cannot be read");
        }
    }

    /// <summary>One row of a ranking.</summary>
    public sealed record LeaderboardItem(string name, string gameid, int rank, int level)
    {
        public int category { get; init; }
        public int score { get; init; }
        public int prestige { get; init; }
        public int helpgiven { get; init; }
        public int helpreceived { get; init; }

        /// <summary>The prestige with which the category begins, and that with which the next one does.</summary>
        public int startInterval { get; init; }
        public int endInterval { get; init; }

        public Friend? friend { get; init; }
    }

    /// <summary>The profile under "state", with names that a label may show.</summary>
    internal static Table? ReadProfile(Table reply)
    {
        var profile = ProfileText.Read(reply.TextOrNull("state"), LargestProfile);
        foreach (string key in (string[])["name", "entered_name"])
            if (profile?.NameOrNull(key) is { } name) profile[key] = name;
        return profile;
    }
}
