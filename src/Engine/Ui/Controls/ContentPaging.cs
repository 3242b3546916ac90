using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// Pages side by side in a horizontal list, with a dot for each. A click on a dot opens its page; after a drag the list snaps to the
/// nearest page.
/// </summary>
public sealed class ContentPaging : Component, IFrame
{
    const string Paging = "Paging", Centering = "Centering";
    const float ElasticTime = 0.3f, DotsApart = 30;

    /// <summary>Seconds between two looks at the page that the list has come to.</summary>
    const float LookInterval = 0.1f;

    readonly record struct Page(Node Node, Node Dot);

    readonly ScrollList list;
    readonly float pageWidth;
    readonly Node row;
    readonly List<Page> pages = [];
    float sinceLook;

    /// <param name="row">The node on which the dots are centred.</param>
    public ContentPaging(ScrollList list, float pageWidth, Node row)
    {
        this.list = list;
        this.pageWidth = pageWidth;
        this.row = row;
        list.Grasped = static () => Tween.Stop(Paging, Centering);
        list.Dropped = Center;
    }

    /// <summary>Seconds of scrolling per page passed.</summary>
    public float OnePageScrollingTime { get; set; } = 0.2f;

    public int Selected { get; private set; }

    int Nearest => Math.Clamp((int)MathF.Round(list.Position / pageWidth), 0, Math.Max(0, pages.Count - 1));

    public void AddPage(Node newPage)
    {
        int number = pages.Count;
        var dot = row.Add(new Node("dot") { Scale = new(0.6f, 0.6f) });
        dot.Add(new Sprite("key/grey-dot"));
        dot.Add(new Button(Kit.Around(48, 60)));
        dot.Add(new UISimpleButton { NotFsmAction = () => OpenPage(number) });
        pages.Add(new(list.Add(newPage, pageWidth), dot));
        for (int i = 0; i < pages.Count; i++) pages[i].Dot.Position = new((i - (pages.Count - 1) / 2f) * DotsApart, 0);
        SetSelected(Selected);
    }

    public void Clear()
    {
        foreach (var page in pages) page.Dot.Destroy();
        pages.Clear();
        list.Clear();
    }

    public void SetSelected(int number)
    {
        Selected = number;
        for (int i = 0; i < pages.Count; i++) pages[i].Dot.Get<Sprite>()!.Picture = i == number ? "key/amber-dot" : "key/grey-dot";
    }

    /// <returns>The seconds that it takes.</returns>
    public float OpenPage(int pageToOpenNumber)
    {
        float time = Math.Abs(Selected - pageToOpenNumber) * OnePageScrollingTime;
        SetSelected(pageToOpenNumber);
        ScrollTo(pageToOpenNumber, time, Paging);
        return time;
    }

    /// <summary>Opens the page that contains the node.</summary>
    public IEnumerable<Wait> ScrollContentToItem(Node itemToScroll, Action? onComplete)
    {
        yield return Wait.RealSeconds(OpenPage(pages.FindIndex(page => page.Node == itemToScroll.Parent)));
        onComplete?.Invoke();
    }

    void Center()
    {
        if (list.Position >= 0 && list.Position <= pageWidth * pages.Count) ScrollTo(Nearest, ElasticTime, Centering);
    }

    void ScrollTo(int page, float time, string tag)
    {
        Tween.Stop(Paging, Centering);
        list.Velocity = 0;
        Tween.Value(time).From(list.Position).To(page * pageWidth).OnUpdate(at => list.Position = at)
            .Ease(EaseType.easeInOutSine).Tags(tag).Target(this).RealTime.Start();
    }

    public void OnFrame(float seconds)
    {
        sinceLook += Scene.Clock.RealDelta;
        if (sinceLook <= LookInterval || Tween.IsRunning(Paging)) return;
        sinceLook = 0;
        if (Nearest != Selected) SetSelected(Nearest);
    }

    protected override void OnDisabled() => Tween.Stop(this);
}
