using SparkVale.Engine;
using SparkVale.MatchGame;
using SparkVale.Tutorials;

namespace SparkVale.Game.Board;

/// <summary>Whether a starting booster comes along, and if not, why.</summary>
public enum Match3StartingBonusState : byte
{
    /// <summary>The level does not allow it.</summary>
    Blocked,

    /// <summary>None left: a click leads to the shop.</summary>
    NeedToAdd,

    InStock,
    Chosen,

    /// <summary>Not known yet, or used at the last start.</summary>
    None,
}

/// <summary>The place of a starting booster in the window with the goals.</summary>
public sealed class Match3StartingBonusItemView(Match3StartingBonusType type, Match3GameTaskWindow window) : Component
{
    Sprite slot = null!, picture = null!;
    Node count = null!, tick = null!, plus = null!, padlock = null!;
    UISimpleButton key = null!;

    public Match3StartingBonusType BonusType => type;

    public Match3StartingBonusState State { get; private set; } = Match3StartingBonusState.None;

    public bool IsAloudByTutorial => window.Dialogs.Level.Game.TutorialController.IsBonusAvailable(type.Activity());

    /// <summary>A click on it has led to the shop.</summary>
    bool isWanted;

    int Stock => PlayerAdapter.GetStartingBonusCount(type);

    protected override void OnCreated()
    {
        slot = Node.Add(new Sprite("ui/slot"));
        var booster = Match3PurchaseableBonusItem.Single(type);
        picture = Node.Put(booster.Picture, 0, 0, 0.92f);
        count = Node.Badge(new(() => Stock.ToString()), 30, 30);
        tick = Node.Badge("", 30, 30, isGreen: true);
        tick.Put("sign/tick-24", 0, 0, 0.76f);
        plus = Node.Badge("", 30, 30);
        plus.Put("sign/plus-24", 0, 0, 0.76f);
        padlock = Node.Put("icon/padlock-40", 30, 30, 0.8f).Node;
        Node.Add(new Button(new(-42, -42, 42, 42)));
        key = Node.Add(new UISimpleButton { NotFsmAction = OnBonusClicked, ToolTipDelay = 0.6f });
    }

    /// <summary>Each time the window opens. Who comes back from the shop with the booster that they wanted has chosen it.</summary>
    protected override void OnEnabled()
    {
        bool isChosen = isWanted || State == Match3StartingBonusState.Chosen;
        isWanted = false;
        Show(!IsAloudByTutorial ? Match3StartingBonusState.Blocked
            : Stock <= 0 ? Match3StartingBonusState.NeedToAdd
            : isChosen ? Match3StartingBonusState.Chosen : Match3StartingBonusState.InStock);
    }

    /// <summary>Advised by the game, as if the player had clicked on it.</summary>
    public void ClickBonus()
    {
        State = Match3StartingBonusState.InStock;
        OnBonusClicked();
    }

    public void OnBonusClicked()
    {
        switch (State)
        {
            case Match3StartingBonusState.NeedToAdd:
                isWanted = true;
                window.Buy(type);
                break;
            case Match3StartingBonusState.InStock: Show(Match3StartingBonusState.Chosen); break;
            case Match3StartingBonusState.Chosen: Show(Match3StartingBonusState.InStock); break;
        }
        Tutorial.Trigger(Tutorial.Signal.Match3IntroBonusClicked);
    }

    void Show(Match3StartingBonusState state)
    {
        State = state;
        if (!IsAwake) return; // it is seen with the next opening
        bool isBlocked = state == Match3StartingBonusState.Blocked, isChosen = state == Match3StartingBonusState.Chosen;
        slot.Picture = isChosen ? "ui/slot-taken" : "ui/slot";
        picture.Node.Alpha = isBlocked ? 0.35f : 1;
        padlock.IsActive = isBlocked;
        count.IsActive = state == Match3StartingBonusState.InStock;
        (tick.IsActive, plus.IsActive) = (isChosen, state == Match3StartingBonusState.NeedToAdd);
        key.AttachedButton.interactable = !isBlocked;
        key.ToolTipText = isBlocked ? WhenItOpens() : $"{Match3PurchaseableBonusItem.Single(type).Term}_description";
    }

    /// <summary>Looked up only for who asks, as it takes reading levels.</summary>
    Words WhenItOpens()
    {
        var next = new Lazy<int>(() => window.FindNextWith(type));
        return new(() => next.Value > 0 ? Terms.Text("ui_m3_booster_opens", next.Value) : Terms.Text("ui_m3_boosters_none"));
    }

    /// <summary>Whether the level starts with it.</summary>
    public BonusSettings CheckUsage()
    {
        bool isChosen = State == Match3StartingBonusState.Chosen;
        if (isChosen) State = Match3StartingBonusState.None;
        return new(type, isChosen);
    }
}

static class StartingBonuses
{
    /// <summary>How the level's settings name a starting booster.</summary>
    public static BonusActivityModel.BonusType Activity(this Match3StartingBonusType type) =>
        BonusActivityModel.BonusType.FirstInroductoryBonus + (int)type;
}
