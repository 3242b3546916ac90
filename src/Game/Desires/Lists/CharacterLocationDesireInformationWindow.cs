/*
 * Shows one to-do list and hands out its chest. OnOpening settles which list to show and rebuilds
 * the page from its State: an unfinished list gets its count and a chest that only explains, a
 * satisfied one a take button, a rewarded one a word about what comes next. OnFrame then scales
 * the pictures of the lines as they scroll. Taking the chest closes this window and opens
 * ChestRewardWindow, which reports back to the manager through a callback. SetDesire has to come
 * before the opening, and closing forgets its choice.
 */
using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Desires;

/// <summary>A to-do list: its lines with their counts, and its chest, which can be taken when every line is ticked.</summary>
public sealed class CharacterLocationDesireInformationWindow(Town town, CharacterLocationDesiresManager lists) : DesireWindow(town), IFrame
{
    public const string WindowName = "CharacterLocationDesireInfoWindow";

    const float RowHeight = 88, BarWidth = 14, BarGap = 6, ChestSize = 0.46f, ChestFromRight = 84, ChestAboveBottom = 12;

    /// <summary>On the dish, from its left end.</summary>
    const float CaptionRoom = 150, CountX = 212, TakeX = 170;

    /// <summary>Around the origin of the chest's node.</summary>
    public static readonly SKRect ChestBox = Kit.Around(100, 84);

    /// <summary>
    /// Left, top, right and bottom, so 792 wide and 592 high.
    /// </summary>
    static readonly SKRect frame = new(244, 52, 1036, 644);

    readonly List<CharacterLocationDesireTaskItem> items = [];
    CharacterLocationDesire? desire;
    ScrollList scroll = null!;
    Node bar = null!;
    /// <summary>
    /// Cleared at each opening, because ShowReward, which sets it, is not called for a rewarded
    /// list.
    /// </summary>
    Node? chest;

    /// <summary>Null unless the list is satisfied.</summary>
    public UISimpleButton? TakeRewardButton { get; private set; }

    /// <summary>The list for the next opening. Without one it shows the active list.</summary>
    public void SetDesire(CharacterLocationDesire? shown) => desire = shown;

    public int TaskItemsCount() => items.Count;
    public CharacterLocationDesireTaskItem? GetItem(int index) => items.ElementAtOrDefault(index);

    /// <summary>The parent of the lines.</summary>
    public Node GetaskItemsContent() => scroll.Content;

    /// <summary>At the middle of the chest's picture. Null once the chest is taken.</summary>
    public Node? GetChestIcon() => chest;

    /// <summary>Switches the close button, the take button and the scrolling on or off, until the next opening.</summary>
    public void DisableButton(bool active)
    {
        Fsm.CloseKey?.AttachedButton.interactable = active;
        TakeRewardButton?.AttachedButton.interactable = active;
        (scroll.IsEnabled, bar.TakesTouches) = (active, active);
    }

    public void OnFrame(float seconds)
    {
        // While items is empty the loop never reaches scroll, which is null before the first list
        // is laid out. A row at the top, 88 high and scrolled by 22, is 0.75 in sight, so its
        // picture has scale 0.5.
        foreach (var item in items) item.ScaleIconOnMovement(item.GetShownPartSize(Foot.Height, scroll.Position));
    }

    protected override void OnOpening()
    {
        // ActiveDesire falls back to the last rewarded list, so the window closes at once only if
        // there is neither. The choice is kept in the field until OnClosed.
        if ((desire ??= lists.ActiveDesire) is not { } list)
        {
            Hide();
            return;
        }
        (chest, TakeRewardButton) = (null, null);
        Ask(frame, "ui_todo_title", list.Character, list.State switch
        {
            CharacterDesireState.Active => "win_location_desire_info_tasks_left",
            CharacterDesireState.Rewarded => "ui_todo_thanks",
            _ => "win_location_desire_info_tasks_completed",
        });
        if (list.State != CharacterDesireState.Rewarded) ShowReward(list);
        else Page.Ink(lists.IsAnyToCome ? "ui_todo_new" : "ui_todo_last", Dish.MidX, Dish.MidY, size: 21, Dish.Width - 48, lines: 2);
        PrepareTaskItems(list);
        Tutorial.Trigger(Tutorial.Signal.TODOWindowOpened);
    }

    protected override void OnClosed()
    {
        desire = null;
        // Stops OnFrame from scaling the lines of a closed window.
        items.Clear();
    }

    void ShowReward(CharacterLocationDesire list)
    {
        chest = Page.Add(new Node("reward", Dish.Right - ChestFromRight, Dish.MidY));
        chest.Chest(0, Dish.Height / 2 - ChestAboveBottom, ChestSize, ChestColor.Blue);
        if (list.State != CharacterDesireState.Satisfied)
        {
            Caption("ui_todo_ticked", CaptionRoom);
            var count = Words.Plain($"{list.GetCompletedGroupsCount()}/{list.PossibleBuildings.Count}");
            Page.Ink(count, Dish.Left + CountX, Dish.MidY, size: 40, room: 110).Weight = Weight.Black;
            chest.Add(new Button(ChestBox));
            chest.Add(new UISimpleButton { NotFsmAction = TellUnfinished });
        }
        else TakeRewardButton = Page.Key(Dish.Left + TakeX, Dish.MidY, width: 240, "ui_take", () => TakeReward(list));
    }

    static void TellUnfinished() =>
        MessageBox.Show("attention_title", "location_desire_todo_list_not_completed_text", "all_right", null, showExitButton: true,
            size: MessageBox.WindowSize.minSize);

    void PrepareTaskItems(CharacterLocationDesire list)
    {
        items.Clear();
        var lines = Page.Add(new Node("lines"));
        scroll = lines.Add(new ScrollList(lines, Foot));
        bar = Page.Add(new Node("bar"));
        bar.Add(new ScrollBar(bar, scroll, SKRect.Create(Foot.Right + BarGap, Foot.Top, BarWidth, Foot.Height)));
        // The height given to the scroll list and to the item must agree, since the item works out
        // from its own height how much of it is in sight.
        foreach (var line in list.PossibleBuildings)
            items.Add(new(scroll.Add(new Node("line"), RowHeight), new(Foot.Width, RowHeight), line, Town.Map, this));
    }

    void TakeReward(CharacterLocationDesire list)
    {
        // The button was built for the state at opening; a list that has been rewarded since then
        // must not open a second chest.
        if (list.State != CharacterDesireState.Satisfied) return;
        Hide();
        var opening = DialogsManager.Get<ChestRewardWindow>();
        // The callback holds the list itself, as Hide comes first and OnClosed empties the field.
        // Until it runs the list stays Satisfied, so its chest can still be taken at another
        // opening.
        opening.Init(list.Reward, ChestColor.Blue, takeReward: null, isDig: false, notePaid: () => lists.OnGatheredDesireReward(list));
        opening.Show(fade: 0);
    }
}
