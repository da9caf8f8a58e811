namespace Zorvik.Network;

/// <summary>Waits for the token by which an outside service knows the device's user.</summary>
public sealed class AuthTokenRequest
{
    public bool IsFinished { get; private set; }
    public bool IsSuccess { get; private set; }
    public string AuthToken { get; private set; } = "";

    public void SetFinished() => IsFinished = true;

    /// <summary>An empty token is none.</summary>
    public void SetToken(string token)
    {
        AuthToken = token;
        IsSuccess = !string.IsNullOrWhiteSpace(token);
    }
}
