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
/// Where the town is the only way on, a click anywhere leads there.
/// </summary>
public sealed class M3RewardGameWindow : LevelWindow
{
    /// <summary>One kind of reward: its picture in the window, and how it flies.</summary>
    sealed record Reward(string Kind, string NameTerm, RewardBase.Target Target, Func<int, Award> Award)
    {
        public int Amount { get; set; }

        /// <summary>What the player has with all levels of this visit: their results are saved, and the town pays them out.</summary>
        public int Total { get; set; }

        public Node Picture { get; set; } = null!;
    }

    /// <summary>The middle of the host, who stands beside the window.</summary>
    const float HostX = 205, HostY = 543;

    /// <summary>His words, seen from there.</summary>
    const float WordsX = -52, WordsY = -24;

    /// <summary>From the top of the frame. The poster's key is always at the same place: where others lead on or to the town, it would be
    /// clicked by mistake.</summary>
    const float DishTop = 80, RewardsLine = 164, GoOnLine = 352, TownLine = 444, PosterLine = 520;

    /// <summary>Where the large key leads to the town and a poster is offered, it takes the room of both that do so otherwise.</summary>
    const float MiddleLine = (GoOnLine + TownLine) / 2;

    /// <summary>The frame without small keys, and what each of them adds.</summary>
    const float LeastHeight = 460, SmallKeyRoom = 76;

    /// <summary>The top of the frame without small keys, and with some: as high as the counters allow.</summary>
    const float LowTop = 124, HighTop = 92;

    /// <summary>Seconds before a click beside the key leads to the town: one that was meant for the fireworks must not take the prizes away unseen.</summary>
    const float FirstLook = 1.5f;

    const float FrameWidth = 530, DishWidth = 430, DishHeight = 210, RewardsApart = 180, SprigInset = 21;
    const string AdsRewardID = "M3";

    readonly Reward dust = new("dust", "ui_dust", RewardBase.Target.Dust, Award.Dust);
    readonly Reward star = new("star", "ui_stars", RewardBase.Target.Stars, Award.Stars);

    /// <summary>All that goes when the player has chosen: buttons, poster and host. It takes clicks until then.</summary>
    Node choices = null!;

    Node goOn = null!, rays = null!, host = null!, dustCounter = null!;
    BalanceCounter[] counters = [];
    Payout payout = null!;
    double openedAt;

    Reward[] Rewards => [.. ((Reward[])[dust, star]).Where(reward => reward.Amount > 0)];
    bool HasPoster => Game.MatchParams.QuestType is not (QuestType.Finisher or QuestType.GameEvent) && PosterOffer.IsReady(AdsRewardID);

    protected override void Build()
    {
        var signs = Fsm.AddLivesAndCoins();
        counters = Array.ConvertAll((Reward[])[dust, star], reward => new BalanceCounter(reward.Target, reward.Kind, () => reward.Total) { ScaleTime = 0.15f });
        dustCounter = signs.Counter(counters[0]);
        signs.Counter(counters[1]);
    }

    /// <summary>Returns whether there is anything to show.</summary>
    public bool Initialize()
    {
        Game.SendLevelResult(); // with the final number of points
        var entry = Game.MatchParams;
        dust.Amount = entry.PaysDust ? Math.Max(0, Game.GetGameCurrencyCount()) : 0;
        star.Amount = entry.Stars;
        dustCounter.IsActive = Game.TutorialController.IsCalculatePoints;
        var won = Context.Current.Get<Match3ResultAdapter>().LevelsComplete;
        dust.Total = Sum(Stock.Dust, won.Select(level => level.GameCurrencyCount));
        star.Total = Sum(Stock.Stars, won.Select(level => level.StarCount));
        payout = Payout.Give(Node, Rewards.Select(reward => reward.Award(reward.Amount) with { Credit = () => reward.Amount }));

        var next = GetNextLevelParam();
        Page.Clear();
        bool mayLeave = next != null && entry.ShowExitToTownButton;
        Frame(FrameFor(smallKeys: HasPoster ? 2 : mayLeave ? 1 : 0), new(entry.Won), closes: false);
        PutRewards();
        Page.Put("ui/sprig-left", Box.Left + SprigInset, Box.Bottom - SprigInset);
        Page.Put("ui/sprig-right", Box.Right - SprigInset, Box.Bottom - SprigInset);
        PutChoices(next, mayLeave);
        return Rewards.Length > 0;

        static int Sum(Stock stock, IEnumerable<int> won) => (int)Math.Min(int.MaxValue, State.Player[stock] + won.Sum(amount => (long)amount));
    }

    /// <summary>Null when the way leads to the town. A level of the story that has neither button goes on with the next one.</summary>
    LoadMatch3Game? GetNextLevelParam() =>
        Game.MatchParams is { ShowPlayNextLevelButton: true } or { QuestType: QuestType.PlayLine, ShowExitToTownButton: false }
            ? GameQuestsSingleton.Instance.NextEntry(Game.MatchParams)
            : null;

    static SKRect FrameFor(int smallKeys) =>
        SKRect.Create((Scene.Size.Width - FrameWidth) / 2, smallKeys == 0 ? LowTop : HighTop, FrameWidth, LeastHeight + smallKeys * SmallKeyRoom);

    /// <summary>All at once: a window shows one part after the other, and the frame would stand there empty meanwhile.</summary>
    void PutRewards()
    {
        var rewards = Page.Add(new Node("rewards"));
        var dish = SKRect.Create(Middle - DishWidth / 2, Box.Top + DishTop, DishWidth, DishHeight);
        float y = Box.Top + RewardsLine;
        rewards.Fill("ui/dish", dish);
        rays = rewards.Add(new Node("light") { Clip = SKRect.Inflate(dish, -6, -6) }).AddRays(Middle, y + 8, size: 560, SKColors.White);
        rewards.Put("ui/glow", Middle, y + 8, 1.6f);
        var shown = Rewards;
        foreach (var (place, reward) in shown.Index())
        {
            float x = Middle + (place - (shown.Length - 1) / 2f) * RewardsApart;
            reward.Picture = rewards.Put($"icon/{reward.Kind}", x, y, 1.7f).Node;
            rewards.Ink(Words.Plain($"+{reward.Amount}"), x, y + 74, size: 36, room: 150).Weight = Weight.Black;
            rewards.Ink(reward.NameTerm, x, y + 107, size: 18, room: 170);
        }
    }

    void PutChoices(LoadMatch3Game? next, bool mayLeave)
    {
        choices = Page.Add(new Node("choices"));
        var toTown = choices.Add(new Node("to the town"));
        float goOnLine = Box.Top + (HasPoster && !mayLeave ? MiddleLine : GoOnLine);
        if (next == null)
        {
            var anywhere = toTown.Add(new Node("anywhere", Middle, goOnLine));
            anywhere.Add(new Button(Kit.Around(8 * Scene.Size.Width, 8 * Scene.Size.Height)));
            anywhere.Add(new UISimpleButton { NotFsmAction = OnClickBeside });
            goOn = toTown.Key(Middle, goOnLine, 300, "ui_tap_to_continue", ReturnToTownClick).Node; // or the poster's would be the only key
        }
        else
        {
            Words level = new(next.Name);
            goOn = choices.Key(Middle, goOnLine, 300, level, () => RunNextLevelClick(next)).Node;
            if (mayLeave) toTown.Key(Middle, Box.Top + TownLine, 240, "ui_m3_to_town", ReturnToTownClick, Tone.Amber, isSmall: true);
        }
        bool hasPoster = AdsRewardsSettings(toTown, goesOn: next != null);
        host = choices.Along(0.5f, 1).Add(new Node("host", HostX, HostY));
        if (next == null && !hasPoster) return;
        var setting = Dialogs.Level.Setting;
        host.Bust(setting.Host, 0, 0, size: 0.92f);
        TutorialDialogBox.SayAbove(host.Add(new Node("praise", WordsX, WordsY)), $"{setting.Host}", setting.Praise(Game.MatchParams));
    }

    /// <summary>Offers posters in a level of the story, while the day has any.</summary>
    /// <param name="toTown">The way to the town: it is closed during a poster.</param>
    bool AdsRewardsSettings(Node toTown, bool goesOn)
    {
        if (!HasPoster) return false;
        PosterOffer.Put(choices, Middle, Box.Top + PosterLine, AdsRewardID, isPlaying => toTown.IsActive = !isPlaying, paid: reward =>
        {
            host.IsActive = goesOn; // else the host had come for the poster
            if (reward.CurrencyType == CurrencyType.Game) dust.Total = (int)Math.Min(int.MaxValue, (long)dust.Total + reward.countS);
        });
        return true;
    }

    protected override void OnOpening()
    {
        openedAt = Scene.Clock.Now;
        Keep(Motions.Play("Glory", [rays, Rewards.Select(reward => reward.Picture).ToArray()]));
        Keep(Motions.Play("DialogGuy.Wake", [host]));
        if (star.Amount > 0) Motions.Play("Reward.Star", [star.Picture]);
        Invite(goOn);
    }

    void OnClickBeside()
    {
        if (Scene.Clock.Now >= openedAt + FirstLook) ReturnToTownClick();
    }

    void ReturnToTownClick() => Leave(Game.OnBackToTownClick);

    void RunNextLevelClick(LoadMatch3Game next)
    {
        if (!choices.TakesTouches) return;
        Dialogs.Level.Node.GetInAncestors<LevelRoot>()!.InitFromTown(next);
        Leave(() => Dialogs.Restart());
    }

    /// <summary>Only the first click counts.</summary>
    void Leave(Action complete)
    {
        if (!choices.TakesTouches) return;
        choices.Vanish();
        var shown = Rewards;
        foreach (var reward in shown) Keep(Motions.Play("Reward.Hide_Star", [reward.Picture]));
        payout.Fly(line => shown[line].Picture.WorldPosition, () =>
        {
            if (Node.IsActiveInScene) Scene.Routines.Start(this, GoOn(complete)); // else the level has been left in another way
        });
    }

    /// <summary>The player sees what they have now before the window goes.</summary>
    IEnumerable<Wait> GoOn(Action complete)
    {
        yield return Wait.Until(() => Array.TrueForAll(counters, static counter => !counter.IsAwake || counter.IsAtRest));
        Fsm.Hide();
        Dialogs.ShowLocalPushWindow(complete);
    }
}
