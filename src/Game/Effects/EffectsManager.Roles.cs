/*
 * Turns the role words of a preset into the nodes and spots on which a motion plays. The array
 * form of Fill keeps the order of RoleNames, and the other resolves one word from the cue. A view
 * gives its node on the stage, a cell its element or its bare place on the board. The field centre
 * is set only while Reach marks a cell, so "Centre" otherwise means the cue's own To.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Effects;

// What a cue gives to the roles of its motion, by the words in presets.json.
sealed partial class EffectsManager
{
    static IEnumerable<BoardView> WithInner(BoardView view)
    {
        // Outermost first, then whatever each one holds.
        for (var each = view; each != null; each = InnerOf(each)) yield return each;
    }

    Role[] Fill(Cue cue, EffectPreset preset, Node? made)
    {
        var roles = new Role[preset.RoleNames.Length];
        for (int i = 0; i < roles.Length; i++) roles[i] = Fill(preset.RoleNames[i], cue, made);
        return roles;
    }

    /// <summary>
    /// The order of the "View" arms matters: a picture made for the cue comes first, then the cell
    /// of a cue without a view, then a moving view together with all it holds.
    /// </summary>
    Role Fill(string word, Cue cue, Node? made) => word switch
    {
        "View" when made != null => made,
        "View" when cue.View == null => Standing(cue.To ?? cue.From!),
        "View" when cue.Moves && InnerOf(cue.View!) != null => Things(WithInner(cue.View!)),
        "View" => stage.Find(cue.View) is { } thing ? thing : Things([]),
        "Picture" => stage.FindPicture(cue.View!)!,
        "Reveals" => stage.Find(cue.Reveals)!,
        "Flying" => Things(cue.Flying),
        "To" => Standing(cue.To!),
        "From" => Standing(cue.From!),
        "Place" => At(cue.To!),
        "Origin" => At(cue.From!),
        "Upstream" => Upstream(cue),
        "Between" => Between(cue),
        "Centre" => At(centre ?? cue.To!),
        "Cells" => Each(cue.Cells, Standing),
        "Floor" => Each(cue.Lit, At),
        "Row" => Each(cue.Cells.Where(cell => !cell.IsHole && cell.Row == cue.Cells[0].Row), At),
        "Column" => Each(cue.Cells.Where(cell => !cell.IsHole && cell.Column == cue.Cells[0].Column), At),
        "End" => At(cue.Cells.MaxBy(cell => Distance(cell, cue.Cells[0]))!),
        "Counter" => stage.Pictures.Counter(cue),
        "Board" => stage.Pictures.Board,
        _ => throw new InvalidOperationException($"No role is filled with '{word}'"),
    };

    /// <summary>
    /// Views that are not on the stage drop out, so the role may be shorter than the list, or
    /// empty.
    /// </summary>
    Role Things(IEnumerable<BoardView> views) => views.Select(stage.Find).OfType<Node>().ToArray();

    /// <summary>Linq would do, too, but for spots it is only compiled as the first rocket flies, and holds up a frame.</summary>
    static Role Each(IEnumerable<CellView> cells, Converter<CellView, Spot> find) => Array.ConvertAll(cells.ToArray(), find);

    Spot Between(Cue cue) => Spot.In(stage.Pictures.Board, (stage.Place(cue.From!) + stage.Place(cue.To!)) / 2);

    /// <summary>Whence new sand flows into its cell.</summary>
    Spot Upstream(Cue cue)
    {
        var (right, up) = SandAnimationController.WayOf(cue.Growth);
        // One cell against the flow, with y growing downward: (1, 0) gives the cell to the left,
        // (0, 1) the one below.
        return Spot.In(stage.Pictures.Board, stage.Place(cue.To!) + new Vector2(-right, up) * motions.Book.Rules.Cell);
    }

    Spot At(CellView cell) => Spot.In(stage.Pictures.Board, stage.Place(cell));

    /// <summary>
    /// An empty cell still gives a spot.
    /// </summary>
    Spot Standing(CellView cell) => stage.Find(cell) is { } thing ? thing : At(cell);
}
