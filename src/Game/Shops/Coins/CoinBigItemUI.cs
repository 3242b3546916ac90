/*
 * Supplies only the height and contents of a taller card: the base class's Initialize draws the
 * background to Height, calls PutContents, then sets the buy button from the bottom edge.
 */
using SparkVale.Engine;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Social;

namespace SparkVale.Game.Shops;

/// <summary>A card twice as high, with a head line that is golden for a gold offer, and all that the offer holds.</summary>
public sealed class CoinBigItemUI(Coins offer, Action<CoinItemUI> buy) : CoinItemUI(offer, buy)
{
    /// <summary>
    /// Two small cards and the gap between them in CoinsUI: 2 * 238 + 12.
    /// </summary>
    public const float BigHeight = 488;

    const float HeadHeight = 70, Rim = 8, PictureLine = 184, RewardsLine = 332, WidestStep = 76, StepAtFullSize = 98;

    protected override float Height => BigHeight;

    string Title => !Model.isFacebookLike ? Model.descriptionTerm
        : SocialPlatformSelector.Instance.socialType == SocialType.Odnoklassniki ? "crystal_pack_ok" : "crystal_pack_fb";

    protected override void PutContents()
    {
        Node.Fill(Model.IsGold ? "ui/day-today" : "ui/day-coming", Rim, Rim, Width - 2 * Rim, HeadHeight);
        Node.Ink(Title, Middle, Rim + HeadHeight / 2, size: 21, Room - Rim, color: Model.IsGold ? Kit.Heading : Kit.Dark, lines: 2);
        Icon = Node.Goods(Model.spriteName, Middle, PictureLine, size: 2.4f);
        var lines = Model.storeRewards;
        // Room is 230, so up to three rewards stand 76 apart, while four close up to 57.5 and
        // shrink to about 0.59 of full size.
        float step = Math.Min(WidestStep, Room / Math.Max(1, lines.Count));
        for (int i = 0; i < lines.Count; i++)
            Node.Reward(lines[i], Middle + (i - (lines.Count - 1) / 2f) * step, RewardsLine, step / StepAtFullSize, isCounted: true);
    }
}
