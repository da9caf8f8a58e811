/// <summary>The versions of the game and its server.</summary>
public sealed class ServerSettings : DataAsset
{
    [Authored] internal string _clientVersion = "0.0";
    [Authored] internal float _sessionExpirationTimeInMinutes = -1f;

    public string ClientVersion
    {
        get => _clientVersion;
        set => _clientVersion = value;
    }

    /// <summary>Who is away for longer starts anew. 0 or less means that sessions don't expire.</summary>
    public float SessionExpirationTimeInMinutes
    {
        get => _sessionExpirationTimeInMinutes;
        set => _sessionExpirationTimeInMinutes = value;
    }
}
