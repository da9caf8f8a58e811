namespace Analytics;

/// <summary>
/// A service that determines how players found the game, for example through an ad, and receives their milestones. It may throw an exception for an
/// invalid token.
/// </summary>
public interface IAttribution
{
    /// <summary>Whether the service was started, even if it is unavailable.</summary>
    bool IsStarted { get; }

    /// <summary>Whether the service is available.</summary>
    bool IsEnabled { get; }

    /// <param name="isVerbose">For developers: whether the service may write details to the log.</param>
    void Start(string appToken, bool isVerbose);

    void Track(AttributionEvent milestone);
}

/// <param name="Revenue">The price of a purchase, in the given currency.</param>
public readonly record struct AttributionEvent(string Token, string TransactionId = "", double Revenue = 0.0, string Currency = "");

/// <summary>Used on desktops, which have no attribution service.</summary>
public sealed class NoAttribution : IAttribution
{
    public bool IsStarted { get; private set; }
    public bool IsEnabled => false;

    public void Start(string appToken, bool isVerbose) => IsStarted = true;

    public void Track(AttributionEvent milestone) { }
}
