using System.Globalization;
using System.Numerics;
using SparkVale.Game.Effects;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Which pictures show a thing on the board as it looks at one moment.</summary>
/// <param name="skins">How far the player has refined each colour's chips.</param>
public sealed class Looks(IReadOnlyDictionary<Color, int> skins, GameFieldDescription level)
{
    /// <summary>Of the flowers on the board, which all count for the same goal.</summary>
    readonly Color[] flowers =
        [.. level.m_Elements!.Where(element => element.m_type == ElementType.Flower).Select(element => element.m_colour).Distinct()];

    /// <summary>Where the five chips lie on the lid of a gift, from its middle.</summary>
    public static readonly Vector2[] GiftPlaces = [new(-40, -41), new(40, -41), new(0, -1), new(-40, 39), new(40, 39)];

    static readonly string[] ways = ["", "north", "south", "east", "west"];

    /// <summary>From one digit of a gun's charge to the next, and how far they are moved in from the corner, which a lesson's light rounds off.</summary>
    const float MedalWidth = 17, MedalInset = 6;

    /// <summary>A jar with more looks as full.</summary>
    const int MostPearls = 10;

    /// <summary>How many letters and colours portals have to tell the pairs apart.</summary>
    const int PortalKinds = 12;

    public Piece[] Of(BoardView view, Look look)
    {
        string colour = look.Color.Name();
        return view switch
        {
            GameElementColorView => [Chip(look.Color)],
            SuperElementView => [Super((SuperElementType)look.Kind)],
            BonusStarElementView => ["bonus-star"],
            GameElementStoneView => ["stone"],
            GameElementMultilevelStoneView => [$"stone-{look.Level + 1}"],
            GameElementGraniteView => [$"granite-{Math.Max(1, look.Level)}"],
            BoxView => [$"box-{Math.Max(1, look.Level)}"],
            GameElementIceView => [$"ice-{Math.Max(1, look.Level)}"],
            GameElementDiamondView => [$"diamond-{look.Level}"],
            GameElementLampView => [$"lamp-{look.Level}"],
            GameElementGunView gun => Gun((GameElementGun)gun.ElementModel, look),
            GameElementGiftView gift => gift.IsMainCell ? Gift(gift, look) : [],
            GameElementCrystalBallView => [look.Color == Color.None ? "ball-clear" : $"ball-{colour}"],
            GameElementWeightView => ["weight"],
            GameElementBalloonView => ["balloon"],
            GameElementBearView => ["bear-asleep"],
            GameElementBeeView => [$"bee-{colour}"],
            GameElementChipMovesView => [Chip(look.Color), $"chip-moves-{look.Count}"],
            GameElementFlowerView => [$"flower-{colour}-{look.Level}"],
            GameElementPearlBankView => [$"pearl-bank-{Math.Min(look.Count, MostPearls)}"],
            GameElementSandBankView => ["sand-bank"],
            GameElementSecretsBoxView => [$"secrets-box-{colour}"],
            GameElementCrowdView => [look.Level == (int)CrowdLevels.Level1 ? "crowd-waiting" : "crowd-hit"],
            CarpetView => [$"carpet-{Math.Max(1, look.Level)}"],
            ChainView => [$"chain-{Math.Max(1, look.Level)}"],
            FenceView fence => [$"{(fence.IsDestructible ? "fence" : "railing")}-{(fence.IsHorizontal ? "across" : "down")}"],
            CatcherView => [look.Kind == 1 ? "catcher-top" : "catcher-bottom"],
            PortalView => [$"portal-{(look.Kind == 1 ? "entry" : "exit")}-{1 + look.Count % PortalKinds}"],
            _ => throw new InvalidOperationException($"Nobody has drawn a {view.GetType().Name}"),
        };
    }

    /// <summary>What stands for a goal in a list of goals.</summary>
    public string Goal(TargetBase goal) => goal.TargetType switch
    {
        TargetBase.Type.Color6 => Chip(goal.Color),
        TargetBase.Type.Box => "box-1",
        TargetBase.Type.Carpet => "goal-carpet",
        TargetBase.Type.LightStar => "goal-light-star",
        TargetBase.Type.Diamond => "goal-diamond",
        TargetBase.Type.Gift => "goal-gift",
        TargetBase.Type.Weight => "weight",
        TargetBase.Type.Balloon => "balloon",
        TargetBase.Type.Sand => "sand",
        TargetBase.Type.CrystalBall => "ball-clear",
        TargetBase.Type.PearlBank => "pearl-bank-7",
        TargetBase.Type.Bear => "bear-awake",
        TargetBase.Type.MultilevelStone => "stone-2",
        TargetBase.Type.Flower => flowers is [var only] ? $"flower-{only.Name()}-4" : "goal-flower",
        TargetBase.Type.Stone or TargetBase.Type.None or TargetBase.Type.Unicorn => "stone",
    };

    /// <summary>The picture of a chip of that colour, in its skin.</summary>
    public string Chip(Color colour) => $"{colour.Name()}_{skins.GetValueOrDefault(colour)}";

    static string Super(SuperElementType type) => type switch
    {
        SuperElementType.BigLightning_h => "big-lightning-across",
        SuperElementType.BigLightning_v => "big-lightning-down",
        SuperElementType.FireRing => "fire-ring",
        SuperElementType.FireSpark => "fire-spark",
        SuperElementType.SphereOfFire => "fire-sphere",
        _ => "small-lightning",
    };

    static Piece[] Gun(GameElementGun gun, Look look) =>
    [
        gun.Description.Type switch
        {
            GunType.RotateClockwise => "gun-plate-clockwise",
            GunType.RotateAntiClockwise => "gun-plate-anticlockwise",
            _ => "gun-plate",
        },
        $"gun-{look.Color.Name()}-{ways[look.Kind]}",
        .. Charge(look.Count),
    ];

    /// <summary>A medal for each digit.</summary>
    static IEnumerable<Piece> Charge(int count)
    {
        string digits = count.ToString(CultureInfo.InvariantCulture);
        return digits.Select((digit, i) => new Piece($"charge-{digit}", (i + 1 - digits.Length) * MedalWidth - MedalInset, -MedalInset));
    }

    /// <summary>Where a thing has been taken off, its sign shines.</summary>
    static Piece[] Gift(GameElementGiftView gift, Look look)
    {
        var pieces = new List<Piece> { "gift" };
        for (int i = 0; i < GiftPlaces.Length; i++)
            pieces.Add(new($"gift-{((look.Kind >> i & 1) == 1 ? "item" : "rune")}-{gift.Colors[i].Name()}", GiftPlaces[i].X, GiftPlaces[i].Y));
        return [.. pieces];
    }
}
