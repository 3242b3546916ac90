/*
 * Shows what is left of a goal, or a tick once it is complete; just one of the two nodes is
 * active. The goal's events drive the motions and the switch.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>How many of a goal are left, or a tick.</summary>
public sealed class TargetUIFormatter(TargetBase goal, SKColor? ink = null) : Component
{
    Node number = null!, tick = null!;

    protected override void OnCreated()
    {
        number = Node.Add(new Node("number"));
        // The label works the number out from the goal itself: 20 required and 13 in CountView
        // give 7. Count therefore only plays the motion.
        number.Add(new Label(NumberText.Of(() => goal.Required - goal.CountView, left => left.ToString()),
            new TextStyle(30, new Ink(ink ?? Kit.Dark)) { Weight = Weight.Black, Width = 54 }));
        tick = Node.Put("icon/done-40", 0, 0, 0.88f).Node;
        goal.OnUpdateCount += Count;
        goal.OnTargetComplete += Complete;
        (number.IsActive, tick.IsActive) = (!goal.IsComplete, goal.IsComplete);
    }

    protected override void OnDestroyed()
    {
        // Otherwise the goal would keep this component referenced and go on calling it.
        goal.OnUpdateCount -= Count;
        goal.OnTargetComplete -= Complete;
    }

    void Count()
    {
        if (IsAwake) Context.Current.Get<Motions>().Play("Counter-Change", [number]);
    }

    void Complete()
    {
        (number.IsActive, tick.IsActive) = (false, true);
        Context.Current.Get<Motions>().Play("Counter-Complete", [tick]);
    }
}
