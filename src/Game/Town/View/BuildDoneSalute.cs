using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>Fires one rocket after the other at random places around its node, for as long as that is active.</summary>
public sealed class BuildDoneSalute(ulong seed = 1) : Component, IFrame
{
    const float ShortestPause = 0.1f, LongestPause = 1;

    static readonly string[] colours = ["red", "blue", "yellow", "green", "white"];

    readonly RandomSource random = new(seed);
    Playing? rocket;

    /// <summary>How far from the node a rocket may burst, to either side.</summary>
    public Vector2 Delta { get; set; } = new(500, 1000);

    /// <summary>False lets the rocket in the air be the last.</summary>
    public bool Work { get; set; } = true;

    public void OnFrame(float seconds)
    {
        if (!Work || rocket is { IsOver: false }) return;
        var place = Delta * new Vector2(2 * random.NextFloat() - 1, 2 * random.NextFloat() - 1);
        float pause = float.Lerp(ShortestPause, LongestPause, random.NextFloat());
        rocket = Motions.Play("Firework", [Spot.In(Node, place)], pause, colour: colours[random.Next(colours.Length)]);
    }

    protected override void OnDisabled() => rocket?.Stop();
}
