using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Ui;

/// <summary>The town's HUD, for the windows and scripts that lie below it.</summary>
public interface ITownHud
{
    static ITownHud Instance => Context.Current.Get<ITownHud>();

    /// <summary>It is in, or on its way in.</summary>
    bool IsHudShown { get; }

    /// <summary>It is sliding in or out.</summary>
    bool IsHudMoving { get; }

    /// <summary>The jigsaw's button has come in for a piece, and all the rest is away.</summary>
    bool IsPuzzleKeyAlone { get; }

    /// <summary>Slides it in or out, unless somebody holds <see cref="TownHolds.Hud"/>.</summary>
    void SmoothSwitchAllHUDButtons(bool isShown);

    /// <summary>Slides the jigsaw's button in although the HUD is away, or out again.</summary>
    IEnumerable<Wait> SwitchPuzzleKey(bool isShown);

    /// <summary>Slides it out, and keeps it there until the token is given back.</summary>
    static IDisposable Away(string reason)
    {
        Instance.SmoothSwitchAllHUDButtons(false);
        return TownHolds.Hud.Take(reason, released: () =>
        {
            if (!DialogsManager.IsAnyWindowActive()) Instance.SmoothSwitchAllHUDButtons(true);
        });
    }
}
