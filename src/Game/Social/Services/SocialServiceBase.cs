using SparkVale.Foundation;

namespace SparkVale.Game.Social;

/// <summary>A service with whose account the player's profile can be linked. Every callback is answered once, with whether it has worked.</summary>
public abstract class SocialServiceBase
{
    public abstract bool IsLoggedIn { get; }
    public abstract bool IsInit { get; }

    /// <summary>It connects or disconnects: a server that doesn't answer may take its time.</summary>
    public virtual bool IsBusy => false;

    public abstract string UserId { get; }
    public abstract string UserName { get; }

    /// <summary>Its name in the profile and on the server.</summary>
    public abstract string SocialType { get; }

    public abstract void Init();

    /// <summary>Logs in, and goes on as <see cref="OpenSelectGameStateWindow"/>.</summary>
    public abstract void Connect(Action<bool>? done = null);

    public abstract void Disconnect(Action<bool>? done = null);

    /// <param name="done">Whether the account has moved on to another profile on another device.</param>
    public abstract void CheckLogout(Action<bool> done);

    /// <summary>Links the account to this profile, or lets the player choose when it has another one.</summary>
    /// <param name="done">Called before the choice opens.</param>
    public abstract void OpenSelectGameStateWindow(Action<bool>? done = null);
}

/// <summary>The game has no log-in.</summary>
public sealed class NoneSocialService : SocialServiceBase
{
    public static NoneSocialService Instance => Context.Current.Get(static () => new NoneSocialService());

    public override bool IsLoggedIn => false;
    public override bool IsInit => false;
    public override string UserId => "";
    public override string UserName => "";
    public override string SocialType => "none_social";

    public override void Init() { }
    public override void Connect(Action<bool>? done = null) => done?.Invoke(true);
    public override void Disconnect(Action<bool>? done = null) => done?.Invoke(true);
    public override void CheckLogout(Action<bool> done) => done(false);
    public override void OpenSelectGameStateWindow(Action<bool>? done = null) => done?.Invoke(true);
}
