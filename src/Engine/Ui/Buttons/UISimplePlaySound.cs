namespace SparkVale.Engine;

/// <summary>Runs its click events each time its node is enabled.</summary>
public sealed class UISimplePlaySound : UISimpleBase
{
    protected override void OnEnabled() => StartEvents();
}

/// <summary>Gives the <see cref="Button"/> of its node a sound. On the board that counts among the level's sounds.</summary>
public sealed class UISoundPlay(string sound) : Component
{
    protected override void OnStarted() => Node.Get<Button>()?.onClick += () => Moves.Sound(sound);
}
