/*
 * Times the town on a bare scene: its first building, loading it again, loading towns of growing
 * size, one street more, and frames while the camera pans. The steps share one town and
 * State.Current.Map, so a new map is put there before each Load. In between, Look, Wait and Keep
 * bring the town into a certain state and save a picture of it, if a folder was given.
 */
using System.Diagnostics;
using System.Numerics;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Player;
using SparkVale.TownMap;

namespace SparkVale.Bench;

/// <summary>How long the town takes to open, to change and to be drawn.</summary>
sealed class TownMeasurement : Measurement
{
    public override string Name => "town";
    public override string About => "opening, changing and drawing the awake town; with a folder also its pictures";

    public override int Run(string[] arguments)
    {
        using var home = new TempFolder();
        using var errors = new ErrorLog();
        var scene = BareScene.Begin(BareScene.Ports(home.Files, errors));
        State.Current.Map = (Table)BinMsg.Decode(Content.Bytes(TownContent.NiceTown))!;

        // Timed by hand around a single call, because this call also yields the town that all
        // later steps work on.
        long start = Stopwatch.GetTimestamp();
        var town = Town.Build(scene.Root);
        Console.WriteLine($"the first opening takes {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
        Time("opening it again", town.Map.Load);
        // Open cells column by column, since x is the outer loop. The array fixes them now, so
        // that the maps loaded below cannot change the choice.
        var land = (from x in Enumerable.Range(1, 100) from y in Enumerable.Range(1, 92) where town.Map.Cells.IsOpen(x, y) select (x, y)).ToArray();
        foreach (int count in (int[])[300, 800, 4000])
        {
            var streets = land.Take(count).Select(cell => (object?)new MapObjectRecord("road", cell.x, cell.y).Write());
            State.Current.Map = new() { ["objects"] = streets.ToList() };
            Time($"opening a town of {count} things", town.Map.Load);
            if (count > 300) continue;
            // The first open cell that Take(count) has left out, land[300] here, so no street of
            // this map lies on it.
            var (nextX, nextY) = land[count];
            Time("a street more, and away again", () =>
            {
                town.Map.BuildingProcess.Confirm(town.Map.Objects.AddObject(town.Map.Content.FindObject("road")!, nextX, nextY)!);
                town.Map.Save();
                // Taking the street away again leaves the cell free for the next repetition.
                town.Map.Objects.Remove(town.Map.Cells[nextX, nextY]!);
            });
        }

        using var recording = new Recording();
        // The cost of an empty recording, to hold against the frames below.
        Time("recording nothing", () => recording.Draw(_ => { }));
        // State.Current.Map is still the largest town from the loop above. It has to be picked up
        // here, because Pan puts other maps in its place.
        var (awake, crowded) = ((Table)BinMsg.Decode(Content.Bytes(TownContent.NiceTown))!, State.Current.Map);
        // The awake town comes once more at the end, so that the pictures after this loop show it
        // and not the crowded one.
        foreach (var (name, map) in (ReadOnlySpan<(string, Table)>)[("awake", awake), ("crowded", crowded), ("awake", awake)]) Pan(name, map);
        Look("river", 4, Map.Cell2WorldPosition(14, 44));
        town.Camera.Look(3, Map.Cell2WorldPosition(44, 50));
        Wait(0.1f);
        var corner = town.Map.BuildingProcess.StartGift(town.Map.Content.FindObject("d_talkCorner")!)!;
        town.Map.BuildingProcess.Confirm(corner);
        Wait(1);
        Keep("building");
        town.Camera.Look(3, Map.Cell2WorldPosition(44, 50));
        var bench = town.Map.Cells[42, 49]!;
        bench.RotateSprite();
        bench.Move.Pick(lift: true);
        bench.Move.Drag(44, 51);
        Wait(0.6f);
        // The picture is taken while the thing is still lifted and dragged. Only then is the move
        // called off, before another map is loaded.
        Keep("tended");
        town.Map.Objects.CancelMovingAndSelection();

        State.Current.Map = (Table)BinMsg.Decode(Content.Bytes(TownContent.BrokenTown))!;
        State.Current.LastOpenLocationId = 20;
        town.Map.Load();
        town.Node.IsActive = false;
        town.Node.IsActive = true;
        foreach (float zoom in (float[])[9, 4.7f]) Look($"asleep-{zoom}", zoom, town.Camera.GetPosition());
        Look("asleep", town.Camera.Farthest, town.Middle);
        return 0;

        void Pan(string name, Table map)
        {
            State.Current.Map = map;
            town.Map.Load();
            Console.WriteLine($"panning over the {name} town, {town.Map.Objects.MapObjects.Count} things:");
            // Draws at least once and until the picture is complete, so that this work does not
            // fall into the timed frames.
            do recording.Draw(scene);
            while (!town.Picture.IsComplete);
            foreach (float zoom in (float[])[9, 4.7f, 2, 0.4f])
            {
                // A card draws later: what counts here is the work until it has been told everything.
                town.Camera.Look(zoom, town.Middle);
                int frame = 0;
                Time($"a frame at zoom {zoom}", () =>
                {
                    // The direction changes every 100 frames: frame 99 still pushes by 12, frame
                    // 100 by -12.
                    town.Camera.Push(new(frame++ / 100 % 2 == 0 ? 12 : -12, 0));
                    scene.Advance(1 / 60.0);
                    recording.Draw(scene);
                });
                // Look puts the camera back in the middle, so the picture does not depend on where
                // the panning ended.
                Look($"{name}-{zoom}", zoom, town.Middle);
            }
            Look(name, town.Camera.Farthest, town.Middle);
        }

        void Look(string name, float zoom, Vector2 at)
        {
            town.Camera.Look(zoom, at);
            Wait(0.1f);
            Keep(name);
        }

        void Wait(float seconds)
        {
            // Goes in whole frames: a rest shorter than a frame still takes one, and a full second
            // takes about 60.
            for (; seconds > 0; seconds -= 1 / 60f) scene.Advance(1 / 60.0);
        }

        void Keep(string name)
        {
            // Without a folder nothing is drawn here, but the scene has gone through the same
            // steps.
            if (arguments.Length == 0) return;
            using var picture = Easel.Draw(scene, scene.View);
            Easel.Save(picture, Path.GetFullPath(Path.Combine(arguments[0], $"town-{name}")));
        }
    }
}
