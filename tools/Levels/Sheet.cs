/*
 * Paints the opening board of each level, with a caption of its goals and moves, into a grid and
 * saves it as one PNG. The static Draw sizes the surface and makes one Sheet per level, whose
 * corner matrix carries its place in the grid and the scale. The other Draw lays the pictures down
 * layer by layer, and every one of them goes through Put, which turns rows and columns into a
 * place on the surface. All sheets share one painter, whose Place is set anew before each picture
 * or text.
 */
using System.Numerics;
using SkiaSharp;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>Draws all levels small on one sheet, as they stand at the start.</summary>
sealed class Sheet(Painter painter, Matrix3x2 corner)
{
    const int Across = 8, Rows = GameFieldDescription.Rows, Columns = GameFieldDescription.Columns;
    /// <summary>
    /// Lengths before scaling: 76 for the side of a cell, as everywhere below. Only the surface
    /// size and the corner matrix apply Scale.
    /// </summary>
    const float Cell = 76, Scale = 0.32f, Margin = 60, Caption = 80;

    static readonly SKColor Ground = new(0x6F, 0x8F, 0x9F);

    public static int Draw(string[] names, string target)
    {
        var faults = new List<LevelFault>();
        var levels = LevelFolder.Read(names, faults);
        faults.ForEach(Console.WriteLine);
        string data = Path.Combine(LevelFolder.Root(), "tools/Pictures");
        using var pictures = new Pictures(Path.Combine(data, "out/atlas"));
        using var painter = new Painter(pictures);

        float width = Columns * Cell + Margin, height = Rows * Cell + Caption + Margin;
        // Rounds up to whole rows: 19 levels take (19 + 7) / 8 = 3 rows of 8, while 3 levels take
        // one row that is only 3 wide.
        int across = Math.Min(Across, levels.Count), down = (levels.Count + Across - 1) / Across;
        using var surface = SKSurface.Create(new SKImageInfo((int)(across * width * Scale), (int)(down * height * Scale)));
        surface.Canvas.Clear(Ground);
        painter.Draw(surface.Canvas, _ =>
        {
            for (int i = 0; i < levels.Count; i++)
            {
                // The division is of integers and comes first: level 9 stands in column 1 of row
                // 1. The scale is multiplied in after the shift, so the shift is scaled too.
                var corner = Matrix3x2.CreateTranslation(i % Across * width + Margin / 2, i / Across * height + Margin / 2);
                new Sheet(painter, corner * Matrix3x2.CreateScale(Scale)).Draw(levels[i].Name, levels[i].Level);
            }
        });
        using var image = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(target, image.ToArray());
        return faults.Count > 0 ? 1 : 0;
    }

    /// <summary>
    /// How far the board is moved right and up, counted in cells. Put reads it, so Draw sets it
    /// before the first picture.
    /// </summary>
    Vector2 shift;

    void Draw(string name, GameFieldDescription level)
    {
        // The constructor of Session opens the game and makes no move, and the fixed seed gives
        // the same start for the same level. Elements are taken from this game; carpets, portals,
        // ice, catchers, chains and fences come from the description.
        var field = new Session(level, 1).Game.GameFieldController;
        var cells = field.Cells.Where(cell => !cell.IsHole).ToList();
        var (right, up) = field.AlignGameField();
        shift = new(right, up);

        var goals = level.m_levelSettings!.m_targets!.Select(Rating.Describe);
        painter.Place = Matrix3x2.CreateTranslation(Columns * Cell / 2, Caption / 2) * corner;
        painter.Write($"{name}: {string.Join(", ", goals)} in {level.m_levelSettings.m_Turns}", 48, Ink.Light);

        // Each layer has a loop of its own, because later pictures cover earlier ones: in a single
        // loop the tile of one cell could cover what reaches over from its neighbour.
        foreach (var cell in cells) Put((cell.Row + cell.Column) % 2 == 0 ? "cell-dark" : "cell-light", cell.Row, cell.Column);
        foreach (var cell in cells)
            if (level.m_Cells![cell.Index].Carpet is var carpet and > 0) Put($"carpet-{(int)carpet}", cell.Row, cell.Column);
        foreach (var portal in level.m_Portals ?? [])
        {
            Put("portal-entry-1", portal.m_EntryRow, portal.m_EntryColumn);
            Put("portal-exit-1", portal.m_ExitRow, portal.m_ExitColumn);
        }
        // Goes from the outermost element inwards, so what is held is painted over its holder.
        foreach (var cell in cells)
            for (var view = cell.ElementView; view != null; view = view.Inner) PutElement(view.ElementModel, cell);
        foreach (var ice in level.m_Ice ?? []) Put($"ice-{(int)ice.m_Level}", ice.m_row, ice.m_column);
        foreach (var catcher in level.m_Catchers ?? [])
            if (catcher.m_HasBottomCatcher) Put("catcher-bottom", catcher.m_Row, catcher.m_Column);
        // Chains have one picture for both directions, turned a quarter when the cells lie in
        // different rows. Fences have a picture for each, and so are not turned.
        foreach (var chain in level.m_Chains ?? [])
            PutBetween($"chain-{(int)chain.m_Level}", turnWhenUpright: MathF.PI / 2,
                chain.m_FirstElementRow, chain.m_FirstElementColumn, chain.m_SecondElementRow, chain.m_SecondElementColumn);
        foreach (var fence in level.m_Fences ?? [])
        {
            string kind = fence.m_Type == FenceType.Destructible ? "fence" : "railing";
            // Cells of the same column lie one above the other, so the fence between them runs
            // across: (2, 3) and (3, 3) give "fence-across".
            bool isAcross = fence.m_FirstElementColumn == fence.m_SecondElementColumn;
            PutBetween(kind + (isAcross ? "-across" : "-down"), turnWhenUpright: 0,
                fence.m_FirstElementRow, fence.m_FirstElementColumn, fence.m_SecondElementRow, fence.m_SecondElementColumn);
        }
    }

    void PutElement(GameElementBase element, CellView cell)
    {
        // Null means that nothing is drawn. Stone levels count from 0 and their pictures from 1,
        // so level 0 is "stone-1"; box levels are used as they are. Pearl banks of more than 10
        // share the last picture.
        string? picture = element switch
        {
            GameElementColor chip => Name(chip.Color) + "_0",
            GameElementGun gun => $"gun-{Name(gun.Description.TouchColor)}-{gun.Description.Rotate.ToString().ToLowerInvariant()}",
            GameElementSuper super => super.SuperElementType switch
            {
                SuperElementType.SmallLightning_h => "small-lightning-across",
                SuperElementType.SmallLightning_v => "small-lightning-down",
                SuperElementType.BigLightning_h => "big-lightning-across",
                SuperElementType.BigLightning_v => "big-lightning-down",
                SuperElementType.FireRing => "fire-ring",
                SuperElementType.FireSpark => "fire-spark",
                _ => "fire-sphere",
            },
            BoxModel box => $"box-{(int)box.Level}",
            GameElementMultilevelStone stone => $"stone-{(int)stone.Level + 1}",
            GameElementChipMoves chip => Name(chip.Color) + "_0",
            GameElementFlower flower => $"flower-{Name(flower.FlowerColor)}-{(int)flower.CurrentGrade}",
            GameElementPearlBank bank => $"pearl-bank-{Math.Min(10, bank.LogicPearlCount)}",
            GameElementSecretsBox box => $"secrets-box-{Name(box.BoxColor)}",
            GameElementBee bee => $"bee-{Name(bee.BeeColor)}",
            GameElementGift { IsMainCell: false } => null,
            _ => element.GetElementType() switch
            {
                ElementType.Stone => "stone",
                ElementType.Granite => "granite-2",
                ElementType.Diamond => "diamond-1",
                ElementType.Lamp => "lamp-0",
                ElementType.Weight => "weight",
                ElementType.Balloon => "balloon",
                ElementType.Bear => "bear-asleep",
                ElementType.StarBonus => "bonus-star",
                ElementType.CrystalBall => "ball-clear",
                ElementType.Sand => "sand",
                ElementType.SandBank => "sand-bank",
                ElementType.Crowd => "crowd-waiting",
                ElementType.Gift => "gift",
                _ => null, // ice is drawn over what it holds
            },
        };
        if (picture == null) return;
        // A gift is drawn once, from its main cell, and centred on the corner that this cell
        // shares with those to the right and below: row 5, column 2 becomes 4.5 and 2.5.
        float half = element is GameElementGift ? 0.5f : 0;
        Put(picture, cell.Row - half, cell.Column + half);
        if (element is GameElementChipMoves moves) Put($"chip-moves-{moves.Turns}", cell.Row, cell.Column);
    }

    static string Name(Color color) => color.ToString().ToLowerInvariant();

    /// <summary>
    /// Puts the picture halfway between two cells: columns 3 and 4 give 3.5. Dividing by 2f keeps
    /// the half.
    /// </summary>
    void PutBetween(string picture, float turnWhenUpright, int row, int column, int otherRow, int otherColumn) =>
        Put(picture, (row + otherRow) / 2f, (column + otherColumn) / 2f, row == otherRow ? 0 : turnWhenUpright);

    void Put(string picture, float row, float column, float turn = 0)
    {
        // Turns first, about the picture's own origin, then moves, then goes to the sheet's
        // corner; another order would swing the picture away from its cell. Rows count upwards but
        // y grows downwards, so the row is subtracted: without a shift, column 0 of the top row
        // has its centre at x = 38 and y = 80 + 38 = 118.
        painter.Place = Matrix3x2.CreateRotation(turn)
            * Matrix3x2.CreateTranslation((column + shift.X + 0.5f) * Cell, Caption + (Rows - 0.5f - row - shift.Y) * Cell) * corner;
        painter.Put(picture);
    }
}
