/*
 * Sends the code of an elite season and a league tier, and turns the reply into a list of
 * KivoLeaderboardElite. Entries are parsed one by one, so a bad one doesn't cost the others. The
 * callback gets true with the list, which can be empty, or false with null if the request failed.
 */
using Zorvik.Kivo.Leaderboards;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Requests two leaderboards of the elite league: the best players of a tier, and this player's neighbours in their own tier.</summary>
public sealed class GSGetEliteLeaderboardRequest(
    string eliteSeasonPartitionCode,
    Action<bool, List<KivoLeaderboardElite>?>? leaderboardsCallback,
    int eliteLeagueTier
) : IGSRequest
{
    private readonly string _eliteSeasonPartitionCode = eliteSeasonPartitionCode;
    private readonly Action<bool, List<KivoLeaderboardElite>?>? _leaderboardsCallback = leaderboardsCallback;
    private readonly int _eliteLeagueTier = eliteLeagueTier;

    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    /// <summary>
    /// The tier is converted to text, while the partition code is already a string and is sent as
    /// it is.
    /// </summary>
    protected override void SendRequest() =>
        SendEvent(
            Keys.Ranking.GetEliteLeaderboardEventKey.Value,
            new JSONClass
            {
                [Keys.Ranking.EliteSeasonPartitionCode.Value] = _eliteSeasonPartitionCode,
                [Keys.Ranking.EliteLeagueTier.Value] = JSONNode.Text(_eliteLeagueTier),
            }
        );

    /// <summary>Passes the boards to the callback. Skips invalid ones.</summary>
    protected override void OnSuccess(JSONNode response)
    {
        var boards = new List<KivoLeaderboardElite>();
        // A reply without script data counts as a success with no boards.
        foreach (JSONNode? entry in response[BackendProtocol.ScriptData]?[Keys.Leaderboards.Value].AsArray ?? [])
        {
            var board = new KivoLeaderboardElite();
            // The list closes up over skipped entries: if the second of three is invalid, the
            // third board ends up at index 1. An index in the list therefore needn't match the one
            // in the reply.
            if (board.SetFromJSON(entry))
                boards.Add(board);
            else
                Logger.LogError(GetType().Name, $"Invalid JSON : {entry}");
        }
        _leaderboardsCallback.Alive?.Invoke(true, boards);
    }

    protected override void OnFailure(JSONNode? response) => _leaderboardsCallback.Alive?.Invoke(false, null);
}
