/*
 * Builds scenes that line up motions of single things, one to a cell, and stores them by name in
 * the shared table. Each entry is a function of a stand, so nothing is put or played until it is
 * called. The helpers return a picture and an action; Row puts the picture in its cell and hands
 * the node to the action, which starts the motion and schedules later changes. Row and its helpers
 * must get the same stand, since each helper keeps the one it was given.
 */
using SparkVale.Engine;

namespace SparkVale.Strips;

static partial class Scenes
{
    /// <summary>Several motions side by side, each in a cell of its own.</summary>
    static View Row(Stand stand, float to, params (string Picture, Action<Node> Play)[] row)
    {
        for (int i = 0; i < row.Length; i++)
        {
            stand.Put(i % 2 == 0 ? "cell-dark" : "cell-light", i * 104, 0, "cells");
            // The picture is put before its action runs, because Box and With read the node's X to
            // place their second thing in the same cell.
            row[i].Play(stand.Put(row[i].Picture, i * 104, 0));
        }
        // The middle is half of the last place. Six pieces give X 260 and width 624, from -52 to
        // 572, half a cell beyond the outer middles.
        return new((row.Length - 1) * 52, 6, row.Length * 104, 124, 0, to, 14, 2, 0.95f);
    }

    /// <summary>A motion of one thing, which looks different from some moment on.</summary>
    static (string, Action<Node>) Piece(Stand stand, string picture, string motion, string? next = null, float when = 0) => (picture, thing =>
    {
        stand.Play(motion, 0.04f, thing);
        // The change is not timed from the start of the motion, which begins at 0.04: a when of
        // 0.09 falls 0.05 s into it.
        if (next != null) stand.Becomes(thing, next, when);
    }
    );

    /// <summary>The same for a thing that lies over or under a chip.</summary>
    static (string, Action<Node>) With(Stand stand, string chip, string picture, string layer, string motion,
        string? next = null, float when = 0) => (chip, thing =>
    {
        var other = stand.Put(picture, thing.Position.X, 0, layer);
        // The added thing is the first role and the chip the second. A change of picture touches
        // only the added thing.
        stand.Play(motion, 0.04f, other, thing);
        if (next != null) stand.Becomes(other, next, when);
    }
    );

    /// <summary>Lets something out when it breaks.</summary>
    static (string, Action<Node>) Box(Stand stand, string picture, string motion, string inside, float when) => (picture, thing =>
    {
        stand.Play(motion, 0.04f, thing);
        // Hidden at once and shown at the moment Released starts, so it is not seen before then.
        var freed = stand.Show(stand.Put(inside, thing.Position.X, 0), when);
        stand.Play("Released", when, freed);
    }
    );

    static void Pieces()
    {
        All["wood-ice"] = s => Row(s, 0.6f,
            Piece(s, "box-3", "m_chest2", "box-2", 0.09f), Box(s, "box-1", "m_chestKill", "green_0", 0.1f),
            Box(s, "secrets-box-blue", "_secrteBoxEffect", "white_0", 0.34f),
            With(s, "red_0", "ice-2", "over", "m_ice2", "ice-1", 0.05f), With(s, "yellow_0", "ice-1", "over", "m_iceKill"),
            Piece(s, "fence-across", "m_fenceHorizontalExposion"));
        All["stone-cloth"] = s => Row(s, 0.6f,
            Piece(s, "stone-3", "m_stoneLevel3Effect", "stone-2", 0.05f), Piece(s, "granite-1", "m_graniteKill"),
            With(s, "blue_0", "chain-1", "over", "m_chainHorizontalBreakEffect"), With(s, "green_0", "chain-2", "over", "ChainView.Shake"),
            With(s, "white_0", "carpet-1", "carpets", "m_carpetKill"), Piece(s, "sand", "_sandKillExplosion"));
        All["glass-flower"] = s => Row(s, 0.6f,
            Piece(s, "ball-clear", "_blueFill", "ball-blue", 0.34f), Piece(s, "ball-red", "DestroyObjectEffect:crystal"),
            Piece(s, "diamond-1", "_diamondExplosionFirstLevel", "diamond-2", 0.06f), Piece(s, "flower-red-2", "Flower.Petal", "flower-red-3", 0.04f),
            Piece(s, "pearl-bank-6", "PearlBank.FlyPearl", "pearl-bank-5", 0.12f),
            Piece(s, "sand-bank", "SandBank.SandMelts"));
        All["lamp-gun"] = s => Row(s, 0.6f,
            Piece(s, "lamp-1", "Lamp.LevelUp", "lamp-2", 0.08f), Piece(s, "lamp-3", "Lamp.Lvl3Charge"),
            With(s, "gun-plate", "gun-red-east", "over", "Gun.StartShot"),
            With(s, "gun-plate-clockwise", "gun-blue-east", "over", "Gun.Turn", "gun-blue-south", 0.19f),
            Piece(s, "crowd-waiting", "Crowd.Spin", "crowd-hit", 0.17f),
            Piece(s, "crowd-hit", "Crowd.Destroy"), Piece(s, "bear-asleep", "Bear.Free", "bear-free", 0.16f));
        All["more-pieces"] = s => Row(s, 1.1f,
            Piece(s, "weight", "KillByTaskManager.Weight"), Piece(s, "balloon", "KillByTaskManager.Balloon"),
            Piece(s, "catcher-bottom", "ArrowEffect-Down"), Piece(s, "stone-1", "m_graniteKill"),
            With(s, "green_0", "carpet-3", "carpets", "m_carpet2", "carpet-2", 0.06f),
            Piece(s, "red_0", "ImageEffect-Spawn"), With(s, "black_0", "chip-moves-3", "over", "m_chipMovesEffect"));
        // Here 14 frames over 2.4 s lie about 185 ms apart. Motions whose names start with Rest
        // leave no [go] mark.
        All["rest"] = s => Row(s, 2.4f,
            Piece(s, "small-lightning", "Rest-SmallLightning"), Piece(s, "big-lightning-down", "Rest-BigLightning"),
            Piece(s, "fire-ring", "Rest-FireRing"),
            Piece(s, "fire-spark", "Rest-FireSpark"), Piece(s, "fire-sphere", "Rest-SphereOfFire"), Piece(s, "bonus-star", "Rest-BonusStar"),
            Piece(s, "lamp-3", "Lamp.Lvl3Idle"));
    }
}
