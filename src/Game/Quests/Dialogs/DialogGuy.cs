using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Quests;

/// <summary>The portrait at one side of a dialog. Whoever listens steps back into the shade.</summary>
public sealed class DialogGuy(DialogSide side) : Component, IFrame
{
    const float StepTime = 0.2f, ListenerSize = 0.9f;

    /// <summary>For the left side. Both are so low that no motion lifts the bust's lower edge into sight.</summary>
    static readonly Vector2 speaking = new(156, 537), listening = new(152, 556);

    static readonly SKColor shade = new(0xD6, 0xD0, 0xE4);

    Node? body;
    LentSprite? bust;
    Face shown;
    bool isSpeaking;
    float attention;

    public DialogSide Side => side;
    public CitizenName CitizenName { get; private set; } = CitizenName.None;

    /// <summary>Somebody stands here, even if it is nobody that we have a portrait of.</summary>
    public bool IsTaken => body != null;

    /// <summary>Lets somebody rise here, in place of whoever was here. The motion reports when they may speak.</summary>
    public Playing Initialize(CitizenName citizenName, Face face)
    {
        body?.Destroy();
        (CitizenName, attention) = (citizenName, 1);
        body = Node.Add(new Node("body"));
        bust = body.Bust(citizenName, 0, 0);
        Show(face, isSpeaking: true);
        OnFrame(0);
        return Motions.Play("DialogGuy.Wake", [body]);
    }

    public void Speak(Face face)
    {
        Show(face, isSpeaking: true);
        Motions.Play("DialogGuy.Speak", [body!]);
    }

    /// <summary>Who has fallen asleep sleeps on.</summary>
    public void Listen(Face face) => Show(CitizenName.IsAsleepWith(shown) ? shown : face, isSpeaking: false);

    void Show(Face face, bool isSpeaking)
    {
        (shown, this.isSpeaking) = (face, isSpeaking);
        bust?.Picture = Portraits.PictureOf(CitizenName, face);
    }

    public void OnFrame(float seconds)
    {
        attention = Math.Clamp(attention + (isSpeaking ? seconds : -seconds) / StepTime, 0, 1);
        var (at, size) = (Vector2.Lerp(listening, speaking, attention), float.Lerp(ListenerSize, 1, attention));
        (Node.Position, Node.Scale) = (new(side.X(at.X), at.Y), new(size * side.Way(), size));
        bust?.Tint = new(Lit(shade.Red), Lit(shade.Green), Lit(shade.Blue));

        byte Lit(byte part) => (byte)float.Lerp(part, byte.MaxValue, attention);
    }
}

public enum DialogSide { Left, Right }

/// <summary>A dialog is laid out for a speaker on the left, and mirrored for one on the right.</summary>
static class DialogSides
{
    public static int Way(this DialogSide side) => side == DialogSide.Left ? 1 : -1;
    public static float X(this DialogSide side, float x) => side == DialogSide.Left ? x : Scene.Size.Width - x;
}
