namespace SparkVale.Engine;

/// <summary>Tweens for the interface: opacity, and sizes in a layout.</summary>
public static class TweenUUI
{
    public static TweenOpacityUUI ImageOpacity(Node image, float time, float delay = 0) => Opacity(image, time, delay);
    public static TweenOpacityUUI TextOpacity(Node text, float time, float delay = 0) => Opacity(text, time, delay);
    public static TweenOpacityUUI SpriteRendererOpacity(Node sprite, float time, float delay = 0) => Opacity(sprite, time, delay);

    /// <summary>Animates any other number, such as the height of a box.</summary>
    public static TweenOpacityUUI LayoutElement(Func<float> get, Action<float> set, float time, float delay = 0) => new(get, set, time, delay);

    static TweenOpacityUUI Opacity(Node node, float time, float delay) => new(() => node.Alpha, value => node.Alpha = value, time, delay);

    /// <summary>A missing start or end is the value at the start. It has no target: to stop it, keep it or give it a tag.</summary>
    public sealed class TweenOpacityUUI : Tween.Base
    {
        readonly Func<float> get;
        readonly Action<float> set;
        float? from, to;
        float start, end;

        internal TweenOpacityUUI(Func<float> get, Action<float> set, float time, float delay) : base(time, delay)
        {
            (this.get, this.set) = (get, set);
            Ease(Foundation.EaseType.linear);
        }

        public TweenOpacityUUI From(float value) { from = value; return this; }
        public TweenOpacityUUI To(float value) { to = value; return this; }

        public override void Reset()
        {
            base.Reset();
            (from, to) = (null, null);
        }

        private protected override void Init() => (start, end) = (from ?? get(), to ?? get());
        private protected override void Apply(float part) => set(start + (end - start) * part);
    }
}
