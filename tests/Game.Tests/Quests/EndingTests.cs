/*
 * Plays the end of the story from a profile at quest loc07q05 and checks what outlasts a cut or a
 * restart. A PlayerBot plays until a condition holds; then the test clicks, waits or cuts the game
 * off, and asserts. The helper properties ask the singletons anew at every use, so they can be
 * read again after a cut.
 */
using System.Numerics;
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Quests;

/// <summary>From the last jigsaw to the night rounds.</summary>
public sealed class EndingTests : PlayedGame
{
    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;
    static bool IsReading => DialogsManager.IsWindowActive(ComicsWindowUGUI.WindowName);
    /// <summary>
    /// The pattern is false while the instance or its view is null, so it can be polled before a
    /// scene exists.
    /// </summary>
    static bool IsThanked => CutSceneManager.Instance is { View.Boxes.Count: > 0, CurrentDialogType: DialogType.Finisher };

    [Fact]
    public void The_last_page_goes_on_at_a_click_and_the_thanks_come_until_they_were_heard()
    {
        Start(Profiles.AtQuest("loc07q05"));
        new PlayerBot(this).PlayUntil(() => IsReading);
        ClickNamed("anywhere");
        // The page has to outlast this wait after one click; the second click below is what leads
        // on to the thanks.
        Pass(2);
        Assert.True(IsReading, "A double click skipped the page");
        ClickNamed("anywhere");
        WaitUntil(() => IsThanked);

        // The thanks are interrupted twice, by a cut and by a restart, and must come again because
        // they were not played to their end.
        CutOff();
        WaitUntil(() => IsThanked);
        Restart();
        WaitUntil(() => IsThanked);
        new PlayerBot(this) { IsQuick = false }.PlayUntil(() => !CutSceneManager.Instance.IsDialogPlaying && IsTownAtRest);

        CutOff();
        Pass(3);
        Assert.False(CutSceneManager.Instance.IsDialogPlaying);
        Assert.All(SpecialCitizensController.Instance.GetAllCitizens(),
            who => Assert.NotNull(CharacterPhrasesManager.Instance.GetNewStory(who.CharName))); // a click is still answered
        Press("ui_finisher_title");
    }

    [Theory]
    [InlineData("without a life")]
    [InlineData("looking elsewhere")]
    [InlineData("selected")]
    public void After_the_last_level_the_big_button_goes_on_with_the_story(string how)
    {
        Start(Profiles.AtQuest("loc07q05"));
        var bot = new PlayerBot(this);
        bot.PlayUntil(() => Story.IsLevelsComplete() && IsTownAtRest);
        var popup = GameQuestsSingleton.Instance.QuestObjects.GetCurrentQuestObject()!.PopupQuestTouchInstance;
        if (how == "without a life") State.Player.EnergyState.ChangeEnergy(0, forceDropTimer: true);
        // Moves the view 12 units aside, so the check of the stars below holds only if the button
        // brings the camera back.
        if (how == "looking elsewhere") Game.Town.Camera.Look(3, Game.Town.Camera.GetPosition() + new Vector2(12, 0));
        if (how == "selected") ((MapObject)popup.Post!.Bearer).Select.Select();
        Pass(1);
        Press("ui_finale");
        WaitUntil(() => popup.IsStarFly);
        Assert.True(Scene.View.Contains(popup.Node!.WorldPosition.ToPoint()), "The stars fly out of sight");
        WaitUntil(() => CutSceneManager.Instance is { View.Boxes.Count: > 0 });

        // The same button is tried in a second state: with the jigsaw whole it opens the puzzle
        // window instead of sending stars.
        bot.PlayUntil(() => Story.CurrentState == PuzzleState.NeedDigging && IsTownAtRest);
        Press("ui_finale");
        WaitUntil(() => DialogsManager.IsWindowActive(PuzzleWindowUGUI.WindowName));
    }

    [Fact]
    public void Silas_sleeps_through_the_last_night_even_if_it_is_cut_off_and_all_walk_again_in_the_morning()
    {
        Start(Profiles.AtQuest("loc07q05"));
        Assert.InRange(Game.Town.Night.Depth, 0.1f, 0.9f);
        new PlayerBot(this).PlayUntil(() => CutSceneManager.Instance is { IsDialogPlaying: true } && Game.Town.Night.IsDue);
        Advance();
        Assert.True(Silas().IsShown); // he still has something to say
        new PlayerBot(this).PlayUntil(() => Story.CurrentState == PuzzleState.NeedDigging && IsTownAtRest);
        CutOff();
        // Taken after the cut and compared 20 later, with a phrase spoken in between, so even a
        // citizen who talks must not move.
        var places = Places();
        Pass(5);
        SpecialCitizensController.Instance.GetCitizen(CitizenName.Councillor)!.Talk.ShowPhrase("Thank you!"); // for help that was given
        Pass(15);
        Assert.Equal((1, false), (Game.Town.Night.Depth, Silas().IsShown));
        Assert.Equal(places, Places());

        new PlayerBot(this).PlayUntil(() => IsThanked);
        // Intersect compares positions by value across the whole town, so the wait also lasts
        // while someone stands where another one slept.
        WaitUntil(() => Game.Town.Night.Depth == 0 && Silas().IsShown && !Places().Intersect(places).Any());

        static MinionMoveModel Silas() => SpecialCitizensController.Instance.GetCitizen(CitizenName.Warlock)!.Model;
        static Vector2[] Places() => [.. SpecialCitizensController.Instance.GetAllCitizens().Select(citizen => citizen.Model.WorldPosition)];
    }
}
