/*
 * Times encoding and decoding of a small and a large sample profile. Each profile is encoded once
 * beforehand, which gives the size to print, the size passed to the timed encoding and the bytes
 * to decode.
 */
using SparkVale.Foundation;

namespace SparkVale.Bench;

sealed class BinMsgSpeed : Measurement
{
    public override string Name => "binmsg";
    public override string About => "writes and reads profiles, the largest of them 1 MB";

    public override int Run(string[] arguments)
    {
        foreach (int objects in (int[])[1_000, 17_500])
        {
            var profile = SampleProfile.WithTown(objects);
            byte[] message = BinMsg.Encode(profile);
            Console.WriteLine($"{objects} objects in town: {message.Length / 1024.0:0} KB");
            Time("  encode", () => BinMsg.Encode(profile, message.Length + 32));
            Time("  decode", () => BinMsg.Decode(message));
        }
        return 0;
    }
}
