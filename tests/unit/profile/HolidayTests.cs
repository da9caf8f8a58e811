using Database;
using Purchase;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.ChristmasPass;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Tests.Localization;

namespace Zorvik.Tests.Profile;

public sealed class HolidayTests : GameTest
{
    [Fact]
    public void ChristmasCalendarWaitsForCatalogsAndHidesMissingDays()
    {
        var database = new SceneObject("Database").AddComponent<DatabaseManager>();
        var settings = DataAsset.Create<KivoGameSettingsCatalog>();
        var offers = DataAsset.Create<PurchaseCatalog>();
        database.Catalogs.AddRange([settings, offers]);
        var calendar = new KivoChristmasPassProfile();
        int year = new KivoChristmasPassDescription().GetDecemberStartDate().Year;
        string days = $$"""{ "christmasPassProfile": { "{{year}}-12-30": 2, "{{year}}-12-31": 1 } }""";
        Assert.True(calendar.SetFromJSON(new JSONClass()));
        Assert.True(calendar.SetFromJSON(JSONNode.Parse(days)));
        Assert.False(calendar.Available);

        settings.SetDescription(
            new KivoGameSettingsDescription(1)
            {
                _kivoChristmasPassDescription = new KivoChristmasPassDescription
                {
                    _decemberStartDay = 30,
                    _days = [new() { _rewardUID = "box", _openingKivoTicketsReward = 2 }, new() { _rewardUID = "box" }, new()],
                },
            }
        );
        offers.SetDescription(
            new PurchaseDescription { _customDescriptions = [new SpecializedPackDescription { _uniqueID = "box", _kivoCredits = 20 }] }
        );
        settings.IsCatalogLoaded = true;
        offers.IsCatalogLoaded = true;
        calendar.SetFromJSON(JSONNode.Parse(days));
        ExpectError($"no {year + 1}-01-01 key found");
        Assert.Equal(
            [(30, DayState.Collected), (31, DayState.Available), (1, DayState.Hidden)],
            calendar.Days.Select(static day => (day.Date.Day, day.State))
        );
        Assert.True(calendar.IsDaySmallRewardCredits(0));
        Assert.False(calendar.IsDaySmallRewardCredits(1));
        Assert.Equal(20, calendar.GetDayQuantity(1));
        Assert.Equal("<size=200%><sprite=3 tint=1></size>", calendar.GetDayTitleText(1));
        Assert.True(calendar.IsChristmasPassOnGoing(new DateTime(2021, 1, 5)));
        Assert.False(calendar.IsChristmasPassOnGoing(new DateTime(2021, 1, 5, 0, 0, 1)));
        Assert.Equal(0, calendar.GetDayQuantity(7));

        // The title of a day with a single item is the item's translated name.
        database.Catalogs.Add(TestTexts.Load(("CUSTOMISATION_9", "Sunrise")));
        offers.SetDescription(
            new PurchaseDescription
            {
                _customDescriptions =
                [
                    new SpecializedPackDescription
                    {
                        _uniqueID = "box",
                        _packType = SpecializedPackType.Item,
                        _itemUID = "9",
                    },
                ],
                _itemDescriptionsDico =
                {
                    ["9"] = new ItemDescription
                    {
                        _uniqueID = "9",
                        _type = PurchaseType.Livery,
                        _name = "Work in progress",
                    },
                },
            }
        );
        Assert.Equal((-1, "Sunrise"), (calendar.GetDayQuantity(1), calendar.GetDayTitleText(1)));
        ClearErrors();
    }
}
