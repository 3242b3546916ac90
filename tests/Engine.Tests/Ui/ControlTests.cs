/*
 * Drives buttons, windows, hints, sliders, lists and other controls with made-up input and checks
 * how they answer. A test puts its control on the Hud layer, sends pointer, wheel or key events
 * through Scene.Input, and moves time on by hand with Scene.Advance, Advance or WaitUntil. What
 * happened is gathered in clicks or in a local list called told, and comparing the whole list also
 * rules out calls that should not have come. AddKey puts its key at onKey, while beside lies well
 * off it.
 */
using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Engine.Tests.Ui;

public sealed class ControlTests : SceneTest
{
    /// <summary>
    /// A key of width 200 centred on onKey reaches from x = 100 to x = 300, so beside can't touch
    /// it. Tests that put something else at beside rely on the same distance.
    /// </summary>
    static readonly Vector2 onKey = new(200, 100), beside = new(600, 600);

    sealed class FramedWindow : GameWindow
    {
        /// <summary>
        /// Frame is a method of the window here; in the tests the same name is the time handed to
        /// Scene.Advance.
        /// </summary>
        protected override void Build() => Frame(600, 500, "Title");
    }

    /// <summary>
    /// xUnit makes a new object for each test, so the count starts at 0 without a reset.
    /// </summary>
    int clicks;

    Node Canvas => Scene.Get(Layer.Hud);

    UISimpleButton AddKey() => Canvas.Key(onKey.X, onKey.Y, 200, "Play", () => clicks++);

    /// <summary>
    /// Runs the acts in order and reads the state one frame after each, so a result shows what the
    /// player sees in the next picture. The spread runs through the whole query at once, before the
    /// caller goes on.
    /// </summary>
    ButtonState[] States(Button button, params Action[] acts) => [.. acts.Select(act =>
    {
        act();
        Scene.Advance(Frame);
        return button.State;
    })];

    [Fact]
    public void A_key_answers_at_once_and_clicks_only_where_it_was_pressed()
    {
        var button = AddKey().AttachedButton;
        var input = Scene.Input;
        Assert.Equal([ButtonState.Hovered, ButtonState.Pressed, ButtonState.Hovered, ButtonState.Normal],
            States(button, () => input.Move(onKey), () => input.Press(onKey), () => input.Release(onKey), () => input.Move(beside)));
        // The press alone must not count: one press and release on the key make one click.
        Assert.Equal(1, clicks);

        // Index 1 is the state after the pointer has slid off. The release then happens beside the
        // key, so the count must stay at 1.
        Assert.NotEqual(ButtonState.Pressed, States(button, () => input.Press(onKey), () => input.Move(beside))[1]);
        input.Release(beside);
        Assert.Equal(1, clicks);

        // The point is x = 102, just 2 inside the left end at 100. Once the key has shrunk, the
        // resting pointer lies outside what is drawn, and the release must still click.
        var edge = onKey - new Vector2(98, 0); // the pressed key is smaller, but nobody has moved
        input.Press(edge);
        Advance(0.2f);
        input.Release(edge);
        Assert.Equal(2, clicks);

        button.interactable = false;
        input.Click(onKey);
        Assert.Equal((2, ButtonState.Disabled), (clicks, button.State));
    }

    [Fact]
    public void What_is_made_in_the_middle_of_a_frame_is_laid_out_in_its_first_picture()
    {
        Node? tag = null;
        // The ??= makes the tag a single time, however often the callback runs.
        Canvas.Add(new Watch(() => tag ??= Canvas.Tag("New", 640, 360, room: 300)));
        while (tag == null) Scene.Advance(Frame);
        // The loop stops after the frame that made the tag and no other frame follows, so a width
        // above 0 means that the layout was done within that frame.
        Assert.True(tag.Get<Panel>()!.Box.Width > 0);
    }

    [Fact]
    public void A_finger_that_the_system_takes_away_clicks_nothing_and_is_gone()
    {
        var button = AddKey().AttachedButton;
        // The 3 is the pointer's id; Cancel must name the same one to end this press.
        Scene.Input.Press(onKey, 3);
        Scene.Input.Cancel(3);
        Advance(Frame);
        // No click, no pointer left in the list, and a key that is neither pressed nor hovered.
        Assert.Equal((0, 0, ButtonState.Normal), (clicks, Scene.Input.Pointers.Count, button.State));
    }

    /// <summary>
    /// Two pointers are busy when CancelAll comes: 3 holds the key, and the one without a given id
    /// drags the thing. The drag must end with DragEnded, and what both do afterwards must count as
    /// neither drag nor click.
    /// </summary>
    [Fact]
    public void Hands_that_are_called_away_let_go_of_all_they_hold_and_click_nothing_when_they_are_back()
    {
        var button = AddKey().AttachedButton;
        List<string> told = [];
        Canvas.Add(new Node("thing", beside.X, beside.Y)).Add(new TouchArea(Kit.Around(300, 300))
        {
            Dragged = _ => told.Add("dragged"),
            DragEnded = _ => told.Add("dropped"),
            Clicked = _ => told.Add("clicked"),
        });
        var input = Scene.Input;
        input.Press(onKey, 3);
        input.Press(beside);
        input.Move(beside + new Vector2(50, 0));
        input.CancelAll();
        // These moves and releases end where the presses began, which would be a click or a second
        // drag if CancelAll had left anything held.
        input.Move(beside);
        input.Release(beside);
        input.Move(onKey, 3);
        input.Release(onKey, 3);
        Advance(Frame);
        Assert.Equal(["dragged", "dropped"], told);
        Assert.Equal((0, ButtonState.Normal), (clicks, button.State));
        // Pointer 0 is listed again after its later moves, while 3 is gone with its release.
        Assert.Equal([0], input.Pointers.Select(pointer => pointer.Id));
    }

    [Fact]
    public void The_cursor_is_a_hand_only_where_a_click_would_act()
    {
        var button = AddKey().AttachedButton;
        // Moves the pointer and lets a frame pass before reading, so each answer belongs to the
        // new place and to the present state of the key.
        bool IsHandAt(Vector2 at)
        {
            Scene.Input.Move(at);
            Scene.Advance(Frame);
            return Scene.Input.IsOverClickable;
        }
        Assert.Equal((true, false), (IsHandAt(onKey), IsHandAt(beside)));
        button.interactable = false;
        Assert.False(IsHandAt(onKey));
        button.interactable = true;
        // Held to the end of the test: the key is on again, so only the lock can take the hand
        // away.
        using var locked = TouchLocker.Lock("test");
        Assert.False(IsHandAt(onKey));
    }

    /// <summary>
    /// The order is window, ButtonClicks callback, then NotFsmAction. Both callbacks note whether
    /// the window is already active, so a wrong order shows in the text as well as in the sequence.
    /// </summary>
    [Fact]
    public void A_click_opens_its_window_then_silences_the_talk_and_acts_last()
    {
        List<string> told = [];
        DialogsManager.Register<FramedWindow>("MailWindow");
        Context.Current.Add(new ButtonClicks(() => told.Add(DialogsManager.IsWindowActive("MailWindow") ? "hush, window open" : "hush")));
        Canvas.Key(beside.X, beside.Y, 200, "Nothing").AttachedButton.Click(); // nobody is silenced by a key without a meaning
        var key = AddKey();
        key.WindowName = "MailWindow";
        key.WindowOperation = UISimpleBase.Operation.Show;
        key.NotFsmAction += () => told.Add(DialogsManager.IsWindowActive("MailWindow") ? "acted, window open" : "acted");
        // The second round starts after the window has been destroyed. A key that kept hold of the
        // first window would fail here, as it has to ask for the name again.
        for (int time = 0; time < 2; time++)
        {
            Scene.Input.Click(onKey);
            Assert.True(DialogsManager.IsWindowActive("MailWindow"));
            DialogsManager.DestroyAllWindows(); // the key must find the next one
            Advance(1);
        }
        // Two rounds with two lines each. A fifth line would mean that the key called "Nothing"
        // had been heard too.
        Assert.Equal(["hush, window open", "acted, window open", "hush, window open", "acted, window open"], told);
    }

    /// <summary>
    /// The Buy key lies exactly where the key that opens its window was, so a second click on the
    /// same spot hits it. At 0.4 s after the opening click it must be ignored, at 0.5 s it must
    /// count.
    /// </summary>
    [Fact]
    public void A_double_click_does_not_go_on_into_the_window_that_it_opened()
    {
        DialogsManager.Register<FramedWindow>("ShopWindow");
        DialogsManager.Get<FramedWindow>().Page.Key(onKey.X, onKey.Y, 200, "Buy", () => clicks++);
        // Plain assignment replaces the counting action from AddKey; with += the first click would
        // raise clicks to 1 and spoil the check below.
        AddKey().NotFsmAction = () => DialogsManager.GetWindowFSMUI("ShopWindow").Show();
        Scene.Input.Click(onKey);
        Advance(0.4f);
        Scene.Input.Click(onKey);
        Assert.Equal(0, clicks);
        Advance(0.1f);
        Scene.Input.Click(onKey);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_double_click_that_closes_a_window_does_not_go_on_into_the_one_below()
    {
        DialogsManager.Register<FramedWindow>("ShopWindow");
        DialogsManager.Register<FramedWindow>("SheetWindow");
        // Buy in the lower window and Thanks in the upper one share a point, so each click goes to
        // whichever window takes input at that moment.
        Open("ShopWindow").Key(onKey.X, onKey.Y, 200, "Buy", () => clicks++);
        var sheet = DialogsManager.GetWindowFSMUI("SheetWindow");
        Open("SheetWindow").Key(onKey.X, onKey.Y, 200, "Thanks", sheet.Hide);
        Scene.Input.Click(onKey);
        Advance(0.4f);
        Scene.Input.Click(onKey);
        // The second click, 0.4 s after the one that hid the sheet, must not reach Buy although
        // the sheet is no longer active. The third comes at 0.5 s and does.
        Assert.Equal((0, false), (clicks, sheet.isActiveWindow));
        Advance(0.1f);
        Scene.Input.Click(onKey);
        Assert.Equal(1, clicks);

        // Waits a second after Show, so that a window which has just opened doesn't swallow the
        // clicks under test.
        Node Open(string name)
        {
            DialogsManager.GetWindowFSMUI(name).Show();
            Advance(1);
            return DialogsManager.GetWindowFSMUI(name).Page;
        }
    }

    /// <summary>
    /// Enter is typed once with A in front and once with B in front of A. B's OK has a cost, so
    /// Enter must leave it alone, and must fall back neither on the rose key nor on A's OK below.
    /// </summary>
    [Fact]
    public void The_enter_key_clicks_the_large_green_key_of_the_window_in_front_unless_that_costs_something()
    {
        List<string> told = [];
        foreach (string name in new[] { "A", "B" })
        {
            DialogsManager.Register<FramedWindow>(name);
            var page = DialogsManager.GetWindowFSMUI(name).Page;
            page.Key(onKey.X, onKey.Y, 200, "Give up", () => told.Add("gave up"), Tone.Rose);
            page.Key(onKey.X, onKey.Y + 100, 200, "OK", () => told.Add("OK in " + name), costs: name == "B");
            DialogsManager.GetWindowFSMUI(name).Show();
            Advance(1);
            Scene.Input.Type(Key.Enter);
        }
        Assert.Equal(["OK in A"], told);
    }

    [Fact]
    public void The_escape_key_closes_the_window_in_front()
    {
        foreach (string name in new[] { "A", "B" })
        {
            DialogsManager.Register<FramedWindow>(name);
            DialogsManager.GetWindowFSMUI(name).Show();
            Advance(1);
        }
        // The lock lasts only for this one key press. Escape must be dropped, not kept for later,
        // so B is still open a second afterwards.
        using (WindowsLocker.Lock("purchase")) Scene.Input.Type(Key.Escape);
        Advance(1);
        Assert.True(DialogsManager.IsWindowActive("B"));
        Scene.Input.Type(Key.Escape);
        Advance(1);
        Assert.Equal((true, false), (DialogsManager.IsWindowActive("A"), DialogsManager.IsWindowActive("B")));
        Scene.Input.Type(Key.Escape);
        Advance(1);
        Assert.False(DialogsManager.IsAnyWindowActive());
    }

    /// <summary>
    /// The pointer has to rest for about two seconds: at 1.9 s there is no hint, at 2.1 s there is.
    /// The first visit lasts 1 s and must not be added to the next, or 1 + 1.9 s would already show
    /// it.
    /// </summary>
    [Fact]
    public void A_hint_comes_to_who_rests_even_on_a_key_that_is_off_and_goes_with_the_pointer()
    {
        var key = AddKey();
        key.ToolTipText = "To the next level";
        key.AttachedButton.interactable = false;
        Scene.Input.Move(onKey);
        Advance(1);
        Scene.Input.Move(beside);
        Advance(3);
        Assert.False(ToolTip.Instance.IsVisiable);
        Scene.Input.Move(onKey);
        Advance(1.9f);
        Assert.False(ToolTip.Instance.IsVisiable);
        Advance(0.2f);
        Assert.True(ToolTip.Instance.IsVisiable);
        Scene.Input.Move(beside);
        Advance(Frame);
        Assert.False(ToolTip.Instance.IsVisiable);
        Scene.Input.Move(onKey);
        Advance(2.1f);
        // Puts a foreign text into the shared hint. The click must bring back the key's own text
        // and keep the hint up, although the key is off.
        ToolTip.Instance.Text = "Another";
        Scene.Input.Click(onKey);
        Advance(Frame);
        Assert.Equal((true, "To the next level"), (ToolTip.Instance.IsVisiable, ToolTip.Instance.Text)); // the key answers for itself
        Canvas.IsActive = false;
        // No frame has passed since the canvas was switched off, so the hint must go with it at
        // once.
        Assert.False(ToolTip.Instance.IsVisiable);
    }

    [Fact]
    public void An_answer_goes_when_a_window_or_a_curtain_takes_the_scene_away()
    {
        ToolTip.Instance.Tell(AddKey().Node, Words.Plain("So it is"));
        Advance(1);
        Assert.True(ToolTip.Instance.IsVisiable);
        // Checked while the lock is held and without a frame between, so taking the lock must
        // itself hide the answer.
        using (TouchLocker.Lock("on the way to the board")) Assert.False(ToolTip.Instance.IsVisiable);
    }

    /// <summary>
    /// The groove starts at x = 100 and is 200 long, so x = 200 gives (200 - 100) / 200 = 0.5 and x
    /// = 204 gives 0.52. The height of the pointer plays no part once the slider is held.
    /// </summary>
    [Fact]
    public void A_slider_follows_the_hand_within_its_groove()
    {
        List<float> told = [];
        var slider = Canvas.Slider(100, 100, 200, 0.25f, told.Add);
        Scene.Input.Press(new(200, 100));
        Advance(0.1f);
        // One entry only: the starting value of 0.25 is not told.
        Assert.Equal([0.5f], told);
        Scene.Input.Move(new(204, 400)); // less than a drag elsewhere
        Advance(0.1f);
        Assert.Equal(0.52f, slider.Value, 0.001f);
        // Far past the end the value stops at 1. The move back to the middle follows the release,
        // so it must change nothing.
        Scene.Input.Move(new(900, 100));
        Scene.Input.Release(new(900, 100));
        Scene.Input.Move(new(200, 100));
        Advance(0.1f);
        Assert.Equal(1, slider.Value);
        Scene.Input.Wheel(new(200, 100), -1);
        Advance(0.1f);
        Assert.InRange(slider.Value, 0.8f, 0.99f);
    }

    /// <summary>
    /// A click and an assignment are told alike, but setting IsOn to the value it has is silent:
    /// four steps give three entries.
    /// </summary>
    [Fact]
    public void A_switch_tells_of_each_change_whoever_has_made_it()
    {
        List<bool> told = [];
        var toggle = Canvas.Switch(200, 100, isOn: false, told.Add);
        Scene.Input.Click(onKey);
        toggle.IsOn = false;
        toggle.IsOn = false;
        Scene.Input.Click(onKey);
        Assert.Equal([true, false, true], told);
    }

    /// <summary>
    /// The view is 300 high, from y = 100 to 400, and holds thirty rows of 50. The press at y = 325
    /// hits the key of row 4, counted from 0 (100 + 4 * 50 + 25), so the drag must take the hand
    /// over from that key without a click.
    /// </summary>
    [Fact]
    public void A_list_is_dragged_by_its_keys_too_thrown_and_comes_to_rest_within_its_ends()
    {
        var list = Canvas.List(new(100, 100, 500, 400));
        for (int i = 0; i < 30; i++) list.Add(new Node(), 50).Key(100, 25, 100, "Read", () => clicks++, isSmall: true);
        Scene.Advance(Frame);

        Scene.Input.Press(new(200, 325));
        for (int y = 325; y >= 125; y -= 20)
        {
            Scene.Input.Move(new(200, y));
            Scene.Advance(Frame);
        }
        // The hand goes up by 200 in all, but the first step of 20 only starts the drag: 305 - 125
        // = 180.
        Assert.Equal(180, list.Position, 1f); // from where the drag began, so that nothing jumps
        Scene.Input.Release(new(200, 125));
        Advance(0.2f);
        // More than the 180 at the release, so the list has gone on by itself.
        Assert.InRange(list.Position, 250, 600);
        Assert.Equal(0, clicks);

        // Many notches at once must stop exactly at the start. x = 300 in the presses below lies
        // right of the keys, which end at 250.
        Scene.Input.Wheel(new(300, 200), 99);
        WaitUntil(() => list.Position == 0);
        Scene.Input.Press(new(300, 150));
        Scene.Input.Move(new(300, 170));
        Scene.Input.Move(new(300, 390));
        Advance(0.5f);
        // The hand pulls some 220 past the start, but the list gives way by less than half of
        // that; after the release it must return to exactly 0.
        Assert.InRange(list.Position, -90, -30);
        Scene.Input.Release(new(300, 390));
        WaitUntil(() => list.Position == 0);

        Scene.Input.Click(new(200, 115));
        Assert.Equal(1, clicks);
        // Row 6 has its key around y = 425, below the view's lower end at 400. Like the click at
        // 115, this one is 10 above the middle of a key, so only the clipping can refuse it.
        Scene.Input.Click(new(200, 415)); // there is a key, but out of sight
        Assert.Equal(1, clicks);
    }

    /// <summary>
    /// Typing counts only while the field has been clicked. The click at x = 330 is still within
    /// the field, which reaches from 50 to 350, and lies behind the short text, so that typing goes
    /// on at its end.
    /// </summary>
    [Fact]
    public void A_field_takes_letters_from_a_click_on_it_until_one_elsewhere()
    {
        var field = Canvas.Field(200, 100, 300, "Vale", mostLetters: 8);
        Scene.Input.Type("x");
        Assert.False(Scene.Input.TakesText);
        Scene.Input.Click(new(330, 100));
        Assert.True(Scene.Input.TakesText);
        Scene.Input.Type("s!\n");
        // From "Vales!", as the line break leaves nothing: Home and Delete give "ales!", Right and
        // Backspace "les!", End and Backspace "les".
        foreach (var key in new[] { Key.Home, Key.Delete, Key.Right, Key.Backspace, Key.End, Key.Backspace }) Scene.Input.Type(key);
        Assert.Equal("les", field.Text);
        Scene.Input.Type("and many more");
        // Of the new text only "and m" fits, as 3 + 5 letters reach the limit of 8; the rest is
        // dropped.
        Assert.Equal("lesand m", field.Text);
        Scene.Input.Press(beside);
        Scene.Advance(Frame);
        Scene.Input.Type(Key.Backspace);
        Assert.Equal(("lesand m", false), (field.Text, Scene.Input.TakesText));
    }

    /// <summary>
    /// Press and release are far apart with no Move between, so the release has to report the whole
    /// drag: begin, drag and end. On the canvas the drag begins at the first new position, 600,
    /// otherwise at the press, 200.
    /// </summary>
    [Theory]
    [InlineData(true, 600), InlineData(false, 200)]
    public void A_drag_is_told_from_the_first_move_or_in_the_world_from_the_press_and_the_node_follows(bool isCanvas, int beginsAt)
    {
        var node = Canvas.Add(new Node("thing", onKey.X, onKey.Y));
        var drag = node.Add(new DragEventsComponent(Kit.Around(50, 50), isCanvas) { DefaultMove = true });
        var told = new List<string>();
        drag.BeginDragEvent += (_, at) => told.Add($"begin {at.X}");
        drag.DragEvent += (_, at) => told.Add($"drag {at.X}");
        drag.EndDragEvent += (_, at) => told.Add($"end {at.X}");
        Scene.Input.Press(onKey);
        Scene.Input.Release(beside);
        Assert.Equal([$"begin {beginsAt}", "drag 600", "end 600"], told);
        Assert.Equal(beside, node.WorldPosition);
    }

    /// <summary>
    /// The steps add up along the same shelf: 2 cards, then 3, 1 and 0. Notches below 0 and
    /// sideways turns above 0 both go forward, and the shelf must stop on a card's edge, a multiple
    /// of 197.
    /// </summary>
    [Fact]
    public void A_shelf_goes_on_by_a_card_with_each_notch_whichever_way_the_wheel_turns()
    {
        var shelf = Canvas.List(new(100, 100, 700, 400), isAcross: true);
        for (int i = 0; i < 9; i++) shelf.Add(new Node(), 197);
        foreach (var (notches, aside, cards) in ((float, float, int)[])[(-2, 0, 2), (0, 1, 3), (0, -2, 1), (1, 0, 0)])
        {
            Scene.Input.Wheel(new(300, 200), notches, aside);
            Advance(1);
            Assert.Equal(cards * 197, shelf.Position, 0.6f);
        }
    }

    [Fact]
    public void Pages_open_by_their_dots_and_come_all_the_way()
    {
        var list = Canvas.List(new(100, 100, 500, 400), isAcross: true);
        var paging = Canvas.Add(new ContentPaging(list, 400, Canvas.Add(new Node("dots", 300, 450))));
        for (int i = 0; i < 4; i++) paging.AddPage(new Node());
        Scene.Advance(Frame);
        Assert.Equal(0.6f, paging.OpenPage(3), 0.001f);
        // Each page is 400 wide, so page 3 lies at 1200. Waiting for the exact number fails if the
        // list stops just short of it.
        WaitUntil(() => list.Position == 1200);
        // The dots are centred on x = 300, so the second of four lies just left of that; it stands
        // for page 1, at 400.
        Scene.Input.Click(new(285, 450));
        WaitUntil(() => list.Position == 400);

        // Dragging by 250 from page 1 goes beyond half a page, so the release must settle on page
        // 2, at 800.
        Scene.Input.Press(new(400, 200));
        for (int x = 400; x >= 150; x -= 10)
        {
            Scene.Input.Move(new(x, 200));
            Scene.Advance(Frame);
        }
        Scene.Input.Release(new(150, 200));
        WaitUntil(() => list.Position == 800);
        Assert.Equal(2, paging.Selected);

        paging.Clear();
        paging.AddPage(new Node());
        // After Clear, position, selection and dots must all forget the four old pages; one dot is
        // left for the one new page.
        WaitUntil(() => (list.Position, paging.Selected, Canvas.Find("dots")!.Children.Count) == (0, 0, 1));
    }

    /// <summary>
    /// Twelve rows of 100 in a view of 300 leave 900 to scroll, spread over the thumb's 225. Moving
    /// the thumb by 75 therefore scrolls by 75 / 225 * 900 = 300, even with the pointer far to the
    /// side.
    /// </summary>
    [Fact]
    public void A_scroll_bar_is_dragged_by_its_thumb_which_comes_to_a_press_beside_it()
    {
        var list = Canvas.List(new(100, 100, 500, 400));
        for (int i = 0; i < 12; i++) list.Add(new Node(), 100);
        Canvas.ScrollBar(list, new(520, 100, 530, 400)); // the thumb is 75 long, and has 225 to go
        Scene.Advance(Frame);
        Scene.Input.Press(new(525, 110));
        // A press on the thumb must not shift it; only the movement from there counts.
        Assert.Equal(0, list.Position);
        Scene.Input.Move(new(700, 185));
        Advance(0.1f);
        Assert.Equal(300, list.Position, 1f);
        Scene.Input.Release(new(700, 185));
        Advance(0.5f);
        // The thumb now reaches from 175 to 250, so this hits the groove below it. The thumb comes
        // as far as the end allows, which is position 900.
        Scene.Input.Click(new(525, 395));
        Advance(0.5f);
        Assert.Equal(900, list.Position, 1f);
    }

    sealed class Coins : Counter
    {
        /// <summary>
        /// What the counter is to arrive at; a test changes it and lets the counter notice by
        /// itself.
        /// </summary>
        public int Has { get; set; } = 100;
        protected override int GetValue() => Has;
    }

    /// <summary>
    /// The 100 was read before the first frame, so the change to 1000 has to be shown as a run:
    /// still 100 after 0.4 s, in between after 0.7 s, and 1000 with a single completeAction at the
    /// end.
    /// </summary>
    [Fact]
    public void A_counter_grows_runs_and_says_once_when_it_has_arrived()
    {
        int answers = 0;
        var coins = Canvas.Add(new Node("coins")).Add(new Coins { completeAction = () => answers++ });
        coins.Has = 1000;
        Advance(0.4f);
        Assert.Equal(100, coins.CurrentValue);
        Advance(0.3f);
        Assert.InRange(coins.CurrentValue, 101, 999);
        // Upsets the scale in the middle of the run; the counter must bring it back to 1 when it
        // has finished.
        coins.Node.Scale = new(3, 3);
        WaitUntil(() => answers > 0);
        // Another second gives a repeated completeAction the time to show up.
        Advance(1);
        Assert.Equal((1000, 1, new Vector2(1, 1)), (coins.CurrentValue, answers, coins.Node.Scale));
    }
}
