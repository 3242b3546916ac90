using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.Tutorials.Scripts;

namespace SparkVale.Tutorials;

/// <summary>The scripts that lead a new player. It comes after the story and the HUD, on which they act.</summary>
public sealed class TutorialsFeature : IFeature
{
    public void Install(Main game)
    {
        var overlay = Context.Current.Add(new TutorialOverlay(game.Scene.Get(Layer.Tutorial)));
        Context.Current.Add<ITutorialScripts>(Context.Current.Add(new TutorialRunner(game, overlay)));
        game.Flight.IsIntro = static () => Tutorial.Instance.InTown is Tutorial.Type.MapIntro or Tutorial.Type.MapFlashback;
        game.Synchronizer.TownLeft += () =>
        {
            if (game.Synchronizer.IsSynchronizing) Tutorial.RestartTutorial();
        };
    }

    /// <summary>Without the story that it needs the onboarding waits for a later start, and keeps nothing from the player meanwhile.</summary>
    public void ProfileReady(GameState shown)
    {
        if (shown.IsAlien) return;
        if (TutorialOnTownLoadLauncher.HasStory) Tutorial.Init();
        else Tutorial.Suspend();

        // Closed during the flashback: the pictures of all quarters are read before the clouds part.
        if (Tutorial.IsTutorialPlayed(Tutorial.Type.MapIntro) && !Tutorial.IsTutorialPlayed(Tutorial.Type.MapFlashback) && MapFlashback.CanLookBack)
            GameLocationsManager.Reset();
    }
}
