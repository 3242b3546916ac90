/*
 * Shows the windows in which citizens ask for help or wish for buildings. Help requests come from
 * the game's configuration and are changed by Ask to have a chosen right answer, while Wish builds
 * its desire by hand. Both give the window its data before showing it.
 */
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Harness;

sealed class RequestSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new(CharacterHelpDesireInfoWindow.WindowName, "Otto", _ => Ask(Requests().First(request => request.Id == "h01"), right: 1))
        {
            Variants = _ => AllRequests(),
        },
        new(CharacterDesireInformationWindow.WindowName, "prestige", _ => Wish("d_bench", DesireRewardType.Prestige, "help_h07_book")),
        new(CharacterDesireInformationWindow.WindowName, "coins", _ => Wish("d_tree_oak", DesireRewardType.PremiumCurrency, "no such term")),
    ];

    static IReadOnlyList<CharacterHelpDesire> Requests() =>
        BaseGameConfig.LoadInEditor(CharacterHelpDesiresConfig.Name, data => new CharacterHelpDesiresConfig(data)).AllList;

    static IEnumerable<string> AllRequests()
    {
        // Answers are tried from index 1, so a request with three variants gives two windows, and
        // one with a single variant gives none. The list is loaded once here, so the same request
        // object is changed from one answer to the next.
        foreach (var request in Requests())
            for (int right = 1; right < request.SolutionVariants.Count; right++)
            {
                Ask(request, right);
                yield return request.RightSolution!.TaskLocalizationId;
            }
    }

    static void Ask(CharacterHelpDesire request, int right)
    {
        // The former right answer is withdrawn first. Otherwise, moving from answer 1 to answer 2
        // would leave both rewardable, and RightSolution could still give the first. The null
        // check covers a request without a right answer yet.
        request.RightSolution?.Solution = SolutionType.Wrong;
        (request.State, request.SolutionVariants[right].Solution) = (CharacterHelpDesire.CharacterHelpDesireState.Active, SolutionType.Rewardable);
        State.Player.EnergyState.ChangeEnergy(1, forceDropTimer: true); // nobody asks while none is missing
        DialogsManager.Get<CharacterHelpDesireInfoWindow>().Init(request);
        DialogsManager.Show<CharacterHelpDesireInfoWindow>();
    }

    /// <summary>
    /// The desire stands at one building of three, so the window shows progress under way. Only the
    /// building, the reward type and the phrase differ between samples.
    /// </summary>
    static void Wish(string building, DesireRewardType reward, string phrase)
    {
        DialogsManager.Get<CharacterDesireInformationWindow>().SetDesire(new()
        {
            State = CharacterDesireState.Active,
            Character = CitizenName.Librarian,
            CharacterPhrase = phrase,
            BuildingId = building,
            BuildingsCreatedCount = 1,
            BuildingsToCreateCount = 3,
            RewardType = reward,
            RewardAmount = 120,
        });
        DialogsManager.Show<CharacterDesireInformationWindow>();
    }
}
