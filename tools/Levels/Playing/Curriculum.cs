/*
 * Checks that what the story teaches is used again, and yields a sentence for each breach. A
 * lesson is a term in a level's tutorial; without its prefix it is a key of subjects, whose
 * function tells whether a level contains the thing taught. Check finds the level that teaches
 * each subject, looks for later levels that have it, and then makes sure that jam levels need
 * nothing taught too late. Has and Offers build the functions of the table.
 */
using SparkVale.MatchGame;
using static SparkVale.MatchGame.BonusActivityModel;

namespace SparkVale.Levels;

/// <summary>What the story's levels teach is not taught in vain: it comes back soon and often, and no goal crowds out the others.</summary>
static class Curriculum
{
    /// <summary>
    /// The carpet limit holds for all levels given to Check, not only the story's. BackWithin is a
    /// distance in level numbers: what level 12 teaches has to return by level 22.
    /// </summary>
    const int MostWithCarpets = 40, BackWithin = 10;

    /// <summary>What is taught before this level comes back in so many.</summary>
    const int Late = 70, LeastReturns = 5;

    /// <summary>
    /// Cut from the terms to get the keys of subjects, and put back in front of a key that is
    /// unknown.
    /// </summary>
    const string Lesson = "m3_lesson_";

    /// <summary>Whether a level has what a lesson is about.</summary>
    static readonly Dictionary<string, Func<GameFieldDescription, bool>> subjects = new()
    {
        ["match"] = _ => true,
        ["goal"] = _ => true,
        ["super"] = Offers(BonusType.SmallLightning),
        ["box3"] = Has(ElementType.Box),
        ["line4"] = Offers(BonusType.SmallLightning),
        ["ring"] = Offers(BonusType.FireRing),
        ["lightning"] = Offers(BonusType.BigLightning),
        ["spark"] = Offers(BonusType.FireSpark),
        ["sphere"] = Offers(BonusType.FireSphere),
        ["dust"] = Offers(BonusType.Points),
        ["hammer"] = Offers(BonusType.SecondLevelBonus),
        ["swap"] = Offers(BonusType.FirstLevelBonus),
        ["star"] = Offers(BonusType.Star),
        ["carpet"] = level => level.m_Cells!.Any(cell => cell.Carpet > CarpetLevels.None),
        ["carpet2"] = level => level.m_Cells!.Any(cell => cell.Carpet > CarpetLevels.Level1),
        ["covered"] = level => Has(ElementType.Box)(level) && level.m_Cells!.Any(cell => cell.Carpet > CarpetLevels.None),
        ["ice"] = level => level.m_Ice != null,
        ["chain"] = level => level.m_Chains != null,
        ["portal"] = level => level.m_Portals != null,
        ["fence"] = Has(FenceType.Destructible),
        ["wall"] = Has(FenceType.Indestructible),
        ["box"] = Has(ElementType.Box),
        ["stone"] = Has(ElementType.Stone),
        ["stone2"] = Has(ElementType.MultilevelStone),
        ["granite"] = Has(ElementType.Granite),
        ["ball"] = Has(ElementType.CrystalBall),
        ["weight"] = Has(ElementType.Weight),
        ["sand"] = Has(ElementType.Sand),
        ["bear"] = Has(ElementType.Bear),
        ["lamp"] = Has(ElementType.Lamp),
        ["flower"] = Has(ElementType.Flower),
        ["pearl"] = Has(ElementType.PearlBank),
        ["diamond"] = Has(ElementType.Diamond),
        ["secretbox"] = Has(ElementType.SecretsBox),
        ["chipmoves"] = Has(ElementType.ChipMoves),
        ["gun"] = Has(ElementType.Gun),
        ["gun_turning"] = level => level.m_Elements!.Any(element => element.m_gunDescription?.Type > GunType.Static),
        ["crowd"] = Has(ElementType.Crowd),
        ["gift"] = Has(ElementType.Gift),
    };

    /// <summary>The jam event opens after this level.</summary>
    const int KnownAtJam = 20;

    /// <summary>
    /// Runs only as its result is enumerated. Two names that parse to the same number, such as 7
    /// and 07, make ToDictionary throw.
    /// </summary>
    public static IEnumerable<string> Check(IReadOnlyList<WrittenLevel> levels)
    {
        // The story is the levels whose names are numbers; jam levels and the like stay out of it.
        var story = levels.Where(level => int.TryParse(level.Name, out _)).ToDictionary(level => int.Parse(level.Name), level => level.Level);
        int carpets = levels.Count(level => level.Level.m_levelSettings!.m_targets!.Any(goal => goal.m_type == TargetBase.Type.Carpet));
        if (carpets > MostWithCarpets) yield return $"Carpets are a goal in {carpets} levels, not in {MostWithCarpets} at most";
        // Except yields each unknown lesson once, however many levels teach it.
        foreach (string unknown in story.Values.SelectMany(Lessons).Except(subjects.Keys)) yield return $"{Lesson}{unknown} has no subject";
        foreach (var (subject, isIn) in subjects)
        {
            // Finds the earliest lesson as long as the levels come in ascending order, as
            // LevelFolder.Read lists them when given no names. With no lesson the default pair has
            // the key 0, which therefore stands for "not taught".
            int taught = story.FirstOrDefault(level => Lessons(level.Value).Contains(subject)).Key;
            // Strictly later levels: the one that teaches the subject is no return.
            int[] returns = [.. story.Keys.Where(number => number > taught && isIn(story[number]))];
            // At most one of these three complaints is made for a subject. Taught in level 12, it
            // needs a return by 22 and five in all; taught in level 70 or later, one return within
            // ten levels is enough.
            if (taught == 0) yield return $"No level teaches {subject}";
            else if (!returns.Any(number => number <= taught + BackWithin)) yield return $"{subject} is not back by level {taught + BackWithin}";
            else if (taught < Late && returns.Length < LeastReturns) yield return $"{subject} comes back only in {string.Join(", ", returns)}";
            // Whoever plays the jam has passed level 20, so earlier subjects are known. A subject
            // never taught, with its 0, leaves here too, already reported.
            if (taught <= KnownAtJam) continue;
            foreach (var jam in levels.Where(level => level.Name.StartsWith("jam", StringComparison.Ordinal) && isIn(level.Level)))
                yield return $"{jam.Name} has {subject}, which is taught only in level {taught}";
        }
    }

    /// <summary>The terms of all that a level says on its board.</summary>
    public static IEnumerable<string> Terms(GameFieldDescription level) => (level.m_Tutorial!.m_Steps ?? [])
        .Select(step => step.m_Dialog!.m_LocalizationId)
        .Concat((level.m_Tutorial.m_Monitors ?? []).Select(step => step.m_Dialog!.m_LocalizationId));

    /// <summary>
    /// Both m3_lesson_box3 and m3_lesson_box3_use become box3. A term without the prefix stays as
    /// it is, and Check reports it unless it happens to be a key.
    /// </summary>
    static IEnumerable<string> Lessons(GameFieldDescription level) => Terms(level).Select(term => term.Replace(Lesson, "").Replace("_use", ""));

    /// <summary>
    /// What is stored inside another element counts as well: a bear in a box makes a level with
    /// bears.
    /// </summary>
    static Func<GameFieldDescription, bool> Has(ElementType kind) =>
        level => level.m_Elements!.Any(element => element.m_type == kind || element.m_storedType == kind);

    /// <summary>
    /// A level may have no list of fences, and then has none of any kind.
    /// </summary>
    static Func<GameFieldDescription, bool> Has(FenceType kind) => level => (level.m_Fences ?? []).Any(fence => fence.m_Type == kind);

    /// <summary>
    /// Being listed is not enough, the bonus has to be active too.
    /// </summary>
    static Func<GameFieldDescription, bool> Offers(BonusType kind) =>
        level => level.m_Tutorial!.m_GlobalSettings!.m_BonusesActivity!.Any(entry => entry.m_BonusType == kind && entry.m_IsActive);
}
