/*
 * Runs the first purchase as a loop in which Run alternates two steps. InternalStoreActions guides
 * the player through the store and ends with a new decoration in hand or with none, and Place
 * waits until that one is built or gone. Both steps depend on the isBuilt listener made before the
 * loop: a started building ends it, while a decoration that vanishes unbuilt leads back to the
 * store. Afterwards the tutorial is noted as played, and a talk follows only if its quest is the
 * current one.
 */
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.TownMap.Shop;
using SparkVale.TownMap.Signs;
using static SparkVale.Quests.CitizenName;

namespace SparkVale.Tutorials.Scripts;

/// <summary>The store's button comes in, and the player buys flowers and finds them a place. Then Gunnar asks for his yard.</summary>
public sealed class Decoration : Base
{
    const int LeastDust = 50;

    /// <summary>Seconds in which the player may look at their first flowers.</summary>
    const float FirstLook = 2.5f;

    public override int TutorialAnalyticsId => 140;

    public override Hold[] Held =>
        [.. WindowKeys, TownHolds.Key("remove"), TownHolds.Locations, TownHolds.Wishes, TownHolds.FirstDecoration];

    protected internal override IEnumerable<Wait> Run()
    {
        yield return Wait.Until(() => IsHudReady);
        using var stage = QuietTown();
        Hud.SwitchTownUI(buildingInformers: false, drop: false);
        yield return WaitForHud();
        yield return Wait.Seconds(0.3f);

        var isBuilt = Listen(Tutorial.Signal.BuildingStarted);
        do
        {
            yield return Wait.Run(InternalStoreActions());
            // Only a newly created object counts as bought. With nothing in hand, or an older
            // object being moved, the loop ends without a placing step.
            if (Town.Map.Objects.MovingObject is not { NewCreated: true } bought) break;
            yield return Wait.Run(Place(bought, isBuilt));
        }
        while (!isBuilt());
        Hush();

        NotePlayed(); // in one write with the flowers: nobody is asked to buy them twice
        // The quiet town from the start of Run is still held here, as its using lasts to the end
        // of the method.
        using var cleared = Holds.Of(ClearStage(), HoldHands());
        yield return Wait.Seconds(FirstLook);
        if (Story.CurrentQuest?.ID == "loc01q04")
            yield return PlayDialog(
                Line(Bernardo, "Quests/loc01q04line01", Over(13, 54, zoom: 3)),
                Line(Councillor, "Quests/loc01q04line02", Over(14, 55, zoom: 3.2f)));
    }

    protected internal override void Complete() => FlyToStory(zoom: 3);

    /// <summary>Leaves a decoration in the player's hand, unless the store has none that they can pay for.</summary>
    IEnumerable<Wait> InternalStoreActions()
    {
        using var stage = Holds.Of(ClearStage(), OnlyTarget());
        yield return WaitForHud();
        var (key, store) = (Hud[HudPlace.Store], DialogsManager.Get<DecorationsWindow>());
        var road = store.GetDecorationItem(0)?.Node;
        try
        {
            road?.IsActive = false;
            store.SwitchScroll(false);
            store.DisableButton(false);
            store.HideInfo(false);

            SendPassedStepToAnalytics(10);
            Say(Step("140.10"));
            yield return RevealNewHudElement(key);
            PointAt(key, ArrowSide.Top);
            // Raised before the store opens, so that IsAffordable is judged below with this dust
            // already there.
            RaiseDustTo(LeastDust);
            yield return WaitForSignal(Tutorial.Signal.DecorationsStoreWindowOpened);

            SendPassedStepToAnalytics(20);
            Hush();
            HideHudElement(key);
            yield return Wait.Seconds(0.6f);
            // The second item is the one offered. If it is missing, has no buy button or costs too
            // much, the store is hidden, which also ends the wait below.
            if (store.GetDecorationItem(1) is { BuyButton: { } buy, Description.IsAffordable: true })
            {
                buy.AttachedButton.interactable = true;
                Overlay.Arrow.Highlight(buy, ArrowSide.Bottom, deltaY: -36, scale: 0.66f); // there is little room below the store
                Say(Step("140.20"));
            }
            else store.Hide();
            yield return Wait.Until(() => !store.IsOpen || Town.Map.Objects.MovingObject != null);
            Overlay.Arrow.Hide();
            yield return Wait.Closed(store);
        }
        finally
        {
            // Runs as well when the iterator is disposed halfway, so the store doesn't stay
            // restricted. A window that is already gone is left alone.
            if (store.IsAlive)
            {
                road?.IsActive = true;
                store.SwitchScroll(true);
                store.DisableButton(true);
                store.HideInfo(true);
            }
        }
    }

    IEnumerable<Wait> Place(MapObject bought, Func<bool> isBuilt)
    {
        bool hasFitted = false;
        SendPassedStepToAnalytics(30);
        Hud.SwitchTownUI(buildingInformers: true, drop: true);
        yield return Prompt(AskToPlace, whenever: () => IsCalm, until: () => isBuilt() || !bought.IsAlive);

        void AskToPlace()
        {
            if (bought.GetHUD("Build") is { } keys) PointAt(OnceItFits(keys), ArrowSide.Top);
            Say(Step("140.30"));
        }

        // The arrow has no box until the decoration first fits, and keeps it from then on: fits of
        // no, yes, no give null, box, box. The flag lives in Place, so it also outlasts a repeated
        // prompt.
        ArrowTarget OnceItFits(ArrowTarget keys) =>
            new(() => (hasFitted |= bought.Move.Placeable) ? keys.Box : null) { Subject = () => Town.BoxOf(bought) };
    }
}
