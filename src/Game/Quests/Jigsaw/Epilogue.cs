using SparkVale.Engine;
using SparkVale.Game.Player;
using static SparkVale.TownMap.MapPanZoom;

namespace SparkVale.Quests;

/// <summary>After the last puzzle the town thanks the player and says what is left to do. It is due until it was heard out.</summary>
public sealed class Epilogue(GameQuestsManager story) : Component
{
    const string Heard = "epilogue_heard";

    static readonly MapPanZoomDescription percivalsHouse = new() { PositionX = 38, PositionY = 21, Zoom = 4, Duration = 1.5f };

    Routine? running;

    bool IsDue => story.IsMainGameComplete && story.Config.Puzzles.Exists(puzzle => story.IsPuzzleComplete(puzzle.ID))
        && !State.Player.GetFlagValues(Heard) && !State.Player.Finisher.IsFinisherStarted;

    public void PlayIfDue()
    {
        if (IsDue && running is not { IsRunning: true }) running = Scene.Routines.Start(this, Play());
    }

    static IEnumerable<Wait> Play()
    {
        yield return Wait.Until(static () => TouchLocker.IsOpen && !DialogsManager.IsAnyWindowActive());
        List<DialogMessage> lines =
        [
            new(CitizenName.GirlAssistant, "epilogue_morning"), new(CitizenName.Councillor, "epilogue_thanks"),
            new(CitizenName.GirlAssistant, "epilogue_rounds"), new(CitizenName.GirlAssistant, "epilogue_town", zoom: percivalsHouse),
            new(CitizenName.Councillor, "epilogue_stay"),
        ];
        CutSceneManager.Instance.ClearSkipValue(DialogType.Finisher);
        // Its skip key would be where the last page's key was, under a second click.
        yield return Wait.Run(SideStory.PlayDialog(DialogType.Finisher, new() { Dialog = lines }, NoteHeard, showSkip: false));

        static void NoteHeard() => State.Player.SetFlagValue(true, Heard);
    }
}
