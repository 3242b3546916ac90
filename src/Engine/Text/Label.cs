using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>Text at the node's position. It is laid out when it changes, not in each frame.</summary>
public sealed class Label : Component, IDrawn
{
    readonly Func<string>? live;
    string text = "";
    (string Term, object?[] Values, string? Language)? said;
    TextStyle style;
    TextLayout? layout;

    public Label(string text, TextStyle style) => (this.text, this.style) = (text, style);

    /// <param name="text">Called in each frame, so that the text is never out of date.</param>
    public Label(Func<string> text, TextStyle style) => (live, this.style) = (text, style);

    public Label(string text, float size, Ink ink) : this(text, new TextStyle(size, ink)) { }
    public Label(Func<string> text, float size, Ink ink) : this(text, new TextStyle(size, ink)) { }

    public TextStyle Style
    {
        get => style;
        set
        {
            if (style == value) return;
            style = value;
            Forget();
        }
    }

    public Ink Ink { get => style.Ink; set => Style = style with { Ink = value }; }
    public float Size { get => style.Size; set => Style = style with { Size = value }; }
    public Weight? Weight { get => style.Weight; set => Style = style with { Weight = value }; }
    public SKTextAlign Align { get => style.Align; set => Style = style with { Align = value }; }
    public Edge From { get => style.From; set => Style = style with { From = value }; }
    public float Width { get => style.Width; set => Style = style with { Width = value }; }
    public int Lines { get => style.Lines; set => Style = style with { Lines = value }; }
    public Arch? Arch { get => style.Arch; set => Style = style with { Arch = value }; }
    public bool IsRich { get => style.IsRich; set => Style = style with { IsRich = value }; }

    public string Text
    {
        get
        {
            if (live != null) Show(live());
            else if (said is { } term && Context.Current.Find<Terms>() is { } terms && terms.Language != term.Language)
            {
                said = term with { Language = terms.Language };
                Show(terms.Translate(term.Term, term.Values));
            }
            return text;
        }
        set
        {
            said = null;
            Show(value);
        }
    }

    /// <summary>Shows a term in the player's language, and follows changes of the language.</summary>
    /// <param name="values">For the placeholders in its text; a <see cref="Term"/> among them is translated too.</param>
    public Label Say(string term, params object?[] values)
    {
        (said, text) = ((term, values, null), term);
        Forget();
        return this;
    }

    /// <summary>The laid-out text, for fitting other nodes to it.</summary>
    public TextLayout Layout
    {
        get
        {
            string shown = Text; // may forget the layout
            return layout ??= new(shown, style);
        }
    }

    public void Draw(Painter painter) => painter.Write(Layout);

    void Show(string value)
    {
        if (text == value) return;
        text = value;
        Forget();
    }

    void Forget()
    {
        layout?.Dispose();
        layout = null;
    }

    protected override void OnDestroyed() => Forget();
}
