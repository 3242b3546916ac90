/*
 * Polls the manager for the list in hand and shows its state on a HUD button that opens the list's
 * window. OnFrame adds up time and calls Refresh at intervals, and OnEnabled calls it at once.
 * Refresh compares the counts with those last shown and switches badge, check mark and chest only
 * on a difference.
 */
using SparkVale.Engine;
using SparkVale.Quests;

namespace SparkVale.Desires;

/// <summary>The HUD's button for the to-do list: how many lines are ticked, or a check mark when all are, over the chest until that is taken.</summary>
public sealed class ToDoListButton : Component, IFrame
{
    const float MarkX = 23, MarkY = -23, MarkSize = 0.65f, ChestFoot = 34, ChestSize = 0.2f;

    /// <summary>Seconds between two looks at the list.</summary>
    const float WaitTime = 3;

    readonly CharacterLocationDesiresManager lists;
    readonly Node count, checkMark, chest;
    (int Done, int All, bool IsTaken) shown = (-1, -1, false);
    float currentTime;

    public ToDoListButton(Node node, CharacterLocationDesiresManager lists)
    {
        this.lists = lists;
        // Opens the window without SetDesire, so it shows the active list.
        var key = node.ThingKey(0, 0, "scroll", DialogsManager.Show<CharacterLocationDesireInformationWindow>);
        key.ToolTipText = "ui_todo_title";
        count = key.Node.Badge(new(() => Progress), MarkX, MarkY);
        chest = key.Node.Chest(MarkX, ChestFoot, ChestSize, ChestColor.Blue).Node;
        checkMark = key.Node.Put("icon/done-40", MarkX, MarkY, MarkSize).Node;
        count.IsActive = chest.IsActive = checkMark.IsActive = false;
    }

    /// <summary>Such as "1/3".</summary>
    public string Progress { get; private set; } = "";

    public bool IsChecked => checkMark.IsActive;

    public void OnFrame(float seconds)
    {
        if ((currentTime += seconds) < WaitTime) return;
        currentTime = 0;
        Refresh();
    }

    void Refresh()
    {
        // Before the first list the marks stay hidden, as the constructor left them.
        if (lists.ActiveDesire is not { } list) return;
        (int Done, int All, bool IsTaken) now =
            (list.GetCompletedGroupsCount(), list.PossibleBuildings.Count, list.State == CharacterDesireState.Rewarded);
        // The starting -1 matches no real count, so the first list is drawn even at 0/0.
        if (now == shown) return;
        (shown, Progress) = (now, $"{now.Done}/{now.All}");
        (count.IsActive, checkMark.IsActive) = (now.Done < now.All, now.Done == now.All);
        // At 1/3 only the badge shows, at 3/3 the check mark and the chest; once the chest is
        // taken, the check mark stays alone.
        chest.IsActive = now.Done == now.All && !now.IsTaken;
    }

    protected override void OnEnabled() => Refresh();
}
