/*
 * Lets the player tap one to five stars, and acts on the choice when the apply key is pressed. The
 * mark has no field of its own: SetMark switches the star nodes on or off, and FormMark counts the
 * active ones. Each opening starts again at five stars.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.TownMap;

namespace SparkVale.Game.Rating;

/// <summary>The player gives the game up to five stars. A good mark leads to the game's page in the store.</summary>
public sealed class RateTheGameWindow(Map map) : GameWindow
{
    const int Stars = 5, MinimalGoodMark = 4;
    const float TextLine = 272, StarLine = 356, StarStep = 84;

    readonly List<Node> checkmarks = [];

    public int FormMark => checkmarks.Count(star => star.IsActive);

    public void SetActiveRateCheckmarks(bool value) => SetMark(value ? Stars : 0);

    protected override void Build()
    {
        Frame(width: 560, height: 370, "ui_rate_title");
        Page.Ink("ui_rate_text", Middle, TextLine, size: 22, Room, lines: 2);
        foreach (int mark in Enumerable.Range(1, Stars))
        {
            // Centres the row: mark 1 lies at Middle - 168, mark 3 on Middle and mark 5 at Middle
            // + 168.
            var place = Page.Add(new Node($"star {mark}", Middle + (mark - (Stars + 1) / 2f) * StarStep, StarLine));
            place.Put("icon/star-slot", 0, 0, size: 1.15f);
            checkmarks.Add(place.Put("icon/star", 0, 0, size: 1.15f).Node);
            place.Add(new Button(Kit.Around(StarStep, StarStep))).onClick = () =>
            {
                Sound.Play("star", step: mark);
                SetMark(mark);
            };
        }
        Page.Key(Middle, KeyLine, width: 260, "ui_rate_apply", OnGameRate);
    }

    protected override void OnOpening() => SetActiveRateCheckmarks(true);

    protected override void OnClosed()
    {
        // Goes through a copy, so the map's collection may change while citizens are set up.
        foreach (var thing in map.Objects.MapObjects.ToArray()) map.SetUpCitizens(thing, areNew: false);
    }

    void SetMark(int mark)
    {
        // Mark 3 lights indices 0 to 2 and darkens 3 and 4; mark 0 darkens all five.
        foreach (var (i, star) in checkmarks.Index()) star.IsActive = i < mark;
    }

    public void OnGameRate()
    {
        if (FormMark >= MinimalGoodMark) Links.Open(State.AppURL);
        else Log.Error("Notification window not implemented;"); // no fault: after a low mark the window only closes
        Hide();
    }
}
