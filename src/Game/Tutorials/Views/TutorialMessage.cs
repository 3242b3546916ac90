using System.Numerics;
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Ui;
using SparkVale.Quests;

namespace SparkVale.Tutorials;

/// <summary>
/// A speaker with a bubble. It finds its place by itself: never over the arrow or its target, nor over the house that it speaks of if it
/// can, and over as little of an open window and of the HUD as possible. It moves when one of these, the bottom panel or what a citizen says
/// comes under it. All of it runs on real time.
/// </summary>
public sealed class TutorialMessage(TutorialArrow arrow) : Component, ILayout
{
    /// <summary>Seconds in which it comes, changes its text or goes, and in which a click on a new text does not count yet.</summary>
    public const float MessageAppearTime = 0.6f;

    /// <summary>It grows so large while one text gives way to the next.</summary>
    const float Pop = 1.25f;

    const float TextSize = 23, TextY = 3, Padding = 20, ItemRoom = 76;
    const float Waist = 195;

    /// <summary>Hiding a point of the HUD is so much worse than hiding one of a window. A sliver of the target is worse than all.</summary>
    const float HudWeight = 4;

    Func<string> text = () => "";
    string? item;
    BubblePlace place;
    (CitizenName Who, BubblePlace Place, SKRect View)? standing;
    string language = "";
    Node? speaker, bubble, pressToContinue;
    float change = 1, asking;

    /// <summary>Where the bubble belongs, and the way to where it was seen last.</summary>
    Vector2 home, back;

    public CitizenName Character { get; private set; }

    /// <summary>From <see cref="Show"/> until <see cref="Hide"/>.</summary>
    public bool IsDisplaying { get; private set; }

    public Label? Label { get; private set; }

    /// <summary>Where the house is that it speaks of, or will be when the camera has landed. It is forgotten when the bubble goes.</summary>
    public Func<SKRect?>? Subject { get; set; }

    /// <summary>A tag that asks for a click hangs under the bubble. It goes a moment after the click, unless the next text asks too.</summary>
    public bool AsksForClick { get; set; }

    /// <summary>Whether the speaker or the bubble lies over a part of the box.</summary>
    public bool Covers(SKRect box) => IsDisplaying && place.Covers(Scene.View, box) > 0;

    /// <summary>A text that is shown gives way to the new one with a pop, and glides away from a window that has opened.</summary>
    /// <param name="words">Asked again when the language changes.</param>
    /// <param name="itemPicture">Shown beside the text, unless that takes the place of another.</param>
    public void Show(CitizenName who, Func<string> words, string? itemPicture = null)
    {
        if (!IsDisplaying || HidesTarget(place) || place.Covers(Scene.View, GameWindow.ActiveBox) > 0) place = BestPlace();
        Character = who;
        text = words;
        item = IsDisplaying ? null : itemPicture;
        IsEnabled = true;
        if (IsDisplaying || Node.Alpha > 0 && bubble != null)
        {
            IsDisplaying = true;
            Change();
        }
        else
        {
            IsDisplaying = true;
            Node.Alpha = 0;
            change = 1;
            Build();
        }
    }

    /// <summary>Says the same again, with a pop.</summary>
    public void Repeat()
    {
        if (IsDisplaying) Change();
    }

    public void Hide()
    {
        IsDisplaying = AsksForClick = false;
        Subject = null;
    }

    public void OnLayout()
    {
        IsEnabled = bubble != null; // as the arrow does
        if (bubble == null) return;
        float step = Scene.Clock.RealDelta / MessageAppearTime;
        if (IsDisplaying) KeepClear();
        Node.Alpha = Math.Clamp(Node.Alpha + (IsDisplaying ? step : -step), 0, 1);
        bool wasGoing = change < 0.5f;
        change = Math.Min(1, change + step);
        if (wasGoing && change >= 0.5f) Build();
        speaker!.Alpha = bubble.Alpha = MathF.Abs(1 - 2 * change);
        bubble.Scale = new(float.Lerp(Pop, 1, bubble.Alpha));
        if (change >= 0.5f) bubble.Position = home + back * (1 - Ease.easeInOutQuad(2 * change - 1));
        asking = AsksForClick ? 0.5f : asking - step;
        pressToContinue!.IsActive = asking > 0;
        if (IsDisplaying || Node.Alpha > 0) return;
        Node.Clear(); // gives the portrait back
        speaker = bubble = pressToContinue = null;
        Label = null;
        standing = null;
    }

    protected override void OnCreated() => Node.Alpha = 0;

    void KeepClear()
    {
        if (Hides(place) is var hidden && hidden != default && BestPlace() is var best && Hides(best).CompareTo(hidden) < 0)
        {
            place = best;
            Change();
        }
        if (change < 0.5f) return;
        if (standing != (Character, place, Scene.View) || language != Context.Current.Get<Terms>().Language) Build();
    }

    /// <summary>The worst first.</summary>
    (bool Target, bool Subject, bool Answer) Hides(BubblePlace at) => (HidesTarget(at), HidesSubject(at), OverAnswer(at) > 0);

    bool HidesTarget(BubblePlace at) => OverTarget(at) > 0;

    bool HidesSubject(BubblePlace at) => Subject?.Invoke() is { } house && at.Covers(Scene.View, house) > 0;

    /// <summary>What a click on something or somebody in town has called.</summary>
    float OverAnswer(BubblePlace at) =>
        at.Covers(Scene.View, UguiHud.Instance.BottomPanel.Box ?? default) + at.Covers(Scene.View, CharacterPhrasesManager.Instance.Bubble ?? default);

    float OverTarget(BubblePlace at) =>
        arrow is { IsRunning: true, Target.Box: { } target } ? at.Covers(Scene.View, target) + at.Covers(Scene.View, arrow.Box) : 0;

    BubblePlace BestPlace()
    {
        var (best, least) = (place, (float.MaxValue, true, float.MaxValue));
        var window = GameWindow.ActiveBox;
        foreach (var at in BubblePlace.All)
        {
            float hidden = at.Covers(Scene.View, window) + HudWeight * OverAnswer(at);
            foreach (var element in UguiHud.Instance.Elements)
                if (element.IsInSight) hidden += HudWeight * at.Covers(Scene.View, element.Box);
            foreach (var mark in Uncovered.All) hidden += HudWeight * at.Covers(Scene.View, mark.Box);
            var harm = (OverTarget(at), HidesSubject(at), hidden);
            if (harm.CompareTo(least) < 0) (best, least) = (at, harm);
        }
        return best;
    }

    /// <summary>What is shown fades out, and comes back as it should be.</summary>
    void Change() => change = Math.Min(change, 1 - change);

    bool IsTarget(Vector2 at) => arrow is { IsRunning: true, Target.Box: { } target } && target.Contains(at.ToPoint());

    void Build()
    {
        var (bust, box) = (place.Bust(Scene.View), place.Bubble(Scene.View));
        if (standing != (Character, place, Scene.View))
        {
            var before = speaker; // goes last, so that its atlas is not read anew
            speaker = Node.Add(new Node("speaker"));
            speaker.Bust(Character, bust.MidX, bust.Bottom - Waist * BubblePlace.BustSize, BubblePlace.BustSize)?.Node.Scale *=
                new Vector2(place.IsRight ? -1 : 1, 1);
            before?.DestroyNow();
        }
        (standing, language) = ((Character, place, Scene.View), Context.Current.Get<Terms>().Language);
        home = new(box.MidX, box.MidY);
        back = bubble is { } last ? last.Position - home : default;
        bubble?.DestroyNow();
        bubble = Node.Add(new Node("bubble") { Position = home });
        Fill(bubble, Kit.Around(box.Width, box.Height));
    }

    void Fill(Node on, SKRect box)
    {
        on.Fill("ui/bubble", box);
        on.Add(new Shield(box, this));
        if (place.IsAbove) on.Put("ui/bubble-tail", 0, box.Bottom);
        else on.Put("ui/bubble-tail", place.IsRight ? box.Right : box.Left, 0).Node.Turn = place.IsRight ? -90 : 90;

        on.NameTag($"{Character}", box.Left + Padding, box.Top);

        float aside = item == null || place.IsAbove ? 0 : ItemRoom;
        if (aside > 0) on.Put(item!, box.Right - Padding - ItemRoom / 2, 0);
        Label = on.Ink(Words.Plain(""), -aside / 2, TextY, TextSize, box.Width - 2 * Padding - aside, lines: place.IsAbove ? 6 : 3);
        Label.Highlight(text(), "icon/star-40");

        pressToContinue = on.Tag("match3.tutorial.press_to_continue", 0, box.Bottom - (place.IsAbove ? 8 : -4), box.Width - 2 * Padding);
        pressToContinue.IsActive = asking > 0;
    }

    /// <summary>A click on the bubble reaches nothing behind it but the arrow's target, from which the bubble may still be going away.</summary>
    sealed class Shield(SKRect box, TutorialMessage message) : TouchArea(box)
    {
        public override bool Hits(Vector2 at) => message.IsDisplaying && base.Hits(at) && !message.IsTarget(Node.ToWorld(at));
    }
}
