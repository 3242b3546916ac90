using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;
using SparkVale.Tutorials;

namespace SparkVale.Harness;

/// <summary>Plays on from wherever the game stands, by a list of small steps, until a condition holds.</summary>
public sealed class PlayerBot(PlayedGame game)
{
    /// <summary>The longest frame of which movement loses nothing.</summary>
    const double QuickFrame = 0.1;

    /// <summary>A drag takes so many frames, and the hand rests as long before it lets go.</summary>
    const int DragFrames = 8;

    const float GripsApart = 100;

    /// <summary>Seconds in which a tutorial's arrow may still come.</summary>
    const double ArrowComes = 0.6;

    public PlayedGame Game => game;
    public List<IBotStep> Steps { get; } = BotSteps.All();
    public RandomSource Random { get; } = new(game.Seed);

    /// <summary>Wins each level at once, and waits in long frames. Otherwise it plays move by move, and loses some.</summary>
    public bool IsQuick { get; set; } = true;

    /// <summary>Also waits in long frames when it plays move by move: a few times quicker.</summary>
    public bool TakesLongFrames { get; set; }

    /// <summary>Also does what the citizens ask for beside the story. The ready profiles are played without.</summary>
    public bool IsHelpful { get; set; }

    /// <summary>Move by move, it takes the moves that do least.</summary>
    public bool WantsToLose { get; set; }

    /// <summary>Fails if no step is due for a minute of play, or if it goes round in circles.</summary>
    public void PlayUntil(Func<bool> condition, int mostActions = 20_000)
    {
        game.Enter();
        double idle = 0, frame = IsQuick || TakesLongFrames ? QuickFrame : PlayedScene.Frame;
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

    /// <summary>For steps: no tutorial has anything to say to this, even after a moment.</summary>
    public bool IsLeftAlone()
    {
        if (Tutorial.IsTutorialActive()) game.Pass(ArrowComes);
        return !game.IsBeingTaught;
    }

    /// <summary>For steps: clicks on it if it is there.</summary>
    public bool TryClick(Clickable? target)
    {
        if (target != null) game.Click(target);
        return target != null;
    }

    /// <summary>For steps: clicks on the button with this term if a player could now.</summary>
    public bool TryPress(string term, params object[] values) => TryClick(game.FindButton(term, values));

    /// <summary>For steps: clicks on the button if a player could now.</summary>
    public bool TryPress(UISimpleButton? button) => button != null && TryClick(Clickable.Of(game.Scene, button.AttachedButton));

    /// <summary>For steps: clicks on a sign that is shown, or drags the land to bring it into sight.</summary>
    public bool TryReach(Sign? sign) => sign is { IsShown: true, Node: { } node }
        && (TryClick(node.GetInChildren<Button>().Select(button => Clickable.Of(game.Scene, button)).FirstOrDefault()) || TryPan(node.WorldPosition));

    /// <summary>For steps: as <see cref="TryReach"/>, for the informer over a map object.</summary>
    public bool TryClickInformer(MapObject? thing) => TryReach(thing?.Building.Informer);

    /// <summary>For steps: drags the land a stretch, so that a point of the canvas comes nearer to the middle.</summary>
    public bool TryPan(Vector2 point)
    {
        var (town, middle) = (game.Game.Town, new Vector2(Scene.Size.Width, Scene.Size.Height) / 2);
        var way = Vector2.Clamp(middle - point, -middle / 2, middle / 2);
        Vector2[] grips = [.. Enumerable.Range(0, 9).Select(i => middle + new Vector2(i % 3 - 1, i / 3 - 1) * GripsApart)
            .Where(at => game.Scene.Root.Touched(at) == town.Touch && town.Touch.ObjectAt(at) is not { Select.Selected: true })];
        if (way.Length() < GripsApart / 2 || grips is not [var grip, ..]) return false;
        game.Hands.Press(grip);
        for (int frame = 1; frame <= 2 * DragFrames; frame++) game.Hover(grip + way * Math.Min(frame, DragFrames) / DragFrames);
        game.Hands.Release(grip + way);
        return true;
    }

    IBotStep? Act()
    {
        foreach (var step in Steps)
            if (step.Act(this)) return step;
        return null;
    }
}
