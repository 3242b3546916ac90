/*
 * Drives one developer game through town, levels and restarts to see when a mode set by
 * SwitchToGameState shows its menu. HasMenu knows the menu by its Reload key, and EnterLevel lets
 * a bot play until the level accepts touches. The steps build on one another, so their order
 * matters.
 */
using SparkVale.Engine;
using SparkVale.Game.Board;

namespace SparkVale.Game.Tests.DevTools;

public sealed class GameStatusTests : DeveloperGame
{
    bool HasMenu => Clickables().Exists(key => key.Node.Name == "Reload");

    void EnterLevel() => new PlayerBot(this).PlayUntil(() => Screen is { Game.IsReady: true } && TouchLocker.IsOpen);

    [Fact]
    public void A_mode_brings_its_menu_to_a_level_and_ends_with_a_quit_there()
    {
        Start(Profiles.AtLevel(10));
        GameStatus.SwitchToGameState(GameMode.EditorMode);
        Restart();
        Assert.False(HasMenu);
        EnterLevel();
        var first = Screen;
        ClickNamed("Find match");
        Assert.Contains("1000 searches", Alerts);
        Pass(0.5);
        Picture("editor-menu");
        ClickNamed("Reload");
        WaitUntil(() => Screen != first);
        EnterLevel();
        ClickNamed("Back");
        WaitUntil(() => IsTownAtRest);

        // A win is not thrown away by a slip.
        new PlayerBot(this).PlayUntil(() => Screen is { Game.IsLevelWin: true });
        Assert.False(HasMenu);
        WaitUntil(() => DialogsManager.IsAnyWindowActive());
        Assert.False(HasMenu);
        new PlayerBot(this).PlayUntil(() => IsTownAtRest);

        EnterLevel();
        Assert.True(HasMenu);
        // Unlike the first restart, made in town, this one comes inside a level, and the mode
        // doesn't outlive it.
        Restart();
        EnterLevel();
        Assert.False(HasMenu);
    }
}
