using SparkVale.Engine;

namespace SparkVale.Game.Ui;

// What a tutorial wants away, or otherwise than usual, while it runs. The player stays free, so Holds.All doesn't list these.
public sealed partial class TownHolds
{
    readonly Dictionary<string, Hold> keys = [];

    readonly Hold selection = Free("selection"), locations = Free("locations"), locationClicks = Free("clicks on locations"),
        locationKeys = Free("keys of locations"), wishes = Free("wishes"), coins = Free("coins"), askers = Free("askers"),
        hudAfterScenes = Free("HUD after scenes"), jigsawInTalk = Free("jigsaw in talk"), firstDecoration = Free("first decoration"),
        carp = Free("carp"), profileChoice = Free("choice of profiles"), lives = Free("lives");

    /// <summary>While held, the panel lacks the key of this name. "skins" stands for all that change a thing's look.</summary>
    public static Hold Key(string name)
    {
        var keys = Current.keys;
        return keys.TryGetValue(name, out var key) ? key : keys[name] = Free($"key {name}");
    }

    /// <summary>While held, no map object can be selected.</summary>
    public static Hold Selection => Current.selection;

    /// <summary>While held, the camera doesn't fly to a sleeping location that is clicked.</summary>
    public static Hold Locations => Current.locations;

    /// <summary>While held, a click on a sleeping location does nothing at all.</summary>
    public static Hold LocationClicks => Current.locationClicks;

    /// <summary>While held, the panel has no keys for a sleeping location.</summary>
    public static Hold LocationKeys => Current.locationKeys;

    /// <summary>While held, wishes and requests for help take no clicks.</summary>
    public static Hold Wishes => Current.wishes;

    /// <summary>While held, coins that a thing gives are picked up at once.</summary>
    public static Hold Coins => Current.coins;

    /// <summary>While held, no citizen begins to show that they have a quest.</summary>
    public static Hold Askers => Current.askers;

    /// <summary>While held, the HUD stays away after the talk with which a quest begins, and after a chest or a piece of the jigsaw.</summary>
    public static Hold HudAfterScenes => Current.hudAfterScenes;

    /// <summary>While held, the jigsaw's button can be seen during the talk with which a quest ends.</summary>
    public static Hold JigsawInTalk => Current.jigsawInTalk;

    /// <summary>While held, a new decoration is put where a tutorial can show it, and can't be given back.</summary>
    public static Hold FirstDecoration => Current.firstDecoration;

    /// <summary>While held, the carp of the heart pond stays up.</summary>
    public static Hold Carp => Current.carp;

    /// <summary>While held, the player is asked which profile to keep although touches are locked.</summary>
    public static Hold ProfileChoice => Current.profileChoice;

    /// <summary>While held, a level costs no life.</summary>
    public static Hold Lives => Current.lives;

    static Hold Free(string name) => new(name, isListed: false);
}
