/*
 * Holds the waiting gifts as a list in memory and writes it as JSON under one key of the
 * GameState. The constructor reads that text once; afterwards the list leads, and Save writes it
 * whole after a change. New mails go to the end, and Take removes chosen ones and turns each into
 * a reward.
 */
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>Gifts that wait for the player in the letter box, the oldest first.</summary>
public sealed class GameMails
{
    const string Key = "user_game_message";

    public enum MailType
    {
        /// <summary>
        /// A new kind needs its own arm in RewardOf, or taking such a mail throws.
        /// </summary>
        AddedGameCurrency, AddedPremiumCurrency, AddedEndlessLives,
        AddedFirstStartBonus, AddedSecondStartBonus, AddedThirdStartBonus, AddedHammer, AddedLife,
    }

    public record struct Mail(MailType Type, string MessageLocalizationId, int BonusCount)
    {
        internal readonly RewardBase.Rewards Gift => new(RewardOf(Type), BonusCount);
    }

    readonly GameState owner;

    public List<Mail> Mails { get; }
    public bool IsHaveMails => Mails.Count > 0;

    public GameMails(GameState owner)
    {
        this.owner = owner;
        Mails = [.. JsonHelper.FromJson<Mail>(owner.Get(Key, "")) ?? []];
        // RewardOf throws for a kind it does not know, so such mails leave the list here. The
        // stored text keeps them until the next Save.
        Mails.RemoveAll(mail => !Enum.IsDefined(mail.Type));
    }

    public void AddMail(MailType mailType, string messageLocalizationId, int bonusCount)
    {
        Mails.Add(new(mailType, messageLocalizationId, bonusCount));
        Save();
    }

    /// <summary>After the list has been changed.</summary>
    public void Save() => owner.Set(Key, JsonHelper.ToJson(Mails.ToArray()));

    /// <summary>Takes mails out of the box. The caller credits what they hold, in the same frame.</summary>
    /// <param name="isWanted">Asked for each, the oldest first.</param>
    public RewardBase.Rewards[] Take(Predicate<Mail> isWanted)
    {
        List<RewardBase.Rewards> gifts = [];
        // RemoveAll asks once for each mail from the front, so the gifts keep the order of the
        // box: with 5 coins, 10 dust and 3 coins inside, a wish for coins returns 5 and 3 and
        // leaves the dust.
        Mails.RemoveAll(mail =>
        {
            bool isTaken = isWanted(mail);
            if (isTaken) gifts.Add(mail.Gift);
            return isTaken;
        });
        Save();
        return [.. gifts];
    }

    static RewardBase.StoreReward RewardOf(MailType type) => type switch
    {
        MailType.AddedGameCurrency => RewardBase.StoreReward.dust,
        MailType.AddedPremiumCurrency => RewardBase.StoreReward.coin,
        MailType.AddedEndlessLives => RewardBase.StoreReward.heart_infinite,
        MailType.AddedFirstStartBonus => RewardBase.StoreReward.Bonus_001,
        MailType.AddedSecondStartBonus => RewardBase.StoreReward.Bonus_002,
        MailType.AddedThirdStartBonus => RewardBase.StoreReward.Bonus_003,
        MailType.AddedHammer => RewardBase.StoreReward.Bonus_sladge,
        MailType.AddedLife => RewardBase.StoreReward.heart,
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };
}
