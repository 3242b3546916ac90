using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Ui;

/// <summary>Atlases that are in memory only while somebody shows them: portraits and picture stories.</summary>
public sealed class LentAtlases(Func<string, bool> load, Action<string> unload)
{
    /// <summary>Bertram speaks in lessons and Linnea in message boxes at any moment, so their portraits stay.</summary>
    public static IReadOnlyList<string> Kept { get; } = ["portrait-councillor", "portrait-girlAssistant"];

    readonly Dictionary<string, int> loans = Kept.ToDictionary(atlas => atlas, _ => 1);

    internal void Take(string atlas)
    {
        loans[atlas] = loans.GetValueOrDefault(atlas) + 1;
        load(atlas);
    }

    internal bool IsReady(string atlas) => load(atlas);

    internal void GiveBack(string atlas)
    {
        if (--loans[atlas] == 0) unload(atlas);
    }
}

/// <summary>Keeps an atlas in memory while its node is active. The reading begins at once, on a worker thread.</summary>
public class AtlasLoan(string atlas) : Component
{
    readonly LentAtlases atlases = Context.Current.Get<LentAtlases>();

    public bool IsReady => atlases.IsReady(atlas);

    protected override void OnEnabled() => atlases.Take(atlas);
    protected override void OnDisabled() => atlases.GiveBack(atlas);
}

/// <summary>A picture of a lent atlas. It is left out until that has been read, so no frame waits for it, and then comes softly.</summary>
public sealed class LentSprite(string atlas, string picture) : AtlasLoan(atlas), IDrawn, IFrame
{
    const float ComingTime = 0.2f;

    float presence;

    public string Picture { get; set; } = picture;
    public SKColor Tint { get; set; } = SKColors.White;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        presence = IsReady ? 1 : 0;
    }

    public void OnFrame(float seconds)
    {
        if (presence < 1 && IsReady) presence = Math.Min(1, presence + Scene.Clock.RealDelta / ComingTime);
    }

    public void Draw(Painter painter)
    {
        var found = painter.Pictures[Picture];
        if (presence == 0 || !painter.Pictures.Load(found)) return;
        float alpha = painter.Alpha;
        painter.Alpha *= presence;
        painter.Put(found, Tint);
        painter.Alpha = alpha;
    }
}
