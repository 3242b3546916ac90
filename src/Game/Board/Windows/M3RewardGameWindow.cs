using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.Quests;

namespace SparkVale.Game.Board;

/// <summary>
/// What the level has earned. It flies to its counters, these count up, and then the player goes on: to the next level, or to the town.
/// </summary>
public sealed class M3RewardGameWindow : LevelWindow
{
    /// <summary>So many pieces of dust fly, however much it is.</summary>
    const int Handful = 6;

    const float Apart = 0.07f;

    /// <summary>Counts what has arrived. The town pays only when the player comes back, so it goes on from level to level.</summary>
    sealed class CustomCounter(int value) : Counter
    {
        public void Add(int amount) => value += amount;
        protected override int GetValue() => value;
    }

    /// <summary>One kind of reward: its picture in the window, and the sign to which it flies.</summary>
    sealed record Reward(Node Place, Sprite Picture, HudPieces.Sign Sign, CustomCounter Counter)
    {
        public int Amount { get; set; }
    }

    Node goOn = null!, toTown = null!;
    Reward dust = null!, star = null!;
    LoadMatch3Game? next;

    protected override void Build()
    {
        Frame(new(375, 84, 905, 644), "ui_m3_win", closes: false);
        var signs = Fsm.AddTopPanel();
        signs.Counter(36, 124, "heart", () => State.Player.EnergyState.GetCurrentEnergy());
        signs.CoinSign();
        Page.Fill("ui/dish", 425, 164, 430, 210);
        Page.Put("ui/glow", Middle, 256, 1.6f);
        dust = Add("dust", 408, 136, State.Player.GameCurrency);
        star = Add("star", 596, 90, State.Player.QuestStars);
        goOn = Page.Key(Middle, 456, 300, new(() => next == null ? Terms.Text("ui_m3_to_town") : Terms.Text("ui_m3_next_level", next.Number)),
            () => Leave(next == null ? Game.OnBackToTownClick : RunNextLevel)).Node;
        toTown = Page.Key(Middle, 554, 240, "ui_m3_to_town", () => Leave(Game.OnBackToTownClick), Tone.Amber, isSmall: true).Node;
        Page.Put("ui/sprig-left", 396, 622);
        Page.Put("ui/sprig-right", 884, 622);

        Reward Add(string kind, float x, float width, int amount)
        {
            var counter = new CustomCounter(amount) { ScaleTime = 0.12f };
            var sign = signs.Counter(x, width, kind, () => counter.CurrentValue);
            counter.Label = sign.Number.Node;
            sign.Node.Add(counter);
            var place = Page.Add(new Node(kind));
            var reward = new Reward(place, place.Put($"icon/{kind}", 0, 0, 1.7f), sign, counter);
            place.Ink(new(() => $"+{reward.Amount}"), 0, 84, 36, 150).Weight = Weight.Black;
            return reward;
        }
    }

    /// <summary>Returns whether there is anything to show.</summary>
    public bool Initialize()
    {
        Game.SendLevelResult(); // with the final number of points
        var entry = Game.MatchParams;
        dust.Amount = Math.Max(0, Game.GetGameCurrencyCount());
        star.Amount = entry.Stars;
        var shown = Rewards;
        foreach (var reward in (Reward[])[dust, star])
        {
            int place = Array.IndexOf(shown, reward);
            reward.Place.IsActive = place >= 0;
            reward.Place.Position = new(Middle + (place - (shown.Length - 1) / 2f) * 180, 248);
            reward.Picture.Node.IsActive = reward != star;
        }
        next = entry.ShowPlayNextLevelButton ? GameQuestsSingleton.Instance.NextEntry(entry) : null;
        goOn.IsActive = true;
        toTown.IsActive = entry.ShowExitToTownButton && next != null;
        goOn.Position = new(Middle, toTown.IsActive ? 456 : 496);
        return shown.Length > 0;
    }

    /// <summary>The star comes down when the window stands.</summary>
    protected override void OnOpened()
    {
        if (!goOn.IsActive || star.Amount <= 0) return;
        star.Picture.Node.IsActive = true;
        Context.Current.Get<Motions>().Play("Reward.Star", [star.Picture.Node]);
    }

    Reward[] Rewards => [.. ((Reward[])[dust, star]).Where(reward => reward.Amount > 0)];

    void RunNextLevel()
    {
        Dialogs.Level.Node.GetInAncestors<LevelRoot>()!.InitFromTown(next!);
        Dialogs.Restart();
    }

    /// <summary>Only the first click counts.</summary>
    void Leave(Action complete)
    {
        if (!goOn.IsActive) return;
        goOn.IsActive = toTown.IsActive = false;
        int flying = Rewards.Length;
        foreach (var reward in Rewards)
            Fly(reward, () =>
            {
                if (--flying > 0) return;
                Hide();
                complete();
            });
    }

    void Fly(Reward reward, Action done)
    {
        var motions = Context.Current.Get<Motions>();
        var from = reward.Picture.Node.WorldPosition;
        int pieces = reward == dust ? Handful : 1;
        reward.Picture.Node.IsActive = false;
        for (int i = 0; i < pieces; i++)
        {
            bool isFirst = i == 0;
            var piece = Node.Put(reward.Picture.Picture, from.X, from.Y, pieces == 1 ? 1.4f : 0.65f).Node;
            motions.Play("Prize.Collect", [piece, reward.Sign.Icon], delay: i * Apart).OnEnd(() =>
            {
                piece.Destroy();
                motions.Play("Prize.Arrive", [reward.Sign.Icon]);
                if (!isFirst) return;
                reward.Counter.completeAction = () =>
                {
                    reward.Counter.completeAction = null;
                    done();
                };
                reward.Counter.Add(reward.Amount);
            });
        }
    }
}
