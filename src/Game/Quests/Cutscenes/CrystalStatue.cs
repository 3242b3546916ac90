using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Cutscenes;

/// <summary>A statue that stands in clouds until a scene clears them, or the story has passed that scene.</summary>
public sealed class CrystalStatue(MapObject thing, Town town, GameQuestsManager story) : TownMap.Buildings.Base(thing)
{
    /// <summary>Seconds in which the last cloud goes.</summary>
    public const float ClearingTime = 2;

    const string HasCloudsKey = "crystal-statue_has_clouds", LaterPuzzle = "s04";
    const float CheckDelay = 5;

    Playing? clouds;

    public static bool HasClouds => State.Current.Get(HasCloudsKey, true);

    public override void OnStart()
    {
        base.OnStart();
        if (!HasClouds || clouds != null) return;
        var foot = town.Things.NodeOf(MapObject);
        clouds = Context.Current.Get<Motions>().Play("CrystalStatue.Clouds", [foot]);
        Tween.Delay(CheckDelay, () =>
        {
            bool isPast = story.CurrentPuzzle is null or { ID: LaterPuzzle };
            if (isPast && MapObject.IsAlive && !town.Owner.IsVisited) RemoveClouds();
        }).Start(foot);
    }

    public void RemoveClouds()
    {
        clouds?.DieOut();
        State.Current.Set(HasCloudsKey, false);
    }
}
