using System.Numerics;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Quests;

namespace SparkVale.Citizens;

/// <summary>How everybody looks and moves: town/citizens.json.</summary>
public sealed class CitizenTemplates
{
    const string File = "town/citizens";

    /// <summary>Passers-by for a hundred woken houses.</summary>
    public int FillingPercent { get; }

    public CitizenTemplate[] People { get; }

    public CitizenTemplates()
    {
        var data = Json.Parse(Content.Text(File) ?? throw new FileNotFoundException(File)) as Table ?? [];
        FillingPercent = data.GetInt("fillingPercent", 100);
        People = [.. data.GetAll<Table>("people").Select(own => new CitizenTemplate(data.Get<Table>("all")!.With(own)))];
    }
}

/// <summary>One figure, with its speeds and waits in seconds.</summary>
public sealed class CitizenTemplate
{
    /// <summary>By action, side and frame; made once, as walking must make no garbage.</summary>
    readonly string[][][] pictures;

    /// <summary><see cref="CitizenName.None"/> for a passer-by.</summary>
    public CitizenName Name { get; }

    public string Prefix { get; }

    /// <summary>The time of one step.</summary>
    public float TravelSpeed { get; }

    /// <summary>The time of the way in through the gate.</summary>
    public float EntryToCitySpeed { get; }

    /// <summary>Of a rest, a stay at home and a talk.</summary>
    public (float Least, float Most) SleepTime { get; }

    public (float Least, float Most) WorkTime { get; }

    /// <summary>After so many targets only houses are chosen.</summary>
    public int NumberTravelObjects { get; }

    public float FrameSpeed { get; }

    /// <summary>It has no pictures of work, and keeps the one that it came with.</summary>
    public bool BlockWork { get; }

    /// <summary>In units of the town's plane, as <see cref="DeltaPosition"/> is.</summary>
    public float PopupsHeight { get; }

    /// <summary>From where a step lies to where its feet stand.</summary>
    public Vector2 DeltaPosition { get; }

    public CitizenTemplate(Table data)
    {
        Name = Enum.Parse<CitizenName>(data.GetText("name", nameof(CitizenName.None)));
        Prefix = data.GetText("prefix");
        TravelSpeed = Number("travelSpeed");
        EntryToCitySpeed = Number("entryToCitySpeed");
        FrameSpeed = Number("frameSpeed");
        (SleepTime, WorkTime) = (Pair("sleep"), Pair("work"));
        NumberTravelObjects = data.GetInt("numberTravelObjects");
        BlockWork = data.GetBool("blockWork");
        PopupsHeight = Number("popupsHeight");
        var (x, y) = Pair("deltaPosition");
        DeltaPosition = new(x, y);
        pictures =
        [
            [Frames("work_front", "buildFrames"), Frames("work_back", "buildFrames")],
            [Frames("walk_front", "walkFrames"), Frames("walk_back", "walkFrames")],
            [Frames("tap", "talkFrames"), Frames("tap", "talkFrames")],
        ];

        float Number(string key) => data.GetNumber(key) is var number and > 0 ? (float)number : throw Fault(key);
        (float, float) Pair(string key) => data[key] is List<object?> and [double one, double other] ? ((float)one, (float)other) : throw Fault(key);
        string[] Frames(string name, string count) => [.. Enumerable.Range(0, (int)Number(count)).Select(frame => $"{Prefix}_{name}_{frame}")];
        FormatException Fault(string key) => new($"The citizen {Prefix} has no sound \"{key}\"");
    }

    public string[] PicturesOf(SpriteAction action, SpriteSide side) => pictures[(int)action][(int)side];
}
