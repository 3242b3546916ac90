using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Finisher;

/// <summary>What a night round pays. The camera goes to where its scroll will drop, and then it can be taken.</summary>
public sealed class FinisherRewardWindow(Town town) : GameWindow
{
    public const string WindowName = "FinisherRewardWindow";

    const float GlowSize = 1.9f, NameLine = 340, HintLine = 370;

    static readonly SKRect decoration = SKRect.Create(540, 156, 200, 164), dish = SKRect.Create(425, 390, 430, 124);

    Node? magicScroll;

    /// <summary>Before the window opens: the scroll that has flown to its place, and goes when the window is there.</summary>
    public void SetMagicScroll(Node scroll) => magicScroll = scroll;

    protected override void Build() => Fsm.AddCoins();

    protected override void OnOpening()
    {
        Page.Clear();
        magicScroll?.Destroy();
        magicScroll = null;
        if (GameFinisherController.Instance.GetCurrentFinisherQuest() is not { } round)
        {
            Hide();
            return;
        }
        Frame(width: 530, height: 580, "ui_finisher_reward", closes: false);
        Page.Put("ui/glow", decoration.MidX, decoration.MidY, GlowSize);
        if (Page.DecorationIcon(decoration, round.Reward.Decoration, town.Map.Content, isShifted: true) is { } kind)
        {
            Page.Ink(kind.NameTerm, Middle, NameLine, size: 24, Room, color: Kit.Heading);
            Page.Ink("ui_rank_decoration", Middle, HintLine, size: 18, Room);
        }
        Page.Fill("ui/dish", dish);
        var prizes = round.Reward.Goods.Prizes();
        var icons = Page.RewardRow(SKRect.Inflate(dish, -8, -6), prizes, isPlain: true);
        Scene.Routines.Start(this, Offer(round, prizes, icons));
    }

    IEnumerable<Wait> Offer(GameFinisherModel round, Reward[] prizes, Node[] icons)
    {
        var view = round.Reward.Camera;
        var place = Map.Cell2WorldPosition(view.Position.X, view.Position.Y);
        yield return Wait.For(town.Camera.ZoomTo(view.Zoom, place, view.Seconds));
        UISimpleButton take = null!;
        take = Page.Key(Middle, KeyLine + 8, width: 240, "ui_take", () =>
        {
            take.Node.Vanish();
            Scene.Routines.Start(this, Take(round, prizes, icons), rescue: Hide);
        });
        Motions.Play("StartButton.ShowSlow", [take.Node]);
    }

    /// <summary>The goods and the step to the next round are saved together, so a round is paid once wherever the game is closed.</summary>
    IEnumerable<Wait> Take(GameFinisherModel round, Reward[] prizes, Node[] icons)
    {
        var finisher = GameFinisherController.Instance;
        var goods = prizes.Select(prize => Award.Of(new(prize.Kind!.Value, prize.Quantity)));
        var payout = Payout.Give(Fsm.Window, goods, notePaid: () =>
        {
            State.Player.Finisher.AddReward(round.Reward.Decoration.Id);
            finisher.CompleteCurrentFinisher();
        });
        State.Player.Save();
        foreach (var icon in icons) icon.IsActive = false;
        yield return Wait.Answer(done => payout.Fly(line => icons[line].WorldPosition, done));
        finisher.CompleteFinisher(round);
        Hide();
    }
}

static class DecorationIcons
{
    /// <returns>Its kind; null, and no icon, for an id that the town doesn't know.</returns>
    public static MapObjectKind? DecorationIcon(this Node on, SKRect box, FinisherReward.DecorationSetting setting, TownContent content,
        bool isShifted)
    {
        if (content.FindObject(setting.Id) is not { } kind) return null;
        var shift = isShifted ? setting.Shift : default;
        on.Add(new Node("decoration", box.MidX + shift.X, box.MidY - shift.Y) { Scale = new(setting.Scale) })
            .Add(new MapObjectIcon(kind, level: 1, Kit.Around(box.Width, box.Height)));
        return kind;
    }
}
