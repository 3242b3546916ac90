using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Game.Finisher;

/// <summary>The current night round: who asks, the reward, and its levels. When all are won, its scroll flies on to the reward's window.</summary>
public sealed class FinisherWindowUGUI(Town town, GameQuestsManager story) : GameWindow
{
    public const string WindowName = "FinisherWindow";

    const float InfoLine = 162, LevelLine = 440, LevelsApart = 130, NextLevelSize = 1.15f, HintLine = 508, ButtonLine = 584, PathHeight = 12;

    /// <summary>Seconds for which the won levels are seen, of the scroll's flight, and before and after the story's return is offered.</summary>
    const float Admiring = 1, ScrollFlight = 1, Change = 0.3f;

    /// <summary>How far the scroll's flight bulges, as a part of its length.</summary>
    const float Bulge = 0.25f;

    static readonly SKRect frame = new(254, 60, 1026, 664), portrait = SKRect.Create(302, 134, 176, 196), dish = SKRect.Create(502, 210, 476, 120);
    static readonly SKRect goods = new(512, 218, 808, 322), decoration = SKRect.Create(820, 220, 116, 100);

    /// <summary>The level that can be played; null when all are won.</summary>
    public FinisherLevelItem? CurrentLevel { get; private set; }

    protected override void OnOpening()
    {
        Page.Clear();
        var round = GameFinisherController.Instance.GetCurrentFinisherQuest();
        bool isComplete = round != null && GameFinisherController.Instance.IsCurrentFinisherComplete();
        Frame(frame, "ui_finisher_title", closes: !isComplete);
        if (round == null) return;
        Page.Portrait(portrait, round.Character);
        Page.Ink(round.InfoId, dish.Left, InfoLine, size: 23, dish.Width, SKTextAlign.Left, lines: 2);
        Page.Fill("ui/dish", dish);
        Page.DecorationIcon(decoration, round.Reward.Decoration, town.Map.Content, isShifted: false);
        var scroll = Page.Put("voucher", decoration.Right, decoration.Bottom - 18, size: 0.6f).Node;
        Page.RewardRow(goods, round.Reward.Goods.Prizes());
        InitLevels(round);
        if (CurrentLevel == null) Page.Ink("ui_finisher_done", Middle, ButtonLine, size: 30, Room, color: Kit.Heading);
        else
        {
            var (number, count) = GameFinisherController.Instance.PlaceOf(round);
            Page.Ink(new("ui_finisher_hint", number, count), Middle, HintLine, size: 19, Room, color: Kit.Heading);
            Page.Key(Middle, ButtonLine, width: 240, "ui_play", CurrentLevel.OnClick);
        }
        if (isComplete) Scene.Routines.Start(town, ShowCompletedQuestAnimation(scroll), rescue: Hide); // it outlives the window
        else Scene.Routines.Start(this, CheckNewGameLine());
    }

    protected override void OnClosed() => Tutorial.Trigger(Tutorial.Signal.QuestsClosed);

    /// <summary>Each level opens when the one before it is won.</summary>
    void InitLevels(GameFinisherModel round)
    {
        var levels = round.FinisherLevels;
        float apart = Math.Min(LevelsApart, Room / Math.Max(1, levels.Count)), first = Middle - apart * (levels.Count - 1) / 2;
        if (levels.Count > 1) Page.Fill("ui/scroll-across", first, LevelLine - PathHeight / 2, apart * (levels.Count - 1), PathHeight);
        CurrentLevel = null;
        bool isOpen = true;
        for (int i = 0; i < levels.Count; i++)
        {
            bool isWon = State.Player.Finisher.IsCompleteLevel(round.FinisherId, levels[i]);
            var item = Page.Add(new Node("level", first + i * apart, LevelLine)).Add(new FinisherLevelItem(levelIndex: i + 1));
            item.Init(new(levels[i], isWon), QuestType.Finisher, isNeedShowPictograph: isOpen);
            if (!isWon) CurrentLevel ??= item;
            isOpen = isWon;
        }
        CurrentLevel?.EnableLevel.Scale = new(NextLevelSize);
    }

    IEnumerable<Wait> ShowCompletedQuestAnimation(Node scroll)
    {
        using var held = Holds.Of(ITownHud.Away(WindowName), TouchLocker.Lock(WindowName));
        yield return Wait.Seconds(Admiring);
        var reward = DialogsManager.Get<FinisherRewardWindow>();
        scroll.SetParent(reward.Node, keepPlace: true); // beside its page, so it is seen before that opens
        reward.Node.ToFront();
        reward.SetMagicScroll(scroll);
        Vector2 from = scroll.Position, way = new Vector2(Middle, Scene.Size.Height / 2) - from;
        Hide();
        yield return Wait.For(Tween.Value(ScrollFlight).From(0).To(1).OnUpdate(part =>
        {
            float eased = (1 - MathF.Cos(part * MathF.PI)) / 2;
            scroll.Position = from + way * eased + new Vector2(-way.Y, way.X) * Bulge * MathF.Sin(part * MathF.PI);
        }).Start(scroll));
        reward.Show();
    }

    /// <summary>An update has brought new levels to the story: the player may go back to it.</summary>
    IEnumerable<Wait> CheckNewGameLine()
    {
        if (story.IsLevelsComplete()) yield break;
        yield return Wait.Run(Pause());
        MessageBox.Show("finisher_message_title", "finisher_message_description", "finisher_message_button", () =>
        {
            Hide();
            story.StopFinisherAndStartNewPuzzle();
            Scene.Routines.Start(town, Pause());
        }, showExitButton: true);

        static IEnumerable<Wait> Pause()
        {
            using (WindowsLocker.Lock("new chapters")) yield return Wait.Seconds(Change);
        }
    }
}

/// <summary>A level of a night round.</summary>
/// <param name="levelIndex">Its place in the round, from 1.</param>
public sealed class FinisherLevelItem(int levelIndex) : BaseQuestLevelItem
{
    protected override string Number => $"{levelIndex}";

    public override void OnClick()
    {
        var entry = CreateMatchParam() with { Number = levelIndex, LevelIndex = levelIndex, ShowExitToTownButton = true };
        Play(() => GameQuestsSingleton.Instance.Play(entry));
    }
}
