/*
 * Asks for the boards of one grand prix in a league tier and turns each valid entry of the reply
 * into a KivoLeaderboardGPEvent. The base class gets no callback, so the result reaches the caller
 * only through leaderboardsCallback.
 */
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Leaderboards;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Requests the boards of a grand prix: the best players, and this player's neighbours.</summary>
public sealed class GSGetEventLeaderboardRequest(
    int seasonUID,
    int eventID,
    Action<bool, List<KivoLeaderboardGPEvent>?>? leaderboardsCallback,
    int leagueTier
) : IGSGPEventRequest(seasonUID, eventID, null)
{
    protected override string EventKey => Keys.GPEvents.GetLeaderboards.Value;

    protected override JSONClass CreateAttributes()
    {
        JSONClass attributes = base.CreateAttributes();
        attributes[Keys.Ranking.LeagueTier.Value] = leagueTier;
        return attributes;
    }

    protected override void OnSuccess(JSONNode response)
    {
        JSONNode? data = response[BackendProtocol.ScriptData];
        // This override doesn't call base.OnSuccess, so without this call the progress, season,
        // tiers and wallet in the reply wouldn't be stored.
        Apply(data);
        var boards = new List<KivoLeaderboardGPEvent>();
        // Without script data the loop doesn't run, and the callback gets true with an empty list.
        foreach (JSONNode? entry in data?[Keys.Leaderboards.Value].AsArray ?? [])
        {
            var board = new KivoLeaderboardGPEvent();
            if (board.SetFromJSON(entry))
                boards.Add(board);
            else
                Logger.LogError(GetType().Name, $"Invalid JSON : {entry}");
        }
        leaderboardsCallback.Alive?.Invoke(true, boards);
    }

    protected override void OnFailure(JSONNode? response)
    {
        // Logs the error and handles a refusal. The base class has a null callback here, so the
        // caller is still notified only once.
        base.OnFailure(response);
        leaderboardsCallback.Alive?.Invoke(false, null);
    }
}
