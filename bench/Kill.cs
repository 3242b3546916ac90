using System.Diagnostics;

namespace SparkVale.Bench;

/// <summary>
/// Starts a process that changes what it keeps as fast as it can, kills it at a random moment, and looks at what is left: the
/// state after the last step that was finished, or after the one begun since.
/// </summary>
public abstract class Kill : Measurement
{
    /// <summary>Opens what the last process left, checks that it is whole, and gives the number of its last step.</summary>
    protected abstract int Open(string home);

    /// <summary>Does the next step and returns when it is finished.</summary>
    protected abstract void Step(int number);

    public sealed override int Run(string[] arguments)
    {
        if (arguments is ["work", var home])
        {
            for (int step = Open(home) + 1; ; step++)
            {
                Step(step);
                Console.WriteLine(step);
            }
        }
        int times = Number(arguments, 0, 300);
        string folder = Directory.CreateTempSubdirectory("spark-vale-").FullName;
        int steps = 0, faults = 0;
        for (int i = 0; i < times; i++)
        {
            int finished = KillAtRandom(folder, steps);
            steps = Open(folder);
            if (steps == finished || steps == finished + 1) continue;
            faults++;
            Console.WriteLine($"Killed after step {finished}, found step {steps}");
        }
        Directory.Delete(folder, recursive: true);
        Console.WriteLine($"{Name}: killed {times} times within {steps} steps, {faults} faults");
        return faults == 0 ? 0 : 1;
    }

    /// <returns>The last step that the process has finished.</returns>
    int KillAtRandom(string folder, int before)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        string program = typeof(Kill).Assembly.Location;
        if (!Path.GetFileNameWithoutExtension(start.FileName).Equals("Bench", StringComparison.OrdinalIgnoreCase)) start.ArgumentList.Add(program);
        foreach (string argument in (string[])[Name, "work", folder]) start.ArgumentList.Add(argument);

        using var process = Process.Start(start)!;
        var steps = process.StandardOutput;
        string? last = steps.ReadLine();
        Thread.Sleep(Random.Shared.Next(40));
        process.Kill();
        // The last line may have been cut off in the middle.
        string rest = steps.ReadToEnd();
        if (rest.LastIndexOf('\n') is >= 0 and var end) last = rest[..end].Split('\n')[^1];
        process.WaitForExit();
        return last == null ? before : int.Parse(last);
    }

    /// <summary>Listens to a game that is opened here, and prints its log.</summary>
    protected static ErrorLog Listen()
    {
        var errors = new ErrorLog();
        errors.Log.Written += (_, text) => Console.Error.WriteLine(text);
        return errors;
    }
}
