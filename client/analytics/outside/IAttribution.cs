namespace Analytics;

/// <summary>Knows where players come from, and wants to hear how far they get. It may refuse a token by throwing.</summary>
public interface IAttribution
{
    /// <summary>Somebody has asked whether it can be used.</summary>
    bool IsStarted { get; }

    /// <summary>It can.</summary>
    bool IsEnabled { get; }

    /// <param name="isVerbose">For developers: it may write into the log.</param>
    void Start(string appToken, bool isVerbose);

    void Track(AttributionEvent milestone);
}

/// <param name="Revenue">Of a purchase, in its currency.</param>
public readonly record struct AttributionEvent(string Token, string TransactionId = "", double Revenue = 0.0, string Currency = "");

/// <summary>A desktop has no such service.</summary>
public sealed class NoAttribution : IAttribution
{
    public bool IsStarted { get; private set; }
    public bool IsEnabled => false;

    public void Start(string appToken, bool isVerbose) => IsStarted = true;

    public void Track(AttributionEvent milestone)
    {
    }
}
