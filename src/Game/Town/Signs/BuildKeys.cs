using SparkVale.Engine;

namespace SparkVale.TownMap.Signs;

/// <summary>"Yes" and "no" over a new map object that waits for its place. The tutorial about decorations offers only "yes".</summary>
public sealed class BuildKeys : Sign
{
    const float Apart = 44;

    readonly MapObject thing;

    internal BuildKeys(MapObject thing) : base("Build", new(156, 68), SignOrder.Keys) =>
        (this.thing, Layer) = (thing, SignLayer.Tended);

    /// <summary>Grey while the map object cannot stand where it is. Null until the sign is shown.</summary>
    public UISimpleButton? YesButton { get; private set; }

    public UISimpleButton? NoButton { get; private set; }

    protected override void Build(Node node)
    {
        var process = thing.Map.BuildingProcess;
        bool isSettling = thing.Kind.Road; // the second half of a double click was meant for the piece before
        if (isSettling) Tween.Delay(Node.SettlingTime, () => isSettling = false).RealTime.Start();
        var no = NoButton = node.RoundKey(-Apart, 0, "close", () => { if (!isSettling) process.Cancel(thing); }, Tone.Rose);
        var yes = YesButton = node.RoundKey(Apart, 0, "tick", () => { if (!isSettling) process.Confirm(thing); }, Tone.Green);
        var mark = node.Add(new Uncovered(default));
        Update();
        node.Add(new Watch(Update));

        void Update()
        {
            yes.AttachedButton.interactable = thing.Move.Dropable;
            yes.ToolTipText = thing.Move.Dropable ? default(Words?) : "ui_build_no_fit";
            no.Node.IsActive = !thing.Map.Owner.IsLearningToDecorate;
            yes.Node.Position = new(no.Node.IsActive ? Apart : 0, 0);
            Size = new(no.Node.IsActive ? 2 * Apart + Size.Height : Size.Height, Size.Height);
            mark.Area = Kit.Around(Size.Width, Size.Height);
        }
    }
}
