using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>A set of texts under one key of the profile, stored as JSON. A value of another kind reads as an empty set.</summary>
public readonly struct SavedList(GameState state, string key)
{
    string[] Items
    {
        get => JsonHelper.FromJson<string>(state.Get(key, "")) ?? [];
        set => state.Set(key, JsonHelper.ToJson(value));
    }

    public bool Has(string item) => Items.Contains(item);
    public void Add(string item) => Items = [.. Items.Union([item])];
    public void Remove(IEnumerable<string> items) => Items = [.. Items.Except(items)];
    public void Clear() => Items = [];
}
