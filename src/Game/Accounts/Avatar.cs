using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Server;

namespace SparkVale.Game.Accounts;

/// <summary>A friend's picture, name and level. The picture is in the middle of the node; it is downloaded once and kept with the friend.</summary>
public sealed class Avatar : Component
{
    /// <summary>Pixels; a larger picture is not decoded.</summary>
    public const int LargestSide = 512;

    const float Side = 84, Rim = 7, NameLine = 60, NameRoom = 150;

    readonly Sprite standIn;
    readonly Node levelWrapper;

    public Avatar(Node node)
    {
        node.Put("ui/slot", 0, 0);
        standIn = node.Put("", 0, 0);
        standIn.Width = Side - 4 * Rim;
        node.Add(new Node("picture")).Add(new Photo(this));
        node.Edged(new(() => friend?.name ?? ""), 0, NameLine, size: 21, NameRoom, Kit.Dark);
        levelWrapper = node.Badge(new(() => $"{friend?.level}"), Side / 2 - Rim, Rim - Side / 2, isGreen: true);
    }

    public Friend? friend
    {
        get;
        set
        {
            field = value;
            if (IsAwake) Show();
        }
    }

    /// <summary>A download that has failed is tried again.</summary>
    protected override void OnEnabled() => Show();

    void Show()
    {
        if (friend is not { } shown) return;
        levelWrapper.IsActive = shown.level > 0;
        standIn.Picture = shown.IsBot ? "candle" : "lamp";
        // The callback holds on to shown, as this avatar may have another friend when the bytes
        // come. With ??= a second download that ends later is not even decoded; a failed one
        // leaves null, so the next Show asks again.
        if (shown is { image: null, imageUrl: { } url }) ServerIO.Instance.Download(url, bytes => shown.image ??= Decode(bytes));
    }

    /// <summary>Null for what is no picture, a broken one or too large a one.</summary>
    static SKImage? Decode(byte[]? bytes)
    {
        if (bytes is not { Length: > 0 }) return null;
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        // Checked before room for the pixels is allocated: 512 by 512 passes, 513 on either side
        // does not. A null codec fails the pattern too.
        if (codec?.Info is not { Width: <= LargestSide, Height: <= LargestSide } size) return null;
        using var pixels = new SKBitmap(size.Width, size.Height);
        return codec.GetPixels(pixels.Info, pixels.GetPixels()) == SKCodecResult.Success ? SKImage.FromBitmap(pixels) : null;
    }

    sealed class Photo(Avatar avatar) : Component, IDrawn, IPainted
    {
        static readonly SKRect box = Kit.Around(Side - 2 * Rim, Side - 2 * Rim);

        readonly SKRoundRect outline = new(box, 2 * Rim);
        readonly SKPaint paint = new();

        public void Draw(Painter painter)
        {
            // Paint relies on this check for its image.
            if (avatar.friend?.image != null) painter.Paint(this);
        }

        public void Paint(SKCanvas canvas, float alpha)
        {
            paint.Color = SKColors.White.Faded(alpha);
            canvas.Save();
            canvas.ClipRoundRect(outline, antialias: true);
            canvas.DrawImage(avatar.friend!.image, box, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
            canvas.Restore();
        }

        /// <summary>
        /// The image belongs to the friend and outlives this component, so only the outline and the
        /// paint are disposed.
        /// </summary>
        protected override void OnDestroyed()
        {
            outline.Dispose();
            paint.Dispose();
        }
    }
}
