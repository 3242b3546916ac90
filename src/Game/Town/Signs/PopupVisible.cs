using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap.Signs;

/// <summary>The icon of the button that leads to a bubble beyond the edge of the window.</summary>
public enum FollowingButtonType { None, Question, Exclamation, Star, Puzzle }

/// <summary>
/// Watches whether a bubble is in the window and clear of the HUD. While it is not, it stands in <see cref="SignBoard.OutOfSight"/>;
/// when it comes into sight it can open with sparks, slowly the first time.
/// </summary>
public sealed class PopupVisible
{
    const float LaterSpeed = 1.6f;

    bool isFirstShow = true;

    public FollowingButtonType Type { get; private set; }
    public bool ShowParticles { get; private set; }

    /// <summary>Where the bubble is. Null until it has been shown.</summary>
    public Node? Node { get; private set; }

    public void SetType(FollowingButtonType type) => Type = type;
    public void SetShowParticles(bool show) => ShowParticles = show;

    internal Component Watching(Bubble bubble)
    {
        Node = bubble.Node;
        return new Watcher(this, bubble, bubble.Post!.Board);
    }

    void Open(Bubble bubble)
    {
        if (!ShowParticles) return;
        var (motion, speed) = isFirstShow ? ("Popup.popup_activ_up_long", 1) : ("Popup.popup_activ_up", LaterSpeed);
        Context.Current.Get<Motions>().Play(motion, [bubble.Body!], speed: speed);
        isFirstShow = false;
    }

    /// <summary>Begins a frame after the bubble is shown, when that has its place.</summary>
    sealed class Watcher(PopupVisible popup, Bubble bubble, SignBoard board) : Component, IFrame
    {
        bool isPlaced;
        bool? wasVisible;

        public void OnFrame(float seconds)
        {
            bool isVisible = board.IsInSight(Node.WorldPosition, Scene.View);
            if (isPlaced && isVisible != wasVisible)
            {
                wasVisible = isVisible;
                board.OutOfSight.Remove(popup);
                if (isVisible) popup.Open(bubble);
                else board.OutOfSight.Add(popup);
            }
            isPlaced = true;
        }

        protected override void OnDisabled()
        {
            board.OutOfSight.Remove(popup);
            (isPlaced, wasVisible) = (false, null);
        }
    }
}
