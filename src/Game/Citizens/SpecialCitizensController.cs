using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>Owns the story's people: makes each when they are first needed, and lets them into town with their house.</summary>
public sealed partial class SpecialCitizensController : Component, IQuestCitizens
{
    const string ScientistHouse = "b_scientistHouse";

    readonly Town town;
    readonly GameQuestsManager story;
    readonly CitizenTemplates templates;
    readonly Walkways ways;
    readonly OrderedDictionary<CitizenName, ScenarioCitizen> citizens = [];

    public static SpecialCitizensController Instance => Context.Current.Get<SpecialCitizensController>();

    public CitizensMeetingsController Meetings { get; }

    /// <summary>A meeting or its dialog plays.</summary>
    public bool IsPlaying => Meetings.IsPlaying;

    /// <summary>A quest's dialog plays, or is about to.</summary>
    public bool WaitingDialog => Meetings.WaitingForDialogue;

    /// <param name="isTravelling">Clouds or suitcase still hide the town.</param>
    public SpecialCitizensController(Town town, GameQuestsManager story, CitizenTemplates templates, Walkways ways, Func<bool> isTravelling)
    {
        this.town = town;
        this.story = story;
        this.templates = templates;
        this.ways = ways;
        Meetings = new(this, town, story, isTravelling);
    }

    /// <summary>Null for somebody who is not in town.</summary>
    public ScenarioCitizen? GetCitizen(CitizenName name) => citizens.GetValueOrDefault(name);

    /// <summary>A quest's giver comes to town even if their house still sleeps.</summary>
    IQuestObject? IQuestCitizens.GetQuestObject(CitizenName name)
    {
        if (town.Map.Loaded && GetCitizen(name) == null) PutCharacter(name, isNew: false);
        return GetCitizen(name);
    }

    public List<ScenarioCitizen> GetAllCitizens() => [.. citizens.Values];
    public List<CitizenName> GetAllCitizenNames() => [.. citizens.Keys];

    /// <summary>
    /// For scenes, which take people out of their day. Whoever is not in town yet is made, and unseen until they are started or placed.
    /// Null when they have no figure.
    /// </summary>
    public ScenarioCitizen? CreateCitizen(CitizenName name)
    {
        var citizen = GetCitizenByName(name);
        if (citizen != null) Log.Error("Calling the disabled code"); // no fault: people come with their houses, and whoever fetches one is noted
        return citizen;
    }

    ScenarioCitizen? GetCitizenByName(CitizenName name)
    {
        if (GetCitizen(name) is { } known) return known;
        var look = name == CitizenName.Scientist && State.Current.IsScientistCreature ? CitizenName.Creature : name;
        if (name != CitizenName.None && Array.Find(templates.People, template => template.Name == look) is { } found)
            return citizens[name] = Minion.AddTo(town, new ScenarioCitizen(name, found, ways, town, story));
        Log.Warning($"The citizen {look} has no figure");
        return null;
    }

    /// <summary>A newcomer walks in through the gate, anybody else appears at a house; also one who is in town already.</summary>
    public void PutCharacter(CitizenName name, bool isNew)
    {
        if (isNew) GetCitizenByName(name)?.MoveLogic.EntryToCity();
        else GetCitizenByName(name)?.MoveLogic.Spawn();
    }

    /// <summary>Brings the people of a house. Those who are about already walk on.</summary>
    public void LetIn(MapObject house, bool areNew)
    {
        foreach (var name in house.Citizens.Cast<CitizenName>())
            if (GetCitizen(name) == null) PutCharacter(name, areNew);
    }

    /// <summary>Gives the scientist the creature's look, or their own again.</summary>
    public void SwitchCreature(bool isCreature)
    {
        if (State.Player.IsScientistCreature == isCreature) return;
        State.Player.IsScientistCreature = isCreature;
        if (GetCitizen(CitizenName.Scientist) == null) return;
        Remove(CitizenName.Scientist);
        if (town.Map.Objects.FindExistingObject(ScientistHouse) != null) PutCharacter(CitizenName.Scientist, isNew: false);
    }

    public IEnumerable<Wait> PlayStartDialog(PuzzleQuest quest, Action? action) => Meetings.PlayStartDialog(quest, action);

    /// <summary>If the scene fails, the story goes on without it.</summary>
    public void PlayFinishDialog(PuzzleQuest quest, Action<PuzzleQuest> prestartAction, Action action) =>
        Scene.Routines.Start(this, Meetings.PlayFinishDialog(quest, prestartAction, action), rescue: action);

    public void ClearCitizens() => ClearAllCitizensExceptSome([]);

    public void ClearAllCitizensExceptSome(IReadOnlyCollection<CitizenName> kept)
    {
        foreach (var name in GetAllCitizenNames().Except(kept)) Remove(name);
    }

    void Remove(CitizenName name)
    {
        OnDesireCanceled(name);
        OnHelpDesireCanceled(name);
        if (citizens.Remove(name, out var citizen)) citizen.MoveLogic.Dismiss();
    }
}
