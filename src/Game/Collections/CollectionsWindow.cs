/*
 * The window in which players look through found items and assemble composites. OnOpening rebuilds
 * everything: the shelf of pages on the left, then the node on the right, which
 * SelectCompositeItem clears and redraws at each choice. Both sides are linked by part ids, as a
 * click on a part turns the shelf to the same item. Assembling closes the window and leaves the
 * building to the callback.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Collections;

/// <summary>On the left the items that can be found, page by page; on the right what they make, one composite at a time.</summary>
/// <param name="assemble">Gives a composite's building, once the window is on its way out.</param>
public sealed class CollectionsWindow(GameCollectionsManager collections, TownContent town, Action<CollectionCompositeItemDescription> assemble)
    : GameWindow
{
    public const string WindowName = "CollectionsWindow";

    const int MaxSingleItemsOnPage = 12, InRow = 3;
    const float DotsLine = 624, ColumnX = 648, SlotsApart = 136, NeighbourSize = 0.72f, ShiftAway = 218;
    const float TitleLine = 182, TextLine = 256, PrestigeLine = 328, PartsLine = 430, PartsApart = 102, ButtonLine = 552;

    static readonly SKRect frame = new(150, 70, 1130, 660), shelf = new(196, 140, 550, 610), details = new(740, 140, 1084, 610);
    static readonly SKRect slot = Kit.Around(140, 140);

    /// <summary>
    /// The views on the shelf, from all pages. Those of a composite's parts are not in here, so a
    /// search by id finds the one to scroll to.
    /// </summary>
    readonly List<CollectionSingleItem> singles = [];
    ContentPaging paging = null!;
    Node chosen = null!;
    /// <summary>
    /// Index into Composites of the one shown large.
    /// </summary>
    int middle;

    IReadOnlyList<CollectionCompositeItemDescription> Composites => collections.CurrentCollectionCompositeItems;

    /// <summary>
    /// Null when there are no composites.
    /// </summary>
    public CollectionCompositeItemDescription? Selected => Composites.ElementAtOrDefault(middle);

    /// <summary>
    /// An unknown id gives -1, which SelectCompositeItem ignores.
    /// </summary>
    public void SelectCompositeItemByDescription(CollectionCompositeItemDescription item) =>
        SelectCompositeItem(IndexOf(other => other.Id == item.Id));
    public void ShiftCompositeItemsUp() => SelectCompositeItem(middle + 1);
    public void ShiftCompositeItemsDown() => SelectCompositeItem(middle - 1);

    public void SelectCompositeItem(int index)
    {
        // Steps past either end stop here and leave the view as it is, so callers needn't check
        // the range.
        if (index < 0 || index >= Composites.Count) return;
        middle = index;
        chosen.Clear();
        // The chosen one sits at 375 with its neighbours at 239 and 511; Slot skips those that
        // don't exist.
        for (int step = -1; step <= 1; step++) Slot(middle + step, details.MidY + step * SlotsApart);
        if (middle > 0) Arrow(side: -1, ShiftCompositeItemsDown);
        if (middle < Composites.Count - 1) Arrow(side: 1, ShiftCompositeItemsUp);
        Describe(Composites[middle]);

        void Arrow(int side, Action shift) =>
            chosen.DotKey(ColumnX, details.MidY + side * ShiftAway, "next", shift).Node.Find("cap")!.Turn = side * 90;
    }

    /// <summary>Turns to the page of a part, and lights it up there.</summary>
    public void HighlightSingleItem(string id)
    {
        // The glow is passed on as a callback for the scrolling, since the item may be on another
        // page.
        if (singles.Find(view => view.Description.Id == id) is { } single)
            Scene.Routines.Start(this, paging.ScrollContentToItem(single.Node, single.Highlight));
    }

    public void StopHighlightingSingleItems() => singles.ForEach(static view => view.StopHighlighting());

    public void AssembleCompositeItem()
    {
        // Checked again here, because the method is public and can be called without the key.
        if (Selected is not { } item || !collections.CanAssembleComposite(item)) return;
        Hide();
        assemble(item);
    }

    protected override void OnOpening()
    {
        Page.Clear();
        singles.Clear();
        Frame(frame, "ui_collections_title");
        Page.Fill("ui/card", shelf);
        var list = Page.List(shelf, isAcross: true);
        // Twelve to a page in four rows of three: 25 items make three pages, the last with one
        // item.
        var pages = collections.CurrentCollectionSingleItems.Chunk(MaxSingleItemsOnPage).ToArray();
        var dots = Page.Add(new Node("dots", shelf.MidX, DotsLine));
        paging = list.Node.Add(new ContentPaging(list, shelf.Width, dots));
        foreach (var items in pages) paging.AddPage(PageOf(items));
        dots.IsActive = pages.Length > 1;
        paging.SetSelected(0);
        chosen = Page.Add(new Node("composite"));
        // The first composite that is ready comes up. With none ready it is the second, which has
        // neighbours on both sides if there are three or more; a single one gives index 0, and an
        // empty list -1, which is ignored.
        int ready = IndexOf(collections.CanAssembleComposite);
        SelectCompositeItem(ready >= 0 ? ready : Math.Min(1, Composites.Count - 1));
    }

    protected override void OnClosing() => StopHighlightingSingleItems();

    int IndexOf(Predicate<CollectionCompositeItemDescription> matches) => Composites.ToList().FindIndex(matches);

    Node PageOf(CollectionItemDescription[] items)
    {
        var page = new Node("page");
        // The shelf less a margin of 8 on each side, split into cells of about 112.7 by 113.5.
        // Item 4 falls in the second column and row, with its middle near 177, 178.
        float across = (shelf.Width - 16) / InRow, down = (shelf.Height - 16) / (MaxSingleItemsOnPage / InRow);
        foreach (var (i, item) in items.Index())
        {
            var place = page.Add(new Node(item.Id, 8 + (i % InRow + 0.5f) * across, 8 + (i / InRow + 0.5f) * down));
            singles.Add(place.Add(new CollectionSingleItem(place, item, () => Read(item))));
        }
        return page;
    }

    void Read(CollectionItemDescription item)
    {
        if (item.Count <= 0)
        {
            AlertMessage.Show(Terms.Text("alert_collection_item_is_not_found"));
            return;
        }
        // Init must precede Show, as the info window draws the stored item when it opens.
        DialogsManager.Get<CollectionItemInfoWindow>().Init(item);
        DialogsManager.Show<CollectionItemInfoWindow>();
        Hide();
    }

    void TellMissing(CollectionCompositeItemDescription item)
    {
        // An id that the manager doesn't know counts as missing too. With 5 parts of which 3 are
        // found, the message gets 5 and 2.
        int missing = item.Parts.Count(id => collections.GetSingleItem(id) is not { Count: > 0 });
        AlertMessage.Show(Terms.Text("alert_collection_assemble_is_not_complete", item.Parts.Count, missing));
    }

    void Slot(int index, float y)
    {
        if (Composites.ElementAtOrDefault(index) is not { } item) return;
        var place = chosen.Add(new Node(item.Id, ColumnX, y) { Scale = new(index == middle ? 1 : NeighbourSize) });
        place.Fill(index == middle ? "ui/day-today" : "ui/day-coming", slot);
        // Without a known building the slot stays, but has no icon.
        if (town.FindObject(item.BuildingReward.Id) is { } kind)
            place.Add(new Node("icon")).Add(new MapObjectIcon(kind, 1, SKRect.Inflate(slot, -20, -20)));
        if (item.Count > 0) place.Put("icon/done-40", slot.Right - 20, slot.Bottom - 22);
        place.Add(new Button(slot));
        place.Add(new UISimpleButton { NotFsmAction = () => SelectCompositeItem(index) });
    }

    /// <summary>
    /// Relies on SelectCompositeItem having cleared the node, since it only adds to it.
    /// </summary>
    void Describe(CollectionCompositeItemDescription item)
    {
        float x = details.MidX, room = details.Width - 36;
        chosen.Fill("ui/card", details);
        chosen.Ink(item.DescId, x, TextLine, size: 20, room, lines: 3);
        if (town.FindObject(item.BuildingReward.Id) is { } kind)
        {
            chosen.Ink(kind.NameTerm, x, TitleLine, size: 25, room, color: Kit.Heading);
            chosen.Put(Award.PrestigeIcon, x - 26, PrestigeLine, size: 0.65f);
            chosen.Ink(Words.Plain($"{kind.GetFirstLevel().Cost.Prestige}"), x, PrestigeLine, size: 24, room: 80, SKTextAlign.Left);
        }
        // Shrinks the row when it is too wide for the room of 308: three parts take 306 and keep
        // their size, four take 408 and are scaled to about 0.75.
        var parts = chosen.Add(new Node("parts", x, PartsLine) { Scale = new(Math.Min(1, room / (PartsApart * Math.Max(1, item.Parts.Count)))) });
        foreach (var (i, id) in item.Parts.Index())
        {
            // Centres the row on its node: four parts stand at -153, -51, 51 and 153.
            var place = parts.Add(new Node("part", (i - (item.Parts.Count - 1) / 2f) * PartsApart, 0));
            if (collections.GetSingleItem(id) is { } part)
                place.Add(new CollectionSingleItem(place, part, () => HighlightSingleItem(id), showsCount: false));
            else Log.Error($"Couldn't find part {id} of composite item");
        }

        // An assembled composite gets a text in place of the key. An incomplete one keeps a grey
        // key that can still be pressed, to tell how many parts are missing.
        if (item.Count > 0) chosen.Ink("ui_collections_assembled", x, ButtonLine, size: 28, room, color: Kit.Heading);
        else if (collections.CanAssembleComposite(item)) chosen.Key(x, ButtonLine, width: 250, "ui_collections_assemble", AssembleCompositeItem);
        else chosen.Key(x, ButtonLine, width: 250, "ui_collections_assemble", () => TellMissing(item), Tone.Grey);
    }
}
