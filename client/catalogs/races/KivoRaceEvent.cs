/*
 * Groups races under one event, with the range of its rivals and the cars that may enter. The
 * races are stored as IDs, not as objects, and KivoRacesCatalog calls ContainsRace on the events
 * to find the one that a race belongs to. RacesUIDs hands out the stored list, so a change to it
 * affects that search at once.
 */
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>A named group of races, such as the ones for duels.</summary>
public sealed class KivoRaceEvent(int uniqueID) : StoredRecord, IRaceEvent, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal GameManager.DunvikGameModes _gameMode;

    [DtdSerializeField]
    internal string _name = "";

    /// <summary>
    /// The highest possible number shuts out no league, since better leagues have lower numbers.
    /// With a value of 2, leagues 0, 1 and 2 may enter.
    /// </summary>
    [DtdSerializeField]
    internal int _minimumLeagueID = int.MaxValue;

    [DtdSerializeField, DtdFormerlySerializedAs("_races")]
    internal List<int> _racesUIDs = [];

    [DtdSerializeField]
    internal int _opponentsMinIP;

    [DtdSerializeField]
    internal int _opponentsMaxIP;

    [DtdSerializeField]
    internal MapElementType _type;

    [DtdSerializeField]
    internal VehicleClassList _vehicleClasses = new();

    [DtdSerializeField]
    internal VehicleSubClassList _vehicleSubClasses = new();

    [DtdSerializeField]
    internal List<int> _vehicleDescriptions = [];

    public int UniqueID => _uniqueID;
    public GameManager.DunvikGameModes GameMode => _gameMode;
    public string Name => _name;

    /// <summary>The lowest league that may enter. The best league has the lowest number.</summary>
    public int MinimumLeagueID => _minimumLeagueID;
    public List<int> RacesUIDs => _racesUIDs;
    public int OpponentsMinIP => _opponentsMinIP;
    public int OpponentsMaxIP => _opponentsMaxIP;
    public MapElementType Type => _type;
    public VehicleClassList VehicleClasses => _vehicleClasses;
    public VehicleSubClassList VehicleSubClasses => _vehicleSubClasses;
    public List<int> VehicleDescriptions => _vehicleDescriptions;
    public bool IsTutorial => false;

    /// <summary>
    /// Goes through the list from its start. FindEventFromRace does this for one event after
    /// another, so its cost grows with the number of races in all events.
    /// </summary>
    public bool ContainsRace(int raceUniqueID) => _racesUIDs.Contains(raceUniqueID);

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_gameMode));
}
