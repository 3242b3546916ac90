/*
 * Loads and saves player profiles and tells which device saved last. Save reads and checks the
 * whole upload before it sets a field, so a refused one leaves the stored values as they were.
 * Load also writes: a visit by a guest is noted in the profile it returns.
 */
using System.Globalization;

namespace SparkVale.StandIn;

/// <summary>Keeps each player's profile, and hands it to visitors.</summary>
static class ProfileRoutes
{
    /// <summary>Any other parameter of a save is a linked account.</summary>
    static readonly string[] known = ["key", "id", "deviceid", "name", "level", "helpgiven", "helpreceived", "language"];

    public static Route[] Of(Records records, Func<DateTime> clock) =>
    [
        new("GET", "load", request => Load(records, request, clock())),
        new("POST", "save", request => Save(records, request)),
        new("GET", "ping", request => new { deviceid = records.ProfileOf(request["id"]).DeviceId }),
    ];

    static object Load(Records records, Request request, DateTime now)
    {
        var profile = records.ProfileOf(request["id"]);
        // DateTimeOffset reads a time of unspecified kind as local, so the clock must mark its
        // time as UTC.
        string time = new DateTimeOffset(now).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);
        // Each guest has one entry, overwritten by the next visit, and this visit is already in
        // the reply.
        if (request.Query["guestid"] is { } guest) profile.Guests[guest] = time;
        return new
        {
            time,
            id = request["id"],
            deviceid = profile.DeviceId,
            name = profile.Name,
            services = profile.Services,
            state = profile.State,
            resources = Array.Empty<object>(),
            guests = profile.Guests.Select(visit => new { guest = visit.Key, time = visit.Value }),
            version = new { apple = 1, amazon = 1, google = 1 },
        };
    }

    static object Save(Records records, Request request)
    {
        string? state = request.Form["state"];
        var table = state == null ? [] : ProfileText.Read(state) ?? throw new RefusalException("the profile is damaged");
        string device = request["deviceid"];
        // The counter orders the uploads of one device: with 7 stored, 6 is refused and 7 passes,
        // while another device may bring 6. A missing counter is 0, so a reset starts the count
        // again.
        int level = request.Number("level"), counter = table.Get("savecounter", 0);
        var (given, received) = (request.Number("helpgiven"), request.Number("helpreceived"));
        var profile = records.Enrol(request["id"]);
        // The network may hold an upload back until a later one has passed it. An empty profile is a reset.
        if (device == profile.DeviceId && table.Count > 0 && counter < profile.SaveCounter) throw new RefusalException("a newer profile is here");
        profile.DeviceId = device;
        profile.Name = request.Query["name"] ?? "";
        profile.Level = level;
        profile.State = state;
        profile.SaveCounter = counter;
        profile.HelpGiven = given;
        profile.HelpReceived = received;
        // The links are replaced as a whole, so one that this save leaves out is gone. A new
        // parameter of a save must be added to the known ones, or it is stored as an account.
        // OfType drops the null key of a parameter without a name.
        profile.Services = request.Query.AllKeys.OfType<string>().Except(known).ToDictionary(service => service, service => request[service]);
        return new { };
    }
}
