namespace Analytics;

/// <summary>Keeps how the game is played. Nothing is told before it was started.</summary>
public interface IProductAnalytics
{
    bool IsStarted { get; }

    /// <param name="apiKey">What developers do is kept apart by it.</param>
    /// <param name="userId">The player's id on the server.</param>
    /// <param name="isVerbose">For developers: all that is told stands in the log.</param>
    void Start(string apiKey, string userId, bool isVerbose);

    void SetUserId(string userId);

    /// <summary>What is true of the player from now on. The rest stays.</summary>
    void SetUserProperties(EventProperties properties);

    void LogEvent(string name, EventProperties? properties = null);
}
