using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ui;

/// <summary>Short texts that hang over the town for a moment: why something cannot be had, or not yet. Nobody has to answer them.</summary>
public static class AlertMessage
{
    const int Most = 3;
    const float FadeTime = 1, Step = 52, Top = 96;

    /// <summary>Seconds in which a letter is read.</summary>
    const float ForLetter = 0.04f;

    /// <summary>The newest stands at the top, and the others make room for it.</summary>
    public static void Show(string text)
    {
        var root = Root;
        foreach (var older in root.Children) older.Position += new System.Numerics.Vector2(0, Step);
        if (root.Children.Count >= Most) root.Children[0].DestroyNow();

        var alert = root.Add(new Node("alert", Scene.Size.Width / 2, Top));
        float width = Math.Min(900, Lettering.Width(text, 21, Weight.Bold) + 56);
        alert.Fill("ui/tooltip", -width / 2, -22, width, 44);
        alert.Ink(new(() => text), 0, 0, 21, width - 40, color: SKColors.White);
        float seen = GameConfig.AlertDelay + text.Length * ForLetter;
        TweenUUI.ImageOpacity(alert, FadeTime, seen).From(1).To(0).RealTime.OnComplete(alert.Destroy).Start();
    }

    static Node Root
    {
        get
        {
            var layer = Foundation.Context.Current.Get<Scene>().Get(Layer.Tools); // windows alert, too
            return layer.Find("Alerts") ?? layer.Add(new Node("Alerts") { TakesTouches = false });
        }
    }
}
