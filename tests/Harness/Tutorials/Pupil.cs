using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Harness;

/// <summary>A game with its tutorials. In each frame it checks what they must never do, and it can be played step by step.</summary>
public class Pupil : PlayedGame
{
    /// <summary>In the order in which a new player meets them.</summary>
    public static readonly Tutorial.Type[] Onboarding =
    [
        Tutorial.Type.MapIntro, Tutorial.Type.MapFlashback, Tutorial.Type.FirstQuestNew, Tutorial.Type.Puzzle, Tutorial.Type.SecondQuestNew,
        Tutorial.Type.ThirdQuestNew, Tutorial.Type.DailyBonus, Tutorial.Type.PuzzleCompleted, Tutorial.Type.RestoreAllDecoration,
        Tutorial.Type.NewLocationStart, Tutorial.Type.ToDoList, Tutorial.Type.Decoration,
    ];

    public Pupil()
    {
        HasTutorials = true;
        this.UseDesktopShops();
    }

    public bool IsOnboarded => HasLearnt(Onboarding[^1]) && IsTownAtRest;

    /// <summary>Tells one step of a tutorial from the next: what runs, is said and is shown. Empty between tutorials.</summary>
    public string Moment
    {
        get
        {
            Enter();
            if (!Tutorial.IsTutorialActive()) return "";
            var overlay = TutorialOverlay.Instance;
            string?[] parts =
            [
                $"{Tutorial.Instance.InTown}",
                Screen != null ? "board" : $"{GameQuestsSingleton.Instance.QuestsManager.CurrentQuest?.State} {Game.Town.Owner.OpenLocation}",
                Screen != null ? null : DialogsManager.GetActiveWindow()?.Node.Name,
                Scene.Get(Layer.Clouds).Children.LastOrDefault(cover => cover.IsActive)?.Name,
                Game.Town.Map.Objects.FindExistingObject("b_townHall_broken") != null ? "asleep" : null,
                CutSceneManager.Instance.View?.Boxes is [.., var line] ? line.Text : null,
                overlay.Message.IsDisplaying ? overlay.Message.Label!.Text : null,
                overlay.Arrow.IsRunning ? "arrow" : null,
            ];
            return string.Join(" | ", parts.OfType<string>());
        }
    }

    public bool HasLearnt(Tutorial.Type type)
    {
        Enter();
        return Tutorial.IsTutorialOver(type);
    }

    /// <summary>Follows arrows and bubbles, and stops at each moment that it has not seen before.</summary>
    /// <param name="until">The end of the onboarding if left out.</param>
    public IEnumerable<string> Moments(Func<bool>? until = null)
    {
        until ??= () => IsOnboarded;
        HashSet<string> seen = [""];
        var bot = new PlayerBot(this);
        while (true)
        {
            bot.PlayUntil(() => until() || !seen.Contains(Moment));
            if (until()) yield break;
            seen.Add(Moment);
            yield return Moment;
        }
    }

    protected override void Step(double seconds)
    {
        base.Step(seconds);
        string own = $"tutorial {Tutorial.Instance.InTown}";
        if (Holds.All.FirstOrDefault(hold => hold.Contains(": tutorial ") && !hold.EndsWith(own, StringComparison.Ordinal)) is { } left)
            throw new InvalidOperationException($"A script has ended and left {left}. {Situation}");

        var (arrow, bubble) = (TutorialOverlay.Instance.Arrow, TutorialOverlay.Instance.Message);
        if (arrow is not { IsRunning: true, Target.Box: { } target }) return;
        if (bubble.Covers(target) || bubble.Covers(arrow.Box))
            throw new InvalidOperationException($"The bubble covers what the arrow points at: {Moment}");
        bool isResting = arrow.Node.Alpha == 1 && !Game.Town.Camera.IsZooming;
        if (isResting && Scene.View.Contains(target) && !Scene.View.Contains(arrow.Box.MidX, arrow.Box.MidY))
            throw new InvalidOperationException($"The arrow is half outside the window, give it another side: {Moment}");
    }
}
