/*
 * Converts lists of small tables to level names and dialog lines, and back, through
 * RecordKeys.List, which keeps the given list when the key is missing.
 */
using SparkVale.Foundation;

namespace SparkVale.Quests;

/// <summary>The lists that the configurations of the events and of the finisher share.</summary>
public static class SideStoryKeys
{
    public static List<string> LevelNames(this RecordKeys keys, string key, List<string> value) =>
        keys.List(key, value, level => level.GetText("_levelName"), name => new Table { ["_levelName"] = name });

    /// <summary>
    /// Only character and term are stored; a line read back gets the constructor's defaults, so it
    /// hides previous messages and has no camera move.
    /// </summary>
    public static DialogDescription Lines(this RecordKeys keys, string key, DialogDescription value) => new()
    {
        Dialog = keys.List(key, value.Dialog,
            line => new DialogMessage(new RecordKeys(line, isWriting: false).Choice("_character", default(CitizenName)),
                line.GetText("_localizationDialogId")),
            line => new Table { ["_character"] = (int)line.Character, ["_localizationDialogId"] = line.Message }),
    };
}
