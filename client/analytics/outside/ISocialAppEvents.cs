namespace Analytics;

/// <summary>A social network that counts what happens in games. A desktop has none.</summary>
public interface ISocialAppEvents
{
    bool IsInitialized { get; }

    /// <param name="valueToSum">None for what isn't a quantity.</param>
    void LogAppEvent(string name, float? valueToSum, EventProperties parameters);
}
