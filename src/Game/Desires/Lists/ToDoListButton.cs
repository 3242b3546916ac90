using SparkVale.Engine;

namespace SparkVale.Desires;

/// <summary>The HUD's button for the to-do list: how many lines are ticked, or a check mark when all are.</summary>
public sealed class ToDoListButton : Component, IFrame
{
    const float MarkX = 23, MarkY = -23;

    /// <summary>The check mark shrinks once the chest is taken: nothing waits there any more.</summary>
    const float Shrunk = 0.65f;

    /// <summary>Seconds between two looks at the list.</summary>
    const float WaitTime = 3;

    readonly CharacterLocationDesiresManager lists;
    readonly Node count, checkMark;
    (int Done, int All, bool IsTaken) shown = (-1, -1, false);
    float currentTime;

    public ToDoListButton(Node node, CharacterLocationDesiresManager lists)
    {
        this.lists = lists;
        var key = node.ThingKey(0, 0, "scroll", DialogsManager.Show<CharacterLocationDesireInformationWindow>);
        key.ToolTipText = "ui_todo_title";
        count = key.Node.Badge(new(() => Progress), MarkX, MarkY);
        checkMark = key.Node.Put("icon/done-40", MarkX, MarkY).Node;
        count.IsActive = checkMark.IsActive = false;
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
        if (lists.ActiveDesire is not { } list) return;
        (int Done, int All, bool IsTaken) now =
            (list.GetCompletedGroupsCount(), list.PossibleBuildings.Count, list.State == CharacterDesireState.Rewarded);
        if (now == shown) return;
        (shown, Progress) = (now, $"{now.Done}/{now.All}");
        (count.IsActive, checkMark.IsActive) = (now.Done < now.All, now.Done == now.All);
        checkMark.Scale = new(now.IsTaken ? Shrunk : 1);
    }

    protected override void OnEnabled() => Refresh();
}
