/*
 * Base for adapters that each pass events to one external service. IAnalyticsService<T> stores
 * adapters under their Provider, so two with the same Provider would replace each other, and calls
 * Initialize once the whole batch is stored.
 */
namespace Analytics;

/// <summary>Translates events for one external service.</summary>
public abstract class ApiService(AnalyticsManager analyticsManager) : IAnalyticsServiceAPI
{
    public AnalyticsManager AnalyticsManager { get; set; } = analyticsManager;
    public abstract AnalyticsAPI Provider { get; }

    public virtual void Initialize() { }

    /// <summary>Called when the service doesn't support an event.</summary>
    public virtual void ThrowNotImplementedException(string typeName, string methodName)
    {
        // This exception type is the one that ReportToAll lets through, so it reaches the caller
        // and the adapters after this one miss the event.
        if (AnalyticsManager.UseNotImplementedException)
            throw new NotImplementedException($"{typeName}.{methodName}");
        // An empty method name keeps the log quiet.
        if (AnalyticsManager.DebugMode && methodName.Length > 0)
            Logger.LogWarning(GetType().Name, $"{methodName} is not implemented in {typeName}");
    }
}
