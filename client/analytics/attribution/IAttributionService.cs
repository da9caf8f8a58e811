namespace Analytics;

/// <summary>Sends events to the attribution service, which determines how players found the game, for example through an ad.</summary>
public abstract class IAttributionService(AnalyticsManager analyticsManager) : ApiService(analyticsManager)
{
    public sealed override AnalyticsAPI Provider => AnalyticsAPI.Attribution;

    protected IAttribution Service => AnalyticsManager.Attribution;

    private protected string NotStarted => $"{Provider} is not initialized. Please call initialization method before launching events.";

    /// <summary>Returns whether the service is available. Logs a warning if it hasn't been started.</summary>
    public bool CheckPluginInitialized()
    {
        if (!Service.IsStarted)
            Logger.LogWarning(GetType().Name, NotStarted);
        return Service.IsEnabled;
    }

    protected void Track(string eventToken) => Track(new AttributionEvent(eventToken));

    protected void Track(AttributionEvent milestone)
    {
        try
        {
            Service.Track(milestone);
        }
        catch (Exception error)
        {
            Logger.LogError(GetType().Name, $"Provided event token ({milestone.Token}) is not valid: \n{error.StackTrace}");
        }
    }
}
