/*
 * Adds at most one passer-by a frame until the limit set through HouseCount is reached. Templates
 * are taken in turn from a random start. A lower limit sends nobody away; that takes Clear.
 */
using SparkVale.Engine;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>Keeps passers-by in town: the more houses are awake, the more of them.</summary>
public sealed class CitizensManager(CitizenTemplates templates, Walkways ways, Town town) : Component, IFrame
{
    readonly CitizenTemplate[] availableCitizens = Array.FindAll(templates.People, template => template.Name == Quests.CitizenName.None);
    readonly List<Citizen> citizens = [];
    int maxCitizensCount, spawnIndex;

    public IReadOnlyList<Citizen> Citizens => citizens;

    /// <summary>
    /// Whole-number division rounds down: 7 houses at 50 percent allow 3 people.
    /// </summary>
    public int HouseCount { set => maxCitizensCount = value * templates.FillingPercent / 100; }

    protected override void OnCreated() => spawnIndex = ways.Random.Next(Math.Max(1, availableCitizens.Length));

    public void OnFrame(float seconds)
    {
        if (citizens.Count >= maxCitizensCount || availableCitizens.Length == 0) return;
        citizens.Add(Minion.AddTo(town, new Citizen(availableCitizens[spawnIndex], ways)));
        var figure = citizens[^1].Model.Sprite.Node;
        figure.Add(new CitizenTouch(town, availableCitizens[spawnIndex], speaks: false) { Clicked = _ => ScenarioCitizenTalk.Bounce(figure) });
        // As templates come in turn, whoever was added one full round earlier has the same one:
        // with 3 templates, the fourth passer-by is linked to the first.
        if (citizens.Count > availableCitizens.Length) citizens[^1].Model.LookAlike = citizens[^(availableCitizens.Length + 1)].Model;
        citizens[^1].MoveLogic.Spawn();
        spawnIndex = (spawnIndex + 1) % availableCitizens.Length;
    }

    /// <summary>Nobody comes again before the houses have been counted.</summary>
    public void Clear()
    {
        maxCitizensCount = 0;
        foreach (var citizen in citizens) citizen.MoveLogic.Dismiss();
        citizens.Clear();
    }
}
