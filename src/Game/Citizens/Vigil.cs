using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>
/// In the story's last night the town stands around the pillow hill until the morning. Silas sleeps in the chair on it, as soon as he has
/// said his last word.
/// </summary>
public sealed class Vigil(Town town, GameQuestsManager story, SpecialCitizensController people, Walkways ways) : Component, IFrame
{
    const string Hill = "d_pillowHill", Sleeper = "sleeper";

    /// <summary>Steps from the middle of the hill to the ring of people, and the size of the sleeper's picture.</summary>
    const float Ring = 6, SleeperSize = 1.6f;

    /// <summary>In the coordinates of the hill's drawing.</summary>
    static readonly Vector3 chair = new(1, 1, 0.82f);

    List<ScenarioCitizen> gathered = [];
    MapObject? hill;
    Node? sleeper;

    public bool IsKept => sleeper != null;

    public void OnFrame(float seconds)
    {
        if (IsKept && !sleeper!.IsActive && IsSilasAsleep) FallAsleep();
        // Who has thanked the player for their help would walk away.
        foreach (var citizen in gathered)
            if (citizen.Model is { IsShown: true, State: MoveState.Travel }) Stand(citizen, citizen.Model.Minion);
        if (IsKept == town.Night.IsDue) return;
        if (IsKept) End();
        else if (people.GetCitizen(CitizenName.Warlock) != null && (hill = town.Map.Objects.FindExistingObject(Hill)) != null) Begin(hill);
    }

    bool IsSilasAsleep => story.CurrentQuest is not { State: < QuestState.Finished and var state }
        || state == QuestState.FinalDialog && CutSceneManager.Instance is { IsDialogPlaying: true } talk && !talk.WillSpeak(CitizenName.Warlock);

    void FallAsleep()
    {
        sleeper!.IsActive = true;
        people.GetCitizen(CitizenName.Warlock)?.Model.Hide();
    }

    protected override void OnDisabled()
    {
        gathered.Clear(); // they go with the town
        End();
    }

    void Begin(MapObject hill)
    {
        sleeper = town.Land.Add(new Node(Sleeper) { Scale = new(SleeperSize), IsActive = IsSilasAsleep });
        sleeper.Position = Ground.OfCell(hill.X, hill.Y) + Ground.OfPart(hill.Kind, chair);
        sleeper.Add(new LentSprite(atlas: Sleeper, picture: Sleeper));
        gathered = people.GetAllCitizens();
        foreach (var (i, citizen) in gathered.Index())
        {
            citizen.MoveLogic.ForceStop();
            citizen.Model.Hide();
            if (citizen.CharName == CitizenName.Warlock && sleeper.IsActive) continue;
            if (ways.FindFreeStepNear(Around(hill, (i + 1f) / (gathered.Count + 1))) is { } step) Stand(citizen, step);
        }
    }

    void Stand(ScenarioCitizen citizen, Cell step)
    {
        citizen.MoveLogic.ForceStop();
        citizen.Model.StandOn(step);
        citizen.Model.State = MoveState.Sleep;
        citizen.MoveLogic.LookAtBuilding(hill!);
    }

    /// <param name="turn">From 0 to 1, once around from behind the chair, where nobody would be seen.</param>
    static Cell Around(MapObject hill, float turn)
    {
        var (sin, cos) = float.SinCosPi(0.25f + 2 * turn);
        return new((int)(2 * hill.Y + hill.Kind.Rows + Ring * sin), (int)(2 * hill.X + hill.Kind.Columns + Ring * cos));
    }

    void End()
    {
        foreach (var citizen in gathered.Where(citizen => citizen.IsAlive)) citizen.MoveLogic.Resume();
        gathered.Clear();
        sleeper?.Vanish();
        sleeper = null;
    }
}
