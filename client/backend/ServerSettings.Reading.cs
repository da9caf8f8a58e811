using System.Globalization;
using Zorvik.Network;

// Settings that a server sends.
public sealed partial class ServerSettings
{
    private static readonly Server.Parameter[] _requiredKeys =
    [
        QuorServer.Parameters.ServerVersion,
        QuorServer.Parameters.ClientVersion,
        QuorServer.Parameters.LeaderBoardTimeOut,
        QuorServer.Parameters.LeaderBoardMinPlayerCount,
        QuorServer.Parameters.LeaderBoardLiveTime,
        QuorServer.Parameters.Time,
    ];

    /// <summary>How long a fetched leaderboard counts as up to date.</summary>
    public float LeaderBoardExpirationTimeInMinutes { get; set; } = 5f;
    public float LeaderBoardLiveTimeInMinutes { get; set; }
    public int LeaderBoardMinPlayerCount { get; set; }

    /// <summary>The server's rules for rewards.</summary>
    public RewardStarConfiguration RewardConfiguration { get; private set; } = new();

    /// <summary>Whether the server moderates the players' names.</summary>
    public bool ModerationActivated { get; set; }

    /// <summary>Reads the settings. Returns false and changes nothing if a required value is missing or the time is invalid.</summary>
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
}
