namespace Zorvik.Network;

/// <summary>A pending request for the token by which an external service identifies the device's user.</summary>
public sealed class AuthTokenRequest
{
    public bool IsFinished { get; private set; }
    public bool IsSuccess { get; private set; }
    public string AuthToken { get; private set; } = "";

    public void SetFinished() => IsFinished = true;

    /// <summary>Stores the token. An empty one counts as a failure.</summary>
    public void SetToken(string token)
    {
        AuthToken = token;
        IsSuccess = !string.IsNullOrWhiteSpace(token);
    }
}
