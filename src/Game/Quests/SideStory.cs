using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Quests;

/// <summary>What the events and the finisher show in the same way.</summary>
public static class SideStory
{
    /// <summary>A dialog with the HUD out of the way. What follows is called while the HUD is still out.</summary>
    public static IEnumerable<Wait> PlayDialog(DialogType type, DialogDescription dialog, Action? then, bool showSkip = true)
    {
        using var away = ITownHud.Away("side story");
        using (TouchLocker.Lock("side story")) yield return Wait.Until(() => !ITownHud.Instance.IsHudMoving);
        yield return Wait.Run(CutSceneManager.Instance.Play(type, dialog, showSkip));
        then?.Invoke();
    }

    /// <summary>
    /// The icons of a reward with their amounts, side by side in the middle of the box, as large as it allows. A long amount takes room from
    /// the others, or it would run into the next one.
    /// </summary>
    /// <param name="isPlain">Boosters are written without their "×", and a duration with all its digits.</param>
    /// <returns>Their nodes, in the order of the prizes.</returns>
    public static Node[] RewardRow(this Node on, SKRect box, Reward[] prizes, bool isPlain = false)
    {
        const float Width = 112, Height = 124, AboveMiddle = 16, Gap = 14;
        float size = Math.Min(1, Math.Min(box.Height / Height, box.Width / (Width * Math.Max(1, prizes.Length))));
        RewardParams[] icons = [.. prizes.Select(prize =>
        {
            var icon = on.Add(new Node("reward") { Scale = new(size) }).Add(new RewardParams());
            icon.SetParam(prize.Kind!.Value, prize.Type, prize.Quantity);
            if (isPlain) icon.Amount.Text = prize.Type == TypeAmount.LocalizeAmount ? Misc.GetTime(prize.Quantity) : Terms.Number(prize.Quantity);
            return icon;
        })];

        float share = Width * size;
        float[] more = [.. icons.Select(icon => Math.Max(0, icon.Amount.Layout.Size.Width * size + Gap - share))];
        float less = more.Sum() / Math.Max(1, more.Count(width => width == 0));
        float[] widths = [.. more.Select(width => share + (width > 0 ? width : -less))];
        float x = box.MidX - widths.Sum() / 2;
        foreach (var (icon, width) in icons.Zip(widths))
        {
            icon.Node.Position = new(x + width / 2, box.MidY - AboveMiddle * size);
            x += width;
        }
        return [.. icons.Select(icon => icon.Node)];
    }
}
