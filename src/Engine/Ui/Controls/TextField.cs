/*
 * Edits one line of text at a caret. A press activates the field, which subscribes Write and
 * Answer to the scene's input; both make their edits through Change, which also moves the caret
 * and reports the new text. OnFrame gives up the focus on a press elsewhere, blinks the caret and
 * shifts the line so that the caret stays visible.
 */
namespace SparkVale.Engine;

/// <summary>A text field of one line. It takes the keyboard from a click on it until a click elsewhere.</summary>
public sealed class TextField : TouchArea, IFrame
{
    const float Margin = 18, LetterSize = 24, Blink = 0.53f;

    readonly int mostLetters;
    readonly Panel frame;
    readonly Node line;
    readonly Caret caret;
    string text = "";
    /// <summary>
    /// Index of the letter after the caret, from 0 to the length of the text.
    /// </summary>
    int place;
    /// <summary>
    /// When the caret was last used; the blinking counts from here, so it is visible right after a
    /// key or click.
    /// </summary>
    double touched;
    bool isActive;

    /// <param name="node">In the middle of the field.</param>
    public TextField(Node node, float width, string text, int mostLetters) : base(Kit.Around(width, 48))
    {
        this.mostLetters = mostLetters;
        frame = node.Add(new Panel("ui/field", Area));
        var page = node.Add(new Node("page") { Clip = SKRect.Inflate(Area, -Margin / 2, -3) });
        line = page.Add(new Node("line"));
        line.Add(new Label(() => Text, LetterSize, Engine.Ink.Dark) { Align = SKTextAlign.Left });
        caret = line.Add(new Node("caret")).Add(new Caret());
        Text = text;
        Pressed = Press;
    }

    /// <summary>Setting it applies no length limit and raises no event.</summary>
    public string Text
    {
        get => text;
        set => (text, place) = (value, value.Length);
    }

    /// <summary>Called when the player changes the text.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Called when the player presses Enter.</summary>
    public Action<string>? Submitted { get; set; }

    /// <summary>Whether it has the keyboard focus.</summary>
    public bool IsActive
    {
        get => isActive;
        set
        {
            // Without this, setting true twice would subscribe the handlers twice and each letter
            // would be typed double.
            if (isActive == value) return;
            isActive = value;
            frame.Picture = value ? "ui/field-active" : "ui/field";
            var input = Scene.Input;
            if (value)
            {
                input.TextTyped += Write;
                input.KeyPressed += Answer;
                touched = Scene.Clock.Now;
            }
            else
            {
                input.TextTyped -= Write;
                input.KeyPressed -= Answer;
            }
        }
    }

    /// <summary>
    /// Also unsubscribes from the input, so a disabled field receives no more keys.
    /// </summary>
    protected override void OnDisabled() => IsActive = false;

    void Press(Pointer pointer)
    {
        IsActive = true;
        float at = pointer.On(line).X;
        // The caret passes each letter whose middle lies left of the click. With letters 10 wide,
        // a click at 14 passes the first middle, 5, but not the second, 15, and ends at 1.
        place = 0;
        while (place < text.Length && (WidthTo(place) + WidthTo(place + 1)) / 2 < at) place++;
        touched = Scene.Clock.Now;
    }

    float WidthTo(int letter) => letter == 0 ? 0 : Lettering.Width(text[..letter], LetterSize);

    void Write(string typed)
    {
        // Take yields nothing for a count of zero or less, so a text set longer than the limit
        // stays whole but accepts no more letters.
        string room = string.Concat(typed.Where(letter => !char.IsControl(letter)).Take(mostLetters - text.Length));
        if (room != "") Change(place, 0, room);
    }

    void Answer(Key key)
    {
        touched = Scene.Clock.Now;
        switch (key)
        {
            case Key.Left: place = Math.Max(0, place - 1); break;
            case Key.Right: place = Math.Min(text.Length, place + 1); break;
            case Key.Home: place = 0; break;
            case Key.End: place = text.Length; break;
            case Key.Backspace when place > 0: Change(place - 1, 1, ""); break;
            case Key.Delete when place < text.Length: Change(place, 1, ""); break;
            case Key.Enter: Submitted?.Invoke(text); break;
        }
    }

    void Change(int at, int removed, string added)
    {
        text = text.Remove(at, removed).Insert(at, added);
        place = at + added.Length;
        touched = Scene.Clock.Now;
        Changed?.Invoke(text);
    }

    public void OnFrame(float seconds)
    {
        foreach (var pointer in Scene.Input.Pointers)
            if (pointer.IsPressed && pointer.Held != this) IsActive = false;
        float at = WidthTo(place), room = Area.Width - Margin * 2;
        caret.IsEnabled = IsActive && (Scene.Clock.Now - touched) % (Blink * 2) < Blink;
        caret.Node.Position = new(at, 0);
        // With a width of 200 the room is 164; a caret at 200 shifts the line left by 36, which
        // puts the caret at the right margin.
        line.Position = new(Area.Left + Margin - Math.Max(0, at - room), 0); // the caret stays in sight
    }

    sealed class Caret : Component, IDrawn, IPainted
    {
        readonly SKPaint paint = new() { Color = Kit.Heading };

        public void Draw(Painter painter) => painter.Paint(this);

        public void Paint(SKCanvas canvas, float alpha)
        {
            paint.Color = Kit.Heading.Faded(alpha);
            canvas.DrawRect(-1, -14, 2, 28, paint);
        }

        protected override void OnDestroyed() => paint.Dispose();
    }
}
