using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Ui;
using SparkVale.Tutorials;

namespace SparkVale.Game.Hud;

/// <summary>The counters of what the player owns, and the shops that they open.</summary>
static class HudCounters
{
    /// <summary>Dust is shown from this level on.</summary>
    const int DustLevel = 7;

    /// <summary>From the left end of an element to that of its sign.</summary>
    const float IconRoom = 18;

    public static void PutInto(UguiHud hud)
    {
        Put(HudPlace.Lives, node => node.LivesCounter(() => LifesUI.Open()), IsAtHome);
        Put(HudPlace.Coins, node => Shop(node, new CoinsCounter(), ShowCoinsWindow), IsAtHome);
        Put(HudPlace.Dust, node => Shop(node, new GameCurrencyCounter(), () => UguiHud.Open(MagicDustUI.WindowName)),
            () => UguiHud.IsUnlockedBy(Tutorial.Type.MapFlashback) && State.Player.Level >= DustLevel);
        Put(HudPlace.Stars, node => node.Counter(new QuestStarsCounter()), IsAtHome);

        void Put(HudPlace place, Func<Node, Node> build, Func<bool> isWanted) => hud.Put(place, node =>
        {
            var sign = build(node);
            sign.Position = new(IconRoom + (sign.Get<Panel>()!.Box.Width - HudRow.SizeOf(place).X) / 2, 0);
        }, isWanted);
    }

    static bool IsAtHome() => !UguiHud.IsVisiting;

    static Node Shop(Node node, BalanceCounter counter, Action open)
    {
        var sign = node.Counter(counter, open);
        sign.Plus(open);
        return sign;
    }

    /// <summary>A store that failed at the start is asked again. Without one there is nothing to show.</summary>
    static void ShowCoinsWindow()
    {
        IAPManager.Instance.Connect();
        if (IAPManager.Instance.IsInitialized()) UguiHud.Open(CoinsUI.WindowName);
        else MessageBox.Show(MessageBox.Error.ConnectionProblem, null);
    }
}
