/*
 * Holds where two characters stand before a dialog; all six keys are required on reading, so a
 * stored meeting is complete or refused, and a quest without the record keeps None for both.
 */
using System.Numerics;

namespace SparkVale.Quests;

/// <summary>Two people who meet before a dialog. With <see cref="CitizenName.None"/> for either, there is no meeting.</summary>
public sealed class CitizensMeetingDescription : StoryRecord
{
    public CitizenName FirstCharacter { get; set; } = CitizenName.None;
    public Vector2 FirstCharacterPosition { get; set; }
    public CitizenName SecondCharacter { get; set; } = CitizenName.None;
    public Vector2 SecondCharacterPosition { get; set; }

    protected override void Describe(RecordKeys keys)
    {
        keys.Require("firstChar", "firstCharPosX", "firstCharPosY", "secondChar", "secondCharPosX", "secondCharPosY");
        FirstCharacter = keys.Choice("firstChar", FirstCharacter);
        // Cell takes whole numbers only: 3.5 in the table raises a FormatException.
        FirstCharacterPosition = keys.Cell("firstCharPosX", "firstCharPosY", FirstCharacterPosition);
        SecondCharacter = keys.Choice("secondChar", SecondCharacter);
        SecondCharacterPosition = keys.Cell("secondCharPosX", "secondCharPosY", SecondCharacterPosition);
    }
}
