using Zorvik.Localization;

namespace Zorvik.Kivo.Event;

/// <summary>What screens and modes of grands prix share.</summary>
public static class GPEventHelper
{
    private const float POINTS_TO_SHOW_FACTOR = 1f;

    public static int GetGPPointToShow(int points) => (int)MathF.Floor(points * POINTS_TO_SHOW_FACTOR);

    public static string GetSerieTypeNameLocalized(GPEventSerieType serieType) => LocalizationTools.GetText(serieType switch
    {
        GPEventSerieType.Practice => "GPEVENTS_SERIES_TYPE_PRACTICE",
        GPEventSerieType.Qualification => "GPEVENTS_SERIES_TYPE_QUALIF",
        _ => "GPEVENTS_SERIES_TYPE_RACE",
    });
}
