using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Offers;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>Linnea's first list: its button, its lines and its chest, and the first grey decoration, if the player can pay for it.</summary>
public sealed class ToDoList : Base
{
    /// <summary>Seconds in which a list that a quest has earned is there.</summary>
    const float ListComes = 2;

    /// <summary>The zoom at which one grey tree stands out from the others.</summary>
    const float CloseUp = 2.4f;

    public override int TutorialAnalyticsId => 130;

    public override Hold[] Held => [.. WindowKeys, TownHolds.Locations, TownHolds.LocationKeys];

    /// <summary>What the list's first line asks for; null when that line is done.</summary>
    public MapObject? DriedTree { get; private set; }

    /// <summary>Something on the list was mended before it came: the player knows how, and the window counts the ticks.</summary>
    bool isKnown;

    static CharacterLocationDesiresManager Lists => CharacterLocationDesiresManager.Instance;

    protected internal override IEnumerable<Wait> Run()
    {
        yield return Wait.Until(() => IsHudReady && Story.CurrentQuest is not { State: QuestState.Rewarded or QuestState.FinalDialog });
        using (ClearStage())
        {
            using (OnlyTarget())
            {
                Hud.SwitchTownUI(buildingInformers: false, drop: false);
                yield return WaitForHud();
                yield return Wait.Seconds(0.5f);
                yield return WaitAtMost(ListComes, () => Lists.ActiveDesire != null);
                if (Lists.ActiveDesire is not { } list) yield break;
                isKnown = list.PossibleBuildings.Exists(line => line.PossibleBuildings.Exists(entry => entry.CurrentProgress > 0));

                SendPassedStepToAnalytics(10);
                yield return OfferButton(Hud[HudPlace.ToDoList], Step("130.10"), Tutorial.Signal.TODOWindowOpened, ArrowSide.Top);
                SendPassedStepToAnalytics(20);
                var window = DialogsManager.Get<CharacterLocationDesireInformationWindow>();
                if (FindUnfinishedTaskItem(window) is not { ShowDecorationButton: { } show } || window.GetChestIcon() is not { } chest) yield break;
                DriedTree = window.GetItem(0)?.GetUnrepairedBuildingInOpenLocation();
                yield return Wait.Run(ExplainWindow(window, chest, show));
            }
            var broken = DriedTree is { } tree && CanRestore(tree) ? tree : null;
            if (broken != null) yield return Wait.Run(RestoreBrokenDecoration(broken));
            Hush();
            yield return Wait.Run(OfferStarterPack());
        }
        yield return RevealNewHudElement(Hud[HudPlace.ToDoList]); // with all the others
    }

    /// <summary>The window's keys are off from the start: a click on one of them would only make the speaker go on.</summary>
    IEnumerable<Wait> ExplainWindow(CharacterLocationDesireInformationWindow window, Node chest, UISimpleButton show)
    {
        var isShowing = Listen(Tutorial.Signal.TODOWindowClosed);
        SwitchDesireTaskItems(window, enabled: false);
        try
        {
            if (!isKnown) yield return Tell(Step("130.20"));
            SendPassedStepToAnalytics(30);
            if (!isKnown) yield return Tell(Step("130.30"));

            SendPassedStepToAnalytics(40);
            var chestIcon = ArrowTarget.Of(chest, CharacterLocationDesireInformationWindow.ChestBox);
            PointAt(chestIcon, ArrowSide.Left, deltaX: 10, scale: 0.7f); // clear of the count
            yield return Tell(Step("130.40"));

            SendPassedStepToAnalytics(50);
            PointAt(show, ArrowSide.Right);
            Say(Step("130.50"));
            show.AttachedButton.interactable = true;
            yield return Wait.Until(() => isShowing() || !window.IsOpen);
            Overlay.Arrow.Hide();
        }
        finally
        {
            if (!isShowing() && window.IsOpen) SwitchDesireTaskItems(window, enabled: true);
        }
    }

    /// <summary>All buttons of the lines and of the window.</summary>
    static void SwitchDesireTaskItems(CharacterLocationDesireInformationWindow window, bool enabled)
    {
        for (int i = 0; i < window.TaskItemsCount(); i++) window.GetItem(i)!.DisableButton(enabled);
        window.DisableButton(enabled);
    }

    /// <summary>The arrow recommends the first choice, and the whole panel is the player's.</summary>
    IEnumerable<Wait> RestoreBrokenDecoration(MapObject broken)
    {
        using (HoldTown())
        {
            yield return WaitForCalm();
            FlyTo(broken.Middle, CloseUp);
            yield return RevealNewHudElement(Hud[HudPlace.Dust]);
            SendPassedStepToAnalytics(60);
            yield return Prompt(AskToRestore, whenever: () => IsCalm, until: () => !broken.IsAlive || !broken.Select.Selected);
            yield return WaitForCalm(); // the camera flies there before the tree changes
        }
        if (broken.IsAlive) yield break;

        using var hands = HoldHands();
        yield return Wait.Seconds(1);
        Hud.StopMapInteractions();
        yield return Wait.Run(CollectRenown());
        SendPassedStepToAnalytics(70);
        yield return Tell(Step("130.70"));
        if (!isKnown) yield return Tell(Step("130.80")); // all is said before the basket comes, and nobody's hands are free in between
    }

    void AskToRestore()
    {
        if (Hud.BottomPanel.GetFirstUpgradeButton() is { } choice) PointAt(choice, ArrowSide.Left);
        Say(Step("130.60"));
    }

    IEnumerable<Wait> OfferStarterPack()
    {
        if (!StarterPackController.Instance.IsReady()) yield break;
        yield return WaitForCalm();
        Hud.StopMapInteractions();
        StarterPackController.Instance.Stop();
        DialogsManager.Show<StarterPackWindow>();
        yield return WaitForCalm();
        FlyToStory(zoom: 3.37f);
    }

    static CharacterLocationDesireTaskItem? FindUnfinishedTaskItem(CharacterLocationDesireInformationWindow window) =>
        Enumerable.Range(0, window.TaskItemsCount()).Select(window.GetItem)
            .FirstOrDefault(item => item!.GetUnrepairedBuildingInOpenLocation() != null);
}
