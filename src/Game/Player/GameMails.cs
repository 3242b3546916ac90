using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>Gifts that wait for the player in the letter box, the oldest first.</summary>
public sealed class GameMails
{
    const string Key = "user_game_message";

    public enum MailType
    {
        AddedGameCurrency, AddedPremiumCurrency, AddedEndlessLives, AddedFirstStartBonus, AddedSecondStartBonus, AddedThirdStartBonus, AddedHammer, AddedLife,
    }

    public record struct Mail(MailType Type, string MessageLocalizationId, int BonusCount);

    readonly GameState owner;

    public List<Mail> Mails { get; }
    public bool IsHaveMails => Mails.Count > 0;

    public GameMails(GameState owner)
    {
        this.owner = owner;
        Mails = [.. JsonHelper.FromJson<Mail>(owner.Get(Key, "")) ?? []];
        Mails.RemoveAll(mail => !Enum.IsDefined(mail.Type));
    }

    public void AddMail(MailType mailType, string messageLocalizationId, int bonusCount)
    {
        Mails.Add(new(mailType, messageLocalizationId, bonusCount));
        Save();
    }

    /// <summary>After the list has been changed.</summary>
    public void Save() => owner.Set(Key, JsonHelper.ToJson(Mails.ToArray()));

    /// <summary>Gives the player all that the mails hold, and empties the box.</summary>
    public void TakeAll()
    {
        RewardBase.RewardsApply(Mails.Select(mail => new RewardBase.Rewards(Gift(mail.Type), mail.BonusCount)));
        Mails.Clear();
        Save();
    }

    static RewardBase.StoreReward Gift(MailType type) => type switch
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
