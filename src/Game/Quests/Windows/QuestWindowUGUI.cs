/*
 * Builds its page anew from the story's current quest at each opening: the description with the
 * reward, a row of level buttons, and one large key below. While a level is still to be won, that
 * key does what the first such level's button does. Once the quest is done, it hands the reward to
 * the QuestObjectsController and hides the window. The quest, the level items and the jigsaw piece
 * are kept in fields for the later clicks.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Social;
using SparkVale.MatchGame;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Quests;

/// <summary>The current quest: who asks for what, the reward, and a button for each level. When all are won, the reward can be taken here.</summary>
public sealed class QuestWindowUGUI(Town town, GameQuestsManager story, QuestObjectsController questObjects) : GameWindow
{
    public const string WindowName = "QuestWindow";

    const float InfoLine = 200, PieceX = 880, LevelLine = 462, LevelsApart = 120, NextLevelSize = 1.15f, ButtonLine = 570, PathHeight = 12;

    static readonly SKRect frame = new(254, 84, 1026, 650), portrait = SKRect.Create(302, 162, 176, 196);
    static readonly SKRect dish = SKRect.Create(502, 246, 476, 112), icon = SKRect.Create(680, 252, 116, 100);

    QuestLevelItem[] levels = [];
    PuzzleQuest? quest;

    /// <summary>Null for a quest without a jigsaw piece.</summary>
    Node? piece;

    /// <summary>Null unless all levels of the quest are won.</summary>
    public UISimpleButton? FinishQuestButton { get; private set; }

    /// <summary>
    /// Null for an index outside the row, which is empty when there is no current quest.
    /// </summary>
    public QuestLevelItem? GetQuestLevelItem(int index) => levels.ElementAtOrDefault(index);

    protected override void OnOpening()
    {
        Page.Clear();
        quest = story.CurrentQuest;
        levels = [];
        FinishQuestButton = null;
        Frame(frame, quest?.TitleID ?? "");
        if (quest != null)
        {
            Describe(quest);
            InitLevels(quest);
            // Needs the items that InitLevels has just made, and relies on a quest that is not
            // done having at least one level still to win.
            if (quest.IsDone) FinishQuestButton = Page.Key(Middle, ButtonLine, width: 240, "ui_quest_finish", FinishButtonAction);
            else Page.Key(Middle, ButtonLine, width: 240, "ui_play", Array.Find(levels, item => !item.LevelModel.IsDone)!.OnClick);
        }
        Tutorial.Trigger(Tutorial.Signal.QuestsOpened);
    }

    protected override void OnCloseClicked()
    {
        if (quest != null) Analytics.SendCityAnalytic(CityEventCategory.Button, new() { ["Quest"] = new Table { [quest.ID] = "close" } });
        Hide();
    }

    protected override void OnClosed() => Tutorial.Trigger(Tutorial.Signal.QuestsClosed);

    void Describe(PuzzleQuest quest)
    {
        Page.Portrait(portrait, quest.InitCharacter);
        Page.Ink(quest.InfoID, dish.Left, InfoLine, size: 23, dish.Width, SKTextAlign.Left, lines: 2);
        Page.Fill("ui/dish", dish);
        Page.Ink("ui_quest_reward", dish.Left + 26, dish.MidY, size: 21, room: 130, SKTextAlign.Left, Kit.Heading);
        bool hasIcon = Page.RewardIcon(icon, quest, town.Map.Content) != null;
        // Beside a reward icon the piece stands at 880; without one it takes the icon's own place,
        // 680 + 116 / 2 = 738.
        piece = quest.RewardPuzzlePiece ? Page.Put("icon/jigsaw", hasIcon ? PieceX : icon.MidX, dish.MidY, size: 1.1f).Node : null;
    }

    /// <summary>In a row along a path, closer together when they are many. The next one to play is larger.</summary>
    void InitLevels(PuzzleQuest quest)
    {
        int count = quest.Levels.Count;
        // Three levels at the full distance of 120 start at Middle - 120 and end at Middle + 120.
        // The divisor is at least 1, for a quest without levels.
        float apart = Math.Min(LevelsApart, Room / Math.Max(1, count)), first = Middle - apart * (count - 1) / 2;
        if (count > 1) Page.Fill("ui/scroll-across", first, LevelLine - PathHeight / 2, apart * (count - 1), PathHeight);
        levels = [.. quest.Levels.Select((_, i) => Page.Add(new Node("level", first + i * apart, LevelLine)).Add(new QuestLevelItem()))];
        foreach (var (item, level) in levels.Zip(quest.Levels)) item.Init(level, QuestType.PlayLine);
        // Only the round face grows, since the pictogram hangs on a node beside it. Nothing is
        // enlarged when all levels are won.
        Array.Find(levels, item => !item.LevelModel.IsDone)?.EnableLevel.Scale = new(NextLevelSize);
    }

    void FinishButtonAction()
    {
        questObjects.TakeReward(quest!, piece?.WorldPosition, dropsScroll: false);
        Hide();
    }
}
