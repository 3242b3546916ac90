/*
 * Lists the backdrops as data that Vista draws. Far sights stand on the hazy slope behind, Near
 * ones on the clear meadow in front, and Vista sorts each group by Y before drawing, so the order
 * within a list matters only between equal Y. X is measured on a canvas with its middle at 640,
 * and the painted area runs from -260 to 1540, hence the negative values. A name is more than a
 * label: it forms the picture's path, and its length shifts the hills and seeds the random trees,
 * so a new name of another length changes the landscape.
 */
namespace BackdropArt;

/// <summary>
/// One view for each puzzle of the story, and two for the last. Panels hide the upper corners and the board the middle, so the house
/// that a quarter is known by stands at the lower right, and its neighbour at the lower left.
/// </summary>
public static class Vistas
{
    /// <summary>
    /// Trees are picked evenly from the array, so repeating a name makes it more frequent: with
    /// "poplar" twice in three, about two trees in three are poplars. The two views made by Night
    /// have names of equal length, eleven characters, and therefore the same hills and the same
    /// random trees; only the level of the townhall sets them apart.
    /// </summary>
    public static readonly Vista[] All =
    [
        new("feast-square", Hour.Sunset, ["tree", "tree-dark", "tree-gold"])
        {
            // Far sights clear the trees of their slope up to 56 units to either side, so the
            // house at 330 keeps 274 to 386 free. Near sights clear nothing: the trees of the
            // meadow keep more than 380 from the middle, and may stand beside or behind houses
            // left of 260 or right of 1020.
            Far = [new("house", 330, 536, .42f), new("goddess", 700, 548, .38f), new("house", 930, 534, .38f), new("tavern", -150, 548, .44f)],
            Near = [new("townhall", 1150, 618, .62f), new("tavern", 150, 660, .5f), new("fountain", 965, 666, .46f), new("lantern", 330, 672, .6f),
                new("house", 1450, 656, .6f)],
            HasBunting = true,
        },
        new("mill-bank", Hour.Morning, ["tree-gold", "tree", "tree-gold"])
        {
            Far = [new("linnea", 300, 528, .44f), new("wood-yard", 900, 536, .40f), new("willow-bench", 560, 540, .38f)],
            Near = [new("mill", 1150, 618, .8f), new("workshop", 160, 630, .56f), new("willow-bench", 1440, 608, .6f), new("linnea", -150, 618, .6f)],
            HasRiver = true,
        },
        new("orchard-row", Hour.Dawn, ["tree-blossom", "tree-blossom", "tree"])
        {
            Far = [new("orchard", 340, 544, .40f), new("orchard", 880, 544, .38f), new("bread-cart", 640, 554, .36f)],
            Near = [new("bakery", 1155, 634, .8f), new("greenhouse", 165, 656, .52f), new("bread-cart", 960, 672, .5f),
                new("orchard", 1470, 666, .6f)],
        },
        new("market-rise", Hour.Noon, ["tree", "tree", "poplar"])
        {
            Far = [new("school", 300, 534, .46f), new("bandstand", 930, 540, .42f), new("lantern-walk", 620, 554, .36f)],
            Near = [new("clockshop", 1170, 634, .8f), new("market", 170, 666, .58f), new("lantern", 1000, 672, .6f), new("school", 1450, 656, .62f),
                new("bandstand", -160, 656, .6f)],
            HasBunting = true,
        },
        new("button-street", Hour.Afternoon, ["poplar", "poplar", "tree-gold"])
        {
            Far = [new("poplar-alley", 330, 540, .44f), new("reading-garden", 900, 544, .42f), new("wish-tree", 660, 548, .38f)],
            Near = [new("jeweller", 1165, 634, .8f), new("library", 185, 656, .58f), new("wish-tree", 990, 668, .6f),
                new("reading-garden", 1450, 666, .62f)],
        },
        new("star-hill", Hour.Twilight, ["fir", "fir", "fir-small"])
        {
            Far = [new("star-garden", 880, 548, .42f), new("pine-corner", 360, 540, .40f), new("lantern", 640, 554, .40f)],
            Near = [new("observatory", 1165, 630, .82f), new("posthouse", 215, 656, .54f), new("star-garden", 975, 678, .5f),
                new("lantern", 60, 672, .6f)],
        },
        new("quiet-end", Hour.SmallHours, ["tree-dark", "fir", "fir"])
        {
            Far = [new("lamp-path", 860, 554, .42f), new("lullaby-tree", 340, 540, .44f)],
            Near = [new("watchhouse", 1160, 630, .82f, Level: 2), new("quiet-gate", 160, 656, .7f), new("night-lamp", 985, 670, .62f),
                new("watch-bench", 310, 672, .6f)],
            HasMist = true,
        },
        Night("early-night", hasNightcap: false), Night("quiet-night", hasNightcap: true),
    ];

    /// <summary>The whole town, without what the last puzzle builds: only the clock gets its nightcap so early that it would be missed.</summary>
    static Vista Night(string name, bool hasNightcap) => new(name, Hour.Midnight, ["tree-dark", "tree", "tree-blossom"])
    {
        Far = [new("mill", 230, 528, .42f), new("bakery", 380, 544, .40f), new("clockshop", 540, 548, .36f), new("library", 700, 550, .36f),
            new("observatory", 850, 540, .38f), new("house", 980, 534, .40f)],
        Near = [new("townhall", 1160, 622, .6f, Level: hasNightcap ? 2 : 1), new("house", 150, 664, .56f, Level: 2), new("fountain", 965, 666, .46f),
            new("lantern", 325, 672, .6f), new("tavern", 1470, 666, .56f), new("watchhouse", -160, 656, .6f)],
    };
}
