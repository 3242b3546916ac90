using System.Numerics;
using static SparkVale.TownMap.MapPanZoom;

namespace SparkVale.Quests;

/// <summary>The numbers are stored in the profile.</summary>
public enum QuestState { WaitingDialog, Started, Completed, Rewarding, Rewarded, FinalDialog, Finished }

/// <summary>One task of the story: who asks, which levels must be won, and what changes in town.</summary>
public sealed class PuzzleQuest : StoryRecord
{
    const float FlightTime = 2;

    /// <summary>Its puzzle's id, "q" and two digits.</summary>
    public string ID { get; set; } = "";

    public int SortNumber { get; set; }
    public string TitleID { get; set; } = "";
    public string InfoID { get; set; } = "";
    public bool Enable { get; set; } = true;
    public bool IsForceStartM3 { get; set; }

    /// <summary>Only the quests of the current puzzle have a state.</summary>
    public QuestState State { get; set; }

    public CitizenName InitCharacter { get; set; }

    /// <summary>The map object that stands for the quest in place of <see cref="InitCharacter"/>; empty for none.</summary>
    public string InitBuilding { get; set; } = "";

    public bool IsCameraFollowingCharacter { get; set; }
    public float CameraFollowingTime { get; set; }

    /// <summary>Null leaves the camera where it is.</summary>
    public MapPanZoomDescription? StartDialogCameraPosition { get; set; }

    public CitizensMeetingDescription StartMeeting { get; set; } = new();
    public CitizensMeetingDescription FinishMeeting { get; set; } = new();
    public DialogDescription StartDialog { get; set; } = new();
    public DialogDescription FinishDialog { get; set; } = new();
    public List<QuestLevel> Levels { get; set; } = [];
    public PuzzleQuestRewardDescription Reward { get; set; } = new();
    public PuzzleQuestCustomIconDescription CustomIcon { get; set; } = new();
    public bool RewardPuzzlePiece { get; set; } = true;
    public JigsawCell Piece { get; set; }

    /// <summary>The cell that the reward scene looks at: counted from its building when <see cref="IsCameraFollowingBuilding"/> is set.</summary>
    public Vector2 CameraPosition { get; set; }

    public bool IsCameraFollowingBuilding { get; set; }

    /// <summary>The cell on which a scroll is dropped.</summary>
    public Vector2 ScrollPosition { get; set; }

    /// <summary>Seconds of the camera's flight to the reward.</summary>
    public float Time { get; set; } = FlightTime;

    public bool IsEmpty => Levels.Count == 0;
    public bool IsDone => DoneLevelsCount == Levels.Count;

    public int DoneLevelsCount
    {
        get
        {
            int done = 0;
            foreach (var level in Levels) done += level.IsDone ? 1 : 0;
            return done;
        }
    }

    /// <summary>Its first or last words are about to be said, or are being said.</summary>
    public bool IsTalkDue => State is QuestState.WaitingDialog or QuestState.Rewarded or QuestState.FinalDialog;

    /// <summary>There is something to show when its levels are won.</summary>
    public bool HasReward => RewardPuzzlePiece || Reward.BuildingInfo.Id != "" || Reward.CollectionItemId != "" || Reward.Location > 0
        || Reward is { IsCleanTerritory: true, CleanTerritoryPositions.Count: > 0 };

    public QuestLevel? GetLevel(string id) => Levels.Find(level => level.ID == id);
    public List<string> GetListIds() => Levels.ConvertAll(level => level.ID);
    public void Sort() => Levels = [.. Levels.OrderBy(level => level.SortNumber)];

    public QuestLevel AddNew()
    {
        Levels.Add(new());
        return Levels[^1];
    }

    /// <summary>With levels and a state of its own; the descriptions are shared.</summary>
    public PuzzleQuest Copy()
    {
        var copy = (PuzzleQuest)MemberwiseClone();
        copy.Levels = Levels.ConvertAll(level => level.Copy());
        copy.State = QuestState.WaitingDialog;
        copy.Time = FlightTime;
        return copy;
    }

    protected override void Describe(RecordKeys keys)
    {
        keys.Require("sortNumber");
        SortNumber = keys.Int("sortNumber", SortNumber);
        ID = keys.Text("id", ID);
        TitleID = keys.Text("titleId", TitleID);
        InfoID = keys.Text("infoId", InfoID);
        Enable = keys.Bool("enable", Enable);
        IsForceStartM3 = keys.Bool("forcem3", IsForceStartM3);
        InitCharacter = keys.Choice("initChar", InitCharacter);
        InitBuilding = keys.Text("initBuilding", InitBuilding);
        IsCameraFollowingCharacter = keys.Bool("camfollowchar", IsCameraFollowingCharacter);
        CameraFollowingTime = keys.Float("camfollowtime", CameraFollowingTime);
        StartDialogCameraPosition = keys.Nested("startCamPos", StartDialogCameraPosition,
            table => new MapPanZoomDescription().FromHashtable(table), view => view.ToHashtable());
        StartMeeting = keys.Record("startMeeting", StartMeeting);
        FinishMeeting = keys.Record("finishMeeting", FinishMeeting);
        StartDialog = keys.Record("startDialog", StartDialog);
        FinishDialog = keys.Record("finishDialog", FinishDialog);
        Levels = keys.Records("levels", Levels);
        Reward = keys.Record("reward", Reward);
        CustomIcon = keys.Record("customIcon", CustomIcon);
        RewardPuzzlePiece = keys.Bool("puzzlePiece", RewardPuzzlePiece);
        Piece = JigsawCell.Unpack(keys.Int("rc", Piece.Pack()));
        CameraPosition = keys.Place("camposX", "camposY", CameraPosition);
        IsCameraFollowingBuilding = keys.Bool("camfollowbuild", IsCameraFollowingBuilding);
        ScrollPosition = keys.Place("scrposX", "scrposY", ScrollPosition);
    }
}

/// <summary>A quest's piece in the jigsaw, and the ways in which its ears point. Row 0 is the lowest, column 0 the one on the right.</summary>
public readonly record struct JigsawCell(int Row, int Column, bool Right, bool Top)
{
    public static JigsawCell Unpack(int rc) => new(rc / 2048, rc % 1024 / 2, rc / 1024 % 2 == 1, rc % 2 == 1);

    public int Pack() => Row * 2048 + (Right ? 1024 : 0) + Column * 2 + (Top ? 1 : 0);
}
