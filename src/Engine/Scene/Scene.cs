using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// Everything that moves, is seen and can be touched, on a canvas of 1280 x 720 points. A frame is: clocks, starts, frames,
/// equal steps, routines, late frames, layout; drawing comes after and changes nothing.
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

    /// <summary>Above it is nothing.</summary>
    public Node Root { get; } = new("Root");

    /// <summary>What can be seen of the canvas and beyond its edges: a wide window shows more at the sides.</summary>
    public SKRect View { get; set; } = SKRect.Create(Size);

    public Scene(Func<DateTime> wall)
    {
        Clock = new(wall);
        Routines = new(Clock);
        Input = new(this);
        Root.Enter(this);
    }

    /// <summary>Moves everything on by so many seconds.</summary>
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

    /// <summary>Whoever begins here is started before its first frame. What a start adds to the scene starts with it.</summary>
    void Start()
    {
        for (int i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            if (!component.IsAwake) continue; // once it wakes again, it stands here again
            if (!component.IsStarted) component.Start();
            if (component.IsAwake) Enrol(component);
        }
        starting.Clear();
    }

    void Enrol(Component component)
    {
        frames.Enter(component);
        lateFrames.Enter(component);
        steps.Enter(component);
        layouts.Enter(component);
    }
}
