using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>What stands beside the board: on the left what counts, on the right what can be pressed.</summary>
public sealed class LevelHud
{
    /// <summary>The middles of both columns.</summary>
    const float Left = 87, Right = 1193;

    readonly Dictionary<TargetBase, Node> goals = [];
    readonly Node moves;

    public LevelHud(Node node, GameController game, Looks looks, Action pause)
    {
        moves = new Node("Moves", Left, 91);
        if (game.HasTurnsLimit)
        {
            node.Fill("ui/panel", 12, 28, 150, 112);
            node.Tag("ui_m3_moves", Left, 31, 130);
            node.Add(moves).Add(new Label(() => game.TurnLeftView.ToString(), new TextStyle(60, new Ink(Kit.Dark)) { Weight = Weight.Black, Width = 120 }));
        }
        AddGoals(node, game.TargetController.Targets, looks);

        Star = node.Add(new Node("Star", Left, 428)).Add(new StarMeter(game.StarBonusController));
        Star.Node.IsActive = game.StarBonusController.IsEnabled;
        if (game.TutorialController.IsCalculatePoints) Dust(node, game.ScoreController);

        PauseKey = node.RoundKey(Right, 58, "pause", pause);
        node.Tag(new(() => Ui.Pieces.Term("level_x").Replace("{0}", game.MatchParams.Number.ToString())), Right, 122, 160);
        float y = 212;
        foreach (BonusBase booster in (BonusBase[])[game.BonusController.BombBonus, game.BonusController.SwapBonus])
        {
            if (!booster.IsOffered) continue;
            node.Add(new Node(booster.Type.ToString(), Right, y)).Add(new BoosterKey(booster));
            y += 110;
        }
    }

    public StarMeter Star { get; }
    public UISimpleButton PauseKey { get; }

    /// <summary>To where, or from where, something flies.</summary>
    public Node Counter(Cue cue) =>
        cue.Target != null && goals.TryGetValue(cue.Target, out var goal) ? goal : cue.Preset.Contains("Star") ? Star.Node : moves;

    void AddGoals(Node node, IReadOnlyList<TargetBase> targets, Looks looks)
    {
        node.Fill("ui/panel", 12, 176, 150, targets.Count > 1 ? 178 : 112);
        node.Tag("ui_m3_goals", Left, 179, 130);
        for (int i = 0; i < targets.Count; i++)
        {
            var goal = targets[i];
            float y = i == 0 ? 234 : 304;
            goals[goal] = node.Put(looks.Goal(goal), 60, y, 0.8f).Node;
            node.Add(new Node("Left", 118, y)).Add(new GoalCounter(goal));
        }
    }

    static void Dust(Node node, ScoreController score)
    {
        node.Fill("ui/sign", 32, 496, 110, 40);
        node.Put("icon/dust-40", 40, 514, 1.15f);
        node.Add(new Node("Dust", 96, 516.5f)).Add(new Label(() => score.Points.ToString(), new TextStyle(22, new Ink(Kit.Dark)) { Weight = Weight.Black, Width = 60 }));
    }
}
