using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Game.Hud;

/// <summary>The large button that starts the next level, which its ribbon names. After the last level it leads to the night rounds.</summary>
public sealed class QuestButtonUGUI(GameQuestsManager story)
{
    /// <summary>Set by the night rounds.</summary>
    public Action? StartFinisher { get; set; }

    bool IsComplete => State.Player.Level > story.Config.Levels.Count || State.Player.Finisher.IsFinisherStarted;

    public void PlayQuests()
    {
        Tutorial.Trigger(Tutorial.Signal.QuestMatchGame);
        if (State.Player.EnergyState.IsEnergyOver()) LifesUI.Open(bought: PlayQuests);
        else if (story.IsLevelsComplete() || State.Player.Finisher.IsFinisherStarted) StartFinisher?.Invoke();
        else story.StartFirstPossibleMatch3Level();
    }

    internal void Build(Node node)
    {
        var text = NumberText.Of(() => IsComplete ? 0 : State.Player.Level,
            level => level == 0 ? Terms.Text("ui_finisher_title") : Terms.Text("level_x", level));
        var key = node.PlayKey(0, -18, new(text), PlayQuests);
        key.Node.Add(new PrizeTarget(RewardBase.Target.Quests));
        node.Add(new Watch(() => key.AttachedButton.IsEnabled = !TownHolds.Quests.IsHeld));
    }
}
