using System.Numerics;
using SparkVale.Engine;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>
/// A click on somebody in the street. Around a speaker, and on passers-by, it also takes those that would only reach ground or road: people
/// are small, and don't stand still. It leaves the click to a house that hides them, to a map object that is being placed, and, if they are
/// silent, to somebody in the same place who will answer.
/// </summary>
sealed class CitizenTouch : TouchArea
{
    /// <summary>Points of the land to either side of their feet, and below them, that belong to the figure, and more all around it.</summary>
    const float HalfWidth = 55, Below = 20, Around = 60;

    readonly Town town;
    readonly SKRect figure;
    readonly bool speaks;

    public Func<bool> Answers { get; init; } = static () => true;

    public CitizenTouch(Town town, CitizenTemplate template, bool speaks) : base(default)
    {
        (this.town, this.speaks) = (town, speaks);
        figure = new(-HalfWidth, -template.PopupsHeight * Ground.Unit, HalfWidth, Below);
        Area = speaks ? SKRect.Inflate(figure, Around, Around) : figure;
    }

    public override bool IsClickable(Pointer pointer) => Answers();

    public override bool Hits(Vector2 at)
    {
        if (!base.Hits(at)) return false;
        var canvas = Node.ToWorld(at);
        var (thing, carried) = (town.Touch.ObjectAt(canvas), town.Map.Objects.MovingObject);
        if (speaks && figure.Contains(at.ToPoint()))
        {
            bool isHidden = thing is { HasDoor: true } && thing.Depth < town.Picture.DepthAt(Node.Parent!.Position);
            return !isHidden && (thing == null || thing != carried) && (Answers() || !IsOnSpeaker(canvas, static other => other.Answers()));
        }
        return carried == null && thing is null or { Kind.IsFlat: true } && !IsOnSpeaker(canvas, static _ => true);
    }

    bool IsOnSpeaker(Vector2 canvas, Func<CitizenTouch, bool> which) => town.Picture.People.GetInChildren<CitizenTouch>()
        .Any(other => other != this && other.speaks && other.figure.Contains(other.Node.ToLocal(canvas).ToPoint()) && which(other));
}
