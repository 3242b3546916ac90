/*
 * Checks the letters in the mail box and the links that the game opens. Gifts are ordered on the
 * server, arrive through the bonus resources controller or a restart, and are paid only when the
 * take key of the mail window is pressed. Most of these tests therefore compare currency or
 * letters before and after, with lost answers, late answers or cut-offs in between. The link tests
 * set the settings before the game starts and read the addresses from a recording opener instead
 * of a browser.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Rating;
using SparkVale.Game.Settings;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.StandIn;

namespace SparkVale.Game.Tests.Online;

public sealed class LetterAndLinkTests : OnlineTest
{
    /// <summary>
    /// Looked up at each use, so it follows the context that is current after a restart. The cast
    /// fails if the game runs with another opener.
    /// </summary>
    static RecordedUrls Opened => (RecordedUrls)Context.Current.Get<IUrlOpener>();

    [Fact]
    public void Gifts_wait_as_mail_and_are_paid_once_whenever_the_game_is_cut_off()
    {
        Begin();
        var (dust, coins) = (Me.GameCurrency, Me.PremiumCurrency);
        Server.Order("gift?type=game+currency&count=100");
        Server.Order("gift?type=premium+currency&count=5");
        Restart();
        // The first cut-off falls between arrival and payment, the second right after payment. A
        // letter lost by the one or paid again after the other would break the sum: 100 + 7 = 107
        // dust, and 5 coins.
        CutOff();
        Click(Game.Hud[HudPlace.Mails].Button);
        Me.GameMails.AddMail(GameMails.MailType.AddedGameCurrency, "", 7); // comes while the box is open
        Press("ui_take");
        CutOff();
        Assert.Equal((dust + 107, coins + 5, false), (Me.GameCurrency, Me.PremiumCurrency, Me.GameMails.IsHaveMails));
    }

    [Theory]
    [InlineData(Fault.Cut, false), InlineData(Fault.Slow, false)]
    [InlineData(Fault.Slow, true)] // closed before the answer has come
    public void A_gift_outlives_its_answer_and_is_given_once(Fault fault, bool isCutOff)
    {
        Begin();
        int dust = Me.GameCurrency;
        Server.Order("gift?type=game+currency&count=100");
        Server.Faults.Set("activate_bonus_resource", fault);
        Io.ServerBonusResourcesController.CheckAddBonusResources();
        // The server must have had the request before the game is cut off, otherwise the case with
        // isCutOff would test a gift that was never asked for.
        WaitUntil(() => Server.Count("activate_bonus_resource") == 1);
        if (!isCutOff) Settle();
        // The first round may still have to fetch the gift whose answer was lost. The second shows
        // that a further start adds nothing: 100 dust, not 200.
        for (int times = 0; times < 2; times++)
        {
            CutOff();
            Settle();
        }
        Click(Game.Hud[HudPlace.Mails].Button);
        Press("ui_take");
        Assert.Equal((dust + 100, false), (Me.GameCurrency, Me.GameMails.IsHaveMails));
    }

    [Fact]
    public void A_gift_that_was_sent_while_the_window_was_minimised_is_there_when_it_comes_back()
    {
        Begin();
        Settle();
        Server.Order("gift?type=hammer&count=2");
        // With no delay the reply could be there before the clock jumps by an hour, and the wait
        // across the pause would go untested.
        Server.Tamper = (_, reply) => reply with { Delay = TimeSpan.FromSeconds(0.2) };
        Scene.Pause(true);
        Scene.Pause(false); // the game hears of it before the time has passed on its clock
        Skip(TimeSpan.FromHours(1));
        WaitUntil(() => Me.GameMails.IsHaveMails, patience: 5);
    }

    [Fact]
    public void Lists_that_come_together_give_each_gift_once()
    {
        Begin();
        var gifts = Io.ServerBonusResourcesController;
        Server.Order("gift?type=game+currency&count=100");
        // The server has handled the first request but the game gets no answer, so this gift must
        // be offered again and still be told apart from a new one.
        Server.Faults.Set("activate_bonus_resource", Fault.Cut);
        gifts.CheckAddBonusResources();
        Settle();
        Server.Order("gift?type=game+currency&count=7");
        Server.Records.Gifts.Reverse(); // the one whose answer was lost waits behind a new one
        Server.Faults.Set("activate_bonus_resource", Fault.Slow);
        gifts.CheckAddBonusResources();
        // The next check has to begin while this slow request is under way, so that two lists
        // holding the same gifts overlap.
        WaitUntil(() => Server.Count("activate_bonus_resource") == 2);
        gifts.CheckAddBonusResources();
        Settle();
        Assert.Equal([7, 100], Me.GameMails.Mails.Select(mail => mail.BonusCount).Order());
    }

    /// <summary>
    /// The number in endless is the index of the letter before which an hour-long one goes in. The
    /// loop ends at index 2, so 3 means that none is added. With 4 lives the first letter fills the
    /// box up and the second has to wait; with 0 lives both are used.
    /// </summary>
    [Theory]
    [InlineData(5, 3, "AddedLife AddedLife")]
    [InlineData(4, 3, "AddedLife")] // room for one takes a letter whole
    [InlineData(0, 3, "")]
    [InlineData(0, 0, "AddedLife AddedLife")] // endless ones leave room for none
    public void Lives_wait_in_the_box_while_none_is_missing(int lives, int endless, string left)
    {
        Begin();
        Me.EnergyState.ChangeEnergy(lives, forceDropTimer: true);
        int dust = Me.GameCurrency;
        // The currency letter stands between the two with lives, so a letter that has to wait must
        // not hold up the one behind it.
        GameMails.MailType[] letters = [GameMails.MailType.AddedLife, GameMails.MailType.AddedGameCurrency, GameMails.MailType.AddedLife];
        foreach (var (i, letter) in letters.Index())
        {
            if (i == endless) Me.GameMails.AddMail(GameMails.MailType.AddedEndlessLives, "", 60);
            Me.GameMails.AddMail(letter, "", 3);
        }
        Click(Game.Hud[HudPlace.Mails].Button);
        Press("ui_take");
        Assert.Equal((dust + 3, left), (Me.GameCurrency, string.Join(' ', Me.GameMails.Mails.Select(mail => mail.Type))));
        // Lives end at the maximum in each case, also when a letter of 3 meets room for one. One
        // message appears only if something was left behind.
        Assert.Equal((GameConfig.MaxLifeCount, left == "" ? 0 : 1), (Me.EnergyState.GetCurrentEnergy(), AlertMessage.All.Count));
        if (left == "") return;

        WaitUntil(() => IsTownAtRest);
        Click(Game.Hud[HudPlace.Mails].Button);
        Press("ui_take"); // nothing can be taken, so the list stays
        Pass(0.5);
        Picture("letters-that-wait");
        Assert.NotNull(FindButton("ui_take"));
    }

    [Fact]
    public void A_box_without_letters_closes_with_its_key()
    {
        Begin();
        // Announced before the window opens, because the box is opened here with no letters in it
        // and the game reports that as an error.
        Errors.Expect("Mails count can't be 0");
        UguiHud.Open("MailWindow");
        Press("ui_take");
        WaitUntil(() => !DialogsManager.IsAnyWindowActive());
    }

    /// <summary>
    /// The second number is how many pages are opened. Three stars open none and report an expected
    /// error instead, four open the store page once.
    /// </summary>
    [Theory, InlineData(3, 0), InlineData(4, 1)]
    public void Four_stars_lead_to_the_store(int stars, int pages)
    {
        Settings = new() { StorePage = "https://store.example/vale" };
        Begin();
        DialogsManager.Show<RateTheGameWindow>();
        if (pages == 0) Errors.Expect("Notification window not implemented;");
        ClickNamed($"star {stars}");
        Press("ui_rate_apply");
        Settle();
        Assert.Equal(pages, Opened.Count);
    }

    [Fact]
    public void The_settings_have_a_button_for_each_address_that_is_set()
    {
        // Empty settings give no address, so none of the four buttons may exist.
        Settings = new();
        Begin();
        DialogsManager.Show<SettingsWindow>();
        Pass(1);
        Assert.All(["settings_fb_connect", "settings_to_fb_group", "ui_settings_licence", "ui_settings_report"],
            term => Assert.Null(FindButton(term)));

        // The new settings are followed by a restart, and the window is opened again in the new
        // run.
        Settings = new() { Site = "https://vale.example/", Reports = "post@vale.example" };
        Restart();
        DialogsManager.Show<SettingsWindow>();
        Press("ui_settings_report");
        Language = "ru";
        Press("ui_settings_licence");
        // Case is ignored because the hex digits of an escape may be written either way, as in %3a
        // and %3A.
        Assert.StartsWith("mailto:post@vale.example?subject=Spark%20Vale%3a%20something", Opened[0], StringComparison.OrdinalIgnoreCase);
        Assert.All([$"town%20{Me.GameId}", $"network%20{SocialPlatformSelector.Instance.socialType}"], fact => Assert.Contains(fact, Opened[0]));
        // The language chosen just before shows in the licence address. A space has to become %20
        // and not a plus sign, since a mail program would show the plus as it stands.
        Assert.Equal(("https://vale.example/licence-agreement-ru/", "a%20%2b"), (Opened[1], SettingsLinks.ConvertToUrl("a +")));
    }
}
