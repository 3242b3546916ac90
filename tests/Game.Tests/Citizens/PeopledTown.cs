using SparkVale.Citizens;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Citizens;

/// <summary>The town of the feast, with all its people.</summary>
public abstract class PeopledTown : PlayedGame
{
    protected Map Map => Game.Town.Map;
    protected static SpecialCitizensController People => SpecialCitizensController.Instance;
    protected static Walkways Ways => Foundation.Context.Current.Get<Walkways>();
    protected static ScenarioCitizen Bertram => People.GetCitizen(CitizenName.Councillor)!;

    protected void StartFeast()
    {
        Start(Profiles.AtLevel(10));
        SkipRankUps();
        Map.Arrangement.LoadTownFlashback();
        Pass(0.5);
    }

    protected MapObject Find(string identifier) => Map.Objects.FindExistingObject(identifier)!;

    /// <summary>Puts somebody on a step, on their way, with the camera on them.</summary>
    protected ScenarioCitizen Place(ScenarioCitizen who, Cell step)
    {
        who.MoveLogic.ForceStop();
        who.Model.StandOn(step);
        who.Model.State = MoveState.Travel;
        Game.Town.Camera.Look(3, who.Model.WorldPosition);
        Advance();
        return who;
    }
}
