using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Quests;

/// <summary>The numbers are stored in the profile.</summary>
public enum PuzzleState { NotFullfilled, NeedApprove, Started, NeedDigging, DiggedAndRewarded, ReadComics, CompletedWithNoComics }

/// <summary>What is read at a puzzle's end; name and description are terms.</summary>
public sealed record PuzzleScroll(string PictureID = "", string Name = "", string Description = "")
{
    public string Picture => PictureID == "" ? "icon/scroll" : PictureID;
}

/// <summary>A chapter of the story: quests that fill a jigsaw, and what is dug up under it.</summary>
public sealed class Puzzle : StoryRecord
{
    /// <summary>"loc" and two digits.</summary>
    public string ID { get; set; } = "";

    public int SortNumber { get; set; }
    public List<PuzzleQuest> Quests { get; set; } = [];

    /// <summary>A term: the title of its chest.</summary>
    public string Goal { get; set; } = "";

    public PuzzleScroll Scroll { get; set; } = new();

    /// <summary>Its picture story; empty for none.</summary>
    public string CutsceneID { get; set; } = "";

    public PuzzleRewardDescription Reward { get; set; } = new();
    public int Columns { get; set; } = 5;
    public int Rows { get; set; } = 2;
    public Vector2 DigPosition { get; set; }

    /// <summary>One that is not enabled is never started.</summary>
    public bool Enable { get; set; } = true;

    public bool ForceStart { get; set; }

    /// <summary>Whoever changes rows or columns sets this, and the jigsaw is cut anew before it is written.</summary>
    public bool IsChangedSize { get; set; }

    public bool IsEmpty => Quests.Count == 0;

    public List<string> GetListIds() => Quests.ConvertAll(quest => quest.ID);
    public PuzzleQuest? GetQuest(string id) => Quests.Find(quest => quest.ID.Equals(id, StringComparison.OrdinalIgnoreCase));

    /// <summary>The quest whose piece lies in this cell of the jigsaw.</summary>
    public PuzzleQuest? GetQuest(int col, int row) =>
        Quests.Find(quest => quest.RewardPuzzlePiece && quest.Piece.Column == col && quest.Piece.Row == row);

    public void Sort() => Quests = [.. Quests.OrderBy(quest => quest.SortNumber)];

    public PuzzleQuest AddNew()
    {
        Quests.Add(new());
        return Quests[^1];
    }

    /// <summary>With quests of its own, which can carry a player's progress; the descriptions are shared.</summary>
    public Puzzle Copy()
    {
        var copy = (Puzzle)MemberwiseClone();
        (copy.Quests, copy.IsChangedSize) = (Quests.ConvertAll(quest => quest.Copy()), false);
        return copy;
    }

    /// <summary>After a change of size, deals the jigsaw's cells out anew at random.</summary>
    public void ProcessChangedSize()
    {
        if (!IsChangedSize) return;
        var quests = Quests.FindAll(quest => quest is { Enable: true, RewardPuzzlePiece: true });
        List<int> cells = [.. Enumerable.Range(0, Rows * Columns)];
        if (cells.Count != quests.Count)
        {
            Log.Error($"Wrong amount of pieces. Pieces: {cells.Count} quests: {quests.Count}");
            return;
        }
        var random = new RandomSource(Entropy.NewSeed());
        random.Shuffle(cells);
        foreach (var (quest, cell) in quests.Zip(cells)) quest.Piece = new(cell / Columns, cell % Columns, random.Next(2) == 1, random.Next(2) == 1);
        IsChangedSize = false;
    }

    protected override void Describe(RecordKeys keys)
    {
        if (keys.IsWriting) ProcessChangedSize();
        keys.Require("sortNumber", "scrollPictureId", "scroll", "scrollDescr", "cutscene");
        keys.RequirePair("cols", "rows");
        keys.RequirePair("digPositionX", "digPositionY");
        SortNumber = keys.Int("sortNumber", SortNumber);
        ID = keys.Text("id", ID);
        Quests = keys.Records("quests", Quests);
        Goal = keys.Text("goal", Goal);
        Scroll = new(keys.Text("scrollPictureId", Scroll.PictureID), keys.Text("scroll", Scroll.Name), keys.Text("scrollDescr", Scroll.Description));
        CutsceneID = keys.Text("cutscene", CutsceneID);
        Reward = keys.Record("reward", Reward);
        Columns = keys.Int("cols", Columns);
        Rows = keys.Int("rows", Rows);
        DigPosition = keys.Cell("digPositionX", "digPositionY", DigPosition);
        Enable = keys.Bool("enable", Enable);
        ForceStart = keys.Bool("forcestart", ForceStart);
    }
}
