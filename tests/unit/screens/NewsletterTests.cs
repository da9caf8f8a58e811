using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.Tests.Game;
using static GameManager;

namespace Zorvik.Tests.Screens;

/// <summary>The newsletter form in the main menu.</summary>
public sealed class NewsletterTests : ShippedGameTest
{
    private const string Shown = "askKivoNewsletterAfterUpdate12_5";

    [Fact]
    public void NewsletterFormRejectsInvalidAndTooRecentBirthdays()
    {
        KivoNewsletterSubscribeWidget form = Open();
        (string Date, bool IsValid)[] dates =
        [
            ("2000-04-30", true),
            ("2000-4-30", false),
            ("2001-02-29", false),
            ("1899-01-01", false),
            ("2000-13-01", false),
            ("2000-12-32", false),
            ($"{DateTime.Now.Year + 1}-01-01", false),
        ];
        foreach ((string date, bool isValid) in dates)
            Assert.True(isValid == Accepts(date), date);
        DateTime birthday = DateTime.Now.Date.AddYears(-13);
        Assert.Equal((true, false), (Accepts($"{birthday:yyyy-MM-dd}"), form._errorText.Enabled));
        Assert.Equal((false, true), (Accepts($"{birthday.AddDays(1):yyyy-MM-dd}"), form._errorText.Enabled));
        Assert.Equal((false, false), (Accepts("1990-02-30"), form._errorText.Enabled));
        Assert.True(Accepts("1990-01-01"));
        form._receiveAdditionalInfoToggle.IsOn = false;
        Assert.False(form._confirmButton.Interactable);

        bool Accepts(string date)
        {
            string[] parts = date.Split('-');
            form._firstNameInputField.Text = "Ada";
            form._lastNameInputField.Text = "Lark";
            form._emailInputField.Text = "ada@kivo.eu";
            form._birthdateYearInputField.Text = parts[0];
            form._birthdateMonthInputField.Text = parts[1];
            form._birthdateDayInputField.Text = parts[2];
            form._receiveAdditionalInfoToggle.IsOn = true;
            return form.TryValidInputData();
        }
    }

    [Theory]
    [InlineData("a@b.de", true)]
    [InlineData("a@b.c", false)]
    [InlineData("a@b.museum", false)]
    [InlineData("a@b", false)]
    [InlineData("a@b.co.u", true)]
    public void NewsletterFormChecksTheFormatOfEmailAddresses(string address, bool isValid) =>
        Assert.Equal(isValid, KivoNewsletterSubscribeWidget.IsEmailValid(address));

    [Fact]
    public void NewsletterIsOfferedTwiceAfterFixedNumbersOfWonDuels()
    {
        KivoNewsletterSubscribeWidget form = Open();
        form.Hide();
        ExternalServicesSettings service = DataAsset.Create<ExternalServicesSettings>();
        service._newsletterAddress = "https://news.invalid";
        service._newsletterKey = "0";
        int lessons = Database
            .DatabaseManager.Instance.GetCatalog<KivoGameSettingsCatalog>()!
            .Description!.KivoOnBoardingSettings.OnBoardingRacesCount;
        Preferences.Delete(Shown);
        Assert.False(Offers(lessons + 1));
        Assert.True(Offers(lessons + 2));
        Assert.False(Offers(lessons + 69));
        Assert.True(Offers(lessons + 70));
        Assert.False(Offers(lessons + 300));

        bool Offers(int won)
        {
            var player = (KivoPlayerProfile)Manager.PlayerProfile!;
            JSONNode json = JSONNode.Parse(Players.CreateNew().ToJsonString())!;
            json["ranking"]!["leagueTier"] = 5;
            json["ranking"]!["duelsWon"] = won;
            player.Ranking.SetFromJSON(json);
            form.TryAskForSubscription(5);
            bool isOpen = form.IsNewsletterPopupActive();
            form.Hide();
            return isOpen;
        }
    }

    private KivoNewsletterSubscribeWidget Open()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        KivoNewsletterSubscribeWidget form = KivoNewsletterSubscribeWidget.Instance;
        form.Show();
        return form;
    }
}
