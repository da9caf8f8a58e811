using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>A car and its driver.</summary>
public sealed class KivoChassisPilotsEntry(int chassisID, int pilotUID) : StoredRecord
{
    public int ChassisID = chassisID;
    public int PilotUID = pilotUID;

    public KivoChassisPilotsEntry Copy() => new(ChassisID, PilotUID);
}

/// <summary>The drivers of a year by the ids of their cars.</summary>
public sealed class KivoChassisPilotsDictionary(int raceYear) : StoredRecord
{
    private const int NoPilot = -1;

    [DtdSerializeField]
    internal int _raceYear = raceYear;

    [DtdSerializeField]
    internal List<KivoChassisPilotsEntry>? _dictionary = [];

    public int RaceYear
    {
        get => _raceYear;
        set => _raceYear = value;
    }

    public List<KivoChassisPilotsEntry>? Dictionary
    {
        get => _dictionary;
        set => _dictionary = value;
    }

    public KivoChassisPilotsDictionary Copy() => new(_raceYear) { _dictionary = _dictionary?.ConvertAll(static entry => entry.Copy()) };

    /// <summary>Returns the driver of a car, or the first driver if the car is unknown. Returns -1 if there are no drivers.</summary>
    public int GetPilotUIDFromChassis(int chassisID)
    {
        if (_dictionary is not { Count: > 0 } entries)
        {
            Logger.LogError(nameof(KivoChassisPilotsDictionary), "Dictionary is null or has a length = 0 : returning -1.");
            return NoPilot;
        }
        if (entries.Find(entry => entry.ChassisID == chassisID) is { } found)
            return found.PilotUID;
        Logger.LogWarning(
            nameof(KivoChassisPilotsDictionary),
            $"Chassis ID not found : {chassisID} (returning first pilot UID : {entries[0].PilotUID})"
        );
        return entries[0].PilotUID;
    }
}
