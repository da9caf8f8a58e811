using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Reports a race for the records of its track. The response contains the player's updated statistics.</summary>
/// <param name="lapTimeMS">0 without a full lap.</param>
/// <param name="distanceDrivenMeters">In this race.</param>
/// <param name="id">The race's ID. The race counts only once, even if it is reported again.</param>
public sealed class GSUpdateTrackRecordsRequest(
    int trackUID,
    int lapTimeMS,
    int topSpeedKMH,
    long distanceDrivenMeters,
    Action<bool, JSONNode?>? callback,
    string? id = null
) : IGSRequest(id)
{
    private readonly int _trackUID = trackUID;
    private readonly int _lapTimeMS = lapTimeMS;
    private readonly int _topSpeedKMH = topSpeedKMH;
    private readonly long _distanceDrivenMeters = distanceDrivenMeters;
    private readonly Action<bool, JSONNode?>? _callback = callback;
    private JSONNode? _player;

    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override IReadOnlyCollection<string> RejectionKeys =>
        [Keys.Stats.TrackUID.Value, Keys.Stats.DistanceDrivenMeters.Value, Keys.Stats.LapTimeMS.Value];

    protected override void SendRequest() =>
        SendEvent(
            Keys.Stats.UpdateTrackRecordsEventKey.Value,
            new JSONClass
            {
                [Keys.Stats.TrackUID.Value] = _trackUID,
                [Keys.Stats.LapTimeMS.Value] = _lapTimeMS,
                [Keys.Stats.TopSpeedKMH.Value] = _topSpeedKMH,
                [Keys.Stats.DistanceDrivenMeters.Value] = _distanceDrivenMeters,
            }
        );

    protected override bool Read(JSONNode data)
    {
        _player = data[Keys.JsonKey.Value];
        if (_player is null)
            Logger.LogError(GetType().Name, "No player stats found in returned JSON");
        return _player is not null;
    }

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true, _player);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false, null);
}
