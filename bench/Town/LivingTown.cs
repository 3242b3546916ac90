/*
 * Plays the story to its end with a bot, adds prizes and help requests to the finished town, and
 * times whole frames, advanced and drawn, at five zooms. Measure does this twice on the same town:
 * first with the people it has, then after HouseCount has been raised for about ten times as many.
 * Both rounds share the game, the recording and the StreetLife.
 */
using SparkVale.Citizens;
using SparkVale.Foundation;
using SparkVale.Quests;
using SparkVale.TownMap.MapPrizes;

namespace SparkVale.Bench;

/// <summary>What a whole frame of the finished town costs, and how that grows with its people.</summary>
sealed class LivingTown : Measurement
{
    const int Frames = 3000, Prizes = 10, Crowd = 10;

    /// <summary>Frames for which the camera pans one way, and points in each of them.</summary>
    const int Swing = 100, Pan = 12;

    public override string Name => "living-town";
    public override string About => "frames of the finished town with people, bubbles and prizes at each zoom; then with ten times the people";

    public override int Run(string[] arguments)
    {
        using var game = new PlayedGame();
        using var recording = new Recording();
        game.Start();
        new PlayerBot(game).PlayUntil(() => GameQuestsSingleton.Instance.QuestsManager.IsMainGameCompleteNew && game.IsTownAtRest);
        var town = game.Game.Town;
        var life = new StreetLife(game);
        var named = SpecialCitizensController.Instance.GetAllCitizens();
        foreach (var house in town.Map.Objects.MapObjects.Where(thing => thing.HasDoor).Take(Prizes))
            town.Prizes.Create(new Coins(1), house).AutoCollectTime = 0;
        foreach (var citizen in named.Take(3)) SpecialCitizensController.Instance.OnHelpDesireActivated(citizen.CharName, "bucket");
        Measure();
        // The named citizens come off the target before it is turned into houses. With 40 people,
        // 5 of them named, and a filling of 50 percent, this gives (400 - 5) * 100 / 50 = 790.
        Context.Current.Get<CitizensManager>().HouseCount = (life.People.Count * Crowd - named.Count) * 100 / new CitizenTemplates().FillingPercent;
        Measure();
        return 0;

        void Measure()
        {
            // A minute passes first, so that the town has time to follow a new HouseCount before
            // people are counted and frames timed.
            life.Live(seconds: 60);
            Console.WriteLine($"{life.People.Count} people, {town.Map.Objects.MapObjects.Count} map objects, {town.Prizes.All.Count} prizes:");
            foreach (float zoom in (float[])[town.Camera.Farthest, 9, 4.7f, 3, 1.5f])
            {
                town.Camera.Look(zoom, town.Middle);
                int frame = 0;
                Time($"a frame at zoom {zoom}", () =>
                {
                    // Once in 400 frames, which is one pan there and back, beginning with frame 0.
                    // It needs at least one named citizen.
                    if (frame % (4 * Swing) == 0) named[^1].Talk.ShowPhrase("Good evening, neighbour. Have you seen a chair?");
                    // Frames 0 to 99 push by 12, frames 100 to 199 by -12, so the view keeps
                    // coming back to the middle.
                    town.Camera.Push(new(frame++ / Swing % 2 == 0 ? Pan : -Pan, 0));
                    game.Game.Advance(PlayedScene.Frame);
                    recording.Draw(game.Scene);
                }, Frames);
            }
        }
    }
}
