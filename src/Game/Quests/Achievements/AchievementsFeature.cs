/*
 * Wires the achievements into the game: Install creates the manager, feeds it the map's events and
 * registers its window, and ProfileReady loads its configuration.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Player;

namespace SparkVale.Quests;

public sealed class AchievementsFeature : IFeature
{
    GameAchievementManager achievements = null!;

    public void Install(Main game)
    {
        var map = game.Town.Map;
        // A visited town yields 0, so its buildings are not credited to the player.
        achievements = Context.Current.Add(new GameAchievementManager(id => map.Owner.IsVisited ? 0 : map.Objects.GetBuildingCount(id)));
        map.Happened += achievements.On;
        map.BuildingProcess.OnBuildingProcessCompleted += achievements.OnBuildingProcessCompleted;
        DialogsManager.Register(AchievementsUI.WindowName, () => new AchievementsUI(achievements));
    }

    public void ProfileReady(GameState shown) => achievements.Load();
}
