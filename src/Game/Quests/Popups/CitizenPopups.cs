using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.TownMap;

namespace SparkVale.Quests;

/// <summary>A citizen's wish: smaller than the quest's bubble, and deaf while a tutorial wants it to be.</summary>
public abstract class WishPopup(string name) : PopupTouch(name, "", scale: 0.85f)
{
    protected override bool TakesClicks => base.TakesClicks && !TownHolds.Wishes.IsHeld;
}

/// <summary>A request for help. Its <see cref="TownMap.Signs.Bubble.Icon"/> is what is asked for.</summary>
public sealed class PopupHelpDesireTouch() : WishPopup("HelpDesire");

/// <summary>A wish for a decoration, with how many are still missing; afterwards its reward.</summary>
public sealed class PopupDesireTouch() : WishPopup("Desire")
{
    static readonly SKRect pictureBox = new(-22, IconY - 24, 22, IconY + 22);

    /// <summary>A street is shown at nine tenths of the size.</summary>
    static readonly SKRect roadBox = SKRect.Inflate(pictureBox, pictureBox.Width * -0.05f, pictureBox.Height * -0.05f);

    (MapObjectKind? Kind, int CountLeft) wish;
    Node? wished;

    public void ShowBuilding(MapObjectKind kind, int countLeft) => Set(kind, countLeft, "");

    /// <param name="isPrestige">False for coins.</param>
    public void ShowReward(bool isPrestige) => Set(null, 0, isPrestige ? Award.PrestigeIcon : "icon/coin");

    void Set(MapObjectKind? kind, int countLeft, string icon)
    {
        (wish, Icon) = ((kind, countLeft), icon);
        if (Body is { IsAlive: true }) Dress();
    }

    protected override void Build(Node node)
    {
        base.Build(node);
        Dress();
    }

    void Dress()
    {
        wished?.DestroyNow();
        wished = Body!.Add(new Node("wish"));
        if (wish.Kind == null) return;
        wished.Add(new MapObjectIcon(wish.Kind, 1, wish.Kind.Road ? roadBox : pictureBox));
        wished.Badge(Words.Plain($"{wish.CountLeft}"), Shoulder.X, Shoulder.Y);
    }
}
