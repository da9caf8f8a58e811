/*
 * Maps each milestone to a token and hands it to Track in the base class if the service is
 * enabled. Tutorial and ad events go through IsReady, which also logs an error for a service that
 * wasn't started; race events skip that log.
 */
namespace Analytics;

/// <summary>Reports the player's milestones.</summary>
public sealed class AttributionUserService(AnalyticsManager analyticsManager) : IAttributionService(analyticsManager), IUserServiceAPI
{
    public void TutorialCompleted(PlayerData playerData) => TrackIfReady(AttributionTokens.TUTORIAL_COMPLETE);

    public void ClickedAd(PlayerData playerData) => TrackIfReady(AttributionTokens.AD_CLICK);

    /// <param name="eventToken">The token for the place where the video was shown.</param>
    public void WatchVideoAd(PlayerData playerData, string eventToken)
    {
        if (!IsReady())
            return;
        if (string.IsNullOrEmpty(eventToken))
        {
            Logger.LogError(GetType().Name, "Provided event token is either null or empty.");
            return;
        }
        // One view sends two events, one for the place and one for the total. Track catches
        // exceptions, so a rejected place token doesn't stop the second event.
        Track(eventToken);
        Track(AttributionTokens.AD_VIEW);
    }

    public void SingleRaceCompleted(PlayerData playerData, int nbSingleRace) => TrackRace(AttributionTokens.SINGLE_COMPLETED, nbSingleRace);

    public void DuelRaceCompleted(PlayerData playerData, int nbDuelRace) => TrackRace(AttributionTokens.DUEL_COMPLETED, nbDuelRace);

    private void TrackIfReady(string eventToken)
    {
        if (IsReady())
            Track(eventToken);
    }

    /// <summary>Returns whether events can be sent. Logs an error if the service hasn't been started.</summary>
    private bool IsReady()
    {
        if (!Service.IsStarted)
            Logger.LogError(GetType().Name, NotStarted);
        return Service.IsEnabled;
    }

    /// <summary>
    /// Only exact counts have a token: 5 single races send SINGLE_COMPLETED[5], while 6 send
    /// nothing. Callers must therefore pass the running total after each race, since a skipped
    /// count is not made up for later.
    /// </summary>
    private void TrackRace(IReadOnlyDictionary<int, string> tokens, int count)
    {
        if (Service.IsEnabled && tokens.TryGetValue(count, out string? eventToken))
            Track(eventToken);
    }
}
