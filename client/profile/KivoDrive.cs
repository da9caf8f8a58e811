using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>A player's results on a track, stored until the backend has confirmed them.</summary>
/// <param name="Id">Stays the same if the results are sent again, so that the backend counts them only once.</param>
/// <param name="PlayerId">Empty if the backend doesn't know the player yet.</param>
/// <param name="DistanceMeters">The distance of this drive only. The backend adds up all drives.</param>
internal sealed record KivoDrive(string Id, string PlayerId, KivoTrackRecords Records, long DistanceMeters)
{
    private const string IdKey = "id";

    public JSONNode ToJSON() =>
        new JSONClass
        {
            [IdKey] = Id,
            [Keys.UID.Value] = PlayerId,
            [Keys.Stats.TrackUID.Value] = Records.TrackUID,
            [Keys.Stats.LapTimeMS.Value] = Records.LapTimeMS,
            [Keys.Stats.TopSpeedKMH.Value] = Records.TopSpeedKMH,
            [Keys.Stats.DistanceDrivenMeters.Value] = DistanceMeters,
        };

    public static KivoDrive? Read(JSONNode? json) =>
        json?[IdKey].AsText is { Length: > 0 } id && KivoTrackRecords.Read(json) is { } records
            ? new KivoDrive(id, json[Keys.UID.Value].AsText, records, json[Keys.Stats.DistanceDrivenMeters.Value].AsLong)
            : null;
}
