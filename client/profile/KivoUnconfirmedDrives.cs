/*
 * Keeps a list of finished drives in memory and mirrors it to the device's preferences after each
 * change, so that drives outlast a restart until Confirm removes them. Drives made before signing
 * in have an empty player ID; AssignToPlayer gives them to the player who signs in, after
 * importing records in the old format.
 */
using System.Globalization;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Kivo.Player;

/// <summary>Drives that are stored on this device until the backend has confirmed them.</summary>
internal sealed class KivoUnconfirmedDrives
{
    private const string StoredName = "UnconfirmedDrives";

    /// <summary>Older versions stored the best laps under this prefix and the track's ID. The values have the form "milliseconds km/h".</summary>
    private const string OldRecordPrefix = "TrackRecords.";

    /// <summary>
    /// Null until the first access through Drives, which loads the stored list; use that property
    /// instead of the field.
    /// </summary>
    private List<KivoDrive>? _drives;

    /// <summary>
    /// Includes drives that have no player yet. The filter runs while the result is enumerated, so
    /// copy the result first if the loop adds or confirms drives.
    /// </summary>
    public IEnumerable<KivoDrive> GetDrives(string playerId) =>
        Drives.Where(drive => drive.PlayerId.Length == 0 || drive.PlayerId == playerId);

    /// <summary>
    /// Entries that KivoDrive.Read returns as null are left out, so one unreadable drive doesn't
    /// block the others.
    /// </summary>
    private List<KivoDrive> Drives =>
        _drives ??= StoredPrefsHelper.TryGetString(StoredName, out string stored)
            ? [.. JSONNode.Parse(stored).AsArray.Select(KivoDrive.Read).OfType<KivoDrive>()]
            : [];

    public KivoDrive Add(string playerId, KivoTrackRecords records, long distanceMeters)
    {
        var drive = new KivoDrive(Guid.NewGuid().ToString("N"), playerId, records, distanceMeters);
        Drives.Add(drive);
        Store();
        return drive;
    }

    public void Confirm(KivoDrive drive)
    {
        // Compares IDs, not whole drives, because AssignToPlayer replaces drives with copies that
        // have another player ID, and the caller may still hold the earlier one. Confirming a
        // drive twice does nothing.
        if (Drives.RemoveAll(waiting => waiting.Id == drive.Id) > 0)
            Store();
    }

    /// <summary>Assigns all drives without a player to this player, who has just signed in.</summary>
    public void AssignToPlayer(string playerId)
    {
        // Imported records are added without a player, so the import must come before the
        // assignment below to be included in it.
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>() is { } races)
            foreach (KivoTrack track in races.Tracks.Values)
                ImportOldRecord(track.UniqueID);
        if (!Drives.Exists(static drive => drive.PlayerId.Length == 0))
            return;
        _drives = Drives.ConvertAll(drive => drive.PlayerId.Length == 0 ? drive with { PlayerId = playerId } : drive);
        Store();
    }

    public void ImportOldRecord(int trackUID)
    {
        string name = OldRecordPrefix + trackUID.ToString(CultureInfo.InvariantCulture);
        if (!StoredPrefsHelper.TryGetString(name, out string stored))
            return;
        // For example, "83456 212" becomes a lap of 83,456 ms and a top speed of 212 km/h. The old
        // form has no distance, so 0 is used.
        if (
            stored.Split(' ') is [var lap, var speed]
            && int.TryParse(lap, CultureInfo.InvariantCulture, out int lapTimeMS)
            && int.TryParse(speed, CultureInfo.InvariantCulture, out int topSpeedKMH)
        )
            Add("", new KivoTrackRecords(trackUID, lapTimeMS, topSpeedKMH), distanceMeters: 0);
        // Deleted only after Add has stored the drive, so an interruption can't lose the record.
        // Text that can't be parsed is deleted too, and isn't tried again.
        StoredPrefsHelper.DeleteKey(name);
    }

    private void Store()
    {
        // Writes the whole list each time, so the stored text matches the list in memory.
        if (Drives.Count == 0)
            StoredPrefsHelper.EmptyString(StoredName);
        else
            StoredPrefsHelper.SetString(StoredName, new JSONArray(Drives.Select(static drive => drive.ToJSON())).ToString());
    }
}
