/*
 * Keeps the shop's date-based and league-based promotions, plus notification times and rotation
 * durations that are returned as stored. Nothing here sorts the date-based list by itself, so
 * SortDateBasedPromoDescription must run before code relies on its order, and again after entries
 * are added. League promotions are searched in list order by GetLeaguePack.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

/// <summary>The shop's discounts, and the times of the notifications about them.</summary>
public sealed class KivoShopPromoSettingsDescription : StoredRecord
{
    /// <summary>
    /// Compares start dates only, unlike CompareTo of the promotions, which also ranks by duration.
    /// List.Sort is unstable, so promotions that start on the same day can end up in either order.
    /// </summary>
    private static readonly Comparison<KivoDateBasedPromoDescription> _byStartDate = static (a, b) => a.StartDate.CompareTo(b.StartDate);

    [DtdSerializeField]
    internal List<KivoDateBasedPromoDescription> _dateBasedPromoDescriptions = [];

    [DtdSerializeField]
    internal List<KivoLeagueBasedPromoDescription> _leaguePackPromoDescriptions = [];

    // The times of notifications, in local time.
    [DtdSerializeField]
    internal int _localHourOfDailyNotification = 9;

    /// <summary>
    /// Left at 0, so the default time is 9:00.
    /// </summary>
    [DtdSerializeField]
    internal int _localMinuteOfDailyNotification;

    [DtdSerializeField]
    internal int _localHourOfWeeklyNotification = 9;

    [DtdSerializeField]
    internal int _localMinuteOfWeeklyNotification;

    /// <summary>Number of hours after which the cars of another team are on offer.</summary>
    [DtdSerializeField]
    internal int _mediumTierTeamBundleRotationDuration;

    [DtdSerializeField]
    internal int _lowTierTeamBundleRotationDuration; // Stored; nothing reads it.

    public List<KivoDateBasedPromoDescription> DateBasedPromoDescription => _dateBasedPromoDescriptions;
    public List<KivoLeagueBasedPromoDescription> LeaguePackPromoDescriptions => _leaguePackPromoDescriptions;
    public int LocalHourOfDailyNotification => _localHourOfDailyNotification;
    public int LocalMinuteOfDailyNotification => _localMinuteOfDailyNotification;
    public int LocalHourOfWeeklyNotification => _localHourOfWeeklyNotification;
    public int LocalMinuteOfWeeklyNotification => _localMinuteOfWeeklyNotification;
    public int MediumTierTeamBundleRotationDuration => _mediumTierTeamBundleRotationDuration;
    public int LowTierTeamBundleRotationDuration => _lowTierTeamBundleRotationDuration;

    /// <summary>
    /// The first match wins: if two promotions have league 3, the later one is never returned. The
    /// result is null if the league has none.
    /// </summary>
    public KivoLeagueBasedPromoDescription? GetLeaguePack(int leagueTier)
    {
        foreach (KivoLeagueBasedPromoDescription promotion in _leaguePackPromoDescriptions)
            if (promotion.League == leagueTier)
                return promotion;
        return null;
    }

    /// <summary>
    /// Sorts in place, so the list that DateBasedPromoDescription returns is reordered too. Don't
    /// call it inside a foreach over that list, as the enumerator would then throw.
    /// </summary>
    public void SortDateBasedPromoDescription() => _dateBasedPromoDescriptions.Sort(_byStartDate);
}
