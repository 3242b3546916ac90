/*
 * Plays short scripted scenes in the town, each an iterator that hands control back at every
 * yielded wait and goes on when its condition holds. Waiting, speech, camera and tokens come from
 * Base; the statue scripts add a fade and a token that makes the statue visible again. A script
 * that needs a map object looks it up before it takes anything, and ends at once without it. Stage
 * tokens sit in using declarations, so leaving early gives them back too.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Accounts;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>A script in which the goddess's statue fades in or out.</summary>
public abstract class GoddessTutorial : Base
{
    const float FadeTime = 1.3f, Zoom = 2.2f;

    /// <summary>In the town's plane, from her feet to the middle of the view.</summary>
    static readonly Vector2 waist = new(0, 0.3f);

    protected override CitizenName Speaker => CitizenName.Goddess;

    protected Wait FlyTo(MapObject statue, float seconds) => FlyTo(statue.Middle + waist, Zoom, seconds);

    /// <summary>
    /// Starts from the opposite alpha, so to: 1 runs from 0 to 1 and to: 0 from 1 to 0. Any other
    /// value makes the statue jump first: 0.7 would start at 0.3.
    /// </summary>
    protected static Wait Fade(MapObject statue, float to) =>
        Wait.For(Tween.Value(FadeTime).From(1 - to).To(to).OnUpdate(alpha => statue.Alpha = alpha).Start());

    /// <summary>However the script ends, the statue is seen again.</summary>
    protected IDisposable Lend(MapObject statue) => new Hold("statue").Take(Reason, released: () => statue.Alpha = 1);
}

/// <summary>The goddess appears, and asks for the player's name.</summary>
public sealed class EnterName : GoddessTutorial
{
    public override int TutorialAnalyticsId => 2;

    public override Hold[] Held => [TownHolds.ProfileChoice];

    protected internal override IEnumerable<Wait> Run()
    {
        if (Needed("goddessMain") is not { } goddess) yield break;
        using var stage = Holds.Of(ClearStage(), HoldHands(), Lend(goddess));
        // Comes after Lend, whose token undoes it, and before the first wait, so she is already
        // invisible when the town comes into sight.
        goddess.Alpha = 0;
        // Waiting for calm would never end here, because HoldHands locks the touches and a lock
        // ends the calm.
        yield return WaitForTown();
        yield return FlyTo(goddess, seconds: 1);
        Appearances.Goddess(Town, goddess.Middle);
        yield return Wait.Seconds(0.3f);
        yield return Fade(goddess, to: 1);
        yield return PlayDialog(DialogType.Tutorial, showSkip: true, Line(Speaker, "tutorial_enter_name_1"));
        if (SocialService.CurrentSocial.IsLoggedIn) yield break;

        // Listening starts before the window is shown, so a name entered during the half second
        // below still counts.
        var (window, isEntered) = (DialogsManager.Get<EnterNameWindowUUI>(), Listen(Tutorial.Signal.NameEntered));
        window.Show();
        yield return Wait.Seconds(0.5f);
        window.InputField.IsActive = true;
        // Closing the window without a name ends the script as well.
        yield return Wait.Until(() => isEntered() || !DialogsManager.IsAnyWindowActive());
    }
}

/// <summary>The goddess says good night, and her statue is raised. It has no id: in our story the last chest raises her.</summary>
public sealed class GoddessHide : GoddessTutorial
{
    public override int TutorialAnalyticsId => 4;

    protected internal override IEnumerable<Wait> Run()
    {
        yield return WaitForCalm();
        if (Needed("goddess") is not { } goddess) yield break;
        using var stage = Holds.Of(ClearStage(), HoldHands(), Lend(goddess));
        yield return WaitForHud();
        yield return Tell("tutorial_goddess_1");
        yield return Tell("tutorial_goddess_2");
        Hush();
        yield return FlyTo(goddess, seconds: 2);
        yield return Wait.Seconds(0.3f);
        yield return Fade(goddess, to: 0);
        // The fade has left her at alpha 0, and Lend would restore it only when the stage is given
        // back, after the upgrade and the second that follows.
        goddess.Alpha = 1;
        goddess.Upgrade.Upgrade();
        yield return Wait.Seconds(1);
        yield return GiveBack(stage);
    }
}

/// <summary>The miller shows his mill.</summary>
public sealed class Watermill : Base
{
    public override int TutorialAnalyticsId => 8;

    protected override CitizenName Speaker => CitizenName.Miller;

    protected internal override IEnumerable<Wait> Run()
    {
        // Has to come before the stage is taken, as HoldHands would keep the calm from ever
        // coming.
        yield return WaitForCalm();
        if (Needed("b_waterMill") is not { } mill) yield break;
        using var stage = Holds.Of(ClearStage(), HoldHands());
        yield return FlyTo(mill.X + 4, mill.Y + 4, zoom: 4.5f);
        yield return Tell("tutorial_watermill_1");
        Hush();
        yield return GiveBack(stage);
    }
}

/// <summary>The player drags a little tree to another place.</summary>
public sealed class DragObject : Base
{
    public override int TutorialAnalyticsId => 15;

    protected internal override IEnumerable<Wait> Run()
    {
        yield return WaitForCalm();
        if (Needed("d_tree_thin") is not { } tree) yield break;
        var objects = Town.Map.Objects;
        using var stage = QuietTown();
        // Hands are held only while the text is told; the drag below needs the town's clicks
        // again.
        using (HoldHands())
        {
            yield return WaitForHud();
            yield return Wait.Seconds(0.5f);
            yield return Tell(Step("110.10"));
            // Not waited for, so the arrow and the next text come during the flight.
            FlyTo(tree.X + 0.5f, tree.Y - 0.5f, zoom: 3.8f, seconds: 0.7f);
            if (objects.SelectedObject == null) PointAt(TargetOf(tree), ArrowSide.Top);
            yield return Tell(Step("110.20"));
        }
        // Each wait from here on also ends when the tree is gone, or the script would hang with
        // the HUD away.
        yield return Wait.Until(() => !tree.IsAlive || objects.MovingObject == tree);
        Overlay.Message.Hide();
        // Makes up for the arrow left out above when something was selected.
        if (!Overlay.Arrow.IsRunning) PointAt(TargetOf(tree), ArrowSide.Top);
        yield return Wait.Until(() => !tree.IsAlive || tree.Move.Moving);
        Overlay.Arrow.Hide();
        yield return Wait.Until(() => !tree.IsAlive || !tree.Move.Moving);
        yield return GiveBack(stage);
    }
}

/// <summary>The goddess leads to the first jigsaw and its spade, until the chest is taken.</summary>
public sealed class Digging : Base
{
    public override int TutorialAnalyticsId => 9;

    protected override CitizenName Speaker => CitizenName.Goddess;

    static bool IsOpen => DialogsManager.IsWindowActive(PuzzleWindowUGUI.WindowName);
    /// <summary>
    /// True without a current puzzle too, since null differs from the id.
    /// </summary>
    static bool IsOver => Story.CurrentPuzzle?.ID != "loc00";

    protected internal override IEnumerable<Wait> Run()
    {
        yield return WaitForTown();
        // Taken before the digging, so a reward that comes during the prompts satisfies the last
        // wait.
        var isTaken = Listen(Tutorial.Signal.RewardTaken);
        yield return Wait.Until(() => IsOver || Story.CurrentState >= PuzzleState.NeedDigging);
        // Closing the window without digging leaves the state unchanged, so the next pass points
        // at the HUD key again.
        while (!IsOver && Story.CurrentState == PuzzleState.NeedDigging)
        {
            yield return Prompt(() => Ask(Hud.PuzzleKey, "tutorial_digging_1"), whenever: () => IsHudReady, until: () => IsOpen || HasDug());
            yield return Prompt(() => Ask(DialogsManager.Get<PuzzleWindowUGUI>().DigButton, "tutorial_digging_2"),
                whenever: () => IsOpen, until: () => !IsOpen, hesitation: 0.45f);
        }
        yield return Wait.Until(() => isTaken() || IsOver);

        static bool HasDug() => Story.CurrentState > PuzzleState.NeedDigging;
    }

    void Ask(UISimpleButton button, string term)
    {
        PointAt(button, ArrowSide.Right, deltaX: 20);
        Say(term);
    }
}
