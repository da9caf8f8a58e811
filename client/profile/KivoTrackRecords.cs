using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>A player's best on one track.</summary>
/// <param name="LapTimeMS">Milliseconds; 0 without a full lap.</param>
public sealed record KivoTrackRecords(int TrackUID, int LapTimeMS, int TopSpeedKMH)
{
    /// <summary>Null, with an error line, when anything is missing.</summary>
    public static KivoTrackRecords? Read(JSONNode? json)
    {
        if (json?[Keys.Stats.TrackUID.Value] is { } track && json[Keys.Stats.LapTimeMS.Value] is { } lap
            && json[Keys.Stats.TopSpeedKMH.Value] is { } speed) return new KivoTrackRecords(track.AsInt, lap.AsInt, speed.AsInt);
        Logger.LogError(nameof(KivoTrackRecords), $"Unable to set track records from JSON : {json?.ToString() ?? "null"}");
        return null;
    }

    /// <summary>The better of each; a lap that wasn't driven is no better.</summary>
    public static KivoTrackRecords MergeBest(KivoTrackRecords? one, KivoTrackRecords other)
    {
        if (one is null) return other;
        int lap = one.LapTimeMS == 0 || other.LapTimeMS == 0 ? one.LapTimeMS + other.LapTimeMS : Math.Min(one.LapTimeMS, other.LapTimeMS);
        return new KivoTrackRecords(one.TrackUID, lap, Math.Max(one.TopSpeedKMH, other.TopSpeedKMH));
    }
}
