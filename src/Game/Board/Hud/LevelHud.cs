using SparkVale.Engine;
using SparkVale.MatchGame;
using Part = SparkVale.MatchGame.TutorialGameStepElementHighlightedObjectType;

namespace SparkVale.Game.Board;

/// <summary>What stands beside the board: on the left what counts, on the right what can be pressed.</summary>
public sealed class LevelHud
{
    /// <summary>The middles of both columns.</summary>
    const float Left = 87, Right = 1193;

    /// <summary>From one goal to the next.</summary>
    const float GoalRoom = 70;

    readonly Dictionary<TargetBase, Node> goals = [];
    readonly Dictionary<Part, SKRect> places = [];
    readonly Node moves;

    public LevelHud(Node node, GameController game, Looks looks, Action pause)
    {
        node.Add(new Daylight());
        if (game.HasTurnsLimit)
        {
            node.Fill("ui/panel", 12, 28, 150, 112);
            places[Part.Steps] = new(6, 10, 168, 148);
            node.Tag("ui_m3_moves", Left, 31, 130);
        }
        moves = node.Add(new Node("Moves", Left, 91));
        if (game.HasTurnsLimit) moves.Add(new TurnUIFormatter(game));

        // Each stands right below the one before.
        float bottom = AddGoals(node, game.TargetController.Targets, looks);
        var stars = game.StarBonusController;
        var ring = node.Add(new Node("Star", Left, bottom + 64)).Add(new CircleSlider());
        Star = ring.Node.Add(new StarBonusSliderController(ring));
        stars.OnUpdateEnergy += () => Star.SliderValue = stars.ViewEnergyValue / (float)stars.BonusStarEnergy;
        Star.Node.IsActive = stars.IsEnabled;
        if (Star.Node.IsActive) bottom = (places[Part.Star] = Around(Left, bottom + 64, 50)).Bottom;
        if (game.TutorialController.IsCalculatePoints && game.MatchParams.PaysDust) Dust = AddDust(node, game.ScoreController, bottom + 52);

        PauseKey = node.RoundKey(Right, 58, "pause", pause);
        PauseKey.Node.Add(new Shortcut(Key.Escape, () => PutBack(game)));
        node.Tag(new(game.MatchParams.Name), Right, 122, 160);
        float y = 212;
        foreach (BonusBase booster in (BonusBase[])[game.BonusController.BombBonus, game.BonusController.SwapBonus])
        {
            if (!booster.IsOffered) continue;
            node.Add(new Node(booster.Type.ToString(), Right, y)).Add(new BoosterKey(booster));
            var box = places[booster is BombBonus ? Part.BombBonus : Part.SwapBonus] = Around(Right, y, 46);
            BoostersBottom = box.Bottom;
            y += 110;
        }
    }

    public StarBonusSliderController Star { get; }

    /// <summary>Null in a level that pays no dust.</summary>
    public GainCounter? Dust { get; }

    public UISimpleButton PauseKey { get; }

    /// <summary>The lower edge of the lowest booster's key.</summary>
    public float BoostersBottom { get; }

    /// <summary>To where, or from where, something flies.</summary>
    public Node Counter(Cue cue) =>
        cue.Target != null && goals.TryGetValue(cue.Target, out var goal) ? goal : cue.Preset.Contains("Star") ? Star.Node : moves;

    /// <summary>Where something stands that a lesson points at; null when this level has none.</summary>
    public SKRect? Place(Part part) => places.TryGetValue(part, out var place) ? place : null;

    /// <summary>What arrows point at in such a place: each goal for itself.</summary>
    public IEnumerable<SKRect> Things(Part part) => Place(part) is not { } place ? []
        : part != Part.Goal ? [place]
        : goals.Values.Select(goal => place with { Top = goal.Position.Y - GoalRoom / 2, Bottom = goal.Position.Y + GoalRoom / 2 });

    /// <summary>The icons stand on the side of the board, so that nothing flies over a number. Returns the lower edge of the panel.</summary>
    float AddGoals(Node node, IReadOnlyList<TargetBase> targets, Looks looks)
    {
        float bottom = targets.Count > 1 ? 354 : 288;
        node.Fill("ui/panel", 12, 176, 150, bottom - 176);
        places[Part.Goal] = new(6, 158, 168, bottom + 8);
        node.Tag("ui_m3_goals", Left, 179, 130);
        if (targets.Count > 1) node.Add(new Node("line", 36, 269)).Add(new Line(102));
        for (int i = 0; i < targets.Count; i++)
        {
            var goal = targets[i];
            float y = 234 + i * GoalRoom;
            goals[goal] = node.Put(looks.Goal(goal), 116, y, 0.76f).Node;
            var left = node.Add(new Node("Left", 54, y));
            left.Add(new TargetUIFormatter(goal));
            left.Add(new Explained(SKRect.Create(-36, -GoalRoom / 2, 138, GoalRoom), GoalDish.Description(goal)));
        }
        return bottom;
    }

    GainCounter AddDust(Node node, ScoreController score, float y)
    {
        node.Fill("ui/sign", SKRect.Create(32, y - 20, 110, 40));
        node.Add(new Node("name", 94, y - 26) { Scale = new(0.8f) }).Tag("ui_dust", 0, 0, room: 110);
        places[Part.Points] = new(12, y - 44, 154, y + 30);
        node.Put("icon/dust-40", 40, y - 2, 1.15f);
        var points = node.Add(new Node("Dust", 96, y)).Add(
            new GainCounter(new(22, new Ink(Kit.Dark)) { Weight = Weight.Black, Width = 60 }, score.Points, "m_dustPointEffect", gap: 0.2f));
        score.OnUpdatePoints += (before, after) => points.Gain(after, flying: $"+{after - before}");
        return points;
    }

    /// <summary>Lets go of the booster that is in hand; in a lesson it stays there.</summary>
    /// <returns>Whether there was one.</returns>
    static bool PutBack(GameController game)
    {
        if (!game.BonusController.IsAnyBonusActive || game.TutorialController.CurrentStep != null) return false;
        game.BonusController.Clear();
        return true;
    }

    static SKRect Around(float x, float y, float half) => new(x - half, y - half, x + half, y + half);
}

/// <summary>Is seen by day only, and so makes room for windows and their signs.</summary>
sealed class Daylight : Component, IFrame
{
    public void OnFrame(float seconds) => Node.Alpha = 1 - TouchLocker.Night;
}

/// <summary>A fine line on parchment.</summary>
sealed class Line(float width) : Component, IDrawn, IPainted
{
    readonly SKPaint paint = new() { Color = new(0xC7, 0x9A, 0x72, 0x80), StrokeWidth = 1.5f, IsAntialias = true };

    public SKRect Box => new(0, -1, width, 1);

    public void Draw(Painter painter) => painter.Paint(this);
    public void Paint(SKCanvas canvas, float alpha) => canvas.DrawLine(0, 0, width, 0, paint);
    protected override void OnDestroyed() => paint.Dispose();
}
