using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Desires;

/// <summary>A request for help: what the citizen needs, and a card with a price for each answer. The refusal comes first.</summary>
public sealed class CharacterHelpDesireInfoWindow(Town town, CharacterHelpDesiresManager requests) : DesireWindow(town), IFrame
{
    public const string WindowName = "CharacterHelpDesireInfoWindow";

    /// <summary>Seconds from the answer until the camera flies to the citizen, and from then until the life leaves them.</summary>
    const float PhraseDelay = 0.16f, RewardDelay = 1;

    const float CardGap = 14, MostCardWidth = 200, IconBelowTop = 68, IconSize = 1.55f, KeyAboveBottom = 42, KeyMargin = 14;

    /// <summary>On the dish, from its left end.</summary>
    const float CaptionRoom = 120, WantedX = 190, RewardCaptionX = 274, RewardX = 430;

    static readonly SKRect frame = new(244, 92, 1036, 618);

    readonly Dictionary<CharacterHelpDesireSolutionDescription, UISimpleButton> solutionItems = [];

    public CharacterHelpDesire? Desire { get; private set; }

    /// <summary>The request to show.</summary>
    public void Init(CharacterHelpDesire desire) => Desire = desire;

    public UISimpleButton? GetButton(CharacterHelpDesireSolutionDescription solution) => solutionItems.GetValueOrDefault(solution);

    /// <summary>The last missing life has come back by itself: the request waits with its bubble until one is missing again.</summary>
    public void OnFrame(float seconds)
    {
        if (CharacterHelpDesiresManager.IsEnergyFull) Hide();
    }

    /// <summary>It closes after every answer, also where dust is missing: then the request stays.</summary>
    public void OnSolutionButtonClick(CharacterHelpDesireSolutionDescription solution)
    {
        if (Desire is { } desire && !CharacterHelpDesiresManager.IsEnergyFull && PurchaseManager.Afford(CurrencyType.Game, solution.DustPrice)) Answer(desire, solution);
        Hide();
    }

    /// <summary>The price and the life are written together; the citizen's line and the life's flight only show it.</summary>
    void Answer(CharacterHelpDesire desire, CharacterHelpDesireSolutionDescription solution)
    {
        if (!requests.Answer(desire, solution)) return;
        var life = solution.Solution == SolutionType.Rewardable ? Payout.Give(Town.Node, [Award.Of(new(RewardBase.StoreReward.heart, 1))]) : null;
        string phrase = solution.Solution == SolutionType.Wrong ? desire.WrongAnswerLocalizationId : solution.AnswerLocalizationId;
        Scene.Routines.Start(Town, Reply(desire.Character, phrase, life), rescue: () => life?.Dispose());
    }

    protected override void OnOpening()
    {
        if (Desire is not { State: CharacterHelpDesire.CharacterHelpDesireState.Active, RightSolution: { } right } desire)
        {
            Hide();
            return;
        }
        Ask(frame, "ui_help_title", desire.Character, TermOrNone(right.TaskLocalizationId));
        Caption("ui_help_wanted", CaptionRoom);
        Page.Put(right.IconTextureName, Dish.Left + WantedX, Dish.MidY, size: 1.2f);
        Caption("ui_quest_reward", CaptionRoom, RewardCaptionX);
        Page.Put("icon/heart", Dish.Left + RewardX, Dish.MidY, size: 1.1f);

        var answers = desire.SolutionVariants.Where(answer => answer.Solution != SolutionType.Cancel).Prepend(desire.CancelSolution!).ToArray();
        float step = Math.Min(MostCardWidth, (Foot.Width + CardGap) / answers.Length), left = Middle - (step * answers.Length - CardGap) / 2;
        for (int i = 0; i < answers.Length; i++) AddItem(answers[i], SKRect.Create(left + i * step, Foot.Top, step - CardGap, Foot.Height));
    }

    protected override void OnClosed() => solutionItems.Clear();

    /// <summary>A right and a wrong answer look alike.</summary>
    void AddItem(CharacterHelpDesireSolutionDescription solution, SKRect card)
    {
        bool isRefusal = solution.Solution == SolutionType.Cancel;
        Page.Fill("ui/card", card);
        Page.Put(isRefusal ? "none" : solution.IconTextureName, card.MidX, card.Top + IconBelowTop, IconSize);
        solutionItems[solution] = Page.PriceKey(card.MidX, card.Bottom - KeyAboveBottom, card.Width - 2 * KeyMargin, "dust",
            Words.Plain($"{solution.DustPrice}"), () => OnSolutionButtonClick(solution), isRefusal ? Tone.Rose : Tone.Green);
    }

    static IEnumerable<Wait> Reply(CitizenName who, string phrase, Payout? life)
    {
        yield return Wait.Seconds(PhraseDelay);
        CharacterPhrasesManager.Instance.ShowHelpDesireSolutionPhrase(who, phrase);
        yield return Wait.Seconds(RewardDelay);
        life?.Fly(SpecialCitizensController.Instance.GetCitizen(who)?.Model.Sprite.Node.WorldPosition ?? new(Middle, Scene.Size.Height / 2));
    }
}
