using SparkVale.Foundation;
using SparkVale.Game.Player;
using static SparkVale.Game.Player.GameMails;

namespace SparkVale.Game.Server;

/// <summary>
/// Takes the gifts that wait on the server, and makes a mail of each. The profile remembers which ones it has asked for, so that a lost
/// answer loses no gift.
/// </summary>
public sealed class ServerBonusResourcesController(ServerIO server)
{
    /// <param name="Id">When it was made: under this the server knows it.</param>
    /// <param name="IsTaken">The server has given it to this profile, which has not heard of that.</param>
    sealed record Gift(string Id, MailType Type, string Term, int Count, bool IsTaken);

    static readonly Dictionary<string, (MailType Type, string Term)> kinds = new()
    {
        ["game currency"] = (MailType.AddedGameCurrency, "message_added_game_currency"),
        ["premium currency"] = (MailType.AddedPremiumCurrency, "message_added_premium_currency"),
        ["endless lives"] = (MailType.AddedEndlessLives, "message_added_endless_lives"),
        ["first start bonus"] = (MailType.AddedFirstStartBonus, "message_added_first_start_bonus"),
        ["second start bonus"] = (MailType.AddedSecondStartBonus, "message_added_second_start_bonus"),
        ["third start bonus"] = (MailType.AddedThirdStartBonus, "message_added_third_start_bonus"),
        ["hammer"] = (MailType.AddedHammer, "message_added_hammer"),
        ["life"] = (MailType.AddedLife, "message_added_life"),
    };

    /// <summary>The game id for which a list is being worked off. Two at once would give some gifts twice.</summary>
    string? underway;

    /// <summary>The gifts that the player has asked for, and whose answer has not come yet.</summary>
    static SavedList Asked => new(State.Player, "asked_bonus_resources");

    /// <summary>Nobody waits for it. A failure ends the list: what is left is offered again next time.</summary>
    public void CheckAddBonusResources()
    {
        string gameId = State.GameID;
        if (!server.IsConfigured || underway == gameId) return;
        underway = gameId;
        server.Ask(new("get_bonus_resource", new() { ["game_state_id"] = gameId }),
            ReadGifts, gifts => AddBonusResources(gameId, gifts), _ => Fail(gameId));
    }

    Queue<Gift> ReadGifts(Table reply)
    {
        if (reply.Has("error") || !reply.Has("complete"))
        {
            server.Report(reply.Has("error") ? Json.Write(reply["error"]) : "Server Error Download Bonuses");
            return new();
        }
        return new(reply.GetAll<Table>("resources").Select(ReadGift).OfType<Gift>());
    }

    /// <summary>Null for one that the player has already, and for one that this version cannot give: that stays on the server.</summary>
    Gift? ReadGift(Table entry)
    {
        if (entry["is_active"] is not double taken) return null;
        bool isTaken = Math.Round(taken) > 0;
        if (isTaken && !Asked.Has(entry.GetText("create_bonus_at"))) return null;
        if (kinds.TryGetValue(entry.GetText("bonus_type"), out var kind))
            return entry["create_bonus_at"] is string id && entry.WholeOrNull("bonus_count") is { } count and > 0
                ? new(id, kind.Type, kind.Term, count, isTaken) : null;
        server.Report("Unknown bonus type!");
        return null;
    }

    /// <summary>The player is looked up when a reply is there: the profile may be another one by then.</summary>
    void AddBonusResources(string gameId, Queue<Gift> gifts)
    {
        if (State.GameID != gameId || !gifts.TryDequeue(out var gift))
        {
            End(gameId);
            return;
        }
        if (gift.IsTaken) Deliver(isTaken: true);
        else
        {
            Asked.Add(gift.Id);
            Prefs.SaveChanged(); // before the server can hear of it
            OffBonusOnServer(gameId, gift.Id, Deliver);
        }

        void Deliver(bool isTaken)
        {
            if (State.GameID == gameId)
            {
                if (isTaken) State.Player.GameMails.AddMail(gift.Type, gift.Term, gift.Count);
                Asked.Remove([gift.Id]);
            }
            AddBonusResources(gameId, gifts);
        }
    }

    void OffBonusOnServer(string gameId, string giftId, Action<bool> done) =>
        server.Ask(new("activate_bonus_resource", new() { ["game_state_id"] = gameId, ["create_at_bonus"] = giftId }),
            reply => reply.Has("complete"), done, _ => Fail(gameId));

    void Fail(string gameId)
    {
        server.Report("Connect server error");
        End(gameId);
    }

    void End(string gameId)
    {
        if (underway == gameId) underway = null;
    }
}
