/*
 * Reads the night rounds and their rewards from a configuration table. The config builds a list of
 * rounds, and each record's Describe passes its present values along with their keys and stores
 * what comes back, nested records included. GameFinisherController takes the list and picks the
 * current round from it; the windows then read its levels, goods, decoration and camera.
 */
using System.Numerics;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Game.Finisher;

public sealed class GameFinisherConfig(Table data) : BaseGameConfig(Name, data)
{
    public const string Name = "default_finisher";

    /// <summary>
    /// The order is that of play: of three rounds, index 2 is followed by (2 + 1) % 3 = 0. As an
    /// initializer this runs before the base constructor, so OffersNothing has a list to count even
    /// there.
    /// </summary>
    public List<GameFinisherModel> Finishers { get; } = new RecordKeys(data, isWriting: false).Records<GameFinisherModel>("Items", []);

    protected override bool OffersNothing => Finishers.Count == 0;
}

/// <summary>One night round: a few levels in a row, between two dialogs, for a decoration.</summary>
public sealed class GameFinisherModel : StoryRecord
{
    /// <summary>The key of its saved progress.</summary>
    public string FinisherId { get; private set; } = "";

    /// <summary>The term of its description.</summary>
    public string InfoId { get; private set; } = "";

    public CitizenName Character { get; private set; }
    public DialogDescription StartDialog { get; private set; } = new();
    public DialogDescription FinishDialog { get; private set; } = new();
    /// <summary>
    /// In order of play, as the window opens a level only when the one before it is won.
    /// </summary>
    public List<string> FinisherLevels { get; private set; } = [];
    public FinisherReward Reward { get; private set; } = new();

    protected override void Describe(RecordKeys keys)
    {
        FinisherId = keys.Text("_finisherId", FinisherId);
        InfoId = keys.Text("_infoId", InfoId);
        Character = keys.Choice("_character", Character);
        StartDialog = keys.Lines("_startDialog", StartDialog);
        FinishDialog = keys.Lines("_finishDialog", FinishDialog);
        FinisherLevels = keys.LevelNames("_finisherLevels", FinisherLevels);
        Reward = keys.Record("_finisherReward", Reward);
    }
}

public sealed class FinisherReward : StoryRecord
{
    public DecorationSetting Decoration { get; private set; } = new();
    public CameraSetting Camera { get; private set; } = new();
    public int HammerCount { get; private set; }
    public int CoinsCount { get; private set; }

    /// <summary>Of the third starting booster.</summary>
    public int StartBonusCount { get; private set; }

    /// <summary>What is given beside the decoration.</summary>
    public ChestRewardSettings Goods =>
        new() { InMatchBonusCount = HammerCount, PremiumCurrencyCount = CoinsCount, IntroThirdBonusCount = StartBonusCount };

    protected override void Describe(RecordKeys keys)
    {
        Decoration = keys.Record("_decoration", Decoration);
        Camera = keys.Record("_camera", Camera);
        // The key is spelled unlike the property; it has to match the table, so don't align the
        // two.
        HammerCount = keys.Int("_hummerCount", HammerCount);
        CoinsCount = keys.Int("_coinsCount", CoinsCount);
        StartBonusCount = keys.Int("_startBonusCount", StartBonusCount);
    }

    /// <summary>The decoration, and how its icon stands in the windows.</summary>
    public sealed class DecorationSetting : StoryRecord
    {
        /// <summary>
        /// Looked up in the town's content for the icon, and the name under which the won
        /// decoration is counted.
        /// </summary>
        public string Id { get; private set; } = "";
        public float Scale { get; private set; } = 1;

        /// <summary>In points, y up.</summary>
        public Vector2 Shift { get; private set; }

        protected override void Describe(RecordKeys keys)
        {
            Id = keys.Text("_id", Id);
            Scale = keys.Float("_scale", Scale);
            // Only the reward window applies it, subtracting y: (10, 5) moves the icon 10 right
            // and 5 up.
            Shift = keys.Place("_shiftPositionX", "_shiftPositionY", Shift);
        }
    }

    /// <summary>The cell on which the scroll drops, and the camera's flight there.</summary>
    public sealed class CameraSetting : StoryRecord
    {
        /// <summary>
        /// The drop casts both parts to int, so a fraction is lost there.
        /// </summary>
        public Vector2 Position { get; private set; }
        public int Seconds { get; private set; }
        public int Zoom { get; private set; }

        protected override void Describe(RecordKeys keys)
        {
            Position = keys.Cell("_positionX", "_positionY", Position);
            // Limited because the reward can be taken only once the flight is over; a negative
            // number becomes 0.
            Seconds = Math.Clamp(keys.Int("_pinch", Seconds), 0, (int)TownMap.MapPanZoom.MapPanZoomDescription.LongestFlight);
            Zoom = keys.Int("_zoom", Zoom);
        }
    }
}
