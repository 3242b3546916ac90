using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>A grey willow is made green again, if the player can pay for it.</summary>
public sealed class Restoration : Base
{
    const float MaskAlpha = 150 / 255f, MaskTime = 0.2f, TreeHeight = 240;

    public override Hold[] Held => [.. WindowKeys, TownHolds.Key("remove"), TownHolds.LocationClicks, TownHolds.Coins];

    /// <summary>The willow that is shown. Nothing else can be selected meanwhile.</summary>
    public MapObject? DriedTree { get; private set; }

    protected override Tutorial.Type Next => Tutorial.Type.Prestige;

    /// <summary>The next quest is about to begin.</summary>
    static bool IsTalkDue => Story is { IsMainGameComplete: false, CurrentQuest: null or { State: QuestState.WaitingDialog } };

    protected internal override IEnumerable<Wait> Run()
    {
        yield return Wait.Until(() => IsCalm && !IsTalkDue);
        using var stage = Holds.Of(QuietTown(), OnlySelectTree());
        yield return WaitForHud();
        yield return Tell("tutorial_restoration_1");
        Hush();
        // The one in front is the least likely to stand behind a house.
        DriedTree = Town.Map.Objects.MapObjects.Where(IsWillow).MinBy(willow => willow.Depth);
        if (DriedTree is not { } tree || !CanRestore(tree)) yield break;

        using (HoldHands())
        {
            FlyTo(tree.X + 0.5f, tree.Y - 0.5f, zoom: 2.8f, seconds: 0.7f);
            yield return Wait.Seconds(1);
        }
        using (Town.Camera.Lock(Reason))
        {
            yield return Tell("tutorial_restoration_2");
            yield return Tell("tutorial_restoration_3");
            Hush();
            yield return Wait.Run(RestoreBrokenDecoration(tree));
            if (!tree.IsAlive) yield return Wait.Seconds(2);
        }
        if (!tree.IsAlive && !Tutorial.IsTutorialPlayed(Next)) yield return RevealNewHudElement(Hud[HudPlace.Coins]);

        static bool IsWillow(MapObject thing) => thing is { Identifier: "d_tree_willow_broken", IsInClosedLocation: false };
    }

    /// <summary>Letting the tree go again brings the mask back.</summary>
    IEnumerable<Wait> RestoreBrokenDecoration(MapObject tree)
    {
        bool IsChosen() => tree.IsAlive && tree.Select.Selected;
        while (tree.IsAlive)
        {
            yield return Prompt(() => AskToSelect(TargetOf(tree, TreeHeight)), whenever: () => IsCalm && Town.Map.Objects.SelectedObject == null,
                until: () => IsChosen() || !tree.IsAlive);
            yield return Wait.Seconds(0.1f);
            if (IsChosen() && Hud.BottomPanel.GetFirstUpgradeButton() == null) yield break; // the story has not taught mending yet
            yield return Prompt(AskToRestore, whenever: () => IsCalm, until: () => !IsChosen());
            yield return WaitForCalm();
        }
    }

    void AskToSelect(ArrowTarget tree)
    {
        Overlay.Fade.FadeIn(MaskAlpha, MaskTime, tree);
        PointAt(tree, ArrowSide.Top);
    }

    void AskToRestore() => PointAt(Hud.BottomPanel.GetFirstUpgradeButton()!, ArrowSide.Top);

    /// <summary>Before there is one, nothing can be selected.</summary>
    IDisposable OnlySelectTree()
    {
        var before = Town.Owner.CanSelect;
        Town.Owner.CanSelect = thing => thing == DriedTree;
        return new Hold("selection").Take(Reason, released: () => Town.Owner.CanSelect = before);
    }
}
