/*
 * Lists the library's items by tab and opens the one whose button is pressed. OnOpening takes a
 * snapshot of the items, so a puzzle finished later shows up at the next opening, and rebuilds the
 * whole page. The tab strip calls Fill, which lays a Row for each item of that tab from the
 * snapshot. A row's button goes to Open, which hands the item's puzzle or story to another window
 * and shows that.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;
using SparkVale.Quests;

namespace SparkVale.Game.Library;

/// <summary>What can be read or watched again, in three tabs.</summary>
public sealed class LibraryWindow(LibraryManager library) : GameWindow
{
    public const string WindowName = "LibraryWindow";

    const float TabsX = 312, TabsY = 204, TabWidth = 214, NoticeApart = 54;

    /// <summary>Within a row, from its upper left.</summary>
    const float RowHeight = 70, RowsApart = 76, IconX = 44, TextX = 86, TextRoom = 360, TitleLine = 24, DescriptionLine = 49, ButtonFromEnd = 82;

    static readonly SKRect frame = new(254, 84, 1026, 650), card = SKRect.Create(300, 202, 680, 400);
    static readonly SKRect rows = SKRect.Create(318, 214, 644, 376), scrollBar = SKRect.Create(944, 220, 14, 364);

    /// <summary>What a scroll bar takes from the rows.</summary>
    const float BarRoom = 34;

    ScrollList list = null!;
    Node empty = null!;
    /// <summary>
    /// What the tabs choose from, replaced at each opening.
    /// </summary>
    LibraryItem[] items = [];

    public Tabs Tabs { get; private set; } = null!;

    protected override void OnOpening()
    {
        // Read to the end at once, so the warnings of ItemsWithTab come once for an opening and
        // not at each change of tab.
        items = [.. ItemsWithTab()];
        Page.Clear();
        Frame(frame, "ui_library_title");
        Page.Fill("ui/card", card);
        list = Page.List(rows);
        Page.ScrollBar(list, scrollBar);
        empty = Page.Add(new Node("empty", card.MidX, card.MidY));
        empty.Put("book", 0, -NoticeApart, size: 1.8f);
        empty.Ink("ui_library_empty", 0, NoticeApart, size: 22, rows.Width, color: Kit.Heading, lines: 2);
        // Fill uses the list and the empty notice, so both are made before the strip. Index 0
        // becomes History, 1 Citizens and 2 Tales: the captions must keep the order of the enum,
        // with None before them.
        Tabs = Page.Tabs(TabsX, TabsY, TabWidth, ["ui_library_comics", "ui_library_books", "ui_library_scrolls"],
            tab => Fill(LibraryTabs.History + tab));
        // Distinct keeps one loan for a face that speaks in several stories, and names without a
        // portrait are passed over.
        foreach (var who in items.SelectMany(Faces).Distinct().Where(Portraits.HasPortrait)) Page.Add(new AtlasLoan(Portraits.AtlasOf(who)));
    }

    /// <summary>Who is seen on a book and in it. They are read before somebody opens it.</summary>
    static IEnumerable<CitizenName> Faces(LibraryItem item) => [item.CitizenName, .. item.Story?.Lines.Select(line => line.CharacterName) ?? []];

    /// <summary>The shelves end at an item without a tab.</summary>
    IEnumerable<LibraryItem> ItemsWithTab()
    {
        // The scrolls come last in LibraryItems, so an item without a tab among those before them
        // keeps them out as well.
        foreach (var item in library.LibraryItems)
        {
            if (item.Tab == LibraryTabs.None)
            {
                Log.Warning("Some item on Library window not created. Reason: tab not selected.");
                yield break;
            }
            // This warning and the next only report; the item still gets its row.
            if (item is { Icon: "", CitizenName: CitizenName.None }) Log.Warning("Icon for library item is not setted.");
            if (item.Type == LibraryItemTypes.None) Log.Warning("Button for library item is not setted.");
            yield return item;
        }
    }

    void Fill(LibraryTabs tab)
    {
        list.Clear();
        LibraryItem[] shown = [.. items.Where(item => item.Tab == tab)];
        // Four rows take 304 of the 376 and keep the full width of 644; five need 380, so the bar
        // appears and they shrink to 610.
        float width = rows.Width - (shown.Length * RowsApart > rows.Height ? BarRoom : 0);
        foreach (var item in shown) Row(list.Add(new Node(item.Title), RowsApart), item, width);
        empty.IsActive = list.Length == 0;
    }

    static void Row(Node row, LibraryItem item, float width)
    {
        row.Fill("ui/row", 0, 0, width, RowHeight);
        // A picture goes before a face; with neither, the place stays blank.
        if (item.Icon != "") row.Put(item.Icon, IconX, RowHeight / 2, size: 0.8f);
        else if (item.CitizenName != CitizenName.None) row.Bust(item.CitizenName, IconX, RowHeight / 2, size: 0.17f);
        row.Ink(item.Title, TextX, TitleLine, size: 21, TextRoom, SKTextAlign.Left);
        row.Ink(item.Description, TextX, DescriptionLine, size: 16, TextRoom, SKTextAlign.Left, Kit.Heading);
        // An item whose id named nothing has nothing to open, so it stays a row without a button.
        if (item is { Puzzle: null, Story: null }) return;
        // The caption follows the item's type, while Open goes by what is linked to it.
        string caption = item.Type == LibraryItemTypes.Comics ? "watch_button_library_window" : "read_button_library_window";
        row.Key(width - ButtonFromEnd, RowHeight / 2 - 3, width: 140, caption, () => Open(item), isSmall: true);
    }

    static void Open(LibraryItem item)
    {
        // Rows without puzzle and story have no button, so the other branch has a story.
        if (item.Puzzle != null)
        {
            DialogsManager.Get<ComicsWindowUGUI>().Puzzle = item.Puzzle;
            DialogsManager.Show<ComicsWindowUGUI>();
        }
        else
        {
            // Set before Show, because the scroll window reads its story while it opens.
            DialogsManager.Get<LibraryScrollWindow>().CurrentStory = item.Story;
            DialogsManager.Show<LibraryScrollWindow>();
        }
    }
}
