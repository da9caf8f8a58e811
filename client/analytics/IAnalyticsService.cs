using System.Runtime.CompilerServices;

namespace Analytics;

/// <summary>The external services that can receive events. Their names are written to logs.</summary>
public enum AnalyticsAPI
{
    /// <summary>How the game is played.</summary>
    ProductAnalytics = 0,

    /// <summary>Where players come from.</summary>
    Attribution = 1,
    SocialNetwork = 2,
    AppAnalytics = 3,
    Count = 4,
}

/// <summary>The events of one area of the game.</summary>
public abstract class IAnalyticsService(AnalyticsManager analyticsManager)
{
    public AnalyticsManager AnalyticsManager { get; set; } = analyticsManager;

    public virtual void Initialize() { }

    public void FireEvent_dbg(string eventName)
    {
        if (AnalyticsManager.DebugMode)
            Logger.Log(GetType().Name, $" Fire event : {eventName}");
    }
}

/// <summary>Sends each event to all external services that support it, if the player allows analytics.</summary>
public abstract class IAnalyticsService<T>(AnalyticsManager analyticsManager) : IAnalyticsService(analyticsManager)
    where T : class, IAnalyticsServiceAPI
{
    /// <summary>The adapters, in the order in which they receive events.</summary>
    private readonly OrderedDictionary<AnalyticsAPI, T> _internalAPIs = [];

    public T? GetSpecificAPI(AnalyticsAPI api)
    {
        if (_internalAPIs.TryGetValue(api, out T? adapter))
            return adapter;
        Logger.LogWarning(GetType().Name, $"There is no Analytics API for {api}");
        return null;
    }

    /// <summary>Adds one adapter for each external service.</summary>
    internal void AddAdapters(params ReadOnlySpan<T> adapters)
    {
        foreach (T adapter in adapters)
            _internalAPIs[adapter.Provider] = adapter;
        foreach (T adapter in adapters)
            adapter.Initialize();
    }

    protected void Report(PlayerData playerData, Action<T> tell, [CallerMemberName] string eventName = "")
    {
        if (!AnalyticsManager.AreAnalyticsEnabled(playerData))
            return;
        ReportToAll(tell);
        if (eventName.Length > 0)
            FireEvent_dbg(eventName);
    }

    /// <summary>
    /// Passes an event to all adapters. Exceptions in an adapter are logged and don't stop the others. Only a <see cref="NotImplementedException"/>
    /// reaches the caller.
    /// </summary>
    protected void ReportToAll(Action<T> tell)
    {
        foreach (T adapter in _internalAPIs.Values)
        {
            try
            {
                tell(adapter);
            }
            catch (Exception error) when (error is not NotImplementedException)
            {
                Logger.LogError(GetType().Name, $"{adapter.Provider} has lost an event: {error}");
            }
        }
    }
}
