using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>The player's best on one track.</summary>
/// <param name="LapTimeMS">Milliseconds; 0 without a full lap.</param>
public sealed record KivoTrackRecords(int TrackUID, int LapTimeMS, int TopSpeedKMH);

/// <summary>What the player has driven so far, as the servers tell it.</summary>
public static class KivoPlayerStats
{
    private static readonly Dictionary<int, KivoTrackRecords> _tracksRecords = [];

    static KivoPlayerStats() => GameLoop.Ended += _tracksRecords.Clear;

    public static bool ContainsTrackRecords(int trackUID) => _tracksRecords.ContainsKey(trackUID);

    public static KivoTrackRecords? GetTrackRecords(int trackUID)
    {
        if (_tracksRecords.TryGetValue(trackUID, out KivoTrackRecords? records)) return records;
        Logger.LogError(nameof(KivoPlayerStats), $"No tracks records found for track with UID : {trackUID}");
        return null;
    }

    /// <summary>Takes the place of all records.</summary>
    public static bool SetFromJSON(JSONNode playerJSON)
    {
        if (playerJSON[Keys.Player.Stats.Value]?[Keys.Stats.TracksRecords.Value] is not JSONArray tracks)
        {
            Logger.LogError(nameof(KivoPlayerStats), "No tracks records array found in JSON");
            return false;
        }
        _tracksRecords.Clear();
        foreach (JSONNode? track in tracks)
        {
            if (Read(track) is not { } records)
                Logger.LogError(nameof(KivoPlayerStats), "Unable to set track records from provided JSON");
            else if (!_tracksRecords.TryAdd(records.TrackUID, records))
                Logger.LogError(nameof(KivoPlayerStats), $"Track record already added for track {records.TrackUID}");
        }
        return true;
    }

    private static KivoTrackRecords? Read(JSONNode? track) =>
        track?[Keys.Stats.TrackUID.Value] is { } id && track[Keys.Stats.LapTimeMS.Value] is { } lap
            && track[Keys.Stats.TopSpeedKMH.Value] is { } speed
            ? new KivoTrackRecords(id.AsInt, lap.AsInt, speed.AsInt) : null;
}
