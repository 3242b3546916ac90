using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Tutorials;

namespace SparkVale.Harness;

/// <summary>What may befall a player at any moment of the onboarding. After each of them it must still reach its end.</summary>
public static class Mishaps
{
    public static readonly IReadOnlyDictionary<string, Action<Pupil, RandomSource>> All = new Dictionary<string, Action<Pupil, RandomSource>>
    {
        ["quit"] = (game, _) => game.Restart(),
        ["cut off"] = (game, _) => game.CutOff(),
        ["storm"] = (game, random) => Storm(game, random, actions: 40),
        ["synchronisation"] = (game, _) => game.Game.Synchronizer.Synchronize(),
        ["restart"] = (_, _) => Tutorial.RestartTutorial(),
        ["skip"] = (_, _) => Tutorial.ForceStopTutorial(),
    };

    /// <summary>What is wrong with a player who has come to the end of the onboarding.</summary>
    public static IEnumerable<string> Faults(Pupil game)
    {
        var town = game.Game.Town;
        foreach (var type in Pupil.Onboarding.Where(type => !game.HasLearnt(type))) yield return $"{type} is not played";
        foreach (string ruin in (string[])["b_townHall_broken", "b_tavern_broken"])
            if (town.Map.Objects.FindExistingObject(ruin) != null) yield return $"{ruin} stands";
        if (town.Map.Objects.FindExistingObject("b_library") is not { IsBrokenNow: true }) yield return "the feast has not ended";
        if (town.Owner.OpenLocation != (int)Quests.LocationNumber.Third) yield return $"location {town.Owner.OpenLocation} is open";
        bool isTaught = game.IsBeingTaught && !Tutorial.IsTutorialActive(Tutorial.Type.StarAlert); // any click on the star calls that one
        if (isTaught || !town.Touch.IsEnabled || town.Signs.IsHidden) yield return "the stage is not given back";
        if (game.Scene.Get(Layer.World).Find("dusk") != null) yield return "it is still evening";
        if (game.Sound.EffectsVolume != 1) yield return "the effects are hushed";
    }

    /// <summary>Clicks, keys, wheel turns and drags, a few in each second.</summary>
    static void Storm(Pupil game, RandomSource random, int actions)
    {
        for (int i = 0; i < actions; i++)
        {
            if (random.Next(8) > 0) game.ActAtRandom(random);
            else
            {
                game.Hands.Press(Anywhere());
                game.Hover(Anywhere());
                game.LetGo();
            }
            game.Advance(random.Next(3) * 0.05);
        }

        Vector2 Anywhere() => new(random.Next((int)Scene.Size.Width), random.Next((int)Scene.Size.Height));
    }
}
