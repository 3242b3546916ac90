/*
 * Puts one node on the HUD layer with four counters and the play key, each given a function that
 * reads the player's state instead of a fixed value. The node starts inactive, so the HUD stays
 * out of sight until Activate.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ui;

/// <summary>What always stands over the town: what the player owns, and the way to the next level.</summary>
public sealed class UguiHud
{
    readonly Node node;

    public UguiHud(Scene scene, Action play)
    {
        node = scene.Get(Layer.Hud).Add(new Node("Hud") { IsActive = false });
        node.Counter(36, 124, "heart", () => State.Current.EnergyState.GetCurrentEnergy());
        node.Counter(212, 144, "coin", () => State.Current.PremiumCurrency);
        node.Counter(408, 136, "dust", () => State.Current.GameCurrency);
        node.Counter(596, 90, "star", () => State.Current.QuestStars);
        // The level number sits inside the function, so it is not fixed when the HUD is built.
        PlayKey = node.PlayKey(1150, 604, new(() => string.Format(Pieces.Term("level_x"), State.Player.Level)), play);
    }

    public UISimpleButton PlayKey { get; }

    public bool IsShown => node.IsActive;

    public void Activate() => node.IsActive = true;
    public void Hide() => node.IsActive = false;
}
