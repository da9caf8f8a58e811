/*
 * Holds a driver's details and links to a team and a helmet by id, which `KivoSeasonData` follows
 * to place a helmet in the order of the teams.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>A driver of a season.</summary>
public sealed class KivoPilot(int uniqueID) : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal string _shortName = "";

    [DtdSerializeField]
    internal string _countryCode = "";

    [DtdSerializeField]
    internal int _pilotNumber;

    [DtdSerializeField]
    internal int _helmetUID;

    /// <summary>
    /// Values stored under the former name `_teamId` are still read. The default of -1 stands for
    /// no team.
    /// </summary>
    [DtdSerializeField, DtdFormerlySerializedAs("_teamId")]
    internal int _teamUID = -1;

    [DtdSerializeField]
    internal bool _useSecondTeamCar;

    public int UniqueID => _uniqueID;
    public string Name => _name;
    public string ShortName => _shortName;
    public string CountryCode => _countryCode;
    public int PilotNumber => _pilotNumber;
    public int HelmetUID => _helmetUID;
    public int TeamUID => _teamUID;
    public bool UseSecondTeamCar => _useSecondTeamCar;

    public KivoPilot Copy() => (KivoPilot)MemberwiseClone();

    public KivoPilot Copy(int uniqueID)
    {
        // Only the driver's own id changes: the copy keeps the team and helmet ids of its source.
        KivoPilot copy = Copy();
        copy._uniqueID = uniqueID;
        return copy;
    }
}
