using System.Globalization;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>The player's best on one track.</summary>
/// <param name="LapTimeMS">Milliseconds; 0 without a full lap.</param>
public sealed record KivoTrackRecords(int TrackUID, int LapTimeMS, int TopSpeedKMH);

/// <summary>What the player has driven so far: as the servers tell it, and what only this device has seen.</summary>
public static class KivoPlayerStats
{
    private const string StoredName = "TrackRecords.";

    private static readonly Dictionary<int, KivoTrackRecords> _tracksRecords = [];

    static KivoPlayerStats() => GameLoop.Ended += _tracksRecords.Clear;

    public static bool ContainsTrackRecords(int trackUID) => Find(trackUID) is not null;

    public static KivoTrackRecords? GetTrackRecords(int trackUID)
    {
        if (Find(trackUID) is { } records) return records;
        Logger.LogError(nameof(KivoPlayerStats), $"No tracks records found for track with UID : {trackUID}");
        return null;
    }

    /// <summary>Keeps what is better than before.</summary>
    /// <param name="lapTimeMS">0 without a full lap.</param>
    public static void Improve(int trackUID, int lapTimeMS, int topSpeedKMH)
    {
        KivoTrackRecords? before = Find(trackUID);
        KivoTrackRecords now = Best(before, new KivoTrackRecords(trackUID, lapTimeMS, topSpeedKMH));
        if (now != before)
            StoredPrefsHelper.SetString($"{StoredName}{trackUID}", FormattableString.Invariant($"{now.LapTimeMS} {now.TopSpeedKMH}"));
    }

    /// <summary>Keeps what a race has brought, here and on the servers.</summary>
    /// <param name="lapTimeMS">0 without a full lap.</param>
    /// <param name="distanceDrivenToAdd">Metres.</param>
    public static void UpdateTrackRecords(int trackUID, int lapTimeMS, int topSpeedKMH, long distanceDrivenToAdd)
    {
        Improve(trackUID, lapTimeMS, topSpeedKMH);
        if (GSManager.TryGetInstance is { } backend)
            backend.AddRequest(new GSUpdateTrackRecordsRequest(trackUID, lapTimeMS, topSpeedKMH, distanceDrivenToAdd, OnTrackRecordsUpdated));
        else Logger.LogError(nameof(KivoPlayerStats), "No backend manager was found");
    }

    /// <summary>Takes the place of all that the servers told before.</summary>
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

    private static void OnTrackRecordsUpdated(bool success, JSONNode? player)
    {
        if (!success) Logger.LogError(nameof(KivoPlayerStats), "Track records update failed !");
        else if (!SetFromJSON(player!)) Logger.LogError(nameof(KivoPlayerStats), "Failed to set values from returned JSON");
    }

    private static KivoTrackRecords? Find(int trackUID)
    {
        KivoTrackRecords? told = _tracksRecords.GetValueOrDefault(trackUID);
        return ReadStored(trackUID) is { } seen ? Best(told, seen) : told;
    }

    private static KivoTrackRecords Best(KivoTrackRecords? one, KivoTrackRecords other)
    {
        if (one is null) return other;
        int lap = one.LapTimeMS == 0 || other.LapTimeMS == 0 ? one.LapTimeMS + other.LapTimeMS : Math.Min(one.LapTimeMS, other.LapTimeMS);
        return new KivoTrackRecords(one.TrackUID, lap, Math.Max(one.TopSpeedKMH, other.TopSpeedKMH));
    }

    private static KivoTrackRecords? ReadStored(int trackUID)
    {
        if (!StoredPrefsHelper.TryGetString($"{StoredName}{trackUID}", out string stored)) return null;
        return stored.Split(' ') is [var lap, var speed] && int.TryParse(lap, CultureInfo.InvariantCulture, out int lapTimeMS)
            && int.TryParse(speed, CultureInfo.InvariantCulture, out int topSpeedKMH) ? new KivoTrackRecords(trackUID, lapTimeMS, topSpeedKMH) : null;
    }

    private static KivoTrackRecords? Read(JSONNode? track) =>
        track?[Keys.Stats.TrackUID.Value] is { } id && track[Keys.Stats.LapTimeMS.Value] is { } lap
            && track[Keys.Stats.TopSpeedKMH.Value] is { } speed
            ? new KivoTrackRecords(id.AsInt, lap.AsInt, speed.AsInt) : null;
}
