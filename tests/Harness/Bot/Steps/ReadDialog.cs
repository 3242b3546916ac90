namespace SparkVale.Harness;

/// <summary>Clicks through a dialog, line by line. In a hurry it often skips, where that is offered.</summary>
public sealed class ReadDialog : IBotStep
{
    /// <summary>False to read every line. A skip would also cover the next dialog.</summary>
    public bool MaySkip { get; init; } = true;

    public bool Act(PlayerBot bot)
    {
        if (Quests.CutSceneManager.Instance.View is not { Boxes.Count: > 0 } view) return false;
        if (MaySkip && bot.IsQuick && bot.Random.Next(2) == 0 && bot.TryPress("ui_skip")) return true;
        return bot.TryClick(Clickable.Of(bot.Game.Scene, view.Node.Find("next")!.Get<Engine.Button>()!));
    }
}
