using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.Tutorials;

namespace SparkVale.Game.Offers;

/// <summary>Decides when the starter pack opens by itself: in a quiet town, a few times a day, and never once it is bought.</summary>
public sealed class StarterPackController() : DailyViews("currentStartPack")
{
    bool isStopped;

    public static StarterPackController Instance => Context.Current.Get<StarterPackController>();

    /// <summary>The pack is for sale, and has not been shown too often today.</summary>
    public override bool IsReady() => Today <= GameCoinsConfig.StarterPerDay && !StarterPackWindow.IsBoughtItemPack();

    public override void Load()
    {
        base.Load();
        Log.Info($"currentStartPack = {current}");
    }

    /// <summary>It does not open by itself any more until the next start.</summary>
    public void Stop() => isStopped = true;

    public IEnumerable<Wait> StartSynchronizer()
    {
        yield return Wait.Until(() => !Tutorial.IsTutorialActive());
        yield return Wait.Until(() => !SpecialCitizensController.Instance.WaitingDialog);
        yield return Wait.Until(() => !DialogsManager.IsAnyWindowActive() && UguiHud.Instance.IsShown && TouchLocker.IsOpen);
        Load();
        if (IsReady() && Tutorial.IsTutorialPlayed(Tutorial.Type.ToDoList) && !isStopped && !Tutorial.IsTutorialActive())
            DialogsManager.Show<StarterPackWindow>();
    }
}
