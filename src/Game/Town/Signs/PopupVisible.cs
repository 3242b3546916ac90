using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap.Signs;

/// <summary>The icon of the button that leads to a bubble beyond the edge of the window.</summary>
public enum FollowingButtonType { None, Question, Exclamation, Star, Puzzle }

/// <summary>
/// Watches whether a bubble is in the window. While it is not, it stands in <see cref="SignBoard.OutOfSight"/>; when it comes into
/// sight it can open with sparks, slowly the first time.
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
        return new Watcher(this, bubble, bubble.Post!.Board.OutOfSight);
    }

    void Open(Bubble bubble)
    {
        if (!ShowParticles) return;
        Context.Current.Get<Motions>().Play("Popup.popup_activ_up_long", [bubble.Body!], speed: isFirstShow ? 1 : LaterSpeed);
        isFirstShow = false;
    }

    /// <summary>Begins a frame after the bubble is shown, when that has its place.</summary>
    sealed class Watcher(PopupVisible popup, Bubble bubble, List<PopupVisible> outOfSight) : Component, IFrame
    {
        bool isPlaced;
        bool? wasVisible;

        public void OnFrame(float seconds)
        {
            bool isVisible = SKRect.Inflate(Scene.View, bubble.Size.Width / 2, bubble.Size.Height / 2).Contains(Node.WorldPosition.ToPoint());
            if (isPlaced && isVisible != wasVisible)
            {
                wasVisible = isVisible;
                outOfSight.Remove(popup);
                if (isVisible) popup.Open(bubble);
                else outOfSight.Add(popup);
            }
            isPlaced = true;
        }

        protected override void OnDisabled()
        {
            outOfSight.Remove(popup);
            (isPlaced, wasVisible) = (false, null);
        }
    }
}
