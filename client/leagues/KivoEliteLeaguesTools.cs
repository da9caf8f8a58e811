using System.Globalization;
using Purchase;
using SeasonalContent;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Event;
using Zorvik.Localization;

namespace Zorvik.Kivo.Tools;

/// <summary>Finds the season of the elite league, and the icons and rewards of its tiers. Methods without a date use the current date.</summary>
public static class KivoEliteLeaguesTools
{
    public const char SEASON_PARTITION_CODE_SEPARATOR = '-';

    /// <summary>Any day in the middle of the month.</summary>
    private const int MiddleDay = 15;

    private static readonly string[] _icons = [TextIcon.ELITE_1, TextIcon.ELITE_2, TextIcon.ELITE_3, TextIcon.ELITE_4];

    // The last values for which a warning was logged. Repeated requests don't log it again.
    private static string? _invalidCode;
    private static int? _tierWithoutPack;

    // Cached, because they're read every second and change only once a month.
    private static (int Year, int Month, string Code) _season = (0, 0, "");
    private static (string Name, int Year, char Separator, string Title) _title = ("", 0, ' ', "");

    static KivoEliteLeaguesTools() =>
        GameLoop.Ended += static () =>
        {
            _invalidCode = null;
            _tierWithoutPack = null;
        };

    private static DateTime Now => SeasonalManager.GetSeasonalUTCNow();

    /// <inheritdoc cref="EliteSeasons.GetCurrentSeasonMonth"/>
    public static DateTime GetCurrentSeasonMonth() => EliteSeasons.GetCurrentSeasonMonth(Now);

    public static TimeSpan GetSeasonRemainingTime() => GetSeasonRemainingTime(Now);

    public static TimeSpan GetSeasonRemainingTime(DateTime referenceDate) => EliteSeasons.GetSeasonEndDate(referenceDate) - referenceDate;

    /// <inheritdoc cref="EliteSeasons.GetSeasonPartitionCode"/>
    public static string GetSeasonPartitionCode()
    {
        DateTime now = Now;
        DateTime month = EliteSeasons.GetCurrentSeasonMonth(now);
        if ((_season.Year, _season.Month) != (month.Year, month.Month))
            _season = (month.Year, month.Month, EliteSeasons.GetSeasonPartitionCode(now));
        return _season.Code;
    }

    /// <summary>Returns a day in the season's month, or <see cref="DateTime.MinValue"/> if the code is invalid.</summary>
    public static DateTime GetSeasonMonthFromPartitionCode(string partitionCode)
    {
        if (
            partitionCode.Split(SEASON_PARTITION_CODE_SEPARATOR) is [var yearText, var monthText]
            && Read(yearText) is { } year
            && Read(monthText) is { } month
            && year >= DateTime.MinValue.Year
            && year <= DateTime.MaxValue.Year
            && month < 12
        )
            return new DateTime(year, month + 1, MiddleDay);
        if (_invalidCode != partitionCode)
            Logger.LogWarning(nameof(KivoEliteLeaguesTools), $"Partition code {partitionCode} is invalid");
        _invalidCode = partitionCode;
        return DateTime.MinValue;

        static int? Read(string text) =>
            int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : null;
    }

    /// <summary>Returns the name of a season: a month and a year, such as "March 2020".</summary>
    public static string GetLocalizedSeasonMonthTitle(char separator) => GetLocalizedSeasonMonthTitle(Now, separator);

    /// <inheritdoc cref="GetLocalizedSeasonMonthTitle(char)"/>
    public static string GetLocalizedSeasonMonthTitle(DateTime referenceDate, char separator)
    {
        if (LanguageManager.TryGetInstance is not { } language)
            return Refuse("Unable to get a DateTimeLocalization");
        if (language.DateTimeLocHelper == null)
            return Refuse("DateTimeLocalization retrieved is null");
        DateTime month = EliteSeasons.GetCurrentSeasonMonth(referenceDate);
        string name = language.DateTimeLocHelper.GetLocalizedMonth(month.Month) ?? "";
        if ((_title.Name, _title.Year, _title.Separator) == (name, month.Year, separator))
            return _title.Title;
        // Capitalize the month, because some languages don't.
        string large = name.Length > 0 ? char.ToUpper(name[0], CultureInfo.CurrentCulture) + name[1..] : name;
        _title = (name, month.Year, separator, $"{large}{separator}{month.Year.ToString(CultureInfo.InvariantCulture)}");
        return _title.Title;

        static string Refuse(string reason)
        {
            Logger.LogWarning(nameof(KivoEliteLeaguesTools), reason);
            return "";
        }
    }

    /// <summary>Returns the rewards for a season in this tier.</summary>
    public static SpecialEventPackDescription? GetRewardsForLeague(int eliteLeagueTier)
    {
        DatabaseManager? data = DatabaseManager.TryGetInstance;
        if (
            data?.GetCatalog<KivoLeagueCatalog>()?.Description is not { } leagues
            || data.GetCatalog<PurchaseCatalog>()?.Description is not { } goods
        )
        {
            Logger.LogError(nameof(KivoEliteLeaguesTools), "Unable to fetch Catalog data");
            return null;
        }
        if (leagues.GetEliteLeague(eliteLeagueTier, clampEliteLeagueIndex: true) is not { } tier)
        {
            Logger.LogError(nameof(KivoEliteLeaguesTools), "Returned elite league is null");
            return null;
        }
        var pack = goods.GetCustom(tier.SeasonRewardShopUID.ToString(CultureInfo.InvariantCulture)) as SpecialEventPackDescription;
        if (pack is null && _tierWithoutPack != eliteLeagueTier)
        {
            Logger.LogWarning(
                nameof(KivoEliteLeaguesTools),
                $"A season in elite league {eliteLeagueTier} has no pack {tier.SeasonRewardShopUID}"
            );
            _tierWithoutPack = eliteLeagueTier;
        }
        return pack;
    }

    /// <summary>Returns the icon of a tier from 1 to 4 for use in texts.</summary>
    /// <param name="isTinted">Whether the icon has the colour of the text.</param>
    public static string GetEliteIcon(int eliteLeagueTier, bool isTinted)
    {
        if (eliteLeagueTier < 1 || eliteLeagueTier > _icons.Length)
        {
            Logger.Log(nameof(KivoEliteLeaguesTools), $"Elite League {eliteLeagueTier} have no icon");
            return "";
        }
        string icon = _icons[eliteLeagueTier - 1];
        return isTinted ? icon.Insert(icon.LastIndexOf('>'), " tint") : icon;
    }
}
