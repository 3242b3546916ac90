using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.MatchGame;

namespace SparkVale.TownMap.Signs;

/// <summary>A building has something for the player. A click goes to its <see cref="Buildings.Base.OnInformerClicked"/>.</summary>
public class Informer : Bubble
{
    const float Scale = 0.85f, TagRoom = 20, TagEnd = 18;

    /// <summary>Seconds in which the words fade where the HUD would cut them off.</summary>
    const float FadeTime = 0.15f;

    static readonly Vector2 tagPlace = new(0, -104);

    readonly string? term;

    /// <param name="term">Written over the bubble.</param>
    public Informer(string name, MapObject thing, string icon, string? term = null) : base(name, icon, Scale, SignOrder.Informer)
    {
        (this.term, Clicked) = (term, () => thing.Building.OnInformerClicked());
        if (term != null) Size += new SKSize(0, TagRoom); // a quest's bubble would stand on a letter
    }

    internal override bool IsInformer => true;

    protected override void Build(Node node)
    {
        base.Build(node);
        if (term == null) return;
        // It goes with the body, but is not squashed with it: outlined text is costly in each new shape.
        var tag = node.Tag(term, 0, 0, room: 260);
        var (scene, ribbon) = (Context.Current.Get<Scene>(), tag.Get<Panel>()!);
        float clear = 0;
        Follow();
        node.Add(new Watch(Follow));

        void Follow()
        {
            float end = ribbon.Box.Right - TagEnd;
            bool isClear = IsInSight(-end) && IsInSight(0) && IsInSight(end);
            clear = Math.Clamp(clear + (isClear ? 1 : -1) * scene.Clock.RealDelta / FadeTime, 0, 1);
            (tag.Position, tag.Alpha) = (node.ToLocal(Body!.ToWorld(tagPlace)), clear * Math.Min(1, 2 * Body.Presence));
        }

        // Where it hangs between two hops, lest it flicker at an edge.
        bool IsInSight(float x)
        {
            var at = node.ToWorld(Body!.Position + Scale * tagPlace + new Vector2(x, 0));
            return scene.View.Contains(at.ToPoint()) && !Post!.Board.HidesText(at);
        }
    }
}

/// <summary>A garden's crop is ready.</summary>
public sealed class InformerGarden(MapObject thing) : Informer("InformerGarden", thing, "icon/dust")
{
    public CurrencyType Crop { get; set; }

    protected override string Picture => Crop == CurrencyType.Premium ? "icon/coin" : Icon;
}

/// <summary>A master house has a new look for the chips of its colour, and shows that chip.</summary>
public sealed class InformerMaster(MapObject thing) : Informer("InformerMaster", thing, "", "map_informer_master")
{
    public enum InformerColor { Green, Red, Yellow, Blue }

    /// <summary>Set before it is shown.</summary>
    public InformerColor MasterColor { get; set; }

    static (Color Colour, string Chip) ChipOf(InformerColor colour) => colour switch
    {
        InformerColor.Green => (Color.Green, "green"),
        InformerColor.Red => (Color.Red, "red"),
        InformerColor.Yellow => (Color.Yellow, "yellow"),
        InformerColor.Blue => (Color.Blue, "blue"),
        _ => throw new ArgumentOutOfRangeException(nameof(colour), colour, "No master house has this colour"),
    };

    protected override void Build(Node node)
    {
        var (colour, chip) = ChipOf(MasterColor);
        Icon = $"{chip}_{Math.Min(ItemLevel.Finest, ((MapObject)Post!.Bearer).Map.Objects.GetLevelOfColorMasterHouse(colour))}";
        base.Build(node);
    }
}

/// <summary>A bubble with the street that a building lacks.</summary>
sealed class InformerConnection() : Bubble("InformerConnection", "r_0101", 0.66f, SignOrder.Informer)
{
    internal override bool IsInformer => true;
    protected override float ComingTime => 0.3f;
}

/// <summary>A tutorial's arrow that points down at whatever it hangs over.</summary>
public sealed class HelperArrow : Sign
{
    public HelperArrow() : base("HelperArrow", default, SignOrder.Arrow)
    {
        (Layer, IsInScenes) = (SignLayer.Tended, true);
        ShowArrow(ArrowSide.Top);
    }

    protected override void Build(Node node) { }
}
