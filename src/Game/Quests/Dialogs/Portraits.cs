using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;

namespace SparkVale.Quests;

/// <summary>The faces of a portrait. Own is the look that nobody else has; Grave is for what is sad or stern; Rested has slept at last.</summary>
public enum Face { Warm, Surprised, Own, Grave, Yawning, Rested }

/// <summary>The portraits of the story's people. Each has an atlas of its own, which is in memory only while it is shown.</summary>
public static class Portraits
{
    const float FrameRim = 9, FullWidth = 288, BelowMiddle = 18;

    /// <summary>Philippa's face is so much lower in her picture than the others', under her high bun.</summary>
    const float Bun = 50;

    static bool HasSilasSlept => Context.Current.Find<GameQuestsManager>() is { IsMainGameComplete: true };

    /// <summary>The other roles are kept for later chapters, and have a name only.</summary>
    public static bool HasPortrait(this CitizenName who) => who is CitizenName.Bernardo or CitizenName.WarehouseKeeper or CitizenName.DanyTheHelper
        or CitizenName.Astrologer or CitizenName.Collector or CitizenName.GirlAssistant or CitizenName.Councillor or CitizenName.Goddess
        or CitizenName.Miller or CitizenName.Warlock or CitizenName.Librarian or CitizenName.Watchmaker;

    public static bool IsAsleepWith(this CitizenName who, Face face) => (who, face) is (CitizenName.Warlock, Face.Own);

    public static string AtlasOf(CitizenName who) => $"portrait-{Role(who)}";
    public static string PictureOf(CitizenName who, Face face) => $"{Role(who)}_portrait_{Drawn(who, face).ToString().ToLowerInvariant()}";

    /// <summary>A bust that looks to the right, about 300 wide, whose lower edge is 195 below the point. Null for a role without one.</summary>
    public static LentSprite? Bust(this Node on, CitizenName who, float x, float y, float size = 1) => !who.HasPortrait() ? null
        : on.Add(new Node($"{who}", x, y) { Scale = new(size) })
            .Add(new LentSprite(AtlasOf(who), PictureOf(who, Face.Warm)));

    /// <summary>Somebody's face in a frame.</summary>
    public static void Portrait(this Node on, SKRect box, CitizenName who)
    {
        var frame = on.Fill("ui/panel", box);
        var page = frame.Node.Add(new Node("portrait") { Clip = SKRect.Inflate(frame.Box, -FrameRim, -FrameRim) });
        page.Put("ui/glow", 0, 0, size: 1.2f);
        float size = box.Width / FullWidth;
        page.Bust(who, 0, BelowMiddle - (who == CitizenName.Librarian ? Bun * size : 0), size);
    }

    /// <summary>A grave or yawning picture is drawn only for those who need one. The rest have another face that serves.</summary>
    static Face Drawn(CitizenName who, Face face) => (face, who) switch
    {
        (Face.Warm or Face.Surprised, CitizenName.Warlock) when HasSilasSlept => Face.Rested,
        (Face.Rested, not CitizenName.Warlock) => Face.Warm,
        (Face.Grave, CitizenName.GirlAssistant or CitizenName.DanyTheHelper) => face,
        (Face.Grave, CitizenName.Councillor or CitizenName.WarehouseKeeper or CitizenName.Collector or CitizenName.Watchmaker) => Face.Own,
        (Face.Grave, CitizenName.Miller) => Face.Surprised,
        (Face.Grave, _) => Face.Warm,
        (Face.Yawning, not (CitizenName.Councillor or CitizenName.Warlock)) => Face.Surprised,
        _ => face,
    };

    static string Role(CitizenName who) => char.ToLowerInvariant($"{who}"[0]) + $"{who}"[1..];
}
