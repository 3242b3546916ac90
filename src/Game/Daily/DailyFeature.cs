using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Panels;
using SparkVale.Tutorials;

namespace SparkVale.Game.Daily;

/// <summary>Offers the day's present when the player comes, and at Augusta's pond.</summary>
public sealed class DailyFeature : IFeature
{
    const string Pond = "d_heartPond";

    DailyController daily = null!;
    Town town = null!;
    Clock clock = null!;

    /// <summary>The day on which a present was last offered: whoever closes the window is not asked again before the next one.</summary>
    DateTime offered;

    public void Install(Main game)
    {
        town = game.Town;
        daily = Context.Current.Add(new DailyController(clock = game.Scene.Clock));
        game.Scene.Root.Add(new Watch(daily.NoteVisit));
        DialogsManager.Register<DailyBonusWindow>(DailyBonusWindow.WindowName);
        Context.Current.Get<State>().WasReset += daily.Clear;
        LocalPushNotificationController.Instance.Gifts = () =>
            daily is { HasCalendar: true, Days.Length: > 0 } ? [daily.SecondsToNext] : [];
        PanelKey.Add(thing => thing.Identifier != Pond || daily.Days.Length == 0 || !Tutorial.IsTutorialPlayed(Tutorial.Type.DailyBonus) ? null
            : new("daily", on => on.ThingKey(0, 0, cap => cap.Chest(0, 17, size: 0.17f, ChestColor.Blue), Ask).ToolTipText = "ui_daily_title"),
            duringWork: true);
    }

    public void ProfileReady(GameState shown)
    {
        if (shown.IsAlien) return;
        offered = default;
        daily.LoadConfig();
    }

    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        // The first present comes with its tutorial; in a game without tutorials it waits at the pond.
        if (!(daily.HasCalendar || Context.Current.Find<ITutorialScripts>() != null)) yield break;
        if (!daily.IsOffered() || offered == clock.LocalNow.Date) yield break; // the others' turns don't wait for nothing
        yield return Wait.Until(() => !Tutorial.IsTutorialActive() && !SpecialCitizensController.Instance.WaitingDialog
            && !Holds.All.Any() && !ITownHud.Instance.IsHudMoving && town.AreHandsFree);
        offered = clock.LocalNow.Date;
        daily.Init(isTutorial: false);
        yield return Wait.Until(() => !DialogsManager.IsWindowActive(DailyBonusWindow.WindowName));
    }

    void Ask()
    {
        daily.Init(isTutorial: false);
        if (!daily.CanToTakeReward()) return;
        UguiHud.ShowAlertTranslate("DailyBonus/daily_allert", translate: true, [Misc.GetTime((float)daily.SecondsToNext)]);
    }
}
