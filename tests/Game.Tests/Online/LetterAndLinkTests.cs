using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Rating;
using SparkVale.Game.Settings;
using SparkVale.Game.Social;

namespace SparkVale.Game.Tests.Online;

public sealed class LetterAndLinkTests : OnlineTest
{
    static RecordedUrls Opened => (RecordedUrls)Context.Current.Get<IUrlOpener>();

    [Fact]
    public void Gifts_wait_as_mail_and_are_paid_once_whenever_the_game_is_cut_off()
    {
        Begin();
        var (dust, coins) = (Me.GameCurrency, Me.PremiumCurrency);
        Server.Order("gift?type=game+currency&count=100");
        Server.Order("gift?type=premium+currency&count=5");
        Restart();
        CutOff();
        Click(Game.Hud[HudPlace.Mails].Button);
        Me.GameMails.AddMail(GameMails.MailType.AddedGameCurrency, "", 7); // comes while the box is open
        Press("ui_take");
        CutOff();
        Assert.Equal((dust + 107, coins + 5, false), (Me.GameCurrency, Me.PremiumCurrency, Me.GameMails.IsHaveMails));
    }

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
        Settings = new();
        Begin();
        DialogsManager.Show<SettingsWindow>();
        Pass(1);
        Assert.All(["settings_fb_connect", "settings_to_fb_group", "ui_settings_licence", "ui_settings_report"],
            term => Assert.Null(FindButton(term)));

        Settings = new() { Site = "https://vale.example/", Reports = "post@vale.example" };
        Restart();
        DialogsManager.Show<SettingsWindow>();
        Press("ui_settings_report");
        Language = "ru";
        Press("ui_settings_licence");
        Assert.StartsWith("mailto:post@vale.example?subject=Spark%20Vale%3a%20something", Opened[0], StringComparison.OrdinalIgnoreCase);
        Assert.All([$"town%20{Me.GameId}", $"network%20{SocialPlatformSelector.Instance.socialType}"], fact => Assert.Contains(fact, Opened[0]));
        Assert.Equal(("https://vale.example/licence-agreement-ru/", "a%20%2b"), (Opened[1], SettingsLinks.ConvertToUrl("a +")));
    }
}
