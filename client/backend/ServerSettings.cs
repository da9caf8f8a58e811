using System.Globalization;
using Zorvik.Network;

/// <summary>The versions of the game and its server, and what the server rules for everyone.</summary>
public sealed partial class ServerSettings : DataAsset
{
    private const string NoVersion = "0.0";

    /// <summary>Stands for a time that no server has told.</summary>
    private static readonly DateTime _unsetTime = DateTime.MaxValue;

    [Authored] internal string _serverVersion = NoVersion;
    [Authored] internal string _clientVersion = NoVersion;
    [Authored] internal string _marketingVersion = NoVersion;
    [Authored] internal string _buildVersion = "100001";

    // Minutes; below zero means that nobody has set it.
    [Authored] internal float _sessionExpirationTimeInMinutes = -1f;

    /// <summary>The state of the source that the game was built from; -1 when nobody noted it.</summary>
    [Authored] internal int _latestCL = -1;

    private DateTime _referenceUtcTime = _unsetTime;

    /// <summary>What time it was on the server.</summary>
    public DateTime ReferenceUtcTime => _referenceUtcTime == _unsetTime ? ZorvikTime.UtcNow : _referenceUtcTime;

    public string ServerVersion { get => _serverVersion; set => _serverVersion = value; }
    public string ClientVersion { get => _clientVersion; set => _clientVersion = value; }

    /// <summary>The one that players see.</summary>
    public string MarketingVersion { get => _marketingVersion; set => _marketingVersion = value; }
    public string BuildVersion { get => _buildVersion; set => _buildVersion = value; }

    public int LatestCL { get => _latestCL; set => _latestCL = value; }

    /// <summary>Who is away for longer starts anew. 0 or less means that sessions don't expire.</summary>
    public float SessionExpirationTimeInMinutes
    {
        get => _sessionExpirationTimeInMinutes;
        set => _sessionExpirationTimeInMinutes = value;
    }

    /// <summary>The preferences hold the settings of an earlier launch.</summary>
    public static bool IsInStoredPrefs() => StoredPrefsHelper.HasKey(QuorServer.Parameters.ServerVersion.Value);

    public void SaveToStoredPrefs()
    {
        StoredPrefsHelper.SetString(QuorServer.Parameters.ServerVersion.Value, _serverVersion);
        StoredPrefsHelper.SetString(QuorServer.Parameters.ClientVersion.Value, _clientVersion);
    }

    public void GetFromStoredPrefs()
    {
        if (StoredPrefsHelper.TryGetString(QuorServer.Parameters.ServerVersion.Value, out string server)) _serverVersion = server;
        if (StoredPrefsHelper.TryGetString(QuorServer.Parameters.ClientVersion.Value, out string client)) _clientVersion = client;
    }

    /// <summary>Takes over what another copy knows. What it leaves open, and what belongs to the build, stays.</summary>
    public ServerSettings Clone(ServerSettings source)
    {
        (_referenceUtcTime, _clientVersion, _serverVersion) = (source._referenceUtcTime, source._clientVersion, source._serverVersion);
        if (source._sessionExpirationTimeInMinutes >= 0f) _sessionExpirationTimeInMinutes = source._sessionExpirationTimeInMinutes;
        (ModerationActivated, RewardConfiguration) = (source.ModerationActivated, source.RewardConfiguration);
        if (source.LeaderBoardExpirationTimeInMinutes > 0f) LeaderBoardExpirationTimeInMinutes = source.LeaderBoardExpirationTimeInMinutes;
        if (source.LeaderBoardMinPlayerCount >= 0) LeaderBoardMinPlayerCount = source.LeaderBoardMinPlayerCount;
        if (source.LeaderBoardLiveTimeInMinutes >= 0f) LeaderBoardLiveTimeInMinutes = source.LeaderBoardLiveTimeInMinutes;
        return this;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"ServerInfo : {_serverVersion} - {_clientVersion} - {_marketingVersion} - {_buildVersion} - {_sessionExpirationTimeInMinutes}"
        + $" - {LeaderBoardLiveTimeInMinutes} - {LeaderBoardExpirationTimeInMinutes} - {LeaderBoardMinPlayerCount} - {ReferenceUtcTime}");
}
