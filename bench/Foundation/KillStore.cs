/*
 * Writes a store whose contents follow from the step number, so that Open can tell after a kill
 * whether the last save is whole.
 */
using SparkVale.Foundation;

namespace SparkVale.Bench;

sealed class KillStore : Kill
{
    Prefs.Data store = null!;

    public override string Name => "kill-store";
    public override string About => "kills a process that writes a store, again and again [HOW OFTEN]";

    protected override int Open(string home)
    {
        FreshContext.Begin(Listen(), new Folder(home));
        store = Prefs.Load("gamestate");
        int step = store.Get("step", 0);
        byte[] load = store.Get<byte[]>("load", []);
        // Step and load must come from the same save. An empty store passes too, as step 0 has
        // length 0.
        if (load.Length != Length(step) || load.Any(value => value != (byte)step)) throw new InvalidDataException($"Step {step} is not whole");
        return step;
    }

    protected override void Step(int number)
    {
        byte[] load = new byte[Length(number)];
        Array.Fill(load, (byte)number);
        store.Set("step", number);
        store.Set("load", load);
        Prefs.SaveChanged();
    }

    /// <summary>
    /// Sizes jump up and down between saves: step 37 writes 293,003 bytes, step 38 only 922.
    /// </summary>
    static int Length(int step) => step * 7919 % 300_000;
}
