using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Desires;

/// <summary>The requests for help, and how often they come. Times are in seconds.</summary>
public sealed class CharacterHelpDesiresConfig : BaseGameConfig
{
    public const string Name = "default-characters_help_desires", Version = "1.0";

    public CharacterHelpDesiresConfig(Table data) : base(Name, data)
    {
        AllList = [.. data.GetAll<Table>("data").Select(DesireRecords.Read<CharacterHelpDesire>).Where(CanBeRefused)
            .OrderBy(request => $"{request.Character}", StringComparer.Ordinal)];
        DesireGenerationInitLevel = (int)Number("initLevel");
        DefaultDesireGenerationTimeRange = (Number("defGenTimeRangeMin"), Number("defGenTimeRangeMax"));
        DesireGenerationTimeShiftDelta = Number("genTimeShiftDelta");
        DesireGenerationSerieDropTime = Number("genSerieDropTime");
        SessionDesiresMax = (int)Number("sessionDesiresMax");
        ActiveDesiresMax = data.GetInt("activeDesiresMax");

        float Number(string key) => data.Count == 0 ? 0
            : (float)data.GetNumber(key, double.NaN) is var number && float.IsFinite(number) ? number
            : throw new FormatException($"\"{key}\" is no number");
    }

    /// <summary>By the name of who asks. The game never changes these: a request runs on a copy.</summary>
    public IReadOnlyList<CharacterHelpDesire> AllList { get; }

    /// <summary>Requests come once this level is won.</summary>
    public int DesireGenerationInitLevel { get; set; }

    /// <summary>The pause after the first request of a series.</summary>
    public (float Min, float Max) DefaultDesireGenerationTimeRange { get; set; }

    /// <summary>By this each pause of a series is longer than the one before.</summary>
    public float DesireGenerationTimeShiftDelta { get; set; }

    /// <summary>A player who stays away longer begins a new series.</summary>
    public float DesireGenerationSerieDropTime { get; set; }

    /// <summary>The most requests in one run of the game; below 0 for any number.</summary>
    public int SessionDesiresMax { get; set; }

    /// <summary>Only read and written: the manager has its own limit.</summary>
    public int ActiveDesiresMax { get; set; }

    public IEnumerable<string> GetNames() => AllList.Select(request => request.Id);

    public override string GetJsonData() => Json.Write(new Table
    {
        ["version"] = Version,
        ["data"] = AllList.Select(request => request.ToHashtable()).ToList<object?>(),
        ["initLevel"] = DesireGenerationInitLevel,
        ["defGenTimeRangeMin"] = DefaultDesireGenerationTimeRange.Min,
        ["defGenTimeRangeMax"] = DefaultDesireGenerationTimeRange.Max,
        ["genTimeShiftDelta"] = DesireGenerationTimeShiftDelta,
        ["genSerieDropTime"] = DesireGenerationSerieDropTime,
        ["activeDesiresMax"] = ActiveDesiresMax,
        ["sessionDesiresMax"] = SessionDesiresMax,
    }, pretty: true);

    static bool CanBeRefused(CharacterHelpDesire request)
    {
        if (request.CancelSolution == null) Log.Error($"The request {request.Id} is left out: it has no answer that refuses");
        return request.CancelSolution != null;
    }
}
