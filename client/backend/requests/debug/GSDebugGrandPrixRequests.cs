using Zorvik.Kivo.Event;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Network;

/// <summary>Sets a developer's points in one series of a grand prix. Backends for players don't support it.</summary>
public sealed class GSDebugSetSeriePoints(int seasonUID, int eventID, Action<bool, GPEventProfile?>? callback, int serieId, long points)
    : IGSGPEventRequest(seasonUID, eventID, callback)
{
    protected override string EventKey => Keys.DBGSetSeriesPointsEventKey.Value;

    protected override JSONClass CreateAttributes()
    {
        JSONClass attributes = base.CreateAttributes();
        attributes[Keys.SerieId.Value] = serieId;
        attributes[Keys.Points.Value] = points;
        return attributes;
    }
}

/// <summary>Deletes a developer's progress in all grands prix. Backends for players don't support it.</summary>
public sealed class GSDebugDeleteProfiles(Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    protected override void SendRequest() => SendEvent(Keys.DBGDeleteGPEProfilesEventKey.Value);

    protected override void OnSuccess(JSONNode response)
    {
        if (GameManager.TryGetInstance?.PlayerProfile is { } player)
            foreach (Type type in new[] { typeof(GPEventProfile), typeof(GPEventSeasonProfile) })
                player.RemoveProfilesOfType(type);
        GPEventManager.TryGetInstance?.SetSeasonalContentsFromJSONArray(null);
        callback.Alive?.Invoke(true);
    }

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false);
}
