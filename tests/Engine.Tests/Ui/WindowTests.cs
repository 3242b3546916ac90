/*
 * Checks how windows are made, opened, closed and destroyed through DialogsManager, and when the
 * scene below them takes input again. The constructor registers the names and collects the
 * manager's opened and closed events in told, whose order the tests compare. HookedWindow records
 * its own callbacks and takes an extra touch lock, so that a lock left behind is noticed.
 * IsSceneOpen tries the input with a real click, and is often polled through WaitUntil because the
 * scene comes back only after some time.
 */
using SparkVale.Foundation;

namespace SparkVale.Engine.Tests.Ui;

public sealed class WindowTests : SceneTest
{
    /// <summary>
    /// Three names share the class HookedWindow, which makes a search by class ambiguous; the
    /// random test draws from them too.
    /// </summary>
    static readonly string[] names = ["QuestWindow", "ShopWindow", "MailWindow"];

    readonly List<string> told = [];

    public WindowTests()
    {
        foreach (string name in names) DialogsManager.Register<HookedWindow>(name);
        DialogsManager.Register<EmptyWindow>("M3GameTaskWindow");
        DialogsManager.onSomeWindowOpened += name => told.Add(name + " opened");
        DialogsManager.onSomeWindowClosed += name => told.Add(name + " closed");
    }

    sealed class EmptyWindow : GameWindow;

    /// <summary>Holds a second lock while it is open, and notes its hooks.</summary>
    sealed class HookedWindow : GameWindow, IFrame
    {
        public List<string> Hooks { get; } = [];
        public int Frames { get; private set; }

        public void OnFrame(float seconds) => Frames++;

        protected override void Build() => Hooks.Add("build");

        protected internal override void OnOpening()
        {
            Hooks.Add("opening");
            // Hold hands the lock to the window, and nothing here disposes of it: closing has to
            // give it back.
            Hold(TouchLocker.Lock("held"));
        }

        protected internal override void OnOpened() => Hooks.Add("opened");
        protected internal override void OnClosing() => Hooks.Add("closing");
        protected internal override void OnClosed() => Hooks.Add("closed");
    }

    static bool IsOpen(string name) => DialogsManager.IsWindowActive(name);

    /// <summary>Whether a click on the scene below the windows gets there.</summary>
    bool IsSceneOpen()
    {
        bool isReached = false;
        var below = Scene.Get(Layer.World).Add(new Node());
        below.Add(new TouchArea(new(0, 0, 9, 9)) { Clicked = _ => isReached = true });
        Scene.Input.Click(new(5, 5));
        below.DestroyNow();
        return isReached;
    }

    [Fact]
    public void A_window_is_built_once_and_lives_until_all_are_destroyed()
    {
        // Asking whether a window is active must not build it, which the next line would show.
        Assert.False(DialogsManager.IsWindowActive("QuestWindow"));
        Assert.False(DialogsManager.IsWindowFSMInstantiated("QuestWindow"));
        var level = DialogsManager.GetWindowFSMUI("M3GameTaskWindow");
        Assert.Same(level, DialogsManager.GetWindowFSMUI("M3GameTaskWindow"));
        // A name that was not registered throws instead of giving null.
        Assert.Throws<InvalidOperationException>(() => DialogsManager.GetWindowFSMUI("NoWindow"));

        level.Show();
        Assert.Same(level, DialogsManager.GetActiveWindow());
        DialogsManager.DestroyAllWindows();
        Assert.False(level.IsAlive);
        Assert.False(DialogsManager.IsAnyWindowActive());
        // Destroying an open window still tells that it closed, so listeners get their pairs.
        Assert.Equal(["M3GameTaskWindow opened", "M3GameTaskWindow closed"], told);
        WaitUntil(IsSceneOpen);
    }

    /// <summary>
    /// M3GameTaskWindow is the one name of EmptyWindow, so the class leads to it. HookedWindow has
    /// three, and Get must throw rather than pick one.
    /// </summary>
    [Fact]
    public void A_name_is_registered_once_and_a_class_finds_its_window_only_if_it_has_one_name()
    {
        Assert.Throws<InvalidOperationException>(() => DialogsManager.Register<EmptyWindow>("MailWindow"));
        Assert.Same(DialogsManager.GetWindowFSMUI("M3GameTaskWindow"), DialogsManager.Get<EmptyWindow>().Fsm);
        Assert.Throws<InvalidOperationException>(DialogsManager.Get<HookedWindow>);
    }

    [Fact]
    public void A_window_hears_its_hooks_whoever_else_listens_and_gets_frames_only_while_open()
    {
        var window = DialogsManager.GetWindowReference<HookedWindow>("MailWindow")!;
        // Clears the public callbacks. The window's own hooks must not hang on these, or "opening"
        // and "closed" would be missing below.
        window.Fsm.OnStartShowWindow = window.Fsm.OnEndHideWindow = null;
        Advance(1);
        Assert.Equal(0, window.Frames);
        window.Show();
        Advance(1);
        window.Hide();
        WaitUntil(() => !window.IsOpen);
        int frames = window.Frames;
        Advance(1);
        Assert.Equal(["build", "opening", "opened", "closing", "closed"], window.Hooks);
        // The count was taken at the closing, so a frame received in the second after it would
        // exceed the upper bound.
        Assert.InRange(window.Frames, 1, frames);
        // The lock taken in OnOpening is gone too.
        Assert.Empty(TouchLocker.Reasons);
    }

    /// <summary>
    /// A name may look like markup. Plain ink must show the tags as letters, and in rich text the
    /// outer tag works while the escaped name inside stays as written.
    /// </summary>
    [Fact]
    public void A_name_is_neither_a_term_nor_markup()
    {
        const string Name = "<b>Anna</b>";
        Context.Current.Add(new Terms("no folder"));
        Assert.Equal(Name, Scene.Root.Ink(Words.Plain(Name), 0, 0, 20, 200).Layout.Shown);
        using var rich = new TextLayout($"<b>{Markup.Escape(Name)}</b>", new(20, Ink.Dark) { IsRich = true });
        Assert.Equal(Name, rich.Shown);
    }

    /// <summary>
    /// The second Show comes while the window is still opening, and the second Hide while it is
    /// closing; neither may start another round of callbacks or events.
    /// </summary>
    [Fact]
    public void Opening_and_closing_twice_is_the_same_as_once()
    {
        var window = DialogsManager.GetWindowFSMUI("QuestWindow");
        int starts = 0, ends = 0;
        window.OnStartShowWindow += () => starts++;
        window.OnEndHideWindow += () => ends++;
        window.Show();
        window.Show();
        // No frame has passed since Show, so the scene must be shut off from the call itself.
        Assert.False(IsSceneOpen());
        Advance(1);
        window.Hide();
        window.Hide();
        WaitUntil(() => !IsOpen("QuestWindow"));
        WaitUntil(IsSceneOpen);
        Assert.Equal((1, 1), (starts, ends));
        Assert.Equal(["QuestWindow opened", "QuestWindow closed"], told);
    }

    /// <summary>Has nothing to show.</summary>
    sealed class ShyWindow : GameWindow
    {
        protected internal override void OnOpening() => Hide();
    }

    /// <summary>
    /// The window hides itself from OnOpening. OnEndHideWindow still comes, so whoever waits for
    /// the end is not left waiting, but there is no start and neither of the manager's events; the
    /// scene must also become free again.
    /// </summary>
    [Fact]
    public void Nobody_prepares_for_a_window_that_stays_closed()
    {
        DialogsManager.Register<ShyWindow>("ShyWindow");
        List<string> heard = [];
        var window = DialogsManager.GetWindowFSMUI("ShyWindow");
        window.OnStartShowWindow += () => heard.Add("opens");
        window.OnEndHideWindow += () => heard.Add("has gone");
        window.Show();
        WaitUntil(IsSceneOpen);
        Assert.Equal(["has gone"], heard);
        Assert.Empty(told);
    }

    [Fact]
    public void Time_that_stands_still_keeps_no_window_half_open()
    {
        // With a scale of 0 the game's clock stands still, so opening and closing must run on time
        // that doesn't depend on it.
        Scene.Clock.Scale = 0;
        var window = DialogsManager.GetWindowFSMUI("QuestWindow");
        bool isShown = false;
        window.OnEndShowWindow += () => isShown = true;
        window.Show();
        WaitUntil(() => isShown);
        window.Hide();
        WaitUntil(IsSceneOpen);
    }

    /// <summary>
    /// Opening a window ends the drag in the middle. The later release returns to the point of the
    /// press, where it would count as a click if the press were still remembered.
    /// </summary>
    [Fact]
    public void What_is_dragged_on_the_scene_is_let_go_when_that_closes()
    {
        List<string> felt = [];
        Scene.Get(Layer.World).Add(new Node()).Add(new TouchArea(new(0, 0, 99, 99))
        {
            Dragged = _ => felt.Add("dragged"),
            DragEnded = _ => felt.Add("let go"),
            Clicked = _ => felt.Add("clicked"),
        });
        Scene.Input.Press(new(5, 5));
        Scene.Input.Move(new(50, 50));
        DialogsManager.GetWindowFSMUI("QuestWindow").Show();
        Scene.Input.Move(new(90, 90));
        Scene.Input.Release(new(5, 5));
        Assert.Equal(["dragged", "let go"], felt);
    }

    [Fact]
    public void A_lock_is_given_back_once_by_its_holder_and_by_nobody_else()
    {
        var first = TouchLocker.Lock("first");
        var second = TouchLocker.Lock("second", 0.43f);
        first.Dispose();
        // The second Dispose must do nothing. Locks that were merely counted would lose the second
        // holder's here.
        first.Dispose();
        Assert.Equal(["second"], TouchLocker.Reasons);
        Advance(1);
        Assert.False(IsSceneOpen());
        second.Dispose();
        Assert.False(IsSceneOpen()); // until the dusk has lifted
        Advance(0.2f);
        // This lock comes 0.2 s into the wait and starts it afresh: counted from its release, the
        // scene is still shut after 0.4 s and open after 0.5 s.
        using (TouchLocker.Lock("third")) Advance(1);
        Advance(0.4f); // there was no dusk, but it takes its time all the same
        Assert.False(IsSceneOpen());
        Advance(0.1f);
        Assert.True(IsSceneOpen());
    }

    /// <summary>
    /// Windows that open and close each other from all their callbacks, are destroyed in the middle, and a game that stands still now and then.
    /// </summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6)]
    public void After_any_sequence_nothing_is_locked_and_each_opening_was_followed_by_a_closing(ulong seed)
    {
        // The same seed gives the same sequence, so a failing case can be run again.
        var random = new RandomSource(seed);
        int chances = 0, hides = 0, ends = 0;
        // DestroyAllWindows leads to new objects under the old names, so the callbacks are
        // attached once for each object, not for each name.
        var touched = new HashSet<WindowAnimationController>();
        for (int step = 0; step < 400; step++)
        {
            // Act is also called from the callbacks it sets off. Three chances for a step, used up
            // at once or in the frames that follow, keep the chain from running without end.
            chances = 3;
            Act();
            // Gives 0, 1 or 2, so at times the clock stands still while windows are half open.
            Scene.Clock.Scale = random.Next(3);
            for (int frame = random.Next(20); frame > 0; frame--) Scene.Advance(0.03f);
        }
        // From here on the callbacks do nothing, so the windows can close without one of them
        // opening another.
        chances = 0;
        foreach (string name in names) DialogsManager.GetWindowFSMUI(name).Hide();
        // The scale may still be 0 from the last step, and one second must be enough all the same.
        Advance(1);

        Assert.Empty(TouchLocker.Reasons);
        Assert.True(IsSceneOpen());
        Assert.False(DialogsManager.IsAnyWindowActive());
        foreach (string name in names)
        {
            string[] own = [.. told.Where(line => line.StartsWith(name))];
            // Even places must be openings and odd ones closings; the even length checked next
            // means that the last opening has its closing too.
            Assert.Equal(own.Select((_, i) => name + (i % 2 == 0 ? " opened" : " closed")), own);
            Assert.Equal(0, own.Length % 2);
        }
        // A closing that has begun must also end, even when the windows were destroyed halfway.
        Assert.Equal(hides, ends);

        void Act()
        {
            if (chances-- <= 0) return;
            var window = DialogsManager.GetWindowFSMUI(names[random.Next(names.Length)]);
            if (touched.Add(window))
            {
                window.OnStartShowWindow += Act;
                window.OnEndShowWindow += Act;
                window.OnStartHideWindow += () => hides++;
                window.OnStartHideWindow += Act;
                window.OnEndHideWindow += () => ends++;
                window.OnEndHideWindow += Act;
            }
            // Of twenty outcomes one destroys everything, eleven show and eight hide, so windows
            // are open often enough for the rest to matter.
            int what = random.Next(20);
            if (what == 0) DialogsManager.DestroyAllWindows();
            else if (what < 12) window.Show();
            else window.Hide();
        }
    }

    /// <summary>
    /// RemoveWindow only drops the manager's hold on the window: the old object stays alive, and
    /// the next request builds a new one.
    /// </summary>
    [Fact]
    public void A_window_that_is_forgotten_stays_and_the_next_request_makes_another()
    {
        var first = DialogsManager.GetWindowFSMUI("MailWindow");
        DialogsManager.RemoveWindow("MailWindow");
        Assert.NotSame(first, DialogsManager.GetWindowFSMUI("MailWindow"));
        Assert.True(first.IsAlive);
    }
}
