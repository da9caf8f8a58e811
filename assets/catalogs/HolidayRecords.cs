using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs.ChristmasPass;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the holidays: the shop's offers and decoration, and the holiday pass.</summary>
internal static class HolidayRecords
{
    public const string Pass = "HOLIDAYPASS";

    /// <summary>From 10 December to 4 January, inclusive.</summary>
    private const int Days = 26;

    private const int FirstYear = 2026;
    private const int Years = 3;

    /// <summary>Returns the holidays of each planned year.</summary>
    public static IEnumerable<HolidaysDescription> BuildSeasons() =>
        Enumerable
            .Range(0, Years)
            .Select(static i =>
            {
                DateTime begin = new(FirstYear + i, 12, 10, 0, 0, 0, DateTimeKind.Utc);
                DateTime end = begin.AddDays(Days);
                return new HolidaysDescription(SeriesIds.Holidays + i)
                {
                    _name = $"Holidays {FirstYear + i}",
                    _holidaysAgents =
                    [
                        new HolidaysCashShopPack
                        {
                            _utcStart = begin,
                            _utcEnd = end,
                            _category = CashShopCategory.Item,
                            _modificationRules = [new HolidaysCashShopPack.PackModificationRule { _packIdToAdd = Pass }],
                        },
                        new HolidaysCashShopPack
                        {
                            _utcStart = begin,
                            _utcEnd = end,
                            _category = CashShopCategory.KivoTicket,
                            _modificationRules =
                            [
                                new HolidaysCashShopPack.PackModificationRule
                                {
                                    _packIdToRemove = "kivo.offer.tickets.small",
                                    _packIdToAdd = PurchaseRecords.HolidayTickets,
                                },
                            ],
                        },
                        new HolidaysCashShopTheme
                        {
                            _utcStart = begin,
                            _utcEnd = end,
                            _category = CashShopCategory.Item,
                            _backgroundBundlePath = SeasonPictures.Holidays,
                            _tabIconBundlePath = SeasonPictures.HolidaysMark,
                        },
                    ],
                };
            });

    public static KivoChristmasPassDescription BuildPass() =>
        new() { _christmasPassShortCode = Pass, _days = [.. Enumerable.Range(0, Days).Select(BuildDay)] };

    /// <summary>Creates a day of the holiday pass. Every seventh day and the last day are special.</summary>
    private static ChristmasPassDay BuildDay(int day)
    {
        bool isSpecial = day % 7 == 6 || day == Days - 1;
        bool isEven = day % 2 == 0;
        return new ChristmasPassDay
        {
            // The tickets or points are given before the actual present.
            _openingKivoTicketsReward =
                isSpecial ? 5
                : isEven ? 1
                : 0,
            _openingResourcePointsReward = isSpecial || isEven ? 0 : 100,
            _rewardUID =
                isSpecial ? PurchaseRecords.LargeHolidayPack
                : isEven ? PurchaseRecords.PartsHolidayPack
                : PurchaseRecords.PointsHolidayPack,
            _isSpecialDay = isSpecial,
        };
    }
}
