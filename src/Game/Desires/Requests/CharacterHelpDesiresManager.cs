using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.Tutorials;
using static SparkVale.Desires.CharacterHelpDesire;

namespace SparkVale.Desires;

/// <summary>
/// The citizens' requests for help. They come while lives are missing, with pauses that grow, and the right answer pays a life. They are
/// read from the profile with the player's own town and forgotten with it; in between, each change is written at once.
/// </summary>
/// <param name="citizens">Who is in town.</param>
public sealed class CharacterHelpDesiresManager(GameQuestsManager story, Func<List<CitizenName>> citizens, RandomSource random)
{
    public const int MaxActiveDesires = 3;

    readonly List<CharacterHelpDesire> active = [];
    CharacterHelpDesiresConfig config = new([]);
    CharacterHelpDesire? lastFinished;

    /// <summary>In this run of the game, with those that a load brought back.</summary>
    int activatedInSession;

    public static CharacterHelpDesiresManager Instance => Context.Current.Get<CharacterHelpDesiresManager>();

    /// <summary>Also told at each load, for those that were active before.</summary>
    public event Action<CharacterHelpDesire>? OnHelpDesireActivated;

    public event Action<CharacterHelpDesire>? OnHelpDesireCanceled;
    public event Action<CharacterHelpDesire>? OnHelpDesireCompleted;

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyList<CharacterHelpDesire> ActiveDesires => active;

    /// <summary>The next pause is drawn from these seconds.</summary>
    public (float Min, float Max) CurrentDesireGenerationTimeRange { get; private set; }

    /// <summary>In game time.</summary>
    public double NextDesireGenerationTime { get; private set; }

    /// <summary>Unlimited lives count as full.</summary>
    public static bool IsEnergyFull => State.Player.EnergyState.IsEnergyFull;

    /// <summary>The requests stay active, and their popups are hidden.</summary>
    public static bool AreHelpDesiresMuted => IsEnergyFull || TownHolds.HelpDesires.IsHeld;

    public bool CanGenerateDesireByQuestLevel => story.IsLevelsComplete() || story.GetFirstUncompletedLevel() > config.DesireGenerationInitLevel;
    public static bool CanGenerateDesireByTutorial =>
        Tutorial.IsTutorialOver(Tutorial.Type.MapIntro) && Tutorial.IsTutorialOver(Tutorial.Type.MapFlashback);
    public bool CanGenerateDesireByTimer => Now > NextDesireGenerationTime;
    public bool CanGenerateBySessionDesiresMax => config.SessionDesiresMax < 0 || activatedInSession < config.SessionDesiresMax;

    static double Now => State.Player.Time.RealTime;

    public void GeneralLoad(CharacterHelpDesiresConfig configured) => config = configured;

    /// <summary>The player's own town stands: reads the profile, and takes up what was going on.</summary>
    public void SpecialLoad()
    {
        LoadActiveDesires(State.Player.HelpDesires);
        LoadSerieTimer(State.Player.HelpDesires);
    }

    /// <summary>Forgets the active requests until the next <see cref="SpecialLoad"/>.</summary>
    public void Reset() => active.Clear();

    public CharacterHelpDesire? GetDesire(CitizenName character) => active.Find(request => request.Character == character);
    public bool DoesCharacterHaveDesire(CitizenName character) => GetDesire(character) != null;

    public void UpdateDesires()
    {
        if (!IsEnergyFull && CanGenerateDesireByTimer && active.Count < MaxActiveDesires && CanGenerateBySessionDesiresMax
            && CanGenerateDesireByTutorial && CanGenerateDesireByQuestLevel) GenerateDesire();
    }

    /// <summary>Takes the answer's price. The right answer and the refusal end the request; its life is to be credited in the same frame.</summary>
    /// <returns>False when the request is over or dust is missing: then nothing has happened.</returns>
    public bool Answer(CharacterHelpDesire desire, CharacterHelpDesireSolutionDescription solution)
    {
        if (!active.Contains(desire) || !State.Player.TrySpend(Stock.Dust, solution.DustPrice)) return false;
        if (solution.Solution == SolutionType.Wrong) return true;
        lastFinished = desire;
        End(desire, solution.Solution == SolutionType.Rewardable ? CharacterHelpDesireState.Rewarded : CharacterHelpDesireState.Canceled);
        return true;
    }

    /// <summary>A quest has taken the place of their request.</summary>
    public void OnCharacterHelpDesireCollapse(CitizenName character)
    {
        if (GetDesire(character) is { } desire) End(desire, CharacterHelpDesireState.Canceled);
    }

    /// <summary>A request holds nothing that is earned, so a damaged one is forgotten.</summary>
    void LoadActiveDesires(Table saved)
    {
        active.Clear();
        if (!saved.Has("version") || string.CompareOrdinal(saved.GetText("version"), CharacterHelpDesiresConfig.Version) > 0) return;
        foreach (var desire in saved.GetAll<Table>("desires").Select(DesireRecords.TryRead<CharacterHelpDesire>))
            if (desire is { State: CharacterHelpDesireState.Active, RightSolution: not null, CancelSolution: not null }
                && active.Count < MaxActiveDesires && !DoesCharacterHaveDesire(desire.Character)) ActivateDesire(desire);
    }

    void LoadSerieTimer(Table saved)
    {
        var first = config.DefaultDesireGenerationTimeRange;
        (float Min, float Max) range = ((float)Read("curGenTimeRangeMin", first.Min), (float)Read("curGenTimeRangeMax", first.Max));
        // A clock that was put back makes no pause longer than it was meant to be.
        NextDesireGenerationTime = Math.Min(Read("nextGenTime", 0), Now + range.Max);
        CurrentDesireGenerationTimeRange = State.Player.TimeOutsideTheGame > config.DesireGenerationSerieDropTime ? first : range;
        bool isAmended = CurrentDesireGenerationTimeRange != range || NextDesireGenerationTime < Read("nextGenTime", 0);
        if (isAmended && config.AllList.Count > 0) SaveActiveDesires();

        double Read(string key, double otherwise) => saved.GetNumber(key, otherwise) is var read and >= 0 and <= float.MaxValue ? read : otherwise;
    }

    void GenerateDesire()
    {
        if (config.AllList.Count == 0) return;
        if (story is { CurrentQuest: null, CurrentPuzzle: not null }) story.Update(); // whoever gives the next quest asks for nothing else
        var free = citizens().FindAll(name => !DoesCharacterHaveDesire(name) && name != story.CurrentQuest?.InitCharacter);
        var candidates = config.AllList.Where(request => free.Contains(request.Character)).ToList();
        var (min, max) = CurrentDesireGenerationTimeRange;
        if (candidates.Count > 0 && candidates[random.Next(candidates.Count)].Copy() is var desire
            && desire.Generate(lastFinished?.Character == desire.Character ? lastFinished.RightSolution : null, random))
        {
            ActivateDesire(desire);
            CurrentDesireGenerationTimeRange = (min + config.DesireGenerationTimeShiftDelta, max + config.DesireGenerationTimeShiftDelta);
        }
        NextDesireGenerationTime = Now + float.Lerp(min, max, random.NextFloat());
        SaveActiveDesires();
    }

    void ActivateDesire(CharacterHelpDesire desire)
    {
        desire.State = CharacterHelpDesireState.Active;
        active.Add(desire);
        activatedInSession++;
        Log.Guard(OnHelpDesireActivated, desire);
    }

    void End(CharacterHelpDesire desire, CharacterHelpDesireState end)
    {
        desire.State = end;
        active.Remove(desire);
        Log.Guard(end == CharacterHelpDesireState.Rewarded ? OnHelpDesireCompleted : OnHelpDesireCanceled, desire);
        SaveActiveDesires();
    }

    void SaveActiveDesires() => State.Player.HelpDesires = State.Player.HelpDesires.With(new()
    {
        ["version"] = CharacterHelpDesiresConfig.Version,
        ["desires"] = active.ConvertAll(object? (desire) => desire.ToHashtable()),
        ["curGenTimeRangeMin"] = CurrentDesireGenerationTimeRange.Min,
        ["curGenTimeRangeMax"] = CurrentDesireGenerationTimeRange.Max,
        ["nextGenTime"] = NextDesireGenerationTime,
    });
}
