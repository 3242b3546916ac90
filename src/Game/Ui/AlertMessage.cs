using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ui;

/// <summary>Short texts that hang over town and windows for a moment: why something cannot be had, or not yet. Nobody has to answer them.</summary>
public static class AlertMessage
{
    const string Alert = "alert", Notice = "notice", Going = "Going alerts";
    const int Most = 3;
    const float FadeTime = 1, Step = 52, Top = 96, Widest = 900, LetterSize = 21;

    /// <summary>The rate per second at which they close in on their places.</summary>
    const float Glide = 14;

    /// <summary>Those that hang now, the oldest first.</summary>
    public static IReadOnlyList<Node> All => Root.Children;

    static Scene Scene => Context.Current.Get<Scene>();

    static Node Root
    {
        get
        {
            var layer = Scene.Get(Layer.Tools); // windows alert, too
            if (layer.Find("Alerts") is { } root) return root;
            layer.Add(new Node(Going));
            root = layer.Add(new Node("Alerts") { TakesTouches = false });
            root.Add(new Column());
            return root;
        }
    }

    /// <summary>Shows a text at the usual place, below the counters.</summary>
    public static void Show(string text) => CreateAlert(text);

    /// <summary>The same for what the player must not miss: it stays when a window opens, and when others come.</summary>
    public static void Notify(string text) => CreateAlert(text).Name = Notice;

    /// <summary>Older alerts at the same place make room for it; a fourth one replaces the oldest, and the same text hangs there once.</summary>
    /// <param name="place">On the canvas; by default below the counters.</param>
    public static Node CreateAlert(string text, Vector2? place = null, bool clearOldAlerts = false)
    {
        if (clearOldAlerts) DeleteAllAlerts();
        if (All.FirstOrDefault(older => older.GetInChildren<Label>().First().Text == text) is { } same) DeleteAlert(same);
        if (All.Count >= Most) DeleteAlert(All.FirstOrDefault(older => older.Name == Alert) ?? All[0]);

        float width = Math.Min(Widest, Lettering.Width(text, LetterSize, Weight.Bold) + 56);
        var (view, at) = (Scene.View, place ?? new(Scene.Size.Width / 2, Scene.View.Top + Top));
        at.X = Math.Clamp(at.X, view.Left + width / 2, view.Right - width / 2);
        if (All.Any(older => Math.Abs(older.Get<Row>()!.Y - at.Y) < Step))
            foreach (var older in All) older.Get<Row>()!.Y += Step;

        var alert = Root.Add(new Node(Alert, at.X, at.Y));
        alert.Add(new Row { Y = at.Y });
        alert.Fill("ui/tooltip", Kit.Around(width, 44));
        alert.Ink(Words.Plain(text), 0, 0, LetterSize, width - 40, color: SKColors.White);
        alert.Appear();
        float stays = Reading.Time(text, GameConfig.AlertDelay);
        TweenUUI.ImageOpacity(alert, FadeTime, stays).From(1).To(0).RealTime.OnComplete(alert.Destroy).Start(alert);
        return alert;
    }

    public static void DeleteAlert(Node alert) => alert.Vanish(Scene.Get(Layer.Tools).Find(Going));

    /// <summary>Spares those of <see cref="Notify"/>.</summary>
    public static void DeleteAllAlerts()
    {
        foreach (var alert in All.Where(alert => alert.Name == Alert).ToArray()) DeleteAlert(alert);
    }

    /// <summary>Where an alert hangs among the others. It glides there when a newer one comes.</summary>
    sealed class Row : Component, ILayout
    {
        public float Y { get; set; }

        public void OnLayout() =>
            Node.Position = Node.Position with { Y = float.Lerp(Y, Node.Position.Y, MathF.Exp(-Glide * Scene.Clock.RealDelta)) };
    }

    /// <summary>Together they keep off the counters, and glide away from a window that opens under them: above or below it if
    /// there is room, and else off its title and its ✕.</summary>
    sealed class Column : Component, ILayout
    {
        const float Counters = 66;

        bool wasEmpty = true;

        public void OnLayout()
        {
            if (All.Count > 0)
            {
                var view = Scene.View;
                var wanted = All.Select(BoxOf).Aggregate(SKRect.Union);
                var (counters, window) = (view with { Bottom = view.Top + Counters }, GameWindow.ActiveBox);
                var place = Uncovered.KeepFree(wanted, counters, window);
                if (place.IntersectsWith(window)) place = Uncovered.KeepFree(wanted, counters);
                float way = place.Top - wanted.Top;
                float part = wasEmpty ? 1 : 1 - MathF.Exp(-Glide * Scene.Clock.RealDelta);
                Node.Position = new(0, float.Lerp(Node.Position.Y, way, part));
            }
            wasEmpty = All.Count == 0;
        }

        static SKRect BoxOf(Node alert)
        {
            var box = alert.GetInChildren<Panel>().First().Box;
            box.Offset(alert.Position.X, alert.Get<Row>()!.Y);
            return box;
        }
    }
}
