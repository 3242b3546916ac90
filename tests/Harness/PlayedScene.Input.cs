using System.Numerics;
using System.Runtime.CompilerServices;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Harness;

// Pointer and keyboard. Everything goes through the scene's input, so what a player cannot reach, a test cannot either.
public partial class PlayedScene
{
    /// <summary>For what has no shorter form here, such as a drag.</summary>
    public Input Hands
    {
        get
        {
            Enter();
            return Scene.Input;
        }
    }

    /// <summary>All that takes a click now, in any layer, from the lowest to the topmost. The town and the board are one each.</summary>
    public List<Clickable> Clickables() => [.. Clickables(static _ => true)];

    /// <summary>The topmost button that shows this term and can be clicked now.</summary>
    public Clickable? FindButton(string term, params object[] values)
    {
        Enter();
        string text = Terms.Text(term, values);
        return Clickables(area => area is Button && Clickable.Says(area.Node, text)).LastOrDefault();
    }

    /// <summary>The same as <see cref="FindButton"/>, among the windows only.</summary>
    public static UISimpleButton? FindKey(Scene scene, string term, params object[] values)
    {
        string text = Terms.Text(term, values);
        return scene.Get(Layer.Windows).GetInChildren<UISimpleButton>()
            .FirstOrDefault(button => Clickable.Says(button.Node, text) && Clickable.Of(scene, button.AttachedButton) != null);
    }

    /// <summary>Draws the scene, clicks on a point of the canvas, and lets a frame pass.</summary>
    [OverloadResolutionPriority(1)] // so that Click(new(640, 360)) means a point
    public virtual void Click(Vector2 at)
    {
        Look();
        Scene.Input.Click(at);
        Advance();
    }

    public void Click(Clickable target) => Click(target.At);

    /// <summary>Clicks on the node, or on the first in it that takes clicks, as soon as a player could. Fails if it stays covered.</summary>
    public void Click(Node node)
    {
        Clickable? target = null;
        WaitUntil(() => (target = Areas().Select(area => Clickable.Of(Scene, area)).FirstOrDefault()) != null, WhyNot);
        Click(target!);

        IEnumerable<TouchArea> Areas() => node.GetInChildren<TouchArea>().Where(area => area.Node == node || TakesClicks(area));

        string WhyNot() => $"{Clickable.PathOf(node)} could not be clicked: " + (Areas().FirstOrDefault() is not { IsAwake: true } area
            ? "it is inactive or takes no clicks"
            : Scene.Root.Touched(area.Node.ToWorld(new(area.Area.MidX, area.Area.MidY))) is { } top && top != area
                ? $"it is covered by {Clickable.PathOf(top.Node)}"
                : "it is out of sight");
    }

    public void Click(Component button) => Click(button.Node);

    /// <summary>Clicks on the button that shows this term, wherever it is, as soon as a player could.</summary>
    public void Press(string term, params object[] values)
    {
        Clickable? button = null;
        WaitUntil(() => (button = FindButton(term, values)) != null, () => $"no button '{term}' could be clicked");
        Click(button!);
    }

    /// <summary>Clicks on the topmost that has this name, or lies in a node of this name, as soon as a player could.</summary>
    /// <param name="name">Of one node, or of several from parent to child: "Quest/ui/quest".</param>
    public void ClickNamed(string name)
    {
        Clickable? target = null;
        WaitUntil(() => (target = Clickables(area => $"/{Clickable.PathOf(area.Node)}/".Contains($"/{name}/")).LastOrDefault()) != null,
            () => $"nothing named '{name}' could be clicked");
        Click(target!);
    }

    /// <summary>Moves the pointer without a click, and lets a frame pass.</summary>
    public void Hover(Vector2 at)
    {
        Hands.Move(at);
        Advance();
    }

    /// <param name="notches">Away from the player counts up.</param>
    public void Wheel(Vector2 at, float notches)
    {
        Hands.Wheel(at, notches);
        Advance();
    }

    public void Type(Key key)
    {
        Look();
        Hands.Type(key);
        Advance();
    }

    public void Type(string text)
    {
        Hands.Type(text);
        Advance();
    }

    /// <summary>One thing that a careless player might do: mostly a click on something, else a click anywhere, a key or the wheel.</summary>
    public void ActAtRandom(RandomSource random)
    {
        Vector2 anywhere = new(random.Next((int)Scene.Size.Width), random.Next((int)Scene.Size.Height));
        var targets = Clickables();
        switch (random.Next(12))
        {
            case 0: Type(Key.Escape); break;
            case 1: Type((Key)random.Next(Enum.GetValues<Key>().Length)); break;
            case 2: Wheel(anywhere, random.Next(-3, 4)); break;
            case > 3 and var kind when targets.Count > 0:
                var at = targets[random.Next(targets.Count)].At;
                if (kind == 4) Hands.Click(at); // twice in one frame
                Click(at);
                break;
            default: Click(anywhere); break;
        }
    }

    /// <summary>Presses on the cell and moves on by so many points of the board. The pointer stays down until <see cref="LetGo"/>.</summary>
    /// <param name="from">Where it comes down, seen from the middle of the cell.</param>
    public void Drag(CellView cell, float x, float y, Vector2 from = default)
    {
        var scale = Screen!.Field.Board.Scale;
        var at = Screen.Centre(cell) + from * scale;
        Hands.Press(at);
        for (int i = 1; i <= 4; i++) Hands.Move(at + new Vector2(x, y) * scale * i / 4);
    }

    public void LetGo() => Hands.Release(Hands.Pointers[0].Position);

    IEnumerable<Clickable> Clickables(Func<TouchArea, bool> wanted)
    {
        Enter();
        var areas = new List<TouchArea>();
        Collect(Scene.Root, areas);
        return areas.Where(wanted).Select(area => Clickable.Of(Scene, area)).OfType<Clickable>();
    }

    /// <summary>A plain walk: bots ask in every frame.</summary>
    static void Collect(Node node, List<TouchArea> areas)
    {
        if (!node.IsActive || !node.TakesTouches) return;
        if (node.Get<TouchArea>() is { } area && TakesClicks(area)) areas.Add(area);
        for (int i = 0; i < node.Children.Count; i++) Collect(node.Children[i], areas);
    }

    static bool TakesClicks(TouchArea area) => area.Clicked != null || area.Pressed != null;
}
