/*
 * Numbers the story's characters and lists those with a place in the plot's order, which differs
 * from numeric order.
 */
namespace SparkVale.Quests;

/// <summary>The roles of the story's people. Configurations hold their numbers; the names that players read are terms.</summary>
public enum CitizenName
{
    /// <summary>
    /// Counting starts at 0, so a default value is Bernardo, not None; Astrologer is 9 and 10 is
    /// unassigned. Inserting a name midway would shift the numbers that configurations hold.
    /// </summary>
    Bernardo, WarehouseKeeper, SapphireMaster, DanyTheHelper, RubyMaster, Creature, Scientist, GoldMaster, EmeraldMaster, Astrologer,
    Collector = 11, GirlAssistant, Councillor, Goddess, Miller, Warlock, Architect, Librarian, Fisher,
    None = 20, Sculptor, MarketManager, Jeweler, Inventor, Fish, WaterMaster, Rector, Professor, Watchmaker,
}

public static class CitizenNameExtension
{
    /// <summary>
    /// Builds a new array per call, leaving out None, SapphireMaster, RubyMaster, Creature,
    /// Astrologer and Warlock.
    /// </summary>
    public static CitizenName[] GetCitizenNamesInPlotOrder() =>
    [
        CitizenName.Goddess, CitizenName.Councillor, CitizenName.GirlAssistant, CitizenName.Bernardo, CitizenName.Librarian,
        CitizenName.DanyTheHelper, CitizenName.Miller, CitizenName.WarehouseKeeper, CitizenName.Scientist, CitizenName.Collector,
        CitizenName.EmeraldMaster, CitizenName.Sculptor, CitizenName.GoldMaster, CitizenName.MarketManager, CitizenName.Jeweler,
        CitizenName.Architect, CitizenName.Fisher, CitizenName.Inventor, CitizenName.Fish, CitizenName.WaterMaster, CitizenName.Rector,
        CitizenName.Professor, CitizenName.Watchmaker,
    ];
}
