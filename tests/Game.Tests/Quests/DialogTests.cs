/*
 * Plays dialogs in the town and checks what their clicks, speakers, camera moves and skips lead
 * to. The constructor starts a game at level 10 and records the atlases that are unloaded; Play
 * then enters the town and hands the lines to the cut scene manager, whose view the tests read.
 * Time matters throughout: a click may complete a line, go on to the next or be ignored, so the
 * helpers wait for a set time before clicking. Several tests also check that no hold on the town
 * remains after a dialog.
 */
using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using static SparkVale.Quests.CitizenName;

namespace SparkVale.Game.Tests.Quests;

public sealed class DialogTests : PlayedGame
{
    const string Line = "A line that takes half a second.";

    readonly List<string> unloaded = [];

    public DialogTests()
    {
        // The ports have to be replaced before Start, so that unloading is recorded from the
        // beginning.
        OwnPorts = ports => ports with { UnloadAtlas = unloaded.Add };
        Start(Profiles.AtLevel(10));
        unloaded.Clear(); // the first picture
    }

    static CutSceneManager Player => CutSceneManager.Instance;
    static DialogView View => Player.View!;

    /// <summary>
    /// The text is passed as it is to be shown, not as the key of a term, so tests can compare it
    /// directly with the boxes.
    /// </summary>
    static DialogMessage Says(CitizenName who, string text = Line, bool hides = true, MapPanZoom.MapPanZoomDescription? camera = null) =>
        new(who, text, hides, camera, isTerm: false);

    static MapPanZoom.MapPanZoomDescription Camera(float zoom, float seconds) =>
        new() { PositionX = 40, PositionY = 60, Zoom = zoom, Duration = seconds };

    void Play(params DialogMessage[] lines)
    {
        Enter();
        Player.PlayDialog(DialogType.Event, new() { Dialog = [.. lines] }, showSkip: true);
    }

    void ClickOn() => Click(new(300, 100));

    /// <summary>On a line that is whole: not so soon that it counts as a double click.</summary>
    void GoOn()
    {
        Pass(0.25);
        ClickOn();
    }

    /// <summary>
    /// Waits long enough for the speaker to rise and a short line to be written out, so that the
    /// click goes on to the next line rather than completing this one.
    /// </summary>
    void ReadOn()
    {
        Pass(1.4);
        ClickOn();
    }

    [Fact]
    public void EachClickShowsTheWholeLineOrTheNextAndAllIsGivenBack()
    {
        Play(Says(Miller, "First line"), Says(Councillor, "Second line"), Says(Miller, "Third line"));
        ClickOn(); // the speaker is still rising
        Assert.True(View.Boxes is [{ Text: "First line", IsWhole: true }]);
        ClickOn(); // the second of a double click
        Assert.True(View.Boxes is [{ Text: "First line" }]);
        GoOn();
        // This click follows GoOn at once, while the second line is still being written, and
        // therefore completes it.
        ClickOn();
        Assert.True(View.Boxes is [{ Text: "Second line", IsWhole: true }]);
        // Without this pause the key would come too soon after the click that completed the line.
        Pass(0.25);
        // The space key acts like a click: it goes on to the third line, which has only begun.
        Type(Key.Space);
        Assert.True(View.Boxes is [{ Text: "Third line", IsWhole: false }]);
        Assert.Equal((Miller, Councillor), (View.Left.CitizenName, View.Right.CitizenName));
        ClickOn();
        Assert.Empty(unloaded);
        GoOn();
        Assert.False(Player.IsDialogPlaying);
        Assert.Empty(OpenHolds);
        // The portrait is not unloaded at the moment the dialog ends but within the next half
        // second.
        Pass(0.5);
        Assert.Equal(["portrait-miller"], unloaded); // Bertram's stays
    }

    [Fact]
    public void AClickThatWasToFinishALineDoesNotSkipItWhenItComesALittleLate()
    {
        Play(Says(Miller));
        WaitUntil(() => View.Boxes is [{ IsWhole: true }]);
        // The line became whole by itself 0.2 seconds ago, so this click was probably meant to
        // complete it and is ignored. GoOn waits another 0.25 seconds, and its click counts.
        Pass(0.2);
        ClickOn();
        Assert.True(Player.IsDialogPlaying);
        GoOn();
        Assert.False(Player.IsDialogPlaying);
    }

    [Fact]
    public void ThreeLinesStayUntilOneHidesThem()
    {
        Play([.. Enumerable.Range(1, 6).Select(number => Says(Miller, $"{number}", hides: number == 6))]);
        for (int i = 0; i < 4; i++) ReadOn();
        Assert.Equal(["3", "4", "5"], View.Boxes.Select(box => box.Text));
        ReadOn();
        Assert.Equal(["6"], View.Boxes.Select(box => box.Text));
    }

    [Fact]
    public void ALineHasItsFaceAndNobodySmilesAtASadOne()
    {
        Play(new(GirlAssistant, "Quests/loc00q02line02"), new(Councillor, "Quests/loc00q02line03"), new(GirlAssistant, "ui_ok"));
        Assert.Equal(["girlAssistant_portrait_own"], Faces());
        ClickOn();
        // The listener's face changes with the line as well: the assistant turns grave while the
        // councillor speaks.
        Assert.Equal(["councillor_portrait_own", "girlAssistant_portrait_grave"], Faces());
        ClickOn();
        Assert.Equal(["councillor_portrait_warm", "girlAssistant_portrait_warm"], Faces());
        // A portrait needs a picture for each face, or some line could ask for one that does not
        // exist.
        Assert.All(Enum.GetValues<CitizenName>().Where(Portraits.HasPortrait),
            who => Assert.All(Enum.GetValues<Face>(), face => Assert.True(Easel.Pictures.Has(Portraits.PictureOf(who, face)))));

        string[] Faces()
        {
            // The wait lets the busts finish changing, and sorting by name makes the result
            // independent of their order in the scene.
            Pass(3);
            return [.. View.Node.GetInChildren<LentSprite>().Select(bust => bust.Picture).Order()];
        }
    }

    [Fact]
    public void AThirdSpeakerTakesTheListenersSideEvenWithoutAPortrait()
    {
        Play([Says(Miller), Says(Councillor), .. Enum.GetValues<CitizenName>().Append((CitizenName)10).Select(who => Says(who))]);
        ReadOn();
        ReadOn();
        // The councillor spoke last, on the right, so the third speaker replaces the miller, who
        // was listening on the left.
        Assert.Equal((Bernardo, Councillor), (View.Left.CitizenName, View.Right.CitizenName));
        while (Player.IsDialogPlaying) ReadOn();
        // HasPortrait has to agree with the pictures that are really there.
        Assert.All(Enum.GetValues<CitizenName>(), who => Assert.Equal(Easel.Pictures.Has(Portraits.PictureOf(who, Face.Warm)), who.HasPortrait()));
    }

    [Fact]
    public void AClickDuringTheCamerasFlightCountsWhenItHasArrived()
    {
        Play(Says(Miller, camera: Camera(zoom: 2, seconds: 2.2f)));
        // The click comes at 1.4 seconds of a flight of 2.2. At 1.9 the dialog still waits for the
        // camera; at 2.5 the camera has arrived and the remembered click has ended the dialog.
        ReadOn();
        Pass(0.5);
        Assert.True(Player.IsDialogPlaying);
        Pass(0.6);
        Assert.False(Player.IsDialogPlaying);
        Assert.Equal(2, Game.Town.Camera.GetPinch(), 0.01);
    }

    [Fact]
    public void ALineAboutSomethingLooksAtItAndIsLeftOutWhereItDoesNotStand()
    {
        var ride = Game.Town.Map.Objects.FindExistingObjectInOpenLocations("d_merryGoRound_broken")!;
        var hint = Says(Councillor, "Save up!");
        hint.About = ride.Identifier;
        Play(hint, Says(Miller));
        Pass(1.4);
        Assert.True(Game.Town.IsInSight(ride) && View.Boxes is [{ Text: "Save up!" }]);
        // Without the ride the hint is left out, and the miller's line is the first to be shown.
        Game.Town.Map.Objects.Remove(ride);
        Play(hint, Says(Miller));
        Pass(1.4);
        Assert.True(View.Boxes is [{ Text: Line }]);
        Player.ResetManager();
        // The hint is now the whole dialog. With nothing left to show, the dialog must not start,
        // nor leave a hold behind.
        Play(hint);
        Assert.False(Player.IsDialogPlaying);
        Assert.Empty(OpenHolds);
    }

    [Fact]
    public void ASkipCoversTheNextDialogOfItsTypeAndKeepsTheCamerasLastPlaces()
    {
        Play(Says(Miller), Says(Miller, camera: Camera(zoom: 2, seconds: 0.1f)));
        // The skip comes during the first line, yet the camera must end at the zoom of 2 that
        // belongs to the second.
        Press("ui_skip");
        Pass(0.3);
        Assert.Equal(2, Game.Town.Camera.GetPinch(), 0.01);
        // This dialog has the skipped type and is passed over without a press, but its camera move
        // to zoom 3 is still made.
        Play(Says(Miller, camera: Camera(zoom: 3, seconds: 0.1f)));
        Assert.False(Player.IsDialogPlaying);
        Pass(0.3);
        Assert.Equal(3, Game.Town.Camera.GetPinch(), 0.01);
        Assert.Empty(OpenHolds);

        // The earlier skip was used up by one dialog, so this one plays and has to be skipped
        // itself. Clearing the value then lets the next one play.
        Play(Says(Miller));
        Press("ui_skip");
        Player.ClearSkipValue(DialogType.Event);
        Play(Says(Miller));
        Assert.True(Player.IsDialogPlaying);
    }

    [Fact]
    public void ASkippedEventDialogTakesTheNextOneWithIt()
    {
        int told = 0;
        Enter();
        for (int i = 0; i < 3; i++)
        {
            Game.Scene.Routines.Start(Game.Town, SideStory.PlayDialog(DialogType.Event, new() { Dialog = [Says(Miller)] }, () => told++));
            // Round 0 is skipped by hand and round 1 is covered by that skip, so it must report
            // its end without a press. In round 2 the skip is spent and the button is needed
            // again. The callback runs in all three cases.
            if (i != 1) Press("ui_skip");
            WaitUntil(() => told > i);
            WaitUntilNoHolds();
        }
    }

    [Fact]
    public void TheOldLinesMakeRoomWhenTheNextOneComes()
    {
        Play(Says(Miller), Says(Councillor, hides: false));
        Pass(1.4);
        var (first, place) = (View.Boxes[0].Node, View.Boxes[0].Node.Position);
        ClickOn();
        WaitUntil(() =>
        {
            // Checked on each poll: as long as the new box has not appeared, the old one must stay
            // where it is.
            if (View.Boxes.Count == 1) Assert.Equal(place, first.Position);
            return View.Boxes.Count == 2;
        });
        Pass(0.5);
        Assert.True(first.Position.Y < place.Y - 100);
    }

    /// <summary>
    /// In the first case the brackets turn into no-break spaces and the sprite tag into the object
    /// replacement character, with a plate behind them. Without an icon the brackets are ordinary
    /// text and Highlight returns null.
    /// </summary>
    [Theory]
    [InlineData("Win [a <sprite=0> star] now", "Win \u00A0a \uFFFC star\u00A0 now", true)]
    [InlineData("Win [a star] now", "Win [a star] now", false)]
    public void BracketsAroundAnIconBecomeAPlate(string text, string shown, bool hasPlate)
    {
        Enter();
        var label = new Node().Ink("", 0, 0, 26, 600);
        Assert.Equal(hasPlate, label.Highlight(text, "icon/star") != null);
        Assert.Equal(shown, label.Layout.Shown);
    }

    [Fact]
    public void ALineThatIsFormattedAgainKeepsItsLettersAndOnePlate()
    {
        Play(Says(Miller, "Win [a <sprite=0> star] now"));
        WaitUntil(() => View.Boxes is [{ IsWhole: true }]);
        var (box, text) = (View.Boxes[0], View.Boxes[0].Text);
        // Formatting the box again must neither start the writing anew nor add a second plate to
        // the first.
        box.Test();
        Advance();
        Assert.Equal((text, true), (box.Text, box.IsWhole));
        Assert.Single(box.Node.Find("moved/page")!.Children, node => node.Name == "plates");
    }

    [Theory]
    [InlineData(36, "The warlock")]
    [InlineData(70, "Silas")]
    public void TheWarlocksNameIsNotSeenBeforeTheTownFindsItOut(int level, string shown)
    {
        // The constructor has already started a game at level 10; this starts another at the level
        // under test, since the name shown depends on it.
        Start(Profiles.AtLevel(level));
        Play(Says(Warlock));
        WaitUntil(() => View.Boxes.Count > 0);
        Assert.Contains(View.Boxes[0].Node.GetInChildren<Label>(), label => label.Text == shown);
    }

    [Fact]
    public void EveryLineOfTheStoryFitsItsBoxInBothLanguages()
    {
        Enter();
        // Collects the opening and closing lines of all quests in the configuration, so newly
        // written lines are covered without changing this test.
        var lines = GameQuestsSingleton.Instance.QuestsManager.Config.Puzzles.SelectMany(puzzle => puzzle.Quests)
            .SelectMany(quest => quest.StartDialog.Dialog.Concat(quest.FinishDialog.Dialog)).ToArray();
        foreach (string language in WindowGallery.Languages)
        {
            Language = language;
            foreach (var line in lines)
            {
                var box = new DialogBox(new Node(), DialogSide.Left, line.Character, Terms.Text(line.Message));
                // A label shrinks its text to fit, and a scale of 0.9 or less counts as too long.
                // The text is passed along so that a failure names the line.
                Assert.All(box.Node.GetInChildren<Label>(), label => Assert.True(label.Layout.Scale > 0.9f, label.Text));
            }
        }
    }
}
