using Zorvik.Kivo.Catalogs.ChristmasPass;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes the pass of the holidays.</summary>
internal static class HolidayRecords
{
    public const string Pass = "HOLIDAYPASS";

    /// <summary>From the 10th of December to the 5th of January, the last day included.</summary>
    private const int Days = 27;

    public static KivoChristmasPassDescription BuildPass() => new()
    {
        _christmasPassShortCode = Pass, _days = [.. Enumerable.Range(0, Days).Select(BuildDay)],
    };

    /// <summary>Every seventh day is special, and so is the last.</summary>
    private static ChristmasPassDay BuildDay(int day)
    {
        bool isSpecial = day % 7 == 6 || day == Days - 1;
        return new ChristmasPassDay
        {
            _openingKivoTicketsReward = isSpecial ? 10 : 2, _openingResourcePointsReward = 50 + 10 * day,
            _rewardUID = isSpecial ? PurchaseRecords.LargeHolidayPack : PurchaseRecords.SmallHolidayPack, _isSpecialDay = isSpecial,
        };
    }
}
