namespace Analytics;

/// <summary>A social network that collects events of games. Desktops have none.</summary>
public interface ISocialAppEvents
{
    bool IsInitialized { get; }

    /// <param name="valueToSum">Null if the event has no quantity.</param>
    void LogAppEvent(string name, float? valueToSum, EventProperties parameters);
}
