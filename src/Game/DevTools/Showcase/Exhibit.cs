namespace SparkVale.Game.DevTools;

/// <summary>A motion of one role, as a test scene shows it.</summary>
/// <param name="Picture">Of what it is played on; empty where it brings its own pictures.</param>
/// <param name="After">The picture that a hit leaves, for what takes several.</param>
public sealed record Exhibit(string Motion, string Picture = "", string? After = null)
{
    public static readonly Exhibit[] Particles =
    [
        new("DestroyObjectEffect", "yellow_0"), new("m_iceKill", "ice-1"), new("m_graniteKill", "granite-1"),
        new("m_sandFlaskDestroyEffect", "sand-bank"), new("DestroyObjectEffect:crystal", "ball-clear"), new("Flower.Petal", "flower-red-1"),
        new("m_chainHorizontalBreakEffect", "chain-1"), new("m_fenceHorizontalExposion", "fence-across"),
    ];

    public static readonly Exhibit[] Magic =
    [
        new("Reward.Star", "bonus-star"), new("QuestParticle"), new("BonusPanelExplosion-Star", "bonus-star"), new("Firework"),
        new("m_upgradeLampEffectPrefab", "lamp-1", "lamp-2"), new("_redFill", "ball-clear", "ball-red"), new("Bear.Free", "bear-asleep"),
        new("ReceiveEffect-Star", "bonus-star"),
    ];

    public static readonly Exhibit[] Carpets =
        [new("m_carpet2", "carpet-3", "carpet-2"), new("m_carpet1", "carpet-2", "carpet-1"), new("m_carpetKill", "carpet-1")];

    public static readonly Exhibit[] Chests =
    [
        new("m_chest2", "box-3", "box-2"), new("m_chest1", "box-2", "box-1"), new("m_chestKill", "box-1"),
        new("_secrteBoxEffect", "secrets-box-red"),
    ];
}
