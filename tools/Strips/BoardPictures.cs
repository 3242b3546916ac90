/*
 * Supplies a board with simple pictures on a Stand: one node with a sprite for each view, and
 * three fixed panels as goals for flights. Create and Change both take the picture's name from
 * Name, so a piece looks the same whether it is new or altered.
 */
using SparkVale.Engine;
using SparkVale.Game.Effects;
using SparkVale.MatchGame;

namespace SparkVale.Strips;

/// <summary>Just enough of a level's screen to see the board play.</summary>
sealed class BoardPictures(Stand stand) : IBoardPictures
{
    const int Rows = 9;

    readonly Node goal = stand.Put("ui/slot", -140, 200, "screen"), moves = stand.Put("ui/counter", -140, 60, "screen"), meter = stand.Put("ui/ring", -140, 420, "screen");

    public Node Board { get; } = stand.Put("", 0, 0, "things");
    public Node Sky { get; } = stand.Put("", 0, 0, "screen");

    /// <summary>
    /// Rows count against y: row 8 lies at y 0 and row 0 at 608.
    /// </summary>
    public Vector2 Place(CellView cell) => new(cell.Column * 76, (Rows - 1 - cell.Row) * 76);

    public Node Create(BoardView view, Look look)
    {
        var picture = new Node(view.GetType().Name);
        Board.Add(picture);
        picture.Add(new Sprite(Name(view, look)));
        return picture;
    }

    /// <summary>
    /// Works on nodes from the Create for views, as it relies on the sprite put there.
    /// </summary>
    public void Change(Node picture, BoardView view, Look look) => picture.Get<Sprite>()!.Picture = Name(view, look);

    /// <summary>
    /// The star is not added to the board here, unlike a view's picture.
    /// </summary>
    public Node Create(Cue flight)
    {
        var picture = new Node();
        picture.Add(new Sprite("light-star"));
        return picture;
    }

    /// <summary>
    /// A target goes before the preset's name, so a cue with both flies to the goal.
    /// </summary>
    public Node Counter(Cue cue) => cue.Target != null ? goal : cue.Preset.Contains("Star") ? meter : moves;

    static string Name(BoardView view, Look look)
    {
        string colour = look.Color.ToString().ToLowerInvariant();
        // Levels below 1 use the first picture, so a box at level 0 is "box-1". Views and kinds
        // without a case of their own fall to "bubble" and "fire-sphere".
        return view switch
        {
            GameElementColorView => colour + "_0",
            SuperElementView => (SuperElementType)look.Kind switch
            {
                SuperElementType.SmallLightning_h => "small-lightning-across",
                SuperElementType.SmallLightning_v => "small-lightning-down",
                SuperElementType.BigLightning_h => "big-lightning-across",
                SuperElementType.BigLightning_v => "big-lightning-down",
                SuperElementType.FireRing => "fire-ring",
                SuperElementType.FireSpark => "fire-spark",
                _ => "fire-sphere",
            },
            BonusStarElementView => "bonus-star",
            BoxView => $"box-{Math.Max(1, look.Level)}",
            GameElementIceView => $"ice-{Math.Max(1, look.Level)}",
            GameElementGraniteView => $"granite-{Math.Max(1, look.Level)}",
            GameElementStoneView => "stone",
            CarpetView => $"carpet-{Math.Max(1, look.Level)}",
            _ => "bubble",
        };
    }
}
