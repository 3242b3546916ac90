using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Settings;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.TownMap.Panels;
using SparkVale.TownMap.Shop;

namespace SparkVale.Game.Hud;

/// <summary>What always stands over the town: what the player owns, and the way to the next level.</summary>
public sealed class UguiHud : ITownHud
{
    readonly Node node;

    public UguiHud(Scene scene, Town town, Action play)
    {
        node = scene.Get(Layer.Hud).Add(new Node("Hud") { IsActive = false });
        node.Purse();
        var panel = node.Along(0.5f, 1).Add(new Node("Panel", 640, 640)).Add(new BottomPanelController(town));
        node.Along(1, 0).RoundKey(1232, 46, "gear", DialogsManager.Show<SettingsWindow>)
            .Node.Add(new Shortcut(Key.Escape, panel.PutBack));
        StoreKey = node.Along(0, 1).ThingKey(48, 672, "bag", DialogsManager.Show<DecorationsWindow>);
        var level = NumberText.Of(() => State.Player.Level, number => Terms.Text("level_x", number));
        PlayKey = node.Along(1, 1).PlayKey(1150, 604, new(level), play);
        PlayKey.Node.Add(new PrizeTarget(RewardBase.Target.Quests));
    }

    public UISimpleButton PlayKey { get; }

    /// <summary>Opens the shop of decorations.</summary>
    public UISimpleButton StoreKey { get; }

    public bool IsShown => node.IsActive;

    /// <summary>Somebody holds <see cref="TownHolds.Hud"/>.</summary>
    public static bool ForceBlockHud => TownHolds.Hud.IsHeld;

    /// <summary>Shows or hides the HUD within the town, unless it is blocked. Entering and leaving the town ignore a block.</summary>
    public void SwitchAllHUDButtons(bool isShown)
    {
        if (!ForceBlockHud) node.IsActive = isShown;
    }

    public bool IsHudMoving => false;
    public void SmoothSwitchAllHUDButtons(bool isShown) => SwitchAllHUDButtons(isShown);
    public void Activate() => node.IsActive = true;
    public void Hide() => node.IsActive = false;
}
