using System.Globalization;
using Zorvik.Network;

/// <summary>The versions of the game and its server, and the server's settings for all players.</summary>
public sealed class ServerSettings : DataAsset
{
    private const string NoVersion = "0.0";

    /// <summary>Means that no server has sent the time yet.</summary>
    private static readonly DateTime _unsetTime = DateTime.MaxValue;

    private static readonly Server.Parameter[] _requiredKeys =
    [
        QuorServer.Parameters.ServerVersion,
        QuorServer.Parameters.ClientVersion,
        QuorServer.Parameters.LeaderBoardTimeOut,
        QuorServer.Parameters.LeaderBoardMinPlayerCount,
        QuorServer.Parameters.LeaderBoardLiveTime,
        QuorServer.Parameters.Time,
    ];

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

    /// <summary>How long a fetched leaderboard counts as up to date.</summary>
    public float LeaderBoardExpirationTimeInMinutes { get; set; } = 5f;
    public float LeaderBoardLiveTimeInMinutes { get; set; }
    public int LeaderBoardMinPlayerCount { get; set; }

    /// <summary>The server's rules for rewards.</summary>
    public RewardStarConfiguration RewardConfiguration { get; private set; } = new();

    /// <summary>Whether the server moderates the players' names.</summary>
    public bool ModerationActivated { get; set; }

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

    /// <summary>Reads the server's settings. Returns false and changes nothing if a required value is missing or the time is invalid.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (json is null || !Array.TrueForAll(_requiredKeys, parameter => json.HasKey(parameter.Value)))
            return false;
        bool hasTime = DateTime.TryParseExact(
            json[QuorServer.Parameters.Time.Value].AsText,
            INetworkManager.DateFormat,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal,
            out DateTime time
        );
        if (!hasTime)
            return false;
        _referenceUtcTime = time;
        _serverVersion = json[QuorServer.Parameters.ServerVersion.Value].AsText;
        _clientVersion = json[QuorServer.Parameters.ClientVersion.Value].AsText;
        LeaderBoardExpirationTimeInMinutes = json[QuorServer.Parameters.LeaderBoardTimeOut.Value].AsFloat;
        LeaderBoardMinPlayerCount = json[QuorServer.Parameters.LeaderBoardMinPlayerCount.Value].AsInt;
        LeaderBoardLiveTimeInMinutes = json[QuorServer.Parameters.LeaderBoardLiveTime.Value].AsFloat;
        if (json[QuorServer.Parameters.SessionTimeOut.Value] is { } session)
            _sessionExpirationTimeInMinutes = session.AsFloat;
        ModerationActivated = json[QuorServer.Parameters.ModerationActivated.Value].AsBool;
        if (json[QuorServer.Parameters.Coefficient.Value] is { } coefficients)
            RewardConfiguration.SetFromJSON(coefficients);
        return true;
    }

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"ServerInfo : {_serverVersion} - {_clientVersion} - {_marketingVersion} - {_buildVersion} - {_sessionExpirationTimeInMinutes}"
                + $" - {LeaderBoardLiveTimeInMinutes} - {LeaderBoardExpirationTimeInMinutes} - {LeaderBoardMinPlayerCount} - {ReferenceUtcTime}"
        );
}
