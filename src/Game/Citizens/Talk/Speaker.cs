using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Citizens;

/// <summary>Somebody with a speech bubble: each click brings the next phrase of a story, and after a while the bubble goes.</summary>
public abstract class Speaker(Town town, CitizenName name) : Component
{
    const float AppearTime = 0.13f, HideTime = 0.33f;

    /// <summary>The least seconds for which a phrase stays.</summary>
    const float ClickedPhraseTime = 4.67f, GivenPhraseTime = 5;

    CharacterPhrasesPuzzleQuestCharacterStory? story;
    int currentMessage;
    double appeared;
    Routine? timer;

    public bool IsTalking { get; private set; }

    /// <summary>Null between two talks.</summary>
    public PopupTalkTouch? PopupTalkInstance { get; private set; }

    protected Town Town => town;

    /// <summary>Where the bubble hangs; null while they can't speak.</summary>
    protected abstract SignPost? Post { get; }

    /// <summary>The height on the canvas at which they stand.</summary>
    protected abstract float Foot { get; }

    /// <summary>A click may make anybody speak now.</summary>
    protected static bool AreTalksAllowed => !State.Current.IsAlien && !CharacterPhrasesManager.DontShowTalks;

    public abstract void OnClick();

    /// <summary>Says a text that is already translated.</summary>
    public void ShowPhrase(string phrase) => Say(phrase, GivenPhraseTime);

    public void ShutUp()
    {
        if (IsTalking && IsAwake) Run(Hide());
    }

    /// <summary>Does nothing while the bubble comes or goes.</summary>
    protected void SayNextPhrase()
    {
        if (PopupTalkInstance != null && (!IsTalking || Scene.Clock.Now < appeared)) return;
        if (story == null || ++currentMessage >= story.Phrases.Count)
            (story, currentMessage) = (CharacterPhrasesManager.Instance.GetNewStory(name), 0);
        CharacterPhrasesManager.Instance.SetTalkingCharacter(this); // others fall silent even if this one has nothing to say
        if (story is not { IsEmpty: false }) return;
        bool comes = !IsTalking;
        Say(Context.Current.Get<Terms>().Find(story.Phrases[currentMessage].LocalizationId) ?? "[No phrase]", ClickedPhraseTime);
        if (comes) appeared = Scene.Clock.Now + AppearTime;
    }

    protected virtual void OnSpoken() { }

    protected override void OnDisabled() => TakeDown();

    void Say(string phrase, float least)
    {
        if (!IsAwake || Post is not { } post) return;
        CharacterPhrasesManager.Instance.SetTalkingCharacter(this);
        if (!IsTalking)
        {
            if (town.Map.Objects.MovingObject is not { NewCreated: true }) town.Map.Objects.CancelMovingAndSelection();
            PopupTalkInstance = post.Hang(new PopupTalkTouch(OnClick, () => Foot));
            IsTalking = true;
        }
        PopupTalkInstance!.Phrase = phrase;
        Run(HideAfter(Reading.Time(phrase, least)));
        OnSpoken();
    }

    void Run(IEnumerable<Wait> steps)
    {
        timer?.Stop();
        timer = Scene.Routines.Start(this, steps);
    }

    IEnumerable<Wait> HideAfter(float seconds)
    {
        yield return Wait.Seconds(seconds);
        yield return Wait.Run(Hide());
    }

    IEnumerable<Wait> Hide()
    {
        (IsTalking, story) = (false, null);
        PopupTalkInstance!.Fade();
        yield return Wait.Seconds(HideTime);
        TakeDown();
    }

    void TakeDown()
    {
        PopupTalkInstance?.Remove();
        PopupTalkInstance = null;
        IsTalking = false;
        story = null;
    }
}
