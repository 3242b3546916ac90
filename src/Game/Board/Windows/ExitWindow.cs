using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The pause: leave the level or begin it anew. Once a move was made, either costs the life that it has taken.</summary>
public sealed class ExitWindow : LevelWindow, IFrame
{
    Node replay = null!, leave = null!;
    string loss = "ui_exit_free";
    bool isAnswered;

    /// <summary>Leaving costs no life.</summary>
    bool IsFree => !Game.AtStake.HasFlag(LevelLoss.Life);

    /// <summary>Only the story's levels, and the first of a chain, can be tried again after a move. No stage can after its event.</summary>
    bool HasSecondTry => !Game.IsTooLate && (Game.IsZeroTurn
        || Game.MatchParams is { QuestType: QuestType.PlayLine } or { QuestType: not QuestType.None, LevelIndex: 1 });

    protected override void Build()
    {
        Frame(new(395, 150, 885, 590), "ui_pause_title");
        Page.Key(Middle, 276, 320, "ui_continue", Hide);
        replay = Page.Key(Middle, 386, 260, "ui_exit_replay", Replay, Tone.Amber, isSmall: true).Node;
        leave = Page.Key(Middle, 460, 260, Leaving, Leave, Tone.Rose, isSmall: true).Node;
        Page.Ink(new(() => Terms.Text(loss)), Middle, 532, 20, Room, color: Kit.Heading, lines: 2);
    }

    protected override void OnOpening()
    {
        isAnswered = false;
        OnFrame(0);
    }

    protected override void OnClosing() => isAnswered = true;

    /// <summary>A pause may last until a life has come back.</summary>
    public void OnFrame(float seconds)
    {
        if (isAnswered) return;
        bool isOver = Game.Player.GetGameLife() == 0;
        replay.IsActive = HasSecondTry && (IsFree || !isOver);
        leave.Position = new(Middle, replay.IsActive ? 460 : 423); // no gap where the other key would be
        loss = ChainWarning ?? (IsFree ? "ui_exit_free" : isOver ? "ui_exit_last" : HasSecondTry ? "ui_exit_life" : "ui_m3_give_up_life");
    }

    void Replay()
    {
        Hide();
        if (!IsFree)
        {
            Game.DecrementPlayerEnergy();
            Game.SendLevelResult();
        }
        Dialogs.Restart();
    }

    void Leave()
    {
        Hide();
        if (ChainWarning != null) Dialogs.ShowLeaveWarning();
        else Dialogs.GiveUp();
    }
}
