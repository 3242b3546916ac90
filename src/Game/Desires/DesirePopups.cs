/*
 * Links the managers of requests and wishes with the citizens in town. Events of the managers put
 * up, change or remove a popup, and clicks on popups come back here to open the matching window or
 * to gather a reward. Muting has no event of its own, so it is applied anew in each frame.
 */
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Desires;

/// <summary>Shows requests and wishes as popups over their citizens, and opens their windows.</summary>
sealed class DesirePopups : Component, IFrame
{
    readonly Town town;
    readonly CharacterHelpDesiresManager requests;
    readonly CharacterDesiresManager wishes;
    readonly SpecialCitizensController people = SpecialCitizensController.Instance;

    /// <summary>
    /// Activation, progress and satisfaction of a wish share one handler, because Show picks the
    /// popup from the wish's current state.
    /// </summary>
    public DesirePopups(Town town, CharacterHelpDesiresManager requests, CharacterDesiresManager wishes)
    {
        this.town = town;
        this.requests = requests;
        this.wishes = wishes;
        requests.OnHelpDesireActivated += Show;
        requests.OnHelpDesireCanceled += Hide;
        requests.OnHelpDesireCompleted += Hide;
        people.OnCharacterHelpDesireClicked += OnCharacterClick;
        people.OnCharacterHelpDesireCollapsed += requests.OnCharacterHelpDesireCollapse;
        wishes.OnDesireActivated += Show;
        wishes.OnDesireConditionUpdated += Show;
        wishes.OnDesireSatisfied += Show;
        wishes.OnDesireCanceled += wish => people.OnDesireCanceled(wish.Character);
        town.Map.CitizensEnter += (_, _) => ShowAll(); // somebody may have come to town after their wish, or come back to a swapped one
    }

    /// <summary>
    /// Setting the mute state in each frame lets popups follow the managers' flags without being
    /// told of a change. Requests and wishes have separate flags, and a citizen who is not in town
    /// is passed over.
    /// </summary>
    public void OnFrame(float seconds)
    {
        for (int i = 0; i < requests.ActiveDesires.Count; i++) Mute(requests.ActiveDesires[i]);
        for (int i = 0; i < wishes.ActiveDesires.Count; i++)
            if (wishes.HideDesiresBubbles) people.GetCitizen(wishes.ActiveDesires[i].Character)?.MuteDesire();
            else people.GetCitizen(wishes.ActiveDesires[i].Character)?.UnmuteDesire();
    }

    void ShowAll()
    {
        foreach (var request in requests.ActiveDesires.Where(request => people.GetCitizen(request.Character) != null)) Show(request);
        foreach (var wish in wishes.ActiveDesires.Where(wish => people.GetCitizen(wish.Character) != null)) Show(wish);
    }

    /// <summary>
    /// An active request must have its RightSolution, whose icon the popup shows.
    /// </summary>
    void Show(CharacterHelpDesire request)
    {
        people.OnHelpDesireActivated(request.Character, request.RightSolution!.IconTextureName);
        // Muted at once, so that a new popup need not wait for the next frame to follow the flag.
        Mute(request);
    }

    void Hide(CharacterHelpDesire request) => people.OnHelpDesireCanceled(request.Character);

    void Mute(CharacterHelpDesire request)
    {
        if (CharacterHelpDesiresManager.AreHelpDesiresMuted) people.GetCitizen(request.Character)?.MuteHelpDesire();
        else people.GetCitizen(request.Character)?.UnmuteHelpDesire();
    }

    void OnCharacterClick(CitizenName clickedCharacter)
    {
        // The request may be gone by the time of the click; then nothing opens and the player's
        // selection is left alone.
        if (requests.GetDesire(clickedCharacter) is not { } request) return;
        town.Map.Objects.CancelMovingAndSelection();
        // The window is given its request before it is shown.
        DialogsManager.Get<CharacterHelpDesireInfoWindow>().Init(request);
        DialogsManager.Show<CharacterHelpDesireInfoWindow>();
    }

    /// <summary>
    /// A satisfied wish shows its prize, and a click gathers it. Otherwise the popup shows the
    /// wanted building with the number still to come: 3 to create and 1 created give 2. When the
    /// map's content has no such building, no popup is put up.
    /// </summary>
    void Show(CharacterDesire wish)
    {
        // Every reward type other than Prestige is shown as coins.
        var prize = wish.RewardType == DesireRewardType.Prestige ? PrizeKind.Prestige : PrizeKind.Coins;
        if (wish.State == CharacterDesireState.Satisfied)
            people.OnDesireSatisfied(wish.Character, prize, wish.RewardAmount, () => wishes.OnGatheredDesireReward(wish));
        else if (town.Map.Content.FindObject(wish.BuildingId) is { } kind)
            people.OnDesireReadyToActivate(wish.Character, kind, wish.BuildingsToCreateCount - wish.BuildingsCreatedCount, () =>
            {
                DialogsManager.Get<CharacterDesireInformationWindow>().SetDesire(wish);
                DialogsManager.Show<CharacterDesireInformationWindow>();
            });
    }
}
