namespace Zorvik.Network;

/// <summary>The backend has found a rival: where the duel is held, and the number of each player in it.</summary>
public sealed record MatchFoundMessage(
    string Host, int Port, string AccessToken, string MatchId, string MatchGroup, IReadOnlyList<(string PlayerId, int PeerId)> Participants)
{
    public static MatchFoundMessage Read(JSONNode json) => new(
        json[MatchProtocol.Host].AsText, json[MatchProtocol.Port].AsInt, json[MatchProtocol.AccessToken].AsText,
        json[MatchProtocol.MatchId].AsText, json[MatchProtocol.MatchGroup].AsText,
        [.. json[MatchProtocol.Participants].AsArray.Select(static player =>
            ((player?[MatchProtocol.Id]).AsText, (player?[MatchProtocol.PeerId]).AsInt))]);
}
