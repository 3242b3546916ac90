using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.TownMap;

/// <summary>The player whose town it is: what the rules of the town read of them and change.</summary>
public interface ITownOwner
{
    /// <summary>Somebody else's town: it can be looked at, and nothing that happens there is kept.</summary>
    bool IsVisited { get; }

    /// <summary>Seconds of the game's time, which runs on while the game is closed.</summary>
    double Now { get; }

    /// <summary>The town as the profile keeps it.</summary>
    Table Map { get; set; }

    /// <summary>The version of the built-in towns from which this one was last arranged.</summary>
    string MapVersion { get; set; }

    /// <summary>The last location that is open, 10 to 80.</summary>
    int OpenLocation { get; set; }

    int Prestige { get; set; }

    /// <summary>Renown that no building stands for.</summary>
    int BonusPrestige { get; }

    /// <summary>The number of the level that the player is at.</summary>
    int Level { get; }

    int GetBalance(CurrencyType currency);
    void Earn(CurrencyType currency, int amount);

    /// <summary>Takes the whole amount, or nothing.</summary>
    bool TrySpend(CurrencyType currency, int amount);

    /// <summary>What a thing asks for beside money: quests, levels, other buildings.</summary>
    bool Meets(Cost cost);

    /// <summary>The intro is over, in which the town falls asleep: from then on it is being restored, and may be tended.</summary>
    bool IsTownBroken { get; }

    /// <summary>The lesson about decorations is running.</summary>
    bool IsLearningToDecorate { get; }

    bool HasFinished(string quest);

    /// <summary>Lessons let the player select only what they are about.</summary>
    bool MaySelect(MapObject thing);

    /// <summary>Something for the player falls out of a thing.</summary>
    void DropPrize(MapObject from, PrizeKind kind, int amount);
}

public enum PrizeKind { Prestige, Coins }

/// <summary>What has happened to a thing in town, for all who show it, count it or answer to it.</summary>
public enum TownNews
{
    /// <summary>Under the finger, whether it reacts or not.</summary>
    Touched,

    /// <summary>It gives way under the finger, with its own sound.</summary>
    Tapped,

    /// <summary>Tapped, and it cannot work without a street.</summary>
    RoadIsMissing,

    Selected,

    /// <summary>Selected by the player's own click.</summary>
    Chosen,
    Unselected,
    Lifted,
    PutDown,

    /// <summary>It makes room for one that is being put down in its place.</summary>
    Swapped,

    /// <summary>It did so for a new thing, and is now where that one was offered.</summary>
    MadeRoom,

    /// <summary>A new thing has found its first place.</summary>
    Placed,

    /// <summary>The story has given it, without a hand of the player's.</summary>
    Given,

    /// <summary>A new thing has been sent back.</summary>
    SentBack,

    /// <summary>Its next level has been ordered, and may be there at once.</summary>
    UpgradeOrdered,

    /// <summary>Building, raising or demolishing takes its time.</summary>
    WorkStarted,
    WorkCancelled,

    /// <summary>The work on its first level is done.</summary>
    Built,
    Upgraded,
    Demolished,
    Removed,
    Connected,
    Disconnected,
}
