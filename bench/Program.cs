/*
 * Finds the concrete Measurement classes by reflection, creates them all through their
 * parameterless constructors, and runs the one named by the first argument with the remaining
 * ones; its result is the exit code.
 */
using SparkVale.Bench;

// Every measurement is a class of its own; it needs no entry anywhere.
var measurements = typeof(Measurement).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Measurement)) && !type.IsAbstract)
    .Select(type => (Measurement)Activator.CreateInstance(type)!)
    .OrderBy(measurement => measurement.Name, StringComparer.Ordinal).ToArray();

if (args.Length > 0 && Array.Find(measurements, measurement => measurement.Name == args[0]) is { } chosen) return chosen.Run(args[1..]);

Console.WriteLine("dotnet run -c Release --project bench -- NAME [ARGUMENTS]");
foreach (var measurement in measurements) Console.WriteLine($"  {measurement.Name,-15}{measurement.About}");
// The bare list is a success, an unknown name is not.
return args.Length == 0 ? 0 : 2;
