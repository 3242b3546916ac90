/*
 * Reads the motion data and checks it against the pictures and sounds that it names, once for each
 * setting of isLow. Check and See gather faults in a list rather than stop at the first, so one
 * run tells all that is wrong. Sprays come first, then motions with their parts and curves, then
 * the presets that refer to motions.
 */
using SparkVale.Engine;
using SparkVale.Game.Effects;

namespace SparkVale.Game.Tests.Effects;

public sealed class MotionBookTests
{
    static readonly string data = AppContext.BaseDirectory, motions = Path.Combine(data, "motion");

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Every_motion_names_what_exists_and_ends_in_its_time(bool isLow)
    {
        var book = MotionBook.Load(motions, isLow);
        using var pictures = new Pictures(Path.Combine(data, "atlas"));
        string sounds = File.ReadAllText(Path.Combine(data, "sound/sounds.json"));
        var faults = new List<string>();
        void Check(bool isRight, string fault)
        {
            if (!isRight) faults.Add(fault);
        }
        // A name with {colour} stands for one picture in each colour but gold; the single empty
        // string makes other names pass once, unchanged.
        void See(string where, string name)
        {
            foreach (string colour in name.Contains("{colour}") ? book.Colours.Keys.Where(colour => colour != "gold") : [""])
                Check(pictures.Has(name.Replace("{colour}", colour)), $"{where}: no picture '{name}'");
        }

        foreach (var (name, spray) in book.Sprays)
            foreach (string picture in spray.Pictures) See(name, picture);
        foreach (var (name, motion) in book.Motions)
        {
            foreach (var sound in motion.Sounds) Check(sounds.Contains($"\"{sound.Name}\""), $"{name}: no sound '{sound.Name}'");
            Check(motion.Loop ? motion.Length > 0 : motion.Prewarm == 0, $"{name}: a loop has a length, and only a loop is prewarmed");
            foreach (var part in motion.Parts)
            {
                foreach (string picture in part.Show?.Split('|') ?? []) See(name, picture);
                foreach (var (which, curve) in part.Curves)
                {
                    Check(curve.IsInOrder, $"{name}: {which} goes back in time");
                    float end = part.Start + curve.Length;
                    Check(end <= motion.Length + 0.001f, $"{name}: {which} goes on for {end} of {motion.Length} s");
                }
                // Nearly clear or shrunk to nothing counts as gone. Loops and parts with Play are
                // let off below.
                bool fades = part.Alpha is { End: < 0.05f } || part.Scale is { End: 0 };
                Check(part.Show == null || part.Play != null || motion.Loop || fades, $"{name}: '{part.Show}' vanishes while still seen");
            }
        }
        foreach (var (name, preset) in EffectPresets.Load(motions).Presets)
        {
            // Without a motion of its own a preset uses the one that bears its name; an empty one
            // means none.
            string motion = preset.Motion ?? name;
            if (motion == "") continue;
            Check(book.Has(motion) && preset.Roles.Split(", ").Length <= book[motion].RoleNames.Length, $"{name}: no such motion, or too many roles");
        }
        Assert.Empty(faults);
    }
}
