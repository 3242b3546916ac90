namespace SparkVale.Tutorials;

/// <summary>Where a speaker stands on the window's lower edge, with the bubble beside or above them.</summary>
/// <param name="Inset">From the window's side.</param>
readonly record struct BubblePlace(bool IsRight, float Inset, bool IsAbove)
{
    public const float BustSize = 0.72f;
    const float BustWidth = 236, BustHeight = 280, Margin = 14, Tail = 26, Foot = 44;

    /// <summary>Clear of the HUD's buttons along the left edge, and of an arrow beside them too.</summary>
    const float PastButtons = 92, PastArrow = 250;

    static readonly SKSize beside = new(540, 136), above = new(226, 256);

    /// <summary>The best first.</summary>
    public static readonly BubblePlace[] All =
    [
        new(IsRight: false, Inset: 0, IsAbove: false),
        new(IsRight: false, PastButtons, IsAbove: false),
        new(IsRight: false, PastArrow, IsAbove: false),
        new(IsRight: true, Inset: 0, IsAbove: false),
        new(IsRight: false, Inset: 0, IsAbove: true),
        new(IsRight: true, Inset: 0, IsAbove: true),
    ];

    public SKRect Bust(SKRect view) => Put(view, Margin, 0, new(BustWidth, BustHeight));

    public SKRect Bubble(SKRect view) => IsAbove ? Put(view, Margin, BustHeight + Tail, above) : Put(view, Margin + BustWidth + Tail, Foot, beside);

    /// <summary>How much of a box the speaker and the bubble hide, in square points.</summary>
    public float Covers(SKRect view, SKRect box) => Area(SKRect.Intersect(Bust(view), box)) + Area(SKRect.Intersect(Bubble(view), box));

    SKRect Put(SKRect view, float fromSide, float fromFloor, SKSize size) => SKRect.Create(
        new(IsRight ? view.Right - Inset - fromSide - size.Width : view.Left + Inset + fromSide, view.Bottom - fromFloor - size.Height), size);

    static float Area(SKRect box) => box.Width * box.Height;
}
