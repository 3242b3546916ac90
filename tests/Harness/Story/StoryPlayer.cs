/*
 * Plays the game through aim by aim, and checks it along the way and at the end. Play takes each
 * aim in turn and runs the bot until it is reached; the player stands in the bot's step list
 * itself, so that the bot's turn to begin a level goes to the current aim. Step runs beneath all
 * this for each advance of the game: it counts time, tries and wins, and starts an audit when the
 * town comes to rest. What these steps gather, with the picture stories noted in Build, is what
 * CheckEnd judges once the aims run out.
 */
using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.Game.Player;
using SparkVale.Game.Shops.Store;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Harness;

/// <summary>
/// Plays the whole game from an empty folder: the tutorials, the story, and all that comes after it. Whenever the town comes to rest,
/// the profile and the town are compared with what the player must have by then.
/// </summary>
public class StoryPlayer : Pupil, IBotStep
{
    readonly HashSet<string> pictureStories = [];
    readonly LocalServer? server;
    readonly ReadPoster posters;
    /// <summary>
    /// Null until Play sets the first one: ToString allows for that, Act does not.
    /// </summary>
    Aim aim = null!;
    /// <summary>
    /// Counts the gifts chosen so far, to go round the ledger's kinds in turn.
    /// </summary>
    int gifts;
    /// <summary>
    /// isAudited stays true for as long as the town rests, so one rest gets one audit; hasWornSkin
    /// is never taken back once set.
    /// </summary>
    bool isAudited, hasWornSkin;

    /// <param name="server">Without one the game is played offline.</param>
    public StoryPlayer(ulong seed, LocalServer? server = null)
    {
        Ledger = new() { Gifts = server?.Records.Gifts ?? [] };
        Seed = seed;
        this.server = server;
        // Needs the ledger, so it comes after it.
        posters = new(Ledger);
        OwnPorts = ports => ports with { Purchases = new FreeStore { IsNeverEmpty = true }, Adverts = posters };
        server?.Serve(this);
        Bot = new(this) { IsQuick = false, IsHelpful = true };
        // The indexer throws if the bot has no StartNextLevel. The replacement keeps its place in
        // the order, while the three steps inserted next come before all others.
        Bot.Steps[Bot.Steps.FindIndex(step => step is StartNextLevel)] = this;
        Bot.Steps.InsertRange(0, [posters, new TakeStarterPack(Ledger), new TakeLetters()]);
    }

    public PlayerBot Bot { get; }
    public Ledger Ledger { get; }

    /// <summary>Levels that were begun, and won.</summary>
    public HashSet<string> Tries { get; } = [];

    /// <inheritdoc cref="Tries"/>
    public HashSet<string> Wins { get; } = [];

    /// <summary>Without the time for which the player was away.</summary>
    public TimeSpan Played { get; private set; }

    public int WaitsForLives { get; private set; }
    public int Posters => posters.Seen;
    public int Audits { get; private set; }

    protected override IFeature[] Features => [.. base.Features, Ledger];

    /// <summary>Yields the name of each aim when it has been reached, and throws at the first fault.</summary>
    public IEnumerable<string> Play()
    {
        // As an iterator, Play starts nothing until it is enumerated, and a caller who stops early
        // never gets to CheckEnd.
        Start();
        foreach (var next in new Aims(Bot, Ledger).All())
        {
            aim = next;
            // With three kinds, the aims get kinds 0, 1, 2, 0 and so on. The kind is picked
            // without a server too, so the list must not be empty.
            string gift = Ledger.GiftKinds[gifts++ % Ledger.GiftKinds.Count];
            server?.Order($"gift?type={Uri.EscapeDataString(gift)}&count=2"); // it comes with the next start
            // The aim is asked last, only when no level is open and the map is loaded.
            PlayUntil(() => Screen == null && Game.Town.Map.Loaded && aim.IsReached());
            yield return aim.Name;
        }
        // The last real aim may be reached while the town is still busy, so play goes on until the
        // town is at rest and audited.
        aim = new("the end", () => true, () => false);
        PlayUntil(() => isAudited);
        CheckEnd();
    }

    public override string ToString() =>
        $"seed {Seed} in {Language}{(server != null ? " with a server" : "")}, on the way to {aim?.Name}, after {Played.TotalMinutes:0.0} minutes";

    bool IBotStep.Act(PlayerBot bot) => aim.Pursue();

    public override void Quit()
    {
        Ledger.NoteQuit();
        base.Quit();
    }

    protected virtual void PlayUntil(Func<bool> condition) => Bot.PlayUntil(condition);

    protected override Scene Build(Ports ports)
    {
        var scene = base.Build(ports);
        // Each scene that is built subscribes; as the stories are kept in a set, hearing of one
        // twice does no harm.
        DialogsManager.onSomeWindowClosed += name =>
        {
            if (name == ComicsWindowUGUI.WindowName) pictureStories.Add(DialogsManager.Get<ComicsWindowUGUI>().Puzzle!.CutsceneID);
        };
        return scene;
    }

    protected override void Step(double seconds)
    {
        base.Step(seconds);
        // The length tells play from waiting: a step of 0.1 adds a tenth of a second to Played,
        // one of 1800 adds nothing there and counts as a single wait.
        if (seconds < 1) Played += TimeSpan.FromSeconds(seconds);
        else WaitsForLives++;
        Ledger.Watch();
        // A level counts as begun only after its first turn, or when it is won. Sessions are kept
        // by ID, so the many frames of one level add it once.
        if (Screen?.Game is { } level && (level.IsLevelWin || !level.IsZeroTurn))
        {
            Tries.Add(level.LevelSessionID);
            if (level.IsLevelWin) Wins.Add(level.LevelSessionID);
        }

        bool wasAudited = isAudited;
        // Must be worked out in each step, also when no audit follows: it has to fall back to
        // false when the rest ends, or the next rest would go unchecked.
        isAudited = Ledger.HasLetters && IsTownAtRest && !IsStoryWaiting && Game.Town.Prizes.All.Count == 0 && Game.Town.Owner.IsTownBroken;
        if (!isAudited || wasAudited) return;
        Audits++;
        // Looked at only during audits, so a skin counts if it is still worn at one of them.
        hasWornSkin |= Enum.GetValues<ItemLevel.ElementKey>().Any(chip => State.Player.ElementLevels.GetLevelByKey(chip) > 0);
        Ledger.Audit();
        TownAudit.Check(Game.Town.Map);
    }

    void CheckEnd()
    {
        var puzzles = GameQuestsSingleton.Instance.QuestsManager.Config.Puzzles;
        var things = Game.Town.Map.Objects.MapObjects;
        // Checks that pass give null or no entry, and OfType drops the nulls. All faults are thus
        // reported together, except that one thing under the haze stands for the rest.
        string?[] missing =
        [
            .. puzzles.Select(puzzle => puzzle.CutsceneID).Where(id => id != "").Except(pictureStories).Select(id => $"{id} was not seen"),
            .. Onboarding.Where(type => !HasLearnt(type)).Select(type => $"the tutorial {type} is not over"),
            .. things.Where(thing => thing.IsInClosedLocation).Take(1).Select(thing => $"{thing} is under the haze"),
            .. things.Where(thing => thing is { IsBrokenNow: true, Kind.Upgradeable: true }).Select(thing => $"{thing} sleeps"),
            .. OpenHolds.Select(hold => $"{hold} is held"),
            Tutorial.IsTutorialActive() ? "a tutorial still runs" : null,
            Ledger.Requests == 0 ? "no request was answered" : null,
            Posters == 0 ? "no poster was seen" : null,
            server != null && server.Records.ProfileOf(State.GameID).Level != State.Player.Level ? "the server's copy is behind" : null,
            Ledger.Harvests == 0 ? "nothing was harvested" : null,
            hasWornSkin ? null : "no chip ever had a new skin",
        ];
        if (string.Join("; ", missing.OfType<string>()) is not "" and var faults) throw new InvalidOperationException($"At the end: {faults}");
    }
}
