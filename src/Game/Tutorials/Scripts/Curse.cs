using System.Numerics;
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Tutorials.Scripts;

/// <summary>A script in which the warlock comes and the town falls asleep.</summary>
public abstract class Curse : Base
{
    /// <summary>The other effects are hushed meanwhile, and those of the scene made up for that.</summary>
    const float Hushed = 0.1f, Loud = 4;

    const float FadeInTime = 1, BeforeWalk = 1, WalkTime = 4, Closing = 0.3f;

    /// <summary>In the cells of the citizens' ways: where he appears, and where he stops.</summary>
    static readonly Cell entrance = new(138, 82), mark = new(133, 82);

    /// <summary>The warlock has not come yet, and the other two are counting jam.</summary>
    static readonly CitizenName[] missing = [CitizenName.Warlock, CitizenName.Councillor, CitizenName.GirlAssistant];

    /// <summary>In the town's plane, from where he stops to the middle of the view: he is seen above the dialog.</summary>
    static readonly Vector2 belowHim = new(0, -0.1f);

    Node? dusk;

    /// <summary>The warlock is there. His music stays until the next level.</summary>
    protected bool HasCome { get; private set; }

    protected static GameLocationsManager Locations => GameQuestsSingleton.Instance.GameLocationsManager;

    protected bool IsTownCursed => Find("b_townHall_broken") != null;

    /// <summary>He appears in a burst of magic. He is still fading in when this ends, and walks while others speak.</summary>
    /// <param name="appearing">Called when he begins to be seen.</param>
    protected IEnumerable<Wait> WarlockEnters(Action? appearing = null)
    {
        if (SpecialCitizensController.Instance.CreateCitizen(CitizenName.Warlock) is not { Model: var model } warlock) yield break;
        yield return FlyTo(model.PlaceOf(mark) + belowHim, zoom: 2.2f);

        Appearances.Warlock(Town, model.PlaceOf(entrance));
        SoundController.SwitchSoundEnvironmentToTownDestroy();
        HasCome = true;
        Sound.EffectsVolume = Hushed;
        Sound.Play("antagonist", Loud);
        yield return Wait.Seconds(0.5f);

        warlock.MoveLogic.ForceStop();
        model.StandOn(entrance);
        model.UpdateDirection(MinionDirection.SouthEast);
        (model.State, model.Sprite.Node.Alpha) = (MoveState.Sleep, 0);
        TweenUUI.ImageOpacity(model.Sprite.Node, FadeInTime).To(1).Start();
        appearing?.Invoke();
        Beside(Walk(model));
        yield return Wait.Seconds(0.3f);
    }

    /// <summary>The camera rises, the dark rolls over the town and leaves it asleep, and the haze closes one location after the other.</summary>
    protected IEnumerable<Wait> DarkCaseAnimation()
    {
        var people = SpecialCitizensController.Instance;
        var isSleepReady = Town.Prepare(TownContent.BrokenTown);
        isSleepReady();
        FlyTo(50, 50, Town.Camera.PinchMax, seconds: 2);
        yield return Wait.Seconds(2.5f);

        using (var dark = new DarkCaseTransition(Scene))
        {
            Sound.EffectsVolume = Hushed;
            Sound.Play("purple_haze", Loud);
            yield return Wait.Run(dark.Close());
            yield return Wait.Until(isSleepReady);
            Town.Map.Arrangement.LoadTownDestruction();
            people.ClearCitizens();
            EndEvening();
            yield return Wait.Run(dark.Open());
        }
        Sound.EffectsVolume = 1;

        while (Locations.CurrentLocationId > LocationNumber.Second)
        {
            Locations.CloseCurrentLocation();
            if (Locations.CurrentLocationId > LocationNumber.Second) people.ClearCitizens(); // whoever is awake comes out where no haze will lie
            Sound.Play("evil_spread");
            yield return Wait.Seconds(Closing);
        }
    }

    /// <summary>It is evening, no haze lies over the feast even when the game was closed during it, and some are not there.</summary>
    protected void SetFeast()
    {
        Open(LocationNumber.Eighth);
        dusk = Scene.Get(Layer.World).Add(new Node("dusk"));
        dusk.Add(new EveningLight());
        var people = SpecialCitizensController.Instance;
        people.ClearAllCitizensExceptSome([.. people.GetAllCitizenNames().Except(missing)]);
    }

    /// <summary>Leaves the town as the whole scene would.</summary>
    protected void FallAsleepAtOnce()
    {
        if (!IsTownCursed) Town.Map.Arrangement.LoadTownDestruction();
        Open(LocationNumber.Second);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        EndEvening();
        Sound.EffectsVolume = 1;
    }

    void EndEvening()
    {
        dusk?.Destroy();
        dusk = null;
    }

    void Open(LocationNumber last)
    {
        if (Locations.CurrentLocationId == last) return;
        Locations.OpenLocation(last);
        Town.Veil.Jump();
    }

    IEnumerable<Wait> Walk(MinionMoveModel model)
    {
        yield return Wait.Seconds(BeforeWalk);
        model.State = MoveState.Travel;
        for (float time = 0; time < WalkTime && model.Node.IsAlive; time += Scene.Clock.Delta)
        {
            model.WorldPosition = Vector2.Lerp(model.PlaceOf(entrance), model.PlaceOf(mark), time / WalkTime);
            yield return Wait.Frame;
        }
        (model.WorldPosition, model.State) = (model.PlaceOf(mark), MoveState.Sleep);
    }
}
