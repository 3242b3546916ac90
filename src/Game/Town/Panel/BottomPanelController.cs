using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Social;
using SparkVale.TownMap.Shop;

namespace SparkVale.TownMap.Panels;

/// <summary>
/// What can be done with the thing that is selected: a row of keys at the lower edge of the screen. It stands on a node in the
/// middle of that row.
/// </summary>
public sealed class BottomPanelController(Town town) : Component
{
    const float Step = 84, Appears = 0.1f, Delay = 0.04f;

    readonly PanelActions actions = new(town);

    Map Map => town.Map;

    /// <summary>Keys of other parts of the game, behind the panel's own: for a master house, a garden ...</summary>
    public List<PanelKey> Added { get; } = [];

    protected override void OnCreated()
    {
        BuildInformationUUI.Register(town, actions);
        DecorationsWindow.Register(town);
    }

    protected override void OnEnabled()
    {
        Map.Happened += On;
        Map.BuildingProcess.MoneyIsMissing += PurchaseManager.Lacks;
    }

    protected override void OnDisabled()
    {
        Map.Happened -= On;
        Map.BuildingProcess.MoneyIsMissing -= PurchaseManager.Lacks;
        Hide();
    }

    void On(TownNews news, MapObject thing)
    {
        if (news == TownNews.Selected && !Map.Owner.IsVisited) Show(thing);
        else if (news == TownNews.Unselected) Hide();
    }

    void Hide()
    {
        foreach (var key in Node.Children.ToArray()) key.Destroy();
    }

    void Show(MapObject thing)
    {
        Hide();
        PanelKey[] keys = [.. actions.KeysFor(thing), .. Added.Where(key => key.IsFor(thing))];
        for (int i = 0; i < keys.Length; i++)
        {
            var key = Node.Add(new Node(keys[i].Name, (i - (keys.Length - 1) / 2f) * Step, 0) { Scale = default });
            keys[i].Build(key, thing);
            Tween.Scale(key, Appears, i * Delay).To(1, 1).Ease(EaseType.easeOutBack).RealTime.Start();
        }
    }
}
