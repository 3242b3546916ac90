using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.Levels;
using SparkVale.MatchGame;
using GameState = SparkVale.MatchGame.GameState;
using Part = SparkVale.MatchGame.TutorialGameStepElementHighlightedObjectType;

namespace SparkVale.Harness;

/// <summary>
/// Plays a level as a player would, with the hand on the real screen, from the window with its goals to the last one. On the way it
/// looks whether the board stands as it would if nothing had to be waited for.
/// </summary>
public sealed class BoardBot
{
    /// <summary>One in so many moves is a stroke of the hammer.</summary>
    const int Hammering = 12;

    /// <summary>Coins with which every booster can be bought, and more moves twice.</summary>
    const int Rich = 1000;

    readonly PlayedScene hands;
    readonly LevelScreen screen;
    readonly GameController game;
    readonly GameFieldDescription level;
    readonly Diary diary;
    readonly RandomSource random;
    readonly Levels.Player player;
    readonly BombBonus hammer;
    readonly SwapBonus swap;
    Twin twin = null!;

    /// <param name="hands">They have the window with the goals of this level before them, or soon will.</param>
    public BoardBot(PlayedScene hands, GameFieldDescription level, Diary diary)
    {
        this.hands = hands;
        this.level = level;
        this.diary = diary;
        screen = hands.Screen!;
        game = screen.Game;
        (hammer, swap) = (game.BonusController.BombBonus, game.BonusController.SwapBonus);
        random = new(game.Seed);
        player = Levels.Player.All[1 + random.Next(2)]; // one that often wins, or one that often does not
    }

    /// <summary>Until the level has brought its reward, or the player has no moves and wants no more.</summary>
    public void Play()
    {
        Begin();
        int bought = 0;
        do
        {
            while (game.IsReady) Act();
            if (game.IsLevelWin) break;
        }
        while (BuyMoves(ref bought));
        if (game.IsLevelWin)
        {
            if (random.Next(2) == 0)
            {
                hands.Pass(1.2);
                hands.Click(new(640, 330)); // enough of the title
            }
            Wait("the title", () => !DialogsManager.IsWindowActive("M3GameCompleteWindow"));
            Wait("the moves that were left", () => DialogsManager.IsWindowActive("M3RewardGameWindow"));
            twin.Compare();
        }
        diary.Note(game.IsLevelWin ? Deed.Win : Deed.Lose);
    }

    /// <summary>Takes boosters along, now and then.</summary>
    void Begin()
    {
        State.Player.PremiumCurrency = Rich;
        hands.WaitUntil(() => PlayedScene.FindKey(hands.Scene, "ui_play") != null);
        var slots = hands.Scene.Get(Layer.Windows).GetInChildren<Match3StartingBonusItemView>().ToArray();
        foreach (var slot in slots)
        {
            if (!slot.IsAloudByTutorial || slot.State == Match3StartingBonusState.Chosen || random.Next(4) > 0) continue;
            bool isBought = slot.State == Match3StartingBonusState.NeedToAdd;
            hands.Click(slot.Node.ToWorld(default));
            if (isBought)
            {
                hands.Press("ui_buy");
                diary.Note(Deed.BuyStartingBooster);
            }
            hands.WaitUntil(() => PlayedScene.FindKey(hands.Scene, "ui_play") != null);
        }
        BonusSettings[] boosters = [.. slots.Select(slot => new BonusSettings(slot.BonusType, slot.State == Match3StartingBonusState.Chosen))];
        foreach (var booster in boosters)
            if (booster.BonusActivate) diary.Note(Deed.TakeLightnings + (int)booster.Type);
        twin = new(game, level, boosters);
        hands.Press("ui_play");
        Wait("the board", () => game.IsReady && TouchLocker.IsOpen);
        twin.Compare();
    }

    void Act()
    {
        var step = game.TutorialController.CurrentStep;
        if (step is { m_PressToContinue: true })
        {
            hands.Click(new(640, 690));
            twin.Do(same => same.TutorialController.OnFadeClick());
        }
        else if (Wants(hammer, Part.BombBonus, random.Next(Hammering) == 0)) UseHammer();
        else if (swap.Count > 0 && Wants(swap, Part.SwapBonus, true)) // it is only lent, so nobody saves it
        {
            var first = Any(IsChip);
            Use(swap, Part.SwapBonus, Deed.UseSwap, first, Any(cell => IsChip(cell) && cell.ElementView?.Look != first.ElementView?.Look));
        }
        else Move();

        // A lesson may ask for its booster.
        bool Wants(BonusBase booster, Part key, bool isInMood) =>
            booster.IsOffered && (step == null ? isInMood : step.m_HighlightedObjects?.Contains(key) == true);
    }

    void Move()
    {
        int turn = game.CurrentTurn;
        var moves = Session.Moves(game);
        var (from, to) = moves[player.Choose(game, moves, random)];
        CellView sameFrom = twin[from], sameTo = twin[to];
        if (from != to && turn % 2 == 0)
        {
            diary.Note(Deed.Swipe);
            var way = new Vector2(to.Column - from.Column, to.Row - from.Row) * 60;
            hands.Drag(from, way.X, -way.Y);
            hands.LetGo();
            twin.Do(same =>
            {
                same.SwapElementsController.SelectedCell = sameFrom;
                same.SwapElementsController.Drag(way.X, way.Y);
                same.SwapElementsController.SelectedCell = null;
            });
        }
        else
        {
            diary.Note(from == to ? Deed.SetOffSuperChip : Deed.SwapByClicks);
            Tap(from, to);
        }
        Settle($"move {turn + 1}");
        if (game.CurrentTurn == turn && game.IsReady) throw new InvalidOperationException($"Move {turn + 1} from {from} to {to} has changed nothing");
    }

    void Tap(params CellView[] cells)
    {
        foreach (var cell in cells) hands.Click(screen.Centre(cell));
        twin.Do(same =>
        {
            foreach (var cell in cells) same.SwapElementsController.DetectClick(twin[cell]);
        });
    }

    void UseHammer()
    {
        if (hammer.Count == 0)
        {
            Press(Part.BombBonus);
            hands.Press("ui_buy");
            diary.Note(Deed.BuyHammers);
            hands.WaitUntil(() => TouchLocker.IsOpen);
        }
        Use(hammer, Part.BombBonus, Deed.UseHammer, Any(hammer.CanTake));
    }

    void Use(BonusBase booster, Part key, Deed deed, params CellView[] cells)
    {
        Press(key);
        twin.Do(same => (booster == swap ? (BonusBase)same.BonusController.SwapBonus : same.BonusController.BombBonus).Activate());
        Tap(cells);
        diary.Note(deed);
        Settle($"{deed}");
        if (booster.IsActive) throw new InvalidOperationException($"{deed} has done nothing to {string.Join<CellView>(" and ", cells)}");
    }

    bool IsChip(CellView cell) => cell.Element is GameElementColor && !game.BlockerController.IsCellUnderBlocker(cell);

    void Press(Part booster)
    {
        var place = screen.Hud.Place(booster)!.Value;
        hands.Click(new Vector2(place.MidX, place.MidY));
    }

    CellView Any(Func<CellView, bool> condition)
    {
        CellView[] cells = [.. game.GameFieldController.Cells.Where(cell => condition(cell) && game.TutorialController.IsClickAllowedForCell(cell))];
        return cells[random.Next(cells.Length)];
    }

    /// <summary>Until the player can go on, or the level is over.</summary>
    void Settle(string what)
    {
        double seconds = Wait(what, () => game.IsReady || game.State == GameState.FinishGame);
        if (game.IsReady) diary.NoteMove(seconds); // the last is followed by a look at what it has done
        if (!game.IsLevelWin) twin.Compare(); // the twin has not waited for its reward either
    }

    /// <summary>False when the player has had enough.</summary>
    bool BuyMoves(ref int bought)
    {
        Wait("the offer of more moves", () => PlayedScene.FindKey(hands.Scene, "ui_m3_play_on") != null);
        if (random.Next(2) > 0) return false;
        hands.Press("ui_m3_play_on");
        diary.Note(Deed.BuyMoves);
        int times = ++bought;
        twin.Do(same => same.BuyTurns(SparkVale.Game.Player.GameConfig.m_additionStepsAmount, first: times == 2, second: times > 2));
        Wait("more moves", () => game.IsReady && TouchLocker.IsOpen);
        twin.Compare();
        State.Player.PremiumCurrency = Rich;
        return true;
    }

    /// <summary>Notes also on what the time was spent, should it be long.</summary>
    double Wait(string what, Func<bool> condition)
    {
        var clock = hands.Scene.Clock;
        var spent = new Dictionary<string, double>();
        var (cause, since) = ("the beginning", clock.Now);
        screen.Began += Count;
        double seconds = hands.WaitUntil(condition);
        Count(null);
        screen.Began -= Count;
        diary.NoteWait(seconds, $"{what} in level {game.MatchParams.LevelPath}",
            string.Join(", ", spent.OrderByDescending(pair => pair.Value).Take(4).Select(pair => $"{pair.Value:0.0} {pair.Key}")));
        return seconds;

        void Count(Cue? next)
        {
            spent[cause] = spent.GetValueOrDefault(cause) + clock.Now - since;
            (cause, since) = (next?.Preset ?? cause, clock.Now);
        }
    }
}
