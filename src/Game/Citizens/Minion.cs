using SparkVale.Engine;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>Somebody who walks through the town. They stand unseen until their <see cref="MoveLogic"/> is started.</summary>
public abstract class Minion : Component
{
    public MinionMoveModel Model { get; }
    public MinionMoveLogic MoveLogic { get; }

    protected Minion(CitizenTemplate template, Walkways ways)
    {
        var node = new Node(template.Prefix);
        Model = new(template, ways, node);
        MoveLogic = node.Add(new MinionMoveLogic(Model));
    }

    /// <summary>Puts them among the people of the town's picture.</summary>
    public static T AddTo<T>(Town town, T minion) where T : Minion => town.Picture.People.Add(minion.Model.Node).Add(minion);
}

/// <summary>A passer-by, and the base of the story's people.</summary>
public class Citizen(CitizenTemplate template, Walkways ways) : Minion(template, ways);
