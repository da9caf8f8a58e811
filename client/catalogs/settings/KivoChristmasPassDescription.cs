using Purchase;
using SeasonalContent;
using Zorvik.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.ChristmasPass;

/// <summary>The rewards of one day of the holidays.</summary>
public sealed class ChristmasPassDay : StoredRecord
{
    [DtdSerializeField]
    internal int _openingKivoTicketsReward;

    [DtdSerializeField]
    internal int _openingResourcePointsReward;

    [DtdSerializeField]
    internal string _rewardUID = "";

    [DtdSerializeField]
    internal bool _isSpecialDay;

    public int OpeningKivoTicketsReward => _openingKivoTicketsReward;
    public int OpeningResourcePointsReward => _openingResourcePointsReward;
    public string RewardUID => _rewardUID;
    public bool IsSpecialDay => _isSpecialDay;

    /// <summary>Returns the day's main reward, which requires the pass; null, with a logged error, if there is none.</summary>
    public SpecializedPackDescription? GetRewardPack()
    {
        if (DatabaseManager.TryGetInstance is not { } database)
            return Fail("No database instance found.");
        if (database.GetCatalog<PurchaseCatalog>() is not { } catalog)
            return Fail("No purchase catalog found.");
        if (catalog.GetDescription() is not { } offers)
            return Fail("No purchase description found.");
        return offers.GetCustom(_rewardUID) as SpecializedPackDescription ?? Fail($"No pack with UID \"{_rewardUID}\" found.");
    }

    private static SpecializedPackDescription? Fail(string reason)
    {
        Logger.LogError(nameof(ChristmasPassDay), reason);
        return null;
    }
}

/// <summary>The holiday calendar, which has rewards for each day from December to January. The main rewards require a pass.</summary>
public sealed class KivoChristmasPassDescription : StoredRecord
{
    [DtdSerializeField]
    internal string _christmasPassShortCode = "";

    [DtdSerializeField]
    internal int _decemberStartDay = 10;

    [DtdSerializeField]
    internal int _januaryEndDay = 5;

    [DtdSerializeField]
    internal List<ChristmasPassDay> _days = [];

    /// <summary>The inventory item that gives the player the pass.</summary>
    public string ChristmasPassShortCode => _christmasPassShortCode;
    public int DecemberStartDay => _decemberStartDay;
    public int JanuaryEndDay => _januaryEndDay;
    public List<ChristmasPassDay> Days => _days;

    /// <summary>Returns whether a time is within the holidays, which end when `_januaryEndDay` begins.</summary>
    public bool IsChristmasPassOnGoing(DateTime timeReference) => GetDates(timeReference).Contains(timeReference);

    public DateTime GetDecemberStartDate() => Dates.Begin;

    public DateTime GetJanuaryEndDate() => Dates.End;

    public string GetJSParsableDecemberStartDate() => StringFormattingTools.GetJSParsableDateShort(GetDecemberStartDate());

    public string GetJSParsableJanuaryEndDate() => StringFormattingTools.GetJSParsableDateShort(GetJanuaryEndDate());

    /// <summary>Returns the date of a day, which is the day's key in the player's data.</summary>
    /// <param name="dayIndex">0 for the first day of the holidays.</param>
    public string GetDayDateAsUID(int dayIndex) => Dates.KeyOf(dayIndex);

    /// <summary>This year's holidays; in January, the ones that began last year.</summary>
    private HolidayDates Dates => GetDates(SeasonalManager.GetSeasonalUTCNow());

    private HolidayDates GetDates(DateTime moment) => HolidayDates.FromDate(moment, _decemberStartDay, _januaryEndDay);
}
