/*
 * Lists, takes and grants the gifts kept in the records. A gift is found by its game id together
 * with its creation text, so that pair has to stay unique.
 */
namespace SparkVale.StandIn;

/// <summary>Gifts for players. Each can be taken once.</summary>
static class GiftRoutes
{
    public static Route[] Of(Records records, Func<DateTime> clock) =>
    [
        new("GET", "get_bonus_resource", request => new
        {
            complete = true,
            resources = records.Gifts.FindAll(gift => gift.GameId == request["game_state_id"]).Select(gift =>
                new { is_active = gift.IsTaken ? 1 : 0, bonus_count = gift.Count, bonus_type = gift.Type, create_bonus_at = gift.CreatedAt }),
        }),
        new("GET", "activate_bonus_resource", request =>
        {
            // An unknown gift and one already taken get the same empty answer, without "complete".
            var (gameId, createdAt) = (request["game_state_id"], request["create_at_bonus"]);
            if (records.Gifts.Find(gift => gift.GameId == gameId && gift.CreatedAt == createdAt) is not { IsTaken: false } open) return new { };
            open.IsTaken = true;
            return new { complete = true };
        }),
        // Without a game id, everybody gets one.
        new("GET", "test/gift", request =>
        {
            // The number of gifts so far keeps two grants within one second apart. Players in the
            // same grant share the text and differ by game id.
            string createdAt = $"{clock():s}/{records.Gifts.Count}";
            string[] players = request.Query["game_state_id"] is { } one ? [one] : [.. records.Profiles.Keys];
            records.Gifts.AddRange([.. players.Select(gameId => new Gift(gameId, createdAt, request["type"], request.Number("count")))]);
            return new { granted = players.Length };
        }),
    ];
}
