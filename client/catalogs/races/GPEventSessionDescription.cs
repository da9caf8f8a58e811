/*
 * Describes one session of a grand prix and judges its scores. The objectives decide whether a
 * score is sufficient or better, and the three score methods only forward to them.
 * ComputeSynchronizeData gives the servers the ID, name, race and objectives, but not the info
 * text, the number of laps or the rivals.
 */
using Zorvik.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Network;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>One session of a grand prix: its race, number of laps, objectives and rivals.</summary>
public sealed class GPEventSessionDescription(int uniqueID) : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal string _info = "";

    /// <summary>
    /// Refers to the race by ID only, and -1 means that none has been set.
    /// KivoRacesCatalog.FindRace needs an existing ID, so check this one with ContainsRace first.
    /// </summary>
    [DtdSerializeField]
    internal int _raceUID = -1;

    [DtdSerializeField]
    internal int _lapCount = 1;

    [DtdSerializeField]
    internal GPEventObjective? _objectives = new();

    [DtdSerializeField]
    internal GPEventAIParams? _aiParams = new();

    public int UniqueID => _uniqueID;
    public string Name => _name;
    public string Info => _info;
    public int RaceUID => _raceUID;
    public int LapCount => _lapCount;
    public GPEventObjective? Objectives => _objectives;
    public GPEventAIParams? AIParams => _aiParams;

    /// <summary>
    /// Without objectives the call yields null, which isn't equal to true, so no score counts as
    /// reached. The two methods below return false in the same way.
    /// </summary>
    public bool IsObjectiveReached(float score, int leagueTier) => _objectives?.IsObjectiveReached(score, leagueTier) == true;

    public bool IsScoreBetter(float score, float newScore) => _objectives?.IsScoreBetter(score, newScore) == true;

    public bool IsSubScoreBetter(float subScore, float newSubScore) => _objectives?.IsSubScoreBetter(subScore, newSubScore) == true;

    /// <summary>Returns the data that the servers need.</summary>
    public Dictionary<string, object?> ComputeSynchronizeData() =>
        new()
        {
            [KivoServer.Parameters.UID.Value] = _uniqueID,
            [KivoServer.Parameters.Name.Value] = _name,
            [KivoServer.Parameters.GPEvents.RaceUID.Value] = _raceUID,
            [KivoServer.Parameters.GPEvents.Objectives.Value] = _objectives?.ToJSON(),
        };

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_name));
}
