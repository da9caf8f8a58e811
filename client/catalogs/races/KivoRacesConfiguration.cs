/*
 * Stores settings that aren't tied to one race, among them three probabilities and a nested table
 * of league limits for single races. The values sit in serialized fields with defaults and are
 * read through getters. The nested table can be null, so callers must check it before they ask for
 * a limit.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>The league that players must have reached to choose each track for single races. Lower numbers are better leagues.</summary>
public sealed class KivoSingleModeTrackConfiguration : StoredRecord
{
    [DtdSerializeField]
    internal Dictionary<int, int> _minLeaguePerTrack = [];

    [DtdSerializeField]
    internal int _defaultMinLeague = 8;

    public bool HasMinLeague(int trackId) => _minLeaguePerTrack.ContainsKey(trackId);

    /// <summary>
    /// With the default of 8 and an entry of 5 for track 3, track 3 gives 5 and track 4 gives 8.
    /// HasMinLeague tells an explicit limit from the default.
    /// </summary>
    public int GetMinLeague(int trackId) => _minLeaguePerTrack.GetValueOrDefault(trackId, _defaultMinLeague);
}

/// <summary>Settings for all races.</summary>
public sealed class KivoRacesConfiguration(int uniqueID) : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal int _forcedRaceUID = -1;

    /// <summary>
    /// The defaults of the three probabilities add up to 1 (0.34 + 0.33 + 0.33); keep that sum when
    /// changing one.
    /// </summary>
    [DtdSerializeField]
    internal float _qualifyingProbability = 0.34f;

    [DtdSerializeField]
    internal float _raceStartProbability = 0.33f;

    [DtdSerializeField]
    internal float _overtakingProbability = 0.33f;

    [DtdSerializeField]
    internal KivoSingleModeTrackConfiguration? _singleModeTrackConfiguration = new();

    public int UniqueID => _uniqueID;
    public int ForcedRaceUID => _forcedRaceUID;
    public float QualifyingProbability => _qualifyingProbability;
    public float RaceStartProbability => _raceStartProbability;
    public float OvertakingProbability => _overtakingProbability;
    public KivoSingleModeTrackConfiguration? SingleModeTrackConfiguration => _singleModeTrackConfiguration;

    protected override bool HasSameContent(StoredRecord other) =>
        _singleModeTrackConfiguration is not null && StoredFields.AreEqual(this, other);
}
