namespace SparkVale.StandIn;

/// <summary>What the makers of the game keep on the server: whole profiles as test levels, and configurations.</summary>
static class MakerRoutes
{
    /// <param name="isSecret">Whether somebody may upload a configuration.</param>
    public static Route[] Of(Records records, Func<string, bool> isSecret) =>
    [
        new("GET", "load_level",
            request => new { state = records.Levels.GetValueOrDefault(request["level"]) ?? throw new RefusalException("unknown level") }),
        new("GET", "load_levels", _ => new { result = records.Levels.Keys.Order(StringComparer.Ordinal) }),
        new("POST", "save_levels", request =>
        {
            if (request.Form["state"] is { } state) records.Levels[request["level"]] = state;
            else records.Levels.Remove(request["level"]);
            return new { };
        }),
        new("GET", "loadConfig", request => records.Configs.GetValueOrDefault(request["name"], []), IsBytes: true),
        new("PUT", "saveConfig", request =>
        {
            records.Configs[request["name"]] = isSecret(request["secretkey"]) ? request.Body : throw new RefusalException("wrong secret");
            return new { };
        }),
    ];
}
