namespace Zorvik.Network;

/// <summary>One of the servers from which the game chooses.</summary>
[Storable]
public sealed class BackendServerSettings
{
    [Authored]
    internal string _code = "";

    [Authored]
    internal string _name = "";

    [Authored]
    internal bool _isPlayersLiveServer;

    [Authored]
    internal ServerRootState.ServerState _state;

    [Authored]
    internal List<string> _allowedClientVersions = [];

    [Authored]
    internal string _address = ServiceAddress.Root;

    /// <summary>The server's code in the root server's list.</summary>
    public string Code => _code;
    public string Name => _name;

    /// <summary>Whether this is the server for all players of the public game.</summary>
    public bool IsRealLiveServer => _isPlayersLiveServer;
    public ServerRootState.ServerState State
    {
        get => _state;
        set => _state = value;
    }

    public List<string> AllowedClientVersions
    {
        get => _allowedClientVersions;
        set => _allowedClientVersions = value;
    }

    public string Address => _address;

    /// <summary>Returns the newest version that the server accepts, or null if the list of versions is empty or invalid.</summary>
    public ClientVersion? GetNewestAllowedClientVersion()
    {
        if (_allowedClientVersions.Count == 0)
        {
            Logger.LogError(nameof(BackendServerSettings), $"No client version allowed on current server ({_name})");
            return null;
        }
        ClientVersion? newest = null;
        foreach (string text in _allowedClientVersions)
        {
            var version = new ClientVersion();
            if (!version.SetFromString(text))
            {
                Logger.LogError(nameof(BackendServerSettings), $"Failed to parse newest version allowed on current server ({_name})");
                return null;
            }
            if (newest is null || version.CompareTo(newest) > 0)
                newest = version;
        }
        return newest;
    }
}
