namespace Analytics;

/// <summary>A service that stores events about how the game is played. It ignores events until it has been started.</summary>
public interface IProductAnalytics
{
    bool IsStarted { get; }

    /// <param name="apiKey">Keeps developers' events apart from players'.</param>
    /// <param name="userId">The player's ID on the server.</param>
    /// <param name="isVerbose">For developers: whether to log all events.</param>
    void Start(string apiKey, string userId, bool isVerbose);

    void SetUserId(string userId);

    /// <summary>Sets properties of the player for all later events. Other properties stay unchanged.</summary>
    void SetUserProperties(EventProperties properties);

    void LogEvent(string name, EventProperties? properties = null);
}
