namespace Zorvik.Network;

/// <summary>What the backend says unasked about a player's search for a rival.</summary>
public static class MatchProtocol
{
    // Codes of the messages.
    public const string MatchFound = "matchFound";
    public const string MatchNotFound = "matchNotFound";

    // Where the duel is held, and who takes part.
    public const string Host = "host";
    public const string Port = "port";
    public const string AccessToken = "accessToken";
    public const string MatchId = "matchId";
    public const string MatchGroup = "matchGroup";
    public const string Participants = "participants";
    public const string Id = "id";
    public const string PeerId = "peerId";

    // The thresholds of a search, in the answer to its start.
    public const string Thresholds = "thresholds";
    public const string Period = "period";
}
