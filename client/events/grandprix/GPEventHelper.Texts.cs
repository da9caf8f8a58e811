using System.Globalization;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;

namespace Zorvik.Kivo.Event;

// Texts and colours for grands prix.
public static partial class GPEventHelper
{
    private const float POINTS_TO_SHOW_FACTOR = 1f;
    private const string ShortPoints = "GPEVENTS_SHORT_POINTS";

    public static int GetGPPointToShow(int points) => (int)MathF.Floor(points * POINTS_TO_SHOW_FACTOR);

    public static string ComputePointsLocalizedText(double points) => (int)points < 1 ? " --- " : $"{(int)points}{PointsSuffix}";

    public static string GetSerieTypeNameLocalized(GPEventSerieType serieType) =>
        Translate(
            serieType switch
            {
                GPEventSerieType.Practice => "GPEVENTS_SERIES_TYPE_PRACTICE",
                GPEventSerieType.Qualification => "GPEVENTS_SERIES_TYPE_QUALIF",
                GPEventSerieType.Race => "GPEVENTS_SERIES_TYPE_RACE",
                _ => LogInvalidSerie(serieType),
            }
        );

    public static string GetSerieImprovementTitleLocalized(GPEventSerie serie) =>
        Translate(
            serie.SerieType switch
            {
                GPEventSerieType.Practice => "GPEVENTS_SCORE_IMPOVEMENT_TITLE_PRACTICE",
                GPEventSerieType.Qualification => "GPEVENTS_SCORE_IMPOVEMENT_TITLE_QUALIFYING",
                GPEventSerieType.Race => "GPEVENTS_SCORE_IMPOVEMENT_TITLE_RACE",
                _ => LogInvalidSerie(serie.SerieType),
            }
        );

    /// <summary>Returns the text that explains how many points a player gets for being one second faster.</summary>
    public static string GetSerieImprovementExplanationLocalized(GPEventSerie serie)
    {
        string key = serie.SerieType switch
        {
            GPEventSerieType.Practice => "GPEVENTS_SCORE_IMPOVEMENT_EXPLANATION_PRACTICE",
            GPEventSerieType.Qualification => "GPEVENTS_SCORE_IMPOVEMENT_EXPLANATION_QUALIFYING",
            GPEventSerieType.Race => "GPEVENTS_SCORE_IMPOVEMENT_EXPLANATION_RACE",
            _ => LogInvalidSerie(serie.SerieType),
        };
        if (LocalizationTools.Texts?.HasString(key) != true)
        {
            Logger.LogError(nameof(GPEventHelper), $"Localization catalog is null or doesn't have string : {key}");
            return "";
        }
        long second = GrandPrixPoints.CountMilliseconds(1f);
        int points =
            serie.SerieType == GPEventSerieType.Race
                ? GrandPrixPoints.ForRace([], 0, second, serie.PointsBonusSecondary, 0)
                : GrandPrixPoints.ForQualifying(0, second, serie.PointsBonus, 0);
        return LocalizationTools
            .GetText(key)
            .Replace("%%time%%", "1<sub>s</sub>", StringComparison.Ordinal)
            .Replace("%%points%%", string.Create(CultureInfo.InvariantCulture, $"+{points}{PointsSuffix}"), StringComparison.Ordinal);
    }

    /// <summary>Returns the ID of the text for a part of a grand prix.</summary>
    public static string GetSerieTypeStepNameLocalizedUID(GPEventSerieType serieType, bool finished) =>
        serieType switch
        {
            GPEventSerieType.Qualification => finished ? "GPEVENTS_QUALIFYING_COMPLETED" : "GPEVENTS_QUALIFYING_PART",
            GPEventSerieType.Race => finished ? "GPEVENTS_RACE_COMPLETED" : "GPEVENTS_RACE_PART",
            _ => LogInvalidSerie(serieType),
        };

    public static string GetRewardQualityNameLocalized(RewardQuality quality)
    {
        string key = quality switch
        {
            RewardQuality.BRONZE => "COMMON_BRONZE",
            RewardQuality.SILVER => "COMMON_SILVER",
            RewardQuality.GOLD => "COMMON_GOLD",
            RewardQuality.NONE => "GPEVENTS_NO_TIER",
            _ => "",
        };
        if (key.Length == 0)
            Logger.LogError(nameof(GPEventHelper), $"Unmanaged reward quality type : {quality}");
        return Translate(key);
    }

    public static Color GetRewardQualityColor(RewardQuality quality) =>
        quality switch
        {
            RewardQuality.BRONZE => KivoConstants.BRONZE_COLOR,
            RewardQuality.SILVER => KivoConstants.SILVER_COLOR,
            RewardQuality.GOLD => KivoConstants.GOLD_COLOR,
            RewardQuality.NONE => KivoConstants.UNKNOWN_QUALITY_COLOR,
            _ => Color.White,
        };

    private static string PointsSuffix => $"<sub>{LocalizationTools.GetText(ShortPoints)}</sub>";

    private static string Translate(string key) => key.Length == 0 ? "" : LocalizationTools.GetText(key);

    private static string LogInvalidSerie(GPEventSerieType serieType)
    {
        Logger.LogError(nameof(GPEventHelper), $"Unmanaged serie type : {serieType}");
        return "";
    }
}
