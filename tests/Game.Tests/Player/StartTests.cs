/*
 * Covers the first seconds of a start: the loading picture with its percentage and tip, the frame
 * rate chosen for the device, and the sound switches. The scene has no screen, so the tests read
 * the texts and sprites in the splash layer. Whatever depends on the device or on saved settings
 * is changed first and takes effect with the next Start.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;

namespace SparkVale.Game.Tests.Player;

/// <summary>The first picture, and what is set before it is seen.</summary>
public sealed class StartTests : PlayerTest
{
    /// <summary>
    /// OwnPorts reads this at each Start. The first Start runs inside the base constructor, which
    /// works because field initialisers run before it.
    /// </summary>
    int yearClass = YearClass.CLASS_2015;

    protected override Ports OwnPorts(Ports ports) => ports with { Device = new(yearClass) };

    [Fact]
    public void The_first_picture_tells_how_much_is_loaded_and_can_be_another()
    {
        var splash = new SplashScreen(Scene, primed: []);
        var node = Scene.Get(Layer.Splash);
        // The share is rounded to whole percent and kept between 0 and 100, and it may also go
        // back, as from 100 to 10.
        foreach (var (progress, shown) in ((float, string)[])[(0, "0 %"), (0.384f, "38 %"), (1.5f, "100 %"), (0.1f, "10 %"), (-1, "0 %")])
        {
            splash.Progress = progress;
            Pass(1, 1 / 60.0);
            Assert.True(Clickable.Says(node, shown), shown);
        }
        Assert.True(Clickable.Says(node, "If you yawned while reading this, thank you. Somebody needed it."), "a new player's tip");
        splash.ReplaceBackground("scene/clasp");
        Assert.Contains(node.GetInChildren<Sprite>(), sprite => sprite.Picture == "scene/clasp");
    }

    [Theory]
    [InlineData(5, "Grey trees", "Otto", "Emil")]
    [InlineData(12, "Emil")]
    public void A_tip_names_nobody_and_nothing_that_is_still_to_come(int level, params string[] later)
    {
        Player.Level = level;
        // Each round begins three seconds after the last one, so that sixty different moments get
        // their turn at choosing a tip.
        for (int start = 0; start < 60; start++)
        {
            Pass(1, 1);
            var splash = new SplashScreen(Scene, primed: []);
            Assert.DoesNotContain(later, name => Clickable.Says(Scene.Get(Layer.Splash), name));
            splash.SelfDelete();
            Pass(2, 1);
        }
    }

    [Fact]
    public void A_weak_device_gets_thirty_frames()
    {
        Assert.Null(Main.TargetFrameRate);
        // One class below 2015 is enough to count as weak.
        yearClass--;
        Start();
        Assert.Equal(30, Main.TargetFrameRate);
        // Either side alone decides: a width up to 1100 or a height up to 768 makes a low-end
        // screen, and 1101 by 769 just escapes both.
        Assert.Equal([true, true, false], new SKSizeI[] { new(1100, 900), new(1400, 768), new(1101, 769) }.Select(DeviceAdapter.IsLowendDevice));
    }

    [Fact]
    public void Music_and_effects_are_switched_over_and_stay_so()
    {
        SoundController.MuteMusic();
        SoundController.MuteSfx();
        // The calls switch over instead of setting, so the second one brings the effects back.
        SoundController.MuteSfx();
        var sound = Context.Current.Get<ISound>();
        Assert.Equal((true, false), (sound.IsMusicMuted, sound.AreEffectsMuted));
        // Start reads the saved preferences; from the muted state kept there, the next call turns
        // the music on again.
        Prefs.SaveChanged();
        Start();
        SoundController.MuteMusic();
        Assert.False(SoundController.isMusicMuted);
    }
}
