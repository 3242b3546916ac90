/*
 * Shows a collection item in two sizes. The small view builds its picture, badge and button once,
 * in its constructor, and afterwards changes only its glow and the hover scale. The window is
 * drawn anew in OnOpening from the item that Init stored, and closing it leads back to the
 * collections window.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Quests;

namespace SparkVale.Game.Collections;

/// <summary>An item in its place, with how many the player owns. One that is not found yet is a dark shape.</summary>
public sealed class CollectionSingleItem : Component
{
    const float Side = 92, HighlightTime = 1, GlowSize = 0.8f;

    static readonly SKColor unfound = SKColors.Black.WithAlpha(102);

    /// <summary>
    /// Invisible until Highlight drives its alpha.
    /// </summary>
    readonly Node glow;

    /// <param name="node">At the middle of its place.</param>
    public CollectionSingleItem(Node node, CollectionItemDescription item, Action clicked, bool showsCount = true)
    {
        Description = item;
        node.Fill("ui/dish", Kit.Around(Side, Side));
        glow = node.Put("ui/glow", 0, 0, GlowSize).Node;
        glow.Alpha = 0;
        var face = node.Put(item.Id, 0, 0);
        if (item.Count <= 0) face.Tint = unfound;
        if (showsCount) node.Badge(Words.Plain($"{item.Count}"), Side / 2 - 10, Side / 2 - 10, isGreen: true).Alpha = item.Count > 0 ? 1 : 0.45f;
        node.Add(new Button(Kit.Around(Side, Side))).AddLook(state => face.Node.Scale = new(state == ButtonState.Hovered ? 1.1f : 1));
        node.Add(new UISimpleButton { NotFsmAction = clicked });
    }

    public CollectionItemDescription Description { get; }

    /// <summary>Its place lights up and fades again.</summary>
    public void Highlight()
    {
        // A second call while the glow runs is ignored, so it doesn't start over.
        if (Tween.IsRunning(Node)) return;
        // The value runs from 0 to 2 and is folded at 1: 0.5 and 1.5 both give 0.5, so one tween
        // covers the rise and the fall.
        Tween.Value(2 * HighlightTime).From(0).To(2).OnUpdate(way => glow.Alpha = Ease.easeInOutQuad(Math.Min(way, 2 - way)))
            .Target(Node).RealTime.Start();
    }

    /// <summary>
    /// Highlight registers its tween under the same node, which is how it is found here.
    /// </summary>
    public void StopHighlighting() => Tween.Stop(Node);
}

/// <summary>A found item, large, and what is written on it.</summary>
public sealed class CollectionItemInfoWindow : GameWindow
{
    public const string WindowName = "CollectionItemInfoWindow";

    const float PictureLine = 236, PictureSize = 1.9f, PlaceAboveBottom = 32;

    static readonly SKRect sheet = SKRect.Create(350, 316, 580, 250);

    CollectionItemDescription item = new();

    /// <summary>Call it before each <see cref="GameWindow.Show"/>.</summary>
    public void Init(CollectionItemDescription itemDescr) => item = itemDescr;

    protected override void OnOpening()
    {
        Page.Clear();
        Frame(width: 680, height: 510, item.NameTerm);
        Page.Put(item.Id, Middle, PictureLine, PictureSize);
        Page.Fill("ui/card", sheet);
        // The place is optional: without a text for its term that line is left out. With one, the
        // description moves up by 16, from 441 to 425, to make room.
        bool hasPlace = Context.Current.Get<Terms>().Find(item.PlaceTerm) != null;
        Page.Ink(item.DescId, sheet.MidX, sheet.MidY - (hasPlace ? PlaceAboveBottom / 2 : 0), size: 24, sheet.Width - 60, lines: 6);
        if (hasPlace) Page.Ink(item.PlaceTerm, sheet.MidX, sheet.Bottom - PlaceAboveBottom, size: 19, sheet.Width - 60, color: Kit.Heading);
    }

    protected override void OnCloseClicked()
    {
        DialogsManager.Show<CollectionsWindow>();
        Hide();
    }
}
