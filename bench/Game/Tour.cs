using System.Numerics;

namespace SparkVale.Bench;

/// <summary>
/// A player's round through town and levels, for measurements that look at every frame. Clicks happen inside a frame, as on the
/// desktop, and nothing is drawn ahead of it.
/// </summary>
abstract class Tour : PlayedGame, IBotStep
{
    /// <summary>Seconds for which the player thinks before a move and after a click in town, and looks before and after a drag.</summary>
    const double Thinking = 1, Looking = 5;

    /// <summary>Of the wheel, out to the widest view, and back to the usual one.</summary>
    const int Notches = 20, NotchesBack = 3;

    Action? input;
    int turn = -1;
    bool hasStarted, isZoomedOut;

    /// <summary>Clicks windows and dialogs away as soon as they let it.</summary>
    public bool IsHasty { get; init; }

    /// <summary>Where the player is.</summary>
    protected string Leg => !hasStarted ? "start"
        : Game.Synchronizer.IsSynchronizeStarted ? "suitcase" : Screen != null ? Screen.Game.IsLevelWin ? "win" : "board" : isZoomedOut ? "whole town" : "town";

    /// <summary>Looks around, plays so many levels, and looks around again.</summary>
    public void Play(int levels)
    {
        Start();
        hasStarted = true;
        Game.Synchronizer.TownLeft += () => levels--;
        var bot = new PlayerBot(this) { IsQuick = false };
        bot.Steps.Insert(0, this);
        bot.PlayUntil(() => IsTownAtRest);
        LookAround();
        bot.PlayUntil(() => levels <= 0 && IsTownAtRest);
        LookAround();
    }

    void LookAround()
    {
        var middle = new Vector2(640, 360);
        Pass(Looking);
        Drag(middle);
        isZoomedOut = true;
        for (int notch = 0; notch < Notches; notch++) Do(() => Hands.Wheel(middle, -1));
        Drag(middle);
        for (int notch = 0; notch < NotchesBack; notch++) Do(() => Hands.Wheel(middle, 1));
        isZoomedOut = false;
    }

    void Drag(Vector2 middle)
    {
        Do(() => Hands.Press(middle));
        for (int frame = 0; frame < 300; frame++) Do(() => Hands.Move(middle + 300 * new Vector2(MathF.Sin(frame / 25f), MathF.Sin(frame / 40f))));
        Do(LetGo);
        Pass(Looking);
    }

    bool IBotStep.Act(PlayerBot bot)
    {
        if (Screen?.Game is not { IsReady: true } rules || rules.CurrentTurn == turn) return false;
        turn = rules.CurrentTurn;
        Pass(Thinking);
        return true;
    }

    public override void Click(Vector2 at)
    {
        Do(() => Hands.Click(at));
        if (Screen == null && !IsHasty) Pass(Thinking);
    }

    void Do(Action hands)
    {
        input = hands;
        Advance();
    }

    protected override void Step(double seconds)
    {
        input?.Invoke();
        input = null;
        base.Step(seconds);
    }
}
