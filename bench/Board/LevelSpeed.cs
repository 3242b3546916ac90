using SparkVale.Match3.Tests;
using SparkVale.MatchGame;

namespace SparkVale.Bench;

sealed class LevelSpeed : Measurement
{
    const int Turns = 25, Blockers = 35, Colors = 5;

    public override string Name => "board-speed";
    public override string About => "plays whole levels on one core [LEVELS]";

    public override int Run(string[] arguments)
    {
        int levels = arguments.Length > 0 ? int.Parse(arguments[0]) : 2000;
        Play("open board", levels, _ => RandomLevel.Open(Turns));
        Play("full of blockers", levels, seed => RandomLevel.Create(seed, Blockers, Turns, Colors));
        return 0;
    }

    static void Play(string name, int levels, Func<int, GameFieldDescription> create)
    {
        var boards = Enumerable.Range(0, levels).Select(create).ToArray();
        for (int round = 0; round < 2; round++)
        {
            long garbage = GC.GetAllocatedBytesForCurrentThread();
            var start = Environment.CpuUsage.TotalTime; // others may use this machine meanwhile
            int turns = 0;
            for (int seed = 0; seed < levels; seed++) turns += new Playthrough(boards[seed], seed, new InstantStage()).Run().Game.CurrentTurn;
            double seconds = (Environment.CpuUsage.TotalTime - start).TotalSeconds;
            if (round == 1)
                Console.WriteLine($"{name,-18}{levels / seconds:0} levels a second, {turns / seconds:0} turns a second, {(double)turns / levels:0.0} turns and "
                    + $"{(GC.GetAllocatedBytesForCurrentThread() - garbage) / levels >> 10} KB a level; {GC.GetTotalMemory(true) >> 20} MB held");
        }
    }
}
