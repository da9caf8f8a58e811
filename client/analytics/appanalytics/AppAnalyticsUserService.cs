/*
 * Reports league changes and sign-ups, and updates the user's data at the service in the same
 * call.
 */
namespace Analytics;

public sealed class AppAnalyticsUserService(AnalyticsManager analyticsManager) : IAppAnalyticsService(analyticsManager), IUserServiceAPI
{
    public void LeagueChanged(PlayerData playerData, LeagueChange change)
    {
        Send(AppAnalyticsParameters.LeagueChangedEvent, new EventProperties { ["change"] = $"{change}" });
        SetUserLeagueProperties(playerData);
    }

    public void LogCompletedRegistrationEvent(string userId)
    {
        if (!PluginInitialized)
            return;
        // Set before the event, so that the service knows the user when the sign-up arrives.
        Service!.SetUserId(userId);
        Send(AppAnalyticsName.SignUp);
    }
}
