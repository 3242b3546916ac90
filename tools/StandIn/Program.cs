using System.Security.Cryptography;
using SparkVale.StandIn;

// A server for trying the game's online services on this machine. Arguments: the file for its data, and the port.
string file = Path.GetFullPath(args.ElementAtOrDefault(0) ?? "artifacts/stand-in.json");
int port = 9999;
if (args.Length > 2 || (args.Length == 2 && !int.TryParse(args[1], out port)))
{
    Console.Error.WriteLine("dotnet run -c Release --project tools/StandIn -- [FILE [PORT]]");
    return 2;
}

// Who has set the game's key already keeps it over a restart of the server.
string key = Environment.GetEnvironmentVariable("SPARK_VALE_KEY") is { Length: > 0 } known
    ? known : RandomNumberGenerator.GetHexString(32, lowercase: true);
try
{
    await using var web = await WebShell.Start(new StandInServer(key, file), port);
    Console.WriteLine($"The data are in {file}. Start the game with:\n\nSPARK_VALE_SERVER={web.Address} SPARK_VALE_KEY={key}\n");
    await web.Ended;
    return 0;
}
catch (Exception error) when (error is IOException or System.Text.Json.JsonException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
