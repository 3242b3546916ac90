using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Effects;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Cuts pictures off at the edge of a cell while they come out of a generator or a portal, or sink into one, and no longer.</summary>
public sealed class Gates(BoardField field, BoardStage stage) : Component, ILayout
{
    /// <summary>A picture whose middle is so far from its gate is out.</summary>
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
            if (cue is { Preset: EffectsManager.Teleport } or { Preset: EffectsManager.Fall, From: null }) LetOut(picture, cue);
            else if (cue.Preset != EffectsManager.Fall) picture.Gate = null;
        }
    }

    /// <summary>From above, or from below when it goes backwards.</summary>
    void LetOut(PiecedPicture picture, Cue cue)
    {
        picture.Gate = At(cue.To!, isFloor: cue.IsBackwards);
        passing.Add(picture);
    }

    Gate At(CellView cell, bool isFloor) => new(field.Board, field.Place(cell).Y + (isFloor ? Grid.Pitch : -Grid.Pitch) / 2, isFloor);

    /// <summary>A twin of the picture goes on into one end, while the element itself already comes out of the other.</summary>
    void Sink(PiecedPicture picture, Cue cue)
    {
        const float Cells = 2, Seconds = 0.3f;
        if (picture.Node is not { IsActiveInScene: true, Parent: { } element }) return;
        bool isUpward = cue.IsBackwards;
        var twin = element.Parent!.Add(new Node("twin") { Position = element.Position });
        var copy = twin.Add(new Node("picture"));
        copy.Add(picture.Copy()).Gate = At(cue.From!, isFloor: !isUpward);
        var move = twin.Add(new ElementMove(copy));
        move.GoOnLike(element.Get<ElementMove>()!);
        move.Fall(field.Place(cue.From!) + Vector2.UnitY * (isUpward ? -Cells : Cells) * Grid.Pitch, Cells * cue.Seconds);
        Motions.After(Seconds, twin.Destroy);
    }

    public void OnLayout()
    {
        for (int i = passing.Count - 1; i >= 0; i--)
        {
            var picture = passing[i];
            if (picture is { IsAlive: true, Gate: { } gate } && IsIn(field.Board.ToLocal(picture.Node.World.Translation).Y, gate)) continue;
            picture.Gate = null;
            passing.RemoveAt(i);
        }
    }

    static bool IsIn(float y, Gate gate) => gate.IsFloor ? y > gate.Y - Out : y < gate.Y + Out;
}
