using SeasonalContent;
using Zorvik.Localization;

namespace Zorvik.Kivo.Event;

/// <summary>What screens and modes of grands prix share.</summary>
public static class GPEventHelper
{
    private const float POINTS_TO_SHOW_FACTOR = 1f;

    public static int GetGPPointToShow(int points) => (int)MathF.Floor(points * POINTS_TO_SHOW_FACTOR);

    /// <summary>What a screen shows when several run: results before what is going on, and that before what is to come. The earliest counts.</summary>
    /// <param name="filteredAgents">A list to work with.</param>
    public static T? GetPrioritaryAgent<T>(List<T> filteredAgents, List<T> currentAgents, out SeasonalContentPhase phase) where T : SeasonalContentAgent
    {
        foreach (SeasonalContentPhase wanted in (ReadOnlySpan<SeasonalContentPhase>)
            [SeasonalContentPhase.Results, SeasonalContentPhase.Ongoing, SeasonalContentPhase.Preview])
        {
            filteredAgents.Clear();
            foreach (T agent in currentAgents)
                if (agent.IsInSeasonalContentPhase(wanted)) filteredAgents.Add(agent);
            phase = wanted;
            if (filteredAgents.MinBy(static agent => agent.UtcStart) is { } first) return first;
        }
        phase = SeasonalContentPhase.Unknown;
        return null;
    }

    public static Color GetRewardQualityColor(RewardQuality quality) => quality switch
    {
        RewardQuality.BRONZE => new Color(0.64f, 0.25f, 0f),
        RewardQuality.SILVER => new Color(0.5f, 0.5f, 0.5f),
        RewardQuality.GOLD => new Color(0.76f, 0.56f, 0.15f),
        RewardQuality.NONE => new Color(0.14f, 0.18f, 0.23f),
        _ => Color.White,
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
        if (key.Length > 0) return LocalizationTools.GetText(key);
        Logger.LogError(nameof(GPEventHelper), $"Unmanaged reward quality type : {quality}");
        return "";
    }

    public static string GetSerieTypeNameLocalized(GPEventSerieType serieType) => LocalizationTools.GetText(serieType switch
    {
        GPEventSerieType.Practice => "GPEVENTS_SERIES_TYPE_PRACTICE",
        GPEventSerieType.Qualification => "GPEVENTS_SERIES_TYPE_QUALIF",
        _ => "GPEVENTS_SERIES_TYPE_RACE",
    });
}
