using System.Text.Json;
using System.Text.Json.Serialization;
using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>A value over time, given by keyframes. It is constant before the first key and after the last.</summary>
[JsonConverter(typeof(CurveReader))]
public sealed class Curve(params Curve.Key[] keys)
{
    /// <param name="Ease">The ease from the previous key to this one.</param>
    public readonly record struct Key(float Time, float Value, Func<float, float> Ease);

    public float Start => keys[0].Value;
    public float End => keys[^1].Value;

    /// <summary>Time of the last key.</summary>
    public float Length => keys[^1].Time;

    public bool IsInOrder => !keys.Skip(1).Where((key, i) => key.Time < keys[i].Time).Any();

    public float At(float time)
    {
        if (time <= keys[0].Time) return keys[0].Value;
        for (int i = 1; i < keys.Length; i++)
        {
            ref readonly var to = ref keys[i];
            if (time >= to.Time) continue;
            ref readonly var from = ref keys[i - 1];
            return from.Value + (to.Value - from.Value) * to.Ease((time - from.Time) / (to.Time - from.Time));
        }
        return keys[^1].Value;
    }

    /// <summary>The same curve with its values negated.</summary>
    internal Curve Turned() => new([.. keys.Select(key => key with { Value = -key.Value })]);
}

/// <summary>Reads [[time, value, ease], ...], or a single number that never changes.</summary>
sealed class CurveReader : JsonConverter<Curve>
{
    public override Curve Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.Number) return new(new Curve.Key(0, reader.GetSingle(), Ease.linear));
        var keys = new List<Curve.Key>();
        while (reader.Read() && reader.TokenType == JsonTokenType.StartArray)
        {
            reader.Read();
            float time = reader.GetSingle();
            reader.Read();
            float value = reader.GetSingle();
            var ease = EaseType.easeInOutQuad;
            if (reader.Read() && reader.TokenType == JsonTokenType.String)
            {
                if (!Enum.TryParse(reader.GetString(), out ease)) throw new JsonException($"There is no ease '{reader.GetString()}'");
                reader.Read();
            }
            keys.Add(new(time, value, Ease.GetEaseFunction(ease)));
        }
        return keys.Count > 0 ? new([.. keys]) : throw new JsonException("A curve needs a key");
    }

    public override void Write(Utf8JsonWriter writer, Curve value, JsonSerializerOptions options) => throw new NotSupportedException();
}
