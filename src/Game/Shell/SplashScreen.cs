using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shell;

/// <summary>The first picture, with a bar that fills up and a tip to read meanwhile. It goes once the town can be seen.</summary>
public sealed class SplashScreen
{
    const string Scenery = "scene/start", Atlas = "start";

    /// <summary>The player's level from which each tip may come: it speaks only of whom and what they know.</summary>
    static readonly int[] tipsFrom = [2, 3, 23, 2, 2, 6, 2, 40, 9, 2, 2, 11, 2, 1];

    static readonly Vector2 titlePlace = new(640, 128);

    readonly Node node, primer;
    readonly Sprite background;
    float progress;

    /// <param name="primed">What is drawn once behind it: see <see cref="ShaderPrimer"/>.</param>
    public SplashScreen(Scene scene, IReadOnlyList<Action<Node>> primed)
    {
        node = scene.Get(Layer.Splash).Add(new Node("Splash"));
        node.Add(new TouchArea(SKRect.Create(Scene.Size)));
        primer = node.Add(new Node("primer") { TakesTouches = false });
        primer.Add(new ShaderPrimer(primed));
        background = node.Put(Scenery, 0, 0);
        background.Node.Add(new Cover());
        background.Node.Add(new AtlasLoan(Atlas)); // its pictures are large, and not seen again in this run
        node.Put(Title(Context.Current.Get<Terms>()), titlePlace.X, titlePlace.Y);
        int[] tips = [.. Enumerable.Range(0, tipsFrom.Length).Where(tip => tipsFrom[tip] <= Math.Max(State.Current.Level, 1))];
        var random = new RandomSource((ulong)DateTime.UnixEpoch.Subtract(scene.Clock.UtcNow).Ticks);
        node.Edged($"splash_screen_tip_{tips[random.Next(tips.Length)]}", 640, 632, 21, 1100, Kit.Plum);
        Bar bar = null!;
        bar = node.Bar(SKRect.Create(440, 660, 400, 28), () => progress, "amber", new(() => $"{MathF.Round(bar.Shown * 100)} %"));
        bar.Speed = 25;
    }

    /// <summary>The same picture for the moment in which there is no game yet.</summary>
    public static void Draw(Painter painter, Terms terms, SKRect view)
    {
        var (place, size) = Cover.Fill(view);
        painter.Place = Matrix3x2.CreateScale(size) * Matrix3x2.CreateTranslation(place);
        painter.Put(Scenery);
        painter.Place = Matrix3x2.CreateTranslation(titlePlace);
        painter.Put(Title(terms));
    }

    /// <summary>Waits until it can be drawn at once.</summary>
    public static void Fetch(Pictures pictures, Terms terms)
    {
        pictures.Fetch(Scenery);
        pictures.Fetch(Title(terms));
    }

    static string Title(Terms terms) => $"scene/title-{terms.Language[..2]}";

    /// <summary>From 0 to 1.</summary>
    public float Progress { set => progress = Math.Clamp(value, 0, 1); }

    public void ReplaceBackground(string picture) => background.Picture = picture;

    public void SelfDelete()
    {
        primer.Destroy(); // else it would shine through
        node.Vanish();
    }
}
