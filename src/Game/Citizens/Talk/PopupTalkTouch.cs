using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;
using SparkVale.TownMap.Signs;

namespace SparkVale.Citizens;

/// <summary>A speech bubble, as large as its phrase needs. It moves aside, or under its speaker, where it couldn't be read.</summary>
public sealed class PopupTalkTouch : Sign
{
    const float TextSize = 19, MostWidth = 270, LeastWidth = 60, SideAir = 20, EndAir = 15, Tail = 20, TailScale = 0.7f;
    const int MostLines = 4;

    /// <summary>From a side of the cloud to where its tail may be.</summary>
    const float Corner = 36;

    readonly Action clicked;
    readonly Func<float> foot;
    Node frame = null!, body = null!;
    SKSize room;
    Panel cloud = null!;
    Label label = null!;
    Button button = null!;
    Node tail = null!;
    TalkPlace place;
    bool isHung;

    public string Phrase
    {
        get;
        set
        {
            field = value;
            if (Node != null) Fit();
        }
    } = "";

    /// <param name="foot">The height on the canvas at which the speaker stands.</param>
    public PopupTalkTouch(Action clicked, Func<float> foot) : base("Talk", default, SignOrder.Bubble + 1)
    {
        (this.clicked, this.foot) = (clicked, foot);
        Layer = SignLayer.Talk;
        IsInScenes = true;
    }

    static Motions Motions => Context.Current.Get<Motions>();

    public void Fade()
    {
        if (Node != null) Motions.Play("Talk.Dialog_fade", [body]);
    }

    protected override void Build(Node node)
    {
        frame = node.Add(new Node("Frame"));
        body = frame.Add(new Node("Bubble"));
        cloud = body.Add(new Panel("ui/bubble", default));
        tail = body.Put("ui/bubble-tail", 0, -Tail, TailScale).Node;
        label = body.Ink(Words.Plain(Phrase), 0, 0, TextSize, MostWidth, lines: MostLines);
        button = frame.Add(new Button(default) { IsSilent = true });
        frame.Add(new UISimpleButton { NotFsmAction = clicked });
        isHung = false;
        Fit();
        node.Add(new Watch(() =>
        {
            button.IsEnabled = !TownHolds.Scenes.IsHeld;
            KeepSize();
            if (isHung) KeepReadable();
            isHung = true; // from the next frame on its post has its place
        }));
        Motions.Play("Talk.Dialog_popup", [body]);
    }

    /// <summary>Where its cloud is on the canvas, once it is shown.</summary>
    public SKRect Box => BoxAt(place);

    void Fit()
    {
        label.Text = Phrase;
        var text = label.Layout.Size;
        room = new(Math.Max(text.Width, LeastWidth) + 2 * SideAir, text.Height + 2 * EndAir + Tail);
        KeepSize();
        place = default;
        if (isHung) KeepReadable();
        Arrange();
    }

    /// <summary>Other signs grow when the town is near, but a long phrase would leave the window.</summary>
    void KeepSize()
    {
        float grown = Node!.Parent!.Scale.X;
        (frame.Scale, Size) = (new(1 / grown), new(room.Width / grown, room.Height / grown));
    }

    /// <summary>It stays where it is while all of it can be read there. In a crowded corner it must at least be in the window.</summary>
    void KeepReadable()
    {
        var (board, view) = (Post!.Board, Context.Current.Get<Scene>().View);
        if (!TalkPlace.IsReadable(BoxAt(place), IsInSight)) place = TalkPlace.Find(BoxAt, IsInSight)
            ?? TalkPlace.Find(BoxAt, point => board.IsInSight(point, view)) ?? TalkPlace.Find(BoxAt, IsInWindow) ?? place;
        Arrange();

        bool IsInWindow(Vector2 point) => view.Contains(point.ToPoint());
        bool IsInSight(Vector2 point) => IsInWindow(point) && !board.HidesText(point);
    }

    /// <summary>Over the speaker's head, on the canvas.</summary>
    Vector2 Tip => Node!.Parent!.ToWorld(Node.Position + new Vector2(0, Size.Height / 2));

    SKRect BoxAt(TalkPlace at)
    {
        float top = at.IsBelow ? foot() + Tail : Tip.Y - room.Height;
        return SKRect.Create(Tip.X + at.Aside - room.Width / 2, top, room.Width, room.Height - Tail);
    }

    /// <summary>The bubble stands on the tip of its tail, or hangs from it. The cloud slides along the tail as far as it can.</summary>
    void Arrange()
    {
        float most = room.Width / 2 - Corner, slide = Math.Clamp(place.Aside, -most, most), end = place.IsBelow ? 1 : -1;
        body.Position = new(place.Aside - slide, room.Height / 2 + (place.IsBelow ? foot() - Tip.Y : 0));
        tail.Position = new(0, end * Tail);
        tail.Scale = new(TailScale, -end * TailScale);
        var box = SKRect.Create(slide - room.Width / 2, place.IsBelow ? Tail : -room.Height, room.Width, room.Height - Tail);
        if (cloud.Box != box) cloud.Box = box;
        label.Node.Position = new(box.MidX, box.MidY);
        box.Offset(body.Position.ToPoint());
        button.Area = box;
    }
}
