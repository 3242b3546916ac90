using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;
using SparkVale.Tutorials;

namespace SparkVale.Quests;

/// <summary>The town map: the jigsaw of the current puzzle, how many pieces are missing, and the button that digs when none is.</summary>
public sealed class PuzzleWindowUGUI(Town town, GameQuestsManager story, PuzzleEnd end) : GameWindow, IHelpTitleParams
{
    public const string WindowName = "PuzzleWindow";

    const float DishRim = 8, TextLine = 516, ButtonLine = 580, ButtonWidth = 240, CountX = 366, ChestX = 890, ChestLine = 614, InviteDelay = 3;

    static readonly SKRect frame = new(254, 84, 1026, 650), picture = new(308, 164, 972, 484), chestArea = new(-110, -180, 110, 0);

    Label missing = null!, progress = null!;
    HelpTitle help = null!;
    int done, total;
    Playing? invitation;

    public PuzzleContentController Jigsaw { get; private set; } = null!;
    public UISimpleButton DigButton { get; private set; } = null!;

    /// <summary>Stands in for the dig button while pieces are missing, and says how to get them when it is clicked.</summary>
    public UISimpleButton PlayQuest { get; private set; } = null!;

    /// <summary>The last quest's piece still lies on the map, so it is not shown or counted yet.</summary>
    public bool IsCurrentQuestFinishedAndUnrewarded { get; private set; }

    /// <summary>The current puzzle, or the last one when the story is over.</summary>
    Puzzle? PuzzleToShow => story.CurrentPuzzle ?? story.LastCompletedPuzzle;

    /// <summary>For the text under the jigsaw and the help on its chest: how many pieces are missing.</summary>
    public string[] GetTitleParams() => [$"{total - done}"];

    public void OnDiggingButtonClick()
    {
        Tutorial.Trigger(Tutorial.Signal.PuzzleWindowDigButtonClicked);
        end.Dig();
        Hide();
    }

    protected override void Build()
    {
        Frame(frame, "ui_puzzle_title");
        Page.Fill("ui/dish", SKRect.Inflate(picture, DishRim, DishRim));
        Jigsaw = Page.Add(new Node("jigsaw", picture.Left, picture.Top)).Add(new PuzzleContentController(picture.Size));
        missing = Page.Ink("", Middle, TextLine, size: 20, Room, color: Kit.Heading);
        var progressPart = Page.Add(new Node("progress"));
        progressPart.Put("icon/jigsaw", CountX, ButtonLine, size: 0.8f);
        progress = progressPart.Ink("", CountX + 36, ButtonLine, size: 28, room: 90, SKTextAlign.Left);
        help = Page.Chest(ChestX, ChestLine, size: 0.42f, ChestColor.Green).Node.Add(new HelpTitle("ui_puzzle_help", chestArea));
        PlayQuest = Page.Key(Middle, ButtonLine, ButtonWidth, "ui_puzzle_dig", isSmall: true);
        PlayQuest.AttachedButton.interactable = false;
        PlayQuest.AttachedButton.Clicked += _ => AlertMessage.Show(Terms.Text("alert_puzzle_complete_quests"));
        DigButton = Page.Key(Middle, ButtonLine, ButtonWidth, "ui_puzzle_dig", OnDiggingButtonClick, isSmall: true);
    }

    protected override void OnOpening()
    {
        Tutorial.Trigger(Tutorial.Signal.PuzzleWindowOpened);
        var (puzzle, isOver) = (PuzzleToShow ?? new(), story.IsMainGameComplete);
        var found = puzzle.Quests.FindAll(quest => quest is { Enable: true, RewardPuzzlePiece: true }
            && (isOver || quest.State == QuestState.FinalDialog || story.IsQuestCompleteInCurrentPuzzle(quest.ID)));
        IsCurrentQuestFinishedAndUnrewarded = found.Count > 0 && story.CurrentQuest is null or { State: QuestState.WaitingDialog }
            && town.Prizes.All.Any(prize => prize is PuzzleReward);
        if (IsCurrentQuestFinishedAndUnrewarded) found.RemoveAt(found.Count - 1);
        (done, total) = (found.Count, story.GetMaxQuestPieces(withPuzzle: true));

        bool canDig = story.CurrentState == PuzzleState.NeedDigging;
        Jigsaw.Show(puzzle, found);
        if (canDig) Jigsaw.Mark(puzzle.DigPosition);
        (progress.Text, progress.Node.Parent!.IsActive) = ($"{done}/{total}", !canDig);
        missing.Say(isOver ? "ui_puzzle_over" : canDig ? "ui_puzzle_whole" : "ui_puzzle_missing", GetTitleParams()[0]);
        (DigButton.Node.IsActive, PlayQuest.Node.IsActive) = (canDig, !canDig && !isOver);
        help.Node.TakesTouches = PlayQuest.Node.IsActive;
        help.Node.Get<ChestController>()!.IsOpen = isOver;
        if (canDig) invitation = Motions.Play("Button.Invite", [DigButton.Node], InviteDelay);
        puzzle.Report("enter");
    }

    protected override void OnClosed()
    {
        invitation?.Stop();
        Tutorial.Trigger(Tutorial.Signal.PuzzleWindowClosed);
    }

    protected override void OnDestroyed() => invitation?.Stop();
}
