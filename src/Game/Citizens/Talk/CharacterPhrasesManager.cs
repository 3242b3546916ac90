using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>Hands out what people say, and lets one of them speak at a time.</summary>
public sealed partial class CharacterPhrasesManager : Component
{
    const float ConditionPhraseZoom = 4.2f, ConditionPhraseZoomTime = 1;

    /// <summary>Seconds for which the player looks at what has just awoken before anybody has a word for it.</summary>
    const float Admired = 4;

    /// <summary>Cells from the goddess's own one to where the camera looks, so that her bubble has room.</summary>
    const int GoddessShift = 3;

    readonly Town town;
    readonly GameQuestsManager story;
    readonly RandomSource random;
    readonly List<string> told = [];
    Speaker? talking;

    public static CharacterPhrasesManager Instance => Context.Current.Get<CharacterPhrasesManager>();

    /// <summary>Somebody holds <see cref="TownHolds.Talks"/>: a click makes nobody speak.</summary>
    public static bool DontShowTalks => TownHolds.Talks.IsHeld;

    public CharacterPhrasesConfig Config =>
        BaseGameConfig.LoadOnce(CharacterPhrasesConfig.Name, data => new CharacterPhrasesConfig(data, story.Config.Puzzles));

    public GoddessTalk Goddess { get; }

    /// <summary>Where the bubble of who speaks now is on the canvas.</summary>
    public SKRect? Bubble => talking?.PopupTalkInstance is { IsShown: true } bubble ? bubble.Box : null;

    public CharacterPhrasesManager(Town town, GameQuestsManager story, RandomSource random)
    {
        this.town = town;
        this.story = story;
        this.random = random;
        Goddess = town.Node.Add(new GoddessTalk(town));
    }

    /// <summary>A click that nothing else takes closes the bubble, and the land can still be dragged meanwhile.</summary>
    protected override void OnCreated()
    {
        town.Touch.GroundTapped += ForceShutUp;
        town.Darkness.Clicked += OnLocationClick;
    }

    /// <summary>One that fits the moment of the story; null when they have none.</summary>
    public CharacterPhrasesPuzzleQuestCharacterStory? GetNewStory(CitizenName characterName)
    {
        if (story.CurrentPuzzle is not { } puzzle)
            return Config.GetRandomStory(CharacterPhrasesConfig.AfterStoryPuzzle, CharacterPhrasesConfig.AfterStoryQuest, characterName, random, told);
        return Config.GetRandomStory(puzzle.ID, (story.CurrentQuest ?? story.LastCompletedQuest)?.ID ?? "", characterName, random, told);
    }

    /// <summary>Whoever spoke before falls silent.</summary>
    public void SetTalkingCharacter(Speaker speaker)
    {
        if (talking != speaker) ForceShutUp();
        talking = speaker;
    }

    public void ForceShutUp() => talking?.ShutUp();
    public void OnLocationClick() => ForceShutUp();

    public void OnMapObjectClick(MapObject building)
    {
        if (building == Goddess.Building) Goddess.OnClick();
        if (building != Goddess.Building || talking != Goddess) ForceShutUp();
    }

    /// <summary>The first of its kind to wake or to be built may have somebody's word, once the player has seen it and nothing else goes on.</summary>
    public void OnAwake(MapObject thing, Func<bool> isTownQuiet)
    {
        if (town.Owner.IsVisited || thing.Upgrade.Upgrading || town.Map.Objects.GetBuildingCount(thing.Identifier) != 1) return;
        if (Config.Awake.Find(line => line.About == thing.Identifier) is { } line) Scene.Routines.Start(town, Remark());

        IEnumerable<Wait> Remark()
        {
            yield return Wait.Until(isTownQuiet);
            yield return Wait.Seconds(Admired);
            yield return Wait.Until(isTownQuiet);
            yield return Wait.Run(SideStory.PlayDialog(DialogType.None, new() { Dialog = [line] }, then: null, showSkip: false));
        }
    }

    /// <summary>Flies to the character, who then says a term.</summary>
    public void ShowHelpDesireSolutionPhrase(CitizenName character, string thanksPhrase)
    {
        if (character == CitizenName.Goddess) ShowGoddessPhrase(Translate(thanksPhrase));
        else ShowCitizenPhrase(character, Translate(thanksPhrase));
    }

    public void ShowCitizenPhrase(CitizenName character, string text)
    {
        if (SpecialCitizensController.Instance.GetCitizen(character) is not { } citizen) return;
        if (!citizen.Model.IsShown) citizen.MoveLogic.Spawn(); // nobody would hear them indoors
        var (row, column) = citizen.Model.Minion;
        citizen.MoveLogic.Talk(); // before the camera is there, they could be gone through a door
        Scene.Routines.Start(citizen, FlyAndSay(MapMinionNavigation.NavCell2WorldPosition(row, column), citizen.Talk, text));
    }

    public void ShowGoddessPhrase(string text)
    {
        if (Goddess.Building is not { } statue) return;
        Scene.Routines.Start(this, FlyAndSay(Map.Cell2WorldPosition(statue.X + GoddessShift, statue.Y + GoddessShift), Goddess, text));
    }

    IEnumerable<Wait> FlyAndSay(Vector2 place, Speaker speaker, string text)
    {
        using (TouchLocker.Lock("phrase")) yield return Wait.For(town.Camera.ZoomTo(ConditionPhraseZoom, place, ConditionPhraseZoomTime));
        speaker.ShowPhrase(text);
    }

    static string Translate(string term) => Context.Current.Get<Terms>().Find(term) ?? term;
}
