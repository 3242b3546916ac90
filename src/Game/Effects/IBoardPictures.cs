using System.Numerics;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Effects;

/// <summary>What a level's screen gives to its board: the pictures, and the places around them.</summary>
public interface IBoardPictures
{
    /// <summary>Cells have their places in its points.</summary>
    Node Board { get; }

    /// <summary>Above the panels: for what leaves the board.</summary>
    Node Sky { get; }

    /// <summary>The middle of a cell, in points of the board.</summary>
    Vector2 Place(CellView cell);

    /// <summary>A new picture on its layer of the board. Its place is counted from the middle of its cell, and mostly zero.</summary>
    Node Create(BoardView view, Look look);

    /// <summary>From now on it looks like this.</summary>
    void Change(Node picture, BoardView view, Look look);

    /// <summary>A picture of something that only now comes into sight, to fly to a counter: a pearl, a light star.</summary>
    Node Create(Cue flight);

    /// <summary>The icon to which things fly: of a goal, the moves, the star meter. Or from which they come.</summary>
    Node Counter(Cue cue);
}
