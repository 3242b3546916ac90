using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shell;

public enum CaseState { ShowIn, ShowOut, HideIn, HideOut, Visible, Hidden, RestartStart, RestartEnd, None }

/// <summary>
/// The suitcase with which the player came to town: it falls shut over the town and opens on the board, and the other way round.
/// While it is shut, no window can be touched.
/// </summary>
public sealed class CaseTransition : Transition
{
    static readonly float[] cloudPlaces = [80, 310, 530, 770, 990, 1220];

    readonly ITownFlight town;
    readonly Node clouds, left, right, clasp;
    IDisposable? hands;

    public CaseTransition(Node node, ITownFlight town)
    {
        this.town = town;
        node.Add(new Cover());
        clouds = node.Add(new Node("clouds"));
        foreach (var (i, x) in cloudPlaces.Index()) clouds.Put(CloudBank.Picture(i), x, 660 + x % 3 * 20, 1.5f);
        left = node.Put("scene/leaf-left", 640, 360).Node;
        right = node.Put("scene/leaf-right", 640, 360).Node;
        clasp = node.Put("scene/clasp", 640, 360).Node;
        node.IsActive = false;
    }

    public CaseState State { get; private set; } = CaseState.Hidden;

    // To the board, to the town, and to the same level once more

    public void CaseOpen(Action? done) => Cover(CaseState.ShowIn, "Case.ShowIn", "CaseClouds.TransitionHide", done);
    public void CaseShow(Action? done) => Uncover(CaseState.ShowOut, "Case.ShowOut", "CaseClouds.TransitionShow_openCase", done);
    public void CaseClose(Action? done) => Cover(CaseState.HideIn, "Case.HideIn", "CaseClouds.TransitionHide", done);
    public void CaseHide(Action? done) => Uncover(CaseState.HideOut, "Case.HideOut", "CaseClouds.TransitionShow", done);
    public void CaseRestartOpen(Action? done) => Cover(CaseState.RestartStart, "Case.CaseRestartIn", "CaseClouds.TransitionHide_restart", done);
    public void CaseRestartClose(Action? done) => Uncover(CaseState.RestartEnd, "Case.CaseRestartOut", "CaseClouds.TransitionShow_restart", done);

    void Cover(CaseState state, string motion, string clouds, Action? done) => Move(() =>
    {
        State = state;
        hands ??= WindowsLocker.Lock("suitcase", 0);
        float seconds = Play(motion, clouds);
        if (state == CaseState.ShowIn) town.Rise(seconds);
        return seconds;
    }, () => State = CaseState.Visible, done);

    void Uncover(CaseState state, string motion, string clouds, Action? done) => Move(() =>
    {
        State = state;
        float seconds = Play(motion, clouds);
        if (state == CaseState.HideOut) town.Land(seconds);
        return seconds;
    }, () =>
    {
        State = CaseState.Hidden;
        Node.IsActive = false;
        hands?.Dispose();
        hands = null;
    }, done);

    /// <summary>Returns how long both take.</summary>
    float Play(string motion, string clouds)
    {
        Node.IsActive = true;
        return Math.Max(
            Motions.Play(motion, [left, right, clasp]).Length,
            Motions.Play(clouds, [this.clouds.Children.ToArray()]).Length);
    }
}
