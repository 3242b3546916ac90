using SparkVale.Engine;

namespace SparkVale.Game.Hud;

/// <summary>A banner that drops from the upper edge and names the level that something waits for.</summary>
public sealed class LevelRequiredMessage : Component
{
    const float Above = -60, Below = 110, Width = 380, Height = 64;
    const float BounceTime = 0.15f, DropTime = 0.3f, HideTime = 0.2f;

    readonly Node banner;
    int level;

    /// <param name="node">Keeps to the upper edge of the window.</param>
    public LevelRequiredMessage(Node node)
    {
        banner = node.Add(new Node("banner", Scene.Size.Width / 2, Above) { IsActive = false });
        banner.Fill("ui/tooltip", Kit.Around(Width, Height));
        banner.Edged(new(NumberText.Of(() => level, LocalizeWindowTitle)), 0, 0, size: 26, Width - 40, Kit.Plum).IsRich = true;
    }

    public bool IsShown => banner.IsActive;

    /// <summary>A banner that hangs already bounces up first.</summary>
    public void Show(int level)
    {
        this.level = level;
        if (IsShown) Move(Above, BounceTime, Drop);
        else Drop();

        void Drop()
        {
            banner.IsActive = true;
            Move(Below, DropTime, null);
        }
    }

    public void Hide()
    {
        if (IsShown) Move(Above, HideTime, () => banner.IsActive = false);
    }

    protected override void OnDisabled()
    {
        Tween.Stop(banner);
        (banner.IsActive, banner.Position) = (false, banner.Position with { Y = Above });
    }

    static string LocalizeWindowTitle(int level) => Terms.Text("map_level_required", $"<color=#FFCC00>{level}</color>");

    void Move(float y, float time, Action? then)
    {
        Tween.Stop(banner);
        Tween.Move(banner, time).To(banner.Position.X, y).OnComplete(then).Start();
    }
}
