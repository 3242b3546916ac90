using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Cutscenes;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Quests;

/// <summary>
/// The end of a puzzle: digging, the chest, its building and the picture story. The story's state says how far it has come, so an end
/// that was cut off goes on with the step that was not finished.
/// </summary>
/// <param name="isTravelling">The town is still behind clouds or the suitcase.</param>
public sealed class PuzzleEnd(Town town, GameQuestsManager story, Func<bool> isTravelling) : Component
{
    const string Reason = "puzzle's end";

    /// <summary>The camera's zoom at the dig place, from its nearest (0) to its farthest (1).</summary>
    const float DigZoom = 0.3f;

    /// <summary>Cells from its place to where the hole may move, and from its middle to its edge.</summary>
    const int Stroll = 6, HoleReach = 1;

    const float FlightTime = 0.8f, HoleStays = 0.6f, HoleFades = 0.5f;

    Routine? running;

    /// <summary>Digs up the chest of a finished jigsaw, and shows all that follows.</summary>
    public void Dig()
    {
        if (running is not { IsRunning: true } && story is { CurrentState: PuzzleState.NeedDigging, CurrentPuzzle: { } puzzle })
            running = Scene.Routines.Start(this, Digging(puzzle));
    }

    /// <summary>Shows what follows the chest. Even when that fails, the story goes on.</summary>
    public void Show(Puzzle puzzle, Action done)
    {
        running?.Stop();
        running = Scene.Routines.Start(this, AfterChest(puzzle, done), rescue: done);
    }

    IEnumerable<Wait> Digging(Puzzle puzzle)
    {
        using var locked = TouchLocker.Lock(Reason, fade: 0);
        var chest = DialogsManager.Get<ChestRewardWindow>();
        using (ITownHud.Away(Reason))
        {
            puzzle.Report("find");
            var camera = town.Camera;
            float zoom = float.Lerp(camera.PinchMin, camera.PinchMax, DigZoom);
            yield return Wait.For(camera.ZoomTo(zoom, Map.Cell2WorldPosition(puzzle.DigPosition.X, puzzle.DigPosition.Y), FlightTime));
            var place = FreePlaceNear(puzzle.DigPosition);
            yield return Wait.Run(DigHole(place));
            puzzle.Report("dig");
            chest.Init(puzzle.Reward, ChestColor.Green, takeReward: null, isDig: true, notePaid: story.CompleteDiggingAndRewarding);
            chest.DigPlace = town.Land.ToWorld(place);
            chest.Show(fade: 0);
        }
        yield return Wait.Closed(chest);
        if (story.CurrentState != PuzzleState.DiggedAndRewarded) yield break; // it was closed untaken, and can be dug up again
        Tutorial.Trigger(Tutorial.Signal.RewardTaken);
        puzzle.Report("read");
        running = null; // this script ends by itself, after the next has taken its lock
        story.CheckRewardBuilding(puzzle);
    }

    /// <summary>Where the player has put something since, the hole moves to the nearest ground where it swallows nothing and can be seen.</summary>
    Vector2 FreePlaceNear(Vector2 cell)
    {
        var (x, y) = ((int)cell.X, (int)cell.Y);
        var steps = from right in Enumerable.Range(-Stroll, 2 * Stroll + 1)
                    from up in Enumerable.Range(-Stroll, 2 * Stroll + 1)
                    orderby right * right + up * up
                    select (X: x + right, Y: y + up);
        var (column, row) = steps.Where(step => IsRoomAt(step.X, step.Y)).FirstOrDefault((x, y));
        return Ground.OfCell(column, row);
    }

    bool IsRoomAt(int x, int y)
    {
        for (int right = -HoleReach; right <= HoleReach; right++)
            for (int up = -HoleReach; up <= HoleReach; up++)
                if (!town.Map.Cells.IsOpen(x + right, y + up) || !town.Map.Cells.IsWalkable(x + right, y + up)) return false;
        return town.Touch.ObjectAt(town.Land.ToWorld(Ground.OfCell(x, y))) is null or { Kind.IsFlat: true };
    }

    /// <summary>It closes again behind the chest.</summary>
    IEnumerable<Wait> DigHole(Vector2 at)
    {
        var hole = town.Picture.Under.Put("ui/hole", at.X, at.Y, size: 1 / town.Camera.Scale).Node;
        var site = town.Node.Add(new Node("digging") { Position = town.Land.ToWorld(at) });
        try
        {
            var digging = Motions.Play("Chest.Dig", [site, hole, site.Put("ui/spade", 0, 0).Node]);
            yield return Wait.Answer(done => digging.OnReport(done));
        }
        finally
        {
            Tween.Delay(HoleStays, site.Destroy).Start();
            TweenUUI.ImageOpacity(hole, HoleFades, HoleStays).To(0).OnComplete(hole.Destroy).Start();
        }
    }

    IEnumerable<Wait> AfterChest(Puzzle puzzle, Action done)
    {
        ComicsWindowUGUI? comics = null;
        using (TouchLocker.Lock(Reason))
        {
            yield return Wait.Until(() => !isTravelling());
            if (story.CurrentState == PuzzleState.DiggedAndRewarded) yield return Wait.Run(PuzzleReward(puzzle.Reward), rescue: static () => { });
            yield return Wait.Until(() => !DialogsManager.IsAnyWindowActive());
            if (ComicsPageUGUI.Exists(puzzle.CutsceneID))
            {
                comics = DialogsManager.Get<ComicsWindowUGUI>();
                comics.Puzzle = puzzle;
                comics.Read = () => puzzle.Report("comics");
                comics.Show();
            }
            else if (puzzle.CutsceneID != "") Log.Error($"{puzzle.ID}: there is no picture story '{puzzle.CutsceneID}'");
        }
        if (comics != null) yield return Wait.Closed(comics);
        done();
    }

    IEnumerable<Wait> PuzzleReward(PuzzleRewardDescription reward)
    {
        if (reward.BuildingInfo.Id is "" or ChestRewardSettings.DailyBonusScroll) yield break;
        using var away = ITownHud.Away(Reason);
        var target = town.ViewOf(reward, reward.ZoomPosition, reward.IsCameraFollowingBuilding);
        yield return Wait.For(town.Camera.ZoomTo(reward.PinchZoom, target, reward.ZoomTime));
        yield return Wait.Answer(done => CutsceneCaller.Run(reward, middleCallback: away.Dispose, done)); // its prizes fly to the HUD
    }
}

static class PuzzleAnalytics
{
    public static void Report(this Puzzle puzzle, string action) =>
        Analytics.SendCityAnalytic(CityEventCategory.Button, new() { ["Puzzle"] = new Table { [puzzle.ID] = action } });
}
