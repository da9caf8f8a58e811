/*
 * Clamps the number of cups, sends it as a debug event, and writes it to the local ranking once
 * the request succeeds. The reply's content isn't used: the profile and the callback both get the
 * clamped number kept in _cupsPoints.
 */
using Database;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Sets a developer's number of cups. Backends for players don't support it.</summary>
public sealed class GSSetCupsPointsRequest_dbg(KivoPlayerProfile player, int cupsPoints, Action<bool, int>? callback) : IGSRequest
{
    private int _cupsPoints = cupsPoints;

    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override void SendRequest()
    {
        // Without a database, catalog or configuration, only the lower limit of 0 applies. With a
        // maximum of 5000, 7000 becomes 5000 and -20 becomes 0.
        int most = DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()?.Configuration?.MaxCupsPointsAllowed ?? int.MaxValue;
        _cupsPoints = Math.Clamp(_cupsPoints, 0, most);
        SendEvent(Keys.Debug.SetCupsPointsEventKey.Value, new JSONClass { [Keys.Ranking.CupsPoints.Value] = _cupsPoints });
    }

    protected override void OnSuccess(JSONNode response)
    {
        player.Ranking.CupsPoints = _cupsPoints;
        callback.Alive?.Invoke(true, _cupsPoints);
    }

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, -1);
}
