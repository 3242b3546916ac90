/*
 * Draws the card of one wish and runs the two ways on from it. SetDesire must name the wish before
 * the window opens, because OnOpening builds the page from it and hides the window at once if it
 * is missing or no longer active. The refusal runs through AskToCancel, the search for the
 * building through Help and ShowInShop. Both routines are started on Town, as they hide this
 * window and still have steps to do afterwards.
 */
using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.TownMap.Shop;

namespace SparkVale.Desires;

/// <summary>A wish for buildings: which, how many stand, and the reward. The player can refuse it, or be shown where to get one.</summary>
public sealed class CharacterDesireInformationWindow(Town town, CharacterDesiresManager wishes) : DesireWindow(town)
{
    public const string WindowName = "CharacterDesireInfoWindow";

    /// <summary>Seconds between one window's step and the next one's.</summary>
    const float Pause = 0.3f;

    /// <summary>On the dish, from its left end.</summary>
    const float IconX = 64, CountX = 160, CaptionX = 236, CaptionRoom = 104, RewardX = 376, AmountX = 406, AmountRoom = 76;

    /// <summary>
    /// The keys stand 146 to either side of the middle, so two of 260 leave 2 * 146 - 260 = 32
    /// between them.
    /// </summary>
    const float KeyWidth = 260, KeyAside = 146;

    static readonly SKRect frame = new(244, 150, 1036, 570), icon = Kit.Around(92, 88);

    CharacterDesire? desire;

    public void SetDesire(CharacterDesire shown) => desire = shown;

    protected override void OnOpening()
    {
        if (desire is not { State: CharacterDesireState.Active } wish)
        {
            Hide();
            return;
        }
        Ask(frame, "ui_wish_title", wish.Character, TermOrNone(wish.CharacterPhrase));
        if (Town.Map.Content.FindObject(wish.BuildingId) is { } kind)
            Page.Add(new Node("wished", Dish.Left + IconX, Dish.MidY)).Add(new MapObjectIcon(kind, 1, icon));
        Page.Ink(Words.Plain($"{wish.BuildingsCreatedCount}/{wish.BuildingsToCreateCount}"), Dish.Left + CountX, Dish.MidY, size: 32, room: 90)
            .Weight = Weight.Black;
        Caption("ui_quest_reward", CaptionRoom, CaptionX);
        Page.Put(wish.RewardType == DesireRewardType.Prestige ? "prestige_icon" : "icon/coin", Dish.Left + RewardX, Dish.MidY, size: 0.8f);
        Page.Ink(Words.Plain(Terms.Number(wish.RewardAmount)), Dish.Left + AmountX, Dish.MidY, size: 30, AmountRoom, SKTextAlign.Left).Weight = Weight.Black;
        Page.Key(Middle - KeyAside, KeyLine, KeyWidth, "win_cancel_desire_button", () => Scene.Routines.Start(Town, AskToCancel(wish)), Tone.Grey);
        Page.Key(Middle + KeyAside, KeyLine, KeyWidth, "ui_todo_show", () => Help(wish.BuildingId));
    }

    IEnumerable<Wait> AskToCancel(CharacterDesire wish)
    {
        using var block = TownHolds.Hud.Take(WindowName);
        Hide();
        // Null means no answer yet, which the wait below looks for. Closing the box has to set
        // false, or the routine would wait on and keep its hold on the HUD.
        bool? isSure = null;
        MessageBox.Show("win_cancel_desire_title", "win_cancel_desire_description", "win_cancel_desire_button", () => isSure = true,
            showExitButton: true, closeCallback: () => isSure = false, tone: Tone.Rose);
        yield return Wait.Until(() => isSure != null);
        if (isSure == true) wishes.CancelDesire(wish);
        else
        {
            yield return Wait.Seconds(Pause);
            Show();
        }
    }

    void Help(string buildingId)
    {
        // What stands in town goes before the shop. If neither has the building, the key does
        // nothing and the window stays.
        if (wishes.FindReplaceable(buildingId).FirstOrDefault() is { } thing) ShowDecoration(thing);
        else if (DecorationDescription.Prepare(Town).Any(good => good.Kind.Identifier == buildingId))
            Scene.Routines.Start(Town, ShowInShop(buildingId));
    }

    IEnumerable<Wait> ShowInShop(string buildingId)
    {
        // Both holds are given back when the routine ends, so they span the pauses and the
        // scrolling until done is called.
        using var held = Holds.Of(TownHolds.Hud.Take(WindowName), WindowsLocker.Lock(WindowName));
        Hide();
        yield return Wait.Seconds(Pause);
        DialogsManager.Show<DecorationsWindow>();
        yield return Wait.Seconds(Pause);
        yield return Wait.Answer(done => DialogsManager.Get<DecorationsWindow>().ScrollToDecoration(buildingId, done));
    }
}
