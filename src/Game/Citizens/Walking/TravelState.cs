using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>They choose a map object and walk there: along a route of cells, and step by step around whoever is in their way.</summary>
sealed class TravelState(MinionMoveModel model, MinionStateController logic) : SteppingState(model, logic)
{
    /// <summary>Steps without progress after which they give up, and cells of the route within which they may join it again.</summary>
    const int LongestDetour = 16, LookAhead = 8;

    readonly HashSet<Cell> completePath = [];

    /// <summary>The cells of the map that are still to come, the next one last.</summary>
    readonly List<Cell> route = [];

    int detour;
    bool isSteppingAside;

    public override void DoAction()
    {
        completePath.Clear();
        detour = 0;
        isSteppingAside = IsBuiltOn;
        if (!isSteppingAside) Choose();
        else if (Ways.FindFreeStepNear(Model.Minion) is { } free) StepTo(free, Model.Template.TravelSpeed);
        else GiveUp();
    }

    public override void OnComplete()
    {
        Model.StandOn(PathCell);
        if (isSteppingAside || IsBuiltOn || !Ways.IsStillThere(Model.TargetObject, Model.Target)) DoAction();
        else Step();
    }

    void Choose()
    {
        bool findWithDoor = Model.NumberObjectsPassed >= Model.Template.NumberTravelObjects && !Model.LockGoHome;
        var target = Ways.FindMapObject(findWithDoor, Model.HouseObject, Model);
        Model.HouseObject = null;
        if (target == null)
        {
            Model.NumberObjectsPassed = 0;
            Fail("Don't find target travel object");
        }
        else if (Ways.FindApproach(target) is not { } approach || !Ways.Routes.Find(Model.Minion, approach, route)) GiveUp();
        else
        {
            Model.NumberObjectsPassed++;
            Model.Target = Walkways.GetTargetPosition(target)!.Value;
            Model.TargetObject = target;
            Model.Setbacks = 0;
            Step();
        }
    }

    /// <summary>One target out of reach says nothing. Who has no way to the gate either is walled in.</summary>
    void GiveUp()
    {
        Model.Setbacks = Ways.Routes.Find(Model.Minion, Walkways.Inside, route) ? 0 : Model.Setbacks + 1;
        Model.NumberObjectsPassed = 0;
        Logic.Go(StateType.Sleep);
    }

    void Step()
    {
        FollowRoute();
        if (route.Count == 0) completePath.Clear(); // at a busy door they step back, and try again
        completePath.Add(Model.Minion);
        var aim = route.Count > 0 ? FarSideOf(route[^1]) : Model.Target;
        if (++detour > LongestDetour) Logic.Go(StateType.Sleep);
        else if (Ways.FindPathCell(Model.Minion, aim, completePath) is not { } step) Pause();
        else if (step != Model.Target || route.Count > 0) StepTo(step, Model.Template.TravelSpeed);
        else Logic.Go(Model.TargetObject!.HasDoor && !Model.LockGoHome ? StateType.GoHome : StateType.Work);
    }

    /// <summary>Whoever is in their way will soon have gone.</summary>
    void Pause()
    {
        completePath.Clear();
        StepTo(Model.Minion, Model.Template.TravelSpeed);
        Model.State = MoveState.Sleep;
    }

    void FollowRoute()
    {
        var here = MapMinionNavigation.NavCell2MapCell2(Model.Minion.Row, Model.Minion.Column);
        for (int i = Math.Max(0, route.Count - LookAhead); i < route.Count; i++)
        {
            if (route[i] != here) continue;
            route.RemoveRange(i, route.Count - i);
            detour = 0;
        }
    }

    /// <summary>The step of a cell that lies farthest from them, but in their own lane where that leads into it.</summary>
    Cell FarSideOf(Cell cell)
    {
        var first = MapMinionNavigation.MapCell2NavCell2(cell.Row, cell.Column);
        return new(Far(Model.Minion.Row, first.Row), Far(Model.Minion.Column, first.Column));

        static int Far(int own, int first) => own < first ? first + 1 : own > first + 1 ? first : own;
    }
}
