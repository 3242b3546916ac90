using SparkVale.Engine;

namespace SparkVale.Game.Shops;

/// <summary>A button that offers a poster, with what that pays on a tag.</summary>
public static class PosterOffer
{
    const float Width = 236, TagX = Width / 2 + 40, TagY = 20, ToolTipDelay = 0.4f;

    /// <summary>The room above the button, where a window has its text and its other buttons: what this one says goes below.</summary>
    const float KeptFree = 240;

    /// <summary>There is a poster to see, and this reward for it.</summary>
    public static bool IsReady(string rewardId)
    {
        var ads = AdsController.Instance;
        ads.SetID(rewardId);
        return ads.Reward is { countS: > 0 } reward && reward.ID == rewardId && ads.IsReady();
    }

    /// <summary>Call it only while <see cref="IsReady"/>. The button is disabled during a poster, and when the day's posters are used up.</summary>
    /// <param name="isPlaying">Hears when a poster begins and when it is over, however it ended, unless the button has gone by then.</param>
    /// <param name="paid">Hears then of a reward that has been credited.</param>
    public static Node Put(
        Node on, float x, float y, string rewardId, Action<bool>? isPlaying = null, Action<GameAdsConfig.Item>? paid = null)
    {
        var ads = AdsController.Instance;
        var key = on.Key(x, y, Width, "ui_poster_see", tone: Tone.Amber, isSmall: true);
        var tag = key.Node.Add(new Node("reward", TagX, TagY));
        tag.Fill("ui/price", -52, -22, 104, 44);
        tag.Put($"Prizes/{ads.GetRewardSetting(out string count)}", -16, 0, size: 0.44f);
        tag.Ink($"+{count}", 23, 0, size: 22, room: 46).Weight = Weight.Black;
        key.Node.Add(new Uncovered(SKRect.Create(-Width / 2, key.AttachedButton.Area.Top - KeptFree, Width, KeptFree)));
        key.ToolTipDelay = ToolTipDelay;
        key.NotFsmAction = () =>
        {
            key.AttachedButton.interactable = false;
            if (!IsReady(rewardId)) return;
            isPlaying?.Invoke(true);
            ads.ShowRewardedAd(Pay, failed: OfferNext, skipped: OfferNext);
        };
        return key.Node;

        void OfferNext()
        {
            if (!key.IsAlive) return;
            key.AttachedButton.interactable = IsReady(rewardId);
            if (!key.AttachedButton.interactable)
            {
                key.ToolTipText = "ui_poster_last";
                key.TellWhy();
            }
            isPlaying?.Invoke(false);
        }

        void Pay()
        {
            var payout = ads.BonusApply();
            if (!key.Node.IsActiveInScene) payout.Dispose();
            else
            {
                payout.Fly(tag.WorldPosition);
                paid?.Invoke(ads.Reward!);
            }
            OfferNext();
        }
    }
}
