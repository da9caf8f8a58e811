using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>One weekend of a grand-prix season.</summary>
public sealed class GPEventDescription(int uniqueID) : IKivoEventDescription(uniqueID)
{
    /// <summary>The number of its season.</summary>
    [DtdSerializeField] internal int _seasonUID;

    [DtdSerializeField] internal GPEventAgentPreview _agentPreview = new();
    [DtdSerializeField] internal GPEventAgentOngoing _agentOngoing = new();
    [DtdSerializeField] internal GPEventAgentResults _agentResults = new();

    /// <summary>Players meet until then; who comes later drives for himself.</summary>
    [DtdSerializeField] internal DateTime _utcLiveEnd = DateTime.MinValue;

    /// <summary>In the order in which they are driven.</summary>
    [DtdSerializeField, DtdFormerlySerializedAs("_GPEventSeries")] internal List<GPEventSerie> _gpEventSeries = [];

    private bool _isFaultLogged;

    public int SeasonUID => _seasonUID;
    public DateTime UTCLiveEnd => _utcLiveEnd;
    public List<GPEventSerie> GPEventSeries => _gpEventSeries;

    public override List<SeasonalContentAgent> GetAgent(SeasonalContentPhase phase) => PhaseAgents.Choose(phase, _agentPreview, _agentOngoing, _agentResults);

    public GPEventSerie? GetSerieById(int id) => _gpEventSeries.Find(serie => serie.Id == id);

    /// <summary>The one that opens first.</summary>
    public GPEventSerie? GetFirstSerieByType(GPEventSerieType type) =>
        _gpEventSeries.Where(serie => serie.SerieType == type).MinBy(static serie => serie.UTCStart);

    /// <summary>That of its first race, or none.</summary>
    public KivoTrack? GetFirstTrack(out KivoRace? firstRace)
    {
        firstRace = null;
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>() is not { } races) return null;
        foreach (int uid in _gpEventSeries.SelectMany(static serie => serie.SessionUIDs))
        {
            if (races.FindGPEventSessionDescription(uid) is not { } session || !races.ContainsRace(session.RaceUID)) continue;
            firstRace = races.FindRace(session.RaceUID);
            if (races.FindTrack(firstRace.TrackUID) is { } track) return track;
        }
        if (!_isFaultLogged) Logger.LogError(nameof(GPEventDescription), $"Unable to find first track for event with UID {UniqueID}");
        _isFaultLogged = true;
        return null;
    }
}
