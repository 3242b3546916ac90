using System.Numerics;
using SparkVale.Engine;
using SparkVale.Quests;

namespace SparkVale.Game.Board;

/// <summary>
/// The goals are reached: the level's host pops up behind a ribbon and cheers, under confetti and fireworks, for as long as it takes to
/// be glad, or until a click.
/// </summary>
public sealed class Match3CompleteWindow : LevelWindow
{
    /// <summary>
    /// The least seconds for which it stays: a long cheer takes longer to read. And how many of them nobody is to miss by a click that was
    /// meant for the board.
    /// </summary>
    const float Time = 3, Least = 1;

    const float RibbonY = 476, HostY = 284, GoalsY = 596, GoalsApart = 130, RocketsApart = 0.32f;

    static readonly SKRect bubble = SKRect.Create(826, 150, 312, 124);
    static readonly SKColor gold = new(0xFF, 0xB8, 0x50), warm = new(0xFF, 0xB0, 0x48, 0xE0);

    /// <summary>Where confetti is fired from, and a point behind each cannon that aims it.</summary>
    static readonly Vector2[] cannons = [new(30, 740), new(6, 790), new(1250, 740), new(1274, 790)];

    readonly Node tap = new("tap"), goals = new("goals");
    Node title = null!, rays = null!, words = null!, host = null!;
    Label cheer = null!;

    protected override void Build()
    {
        GrowFrom(Middle, RibbonY);
        Page.Add(tap).Add(new TouchArea(new(-1280, -720, 2560, 1440)));
        Page.Put("fx-core", Middle, RibbonY - 100, 34).Tint = Kit.Plum.WithAlpha(0xC8); // the board would be too busy a ground
        rays = Page.AddRays(Middle, HostY, size: 1150, gold);
        rays.Get<Sprite>()!.Adds = true;
        Page.Put("fx-core", Middle, HostY, 11).Tint = warm;
        Page.Add(new MotionLayers().With(Page.Add(new Node("confetti")), "top")); // behind the face and the words
        host = Page.Add(new Node("stage") { Clip = new(0, -720, 1280, RibbonY) }).Add(new Node("host", Middle, HostY));
        title = Page.Ribbon("ui_m3_win", Middle, RibbonY, room: 640);
        title.Scale = new(1.5f);
        Page.Add(goals);
        words = Page.Add(new Node("cheer", bubble.Left, bubble.MidY));
        words.Fill("ui/bubble", 0, -bubble.Height / 2, bubble.Width, bubble.Height);
        words.Put("ui/bubble-tail", 0, 16).Node.Turn = 90;
        cheer = words.Ink("ui_m3_win", bubble.Width / 2, 0, 24, bubble.Width - 44, lines: 3);
    }

    protected override void OnOpening()
    {
        var level = Dialogs.Level;
        host.Clear();
        host.Bust(level.Setting.Host, 0, 0, size: 1.04f);
        cheer.Say(level.Setting.Cheer(Game.MatchParams));
        goals.Clear();
        var reached = Game.TargetController.Targets;
        Node[] medals = [.. reached.Select((goal, i) => AddMedal(level.Looks.Goal(goal), Middle + (i - (reached.Count - 1) / 2f) * GoalsApart))];
        Keep(Motions.Play("Glory", [rays]));
        Keep(Motions.Play("Victory", [title, host, words, medals, .. cannons.Select(at => (Role)Spot.In(Page, at))]));
        for (int i = 0; i < Fireworks.Round; i++) Fireworks.Light(Page, i, i * RocketsApart);
    }

    Node AddMedal(string goal, float x)
    {
        var medal = goals.Put("ui/slot", x, GoalsY, 1.1f).Node;
        medal.Put(goal, 0, 0, 0.85f);
        medal.Put("icon/done-40", 32, 30);
        return medal;
    }

    public void Show(Action then)
    {
        tap.IsActive = false;
        Show(fade: 0);
        var end = Tween.Delay(Reading.Time(cheer.Text, Time), GoOn).Tags(LevelScreen.Tag).Start();
        Tween.Delay(Least, () => tap.IsActive = true).Tags(LevelScreen.Tag).Start();
        tap.Get<TouchArea>()!.Clicked = _ =>
        {
            end.Stop();
            GoOn();
        };

        void GoOn()
        {
            tap.IsActive = false;
            Hide();
            then();
        }
    }
}
