/*
 * Gathers a player's state in a grand prix and hands it to the analytics services. Join looks up
 * the description and profile itself, while a retry takes two steps: GetRetryParameters takes a
 * snapshot of the progress, and Retry sends it later. The services and the player data are fetched
 * anew for each event, and an event is dropped silently when its service is missing.
 */
using Analytics;
using Zorvik.GameManagement;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.SeasonPass;

namespace Zorvik.Kivo.Analytics;

/// <summary>Reports how players take part in grands prix, if they allow it.</summary>
internal static class GrandPrixAnalytics
{
    private static GPEventDataService? Service => AnalyticsManager.TryGetInstance?.GetService<GPEventDataService>();
    private static PlayerData Player => IPlayerProfileGameContext.GetAnalyticsPlayerData();

    public static void Join(int seasonUID, int eventUID, JoinType type)
    {
        // The service is tested first, so the lookups are skipped when nobody would receive the
        // event.
        if (
            Service is not { } service
            || GPEventHelper.GetEventDescription<GPEventDescription>(eventUID) is not { } grandPrix
            || GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(eventUID) is not { } profile
        )
            return;
        service.Join(
            Player,
            new GPEventJoinParameters(seasonUID, eventUID, grandPrix.Name, profile.LeagueTier)
            {
                seasonPass = SeasonPassHelper.DoPlayerOwnSeasonPass(seasonUID),
                joinType = type,
            }
        );
    }

    /// <summary>Returns the player's progress in a grand prix that they are about to restart, or null if they haven't joined it.</summary>
    public static GPEventRetryParameters? GetRetryParameters(int seasonUID, int eventUID)
    {
        // At least one series is required because the last one is used as a fallback below.
        if (
            GPEventHelper.GetEventDescription<GPEventDescription>(eventUID) is not { GPEventSeries: { Count: > 0 } series } grandPrix
            || GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(eventUID) is not { } profile
        )
            return null;
        // Counts the completed series up to the first open one, which is also the index of that
        // open one. With two of three completed it is 2. With all three completed it is 3: the
        // type then comes from the last series, index 2, and fromSessionID falls back to 0 because
        // no profile has index 3.
        int serie = profile.Series.TakeWhile(static each => each.Completed).Count();
        return new GPEventRetryParameters(seasonUID, eventUID, grandPrix.Name, profile.LeagueTier)
        {
            serieID = serie,
            serieType = series[Math.Min(serie, series.Count - 1)].SerieType,
            fromSessionID = profile.Series.ElementAtOrDefault(serie)?.SessionProfiles.TakeWhile(static session => session.HasScored).Count()
                ?? 0,
        };
    }

    /// <summary>
    /// Doesn't accept null, so the caller must first handle a null result of GetRetryParameters.
    /// </summary>
    public static void Retry(GPEventRetryParameters retry) => Service?.Retry(Player, retry);

    public static void OpenLeaderboard() => KivoMainMenuService.Get()?.VisitGPLeaderboard(Player);

    public static void ReportPrizeShown() => KivoMainMenuService.Get()?.VisitMidYearReward(Player);
}
