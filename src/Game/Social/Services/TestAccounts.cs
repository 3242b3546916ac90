using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;

namespace SparkVale.Game.Social;

/// <summary>
/// What a desktop has in place of a social network: the accounts that the server offers for trying things out. They have no
/// password. The player chooses one, and the choice outlives a restart.
/// </summary>
public sealed class TestAccounts
{
    public sealed record Account(string Id, string Name);

    const string IdKey = "test-account", NameKey = "test-account-name";
    const int MostAccounts = 20, MostFriends = 100;

    public static TestAccounts Instance => Context.Current.Get(static () => new TestAccounts());

    /// <summary>Null while nobody is logged in.</summary>
    public Account? User { get; private set; } = Prefs.Platform.Get(IdKey, "") is { Length: > 0 } id
        ? new(id, Prefs.Platform.Get(NameKey, "")) : null;

    /// <summary>It always follows a click, so the player is told when the server fails.</summary>
    public void LogIn(Action<bool> done)
    {
        if (User != null) done(true);
        else ServerIO.Instance.Ask(new("test/accounts", []), ReadAccounts, accounts => Windows.ChooseAccount(accounts, Introduce), Fail);

        void Introduce(Account? chosen)
        {
            if (chosen == null) done(false);
            else ServerIO.Instance.Ask(new("test/me", new() { ["account"] = chosen.Id }), reply => reply.NameOrNull("name") ?? "", name =>
            {
                User = chosen with { Name = name };
                Prefs.Platform.Set(IdKey, User.Id);
                Prefs.Platform.Set(NameKey, User.Name);
                done(true);
            }, Fail);
        }

        void Fail(ServerException error)
        {
            ShowFault(error);
            done(false);
        }
    }

    public void LogOut()
    {
        User = null;
        Prefs.Platform.DeleteKey(IdKey);
        Prefs.Platform.DeleteKey(NameKey);
    }

    /// <param name="serviceId">Under which the friends are to be known.</param>
    /// <param name="done">Gets null when nobody is logged in or the server fails.</param>
    public void GetFriends(string serviceId, Action<Friend[]?> done)
    {
        if (User == null) done(null);
        else ServerIO.Instance.Ask<Friend[]>(new("test/me/friends", new() { ["account"] = User.Id }), reply =>
        [
            .. People(reply).Take(MostFriends).Select(person => new Friend(serviceId, person.GetText("id"))
            {
                name = person.NameOrNull("name"),
                imageUrl = ((person["picture"] as Table)?["data"] as Table)?.TextOrNull("url"),
            }),
        ], done, _ => done(null));
    }

    /// <summary>Puts a link on the account's page.</summary>
    /// <param name="page">"feed" or "likes".</param>
    public void Post(string page, string? link, string? title = null) => ServerIO.Instance.Ask(
        new($"test/me/{page}", new() { ["account"] = User?.Id, ["title"] = title }) { Form = "object=" + ServerUtils.EscapeURL(link ?? "") },
        reply => reply.NameOrNull("id"), post => Log.Info($"Posted to {page}: {post}"));

    internal static IAccountWindows Windows => Context.Current.Get<IAccountWindows>();

    internal static void ShowFault(ServerException error) => Context.Current.Get<ISynchronizer>().ShowFault(error.Fault);

    static Account[] ReadAccounts(Table reply) => People(reply).Any()
        ? [.. People(reply).Take(MostAccounts).Select(person => new Account(person.GetText("id"), person.NameOrNull("name") ?? ""))]
        : throw new ServerErrorException("the server has no accounts");

    static IEnumerable<Table> People(Table reply) => reply.GetAll<Table>("data").Where(person => person["id"] is string { Length: > 0 and <= 64 });
}

/// <summary>The windows in which the player decides about accounts.</summary>
public interface IAccountWindows
{
    /// <param name="done">Gets null when the player closes the window.</param>
    void ChooseAccount(IReadOnlyList<TestAccounts.Account> accounts, Action<TestAccounts.Account?> done);

    /// <summary>
    /// Asks in the player's own town which of two profiles to go on with. Loading the other one has to be confirmed, and so has giving up
    /// one that has come further.
    /// </summary>
    void ChooseProfile(int socialLevel, Action keepCurrent, Action loadSocial);

    /// <summary>Until the token is given back nobody plays on in a town that they may have given up, and they see why.</summary>
    IDisposable AskForPatience();
}
