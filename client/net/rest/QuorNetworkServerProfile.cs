namespace Network;

/// <summary>The addresses of one set of servers.</summary>
public sealed class QuorNetworkServerProfile
{
    [Authored]
    internal string _name;

    [Authored]
    internal string _QuorDefaultRestApiUrl;

    [Authored]
    internal string _rootServerApiUrl;

    [Authored]
    internal string _storeCountryCode;

    public QuorNetworkServerProfile()
        : this("No Name", QuorNetworkManager.ServerUrls[0], "https://root.kivo.invalid", "") { }

    public QuorNetworkServerProfile(string name, string restApiUrl, string rootServerApiUrl, string storeCountryCode)
    {
        _name = name;
        _QuorDefaultRestApiUrl = restApiUrl;
        _rootServerApiUrl = rootServerApiUrl;
        _storeCountryCode = storeCountryCode;
    }

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    /// <summary>
    /// The base address of the REST server, without a slash at its end. In forced offline mode, the address of a server on the same machine.
    /// </summary>
    public string QuorDefaultRestApiUrl
    {
        get =>
            GameLoop.IsRunning && DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode
                ? QuorNetworkManager.LocalServerUrl
                : _QuorDefaultRestApiUrl;
        set => _QuorDefaultRestApiUrl = value;
    }

    /// <summary>Address of the root server. It tells each version of the game which server to use.</summary>
    public string RootServerApiUrl
    {
        get => _rootServerApiUrl;
        set => _rootServerApiUrl = value;
    }

    /// <summary>Country code of the app store that these servers are for. The game doesn't check it.</summary>
    public string StoreCountryCode
    {
        get => _storeCountryCode;
        set => _storeCountryCode = value;
    }

    public bool Match(string storeCountryCode) => string.Equals(storeCountryCode, _storeCountryCode, StringComparison.OrdinalIgnoreCase);
}
