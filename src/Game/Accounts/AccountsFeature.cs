using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Accounts;

/// <summary>The windows about who the player is: their name, their account, and which of two profiles is theirs.</summary>
public sealed class AccountsFeature : IFeature, IAccountWindows
{
    readonly Hold patience = new("patience");

    Synchronizer synchronizer = null!;

    /// <summary>Waits until the player can choose between two profiles.</summary>
    Routine? choice;

    public void Install(Main game)
    {
        synchronizer = game.Synchronizer;
        Context.Current.Add<IAccountWindows>(this);
        DialogsManager.Register<AccountWindow>("AccountWindow");
        DialogsManager.Register<EnterNameWindowUUI>("EnterNameWindowUUI");
        DialogsManager.Register<ReplaceProfileWindow>("ReplaceProfileWindow");
        DialogsManager.Register<ReplaceProfileConfirmWindow>("ReplaceProfileConfirmWindow");
    }

    public void ChooseAccount(IReadOnlyList<TestAccounts.Account> accounts, Action<TestAccounts.Account?> done)
    {
        // The server may have taken so long that the player is somewhere else by now.
        if (IsAtHome) DialogsManager.Get<AccountWindow>().Ask(accounts, done);
        else done(null);
    }

    public void ChooseProfile(int socialLevel, Action keepCurrent, Action loadSocial)
    {
        // Each log-in and each return to the town looks for another profile: two that are still being answered may find the same one.
        if (IsAsking<ReplaceProfileWindow>() || IsAsking<ReplaceProfileConfirmWindow>() || patience.IsHeld) return;
        choice?.Stop();
        choice = synchronizer.Scene.Routines.Start(synchronizer, AskInTime());

        IEnumerable<Wait> AskInTime()
        {
            // The tutorial that asks for the name holds the touches until this is decided.
            yield return Wait.Until(() => IsAtHome && (!TouchLocker.Locked || TownHolds.ProfileChoice.IsHeld));
            Ask();
        }

        void Ask() => ReplaceProfileWindow.ShowWindow(State.Player.Level, socialLevel, Keep, Load);
        void Load() => ReplaceProfileConfirmWindow.ShowWindow(loadSocial, onCloseClick: Ask);

        void Keep()
        {
            if (socialLevel > State.Player.Level) ReplaceProfileConfirmWindow.ShowWindow(keepCurrent, onCloseClick: Ask, socialLevel);
            else keepCurrent();
        }
    }

    public IDisposable AskForPatience()
    {
        const string Reason = "choice of profile";
        var note = synchronizer.Scene.Get(Layer.Tools).Add(new Node("patience"));
        note.Edged("settings_fb_busy", Scene.Size.Width / 2, Scene.Size.Height / 2, size: 40, room: 600, Kit.Dark);
        note.Appear();
        return Holds.Of(TouchLocker.Lock(Reason, Dusk.Full), patience.Take(Reason, released: () => note.Vanish()));
    }

    /// <summary>It waits for an answer, and is not on its way out with one.</summary>
    static bool IsAsking<T>() where T : GameWindow => DialogsManager.Get<T>().Fsm.IsOpen;

    bool IsAtHome => synchronizer.StaysInTown && !State.Current.IsAlien;
}
