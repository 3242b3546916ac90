using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>A grey willow is made green again, if the player can pay for it.</summary>
public sealed class Restoration : PrizeTutorial
{
    /// <summary>The willow that is shown. Nothing else can be selected meanwhile.</summary>
    public MapObject? DriedTree { get; private set; }

    protected override Tutorial.Type Next => Tutorial.Type.Prestige;

    protected internal override IEnumerable<Wait> Run()
    {
        yield return WaitForCalm();
        using var stage = QuietTown();
        yield return WaitForHud();
        yield return Tell("tutorial_restoration_1");
        Hush();
        // The one in front is the least likely to stand behind a house.
        DriedTree = Town.Map.Objects.MapObjects.Where(IsWillow).MinBy(willow => willow.Depth);
        if (DriedTree is not { } tree || !CanRestore(tree)) yield break;

        using (HoldHands()) yield return FlyTo(tree.X + 0.5f, tree.Y - 0.5f, zoom: 2.8f, seconds: 0.7f);
        using (Holds.Of(Town.Camera.Lock(Reason), OnlySelect(tree)))
        {
            yield return Tell("tutorial_restoration_2");
            Hush();
            yield return Wait.Run(RestoreBrokenDecoration(tree));
        }
        yield return Wait.Seconds(2);
        yield return RevealNewHudElement(Hud[HudPlace.Coins]);
        Lying<TownMap.MapPrizes.Coins>()?.Collect(); // the new tree's bonus, if it has one

        static bool IsWillow(MapObject thing) => thing is { Identifier: "d_tree_willow_broken", IsInClosedLocation: false };
    }

    /// <summary>Letting the tree go again brings the mask back.</summary>
    IEnumerable<Wait> RestoreBrokenDecoration(MapObject tree)
    {
        bool IsChosen() => tree.IsAlive && tree.Select.Selected;
        while (tree.IsAlive)
        {
            yield return Prompt(() => AskToSelect(TargetOf(tree)), whenever: () => IsCalm, until: () => IsChosen() || !tree.IsAlive);
            yield return Wait.Seconds(0.1f);
            if (IsChosen() && Hud.BottomPanel.GetFirstUpgradeButton() == null) yield break; // the story has not taught mending yet
            yield return Prompt(AskToRestore, whenever: () => IsCalm, until: () => !IsChosen());
            yield return WaitForCalm();
        }
    }

    void AskToSelect(ArrowTarget tree)
    {
        Overlay.Fade.FadeIn(fullBlack: false, tree);
        PointAt(tree, ArrowSide.Top);
        Say("tutorial_restoration_3");
    }

    void AskToRestore() => PointAt(Hud.BottomPanel.GetFirstUpgradeButton()!, ArrowSide.Top);

    IDisposable OnlySelect(MapObject thing)
    {
        var before = Town.Owner.CanSelect;
        Town.Owner.CanSelect = other => other == thing;
        return new Hold("selection").Take(Reason, released: () => Town.Owner.CanSelect = before);
    }
}
