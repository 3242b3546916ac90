/*
 * Builds a booster's slot, icon, badges and button once on creation, then polls the booster every
 * frame to keep them in step. A click only calls the booster's Activate; the look follows when
 * OnFrame sees that IsActive has changed.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>A booster beside the board: how many there are, or a plus to get some. It sways while it waits for a cell.</summary>
public sealed class BoosterKey(BonusBase booster) : Component, IFrame
{
    Node count = null!, plus = null!;
    Sprite slot = null!;
    /// <summary>
    /// Doubles as the memory of the state last shown: OnFrame acts only when IsActive disagrees
    /// with it.
    /// </summary>
    Playing? armed;

    protected override void OnCreated()
    {
        slot = Node.Add(new Sprite("ui/slot"));
        Node.Put(booster.Type == BonusController.BonusType.BombBonus ? "icon/mallet" : "icon/swap", 0, 0, 0.92f);
        count = Node.Badge(new(NumberText.Of(() => booster.Count, left => left.ToString())), 30, 30);
        plus = Node.Badge("", 30, 30, isGreen: true);
        plus.Put("sign/plus-24", 0, 0, 0.76f);
        Node.Add(new Button(new(-42, -42, 42, 42)));
        Node.Add(new UISimpleButton { NotFsmAction = booster.Activate });
    }

    /// <summary>The swap is only lent.</summary>
    bool IsForSale => booster.Type == BonusController.BonusType.BombBonus;

    public void OnFrame(float seconds)
    {
        (count.IsActive, plus.IsActive) = (booster.Count > 0, booster.Count <= 0 && IsForSale);
        // At a count of 0 the swap shows neither badge and dims to half, while the mallet stays
        // bright behind its plus.
        Node.Alpha = booster.Count > 0 || IsForSale ? 1 : 0.5f;
        if (booster.IsActive == (armed != null)) return;
        slot.Picture = booster.IsActive ? "ui/slot-taken" : "ui/slot";
        if (booster.IsActive) armed = Context.Current.Get<Motions>().Play("Booster-Armed", [Node]);
        else
        {
            armed!.Stop(0.1f);
            // If this stayed set, the next activation would pass for one already shown, with no
            // sway or taken slot.
            armed = null;
        }
    }
}
