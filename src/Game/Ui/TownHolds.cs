using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Ui;

/// <summary>
/// What scripts and windows can suspend in the town: <c>using var block = TownHolds.Hud.Take("intro")</c>. The HUD and the
/// citizens read these holds, so that neither side has to know the other.
/// </summary>
public sealed partial class TownHolds
{
    readonly Hold hud = new("HUD"), helpDesires = new("help desires"), talks = new("talks"), scenes = new("story scene"), quests = new("quests"),
        jigsaw = new("jigsaw popup"), prizes = Free("prizes");

    static TownHolds Current => Context.Current.Get(static () => new TownHolds());

    /// <summary>While held, the HUD stays as it is, shown or hidden, whatever windows open and close. Its buttons still work.</summary>
    public static Hold Hud => Current.hud;

    /// <summary>While held, the citizens' requests for help are muted: their popups are hidden.</summary>
    public static Hold HelpDesires => Current.helpDesires;

    /// <summary>While held, a click on a citizen makes nobody speak.</summary>
    public static Hold Talks => Current.talks;

    /// <summary>Held while a scene of the story plays: popups take no clicks, those of the story hide, and no location can be selected.</summary>
    public static Hold Scenes => Current.scenes;

    /// <summary>While held, the quests button and the popups of quest and puzzle take no clicks.</summary>
    public static Hold Quests => Current.quests;

    /// <summary>While held, no popup tells that the jigsaw is whole.</summary>
    public static Hold Jigsaw => Current.jigsaw;

    /// <summary>While held, prizes that are the player's already and collect themselves are out of sight: they would only hang there.</summary>
    public static Hold Prizes => Current.prizes;
}
