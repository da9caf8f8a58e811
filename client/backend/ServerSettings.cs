using System.Globalization;
using Zorvik.Network;

/// <summary>The versions of the game and its server, and the server's settings for all players.</summary>
public sealed partial class ServerSettings : DataAsset
{
    private const string NoVersion = "0.0";

    /// <summary>Means that no server has sent the time yet.</summary>
    private static readonly DateTime _unsetTime = DateTime.MaxValue;

    [Authored]
    internal string _serverVersion = NoVersion;

    [Authored]
    internal string _clientVersion = NoVersion;

    [Authored]
    internal string _marketingVersion = NoVersion;

    [Authored]
    internal string _buildVersion = "100001";

    // In minutes; negative if not set.
    [Authored]
    internal float _sessionExpirationTimeInMinutes = -1f;

    /// <summary>The source revision from which the game was built; -1 if unknown.</summary>
    [Authored]
    internal int _latestCL = -1;

    private DateTime _referenceUtcTime = _unsetTime;

    /// <summary>The server's most recent time, or the current time if the server hasn't sent any.</summary>
    public DateTime ReferenceUtcTime => _referenceUtcTime == _unsetTime ? ZorvikTime.UtcNow : _referenceUtcTime;

    public string ServerVersion
    {
        get => _serverVersion;
        set => _serverVersion = value;
    }

    public string ClientVersion
    {
        get => _clientVersion;
        set => _clientVersion = value;
    }

    /// <summary>The version that players see.</summary>
    public string MarketingVersion
    {
        get => _marketingVersion;
        set => _marketingVersion = value;
    }

    public string BuildVersion
    {
        get => _buildVersion;
        set => _buildVersion = value;
    }

    public int LatestCL
    {
        get => _latestCL;
        set => _latestCL = value;
    }

    /// <summary>Minutes of inactivity after which a session expires. With 0 or less, sessions don't expire.</summary>
    public float SessionExpirationTimeInMinutes
    {
        get => _sessionExpirationTimeInMinutes;
        set => _sessionExpirationTimeInMinutes = value;
    }

    /// <summary>Returns whether the preferences contain the settings of an earlier launch.</summary>
    public static bool IsInStoredPrefs() => StoredPrefsHelper.HasKey(QuorServer.Parameters.ServerVersion.Value);

    public void SaveToStoredPrefs()
    {
        StoredPrefsHelper.SetString(QuorServer.Parameters.ServerVersion.Value, _serverVersion);
        StoredPrefsHelper.SetString(QuorServer.Parameters.ClientVersion.Value, _clientVersion);
    }

    public void GetFromStoredPrefs()
    {
        if (StoredPrefsHelper.TryGetString(QuorServer.Parameters.ServerVersion.Value, out string server))
            _serverVersion = server;
        if (StoredPrefsHelper.TryGetString(QuorServer.Parameters.ClientVersion.Value, out string client))
            _clientVersion = client;
    }

    /// <summary>Copies the server's values from another instance. Unset durations and counts are skipped.</summary>
    public ServerSettings Clone(ServerSettings source)
    {
        _referenceUtcTime = source._referenceUtcTime;
        _clientVersion = source._clientVersion;
        _serverVersion = source._serverVersion;
        if (source._sessionExpirationTimeInMinutes >= 0f)
            _sessionExpirationTimeInMinutes = source._sessionExpirationTimeInMinutes;
        ModerationActivated = source.ModerationActivated;
        RewardConfiguration = source.RewardConfiguration;
        if (source.LeaderBoardExpirationTimeInMinutes > 0f)
            LeaderBoardExpirationTimeInMinutes = source.LeaderBoardExpirationTimeInMinutes;
        if (source.LeaderBoardMinPlayerCount >= 0)
            LeaderBoardMinPlayerCount = source.LeaderBoardMinPlayerCount;
        if (source.LeaderBoardLiveTimeInMinutes >= 0f)
            LeaderBoardLiveTimeInMinutes = source.LeaderBoardLiveTimeInMinutes;
        return this;
    }

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"ServerInfo : {_serverVersion} - {_clientVersion} - {_marketingVersion} - {_buildVersion} - {_sessionExpirationTimeInMinutes}"
                + $" - {LeaderBoardLiveTimeInMinutes} - {LeaderBoardExpirationTimeInMinutes} - {LeaderBoardMinPlayerCount} - {ReferenceUtcTime}"
        );
}
