/*
 * Chooses by weighted chance who speaks unasked, which story they tell and which phrase of it, and
 * shows that phrase over the citizen. The choices narrow step by step, from character to story to
 * phrase, and each ends in Pick, which draws from the manager's random source.
 */
using SparkVale.Quests;
using Character = SparkVale.Citizens.CharacterPhrasesPuzzleQuestCharacter;
using Phrase = SparkVale.Citizens.CharacterPhrasesPuzzleQuestCharacterStoryPhrase;
using Story = SparkVale.Citizens.CharacterPhrasesPuzzleQuestCharacterStory;
using StoryType = SparkVale.Citizens.CharacterPhrasesPuzzleQuestCharacterStoryType;

namespace SparkVale.Citizens;

// Phrases that people say by themselves, such as a welcome. Our story has none, and so no moment at which they are said.
public sealed partial class CharacterPhrasesManager
{
    const int DaysInOneMonth = 30, DaysInTwoMonths = 60;

    /// <summary>Somebody who has nothing else on their mind.</summary>
    public Character? ChooseCharacter(Puzzle currentPuzzle, PuzzleQuest currentQuest)
    {
        // Somebody who is not in town has no citizen to ask for a desire, and so stays among the
        // candidates.
        var free = Config.GetCharacters(currentPuzzle.ID, currentQuest.ID).FindAll(character => character.Name != currentQuest.InitCharacter
            && SpecialCitizensController.Instance.GetCitizen(character.Name) is not { HasDesire: true });
        return PickRandomCharacter(free);
    }

    /// <summary>
    /// Where no candidate has weight the first one is taken, so null means an empty list. Stories
    /// have no such fallback.
    /// </summary>
    public Character? PickRandomCharacter(List<Character> candidates) => Pick(candidates, one => one.Weight) ?? candidates.FirstOrDefault();
    public Story? PickRandomCharacterStory(List<Story> candidates) => Pick(candidates, told => told.Weight);

    public Story? ChooseCharacterStory(Puzzle currentPuzzle, Character character, int daysOutside)
    {
        // At most one welcome by days away, the standard one, and one about building. For 45 days
        // the first is WelcomeFromMonthTo2Months, for 6 to 29 it is WelcomeFrom6DaysToMonth, and
        // below 2 there is none.
        StoryType?[] types =
        [
            daysOutside switch
            {
                >= DaysInTwoMonths => StoryType.WelcomeFrom2Months,
                >= DaysInOneMonth => StoryType.WelcomeFromMonthTo2Months,
                >= 6 => StoryType.WelcomeFrom6DaysToMonth,
                >= 2 => StoryType.WelcomeFrom2To5Days,
                _ => null,
            },
            StoryType.WelcomeStandard,
            currentPuzzle.Reward.BuildingInfo.Id != "" ? StoryType.SomethingToBuild : null,
        ];
        // A null type equals no story's type, so its search finds nothing and OfType drops it. Of
        // several stories with one type only the first can be drawn.
        return PickRandomCharacterStory([.. types.Select(type => character.Stories.Find(told => told.StoryType == type)).OfType<Story>()]);
    }

    public Phrase? ChooseCharacterStoryPhrase(Story told) => Pick(told.Phrases, phrase => phrase.Weight) ?? told.Phrases.FirstOrDefault();

    public void ShowPhrase(CitizenName character, StoryType storyType, Phrase phrase, PuzzleQuest quest)
    {
        string text = Translate(phrase.LocalizationId);
        if (storyType == StoryType.SomethingToBuild) text = text.Replace("{0}", quest.Reward.BuildingInfo.Id);
        if (character != CitizenName.Goddess) ShowCitizenPhrase(character, text);
    }

    /// <summary>Null when nothing has any weight.</summary>
    T? Pick<T>(List<T> candidates, Func<T, int> weightOf) where T : class
    {
        // With weights 1, 0 and 3, left is drawn from 0 to 3. A 0 falls to the first, and 1 to 3
        // to the third. The second cannot come up, as taking 0 away never brings left below zero.
        int sum = candidates.Sum(weightOf), left = sum > 0 ? random.Next(sum) : 0;
        return sum > 0 ? candidates.Find(candidate => (left -= weightOf(candidate)) < 0) : null;
    }
}
