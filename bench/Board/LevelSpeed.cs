/*
 * Measures how many whole levels a single thread plays in a second, on open boards and on boards
 * full of blockers. Run hands Play a recipe for each kind of board. Play builds the boards, goes
 * through them once untimed, then reads memory and thread time around the pass that counts.
 */
using SparkVale.MatchGame;

namespace SparkVale.Bench;

sealed class LevelSpeed : Measurement
{
    const int Boards = 1000, Turns = 25, Blockers = 35, Colors = 5;

    public override string Name => "board-speed";
    public override string About => "plays whole levels on one core [LEVELS]";

    public override int Run(string[] arguments)
    {
        int levels = Number(arguments, 0, 2000);
        Play("open board", levels, _ => RandomLevel.Open(Turns));
        Play("full of blockers", levels, seed => RandomLevel.Create(seed, Blockers, Turns, Colors));
        return 0;
    }

    static void Play(string name, int levels, Func<int, GameFieldDescription> create)
    {
        var boards = Enumerable.Range(0, Boards).Select(create).ToArray();
        // Compiles and warms the code before the clock starts, so that first-time costs stay out
        // of the figures.
        PlayAll(Boards);
        long held = GC.GetTotalMemory(forceFullCollection: true), garbage = GC.GetAllocatedBytesForCurrentThread();
        double start = ThreadTime.Milliseconds; // others may use this machine meanwhile
        int turns = PlayAll(levels);
        double seconds = (ThreadTime.Milliseconds - start) / 1000;
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;
        // Speed is counted in turns, so a level that ends early weighs less: 50,000 turns in 10 s
        // give 200 levels of 25 turns.
        Console.WriteLine($"{name,-18}{turns / seconds / Turns:0} levels of {Turns} turns a second, {garbage / levels >> 10} KB of garbage a level, "
            + $"{(GC.GetTotalMemory(forceFullCollection: true) - held) / 1024.0:0} KB more held after {levels} levels");

        int PlayAll(int count)
        {
            int turns = 0;
            for (int i = 0; i < count; i++) turns += new Playthrough(boards[i % Boards], i, new InstantStage()).Run().Game.CurrentTurn;
            return turns;
        }
    }
}
