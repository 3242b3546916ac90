using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Game.Hud;

/// <summary>The large button that starts the next level, which its ribbon names. Later it leads to the finale and the night rounds.</summary>
public sealed class QuestButtonUGUI(GameQuestsManager story)
{
    /// <summary>What the ribbon names in place of a level's number.</summary>
    const int NightRounds = 0, Finale = -1;

    Node? place;

    /// <summary>Set by the night rounds.</summary>
    public Action? StartFinisher { get; set; }

    /// <summary>The story shows a quest's reward, or is about to speak: a click would lead to no level.</summary>
    bool IsStoryOn => GameQuestsSingleton.Instance.QuestObjects.IsRewarding || story.CurrentQuest is { IsTalkDue: true };

    int Next => State.Player.Finisher.IsFinisherStarted ? NightRounds
        : State.Player.Level <= story.Config.Levels.Count ? State.Player.Level
        : story.IsMainGameComplete ? NightRounds : Finale;

    public void PlayQuests()
    {
        Tutorial.Trigger(Tutorial.Signal.QuestMatchGame);
        if (Next != Finale && State.Player.EnergyState.IsEnergyOver()) LifesUI.Open(bought: PlayQuests); // the finale has no level
        else if (story.IsLevelsComplete() || State.Player.Finisher.IsFinisherStarted) StartFinisher?.Invoke();
        else story.StartFirstPossibleMatch3Level();
    }

    /// <summary>It never vanishes from sight: the HUD takes it out first.</summary>
    internal bool IsWanted(UguiHud hud) => !UguiHud.IsVisiting && (!IsStoryOn || place is { IsActive: true } && (hud.IsHudShown || hud.IsHudMoving));

    internal void Build(Node node)
    {
        place = node;
        var text = NumberText.Of(() => Next, next => next switch
        {
            NightRounds => Terms.Text("ui_finisher_title"),
            Finale => Terms.Text("ui_finale"),
            _ => Terms.Text("level_x", next),
        });
        var key = node.PlayKey(0, -18, new(text), PlayQuests);
        key.Node.Add(new PrizeTarget(RewardBase.Target.Quests));
        node.Add(new Watch(() => key.AttachedButton.IsEnabled = !TownHolds.Quests.IsHeld));
    }
}
