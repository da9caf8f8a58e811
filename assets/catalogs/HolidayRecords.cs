using Purchase;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs.ChristmasPass;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes the pass of the holidays and the packs that its days give.</summary>
internal static class HolidayRecords
{
    private const string Pass = "HOLIDAYPASS", SmallPack = "kivo.holiday.small", LargePack = "kivo.holiday.large";

    /// <summary>From the 10th of December to the 5th of January, the last day included.</summary>
    private const int Days = 27;

    public static KivoChristmasPassDescription BuildPass() => new()
    {
        _christmasPassShortCode = Pass, _days = [.. Enumerable.Range(0, Days).Select(BuildDay)],
    };

    public static PurchaseCatalogData BuildPacks() => new()
    {
        Description = new PurchaseDescription
        {
            _uniqueID = SeriesIds.Purchases,
            _customDescriptions =
            [
                new SpecializedPackDescription
                {
                    _uniqueID = SmallPack, _name = "Holiday pack", _packType = SpecializedPackType.ResourcePoints, _resourcePoints = 100,
                },
                new SpecializedPackDescription
                {
                    _uniqueID = LargePack, _name = "Large holiday pack", _packType = SpecializedPackType.KivoTickets, _kivoCredits = 20,
                },
            ],
        },
    };

    /// <summary>Every seventh day is special, and so is the last.</summary>
    private static ChristmasPassDay BuildDay(int day)
    {
        bool isSpecial = day % 7 == 6 || day == Days - 1;
        return new ChristmasPassDay
        {
            _openingKivoTicketsReward = isSpecial ? 10 : 2, _openingResourcePointsReward = 50 + 10 * day,
            _rewardUID = isSpecial ? LargePack : SmallPack, _isSpecialDay = isSpecial,
        };
    }
}
