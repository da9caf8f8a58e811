using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>A contest that is open for a time only.</summary>
public class ESportsEventDescription(int uniqueID = int.MaxValue) : ISeasonalContentDescription(uniqueID)
{
    [DtdSerializeField] internal int _mapElementEventId = int.MaxValue;
    [DtdSerializeField] internal SeasonalContentAgent _agentOngoing = new();

    /// <summary>The event of the world map that is raced.</summary>
    public int MapElementEventId => _mapElementEventId;

    /// <summary>While it can be raced.</summary>
    public SeasonalContentAgent AgentOngoing => _agentOngoing;
}

/// <summary>A phase of something that is there for a time only. Universal time.</summary>
public sealed class SeasonalContentAgent : StoredRecord
{
    [DtdSerializeField] internal DateTime _utcStart = DateTime.MinValue, _utcEnd = DateTime.MaxValue;

    public DateTime UtcStart => _utcStart;
    public DateTime UtcEnd => _utcEnd;
}
