using SparkVale.Engine;

namespace SparkVale.TownMap.Panels;

/// <summary>
/// A window that tells about a thing or a place: a picture at its left, words at its right. It is laid out anew each time it opens.
/// </summary>
static class InfoPage
{
    /// <param name="lay">Called for each opening; false when there is nothing to tell about.</param>
    public static void Register(string name, Func<WindowAnimationController, bool> lay) => DialogsManager.Register(name, () =>
    {
        var window = Frames.Bare(name, 640, 360);
        window.OnStartShowWindow = () =>
        {
            window.Page.Clear();
            if (!lay(window)) window.Hide();
        };
        return window.Node;
    });

    /// <param name="bottom">Of the frame; the picture ends at 456.</param>
    public static void Lay(WindowAnimationController window, float bottom, Words title, Words text, MapObjectIcon? picture)
    {
        var page = window.Page;
        window.Frame(new(290, 140, 990, bottom), title);
        page.Fill("ui/dish", 336, 206, 250, 250);
        if (picture != null) page.Add(new Node("picture", 461, 331)).Add(picture);
        page.Ink(text, 776, 300, 23, 330, lines: 5);
    }

    public static readonly SKRect PictureBox = new(-105, -105, 105, 105);
}
