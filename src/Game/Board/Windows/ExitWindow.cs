using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The pause: leave the level or begin it anew. Once a move was made, either costs the life that it has taken.</summary>
public sealed class ExitWindow : LevelWindow
{
    Node replay = null!, leave = null!;
    Label price = null!;

    /// <summary>Nothing is lost by leaving.</summary>
    bool IsFree => Game.IsZeroTurn || Game.Player.IsEnergyInfinity;

    /// <summary>Behind the first level of a chain all its progress is at stake, and there is no second try.</summary>
    bool IsInChain => Game.MatchParams is { QuestType: QuestType.Finisher or QuestType.GameEvent, LevelIndex: not 1 };

    public override WindowAnimationController Build(string name)
    {
        var window = Frames.Window(name, new(395, 150, 885, 590), "ui_pause_title");
        var page = window.Page;
        page.Key(640, 276, 320, "ui_continue", window.Hide);
        replay = page.Key(640, 386, 260, "ui_exit_replay", Replay, Tone.Amber, isSmall: true).Node;
        leave = page.Key(640, 460, 260, "ui_exit_leave", Leave, Tone.Rose, isSmall: true).Node;
        price = page.Ink("ui_exit_free", 640, 532, 20, 410, color: Kit.Heading, lines: 2);
        return window;
    }

    public override void Show()
    {
        bool isOver = Game.Player.GetGameLife() == 0;
        replay.IsActive = Game.IsZeroTurn || !IsInChain && (IsFree || !isOver);
        leave.Position = new(640, replay.IsActive ? 460 : 423); // no gap where the other key would be
        price.Say(IsInChain && !Game.IsZeroTurn ? "ui_m3_event_warning" : IsFree ? "ui_exit_free" : isOver ? "ui_exit_last" : "ui_exit_life");
        base.Show();
    }

    void Replay()
    {
        Fsm.Hide();
        if (!IsFree)
        {
            Game.DecrementPlayerEnergy();
            Game.SendLevelResult();
        }
        Dialogs.Restart();
    }

    void Leave()
    {
        Fsm.Hide();
        if (IsInChain && !Game.IsZeroTurn)
        {
            Dialogs.ShowLeaveWarning();
            return;
        }
        if (!IsFree) Game.DecrementPlayerEnergy();
        Game.OnBackToTownClick();
    }
}
