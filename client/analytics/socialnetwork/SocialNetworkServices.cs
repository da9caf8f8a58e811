/*
 * Turns a few shop and user events into app events of a social network. Both adapters build a
 * name, an optional value and properties, then pass them to the shared Log method, which decides
 * whether they can be sent.
 */
using System.Globalization;

namespace Analytics;

/// <summary>Sends events to a social network. Does nothing without one.</summary>
public abstract class ISocialNetworkService(AnalyticsManager analyticsManager) : ApiService(analyticsManager)
{
    /// <summary>
    /// Sealed, so both adapters answer to the value that UserService looks up.
    /// </summary>
    public sealed override AnalyticsAPI Provider => AnalyticsAPI.SocialNetwork;

    protected void Log(string name, float? valueToSum, EventProperties parameters)
    {
        // The pattern fails for a missing network and for one that isn't initialized yet. The
        // event is then dropped, not kept for later.
        if (AnalyticsManager.SocialAppEvents is { IsInitialized: true } network)
            network.LogAppEvent(name, valueToSum, parameters);
    }
}

public sealed class SocialNetworkShopService(AnalyticsManager analyticsManager) : ISocialNetworkService(analyticsManager), IShopServiceAPI
{
    /// <summary>Reports a spent amount. The network has no event for received amounts.</summary>
    public void CurrencyChanged(PlayerData playerData, string source, Consumable currency, int amount)
    {
        // ShopService passes spending as a negative amount. Spending 50 arrives as -50 and is
        // logged as 50; 0 and positive amounts are skipped.
        if (amount < 0)
        {
            Log(
                "fb_mobile_spent_credits",
                -amount,
                new EventProperties
                {
                    ["fb_description"] = typeof(PlayerData).FullName,
                    ["fb_content_id"] = source,
                    ["fb_content_type"] = $"{currency}",
                }
            );
        }
    }
}

public sealed class SocialNetworkUserService(AnalyticsManager analyticsManager) : ISocialNetworkService(analyticsManager), IUserServiceAPI
{
    /// <summary>
    /// Tier 3 gives "3_" followed by the change. The invariant culture keeps this text the same
    /// whatever the device's language.
    /// </summary>
    public void LeagueChanged(PlayerData playerData, LeagueChange change) =>
        Log(
            "fb_mobile_level_achieved",
            null,
            new EventProperties { ["fb_level"] = string.Create(CultureInfo.InvariantCulture, $"{playerData.CurrentLeagueTier}_{change}") }
        );

    public void LogCompletedRegistrationEvent(string registrationMethod) =>
        Log("fb_mobile_complete_registration", null, new EventProperties { ["fb_registration_method"] = registrationMethod });
}
