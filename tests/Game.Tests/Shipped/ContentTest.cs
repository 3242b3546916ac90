using SparkVale.Desires;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Tests.Player;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Shipped;

/// <summary>The content that ships, as the game's own readers see it. A reader that refuses a file fails the test.</summary>
public abstract class ContentTest : PlayerTest
{
    protected GameQuestsConfig Story { get; } = new(_ => true, _ => true);
    protected TownContent Town { get; }

    protected IEnumerable<PuzzleQuest> Quests => Story.Puzzles.SelectMany(puzzle => puzzle.Quests);

    protected static IReadOnlyList<CharacterLocationDesire> Lists =>
        BaseGameConfig.LoadInEditor(CharacterLocationDesiresConfig.Name, data => new CharacterLocationDesiresConfig(data)).AllList;

    protected static GameCollectionsConfig Collections =>
        BaseGameConfig.LoadInEditor(GameCollectionsConfig.Name, data => new GameCollectionsConfig(data));

    protected ContentTest()
    {
        Story.LoadDataFromResources();
        var prices = BaseGameConfig.LoadInEditor(GameMapObjectsConfig.Name, data => new GameMapObjectsConfig(data));
        Town = new(new Folder(ShippedData.Folder("content")).Read, prices);
    }

    /// <summary>All texts that stand under these keys, alone or in a list, at any depth of a configuration.</summary>
    protected static IEnumerable<string> Texts(string configuration, params string[] keys)
    {
        return Below(Json.Parse(Content.Text(configuration)!));

        IEnumerable<string> Below(object? value) => value switch
        {
            Table table => table.SelectMany(entry => keys.Contains(entry.Key) ? TextsIn(entry.Value).Concat(Below(entry.Value)) : Below(entry.Value)),
            List<object?> list => list.SelectMany(Below),
            _ => [],
        };

        static IEnumerable<string> TextsIn(object? value) => (value as List<object?> ?? [value]).OfType<string>().Where(text => text != "");
    }
}
