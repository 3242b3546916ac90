namespace SparkVale.Engine;

/// <summary>Shows and hides a button with a movement.</summary>
public interface IUIButtonAnimator
{
    void Show();
    void Hide(bool destroy);
}

/// <summary>A button that may have an animator, on its own node or on one that holds it.</summary>
public class UIAnimatedButton : UISimpleButton
{
    public IUIButtonAnimator? Animator => field ??= Node.GetInAncestors<IUIButtonAnimator>();
}
