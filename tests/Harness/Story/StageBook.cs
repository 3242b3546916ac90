using SparkVale.Game.Events;
using SparkVale.Game.Finisher;
using SparkVale.Game.Player;
using SparkVale.MatchGame;

namespace SparkVale.Harness;

/// <summary>
/// The stages of events and night rounds that must be won. One that is left after a move takes its chain back to the start, unless
/// that was begun with the last life; so does quitting in its middle.
/// </summary>
sealed class StageBook
{
    readonly HashSet<(string Chain, string Level)> won = [];
    GameController? level;
    string chain = "", round = "";
    bool isBegun, isLastLife, isLossUncertain;

    static GameFinisherState Rounds => State.Player.Finisher;

    /// <summary>After each frame.</summary>
    public void Watch(GameController? played)
    {
        if (played != level)
        {
            GiveUp();
            level = played;
        }
        if (round != Rounds.CurrentPlayFinisherId) won.RemoveWhere(stage => stage.Chain == round); // it is paid, and will be played anew
        round = Rounds.CurrentPlayFinisherId;

        if (played?.MatchParams is not { QuestType: QuestType.GameEvent or QuestType.Finisher } stage) return;
        chain = stage.QuestType == QuestType.GameEvent ? stage.EventId : round;
        if (!isBegun) isLastLife = State.Player.EnergyState.IsEnergyOver();
        isBegun = !played.IsZeroTurn && !played.IsLevelWin;
        if (played.IsLevelWin) won.Add((chain, stage.LevelPath));
    }

    /// <summary>The stage is left, or the program closed.</summary>
    public void GiveUp()
    {
        if (isBegun && !isLastLife) Lose();
        isBegun = false;
    }

    /// <summary>A new run begins. If the last one was cut off in a stage, nobody knows whether it was given up before.</summary>
    public void Open()
    {
        isLossUncertain |= isBegun;
        (level, isBegun) = (null, false);
    }

    /// <exception cref="InvalidOperationException">A stage is won that was not, or the other way round.</exception>
    public void Audit(List<GameEventModel> events, List<GameFinisherModel> rounds)
    {
        foreach (var model in events)
            Compare(model.EventId, model.EventLevels.Where(stage => State.Player.Events.IsCompleteLevel(model.EventId, stage)));
        foreach (var model in rounds)
            Compare(model.FinisherId, model.FinisherLevels.Where(stage => Rounds.IsCompleteLevel(model.FinisherId, stage)));
        isLossUncertain = false;
    }

    void Compare(string name, IEnumerable<string> levels)
    {
        string found = string.Join(" ", levels.Order()), due = string.Join(" ", Won(name));
        if (isLossUncertain && name == chain && found == "") Lose();
        else if (found != due) throw new InvalidOperationException($"In {name} the stages \"{found}\" are won, and should be \"{due}\"");
    }

    IEnumerable<string> Won(string name) => won.Where(stage => stage.Chain == name).Select(stage => stage.Level).Order();

    void Lose() => won.RemoveWhere(stage => stage.Chain == chain);

    /// <inheritdoc cref="LifeBook.Bookmark"/>
    public Action Bookmark()
    {
        var (page, before) = (won.ToArray(), (round, chain));
        return () =>
        {
            won.Clear();
            won.UnionWith(page);
            (round, chain) = before;
            isBegun = false;
            isLossUncertain = true;
        };
    }
}
