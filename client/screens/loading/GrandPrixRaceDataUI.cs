using System.Globalization;
using Zorvik.Kivo.Event;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Duel.UI;

/// <summary>Shows the grand prix and its session.</summary>
public sealed class GrandPrixRaceDataUI : Component
{
    private static readonly CultureInfo _english = CultureInfo.GetCultureInfo("en-US");

    [Authored]
    internal Label _raceTitleText = null!;

    [Authored]
    internal LocalizedRichText _raceSubTitleText = null!;

    public void Initialize(GPEventDescription gpEventDescription, GPEventSerie gpEventSerie, int sessionIndex)
    {
        _raceTitleText.Text = gpEventDescription.LocalizedName.ToUpper(_english);
        _raceSubTitleText.SetUniqueId(ComputeRaceSubTitleLocalizedUID(gpEventSerie.SerieType, sessionIndex));
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void Destroy() => Destroy(SceneObject);

    // The next three methods don't support practice, which has no objective.

    public static string ComputeObjectiveLocalizedUID(GPEventSerieType serieType) =>
        serieType switch
        {
            GPEventSerieType.Qualification => "GPEVENTS_LAP_TIME_OBJECTIVE",
            GPEventSerieType.Race => "GPEVENTS_POSITION_OBJECTIVE",
            _ => LogInvalidType(serieType),
        };

    public static string ComputeObjectiveTutoLocalizedUID(GPEventSerieType serieType) =>
        serieType switch
        {
            GPEventSerieType.Qualification => "GPEVENTS_QUALIF_REWARD_OBJECTIVE",
            GPEventSerieType.Race => "GPEVENTS_RACE_REWARD_OBJECTIVE",
            _ => LogInvalidType(serieType),
        };

    /// <param name="objective">A lap time in seconds, or a position.</param>
    public static string ComputeObjectiveValue(GPEventSerieType serieType, float objective) =>
        serieType switch
        {
            GPEventSerieType.Qualification => StringFormattingTools.FormatTimeToSmallest(objective, noSign: true, truncMinutes: false),
            GPEventSerieType.Race => LocalizationTools.FormatOrdinal((int)objective),
            _ => LogInvalidType(serieType),
        };

    public static string ComputeRaceSubTitleLocalizedUID(GPEventSerieType serieType, int sessionIndex) =>
        serieType switch
        {
            GPEventSerieType.Practice => "GPEVENTS_PRACTICE_SERIES_SESSION_X",
            GPEventSerieType.Qualification => "GPEVENTS_SERIES_TYPE_QUALIF",
            GPEventSerieType.Race => sessionIndex == 0 ? "GPEVENTS_SERIES_TYPE_RACE_START" : "GPEVENTS_SERIES_TYPE_RACE_END",
            _ => LogInvalidType(serieType),
        };

    private static string LogInvalidType(GPEventSerieType serieType)
    {
        Logger.LogError(nameof(GrandPrixRaceDataUI), $"Unmanaged serie type {serieType}");
        return "";
    }
}
