using SparkVale.Engine;
using SparkVale.TownMap;

namespace SparkVale.Harness;

// The decorations' shop.
public partial class PlayedGame
{
    /// <summary>Buys something in the shop with the pointer, and leaves it where the game offers it a place.</summary>
    /// <param name="name">The identifier of a map object that the profile can pay for.</param>
    public MapObject Buy(string name)
    {
        var thing = Choose(name);
        WaitUntil(() => Game.Hud.IsShown); // the signs come with it
        Click(Game.Town.Node.Find("Signs")!.GetInChildren<UISimpleButton>().First(key => key.Node.Name == "key/green-round"));
        if (thing.NewCreated) throw new InvalidOperationException($"{thing} was not built. {Situation}");
        return thing;
    }

    /// <summary>Takes something from the shop into the hand.</summary>
    public MapObject Choose(string name)
    {
        WaitUntil(() => TouchLocker.IsOpen);
        Click(Game.Hud.StoreKey);
        UISimpleButton? price = null;
        WaitUntil(() =>
        {
            price = Game.Scene.Get(Layer.Windows).GetInChildren<UISimpleButton>()
                .FirstOrDefault(key => key.Node.Parent!.Name == name && key.Node.Name == "key/green-small");
            if (price is { AttachedButton.IsReachable: true }) return true;
            if (price != null) Hands.Wheel(new(640, 500), price.Node.WorldPosition.X > 640 ? -0.3f : 0.3f);
            return false;
        }, () => $"the shop did not offer {name} for dust or coins");
        Click(price!.Node.WorldPosition);
        WaitUntil(() => Game.Town.Map.Objects.MovingObject?.Identifier == name && TouchLocker.IsOpen && !Game.Town.Camera.IsZooming);
        return Game.Town.Map.Objects.MovingObject!;
    }
}
