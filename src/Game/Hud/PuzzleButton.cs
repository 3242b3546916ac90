using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;
using SparkVale.Tutorials;

namespace SparkVale.Game.Hud;

/// <summary>Opens the jigsaw, and tells how many of its pieces the player has.</summary>
public sealed class PuzzleButton(GameQuestsManager story, Town town)
{
    (Puzzle?, PuzzleQuest?, QuestState?, bool IsPieceOnMap) counted;

    /// <summary>Its piece has flown into the button. The story counts it only when all other prizes are in too.</summary>
    PuzzleQuest? delivered;
    bool hasPieces;

    /// <summary>Such as "2/4"; empty when the jigsaw is complete.</summary>
    public string Progress { get; private set; } = "";

    /// <summary>Counts the pieces anew. Every step of the story does so by itself.</summary>
    public void UpdateUndoneQuestsCount()
    {
        var (done, all) = (story.GetCompleteQuestPieces(withPuzzle: true), story.GetMaxQuestPieces(withPuzzle: true));
        if (story.CurrentQuest is null or { State: QuestState.WaitingDialog } && IsPieceOnMap()) done--;
        if (story.CurrentQuest == delivered && delivered is { State: QuestState.Rewarding }) done++;
        Progress = done >= all ? "" : $"{Math.Max(0, done)}/{all}";
        hasPieces = story.HasPuzzleReward();
    }

    internal bool IsWanted()
    {
        Follow();
        return hasPieces && UguiHud.IsUnlockedBy(Tutorial.Type.Puzzle);
    }

    bool IsPieceOnMap()
    {
        var prizes = town.Prizes.All;
        for (int i = 0; i < prizes.Count; i++)
            if (prizes[i] is PuzzleReward) return true;
        return false;
    }

    void Follow()
    {
        var now = (story.CurrentPuzzle, story.CurrentQuest, story.CurrentQuest?.State, IsPieceOnMap());
        if (now == counted) return;
        if (counted.IsPieceOnMap && !IsPieceOnMap()) delivered = story.CurrentQuest;
        counted = now;
        UpdateUndoneQuestsCount();
    }

    internal void Build(Node node)
    {
        var key = node.ThingKey(0, 0, "map", DialogsManager.Show<PuzzleWindowUGUI>);
        key.ToolTipText = "ui_puzzle_title";
        key.Node.Add(new PrizeTarget(new("jigsaw")));
        var count = key.Node.Badge(new(() => Progress), 23, -23);
        var mark = key.Node.Put("icon/done-40", 23, -23).Node;
        node.Add(new Watch(() =>
        {
            Follow();
            (count.IsActive, mark.IsActive) = (Progress != "", Progress == "");
        }));
    }
}
