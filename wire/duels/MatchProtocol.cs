namespace Zorvik.Network;

/// <summary>Messages that the backend sends about a player's search for a rival.</summary>
public static class MatchProtocol
{
    // Codes of the messages.
    public const string MatchFound = "matchFound";
    public const string MatchNotFound = "matchNotFound";

    // The duel's address, and its participants.
    public const string Host = "host";
    public const string Port = "port";
    public const string AccessToken = "accessToken";
    public const string MatchId = "matchId";
    public const string MatchGroup = "matchGroup";
    public const string Participants = "participants";
    public const string Id = "id";
    public const string PeerId = "peerId";

    // In the response to the start of a search. `Thresholds` is the list of the search's steps, each of which accepts rivals with a larger difference
    // in cups. `Period` is the end of a step, in seconds since the start of the search.
    public const string Thresholds = "thresholds";
    public const string Period = "period";
}
