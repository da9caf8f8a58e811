using System.Globalization;
using Purchase;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using static Zorvik.Common.FormatHelper;

namespace Zorvik.Tests.Ui;

public sealed class FormatTests : GameTest
{
    private static readonly string _ticket = GetConsumableIcon(Consumable.KivoTicket);
    private static readonly string _point = GetConsumableIcon(Consumable.ResourcePoint);

    [Fact]
    public void PricesAreFormattedWithTheirCurrencies()
    {
        Assert.Equal($"50 {_ticket}", FormatPrice(Consumable.KivoTicket, 50f, false));
        Assert.Equal($"2 {_point}", FormatPrice(Consumable.ResourcePoint, 2.5f, false));
        Assert.Equal("7 Count", FormatPrice(Consumable.Count, 7f, false));
        Assert.Equal("", FormatPrice(Consumable.XP, 0f, false));
        Assert.Equal("-", FormatPrice(Consumable.XP, 0f, true));

        // Currencies whose sum is zero aren't listed.
        List<Reward> rewards =
        [
            new(Consumable.ResourcePoint, 60),
            new(Consumable.XP, 3),
            new(Consumable.KivoTicket, 5),
            new(Consumable.ResourcePoint, 40),
            new(Consumable.XP, -3),
        ];
        Assert.Equal(
            $"100 {_point}<space=1e>5 {_ticket}",
            FormatPrice(rewards, ConsumablesSeparator.MinSpace, ConsumablesFormatting.Default, false)
        );
        Assert.Equal($"{_point}\n{_ticket}", FormatPrice(rewards, ConsumablesSeparator.LineBreak, ConsumablesFormatting.OnlySymbol, false));
        Assert.Equal(
            "100 ResourcePoint<space=3e>5 KivoTicket",
            FormatPrice(rewards, ConsumablesSeparator.LargeSpace, ConsumablesFormatting.LitteralCurrency, false)
        );
        Assert.Throws<ArgumentOutOfRangeException>(() => FormatPrice(rewards, 0, (ConsumablesFormatting)9, false));
        Assert.Equal("", GetFormattedSeparator((ConsumablesSeparator)9));
    }

    [Fact]
    public void BundleContentListsRewardsAndItems()
    {
        var catalog = DataAsset.Create<PurchaseCatalog>();
        var bundle = new BundleDescription
        {
            _uniqueID = "box",
            _name = "Box",
            _rewards = [new(Consumable.XP, 10)],
        };
        bundle.SetDefaultPrice(Consumable.KivoTicket, 12f);
        catalog.Description = new PurchaseDescription
        {
            _bundleDescriptionsDico = new() { ["box"] = bundle },
            _itemDescriptionsDico = new()
            {
                ["wing"] = new() { _uniqueID = "wing", _name = "Wing" },
            },
        };
        new SceneObject("database").AddComponent<Database.DatabaseManager>().Catalogs = [catalog];
        var purchase = new QuorPurchaseContext(bundle, count: 2);
        Assert.Equal($"24 {_ticket}", FormatPrice(purchase, ConsumablesSeparator.None, ConsumablesFormatting.Default, true));
        Assert.Equal(
            $"20 {GetConsumableIcon(Consumable.XP)}\n2x Wing\nBox\n",
            FormatBundleContent(purchase, ["wing", "box", "nothing", "wing"], ConsumablesSeparator.LineBreak, ConsumablesFormatting.Default)
        );
    }

    [Theory]
    [InlineData("4.99", "USD", "$4.99")]
    [InlineData("1234567.891", "USD", "$1,234,567.89")]
    [InlineData("1234.5", "EUR", "1,234.50€")]
    [InlineData("600.5", "JPY", "¥601")]
    [InlineData("4.99", "ILS", "4.99\t₪")]
    [InlineData("4.99", "NGN", "\t₦4.99")]
    [InlineData("4.99", "AED", "4.99Dhs")]
    [InlineData("4.99", "XYZ", "4.99")]
    [InlineData("4.99", null, "4.99")]
    [InlineData("0", "USD", "")]
    public void CurrencySignIsPlacedByCurrencyCode(string amount, string? code, string expected)
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        Assert.Equal(expected, FormatISOPrice(decimal.Parse(amount, CultureInfo.InvariantCulture), code, false));
    }

    [Fact]
    public void TimesPointsAndDistancesAreFormatted()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        (float Seconds, string Text)[] cases = [(0f, "00:00:00"), (59.999f, "00:59:99"), (83.456f, "01:23:45"), (6000f, "100:00:00")];
        foreach ((float seconds, string text) in cases)
            Assert.Equal(text, FormatMMSSMSMS(seconds));
        Assert.Equal(0f, FormatLeaguePoints(0.5));
        Assert.Equal(2f, FormatLeaguePoints(1.5));
        Assert.Equal(-4f, FormatEventPoints(-3.5f));
        Assert.Equal(4.99f, ConvertValueToCommercialPrice(5f), 4);
        Assert.Equal(4.99f, ConvertValueToCommercialPrice(4.2f), 4);

        Assert.Equal("5.30 Km", FormatDistance(5.3f, "0.00", true));
        Assert.Equal("5 Km", FormatDistanceToInt(5.3f, true));
        var player = new KivoPlayerProfile();
        player.PreferencesProfile.SpeedUnitValue = SpeedUnit.MPH;
        new SceneObject("game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = player;
        Assert.Equal("4.00 mi", FormatDistance(5.3f, "0.00", true));
        Assert.Equal("3.29 mi", FormatDistance(5.3f, "0.00", false));
        Assert.Equal(("4 mi", "3 mi"), (FormatDistanceToInt(5.3f, true), FormatDistanceToInt(5.3f, false)));
        // Car statistics are formatted separately, and use the player's unit, too.
        var figures = new VehicleStatisticsSettings();
        Assert.Equal("203<size=20> mph", figures.GetStringSpeedValue(326f, 20f));
        Assert.Equal("73<size=20> ft", figures.GetStringBrakeValue(22.3f, 20f));
        // Values are rounded in km/h and metres before they are converted, so that all screens show the same numbers.
        Assert.Equal(figures.GetStringSpeedValue(332f, 20f), figures.GetStringSpeedValue(332.5f, 20f));
        Assert.Equal(figures.GetStringBrakeValue(22.4f, 20f), figures.GetStringBrakeValue(22.41f, 20f));
    }
}
