/*
 * Plays the effects that act on single cells: hint, fall, collapse, swaps, pods, chests, arrows
 * and hammer. A method picks its cells, often through FindThreeInARow, then either plays on items
 * that stay in the grid or takes them out and owns them until a callback destroys them or puts
 * them back. Pods and chests go through Crack, which reads their stages from tables and keeps the
 * running effects in breaking, so that the next press can end them.
 */
using SparkVale.Engine;
using Point = SparkVale.Game.DevTools.GameField.Point;

namespace SparkVale.Game.DevTools;

// What happens to single items. Sequences may overlap, so each ends by filling its cells, whatever stands there by then.
public sealed partial class DemoRoot
{
    const int FallingColumn = 3;
    const float SpawnEvery = 0.2f;

    /// <summary>Each stage with its motion, and what is left of the item.</summary>
    static readonly (DemoKind Stage, string Effect, DemoKind Next)[]
        pods = [(DemoKind.Pod, "Pod1_explosion", DemoKind.CrackedPod), (DemoKind.CrackedPod, "Pod2_explosion", DemoKind.Green)],
        chests =
        [
            (DemoKind.LastChest, "Chest_1_effect", DemoKind.Blue),
            (DemoKind.MiddleChest, "Chest_2_effect", DemoKind.LastChest),
            (DemoKind.Chest, "Chest_3_effect", DemoKind.MiddleChest),
        ];

    /// <summary>What the last press on pods or chests has started, with the copies that break.</summary>
    readonly List<(Playing Effect, Node? Copy)> breaking = [];

    Playing? arrowEffect, keyEffect;

    /// <summary>
    /// One cell to the left, the item at (3, 3) would stand between those at (2, 2) and (2, 4).
    /// Their kinds are not compared.
    /// </summary>
    public void InvokeShakeHintEffect() =>
        motions.Play("HintEffect", [Field.Standing(new(3, 3)), Field.GetWorldPosition(new(2, 3)), Field.Items(new Point(2, 2), new(2, 4))]);

    public void FallEffect()
    {
        // The column is emptied at once and filled from below: row 0 drops immediately, row 7
        // after 1.4 seconds.
        foreach (var point in GameField.Points.Where(point => point.X == FallingColumn))
        {
            Field.Take(point)?.Destroy();
            motions.After(point.Y * SpawnEvery, () => Drop(point));
        }
    }

    void Drop(Point point)
    {
        // The item starts at the height of the top row and joins the grid only after its bounce,
        // so until then searches of the grid do not find it. The bounce has a power of 1 in row 0
        // and 0.125 in row 7.
        var item = Field.InstantiateObject((point with { Y = GameField.Size - 1 }).Place);
        motions.Play("ImageEffect-Spawn", [item]);
        motions.Play("FlyEffect-Fall", [item, Field.GetWorldPosition(point)], SpawnEvery).OnEnd(() =>
            motions.Play("MoveLocalEffect-AfterFall", [item], power: 1 - point.Y / (float)GameField.Size)
                .OnEnd(() => Field.SetSingleObject(item, point)));
    }

    public void InvokeCollapseAndFlyEffect()
    {
        Point[] run = [.. FindThreeInARow().Reverse()];
        int left = run.Length;
        // The kind must be read before the loop takes the items, since an empty cell has none.
        target.SetType(Field.KindAt(run[0])!.Value);
        foreach (var (i, point) in run.Index())
        {
            var item = Field.Take(point)!;
            item.ToFront();
            motions.Play("FlyEffect-Element", [item, target.Node], delay: i * 0.05f).OnEnd(() =>
            {
                item.Destroy();
                motions.Play("ImageEffect-Element Receive", [target.Node]).OnEnd(() =>
                {
                    // The cells are filled together, once the target has received the last item.
                    if (--left == 0) Field.FillObjects(run);
                });
            });
        }
    }

    public void DestroyEffect() => Destroy(FindThreeInARow());

    /// <param name="refilled">By default all of them.</param>
    void Destroy(Point[] points, Point[]? refilled = null) =>
        motions.Play("DestroyObjectEffect", [Field.Items(points)]).OnEnd(() => Field.FillObjects(refilled ?? points));

    /// <summary>
    /// Refills the whole grid until it holds a run, so the result is never empty. Any kind can form
    /// the run, pods and chests too.
    /// </summary>
    Point[] FindThreeInARow()
    {
        while (Field.FindThreeInARow().Length == 0) Field.Refill();
        return Field.FindThreeInARow();
    }

    public void SuperChipEffect()
    {
        Point[] points = [new(1, 4), new(2, 4), new(3, 4), new(4, 4), new(3, 3)];
        var focus = points[random.Next(points.Length)];
        // The old items must leave the grid before the super chip enters, or FillObject would
        // destroy the one in the focus cell, which the motion still needs.
        Node[] targets = [.. points.Select(Field.Take).OfType<Node>()];
        motions.Play("CreateSuperChip", [targets, Field.FillObject(focus, DemoKind.SuperChip)]).OnEnd(() =>
        {
            Array.ForEach(targets, item => item.Destroy());
            Field.FillObjects(points.Except([focus]));
        });
    }

    public void DestroyPod() => Crack(pods);

    public void DestroyChest() => Crack(chests);

    /// <summary>What breaks for good does so as a copy, over the gem that it leaves.</summary>
    void Crack((DemoKind Stage, string Effect, DemoKind Next)[] stages)
    {
        // The list is completed before anything changes. Read lazily, a pod that has just become a
        // cracked pod would be found again as the next stage and break twice in one press.
        var hit = stages.SelectMany(stage => Field.GetAllItems(stage.Stage).Select(point => (point, stage))).ToList();
        if (hit.Count == 0)
        {
            Field.Refill();
            return;
        }
        // Effects of the last press are cut short and their copies removed, since the same items
        // may now go on to their next stage.
        foreach (var (effect, copy) in breaking)
        {
            effect.Stop(0);
            copy?.Destroy();
        }
        breaking.Clear();
        foreach (var (point, (stage, effect, next)) in hit)
        {
            var item = Field.Item(point)!;
            // The grid holds the next stage at once, while the effect is still playing. A chest
            // turning into a middle chest plays it on the item itself; a last chest turning into a
            // blue gem plays it on a copy.
            item.Get<SpriteRndSelector>()!.SetType(next);
            var copy = (int)next < SpriteRndSelector.Gems ? Field.InstantiateObject(point.Place, stage) : null;
            breaking.Add((motions.Play(effect, [copy ?? item]).OnEnd(() => copy?.Destroy()), copy));
        }
    }

    public void Invoke8SwapOneWayEffect()
    {
        var other = DrawNeighbour();
        motions.Play("SwapEffect", Pair(other)).OnEnd(() =>
        {
            // Both are taken out before either is set, as SetSingleObject destroys whatever stands
            // in the cell. A new item stands in for one that has gone.
            var (first, second) = (Field.Take(blast), Field.Take(other));
            Field.SetSingleObject(first ?? Field.InstantiateObject(other.Place), other);
            Field.SetSingleObject(second ?? Field.InstantiateObject(blast.Place), blast);
        });
    }

    /// <summary>
    /// Nothing is moved in the grid, so no callback is needed.
    /// </summary>
    public void Invoke8SwapInOutEffect() => motions.Play("SwapEffect-InOut", Pair(DrawNeighbour()));

    /// <summary>The first passes over the other one.</summary>
    Role[] Pair(Point other)
    {
        Field.Item(blast)?.ToFront();
        return [Field.Standing(blast), Field.Standing(other)];
    }

    /// <summary>
    /// The cell above the blast's or the one to its right.
    /// </summary>
    Point DrawNeighbour() => random.Next(2) == 0 ? new(4, 5) : new(5, 4);

    public void ArrowsEffect()
    {
        arrowEffect?.Stop(0);
        arrowEffect = motions.Play("ArrowEffect-Down", [arrows]);
        // The key is made on the first press only, while the arrows start over on each.
        keyEffect ??= motions.Play("RotateEffect-Star", [Field.FillObject(new(6, 0), DemoKind.Key)]);
    }

    public void HammerEffect() => Push(motions.Play("HammerEffect", [Field.Standing(landing)]), landing).OnReport(() => Destroy([landing]));
}
