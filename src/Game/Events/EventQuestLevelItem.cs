/*
 * Shows one level on an event's path and starts its match. EventWindow creates the item, calls
 * Init once with the place and shape of its piece, then reads Edges to draw the ways between
 * levels. A click leads through the inherited Play to a match that carries the event's id.
 */
using SparkVale.Engine;
using SparkVale.MatchGame;
using SparkVale.Quests;

namespace SparkVale.Game.Events;

/// <summary>A level on an event's path.</summary>
public sealed class EventQuestLevelItem(GameEventModel currentEvent) : BaseQuestLevelItem
{
    /// <summary>A level's piece of the path, by the sides on which it goes on.</summary>
    public enum ItemType { Right, Left, LeftTop, LeftBottom, RightTop, RightBottom }

    [Flags]
    public enum Sides { Right = 1, Left = 2, Top = 4, Bottom = 8 }

    /// <param name="ItemNumber">Its place along the path, from 1.</param>
    public readonly record struct LevelSetting(ItemType ItemType, int ItemNumber, bool IsNeedShowPictograph, int EventItemCount);

    const float LastSize = 1.4f, LastPictographLift = 12;

    public LevelSetting Setting { get; private set; }

    /// <summary>Where the path goes on from this level.</summary>
    public Sides Edges { get; private set; }

    /// <summary>
    /// Numbers follow the path, not the grid: of four levels, number 4 stands at grid index 2,
    /// bottom left.
    /// </summary>
    bool IsLast => Setting.ItemNumber == Setting.EventItemCount;

    protected override string Number => IsLast ? "" : $"{Setting.ItemNumber}";

    public void Init(QuestLevel level, QuestType type, LevelSetting setting)
    {
        (Setting, Edges) = (setting, GetEdges(setting.ItemType));
        // Number reads Setting, so Setting must be filled before this call.
        Init(level, type, setting.IsNeedShowPictograph);
        if (!IsLast) return;
        EnableLevel.Scale = new(LastSize);
        (EnableLevel.Find("cap") ?? EnableLevel).Put("icon/jam", 0, -4, size: 0.56f);
        Pictograph?.Node.Position -= new System.Numerics.Vector2(0, LastPictographLift);
    }

    /// <summary>
    /// The window draws ways only for Right and Bottom, so no way is drawn twice; Left beside
    /// Bottom makes the turn swing right.
    /// </summary>
    static Sides GetEdges(ItemType itemType) => itemType switch
    {
        ItemType.Right => Sides.Right,
        ItemType.Left => Sides.Left,
        ItemType.LeftTop => Sides.Left | Sides.Top,
        ItemType.LeftBottom => Sides.Left | Sides.Bottom,
        ItemType.RightTop => Sides.Right | Sides.Top,
        ItemType.RightBottom => Sides.Right | Sides.Bottom,
        _ => throw new ArgumentOutOfRangeException(nameof(itemType)),
    };

    public override void OnClick()
    {
        // The window marks all levels but the current one as done, so later ones are locked by
        // this too.
        if (LevelModel.IsDone) return;
        // LevelIndex counts from 1, since IsChainOpen compares it with the number of levels to
        // recognise the last.
        var entry = CreateMatchParam() with { Number = Setting.ItemNumber, LevelIndex = Setting.ItemNumber, EventId = currentEvent.EventId };
        Play(() => GameQuestsSingleton.Instance.Play(entry), mayStart: () => GameEventController.Instance.Admits(currentEvent));
    }
}
