using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Effects;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Cuts pictures off at the edge of a cell while they come out of a generator or a portal, or sink into one, and no longer.</summary>
public sealed class Gates(BoardField field, BoardStage stage) : Component, ILayout
{
    /// <summary>A picture whose middle is so far below its gate is out.</summary>
    const float Out = 0.49f * Grid.Pitch;

    readonly List<PiecedPicture> passing = [];

    protected override void OnCreated() => stage.Began += Hear;
    protected override void OnDestroyed() => stage.Began -= Hear;

    void Hear(Cue cue)
    {
        for (var view = cue.View; view != null; view = (view as GameElementBaseView)?.Inner)
        {
            if (stage.FindPicture(view)?.Get<PiecedPicture>() is not { } picture) continue;
            if (cue.Preset == EffectsManager.Teleport) Sink(picture, cue);
            if (cue is { Preset: EffectsManager.Teleport } or { Preset: EffectsManager.Fall, From: null }) LetOut(picture, cue.To!);
            else if (cue.Preset != EffectsManager.Fall) picture.Gate = null;
        }
    }

    void LetOut(PiecedPicture picture, CellView cell)
    {
        picture.Gate = new(field.Board, field.Place(cell).Y - Grid.Pitch / 2, IsFloor: false);
        passing.Add(picture);
    }

    /// <summary>A twin of the picture falls on into the entry, while the element itself already comes out of the exit.</summary>
    void Sink(PiecedPicture picture, Cue cue)
    {
        const float Cells = 2, Seconds = 0.3f;
        if (picture.Node is not { IsActiveInScene: true, Parent: { } element }) return;
        var entry = field.Place(cue.From!);
        var twin = element.Parent!.Add(new Node("twin") { Position = element.Position });
        var copy = twin.Add(new Node("picture"));
        copy.Add(picture.Copy()).Gate = new(field.Board, entry.Y + Grid.Pitch / 2, IsFloor: true);
        var move = twin.Add(new ElementMove(copy));
        move.GoOnLike(element.Get<ElementMove>()!);
        move.Fall(entry + Vector2.UnitY * Cells * Grid.Pitch, Cells * cue.Seconds);
        Motions.After(Seconds, twin.Destroy);
    }

    public void OnLayout()
    {
        for (int i = passing.Count - 1; i >= 0; i--)
        {
            var picture = passing[i];
            if (picture is { IsAlive: true, Gate: { } gate } && field.Board.ToLocal(picture.Node.World.Translation).Y < gate.Y + Out) continue;
            picture.Gate = null;
            passing.RemoveAt(i);
        }
    }
}
