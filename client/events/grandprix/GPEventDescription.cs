using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>One weekend of a grand-prix season.</summary>
public sealed class GPEventDescription(int uniqueID) : IKivoEventDescription(uniqueID)
{
    /// <summary>The number of its season.</summary>
    [DtdSerializeField] internal int _seasonUID;

    /// <summary>In the order in which they are driven.</summary>
    [DtdSerializeField, DtdFormerlySerializedAs("_GPEventSeries")] internal List<GPEventSerie> _gpEventSeries = [];

    public int SeasonUID => _seasonUID;
    public List<GPEventSerie> GPEventSeries => _gpEventSeries;

    public GPEventSerie? GetSerieById(int id) => _gpEventSeries.Find(serie => serie.Id == id);

    /// <summary>The one that opens first.</summary>
    public GPEventSerie? GetFirstSerieByType(GPEventSerieType type) =>
        _gpEventSeries.Where(serie => serie.SerieType == type).MinBy(static serie => serie.UTCStart);
}
