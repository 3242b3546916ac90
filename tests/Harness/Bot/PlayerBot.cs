using SparkVale.Foundation;

namespace SparkVale.Harness;

/// <summary>Plays on from wherever the game stands, by a list of small steps, until a condition holds.</summary>
public sealed class PlayerBot(PlayedGame game)
{
    /// <summary>The longest frame of which movement loses nothing.</summary>
    const double QuickFrame = 0.1;

    public PlayedGame Game => game;
    public List<IBotStep> Steps { get; } = BotSteps.All();
    public RandomSource Random { get; } = new(game.Seed);

    /// <summary>Wins each level at once, and waits in long frames. Otherwise it plays move by move, and loses some.</summary>
    public bool IsQuick { get; set; } = true;

    /// <summary>Also does what the citizens ask for beside the story. The ready profiles are played without.</summary>
    public bool IsHelpful { get; set; }

    /// <summary>Fails if no step is due for a minute of play, or if it goes round in circles.</summary>
    public void PlayUntil(Func<bool> condition, int mostActions = 20_000)
    {
        game.Enter();
        double idle = 0, frame = IsQuick ? QuickFrame : PlayedScene.Frame;
        for (int actions = 0; !condition();)
        {
            if (Act() is { } step)
            {
                idle = 0;
                if (++actions > mostActions)
                    throw new TimeoutException($"The bot has acted {mostActions} times, last by {step.GetType().Name}. {game.Situation}");
            }
            else
            {
                game.Advance(frame);
                if ((idle += frame) > PlayedScene.Patience) throw new TimeoutException($"The bot finds nothing to do. {game.Situation}");
            }
        }
        game.Look();
    }

    /// <summary>For steps: clicks on it if it is there.</summary>
    public bool TryClick(Clickable? target)
    {
        if (target != null) game.Click(target);
        return target != null;
    }

    /// <summary>For steps: clicks on the button with this term if a player could now.</summary>
    public bool TryPress(string term, params object[] values) => TryClick(game.FindButton(term, values));

    /// <summary>For steps: clicks on the informer over a map object. If it is out of reach, the camera goes there first.</summary>
    public bool TryClickInformer(TownMap.MapObject? thing)
    {
        if (thing?.Building.Informer is not { IsShown: true, Node: { } node }) return false;
        if (TryClick(Clickable.Of(game.Scene, node.Get<Engine.Button>()!))) return true;
        game.Game.Town.Camera.Look(game.Game.Town.Camera.GetPinch(), thing.Middle + new System.Numerics.Vector2(0, 1.5f));
        game.Advance();
        return node.IsAlive && TryClick(Clickable.Of(game.Scene, node.Get<Engine.Button>()!));
    }

    IBotStep? Act()
    {
        foreach (var step in Steps)
            if (step.Act(this)) return step;
        return null;
    }
}
