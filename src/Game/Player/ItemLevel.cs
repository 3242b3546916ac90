using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>Which skin the chips of each colour wear, and of which new ones the player has been told.</summary>
public sealed class ItemLevel
{
    public enum ElementKey { Green, Red, Blue, Yellow, Black, White }

    /// <summary>The last skin that has pictures. A stored level beyond it reads as the plain skin.</summary>
    public const int Finest = 5;

    /// <summary>Every profile has it from its first moment.</summary>
    internal const string Key = "element_levels";

    readonly GameState owner;
    readonly Table levels;

    public ItemLevel(GameState owner)
    {
        this.owner = owner;
        if (owner.Get<Table?>(Key, null) is not { } stored)
        {
            stored = [];
            foreach (string colour in Enum.GetNames<ElementKey>()) stored[colour] = 0;
            owner.Set(Key, stored);
        }
        levels = stored;
    }

    public int GetLevelByKey(ElementKey key) => levels.Get($"{key}", 0) is var level and >= 0 and <= Finest ? level : 0;

    public void SetLevelByKey(ElementKey key, int level) => Set($"{key}", level);

    public bool IsShowElementReminder(ElementKey houseColor, int houseLevel) => levels.Has(Reminder(houseColor, houseLevel));

    public void AddShowElementReminder(ElementKey houseColor, int houseLevel) =>
        Set(Reminder(houseColor, houseLevel), Reminder(houseColor, houseLevel));

    static string Reminder(ElementKey houseColor, int houseLevel) => $"MasterHouse_c{houseColor}l{houseLevel}";

    void Set(string key, object value)
    {
        levels[key] = value;
        owner.MarkAsDirty();
    }
}
