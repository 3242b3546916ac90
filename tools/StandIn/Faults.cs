using System.Text.Json.Nodes;

namespace SparkVale.StandIn;

public enum Fault
{
    /// <summary>The connection closes without a reply, or in the middle of it.</summary>
    Drop, Cut,

    /// <summary>Status 500.</summary>
    Status,

    /// <summary>The reply comes after four seconds, or too late.</summary>
    Slow, Silent,

    /// <summary>A reply without a body, one that is no JSON, one with an "error", and one of a hundred megabytes.</summary>
    Empty, Garbage, Error, Huge,

    /// <summary>Each text in the reply is a number, and each number a text.</summary>
    Kinds,

    /// <summary>Each name in the reply holds markup.</summary>
    Markup,

    /// <summary>Half of the profile or of the file is missing.</summary>
    Damaged,

    /// <summary>The reply asks for a newer version, or names another device.</summary>
    Version, Device,
}

/// <summary>Makes the server fail on request.</summary>
public sealed class Faults
{
    /// <summary>Stands for every method.</summary>
    public const string All = "*";

    readonly Dictionary<string, (Fault Fault, int Times)> planned = [];

    internal Route Route => new("GET", "test/fault", request =>
    {
        if (!Enum.TryParse(request["fault"], ignoreCase: true, out Fault fault) || !Enum.IsDefined(fault))
            throw new RefusalException($"the faults are {string.Join(", ", Enum.GetNames<Fault>())}");
        Set(request["method"], fault, request.Query["times"] == null ? 1 : request.Number("times"));
        return new { };
    });

    /// <param name="times">For how many of the next requests; 0 ends it.</param>
    public void Set(string method, Fault fault, int times = 1) => planned[method] = (fault, times);

    /// <param name="answer">Not called when the request fails before it has been carried out.</param>
    internal Reply Apply(string method, Func<Reply> answer) => (method == "test/fault" ? null : Take(method) ?? Take(All)) switch
    {
        null => answer(),
        Fault.Drop => new([]) { Ending = Ending.Dropped },
        Fault.Cut => answer() with { Ending = Ending.CutOff },
        Fault.Status => Reply.Json(new { }, 500),
        Fault.Slow => answer() with { Delay = TimeSpan.FromSeconds(4) },
        Fault.Silent => new([], 504) { Delay = TimeSpan.FromSeconds(30) },
        Fault.Empty => new([]),
        Fault.Garbage => new("<html>Closed for the Lantern Feast</html>"u8.ToArray()),
        Fault.Error => Reply.Json(new { error = "the server is asleep" }),
        Fault.Huge => answer() with { Ending = Ending.Flooded },
        { } fault => Spoil(answer(), fault),
    };

    Fault? Take(string method)
    {
        if (!planned.TryGetValue(method, out var plan) || plan.Times <= 0) return null;
        planned[method] = plan with { Times = plan.Times - 1 };
        return plan.Fault;
    }

    static Reply Spoil(Reply reply, Fault fault)
    {
        if (reply.Body is not [(byte)'{', ..]) return fault == Fault.Damaged ? new(reply.Body[..(reply.Body.Length / 2)]) : reply;
        var json = JsonNode.Parse(reply.Body)!;
        if (fault == Fault.Version) json["version"] = new JsonObject { ["apple"] = 1000, ["amazon"] = 1000, ["google"] = 1000 };
        foreach (var value in Values(json).ToArray())
        {
            string? name = value.Parent is JsonObject ? value.GetPropertyName() : null;
            switch (fault, name, value.TryGetValue(out string? text))
            {
                case (Fault.Kinds, _, true): value.ReplaceWith(7); break;
                case (Fault.Kinds, _, false): value.ReplaceWith("seven"); break;
                case (Fault.Markup, "name", true): value.ReplaceWith($"<size=900><sprite=none>{{0}}\n{text}{new string('w', 500)}"); break;
                case (Fault.Damaged, "state", true): value.ReplaceWith(text![(text!.Length / 8 * 4)..]); break;
                case (Fault.Device, "deviceid" or "device_id", true): value.ReplaceWith("another"); break;
            }
        }
        return Reply.Json(json);
    }

    static IEnumerable<JsonValue> Values(JsonNode? node) => node switch
    {
        JsonObject table => table.SelectMany(entry => Values(entry.Value)),
        JsonArray list => list.SelectMany(Values),
        JsonValue value => [value],
        _ => [],
    };
}
