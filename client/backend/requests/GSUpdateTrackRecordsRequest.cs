using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Tells the backend how a race went on its track. It answers with all that the player has driven so far.</summary>
/// <param name="lapTimeMS">0 without a full lap.</param>
/// <param name="distanceDrivenMeters">In this race.</param>
public sealed class GSUpdateTrackRecordsRequest(int trackUID, int lapTimeMS, int topSpeedKMH, long distanceDrivenMeters,
    Action<bool, JSONNode?>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override void SendRequest() => SendEvent(Keys.Stats.UpdateTrackRecordsEventKey.Value, new JSONClass
    {
        [Keys.Stats.TrackUID.Value] = trackUID,
        [Keys.Stats.LapTimeMS.Value] = lapTimeMS,
        [Keys.Stats.TopSpeedKMH.Value] = topSpeedKMH,
        [Keys.Stats.DistanceDrivenMeters.Value] = distanceDrivenMeters,
    });

    protected override void OnSuccess(JSONNode response)
    {
        if (response[BackendProtocol.ScriptData]?[Keys.JsonKey.Value] is not { } player)
        {
            Logger.LogError(GetType().Name, "No player stats found in returned JSON");
            base.OnFailure(response);
            return;
        }
        callback.Alive?.Invoke(true, player);
        base.OnSuccess(response);
    }

    protected override void OnFailure(JSONNode? response)
    {
        callback.Alive?.Invoke(false, null);
        base.OnFailure(response);
    }
}
