using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Ranks;

/// <summary>The seal with the town's rank, and a bar with its name that fills towards the next rank.</summary>
public sealed class PrestigeCounter : Counter
{
    /// <summary>Seconds for which the old rank stays swollen before the new one replaces it.</summary>
    const float Held = 0.15f;

    const float SealX = -109, RankScale = 1.5f, RankScaleTime = 0.5f;

    static readonly SKRect sign = new(-117, -20, 123, 20), groove = new(-83, -9, 111, 9);

    /// <summary>The rockets of the salute: seconds until each, and its place from the middle of the upper edge.</summary>
    static readonly (float Delay, Vector2 Place, string Colour)[] salute =
        [(1.6f, new(-380, 190), "yellow"), (1.9f, new(390, 150), "red"), (2.5f, new(-470, 360), "blue"), (2.8f, new(460, 330), "yellow")];

    readonly Node seal;
    int rank, comingRank;

    static PrestigeRanksConfig Ranks => PrestigeRanksConfig.Instance;

    public PrestigeCounter(Node node)
    {
        node.Fill("ui/counter", sign);
        node.Fill("ui/slider", groove);
        var bar = node.Add(new Node("bar"));
        bar.Add(new Bar(() => ShownFill, bar.Add(new Panel("ui/fill-violet", groove)), groove));
        node.Edged(new(VillageName), groove.MidX, 0, size: 16, room: 180, Kit.Plum);
        seal = node.Put("ui/seal", SealX, 0).Node;
        seal.Edged(new(NumberText.Of(() => rank, number => $"{number}")), 0, 0, size: 20, room: 26, Kit.Plum);
        seal.Add(new PrizeTarget(RewardBase.Target.Prestige));
        Label = bar;
        Scale = 1;
        ScaleTime = 0.05f; // it has no number to swell: the bar runs at once
        node.Add(new Button(new(SealX - 26, -24, sign.Right, 24)));
        node.Add(new UISimpleButton { NotFsmAction = Explain, ToolTipText = "hud_renown_hint", ToolTipDelay = 0.8f });
    }

    /// <summary>From 0 to 1, on the way to the next rank. At the last one the bar is empty.</summary>
    public float Fill => Ranks.GetRankProgress(CurrentValue) % 1;

    /// <summary>
    /// Counted from the shortest fill on, so that the first gains of a rank move the bar too. It stays full until the rank that it has
    /// reached is celebrated.
    /// </summary>
    float ShownFill => PrestigeRanksManager.IsRankUpDue && Ranks.GetRank(CurrentValue) > State.Player.HighestPrestigeRank ? 1
        : Fill > 0 ? float.Lerp(Bar.Shortest / groove.Width, 1, Fill) : 0;

    /// <summary>The rank on the seal.</summary>
    public int Rank => rank;

    public static string VillageName() => State.Current.Name is { Length: > 0 } name ? name : Terms.Text("spark_vale");

    /// <summary>The seal swells, and shows the stored rank when it shrinks again.</summary>
    public void NewRankReached()
    {
        if (!IsAwake || comingRank == State.Current.PrestigeRank) return;
        comingRank = State.Current.PrestigeRank;
        Scene.Routines.StopAll(this);
        Scene.Routines.Start(this, Swell());
        if (PrestigeRanksManager.IsRankUpDue) PlaySalute();
    }

    /// <summary>In the town alone: the player may have left for a level before the rank is told.</summary>
    public void PlaySalute()
    {
        var top = new Vector2(Scene.Size.Width / 2, 0);
        foreach (var (delay, place, colour) in salute)
        {
            Motions.After(delay, () =>
            {
                if (Context.Current.Get<Synchronizer>().StaysInTown) Motions.Play("Firework", [top + place], colour: colour);
            });
        }
    }

    protected override int GetValue() => PrestigeRanksManager.ShownPrestige;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        rank = comingRank = State.Current.PrestigeRank;
        seal.Scale = Vector2.One;
    }

    IEnumerable<Wait> Swell()
    {
        yield return Wait.For(Tween.Scale(seal, RankScaleTime).To(RankScale, RankScale).Start());
        yield return Wait.Seconds(Held);
        rank = comingRank;
        yield return Wait.For(Tween.Scale(seal, RankScaleTime).To(1, 1).Start());
    }

    void Explain()
    {
        int next = Ranks.GetRank(CurrentValue) + 1;
        ToolTip.Instance.Tell(Node, Ranks.IsLast(next - 1) ? new Words("hud_renown_top", CurrentValue)
            : new("hud_renown_next", CurrentValue, next, Ranks.RankPrestige(next)));
    }
}
