using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Tutorials;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.TownMap.MapPrizes;

/// <summary>Coins or dust. Unless it falls to collect itself, it waits in the saved town until the day is over.</summary>
public abstract class CurrencyPrizeBase(string identifier, int count) : Prize(identifier)
{
    const int Usual = 5;

    internal override int Amount => count;
    internal override bool IsPaidAtOnce => CollectsItself;
    protected override string ClickSound => "magic_02";

    internal static int CountOf(Table saved) => saved.GetWhole("countSafe", saved.GetInt("count", Usual));

    internal override Table ToHashtable()
    {
        var table = base.ToHashtable();
        table["countSafe"] = count.ToString(System.Globalization.CultureInfo.InvariantCulture);
        return table;
    }
}

public sealed class Coins(int count) : CurrencyPrizeBase("coins", count)
{
    internal override string Icon => "icon/coin";
    protected override Tutorial.Signal Signal => Tutorial.Signal.CoinRewardCollected;
    protected override Award ToAward() => Award.Coins(Amount);
}

public sealed class Dust(int count) : CurrencyPrizeBase("dust", count)
{
    internal override string Icon => "icon/dust";
    protected override Tutorial.Signal Signal => Tutorial.Signal.DustRewardCollected;
    protected override Award ToAward() => Award.Dust(Amount);
}

/// <summary>What a map object has gained in worth.</summary>
public sealed class Prestige(int count) : Prize("prestige")
{
    internal override int Amount => count;
    internal override string Icon => Award.PrestigeIcon;
    internal override string Caption => "prize_renown";
    protected override string ClickSound => "magic_01";
    protected override Tutorial.Signal Signal => Tutorial.Signal.PrestigeRewardCollected;
    protected override Award ToAward() => Award.Prestige(count);

    /// <summary>The rank follows before a tutorial hears of it.</summary>
    protected override void OnCollect()
    {
        Owner.EndAutocollect(this);
        Payouts.Instance.TellPrestige();
        base.OnCollect();
    }
}

/// <summary>Shows that the shop has something new. The right to build it comes with the quest, so the scroll credits nothing.</summary>
public sealed class ScrollReward() : Prize("scrollreward")
{
    internal override float Width => 72;
    internal override string Icon => "voucher";
    protected override Tutorial.Signal Signal => Tutorial.Signal.ScrollRewardCollected;
    protected override Award ToAward() => new(new("store"), Icon, static () => 0);
}

/// <summary>A quest's jigsaw piece. The story counts the pieces, so it credits nothing, and its record in the saved town is never read.</summary>
public sealed class PuzzleReward() : Prize("puzzlereward")
{
    internal static readonly Target Button = new("jigsaw");

    internal override float Width => 76;
    internal override string Icon => "icon/jigsaw";
    internal override string Caption => "prize_piece";
    internal override bool IsPaidAtOnce => false;

    /// <summary>Until the player knows the jigsaw, a wider arc leads their eyes to its key.</summary>
    protected override Award ToAward() => new(Button, Icon, static () => 0)
    {
        Flight = Tutorial.IsTutorialPlayed(Tutorial.Type.Puzzle) ? Award.UsualFlight : "Prize.CollectPiece",
    };
}

/// <summary>An item for the collections, such as a letter. It never expires.</summary>
public sealed class CollectionReward(string collectionItemId) : Prize("collectionreward")
{
    const string House = "b_collectorHouse";

    /// <summary>Points of the land from the house's foot up to where items fly in.</summary>
    const float Window = 300;

    static readonly Target atHouse = new(House);

    public string CollectionItemId => collectionItemId;

    internal override float Width => 80;
    internal override bool IsPaidAtOnce => false;
    internal override string Icon => Owner.Town.Picture.Lacks(collectionItemId) ? "icon/mail" : collectionItemId;

    protected override Award ToAward() => new(FindTarget(), Icon, () =>
    {
        Owner.Town.Owner.RevealCollectionItem(collectionItemId);
        return 0;
    });

    /// <summary>The collector's house, once it is awake.</summary>
    MapObject? AwakeHouse =>
        Owner.Town.Map.Objects.FindExistingObject(House) is { IsBrokenNow: false, IsInClosedLocation: false } house ? house : null;

    /// <summary>It has flown out of sight: the player hears where it can be read, but not before the story has read it aloud.</summary>
    protected override void OnCollect()
    {
        base.OnCollect();
        var town = Owner.Town;
        string where = AwakeHouse != null ? "alert_letter_found" : "alert_letter_kept";
        town.Scene.Routines.Start(town, Tell());

        IEnumerable<Wait> Tell()
        {
            yield return Wait.Until(() => TouchLocker.IsOpen && !IStory.Instance.IsSpeaking);
            AlertMessage.Show(Terms.Text(where));
        }
    }

    /// <summary>That house, if it is in sight.</summary>
    Target FindTarget()
    {
        if (AwakeHouse is not { } house) return PuzzleReward.Button;
        var foot = Owner.Town.Things.NodeOf(house);
        if (foot.Find(House) == null) foot.Add(new Node(House, 0, -Window)).Add(new PrizeTarget(atHouse));
        return Payouts.Instance.Find(atHouse) != null ? atHouse : PuzzleReward.Button;
    }

    internal override Table ToHashtable()
    {
        var table = base.ToHashtable();
        table["collectionid"] = collectionItemId;
        return table;
    }
}
