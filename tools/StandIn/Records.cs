namespace SparkVale.StandIn;

/// <summary>All that the server knows: the contents of its file.</summary>
public sealed class Records
{
    /// <summary>By game id.</summary>
    public Dictionary<string, Profile> Profiles { get; init; } = [];

    public List<Account> Accounts { get; init; } = [];

    /// <summary>The game id under each "service:account".</summary>
    public Dictionary<string, string> Links { get; init; } = [];

    public List<Gift> Gifts { get; init; } = [];
    public Trial Trial { get; set; } = new();
    public int TrialsStarted { get; set; }

    /// <summary>Profile texts by the name of the test level.</summary>
    public Dictionary<string, string> Levels { get; init; } = [];

    public Dictionary<string, byte[]> Configs { get; init; } = [];

    public Profile ProfileOf(string gameId) => Profiles.GetValueOrDefault(gameId) ?? throw new RefusalException("unknown id");

    /// <summary>A player's first requests may arrive in any order.</summary>
    public Profile Enrol(string gameId) => Profiles.GetValueOrDefault(gameId) ?? (Profiles[gameId] = new());

    public Profile? LinkedTo(string service, string account, out string gameId) =>
        Profiles.GetValueOrDefault(gameId = Links.GetValueOrDefault($"{service}:{account}", ""));
}

public sealed class Profile
{
    public string DeviceId { get; set; } = "";
    public string Name { get; set; } = "";
    public int Level { get; set; } = 1;
    public int Prestige { get; set; }
    public int HelpGiven { get; set; }
    public int HelpReceived { get; set; }

    /// <summary>The profile text as it came.</summary>
    public string? State { get; set; }

    public int SaveCounter { get; set; }
    public Dictionary<string, string> Services { get; set; } = [];

    /// <summary>When each visitor last came, by game id.</summary>
    public Dictionary<string, string> Guests { get; init; } = [];
}

/// <param name="IsFree">Players may log in with it; the others belong to neighbours.</param>
public sealed record Account(string Id, string Name, bool IsFree);

public sealed record Gift(string GameId, string CreatedAt, string Type, int Count)
{
    public bool IsTaken { get; set; }
}

public sealed class Trial
{
    /// <summary>Null until it is started.</summary>
    public string? Key { get; set; }

    public string Name { get; set; } = "";
    public List<TrialFile> Files { get; init; } = [];
}

public sealed record TrialFile(string Type, string Name, byte[] Contents);
