using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;
using SparkVale.TownMap;

namespace SparkVale.Quests;

/// <summary>What the current quest gives. The camera flies to its place meanwhile, and taking it draws the window in there.</summary>
public sealed class QuestRewardWindow(Town town, GameQuestsManager story, QuestObjectsController questObjects) : GameWindow
{
    public const string WindowName = "QuestRewardWindow";

    const float PieceAside = 150, CountBelow = 96, SqueezeTime = 0.8f;

    static readonly SKRect icon = SKRect.Create(550, 228, 180, 170);

    PuzzleQuest quest = null!;

    /// <summary>Null for a quest without a jigsaw piece.</summary>
    Node? piece;

    /// <summary>Null until the camera has arrived, and once the reward is taken.</summary>
    public UISimpleButton? RewardButton { get; private set; }

    public void OnGetRewardClick()
    {
        if (RewardButton == null) return;
        RewardButton.Node.Destroy();
        RewardButton = null;
        Page.Find("title")!.IsActive = false;
        Scene.Routines.Start(this, Take());
    }

    protected override void OnOpening()
    {
        if (story.CurrentQuest is not { } current)
        {
            Log.Error("LOGIC FATAL ERROR!");
            Hide();
            return;
        }
        (quest, RewardButton) = (current, null);
        Page.Clear();
        Frame(width: 500, height: 440, "ui_quest_reward", closes: false);
        Page.Put("ui/glow", icon.MidX, icon.MidY, size: 1.3f);
        bool hasIcon = Page.RewardIcon(icon, quest, town.Map.Content) != null;
        piece = quest.RewardPuzzlePiece
            ? Page.Put("icon/jigsaw", icon.MidX + (hasIcon ? PieceAside : 0), icon.MidY, size: hasIcon ? 1.1f : 2).Node : null;
        if (quest.Reward is { Type: PuzzleQuestRewardDescription.RewardType.Decoration, BuildingInfo.Count: not 1 and var count })
            Page.Ink(Words.Plain(RewardParams.Times(count)), icon.MidX, icon.MidY + CountBelow, size: 30, icon.Width).Weight = Weight.Black;
        Scene.Routines.Start(this, Fly());
    }

    IEnumerable<Wait> Fly()
    {
        var target = town.ViewOf(quest.Reward, quest.CameraPosition, quest.IsCameraFollowingBuilding);
        yield return Wait.For(town.Camera.ZoomTo(quest.Reward.PinchZoom, target, quest.Time));
        RewardButton = Page.Key(Middle, KeyLine, width: 240, "ui_take", OnGetRewardClick);
        Motions.Play("StartButton.ShowSlow", [RewardButton.Node]);
    }

    /// <summary>The reward's scene draws the window in and closes it. One that has no place in town leaves that to this script.</summary>
    IEnumerable<Wait> Take()
    {
        Hold(TouchLocker.Lock(WindowName, fade: 0));
        quest.Time = 0; // the camera is there already
        questObjects.TakeReward(quest, piece?.WorldPosition);
        yield return Wait.RealSeconds(SqueezeTime);
        Hide();
    }
}
