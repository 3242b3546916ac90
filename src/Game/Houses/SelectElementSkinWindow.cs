/*
 * Keeps the chosen skin of each colour in its ChipSkins, and has the tiles and the board read it
 * from there. OnOpening loads the choices and builds both; a click on an open tile changes
 * Selected and stores it, and the watchers of tiles and chips follow in their next look.
 * SelectNewElement has to come before the opening that it is meant for. Build makes the lasting
 * parts of the page, among them the node choices, whose content each opening makes anew.
 */
using SparkVale.Engine;
using SparkVale.Game.Ui;
using static SparkVale.Game.Player.ItemLevel;

namespace SparkVale.TownMap.Buildings;

/// <summary>The player chooses a skin for each colour of chips, and sees the choice on a small board. Each choice is stored at once.</summary>
public sealed class SelectElementSkinWindow(Map map) : GameWindow
{
    public const string WindowName = "SelectElementsWindow";

    const float NameX = 206, NameRoom = 160, FirstSkinX = 424, SkinsApart = 94, FirstRow = 190, RowsApart = 96, Tile = 86, ChipWidth = 66;
    const float BoardX = 882, BoardY = 334, Cell = 70, BoardRim = 14, MarkShift = 28, LockedAlpha = 0.4f, HintRoom = 450;

    /// <summary>The row of the colour that each cell of the small board shows; no three are in a line.</summary>
    static readonly string[] preview = ["01230", "23012", "10321", "32103", "01230"];

    readonly ChipSkins[] colours = ChipSkins.All(map);
    Node choices = null!;
    ElementKey? newColor;

    /// <summary>At the next opening the newest skin of that colour is chosen.</summary>
    public void SelectNewElement(ElementKey masterColor) => newColor = masterColor;

    /// <summary>The tiles of the skins that are open and not chosen.</summary>
    public IEnumerable<Node> OtherSkins() =>
        from colour in colours
        from skin in Enumerable.Range(0, colour.Open + 1)
        where skin != colour.Selected
        select choices.Find(ChipSkins.Picture(colour.Key, skin))!;

    protected override void Build()
    {
        Frame(width: 960, height: 600, "ui_skins_title");
        Page.Ink("ui_skins_hint", NameX, KeyLine + 14, size: 19, HintRoom, SKTextAlign.Left, Kit.Heading, lines: 2);
        choices = Page.Add(new Node("choices"));
        Page.Key(BoardX, KeyLine + 14, width: 240, "ui_ok", Hide);
    }

    protected override void OnOpening()
    {
        // With newColor null the comparison is false for each colour, so all of them load the skin
        // that is worn.
        foreach (var colour in colours) colour.Load(isNew: colour.Key == newColor);
        // Used up here, or each later opening would put the newest skin over the player's own
        // choice.
        newColor = null;
        choices.Clear();
        for (int row = 0; row < colours.Length; row++)
        {
            float line = FirstRow + row * RowsApart;
            choices.Ink(colours[row].HouseName, NameX, line, size: 21, NameRoom, SKTextAlign.Left, Kit.Heading).Lines = 2;
            for (int skin = 0; skin < colours[row].Count; skin++) PutSkin(colours[row], skin, FirstSkinX + skin * SkinsApart, line);
        }
        PutBoard();
    }

    /// <summary>
    /// Load may have changed a choice without a click, to the newest skin or to 0 for a worn one
    /// out of range; this stores that too.
    /// </summary>
    protected override void OnClosing() => Store();

    void PutSkin(ChipSkins colour, int skin, float x, float y)
    {
        bool isLocked = skin > colour.Open;
        string picture = ChipSkins.Picture(colour.Key, skin);
        var node = choices.Add(new Node(picture, x, y));
        var tile = node.Fill("ui/row", Kit.Around(Tile, Tile));
        var chip = node.Put(picture, 0, 0);
        (chip.Width, chip.Node.Alpha) = (ChipWidth, isLocked ? LockedAlpha : 1);
        var mark = node.Put(isLocked ? "icon/padlock-40" : "icon/done-40", MarkShift, MarkShift, size: 0.8f).Node;
        node.Add(new Button(tile.Box)).AddLook(state => chip.Node.Scale = new(state == ButtonState.Hovered && !isLocked ? 1.1f : 1));
        node.Add(new UISimpleButton { NotFsmAction = isLocked ? () => AlertMessage.CreateAlert(colour.Lock(skin), clearOldAlerts: true) : Choose });
        // The mark's picture was picked once, so a padlock stays in view, while a tick shows only
        // on the chosen skin. A worn skin above Open has both the chosen tile and a padlock.
        Follow(node, () => (tile.Picture, mark.IsActive) = colour.Selected == skin ? ("ui/row-chosen", true) : ("ui/row", isLocked));

        void Choose()
        {
            colour.Selected = skin;
            Store();
        }
    }

    void PutBoard()
    {
        // Five cells of 70 and two rims of 14 make a side of 378; middle is 2, so the centres of
        // columns 0 to 4 lie from -140 to 140.
        float side = preview.Length * Cell + 2 * BoardRim, middle = (preview.Length - 1) / 2f;
        var board = choices.Add(new Node("board", BoardX, BoardY));
        board.Fill("ui/panel", Kit.Around(side, side));
        for (int row = 0; row < preview.Length; row++)
            for (int column = 0; column < preview.Length; column++)
            {
                var (x, y) = ((column - middle) * Cell, (row - middle) * Cell);
                board.Put((row + column) % 2 == 0 ? "cell-light" : "cell-dark", x, y).Width = Cell;
                // The remainder keeps the digit within colours when a colour has no master house:
                // with three colours, '3' takes row 0.
                PutChip(board.Put("", x, y, size: Cell / 76), colours[(preview[row][column] - '0') % colours.Length]);
            }
    }

    static void PutChip(Sprite chip, ChipSkins colour)
    {
        // Built once, so that the look in each frame only picks from the array and makes no new
        // strings.
        string[] pictures = [.. Enumerable.Range(0, colour.Count).Select(skin => ChipSkins.Picture(colour.Key, skin))];
        Follow(chip.Node, () => chip.Picture = pictures[colour.Selected]);
    }

    /// <summary>Now, and in each frame.</summary>
    static void Follow(Node node, Action look)
    {
        look();
        node.Add(new Watch(look));
    }

    void Store() => Array.ForEach(colours, colour => colour.Store());
}
