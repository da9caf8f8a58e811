using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>A player's best results on one track.</summary>
/// <param name="LapTimeMS">Milliseconds; 0 without a full lap.</param>
public sealed record KivoTrackRecords(int TrackUID, int LapTimeMS, int TopSpeedKMH)
{
    /// <summary>Reads the records. Returns null and logs an error if a value is missing.</summary>
    public static KivoTrackRecords? Read(JSONNode? json)
    {
        if (
            json?[Keys.Stats.TrackUID.Value] is { } track
            && json[Keys.Stats.LapTimeMS.Value] is { } lap
            && json[Keys.Stats.TopSpeedKMH.Value] is { } speed
        )
            return new KivoTrackRecords(track.AsInt, lap.AsInt, speed.AsInt);
        Logger.LogError(nameof(KivoTrackRecords), $"Unable to set track records from JSON : {json?.ToString() ?? "null"}");
        return null;
    }

    /// <summary>Returns the best lap time and the best top speed of two results. A lap time of 0 is ignored.</summary>
    public static KivoTrackRecords MergeBest(KivoTrackRecords? one, KivoTrackRecords other)
    {
        if (one is null)
            return other;
        int lap = one.LapTimeMS == 0 || other.LapTimeMS == 0 ? one.LapTimeMS + other.LapTimeMS : Math.Min(one.LapTimeMS, other.LapTimeMS);
        return new KivoTrackRecords(one.TrackUID, lap, Math.Max(one.TopSpeedKMH, other.TopSpeedKMH));
    }
}
