/*
 * Pulses three dots in turn by summing frame time into a step count, which restarts whenever the
 * component is enabled.
 */
using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Game.Leaderboard;

/// <summary>Three dots, of which one after the other swells while the one before it shrinks.</summary>
sealed class LeaderboardLoadingAnimation(Node node) : Component, IFrame
{
    const int Count = 3;
    const float SizeCoeff = 1.2f, SizeTime = 0.5f, Apart = 52;

    readonly Node[] dots = [.. Enumerable.Range(0, Count).Select(i => node.Put("icon/dust-40", (i - (Count - 1) / 2f) * Apart, 0).Node)];
    float steps;

    protected override void OnEnabled() => steps = 0;

    public void OnFrame(float seconds)
    {
        steps += seconds / SizeTime;
        for (int i = 0; i < Count; i++)
        {
            // A dot swells for one step, shrinks for one and rests for one. At 1.5 steps the first
            // two are both half swollen; the clamp keeps later dots at rest until their first
            // turn.
            float phase = Math.Max(0, steps - i) % Count, swell = phase < 2 ? (1 - MathF.Cos(phase * MathF.PI)) / 2 : 0;
            dots[i].Scale = new Vector2(1 + (SizeCoeff - 1) * swell);
            dots[i].Alpha = 0.5f + swell / 2;
        }
    }
}
