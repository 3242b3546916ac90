using SparkVale.Engine;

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

    // To the board, to the town, and to the same level once more. A delay keeps the last picture for so many seconds more.

    public void CaseOpen(Action? done, float delay = 0) =>
        Cover(CaseState.ShowIn, "Case.ShowIn", "CaseClouds.TransitionHide", done, delay);

    public void CaseShow(Action? done, float delay = 0) =>
        Uncover(CaseState.ShowOut, "Case.ShowOut", "CaseClouds.TransitionShow_openCase", done, delay);

    public void CaseClose(Action? done, float delay = 0) =>
        Cover(CaseState.HideIn, "Case.HideIn", "CaseClouds.TransitionHide", done, delay);

    public void CaseHide(Action? done, float delay = 0) =>
        Uncover(CaseState.HideOut, "Case.HideOut", "CaseClouds.TransitionShow", done, delay);

    public void CaseRestartOpen(Action? done, float delay = 0) =>
        Cover(CaseState.RestartStart, "Case.CaseRestartIn", "CaseClouds.TransitionHide_restart", done, delay);

    public void CaseRestartClose(Action? done, float delay = 0) =>
        Uncover(CaseState.RestartEnd, "Case.CaseRestartOut", "CaseClouds.TransitionShow_restart", done, delay);

    void Cover(CaseState state, string motion, string clouds, Action? done, float delay) => Move(() =>
    {
        State = state;
        hands ??= WindowsLocker.Lock("suitcase", 0);
        var (caseTime, cloudTime) = Play(motion, clouds);
        town.Rise(cloudTime);
        return Math.Max(caseTime, cloudTime) + delay;
    }, () => State = CaseState.Visible, done);

    void Uncover(CaseState state, string motion, string clouds, Action? done, float delay) => Move(() =>
    {
        State = state;
        var (caseTime, cloudTime) = Play(motion, clouds);
        if (state == CaseState.HideOut) town.Land(cloudTime);
        return Math.Max(caseTime, cloudTime) + delay;
    }, () =>
    {
        Node.IsActive = false;
        hands?.Dispose();
        hands = null;
        State = CaseState.Hidden;
    }, done);

    /// <summary>Returns how long each takes.</summary>
    (float Case, float Clouds) Play(string motion, string clouds)
    {
        Node.IsActive = true;
        return (Motions.Play(motion, [left, right, clasp]).Length, Motions.Play(clouds, [this.clouds.Children.ToArray()]).Length);
    }
}
