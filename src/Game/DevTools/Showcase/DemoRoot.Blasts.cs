/*
 * Plays the blasts and the star sequences on the demo grid. The sized and straight blasts meet in
 * one Explode, which gathers the covered cells, plays the motion and passes it to Push, so that
 * the items around give way to its wave. The star's steps share state: waitingStar holds a star
 * between two presses, fillsSince drives the meter's ring, and starRotateEffect keeps the spin
 * that StarEffect2 has to stop. Cells that were hit are refilled from callbacks, where a counter
 * tells when the last one is done.
 */
using SparkVale.Engine;
using Point = SparkVale.Game.DevTools.GameField.Point;

namespace SparkVale.Game.DevTools;

// Blasts, and the bonus star.
public sealed partial class DemoRoot
{
    const float FillTime = 0.5f;

    /// <summary>Where blasts go off, and where the star comes down.</summary>
    static readonly Point blast = new(4, 4), landing = new(3, 4);

    /// <summary>
    /// Set by the first press of StarEffect and cleared by the second, so a third press puts up a
    /// new star.
    /// </summary>
    Node? waitingStar;
    Playing? starRotateEffect;

    /// <summary>When the meter began to fill; null while it is empty.</summary>
    double? fillsSince;

    /// <summary>The items around a motion with a wave shy away from the cells that it hits, of which the first is its middle.</summary>
    Playing Push(Playing played, params Point[] hit)
    {
        // The motion must have a wave and hit must not be empty. With a single cell, furthest is
        // 0.
        var wave = played.Motion.Wave!;
        float furthest = hit.Max(hit[0].DistanceTo);
        foreach (var point in GameField.Points)
            if (Field.Item(point) is { } item)
            {
                // Nearness counts from the closest hit cell, but the delay from the middle. In a
                // blast along row 4 from (4, 4), the item at (7, 5) has a near of 1, while its
                // delay is worked out from a distance of about 3.16.
                float near = hit.Min(point.DistanceTo), delay = wave.Reaches(point.DistanceTo(hit[0]), furthest);
                motions.Push(item, Field.GetWorldPosition(hit[0]), wave, near, delay);
            }
        return played;
    }

    public void ExplosionDemo()
    {
        // The blast's cell and its four neighbours. OnReach gives an index into the positions
        // passed to the motion, so those must keep the order of this array.
        Point[] hit = Array.FindAll(GameField.Points, point => point.DistanceTo(blast) <= 1);
        motions.Play("RadialTileSelector", [Field.GetWorldPosition(blast), Array.ConvertAll(hit, Field.GetWorldPosition)])
            .OnReach(i => motions.Play("DestroyObjectEffect-Wave", [Field.Items(hit[i]), Field.GetWorldPosition(blast)]))
            .OnEnd(() => motions.After(1, () => Field.FillObjects(hit)));
    }

    public void Explosion4Effect() => Explode("Small", radius: 1);
    public void Explosion5Effect() => Explode("Medium", radius: 2.3f);
    public void ExplosionHorizontalEffect() => Explode("Horizontal", point => point.Y == blast.Y);
    public void ExplosionVerticalEffect() => Explode("Vertical", point => point.X == blast.X);
    public void ExplosionBigEffect() => Explode("Big", radius: 3.2f);
    public void ExplosionExtraBigEffect() => Explode("ExtraBig", radius: 4.2f);

    /// <summary>
    /// The radius is a straight distance in cells: 2.3 takes in a cell two across and one up (about
    /// 2.24), but not one two across and two up (about 2.83).
    /// </summary>
    void Explode(string size, float radius) => Explode(size, point => point.DistanceTo(blast) <= radius);

    /// <summary>Shows the blast of a super chip that was never in the grid, and takes no item.</summary>
    void Explode(string size, Func<Point, bool> isHit)
    {
        // Sorting by distance puts the blast's own cell first, at 0, and Push relies on that to
        // find the middle.
        Point[] hit = [.. GameField.Points.Where(isHit).OrderBy(blast.DistanceTo)];
        var chip = Field.InstantiateObject(blast.Place, DemoKind.SuperChip);
        var motion = motions.Book[$"ExplosionEffect-{size}"];
        // Roles are handed over in the order in which the motion names them; a name other than
        // these two gets the hit cells' positions.
        Role[] roles = [.. motion.RoleNames.Select(role => role switch
        {
            "target" => (Role)chip,
            "board" => board,
            _ => Array.ConvertAll(hit, Field.GetWorldPosition),
        })];
        Push(motions.Play($"ExplosionEffect-{size}", roles), hit);
        // The chip is in no cell, so a refill would not remove it; it goes when the wave starts.
        motions.After(motion.Wave!.Start, chip.Destroy);
    }

    /// <summary>The first press puts a star on the meter, the second fills that and sends the star to the board.</summary>
    public void StarEffect()
    {
        if (waitingStar is not { } star)
        {
            waitingStar = Field.InstantiateObject(starPlace, DemoKind.Star);
            return;
        }
        waitingStar = null;
        Point[] points = [landing, new(4, 3), new(5, 3)];
        Playing? received = null;
        // The landing cell is broken but left out of the refill, so that it stays free for the
        // star.
        Destroy(points, refilled: points[1..]);
        // Dust arrives more than once, so the star's receive motion is started again only when the
        // last one is over.
        motions.Play("DustFlyEffect-StarDust", [Array.ConvertAll(points, Field.GetWorldPosition), star])
            .OnArrival(_ => received = received is { IsOver: false } ? received : motions.Play("ReceiveEffect-Star", [star]))
            .OnEnd(() =>
            {
                fillsSince = motions.Now;
                motions.After(FillTime, () => Land(star));
            });
    }

    void Land(Node star)
    {
        // While it flies, the star is a loose node. Only the report puts it into the landing cell,
        // where a refill can replace it.
        star.ToFront();
        motions.Play("BonusPanelExplosion-Star", [meter]).OnReport(() => fillsSince = null);
        Push(motions.Play("FlyBonusEffect-Star", [star, Field.GetWorldPosition(landing)]), landing)
            .OnReport(() => starRotateEffect = motions.Play("RotateEffect-Star", [Field.SetSingleObject(star, landing)]));
    }

    public void StarEffect2()
    {
        starRotateEffect?.Stop(0);
        Point[] chips = [];
        for (int tries = 1; chips.Length == 0; tries++)
        {
            // A drawn kind may be missing from the grid, so the draw repeats, with a refill before
            // every eighth try. A refill places at most 5 pods and 7 chests, which leaves at least
            // 52 gems in 64 cells.
            if (tries % GameField.Size == 0) Field.Refill(); // other effects may have left no gem
            chips = [.. Field.GetAllItems((DemoKind)random.Next(SpriteRndSelector.Gems)).Except([landing])];
        }
        var star = Field.FillObject(landing, DemoKind.Star);
        int left = chips.Length;
        motions.Play("BonusStar.Burst", [star]);
        Push(motions.Play("StarEffect", [Field.GetWorldPosition(landing), Field.Items(chips)]), landing).OnArrival(_ =>
        {
            // Arrivals are counted down, so that the chips burst together after the last.
            if (--left > 0) return;
            motions.Play("DestroyObjectEffect", [Field.Items(chips)]).OnEnd(() =>
            {
                star.Destroy();
                motions.After(0.3f, () => Field.FillObjects([landing, .. chips]));
            });
        });
    }

    public void SuperStarEffect()
    {
        Node[] stars = [Field.FillObject(landing, DemoKind.Star), Field.FillObject(blast, DemoKind.Star)];
        var centre = Spot.In(board, (landing.Place + blast.Place) / 2);
        Point[] others = [.. GameField.Points.Except([landing, blast])];
        // Counts the 62 cells without a star, empty ones included, because their motions play and
        // end too.
        int left = others.Length;
        motions.Play("SuperStarEffect", [stars, centre, Array.ConvertAll(others, Field.Standing), board])
            .On("starsGone", () => Array.ForEach(stars, star => star.Destroy()))
            .OnReach(i =>
            {
                // The pull weakens with distance: 0.875 for a neighbour of the landing cell, about
                // 0.29 for the corner (7, 0).
                float power = 1 - others[i].DistanceTo(landing) / GameField.Size;
                var deformed = motions.Play("MoveLocalEffect-WaveDeform", [Field.Items(others[i]), centre], power: power);
                motions.Play("DustFlyEffect-StarRays", [centre, Field.Standing(others[i])]).OnArrival(_ =>
                {
                    // The deformation has to stop before the burst takes over the same item.
                    deformed.Stop(0);
                    Burst(others[i]);
                });
            });

        void Burst(Point point) => motions.Play("DestroyObjectEffect-Wave", [Field.Items(point), centre]).OnEnd(() =>
        {
            if (--left == 0) motions.After(0.5f, Field.Refill);
        });
    }
}
