using SparkVale.Adapters;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.Quests;

namespace SparkVale.Game.Board;

/// <summary>
/// What the level has earned. It flies to its counters, these count up, and then the player goes on: to the next level, or to the town.
/// </summary>
public sealed class M3RewardGameWindow : LevelWindow
{
    /// <summary>One kind of reward: its picture in the window, and how it flies.</summary>
    sealed record Reward(Node Place, Sprite Picture, Func<int, Award> Award)
    {
        public int Amount { get; set; }

        /// <summary>What the player has with all levels of this visit: their results are saved, and the town pays them out.</summary>
        public int Total { get; set; }
    }

    /// <summary>The middle of the rewards, and of the host, who stands beside the buttons.</summary>
    const float RewardsY = 248, HostX = 205, HostY = 540;

    /// <summary>The button for a film lies on the lower edge of the frame.</summary>
    const float FilmY = 646;

    const string AdsRewardID = "M3";

    static readonly SKRect dish = SKRect.Create(425, 164, 430, 210);

    readonly Node film = new("film");
    Node goOn = null!, toTown = null!, rays = null!, host = null!;
    Reward dust = null!, star = null!;
    LoadMatch3Game? next;
    Payout payout = null!;

    protected override void Build()
    {
        Frame(new(375, 84, 905, 644), new(() => Terms.Text("ui_m3_level_won", Game.MatchParams.Number)), closes: false);
        var signs = Fsm.AddLivesAndCoins();
        Page.Fill("ui/dish", dish);
        rays = Page.Add(new Node("light") { Clip = SKRect.Inflate(dish, -6, -6) }).AddRays(Middle, RewardsY + 8, size: 560, SKColors.White);
        Page.Put("ui/glow", Middle, RewardsY + 8, 1.6f);
        host = Page.Along(0.5f, 1).Add(new Node("host", HostX, HostY));
        dust = Add("dust", RewardBase.Target.Dust, Award.Dust);
        star = Add("star", RewardBase.Target.Stars, Award.Stars);
        goOn = Page.Key(Middle, 456, 300, new(() => next == null ? Terms.Text("ui_m3_to_town") : Terms.Text("ui_m3_next_level", next.Number)),
            () => Leave(next == null ? Game.OnBackToTownClick : RunNextLevel)).Node;
        toTown = Page.Key(Middle, 554, 240, "ui_m3_to_town", () => Leave(Game.OnBackToTownClick), Tone.Amber, isSmall: true).Node;
        Page.Put("ui/sprig-left", 396, 622);
        Page.Put("ui/sprig-right", 884, 622);
        Page.Add(film);

        Reward Add(string kind, RewardBase.Target target, Func<int, Award> award)
        {
            var place = Page.Add(new Node(kind));
            var reward = new Reward(place, place.Put($"icon/{kind}", 0, 0, 1.7f), award);
            signs.Counter(new BalanceCounter(target, kind, () => reward.Total));
            place.Ink(new(NumberText.Of(() => reward.Amount, amount => $"+{amount}")), 0, 84, 36, 150).Weight = Weight.Black;
            return reward;
        }
    }

    /// <summary>Returns whether there is anything to show.</summary>
    public bool Initialize()
    {
        Game.SendLevelResult(); // with the final number of points
        var entry = Game.MatchParams;
        dust.Amount = entry.PaysDust ? Math.Max(0, Game.GetGameCurrencyCount()) : 0;
        star.Amount = entry.Stars;
        var won = Context.Current.Get<Match3ResultAdapter>().LevelsComplete;
        dust.Total = Sum(Stock.Dust, won.Select(level => level.GameCurrencyCount));
        star.Total = Sum(Stock.Stars, won.Select(level => level.StarCount));
        var shown = Rewards;
        payout = Payout.Give(Node, shown.Select(reward => reward.Award(reward.Amount) with { Credit = () => reward.Amount }));
        foreach (var reward in (Reward[])[dust, star])
        {
            int place = Array.IndexOf(shown, reward);
            reward.Place.IsActive = place >= 0;
            reward.Place.Position = new(Middle + (place - (shown.Length - 1) / 2f) * 180, RewardsY);
            reward.Picture.Node.IsActive = reward != star;
        }
        host.Clear();
        host.Bust(Dialogs.Level.Setting.Host, 0, 0, size: 0.92f);
        host.IsActive = true;
        next = entry.ShowPlayNextLevelButton ? GameQuestsSingleton.Instance.NextEntry(entry) : null;
        goOn.IsActive = true;
        toTown.IsActive = entry.ShowExitToTownButton && next != null;
        goOn.Position = new(Middle, toTown.IsActive ? 456 : 496);
        AdsRewardsSettings();
        return shown.Length > 0;

        static int Sum(Stock stock, IEnumerable<int> won) => (int)Math.Min(int.MaxValue, State.Player[stock] + won.Sum(amount => (long)amount));
    }

    /// <summary>One film for each level of the story, while the day has any.</summary>
    void AdsRewardsSettings()
    {
        film.Clear();
        film.IsActive = Game.MatchParams.QuestType is not (QuestType.Finisher or QuestType.GameEvent) && FilmOffer.IsReady(AdsRewardID);
        if (film.IsActive) FilmOffer.Put(film, Middle, FilmY, AdsRewardID, paid: reward =>
        {
            film.IsActive = false;
            if (reward.CurrencyType == CurrencyType.Game) dust.Total = (int)Math.Min(int.MaxValue, (long)dust.Total + reward.countS);
        });
    }

    protected override void OnOpening()
    {
        Keep(Motions.Play("Glory", [rays, (Node[])[dust.Picture.Node, star.Picture.Node]]));
        Keep(Motions.Play("DialogGuy.Wake", [host]));
        Invite(goOn);
    }

    /// <summary>The star comes down when the window stands.</summary>
    protected override void OnOpened()
    {
        if (!goOn.IsActive || star.Amount <= 0) return;
        star.Picture.Node.IsActive = true;
        Motions.Play("Reward.Star", [star.Picture.Node]);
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
        goOn.IsActive = toTown.IsActive = host.IsActive = film.IsActive = false;
        var shown = Rewards;
        foreach (var reward in shown) Keep(Motions.Play("Reward.Hide_Star", [reward.Picture.Node]));
        payout.Fly(line => shown[line].Place.WorldPosition, () =>
        {
            if (!Node.IsActiveInScene) return; // the level has been left in another way
            Fsm.Hide();
            complete();
        });
    }
}
