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
    Node body = null!;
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
        (this.clicked, Layer, IsInScenes) = (clicked, SignLayer.Talk, true);
    }

    static Motions Motions => Context.Current.Get<Motions>();

    public void Fade()
    {
        if (Node != null) Motions.Play("Talk.Dialog_fade", [body]);
    }

    protected override void Build(Node node)
    {
        body = node.Add(new Node("Bubble"));
        cloud = body.Add(new Panel("ui/bubble", default));
        body.Put("ui/bubble-tail", 0, -Tail, TailScale);
        label = body.Ink(Words.Plain(Phrase), 0, 0, TextSize, MostWidth, lines: MostLines);
        button = node.Add(new Button(default) { IsSilent = true });
        node.Add(new UISimpleButton { NotFsmAction = clicked });
        node.Add(new Watch(() => button.IsEnabled = !TownHolds.Scenes.IsHeld));
        Fit();
        Motions.Play("Talk.Dialog_popup", [body]);
    }

    /// <summary>The bubble stands on the tip of its tail.</summary>
    void Fit()
    {
        label.Text = Phrase;
        var text = label.Layout.Size;
        float width = Math.Max(text.Width, LeastWidth) + 2 * SideAir, height = text.Height + 2 * EndAir;
        Size = new(width, height + Tail);
        body.Position = new(0, Size.Height / 2);
        cloud.Box = SKRect.Create(-width / 2, -Size.Height, width, height);
        label.Node.Position = new(0, cloud.Box.MidY);
        button.Area = SKRect.Create(-width / 2, -Size.Height / 2, width, height);
    }
}
