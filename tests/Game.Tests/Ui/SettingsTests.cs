/*
 * Plays the town with the keyboard and the settings window, and restarts the game within a test to
 * see what was kept. A restart is Quit followed by Start, so what the second Start shows must come
 * from what was saved. The tests cover the order in which Escape undoes things, language and
 * volume, numbers in a shop that is already built, and the town's name.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;

namespace SparkVale.Game.Tests.Ui;

/// <summary>The ways of a desktop player: the escape key, and what stays as it was chosen.</summary>
public sealed class SettingsTests : PlayedGame
{
    [Fact]
    public void Escape_puts_back_then_opens_the_settings_and_in_a_level_the_pause()
    {
        Start();
        var things = Game.Town.Map.Objects;
        // Selects something first, so that Escape has a thing to put back; only the next Escape,
        // with nothing selected, opens the settings.
        things.MapObjects.First(thing => thing.Kind.Selectable && !thing.IsInClosedLocation).Select.Select();
        Escape();
        Assert.Null(things.SelectedObject);
        Assert.False(DialogsManager.IsAnyWindowActive());
        Escape();
        Assert.True(DialogsManager.IsWindowActive("SettingsWindow"));
        Escape();
        Assert.False(DialogsManager.IsAnyWindowActive());

        Click(Game.Hud.PlayKey);
        Press("ui_play");
        // Waits until the level is ready and no touch lock is held, so that the key meets a level
        // in play.
        WaitUntil(() => Levels.Level!.Game.IsReady && TouchLocker.IsOpen);
        Escape();
        Assert.True(DialogsManager.IsWindowActive("ExitWindow"));
        Escape();
        Assert.False(DialogsManager.IsAnyWindowActive());
    }

    void Escape()
    {
        Hands.Type(Key.Escape);
        Game.Advance(Frame);
        // Sixty more frames let a window finish opening or closing before the test looks.
        for (int frame = 0; frame < 60; frame++) Game.Advance(Frame);
    }

    [Fact]
    public void Language_and_volume_hold_at_once_and_after_the_next_start()
    {
        Start();
        Escape();
        // English first, so that choosing Russian is a real change whatever language the game
        // started in.
        Press("ui_language_en");
        Press("ui_language_ru");
        Assert.Equal(("ru-RU", "Долина Искр"), (Context.Current.Get<Terms>().Language, State.Player.Name));
        SoundController.MusicLevel = 0.5f;
        Game.Quit();

        Start();
        Assert.Equal("ru-RU", DeviceSettings.Language);
        Assert.Equal(0.5f, Context.Current.Get<ISound>().MusicLevel);
    }

    [Fact]
    public void A_shop_that_was_open_before_writes_its_numbers_in_the_new_language()
    {
        Start();
        // One instance serves both languages. If it wrote its numbers only when built, the second
        // round would still find those of the first.
        var shop = DialogsManager.Get<MagicDustUI>();
        foreach (string language in (string[])["en", "ru"])
        {
            Language = language;
            shop.Show();
            Pass(1);
            Assert.Contains(shop.Page.GetInChildren<Label>(), label => label.Text == Terms.Number(1000));
            shop.Hide();
            Pass(1);
        }
    }

    [Theory, InlineData("", "Долина Искр"), InlineData("Ada", "Ada")]
    public void A_town_without_a_name_of_its_own_follows_the_language_of_the_system(string name, string later)
    {
        Start();
        // With "Ada" entered the name stays; with nothing entered it becomes the Russian one at
        // the next start.
        if (name != "") State.Player.EnteredName = State.Player.Name = name;
        Game.Quit();
        // Changed between Quit and Start, so the second start is the first to meet it.
        Language = "ru";
        Start();
        Assert.Equal(later, State.Player.Name);
    }
}
