/*
 * Yields, one after another, the aims of a whole playthrough: puzzles, answers, the jam, night
 * rounds, lists, purchases and the calendar. The methods are iterators, so the code between two
 * aims runs only when the next one is asked for; that is where the bot is told to lose and the
 * game is restarted. Ask for an aim only once the one before it is reached, and don't gather them
 * into a list first. Each pursuit looks at the present state and does at most one thing per call,
 * while the checks read the game's state or the ledger.
 */
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Game.Collections;
using SparkVale.Game.Events;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;
using SparkVale.TownMap.Shop;

namespace SparkVale.Harness;

/// <summary>All that there is to do in the game, in the order in which <see cref="StoryPlayer"/> does it.</summary>
sealed class Aims(PlayerBot bot, Ledger ledger)
{
    /// <summary>Days for which the player stays away, and the day of the calendar that they must be offered then.</summary>
    static readonly (int Away, int Day)[] visits = [(3, 1), (1, 2), (2, 1), (1, 2), (1, 3), (1, 4), (1, 5), (1, 6), (1, 7), (1, 1)];

    readonly StartNextLevel play = new();

    /// <summary>
    /// Looked up through the bot at each use, as are the two below, so that an aim keeps none of
    /// them across a restart.
    /// </summary>
    PlayedGame Game => bot.Game;
    UguiHud Hud => Game.Game.Hud;
    Town Town => Game.Game.Town;

    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;
    static GameCollectionsManager Collections => GameQuestsSingleton.Instance.GameCollectionsManager;

    /// <summary>Each is made when the one before it has been reached.</summary>
    public IEnumerable<Aim> All()
    {
        foreach (string puzzle in Story.Config.GetListIds()) yield return new(puzzle, () => Story.IsPuzzleComplete(puzzle), Play);
        // Needs exactly one of each: an answer counted twice would keep this aim from ever being
        // reached.
        yield return new("three answers", () => Collections.CurrentCollectionCompositeItems.All(answer => answer.Count == 1),
            () => Game.IsTownAtRest && Town.Map.Objects.MovingObject == null
                && bot.TryClickInformer(Town.Map.Objects.FindExistingObject(CollectionerHouse.Id)));
        foreach (var aim in JamCount().Concat(NightRounds())) yield return aim;
        int lists = BaseGameConfig.LoadOrNone(CharacterLocationDesiresConfig.Name, data => new CharacterLocationDesiresConfig(data)).AllList.Count;
        yield return new("all lists",
            () => CharacterLocationDesiresManager.Instance.UsedList.Count(list => list.State == CharacterDesireState.Rewarded) == lists, Play);
        // The calendar's first restart waits until the last purchase is noted, as its body starts
        // only then.
        foreach (var aim in Shops().Concat(Calendar())) yield return aim;
    }

    bool Play() => play.Act(bot);

    IEnumerable<Aim> JamCount()
    {
        // Throws unless exactly one event is under way when the story gets here.
        var jam = GameEventController.Instance.ActualEvent.Single();
        // A level must be won first, or the next aim, which waits for no won levels, would be
        // reached at once.
        yield return new("jam begun", () => Won() > 0, Open);
        bot.WantsToLose = true;
        yield return new("jam lost", () => Won() == 0, Open);
        // Must come before the next aim is handed out, or the bot would go on losing a jam that it
        // has to win.
        bot.WantsToLose = false;
        yield return new("jam won", () => State.Player.Events.IsFinishEvent(jam.EventId), Open);

        int Won() => jam.EventLevels.Count(level => State.Player.Events.IsCompleteLevel(jam.EventId, level));

        bool Open() => Game.IsTownAtRest && bot.TryPress(Hud.Node.GetInChildren<Sprite>()
            .FirstOrDefault(icon => icon.Picture == "icon/jam")?.Node.GetInAncestors<UISimpleButton>());
    }

    IEnumerable<Aim> NightRounds()
    {
        foreach (var round in ledger.NightRounds) yield return new(round.FinisherId, () => Laps(round.Reward.Decoration.Id) == 1, Play);
        var (first, prize) = (ledger.NightRounds[0].FinisherId, ledger.NightRounds[0].Reward.Decoration.Id);
        yield return new($"{first} anew", () => Laps(prize) == 2, Play);
        // A decoration that is still held for placing is marked as new, and doesn't count until it
        // is confirmed.
        yield return new($"{prize} placed", () => Town.Map.Objects.MapObjects.Any(thing => thing.Identifier == prize && !thing.NewCreated),
            () => Place(prize));

        static int Laps(string decoration) => State.Player.Finisher.GetRewardDecorCount(decoration);
    }

    /// <summary>Opens the shop, scrolls to the decoration, and puts it down where it is offered.</summary>
    bool Place(string decoration)
    {
        if (Town.Map.Objects.MovingObject is { NewCreated: true } held) return bot.TryPress((held.GetHUD("Build") as BuildKeys)?.YesButton);
        if (Game.IsTownAtRest) return bot.TryPress(Hud.StoreKey);
        if (Shown<DecorationItem>(item => item.Node.Name == decoration) is not { } card) return false;
        // A card that can't be pressed is scrolled by one notch at its own height, in the middle
        // of the screen's width; later calls go on from there.
        if (!bot.TryPress(card.BuyButton)) Game.Wheel(card.BuyButton!.Node.WorldPosition with { X = Scene.Size.Width / 2 }, notches: -1);
        return true;
    }

    /// <summary>The ledger hears of the click that buys, whatever the game makes of it.</summary>
    IEnumerable<Aim> Shops()
    {
        // An offer needs at least one reward that the ledger audits; otherwise it would never be
        // found there, and would be bought again and again.
        foreach (var offer in GameCoinsConfig.Instance.List.Take(3))
            yield return new(offer.inAppPurchaseSKU, () => ledger.Has(offer.inAppPurchaseSKU), () =>
            {
                if (Game.IsTownAtRest) return bot.TryPress(Hud[HudPlace.Coins].Button);
                if (!DialogsManager.IsWindowActive("StoreSheet"))
                    return bot.TryPress(Shown<CoinItemUI>(card => card.Model.inAppPurchaseSKU == offer.inAppPurchaseSKU)?.AcceptButton);
                if (!bot.TryPress("ui_take")) return false;
                ledger.Note(offer.inAppPurchaseSKU, offer.storeRewards);
                return true;
            });
        foreach (var pack in GameCurrencyConfig.Instance.List)
            yield return new(pack.title, () => ledger.Has(pack.title), () =>
            {
                if (Game.IsTownAtRest) return bot.TryPress(Hud[HudPlace.Dust].Button);
                if (!bot.TryPress(Shown<MagicDustItemUI>(card => card.MagicDustItem == pack)?.BuyButton)) return false;
                // Entries are kept by deed and stock, so the price and the dust stand side by side
                // under one title.
                ledger.Note(pack.title, Stock.Coins, -pack.cost);
                ledger.Note(pack.title, Stock.Dust, pack.amount);
                return true;
            });
    }

    /// <summary>In the window that is open.</summary>
    static T? Shown<T>(Func<T, bool> isWanted) where T : Component =>
        DialogsManager.GetActiveWindow()?.Node.GetInChildren<T>().FirstOrDefault(isWanted);

    IEnumerable<Aim> Calendar()
    {
        foreach (var (away, day) in visits)
        {
            // Taken before the restart, this count is also the index of the next present in the
            // ledger.
            int taken = ledger.Presents.Count;
            Game.Restart(after: TimeSpan.FromDays(away));
            // Nothing to pursue: the bot's other steps take the present.
            yield return new($"day {day}", () => ledger.Presents.Count > taken, () => false);
            // Runs when the next aim is asked for, so the last visit is checked only if the caller
            // goes on past it. The ledger counts days from 0: a present stored as 1 is day 2,
            // which is right after one day away, while two days away must give 0, day 1.
            if (ledger.Presents.GetAt(taken).Value + 1 is var offered && offered != day)
                throw new InvalidOperationException($"After {away} days the calendar offered day {offered}, and not day {day}");
        }
    }
}
