using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Quests;

/// <summary>What is seen of one dialog: the dimmed town, two portraits, the stack of lines and the skip button. It takes every click.</summary>
public sealed class DialogView : Component, ILayout
{
    const int MaxDialogsOnScreen = 3;
    const float FadeTime = 0.2f, Shift = 100, SkipX = 1180, SkipY = 44, SkipWidth = 168;

    readonly Node stack;
    readonly Button anywhere;
    readonly AtlasLoan[] portraits;
    readonly List<DialogBox> boxes = [];
    readonly Node dusk;
    readonly float dimming;
    DialogGuy? speaker;
    Face face;

    /// <param name="skip">Null for a dialog that can't be skipped.</param>
    /// <param name="dimming">The opacity of the dusk over the town.</param>
    /// <param name="isShifted">Leaves the left edge free for a tutorial.</param>
    public DialogView(Node layer, IEnumerable<CitizenName> speakers, Action next, Action? skip, float dimming, bool isShifted)
    {
        var root = layer.Add(new Node("Dialog"));
        (dusk, this.dimming) = (Dusk.Over(root, 0), dimming);
        var clicks = root.Add(new Node("next"));
        anywhere = clicks.Add(new Button(default) { onClick = next });
        clicks.Add(new Shortcut(Key.Space));
        clicks.Add(new Shortcut(Key.Enter));

        var stage = root.Along(0.5f, 1);
        stack = stage.Add(new Node("lines", isShifted ? Shift : 0));
        Left = stage.Add(new Node("left", isShifted ? Shift : 0)).Add(new Node("guy")).Add(new DialogGuy(DialogSide.Left));
        Right = stage.Add(new Node("right")).Add(new Node("guy")).Add(new DialogGuy(DialogSide.Right));
        portraits = [.. speakers.Distinct().Where(Portraits.HasPortrait).Select(who => root.Add(new AtlasLoan(Portraits.AtlasOf(who))))];
        root.Add(this);
        if (skip == null) return;
        var key = root.Along(1, 0).Key(SkipX, SkipY, SkipWidth, "ui_skip", skip, Tone.Grey, isSmall: true).Node;
        key.Add(new Shortcut(Key.Escape));
        key.Appear();
    }

    public DialogGuy Left { get; }
    public DialogGuy Right { get; }

    /// <summary>Those that are in sight, the oldest first.</summary>
    public IReadOnlyList<DialogBox> Boxes => boxes;

    /// <summary>The portraits of all speakers have been read.</summary>
    public bool IsReady => Array.TrueForAll(portraits, static portrait => portrait.IsReady);

    /// <summary>
    /// Takes away the lines that are too many, and brings the next one's speaker to the front. A newcomer takes the side of whoever did not
    /// speak last.
    /// </summary>
    /// <returns>The motion with which a newcomer rises; null for somebody who is there.</returns>
    public Playing? Prepare(CitizenName who, Face face, bool hidePrevious)
    {
        while (boxes.Count > (hidePrevious ? 0 : MaxDialogsOnScreen - 1))
        {
            boxes[0].Hide();
            boxes.RemoveAt(0);
        }
        if (boxes is [.., var read]) read.EndTurn();

        var known = Array.Find([Left, Right], guy => guy.IsTaken && guy.CitizenName == who);
        speaker = known ?? (speaker == Left ? Right : Left);
        this.face = face;
        Listener.Listen(face == Face.Grave ? Face.Grave : Face.Warm); // nobody smiles at what is sad
        Listener.Node.Parent!.Place = 0;
        speaker.Node.Parent!.ToFront();
        return known == null ? speaker.Initialize(who, face) : null;
    }

    /// <summary>Shows the line that was prepared. A cry of surprise raises the listener's brows too.</summary>
    public DialogBox Say(string text)
    {
        speaker!.Speak(face);
        if (face == Face.Surprised && text.Contains('!')) Listener.Listen(Face.Surprised);
        foreach (var box in boxes) box.Rise();
        boxes.Add(new(stack, speaker.Side, speaker.CitizenName, text));
        return boxes[^1];
    }

    /// <summary>Fades away. Until then it still takes the clicks, so that one too many does nothing in town.</summary>
    public void Close()
    {
        anywhere.onClick = static () => { };
        TweenUUI.ImageOpacity(Node, FadeTime).To(0).RealTime.OnComplete(Node.Destroy).Start();
    }

    public void OnLayout() => anywhere.Area = Scene.View;

    DialogGuy Listener => speaker == Left ? Right : Left;

    protected override void OnCreated()
    {
        OnLayout();
        TweenUUI.ImageOpacity(dusk, FadeTime).To(dimming).RealTime.Start();
    }
}
