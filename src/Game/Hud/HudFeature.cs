/*
 * Wires the town's HUD into the scene and fills it with elements, each made of a place, a builder
 * and a rule for its presence. Install creates the HUD under an inactive node, registers it in the
 * context, ties it to the synchronizer and the flight, and then puts in the counters, the player's
 * own buttons, the way home and the avatar. After that the node is switched on with a loaded town
 * and off with a cleared one.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Accounts;
using SparkVale.Game.Player;
using SparkVale.Game.Settings;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Game.Hud;

/// <summary>Builds the HUD with the buttons that every town has. Features after this one in the list can put in their own.</summary>
public sealed class HudFeature : IFeature
{
    UguiHud hud = null!;
    Avatar avatar = null!;

    /// <summary>
    /// The quest manager must be in the context before this runs, and the hud field must be set
    /// before PutOwnButtons, which uses it.
    /// </summary>
    public void Install(Main game)
    {
        var story = Context.Current.Get<GameQuestsManager>();
        var node = game.Scene.Get(Layer.Hud).Add(new Node("Hud") { IsActive = false });
        hud = Context.Current.Add(node.Add(new UguiHud(node, game.Town, story)));
        Context.Current.Add<ITownHud>(hud);
        game.Synchronizer.TownShown += _ => hud.Activate();
        game.Flight.Landed += () =>
        {
            if (game.Synchronizer.IsSynchronizeStarted) hud.Activate(); // back from a level it does not wait for the last clouds
        };
        game.Synchronizer.TownLeft += hud.Leave;

        HudCounters.PutInto(hud);
        PutOwnButtons(story, game.Town);
        hud.Put(HudPlace.Home, node => HomeKey(node, game.Town), () => UguiHud.IsVisiting);
        hud.Put(HudPlace.Avatar, node => avatar = AvatarOn(node), () => State.Current.IsFriend);
    }

    /// <summary>
    /// The avatar field is filled by the builder given to the HUD in Install, so that must have run
    /// first.
    /// </summary>
    public void ProfileReady(GameState shown) => avatar.friend = shown.Friend;
    public void TownLoaded(Town town) => hud.Node.IsActive = true;
    public void TownCleared() => hud.Node.IsActive = false;

    void PutOwnButtons(GameQuestsManager story, Town town)
    {
        var puzzle = Context.Current.Add(new PuzzleButton(story, town));
        hud.Put(HudPlace.Puzzle, puzzle.Build, puzzle.IsWanted);
        var play = Context.Current.Add(new QuestButtonUGUI(story));
        hud.Put(HudPlace.Quests, play.Build, () => play.IsWanted(hud));

        var store = hud.Put(HudPlace.Store, "bag", "DecorShopWindow", () => UguiHud.IsUnlockedBy(Tutorial.Type.Decoration)).Button;
        store.Node.Add(new PrizeTarget(new("store")));
        store.Node.Add(new Node("label", 0, 30) { Scale = new(0.72f) }).Tag("hud_store", 0, 0, room: 100);

        var mails = hud.Put(HudPlace.Mails, "mail", "MailWindow", () => !UguiHud.IsVisiting && State.Player.GameMails.IsHaveMails);
        mails.Button.Node.Badge(new(NumberText.Of(() => State.Player.GameMails.Mails.Count, count => $"{count}")), 23, -23);

        // Escape calls PutBack on the bottom panel and not the settings window. The home key
        // listens to Escape too, but the two rules are opposites: this one holds at home, that one
        // on a visit.
        hud.Put(HudPlace.Settings, node => node.RoundKey(0, 0, "gear", DialogsManager.Show<SettingsWindow>), () => !UguiHud.IsVisiting)
            .Button.Node.Add(new Shortcut(Key.Escape, hud.BottomPanel.PutBack));

        // Only a tutorial brings these in.
        hud.Put(HudPlace.Leaderboards, "star", "LeaderboardWindow", () => false);
        // With a rule that is false, HudElement.Arrange keeps it present only while IsRevealed is
        // set, as HudElementSmoothSwitcher.Slide does.
        hud.Put(HudPlace.Achievements, "star", "AchievementsWindow", () => false);
    }

    static Avatar AvatarOn(Node node)
    {
        var picture = node.Add(new Node("picture", -10, 28));
        return picture.Add(new Avatar(picture));
    }

    /// <summary>The way back from a visit, with the player's house on it.</summary>
    static void HomeKey(Node node, Town town)
    {
        var large = node.Add(new Node("large", 30, -6) { Scale = new(1.6f) });
        var key = large.ThingKey(0, 0, PutHouse, GoHome);
        key.Node.Add(new Shortcut(Key.Escape));
        key.Node.Add(new Node("label", 0, 31) { Scale = new(0.72f) }).Tag("ui_visit_home", 0, 0, room: 120);

        void PutHouse(Node cap)
        {
            // If the map's content has no such object, the key has no picture but still leads
            // home.
            if (town.Map.Content.FindObject("b_playerHouse") is { } house) cap.Add(new MapObjectIcon(house, 1, new(-23, -25, 23, 19)));
        }

        static void GoHome()
        {
            Analytics.SendButton("Leaderboard", "home");
            State.SwitchToPlayer();
        }
    }
}
