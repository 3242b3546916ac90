/*
 * Connects the quest story to the town: installation creates the locations manager, controller and
 * reward stage, then hooks their callbacks into the map, its owner and the flight. Install must
 * run first, because the later methods read the story and controller it stores. When the flight
 * asks for a target, NextThingToDo answers from the story's state; on landing, the camera may
 * follow the quest's object.
 */
using System.Numerics;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Cutscenes;
using SparkVale.Game.Player;

namespace SparkVale.Quests;

/// <summary>Shows the story in town: locations, the quest's popup, and the scenes of its rewards.</summary>
public sealed class QuestObjectsFeature : IFeature
{
    const string FirstPuzzle = "loc00";

    GameQuestsManager story = null!;
    QuestObjectsController objects = null!;

    public void Install(Main game)
    {
        story = Context.Current.Get<GameQuestsManager>();
        var locations = Context.Current.Add(new GameLocationsManager(game.Town));
        locations.Changed += () =>
        {
            if (game.Town.IsAwake && game.Town.Owner.IsTownBroken) SoundController.SwitchSoundEnvirounmentToTown();
        };
        // The locations manager must exist by now, since the controller takes it; GeneralLoad then
        // subscribes the controller to the story.
        objects = game.Town.Node.Add(new QuestObjectsController(story, locations, game.Town));
        Context.Current.Add(objects).GeneralLoad();
        Context.Current.Add(new RewardStage(game.Town));
        game.Town.Map.Buildings.Add(RemoveStatueClouds.Building, statue => new CrystalStatue(statue, game.Town, story));
        // A DesignName of "loc00" looks up quest "loc00q00"; null results if that quest is missing
        // or its icon type is None.
        game.Town.Owner.PutLocationIcon = (location, on, box) =>
            story.Config.GetQuestById($"{location.DesignName}q00") is { CustomIcon.Type: not PuzzleQuestCustomIconDescription.IconType.None } first
                ? on.RewardIcon(box, first, game.Town.Map.Content) : null;
        game.Flight.Target = NextThingToDo;
        game.Flight.Landed += () =>
        {
            if (!State.Current.IsAlien) objects.TryToFollowQuestObject(story.CurrentQuest, objects.GetCurrentQuestObject());
        };
    }

    /// <summary>A profile that names no location has them all open, so a new player's must be told that only the square is.</summary>
    public void ProfileReady(GameState shown)
    {
        if (!shown.IsAlien && story.CurrentPuzzle?.ID == FirstPuzzle) shown.LastOpenLocationId = (byte)LocationNumber.Second;
    }

    /// <summary>
    /// Digging is checked before the quest, and without a tavern it yields null.
    /// </summary>
    Vector2? NextThingToDo()
    {
        if (State.Current.IsAlien || story.IsMainGameComplete) return null;
        if (story.CurrentState == PuzzleState.NeedDigging) return objects.GetPuzzleObject()?.GetCellPosition();
        return objects.GetCurrentQuestObjectPosition(out _);
    }
}
