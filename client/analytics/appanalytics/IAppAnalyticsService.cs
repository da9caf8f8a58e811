/*
 * Connects the game's analytics callbacks to the app analytics service, which may be missing or
 * not yet ready. Derived classes send events through the two Send overloads and user properties
 * through SetUserLeagueProperties or SetAllUserProperties. The Send overloads and Set first read
 * PluginInitialized and do nothing if it is false. The service is looked up in AnalyticsManager on
 * each use, so no state is kept here.
 */
using System.Globalization;
using Zorvik.Network;
using Names = Analytics.AppAnalyticsParameters;

namespace Analytics;

/// <summary>Sends events to an app analytics service. If there is none, this is logged once.</summary>
public abstract class IAppAnalyticsService(AnalyticsManager analyticsManager) : ApiService(analyticsManager)
{
    public sealed override AnalyticsAPI Provider => AnalyticsAPI.AppAnalytics;

    /// <summary>Whether events can be sent.</summary>
    public bool PluginInitialized
    {
        // Reading this has a side effect: a missing or unready service is passed to
        // LogUnavailable. After it returns true, callers use Service without a null check.
        get
        {
            if (Service is { IsReady: true })
                return true;
            AnalyticsManager.LogUnavailable(Provider);
            return false;
        }
    }

    protected IAppAnalytics? Service => AnalyticsManager.AppAnalytics;

    /// <summary>Logs details for developers who add an app analytics service. Does nothing without a service.</summary>
    protected void LogInfo(string methodName, string additionalInfo = "")
    {
        if (Service is not null)
            Logger.Log(GetType().Name, additionalInfo.Length == 0 ? methodName : $"{methodName}: {additionalInfo}");
    }

    protected void Send(string name, EventProperties? parameters = null)
    {
        if (PluginInitialized)
            Service!.LogEvent(name, parameters);
    }

    /// <summary>
    /// For words whose actual name the service chooses. The name is looked up after the check, when
    /// a service is known to exist.
    /// </summary>
    protected void Send(AppAnalyticsName word, EventProperties? parameters = null)
    {
        if (PluginInitialized)
            Service!.LogEvent(NameOf(word), parameters);
    }

    protected string NameOf(AppAnalyticsName word) => Service?.NameOf(word) ?? "";

    /// <summary>Called at the beginning of a session.</summary>
    protected void SetAllUserProperties(PlayerData player, string userId)
    {
        // The id and the properties set directly below need just an existing service, whereas Set
        // also requires it to be ready.
        if (Service is not { } service)
            return;
        service.SetUserId(userId);
        service.SetUserProperty(Names.ServerName, INetworkManager.HasInstance ? INetworkManager.CurrentServerName : "");
        service.SetUserProperty(Names.ServerUid, player.ServerUID);
        service.SetUserProperty(Names.PlatformVersion, Device.PlatformName);
        service.SetUserProperty(Names.ClientVersion, AnalyticsManager.GetClientVersion());
        service.SetUserProperty(Names.Localization, player.Language);
        // Negated, because the property tells whether the tutorial is over: a player still in it
        // gets "False".
        service.SetUserProperty(NameOf(AppAnalyticsName.TutorialComplete), $"{!player.InTutorial}");
        // The invariant culture keeps the text of numbers and dates independent of the device's
        // language.
        service.SetUserProperty(Names.SessionsTotalTime, AnalyticsManager.CurrentSessionTotalTime.ToString(CultureInfo.InvariantCulture));
        service.SetUserProperty(Names.LastLoginDate, player.LastLoginDate.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture));
        // The status is derived from the number of purchases: 0 gives "False", 1 or more gives
        // "True".
        Set((Names.PayerType, player.PayerType), (Names.PayerStatus, player.InAppPurchaseCount > 0));
        Set(
            (Names.BalanceResourcePoints, player.ResourcePoints),
            (Names.BalanceKivotickets, player.KivoTickets),
            (Names.BalanceXp, player.XP),
            (Names.BalanceCupPoints, player.CupsPoints)
        );
        SetUserLeagueProperties(player);
        Set((Names.EsportMissionsCount, player.ESportMissionsCount));
    }

    /// <summary>
    /// Shared by the session start and AppAnalyticsUserService.LeagueChanged, so both update the
    /// same set of league properties.
    /// </summary>
    protected void SetUserLeagueProperties(PlayerData player) =>
        Set(
            (Names.LeagueLevel, player.CurrentLeagueTier),
            (Names.HighestLeagueLevel, player.HighestLeagueTier),
            (Names.EliteLeagueLevel, player.CurrentEliteLeagueTier),
            (Names.HighestEliteLeagueLevel, player.HighestEliteLeagueTier),
            (Names.LatestEliteLeagueDuelResults, player.LatestEliteLeagueDuelResults)
        );

    /// <summary>
    /// The service takes property values as text, so numbers and booleans are converted here: 1.5
    /// becomes "1.5" even where the device's language writes a decimal comma.
    /// </summary>
    private void Set(params ReadOnlySpan<(string Name, object Value)> properties)
    {
        if (!PluginInitialized)
            return;
        foreach ((string name, object value) in properties)
            Service!.SetUserProperty(name, Convert.ToString(value, CultureInfo.InvariantCulture)!);
    }
}
