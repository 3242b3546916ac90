/*
 * Sets up a bare scene with named layers and offers calls to put things there, play motions and
 * schedule changes. Sounds and reports of motions become timed marks, which the strip writer
 * collects and clears after each frame. Scheduled calls happen only as the scene's clock is
 * advanced, so a scene is fully arranged before its first frame.
 */
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Strips;

/// <summary>A small stage on which motions are tried: layers as on the board, things in them, and what happens when.</summary>
sealed class Stand
{
    static readonly string[] order = ["ground", "cells", "carpets", "under", "things", "over", "front", "top", "screen", "window", "cover"];

    readonly Dictionary<string, Node> layers = [];

    public ErrorLog Errors { get; } = new();
    public Scene Scene { get; }
    public Motions Motions { get; }

    /// <summary>What a strip writes below its frames.</summary>
    public List<(double Time, string Text)> Marks { get; } = [];

    public Stand()
    {
        Scene = BareScene.Begin(Errors);
        Motions = Context.Current.Get<Motions>();
        Motions.Sound = (name, _) => Marks.Add((Scene.Clock.Now, "~" + name));
        var stage = Scene.Root.Add(new Node("stage"));
        var places = stage.Add(new MotionLayers());
        foreach (string layer in order)
        {
            layers[layer] = stage.Add(new Node(layer));
            // These layers also get a node for what motions add, registered under the layer's
            // name. It is created first, so things put later follow it among the children.
            if (layer is "under" or "over" or "top" or "screen" or "cover") places.With(layers[layer].Add(new Node("motions")), layer);
        }
    }

    public Node Put(string picture, float x, float y, string layer = "things", float size = 1)
    {
        var thing = layers[layer].Add(new Node(picture, x, y) { Scale = new(size) });
        if (picture != "") thing.Add(new Sprite(picture));
        // The first colour key found anywhere in the picture's name counts; without one, the node
        // carries no colour.
        string? colour = Motions.Book.Colours.Keys.FirstOrDefault(picture.Contains);
        if (colour != null) thing.Add(new Painted(colour));
        return thing;
    }

    /// <summary>A picture that is stretched over a box around its place.</summary>
    public Node Panel(string picture, float x, float y, float width, float height, string layer = "window")
    {
        var thing = layers[layer].Add(new Node(picture, x, y));
        thing.Add(new Panel(picture, SKRect.Create(-width / 2, -height / 2, width, height)));
        return thing;
    }

    public Node Word(string text, float x, float y, float size, string layer = "window")
    {
        var thing = layers[layer].Add(new Node(text, x, y));
        // The text is read from the node's name, so renaming the node changes the word.
        thing.Add(new Label(() => thing.Name, size, Ink.Light));
        return thing;
    }

    public Playing Play(string motion, float at, params ReadOnlySpan<Role> roles)
    {
        var playing = Motions.Play(motion, roles, at);
        return motion.StartsWith("Rest") ? playing : playing.OnReport(() => Marks.Add((Scene.Clock.Now, "[go]")));
    }

    public void At(float time, Action call) => Motions.After(time, call);

    /// <summary>
    /// Only the sprite changes; name and colour stay as Put set them. The thing needs a sprite, so
    /// one put with an empty picture will not do.
    /// </summary>
    public void Becomes(Node thing, string picture, float at) => At(at, () => thing.Get<Sprite>()!.Picture = picture);

    public void Hide(Node thing, float at) => At(at, () => thing.IsActive = false);

    public Node Show(Node thing, float at)
    {
        // Hidden right away, even when the time is zero, and returned so that it can be passed on
        // as a role.
        thing.IsActive = false;
        At(at, () => thing.IsActive = true);
        return thing;
    }

    sealed class Painted(string colour) : Component, IColoured { public string Colour => colour; }
}
