/// <summary>The versions of the game and its server.</summary>
public sealed class ServerSettings : DataAsset
{
    [Authored] internal string _clientVersion = "0.0";

    public string ClientVersion
    {
        get => _clientVersion;
        set => _clientVersion = value;
    }
}
