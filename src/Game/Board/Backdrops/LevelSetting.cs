using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;
using SparkVale.Quests;

namespace SparkVale.Game.Board;

/// <summary>Where a level is played, and who from the town asks for it and is glad when it is won.</summary>
public sealed record LevelSetting(Scenery Scenery, CitizenName Host)
{
    /// <summary>Steps in for a citizen who has no portrait or no words.</summary>
    const CitizenName Linnea = CitizenName.GirlAssistant;

    /// <summary>The quest that puts the clock to bed.</summary>
    const string Nightcap = "loc07q00";

    /// <summary>A level of the story takes the quarter of its puzzle and the citizen of its quest; the night rounds are the watchman's,
    /// and jam is counted in the cellar under the square.</summary>
    public static LevelSetting Of(LoadMatch3Game entry)
    {
        if (entry.QuestType == QuestType.Finisher) return new(Scenery.QuietNight, CitizenName.Warlock);
        if (entry.QuestType == QuestType.GameEvent) return new(Scenery.FeastSquare, CitizenName.WarehouseKeeper);
        foreach (var (number, puzzle) in Puzzles.Index())
            if (puzzle.Quests.Find(quest => quest.GetLevel(entry.LevelPath) != null) is { } quest)
                return new(quest.ID == Nightcap ? Scenery.EarlyNight : Scenery.All[number % Scenery.All.Length], HostOf(quest));
        return new(Scenery.All[0], Linnea);
    }

    static List<Puzzle> Puzzles => Context.Current.Find<GameQuestsConfig>()?.Puzzles ?? [];

    static CitizenName HostOf(PuzzleQuest quest) => quest.InitCharacter.HasPortrait() ? quest.InitCharacter : Linnea;

    /// <summary>What the host adds beside the prizes: what they are for, if this level has a term for it; else another cheer.</summary>
    public string Praise(LoadMatch3Game level)
    {
        string own = $"m3_praise_{level.LevelPath}";
        return Context.Current.Get<Terms>().Find(own) != null ? own : CheerOf(level, 1);
    }

    /// <summary>What the host says when the level is won. The night rounds come again and again, so each of their levels has its own term.</summary>
    public string Cheer(LoadMatch3Game level)
    {
        string own = $"m3_cheer_{level.LevelPath}";
        return level.QuestType == QuestType.Finisher && Context.Current.Get<Terms>().Find(own) != null
            ? own : CheerOf(level, 0);
    }

    /// <summary>
    /// The first or second cheer for a level. Each host goes through all their cheers, level by level, before one comes again: whoever is
    /// met early and often has more of them.
    /// </summary>
    string CheerOf(LoadMatch3Game level, int which)
    {
        int earlier = Puzzles.SelectMany(puzzle => puzzle.Quests).Where(quest => HostOf(quest) == Host).SelectMany(quest => quest.Levels).ToList()
            .FindIndex(other => other.ID == level.LevelPath);
        int cheers = 1;
        while (Context.Current.Get<Terms>().Find($"m3_cheer_{Host}_{cheers + 1}") != null) cheers++;
        return $"m3_cheer_{Host}_{1 + (2 * (earlier < 0 ? Math.Abs(level.Number) : earlier) + which) % cheers}";
    }
}
