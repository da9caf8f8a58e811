namespace Zorvik.Network;

/// <summary>Sent by the backend when it has found a rival. Contains the duel server's address and the players' peer ids.</summary>
public sealed record MatchFoundMessage(
    string Host,
    int Port,
    string AccessToken,
    string MatchId,
    string MatchGroup,
    IReadOnlyList<(string PlayerId, int PeerId)> Participants
)
{
    public static MatchFoundMessage Read(JSONNode json) =>
        new(
            json[MatchProtocol.Host].AsText,
            json[MatchProtocol.Port].AsInt,
            json[MatchProtocol.AccessToken].AsText,
            json[MatchProtocol.MatchId].AsText,
            json[MatchProtocol.MatchGroup].AsText,
            [
                .. json[MatchProtocol.Participants]
                    .AsArray.Select(static player => ((player?[MatchProtocol.Id]).AsText, (player?[MatchProtocol.PeerId]).AsInt)),
            ]
        );
}
