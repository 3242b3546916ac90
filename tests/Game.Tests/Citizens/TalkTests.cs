/*
 * Checks what citizens say when they are clicked: which story and phrase is chosen, and how the
 * bubble opens, closes, grows and stays readable. Most tests begin with Meet, which gives a town
 * at feast with Bertram on a known cell; a click then leads through his Talk to PopupTalkInstance,
 * whose Phrase and Box are examined. Phrases is shared by all speakers, and some tests trim or
 * extend its Config in place, so they must do that after the town has started and before the click
 * that depends on it. The goddess speaks through Phrases.Goddess and not through a citizen.
 */
using System.Numerics;
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.Tutorials;
using StoryType = SparkVale.Citizens.CharacterPhrasesPuzzleQuestCharacterStoryType;

namespace SparkVale.Game.Tests.Citizens;

public sealed class TalkTests : PeopledTown
{
    static CharacterPhrasesManager Phrases => CharacterPhrasesManager.Instance;
    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;

    /// <summary>
    /// Stops everybody before placing Bertram, so that nobody strolls under a click meant for him
    /// and he stays on his cell.
    /// </summary>
    ScenarioCitizen Meet()
    {
        StartFeast();
        foreach (var other in People.GetAllCitizens()) other.MoveLogic.ForceStop();
        return Place(Bertram, new(124, 60));
    }

    /// <summary>
    /// The node's origin is at the feet and y grows downward, so the click lands 80 above them, on
    /// the body. The pause gives the bubble time to open.
    /// </summary>
    void ClickOn(ScenarioCitizen who)
    {
        Click(who.Node.ToWorld(new(0, -80)));
        Pass(0.2);
    }

    [Fact]
    public void Clicks_step_through_a_story_of_this_quest_and_then_they_walk_on()
    {
        var talk = Meet().Talk;
        var own = Phrases.Config.PhrasesByClickPuzzles.SelectMany(puzzle => puzzle.Quests).First(quest => quest.Id == Story.CurrentQuest!.ID)
            .Characters.Find(character => character.Name == CitizenName.Councillor)!;
        // With one story left the choice is no longer open. It has two phrases, so the third click
        // has to begin it again.
        own.Stories.RemoveAll(story => story.Title != "Citizen/13_g1_1");
        foreach (string term in (string[])["Citizen/13_g1_1", "Citizen/13_g1_2", "Citizen/13_g1_1"])
        {
            ClickOn(Bertram);
            Assert.Equal((Terms.Text(term), StateType.Talk), (talk.PopupTalkInstance!.Phrase, Bertram.MoveLogic.State));
        }
        // Counted from the end of the pause in ClickOn, so the phrase was up slightly longer than
        // this range says. Multiplying by timeScale turns the wait into game time.
        Assert.InRange(WaitUntil(() => !talk.IsTalking) * Main.timeScale, 4.3, 4.67);
        // Talking ends first; the bubble and the Talk state may take a little longer to go.
        WaitUntil(() => talk.PopupTalkInstance == null && Bertram.MoveLogic.State != StateType.Talk, patience: 3);
    }

    [Fact]
    public void Nobody_says_the_same_again_before_they_have_said_all_the_rest()
    {
        Meet();
        int count = Phrases.Config.PhrasesByClickPuzzles.SelectMany(puzzle => puzzle.Quests).First(quest => quest.Id == Story.CurrentQuest!.ID)
            .Characters.Find(character => character.Name == CitizenName.Councillor)!.Stories.Count;
        // With a single story each title would equal the one before, and the last check could not
        // hold.
        Assert.True(count > 1);
        string[] told = [.. Enumerable.Range(0, 4 * count).Select(_ => Phrases.GetNewStory(CitizenName.Councillor)!.Title)];
        // Each round of count titles must hold every story once. That alone would let A B C, C A B
        // pass, so the next check compares neighbours across the seam between rounds too.
        Assert.All(told.Chunk(count), round => Assert.Equal(count, round.Distinct().Count()));
        Assert.All(told.Zip(told[1..]), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void Others_fall_silent_even_for_one_who_has_nothing_to_say()
    {
        var talk = Meet().Talk;
        ClickOn(Bertram);
        var other = People.GetAllCitizens().Find(citizen => citizen != Bertram)!;
        // Removed from every quest and not just the current one, so no other entry can supply a
        // story.
        foreach (var quest in Phrases.Config.PhrasesByClickPuzzles.SelectMany(puzzle => puzzle.Quests))
            quest.Characters.RemoveAll(character => character.Name == other.CharName);
        // Ten steps away from Bertram, so the click cannot land on him.
        ClickOn(Place(other, new(124, 70)));
        Assert.Equal((false, null), (talk.IsTalking, other.Talk.PopupTalkInstance));
    }

    [Theory]
    [InlineData("bubble")]
    [InlineData("button")]
    [InlineData("ground")]
    [InlineData("house")]
    [InlineData("another speaker")]
    public void The_bubble_is_closed_by(string what)
    {
        var talk = Meet().Talk;
        ClickOn(Bertram);
        Assert.True(talk.IsTalking);
        // Each case closes the bubble by another route: a click on itself, on the HUD, on open
        // ground or on a building, or someone else starting to speak.
        if (what == "bubble") Click(talk.PopupTalkInstance!.Node!);
        else if (what == "button") Click(Game.Hud.StoreKey);
        else if (what == "ground") Click(Game.Town.Land.ToWorld(TownMap.Ground.OfCell(27, 64)));
        else if (what == "house") ClickObject(Find("b_fountain"));
        else Phrases.Goddess.ShowPhrase("Hush.");
        // Talking must be over at once, while the bubble itself has up to 0.5 to disappear.
        Assert.False(talk.IsTalking);
        WaitUntil(() => talk.PopupTalkInstance == null, patience: 0.5);
    }

    /// <summary>
    /// At the same height 100 to the side is still a hit and 150 is not, so the edge of the
    /// clickable area lies between them.
    /// </summary>
    [Theory]
    [InlineData(100, -60, true)] // beside them, on the road
    [InlineData(0, 60, true)]
    [InlineData(150, -60, false)]
    public void A_click_that_just_misses_them_is_theirs_and_not_the_roads(float x, float y, bool isTheirs)
    {
        var talk = Meet().Talk;
        Click(Bertram.Node.ToWorld(new(x, y)));
        Pass(0.2);
        Assert.Equal(isTheirs, talk.IsTalking);
        // Read as "if the click was theirs, nothing on the map was selected"; a miss may select
        // whatever it hits.
        Assert.True(!isTheirs || Map.Objects.SelectedObject == null);
    }

    [Fact]
    public void Nobody_answers_at_work_or_while_talks_are_held()
    {
        var talk = Meet().Talk;
        // The hold covers the click only. It is released before the cursor is checked, so the
        // pointer resting on Bertram counts as clickable again.
        using (TownHolds.Talks.Take("test")) ClickOn(Bertram);
        Assert.True(Scene.Input.IsOverClickable);
        Bertram.Model.State = MoveState.Work;
        ClickOn(Bertram);
        Assert.Equal((null, false), (talk.PopupTalkInstance, Scene.Input.IsOverClickable)); // nor does the cursor promise it
    }

    [Fact]
    public void Who_is_at_work_takes_no_click_from_the_one_beside_them()
    {
        Meet();
        var other = Place(People.GetAllCitizens().Find(citizen => citizen != Bertram)!, new(124, 60));
        // Both stand on the same cell, and the roles are swapped for the second round, so the
        // order in which the two are drawn or listed cannot decide who answers.
        foreach (var (silent, speaker) in ((ScenarioCitizen, ScenarioCitizen)[])[(other, Bertram), (Bertram, other)])
        {
            (silent.Model.State, speaker.Model.State) = (MoveState.Work, MoveState.Travel);
            ClickOn(silent);
            Assert.Equal((false, true), (silent.Talk.IsTalking, speaker.Talk.IsTalking));
            // Long enough for the speech to end. The speaker may have walked off by then and is
            // put back, because the next round needs both on one cell.
            Pass(10);
            Place(speaker, new(124, 60));
        }
    }

    [Fact]
    public void The_goddess_answers_a_click_and_a_given_phrase_is_said_after_a_flight()
    {
        Meet();
        ClickObject(Find("goddess"));
        Assert.True(Phrases.Goddess.IsTalking);

        // An unknown term is shown as it stands, which makes the phrase easy to recognise. Touches
        // are locked during the camera's flight and free again once Bertram speaks.
        Phrases.ShowHelpDesireSolutionPhrase(CitizenName.Councillor, "no such term");
        Assert.True(TouchLocker.Locked);
        WaitUntil(() => Bertram.Talk.IsTalking);
        Assert.Equal(("no such term", false, false), (Bertram.Talk.PopupTalkInstance!.Phrase, Phrases.Goddess.IsTalking, TouchLocker.Locked));
        Assert.InRange(Vector2.Distance(Game.Town.Camera.GetPosition(), Bertram.Model.WorldPosition), 0, 1);

        // For the fisher no flight begins, so touches must not be left locked.
        Phrases.ShowHelpDesireSolutionPhrase(CitizenName.Fisher, "ui_ok");
        Assert.False(TouchLocker.Locked);
        Phrases.ShowHelpDesireSolutionPhrase(CitizenName.Goddess, "ui_ok");
        WaitUntil(() => Phrases.Goddess.IsTalking && !Bertram.Talk.IsTalking && !TouchLocker.Locked);
    }

    [Fact]
    public void A_longer_phrase_makes_the_bubble_grow_upward_from_the_speaker_s_head()
    {
        Meet();
        Place(Bertram, new(100, 84));
        Game.Town.Camera.Look(3, Bertram.Model.WorldPosition);
        Bertram.Talk.ShowPhrase("Hm.");
        Pass(1);
        var before = Bertram.Talk.PopupTalkInstance!.Box;
        Bertram.Talk.ShowPhrase("One lantern is out. I have counted them twice, and then once more from the other end of the street.");
        // Checked on each frame of the growth and not just at its end: a bubble that grew about
        // its middle would move its bottom edge on the way.
        for (int frame = 0; frame < 20; frame++)
        {
            Advance();
            Assert.Equal(before.Bottom, Bertram.Talk.PopupTalkInstance.Box.Bottom, 1f);
        }
        Assert.True(Bertram.Talk.PopupTalkInstance.Box.Height > before.Height + 20);
    }

    /// <summary>The bubble must be read, and so must not hang over the window's edge or under the HUD.</summary>
    [Theory]
    [InlineData(640, 400)]
    [InlineData(12, 400)]
    [InlineData(1270, 350)]
    [InlineData(400, 110)] // under the counters
    [InlineData(1180, 130)]
    [InlineData(20, 200)]
    [InlineData(110, 690)] // beside the keys
    [InlineData(1010, 710)]
    public void The_bubble_of_who_was_clicked_can_be_read_whole(float x, float y)
    {
        Meet();
        Place(Bertram, new(100, 84));
        // Looks past Bertram by the distance between the window's middle and the wanted point. For
        // (640, 400) the camera aims 40 above him, so he appears 40 below the middle. The check on
        // his feet proves that the sum came out.
        Game.Town.Camera.Look(3, Bertram.Model.WorldPosition + (Game.Town.Camera.ToWorld(new(640, 360)) - Game.Town.Camera.ToWorld(new(x, y))));
        Advance();
        var feet = Bertram.Node.WorldPosition;
        Assert.True(Vector2.Distance(feet, new(x, y)) < 5, $"{feet}");
        // Called directly, because in some cases a part of the HUD could lie where a real click
        // would go.
        Bertram.Talk.OnClick();
        Pass(0.5);
        var box = Bertram.Talk.PopupTalkInstance!.Box;
        Assert.True(Scene.View.Contains(box), $"{box}");
        foreach (var element in Game.Hud.Elements) Assert.False(element.IsInSight && element.Box.IntersectsWith(box), $"{element.Place} over {box}");
        // Applies only while the follow button is following; then the middle of its key must not
        // lie under the bubble.
        Assert.False(Game.Hud.FollowButton is { IsFollowing: true, Key.Node.WorldPosition: var key } && box.Contains(key.ToPoint()));
        // The bubble may be pushed sideways to stay in view, but no more than 40 past the speaker,
        // or it would seem to be someone else's.
        Assert.InRange(feet.X, box.Left - 40, box.Right + 40);
    }

    [Fact]
    public void The_bubble_of_a_tutorial_leaves_what_a_citizen_says_in_sight()
    {
        // Must be set before Meet, which starts the town.
        HasTutorials = true;
        Meet();
        new PlayerBot(this).PlayUntil(() => IsTownAtRest);
        var (camera, lesson) = (Game.Town.Camera, TutorialOverlay.Instance.Message);
        lesson.Show(CitizenName.Miller, () => "Look!");
        Pass(1);
        // Time has passed since Meet, so he may be walking again and has to be stopped before he
        // is placed.
        Bertram.MoveLogic.ForceStop();
        Place(Bertram, new(100, 84));
        // 100 below the lesson's label: a bubble rising from Bertram's head would run into the
        // lesson unless the lesson gives way.
        var below = lesson.Label!.Node.WorldPosition + new Vector2(0, 100);
        camera.Look(3, Bertram.Model.WorldPosition + (camera.ToWorld(new(640, 360)) - camera.ToWorld(below)));
        Advance();
        Bertram.Talk.ShowPhrase("I am down here, behind the bubble.");
        Pass(1);
        Assert.False(lesson.Covers(Bertram.Talk.PopupTalkInstance!.Box));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ru")]
    public void Every_phrase_fits_its_bubble_at_full_size(string language)
    {
        // Set before the town starts, so that the terms are looked up in this language.
        Language = language;
        // An empty phrase opens a bubble that is then reused for each term, which saves a click
        // per phrase.
        Meet().Talk.ShowPhrase("");
        Advance();
        var bubble = Bertram.Talk.PopupTalkInstance!;
        var stories = Phrases.Config.PhrasesByClickPuzzles.SelectMany(puzzle => puzzle.Quests).SelectMany(quest => quest.Characters)
            .SelectMany(who => who.Stories);
        Assert.All(stories.SelectMany(story => story.Phrases).Select(phrase => phrase.LocalizationId).Distinct(), term =>
        {
            bubble.Phrase = Terms.Text(term);
            // A scale of 1 means that the label did not have to shrink its text to fit.
            Assert.Equal(1, bubble.Node!.GetInChildren<Label>().Single().Layout.Scale);
        });
    }

    [Fact]
    public void The_configuration_is_written_as_it_is_read_and_answers_what_is_missing()
    {
        Start();
        // Written out, parsed and written again: a field that is lost on either way would make the
        // two texts differ.
        var config = BaseGameConfig.ParseJsonData(Phrases.Config.GetJsonData(), data => new CharacterPhrasesConfig(data));
        Assert.Equal(Phrases.Config.GetJsonData(), config.GetJsonData());
        Assert.Equal("Citizen/13_g1_2", config.GetPhrase("loc00", "loc00q01", CitizenName.Councillor, "Citizen/13_g1_1", 1));
        // The story has two phrases, so index 2 is past its end and gives the fallback text; a
        // story that is not found gives null.
        Assert.Equal("oops!", config.GetPhrase("loc00", "loc00q01", CitizenName.Councillor, "Citizen/13_g1_1", 2));
        Assert.Null(config.GetStory("loc00", "loc00q09", CitizenName.Councillor, "Citizen/13_g1_1"));
        Assert.True(new CharacterPhrasesConfig((Table)Json.Parse("""{"data": {"phrasesByClick": [{"id": "loc00"}]}}""")!).ArePhrasesByClickEmpty);
    }

    /// <summary>
    /// 29 and 30 days lie on either side of a border, and 60 is the first day of the last group.
    /// </summary>
    [Theory]
    [InlineData(1, StoryType.WelcomeStandard)]
    [InlineData(5, StoryType.WelcomeFrom2To5Days)]
    [InlineData(29, StoryType.WelcomeFrom6DaysToMonth)]
    [InlineData(30, StoryType.WelcomeFromMonthTo2Months)]
    [InlineData(60, StoryType.WelcomeFrom2Months)]
    public void A_welcome_is_chosen_by_the_days_away_and_by_weight(int days, StoryType expected)
    {
        Meet();
        var (puzzle, quest) = (Story.CurrentPuzzle!, Story.CurrentQuest!);
        var listed = Phrases.Config.AddNewPhrasesByConditionPuzzle();
        var said = listed.AddNewQuest();
        (listed.Id, said.Id) = (puzzle.ID, quest.ID);
        // Weight 0 rules out the others. The quest's InitCharacter gets the same 3 as the
        // warehouse keeper, and still the draw must settle on the keeper.
        foreach (var other in said.Characters) other.Weight = other.Name == CitizenName.WarehouseKeeper || other.Name == quest.InitCharacter ? 3 : 0;
        var greta = Phrases.ChooseCharacter(puzzle, quest)!;
        Assert.Equal(CitizenName.WarehouseKeeper, greta.Name);

        // One story of each type is on offer and only the expected one has weight, so the days and
        // the weight must agree on it.
        foreach (var type in Enum.GetValues<StoryType>())
            greta.Stories.Add(new() { StoryType = type, Weight = type == expected ? 1 : 0 });
        // The phrase of weight 0 has no text to show; the second keeps its default weight and must
        // be the one drawn.
        foreach (var told in greta.Stories) told.Phrases = [new() { Weight = 0 }, new() { LocalizationId = "ui_ok" }];
        var story = Phrases.ChooseCharacterStory(puzzle, greta, days)!;
        Assert.Equal(expected, story.StoryType);
        var speaker = Place(People.GetCitizen(greta.Name)!, new(124, 64)).Talk;
        Phrases.ShowPhrase(greta.Name, story.StoryType, Phrases.ChooseCharacterStoryPhrase(story)!, quest);
        WaitUntil(() => speaker.PopupTalkInstance?.Phrase == Terms.Text("ui_ok"), patience: 2);
    }
}
