/*
 * Checks the story's windows and the pictures in them: the jigsaw and its pieces, the quest window
 * with its level buttons, the reward window, pictographs and reward icons. Some tests need only
 * the geometry and start no game. The others start from a profile at a given level, open a window
 * through Open or by its name, click in it and wait until the game has followed. Several change
 * the current quest by hand first, to reach a state without playing up to it.
 */
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;
using SparkVale.Tutorials;
using static SparkVale.Quests.JigsawEdge;
using static SparkVale.Quests.PuzzleQuestCustomIconDescription;

namespace SparkVale.Game.Tests.Quests;

public sealed class StoryWindowsTests : PlayedGame
{
    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;

    /// <summary>
    /// A second passes after Show, so that the window has opened before the test looks into it. The
    /// test must have called Start before.
    /// </summary>
    T Open<T>() where T : GameWindow
    {
        Enter();
        DialogsManager.Show<T>();
        Pass(1);
        return DialogsManager.Get<T>();
    }

    [Fact]
    public void EarsFitTheirNeighboursAndColumnZeroIsOnTheRight()
    {
        // A cell is given as row, column, and whether its ear points outwards on the right and at
        // the top. One piece says both for itself; its left and bottom edges follow from the
        // neighbours there.
        var puzzle = new Puzzle { Quests = [new() { Piece = new(0, 0, true, Top: true) }, new() { Piece = new(0, 1, true, Top: false) }] };
        JigsawShape At(int row, int column) => JigsawShape.Of(puzzle, row, column, new(500, 200));

        // On 500 × 200 each cell is 100 wide and high. Column 0 lies at x = 400 and row 0 at y =
        // 100, the bottom right corner. The neighbour in column 1 has an ear on its right, so this
        // piece is hollow on the left.
        Assert.Equal(new(SKRect.Create(400, 100, 100, 100), Top: Bungle, Right: Side, Bottom: Side, Left: Hollow), At(0, 0));
        Assert.Equal(new(SKRect.Create(300, 0, 100, 100), Top: Side, Right: Hollow, Bottom: Bungle, Left: Bungle), At(1, 1)); // it has no quest
        using var outline = At(0, 0).Outline();
        // Measured from the middle of the cell, whose edges are 50 away: (0, -60) is outside the
        // square but in the upper ear, and (-40, 0) is inside it but in the left hollow.
        Assert.True(outline.Contains(0, -60) && !outline.Contains(-40, 0));
    }

    [Fact]
    public void APieceStandsOutAtTheBorderAndWhereItsNeighbourIsMissing()
    {
        PuzzleQuest[] quests = [.. Enumerable.Range(0, 6).Select(i => new PuzzleQuest { Piece = new(i / 3, i % 3, false, false) })];
        var puzzle = new Puzzle { Columns = 3, Quests = [.. quests] };
        // Of two rows of three, the middle piece of the lower row is missing.
        var found = puzzle.Quests.Where(quest => quest.Piece is not { Row: 0, Column: 1 }).ToList();
        JigsawEdges At(int row, int column) => JigsawShape.FreeEdges(puzzle, found, row, column);

        // Piece (0, 0) has the border on its right and below, and the missing piece on its left,
        // so only its top edge is covered by a neighbour.
        Assert.Equal((JigsawEdges.All & ~JigsawEdges.Top, JigsawEdges.Top | JigsawEdges.Right), (At(0, 0), At(1, 0)));
        Assert.Equal((JigsawEdges.Bottom, JigsawEdges.Top | JigsawEdges.Left), (At(1, 1), At(1, 2)));
    }

    [Fact]
    public void TheJigsawShowsFinishedQuestsOverThePlayersTownWhereverTheCameraIs()
    {
        Start(Profiles.AtLevel(20));
        Snapshot(zoom: 0.1f).Dispose();
        var window = Open<PuzzleWindowUGUI>();
        Assert.Equal(5, window.Jigsaw.Node.GetInChildren<PuzzlePiece>().Count(piece => piece.IsFound));
        Assert.Equal(["1"], window.GetTitleParams());
        var first = Middle();
        Click(window.Node.GetInChildren<SparkVale.Game.Ui.HelpTitle>().Single().Node);
        Assert.True(Clickable.Says(Scene.Root, Terms.Text("ui_puzzle_help", 1)));
        Press("ui_puzzle_dig");
        Assert.True(Clickable.Says(Scene.Root, Terms.Text("alert_puzzle_complete_quests")));
        Type(Key.Escape);
        WaitUntil(() => IsTownAtRest);
        Assert.Null(window.Jigsaw.Screenshot);

        // The camera is moved before the window opens again, so a similar hue shows that the
        // picture does not depend on the view.
        Game.Town.Camera.Look(1, new(15, 8));
        Open<PuzzleWindowUGUI>();
        Assert.InRange(Middle().Hue - first.Hue, -8, 8);
        // A hue far from plum rules out that both pictures are alike merely for being filled with
        // that colour.
        Assert.NotInRange(first.Hue - Kit.Plum.Hue, -30, 30);

        // The average colour of the picture.
        SKColor Middle()
        {
            // The snapshot is made only to have a frame drawn; the picture that is measured is the
            // window's own.
            Snapshot(zoom: 0.1f).Dispose();
            using var pixels = SKBitmap.FromImage(window.Jigsaw.Screenshot);
            using var one = pixels.Resize(new SKSizeI(1, 1), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            return one.GetPixel(0, 0);
        }
    }

    [Fact]
    public void APieceThatStillLiesOnTheMapIsNotCounted()
    {
        Start(Profiles.AtLevel(20));
        Story.CurrentQuest!.State = QuestState.WaitingDialog;
        Game.Town.Prizes.Create(new PuzzleReward(), Game.Town.Camera.GetPosition());
        var window = Open<PuzzleWindowUGUI>();
        Assert.True(window.IsCurrentQuestFinishedAndUnrewarded);
        // The same level gives "1" in the jigsaw test, so a piece that still lies on the map
        // counts as one more to be found.
        Assert.Equal(["2"], window.GetTitleParams());
    }

    /// <summary>
    /// The part keeps the 4:3 of 800 × 600. At 1920 × 1080 the height limits it: 1080 × 4/3 = 1440
    /// wide, which leaves 240 on either side. At 1080 × 1920 the width does: 810 high, with 555
    /// above and below.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, 240, 0, 1440, 1080)]
    [InlineData(1080, 1920, 0, 555, 1080, 810)]
    public void AScreenshotIsTheLargestCentredPart(int width, int height, int x, int y, int partWidth, int partHeight) =>
        Assert.Equal(SKRectI.Create(x, y, partWidth, partHeight), SKRectI.Round(ScreenshotTaker.Region(new(width, height), new(800, 600))));

    [Fact]
    public void ALevelButtonStartsItsLevelOrOffersLivesFirst()
    {
        Start(Profiles.AtLevel(10));
        var window = Open<QuestWindowUGUI>();
        Assert.Empty(window.GetQuestLevelItem(0)!.Node.GetInChildren<Button>()); // it is won
        Assert.NotNull(window.GetQuestLevelItem(0)!.Pictograph);
        Assert.Null(window.GetQuestLevelItem(2));
        Assert.Null(window.FinishQuestButton);

        // With no lives left the click must lead to the window for lives, and after the refill the
        // level that was clicked still begins.
        State.Player.EnergyState.ChangeEnergy(0, false);
        Click(window.GetQuestLevelItem(1)!);
        WaitUntil(() => !window.IsOpen);
        Assert.True(DialogsManager.Get<LifesUI>().IsOpen);
        Press("ui_lives_refill");
        WaitUntil(() => Screen != null);
        Assert.Equal(10, Screen!.Game.MatchParams.Number);
    }

    [Fact]
    public void TheWindowClosesBeforeItsLevelBegins()
    {
        List<Tutorial.Signal> signals = [];
        Start(Profiles.AtLevel(10));
        var window = Open<QuestWindowUGUI>();
        // Listening starts once the window is open, so the first two signals can only come from
        // the click and what follows it.
        Tutorial.Instance.Signalled += signals.Add;
        Click(window.GetQuestLevelItem(1)!);
        WaitUntil(() => Screen != null);
        Assert.Equal([Tutorial.Signal.QuestsClosed, Tutorial.Signal.QuestMatchGame], signals.Take(2));
    }

    [Theory]
    [InlineData(QuestWindowUGUI.WindowName, "ui_quest_finish")]
    [InlineData(QuestRewardWindow.WindowName, "ui_take")]
    public void ARewardCanBeTakenFromAWindowAndItsPieceFliesFromThere(string window, string button)
    {
        List<Tutorial.Signal> signals = [];
        // Keeps each piece ever seen, also after it has left the map, so that a second one cannot
        // slip by.
        HashSet<Prize> pieces = [];
        Start(Profiles.AtLevel(10));
        Tutorial.Instance.Signalled += signals.Add;
        var quest = Story.CurrentQuest!;
        quest.Levels.ForEach(level => level.Complete());
        Story.StartQuestRewardingFromConsole();
        DialogsManager.GetWindowFSMUI(window).Show();
        Press(button);
        WaitUntil(HasPiece);
        // Caught at the moment the piece appears: the reward is not yet marked as given, the
        // puzzle key shows and the rest of the HUD is hidden.
        Assert.Equal((false, true, false),
            (State.Player.WasCurrentQuestRewarded, UguiHud.Instance.PuzzleKey.Node.IsActiveInScene, UguiHud.Instance.IsHudShown));
        // HasPiece goes first in the condition so that it gathers pieces each time the bot asks,
        // not just at the end.
        new PlayerBot(this).PlayUntil(() => HasPiece() && quest.State == QuestState.Finished && IsTownAtRest);
        Assert.Single(pieces);
        Assert.DoesNotContain(Tutorial.Signal.QuestRewardTaken, signals);

        bool HasPiece()
        {
            pieces.UnionWith(Game.Town.Prizes.All.Where(prize => prize is PuzzleReward));
            return pieces.Count > 0;
        }
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(3, true)]
    public void TheRewardWindowCountsDecorationsAndWaitsForTheCamera(int count, bool isCounted)
    {
        Start(Profiles.AtLevel(10));
        Story.CurrentQuest!.Reward =
            new() { Type = PuzzleQuestRewardDescription.RewardType.Decoration, BuildingInfo = { Id = "d_lantern", Count = count } };
        var window = Open<QuestRewardWindow>();
        Assert.Equal(isCounted, window.Page.GetInChildren<Label>().Any(label => label.Text == $"×{count}"));
        // The button is missing at first and comes only when the camera has stopped zooming.
        Assert.Null(window.RewardButton);
        WaitUntil(() => !Game.Town.Camera.IsZooming && window.RewardButton != null);
    }

    [Fact]
    public void APictogramIsTrimmedAndThereIsNoneWithoutCells()
    {
        // The smallest x and y are taken off all cells: 3 and 4 here, so (3, 5) becomes (0, 1) and
        // (5, 4) becomes (2, 0).
        Assert.Equal([(0, 1), (2, 0)], FieldPictographManager.CheckHols([(3, 5), (5, 4)]));
        MatchGame.CellDescription hole = new() { m_isHole = true }, fill = new();
        // Thirteen holes put the filled cell at index 13, which is (1, 1) in lines of 12.
        Assert.Equal([(1, 1)], FieldPictographManager.GetFieldMass(new() { m_Cells = [.. Enumerable.Repeat(hole, 13), fill] }));
        Start(Profiles.AtLevel(10));
        Assert.All(["", "../1", "nowhere"], name => Assert.Null(FieldPictographManager.GetPictographSprite(name, default, new(120, 90))));
        Assert.Empty(FieldPictographManager.CheckHols(FieldPictographManager.GetFieldMass(new() { m_Cells = [new() { m_isHole = true }] })));
    }

    [Fact]
    public void AQuestsOwnIconTakesThePlaceOfItsRewards()
    {
        Start(Profiles.AtLevel(7));
        var quest = Story.CurrentQuest!; // it opens a location, which has no picture
        var plain = Open<QuestWindowUGUI>().Page.Find("reward")!;
        Assert.NotNull(plain.Get<MapObjectIcon>());

        quest.CustomIcon = new() { Type = IconType.NonAtlas, Path = "icon/map", ShiftPosition = new(10, 4), Scale = 2 };
        var moved = new Node("page").RewardIcon(Kit.Around(100, 100), quest, Game.Town.Map.Content)!;
        // The shift's y changes its sign, from 4 to -4, and the one scale counts for both
        // directions.
        Assert.Equal(("icon/map", new(10, -4), new(2)), (moved.Get<Sprite>()!.Picture, moved.Position, moved.Scale));

        // The type alone switches the icon off: its path and scale of 2 are still set, but the
        // reward's picture comes at scale 1.
        quest.CustomIcon.Type = IconType.None;
        quest.Reward = new() { Type = PuzzleQuestRewardDescription.RewardType.Collection, CollectionItemId = "letter_1" };
        Assert.Equal(new(1), new Node("page").RewardIcon(Kit.Around(100, 100), quest, Game.Town.Map.Content)!.Scale);

        Errors.Expect("Tried to get invalid building from AvailableObjects: b_nowhere");
        quest.Reward = new() { BuildingInfo = { Id = "b_nowhere" } };
        Assert.Null(new Node("page").RewardIcon(Kit.Around(100, 100), quest, Game.Town.Map.Content));
    }
}
