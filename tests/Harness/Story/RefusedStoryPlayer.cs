using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Harness;

/// <summary>
/// The same player on a disk that refuses now and then: everything, the profile, or all but the profile. Either that passes; or they quit
/// meanwhile, and click on "Try again" until it works; or the game is cut off, and goes on from the last profile that was written.
/// </summary>
public sealed class RefusedStoryPlayer : StoryPlayer
{
    enum Ending { Passes, Quit, Cut }

    /// <summary>Seconds of play between two refusals, and for which one lasts, at most.</summary>
    const float Apart = 90, Longest = 20;

    const string Profile = "prefs-gamestate.txt";

    static readonly Predicate<string>[] moods = [static _ => true, static name => name == Profile, static name => name != Profile];

    readonly RandomSource random;
    RefusingDisk disk = null!;
    double changeAt = Apart;

    /// <summary>Takes the ledger back to what is on the disk.</summary>
    Action? turnBack;

    Ending ending;
    bool isRefusing;

    public RefusedStoryPlayer(ulong seed) : base(seed)
    {
        random = new(~seed);
        var earlier = OwnPorts;
        OwnPorts = ports => earlier(ports) with { Files = disk = new(ports.Files) };
    }

    /// <summary>How often each way out of a refusal was taken.</summary>
    public SortedDictionary<string, int> Endings { get; } = [];

    bool IsOver => isRefusing && Played.TotalSeconds >= changeAt;

    protected override void PlayUntil(Func<bool> condition)
    {
        while (true)
        {
            base.PlayUntil(() => IsOver || condition());
            if (!IsOver) return;
            string name = $"{ending}";
            Endings[name] = Endings.GetValueOrDefault(name) + 1;
            if (ending == Ending.Cut) turnBack!();
            else if (ending == Ending.Quit) Quit();
            Recover();
            if (ending != Ending.Passes) Launch();
        }
    }

    /// <summary>Also the player who only goes to sleep clicks on "Try again".</summary>
    public override void Quit()
    {
        base.Quit();
        Recover();
        if (!Prefs.Settle()) throw new InvalidOperationException("What was refused could not be written later");
    }

    protected override void Step(double seconds)
    {
        base.Step(seconds);
        if (!isRefusing && Played.TotalSeconds >= changeAt && !Prefs.IsSavingFailed) Refuse();
    }

    void Refuse()
    {
        int mood = random.Next(moods.Length);
        ending = (Ending)random.Next(3);
        // What waits behind the profile is lost with it. If only other stores are refused, they would be older than the profile.
        if (moods[mood](Profile)) turnBack = Ledger.Bookmark();
        else if (ending == Ending.Cut) ending = Ending.Quit;
        (isRefusing, disk.IsRefused) = (true, moods[mood]);
        changeAt = Played.TotalSeconds + random.NextFloat() * Longest;
        State.Player.MarkAsDirty();
        Prefs.SaveChanged();
    }

    void Recover()
    {
        (isRefusing, disk.IsRefused) = (false, static _ => false);
        changeAt = Played.TotalSeconds + random.NextFloat() * Apart;
    }
}
