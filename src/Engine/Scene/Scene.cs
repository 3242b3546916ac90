using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// The tree of nodes with its clock, routines and input, on a canvas of 1280 x 720 points. A frame runs: the clock, starts,
/// <see cref="IFrame"/>, <see cref="IStep"/>, routines, <see cref="ILateFrame"/>, <see cref="ILayout"/>, input. Drawing comes after.
/// </summary>
public sealed class Scene
{
    public static readonly SKSize Size = new(1280, 720);

    const float Step = 1 / 60f;

    readonly List<Component> starting = [];
    readonly List<Node> leaving = [];
    readonly Roster<IFrame> frames = new(1, static (member, seconds) => member.OnFrame(seconds));
    readonly Roster<ILateFrame> lateFrames = new(2, static (member, seconds) => member.OnLateFrame(seconds));
    readonly Roster<IStep> steps = new(4, static (member, _) => member.OnStep());
    readonly Roster<ILayout> layouts = new(8, static (member, _) => member.OnLayout());
    float untilStep = Step;

    public Clock Clock { get; }
    public Routines Routines { get; }
    public Input Input { get; }

    /// <summary>The top of the tree of nodes.</summary>
    public Node Root { get; } = new("Root");

    /// <summary>The visible area in canvas coordinates. It can exceed the canvas: a wide window shows more at the sides.</summary>
    public SKRect View { get; set; } = SKRect.Create(Size);

    /// <summary>
    /// The part of a step that is left until the next <see cref="IStep"/>. What moves in steps is drawn by so much back towards its
    /// place before the last one.
    /// </summary>
    public float UntilStep => Math.Max(0, untilStep / Step);

    /// <summary>In a step: the part of this frame that comes after it.</summary>
    public float UntilFrame => untilStep < 0 ? -untilStep / Clock.Delta : 0;

    public Scene(Func<DateTime> wall)
    {
        Clock = new(wall);
        Routines = new(Clock);
        Input = new(this);
        Root.Enter(this);
    }

    /// <summary>Runs one frame of so many real seconds.</summary>
    public void Advance(double seconds)
    {
        Clock.Advance(seconds);
        Start();
        frames.Call(Clock.Delta);
        for (untilStep -= Clock.Delta; untilStep <= 0; untilStep += Step) steps.Call(Step);
        Routines.Advance();
        lateFrames.Call(Clock.Delta);
        layouts.Call(Clock.Delta);
        Input.Advance();
        LayOutNew();
        for (int i = 0; i < leaving.Count; i++) leaving[i].DestroyNow();
        leaving.Clear();
    }

    public void Draw(Painter painter) => Root.Draw(painter, 1);

    public void Pause(bool isPaused) => Root.Tell(component => Log.Guard(() => component.OnPaused(isPaused)));

    public void Quit() => Root.Tell(component => Log.Guard(component.OnQuit));

    internal void Leaves(Node node) => leaving.Add(node);

    internal void Enters(Component component)
    {
        if (component.IsStarted) Enrol(component);
        else starting.Add(component);
    }

    /// <summary>Starts new components before their first frame, including those that are added meanwhile.</summary>
    void Start()
    {
        for (int i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            if (!component.IsAwake) continue; // it is listed again when it is next enabled
            if (!component.IsStarted) component.Start();
            if (component.IsAwake) Enrol(component);
        }
        starting.Clear();
    }

    /// <summary>What was made in this frame starts with the next one, but is seen before: a page that is filled anew must not flicker.</summary>
    void LayOutNew()
    {
        for (int i = 0; i < starting.Count; i++)
            if (starting[i] is ILayout made && starting[i].IsAwake) Log.Guard(static it => it.OnLayout(), made);
    }

    void Enrol(Component component)
    {
        frames.Enter(component);
        lateFrames.Enter(component);
        steps.Enter(component);
        layouts.Enter(component);
    }
}
