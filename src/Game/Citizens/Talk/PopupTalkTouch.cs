using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;
using SparkVale.TownMap.Signs;

namespace SparkVale.Citizens;

/// <summary>A speech bubble, as large as its phrase needs.</summary>
public sealed class PopupTalkTouch : Sign
{
    const float TextSize = 19, MostWidth = 270, LeastWidth = 60, SideAir = 20, EndAir = 15, Tail = 20, TailScale = 0.7f;
    const int MostLines = 4;

    readonly Action clicked;
    Node frame = null!, body = null!;
    SKSize room;
    Panel cloud = null!;
    Label label = null!;
    Button button = null!;

    public string Phrase
    {
        get;
        set
        {
            field = value;
            if (Node != null) Fit();
        }
    } = "";

    public PopupTalkTouch(Action clicked) : base("Talk", default, SignOrder.Bubble + 1)
    {
        this.clicked = clicked;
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
        body.Put("ui/bubble-tail", 0, -Tail, TailScale);
        label = body.Ink(Words.Plain(Phrase), 0, 0, TextSize, MostWidth, lines: MostLines);
        button = frame.Add(new Button(default) { IsSilent = true });
        frame.Add(new UISimpleButton { NotFsmAction = clicked });
        Fit();
        node.Add(new Watch(() =>
        {
            button.IsEnabled = !TownHolds.Scenes.IsHeld;
            KeepSize();
        }));
        Motions.Play("Talk.Dialog_popup", [body]);
    }

    /// <summary>The bubble stands on the tip of its tail.</summary>
    void Fit()
    {
        label.Text = Phrase;
        var text = label.Layout.Size;
        float width = Math.Max(text.Width, LeastWidth) + 2 * SideAir, height = text.Height + 2 * EndAir;
        room = new(width, height + Tail);
        body.Position = new(0, room.Height / 2);
        cloud.Box = SKRect.Create(-width / 2, -room.Height, width, height);
        label.Node.Position = new(0, cloud.Box.MidY);
        button.Area = SKRect.Create(-width / 2, -room.Height / 2, width, height);
        KeepSize();
    }

    /// <summary>Other signs grow when the town is near, but a long phrase would leave the window.</summary>
    void KeepSize()
    {
        float grown = Node!.Parent!.Scale.X;
        (frame.Scale, Size) = (new(1 / grown), new(room.Width / grown, room.Height / grown));
    }
}
