/*
 * Holds the serialized state of KivoRacesCatalog, which reads and edits it through the getters
 * here. The getters return the dictionaries themselves and not copies, so a change made through
 * the catalog is a change to this data.
 */
using Database;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>All tracks, races and events by id, in the order in which they were added.</summary>
public sealed class KivoRacesCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal Dictionary<int, KivoTrack> _tracks = [];

    [DtdSerializeField]
    internal Dictionary<int, KivoRace> _races = [];

    [DtdSerializeField]
    internal Dictionary<int, KivoRaceEvent> _raceEvents = [];

    /// <summary>
    /// New data starts with a configuration of id 0 and default values. The catalog sets this to
    /// null when it is cleared or the configuration is removed.
    /// </summary>
    [DtdSerializeField]
    internal KivoRacesConfiguration? _racesConfiguration = new(0);

    [DtdSerializeField]
    internal Dictionary<int, GPEventSessionDescription> _gpEventSessions = [];

    public Dictionary<int, KivoTrack> Tracks => _tracks;
    public Dictionary<int, KivoRace> Races => _races;
    public Dictionary<int, KivoRaceEvent> RaceEvents => _raceEvents;
    public KivoRacesConfiguration? RacesConfiguration => _racesConfiguration;
    public Dictionary<int, GPEventSessionDescription> GPEventSessionDescriptions => _gpEventSessions;

    public void _SetRacesConfiguration(KivoRacesConfiguration? configuration) => _racesConfiguration = configuration;

    public Type GetCatalogType() => typeof(KivoRacesCatalog);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }
}
