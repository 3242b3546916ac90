using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.Tutorials;

namespace SparkVale.Game.Offers;

/// <summary>Decides when the starter pack opens by itself: in a quiet town, a few times a day, and never once it is bought.</summary>
/// <param name="isTownQuiet">Nothing goes on, nothing is selected, and the player's hand rests.</param>
public sealed class StarterPackController(Func<bool> isTownQuiet) : DailyViews("currentStartPack")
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
        yield return Wait.Until(() => !SpecialCitizensController.Instance.WaitingDialog && isTownQuiet());
        Load();
        if (IsReady() && Tutorial.IsTutorialPlayed(Tutorial.Type.ToDoList) && !isStopped)
            DialogsManager.Show<StarterPackWindow>();
    }
}
