using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs.ChristmasPass;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes the holidays: what the shop has and looks like then, and their pass.</summary>
internal static class HolidayRecords
{
    public const string Pass = "HOLIDAYPASS";

    /// <summary>From the 10th of December to the 4th of January, the last day included.</summary>
    private const int Days = 26;

    private const int FirstYear = 2026, Years = 3;

    /// <summary>Holidays for as many Decembers as the calendar knows.</summary>
    public static IEnumerable<HolidaysDescription> BuildSeasons() => Enumerable.Range(0, Years).Select(static i =>
    {
        DateTime begin = new(FirstYear + i, 12, 10, 0, 0, 0, DateTimeKind.Utc), end = begin.AddDays(Days);
        return new HolidaysDescription(SeriesIds.Holidays + i)
        {
            _name = $"Holidays {FirstYear + i}",
            _holidaysAgents =
            [
                new HolidaysCashShopPack
                {
                    _utcStart = begin, _utcEnd = end, _category = CashShopCategory.Item,
                    _modificationRules = [new HolidaysCashShopPack.PackModificationRule { _packIdToAdd = Pass }],
                },
                new HolidaysCashShopPack
                {
                    _utcStart = begin, _utcEnd = end, _category = CashShopCategory.KivoTicket,
                    _modificationRules = [new HolidaysCashShopPack.PackModificationRule { _packIdToRemove = "kivo.offer.tickets.small", _packIdToAdd = PurchaseRecords.HolidayTickets }],
                },
                new HolidaysCashShopTheme
                {
                    _utcStart = begin, _utcEnd = end, _category = CashShopCategory.Item,
                    _backgroundBundlePath = SeasonPictures.Holidays, _tabIconBundlePath = SeasonPictures.HolidaysMark,
                },
            ],
        };
    });

    public static KivoChristmasPassDescription BuildPass() => new()
    {
        _christmasPassShortCode = Pass, _days = [.. Enumerable.Range(0, Days).Select(BuildDay)],
    };

    /// <summary>Every seventh day is special, and so is the last.</summary>
    private static ChristmasPassDay BuildDay(int day)
    {
        bool isSpecial = day % 7 == 6 || day == Days - 1, isEven = day % 2 == 0;
        return new ChristmasPassDay
        {
            // In front of the gifts there are tickets or points.
            _openingKivoTicketsReward = isSpecial ? 5 : isEven ? 1 : 0, _openingResourcePointsReward = isSpecial || isEven ? 0 : 100,
            _rewardUID = isSpecial ? PurchaseRecords.LargeHolidayPack : isEven ? PurchaseRecords.PartsHolidayPack : PurchaseRecords.PointsHolidayPack, _isSpecialDay = isSpecial,
        };
    }
}
