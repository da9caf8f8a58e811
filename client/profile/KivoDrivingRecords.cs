using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>The player's results so far: the backend's records, and drives that it hasn't confirmed yet.</summary>
public sealed class KivoDrivingRecords(KivoPlayerProfile player)
{
    private static readonly string[] _requiredKeys =
    [
        Keys.Stats.TotalDistanceDrivenMeters.Value,
        Keys.Stats.JoinedGPEventsCount.Value,
        Keys.Stats.TracksRecords.Value,
    ];

    private readonly KivoUnconfirmedDrives _unconfirmed = new();
    private readonly HashSet<string> _idsBeingSent = [];
    private Dictionary<int, KivoTrackRecords> _tracksRecords = [];
    private int _joinedGPEventsCount;
    private long _totalDistanceDrivenMeters;

    public long TotalDistanceDrivenMeters =>
        _totalDistanceDrivenMeters + _unconfirmed.GetDrives(player.ServerUID).Sum(static drive => drive.DistanceMeters);
    public int JoinedGPEventsCount => _joinedGPEventsCount;

    /// <summary>Returns the player's records on a track, or null if the player has never driven there.</summary>
    public KivoTrackRecords? Find(int trackUID)
    {
        _unconfirmed.ImportOldRecord(trackUID);
        KivoTrackRecords? best = _tracksRecords.GetValueOrDefault(trackUID);
        foreach (KivoDrive drive in _unconfirmed.GetDrives(player.ServerUID))
            if (drive.Records.TrackUID == trackUID)
                best = KivoTrackRecords.MergeBest(best, drive.Records);
        return best;
    }

    public int GetTopSpeedAllTimeKMH() =>
        _tracksRecords
            .Values.Concat(_unconfirmed.GetDrives(player.ServerUID).Select(static drive => drive.Records))
            .Select(static records => records.TopSpeedKMH)
            .DefaultIfEmpty()
            .Max();

    public void Clear()
    {
        _tracksRecords = [];
        _totalDistanceDrivenMeters = 0;
        _joinedGPEventsCount = 0;
    }

    /// <summary>Reads the backend's records, which replace everything that it has sent before.</summary>
    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.Stats.Value] is not { } stats)
            return Fail("No stats field found on provided JSON");
        if (!Array.TrueForAll(_requiredKeys, stats.HasKey))
            return Fail("No stats JSON found or it's incorrectly formated");
        _totalDistanceDrivenMeters = stats[Keys.Stats.TotalDistanceDrivenMeters.Value].AsLong;
        _joinedGPEventsCount = stats[Keys.Stats.JoinedGPEventsCount.Value].AsInt;
        if (stats[Keys.Stats.TracksRecords.Value] is not JSONArray tracks)
            return Fail("No tracks records array found in JSON");
        var records = new Dictionary<int, KivoTrackRecords>();
        foreach (JSONNode? track in tracks)
        {
            if (KivoTrackRecords.Read(track) is not { } best)
                Fail("Unable to set track records from provided JSON");
            else if (!records.TryAdd(best.TrackUID, best))
                Fail($"Track record already added for track {best.TrackUID}");
        }
        _tracksRecords = records;
        return true;
    }

    /// <summary>
    /// Stores a drive and sends it to the backend. Without a connection, or if the game is ending, it is sent after the next sign-in.
    /// </summary>
    internal void Add(KivoTrackRecords records, long distanceMeters)
    {
        KivoDrive drive = _unconfirmed.Add(player.ServerUID, records, distanceMeters);
        if (player.IsSigned() && !GameLoop.IsQuitting)
            Send(drive);
    }

    /// <summary>Sends the drives that the backend hasn't confirmed yet.</summary>
    internal void SendUnconfirmed()
    {
        if (!player.IsSigned())
            return;
        _unconfirmed.AssignToPlayer(player.ServerUID);
        foreach (KivoDrive drive in _unconfirmed.GetDrives(player.ServerUID).ToArray())
            Send(drive);
    }

    private void Send(KivoDrive drive)
    {
        if (GSManager.TryGetInstance is not { } backend)
        {
            Fail("No backend manager was found");
            return;
        }
        if (!_idsBeingSent.Add(drive.Id))
            return;
        (int track, int lap, int speed) = drive.Records;
        GSUpdateTrackRecordsRequest? request = null;
        request = new GSUpdateTrackRecordsRequest(track, lap, speed, drive.DistanceMeters, OnTrackRecordsUpdated, drive.Id);
        backend.AddRequest(request);

        void OnTrackRecordsUpdated(bool success, JSONNode? responseJSON)
        {
            _idsBeingSent.Remove(drive.Id);
            // A refused drive isn't sent again, because the backend would refuse it every time.
            if (success || request is { IsRejected: true })
                _unconfirmed.Confirm(drive);
            if (!success)
                Fail("Track records update failed !");
            else if (drive.PlayerId == player.ServerUID && !SetFromJSON(responseJSON))
                Fail("Failed to set values from returned JSON");
        }
    }

    private static bool Fail(string reason)
    {
        Logger.LogError(nameof(KivoPlayerStats), reason);
        return false;
    }
}
