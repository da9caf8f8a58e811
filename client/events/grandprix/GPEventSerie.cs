using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

public enum GPEventSerieType : byte
{
    Practice = 0,
    Qualification = 1,
    Race = 2,
}

/// <summary>A practice, a qualification or a race, in one or more sessions, and what is won in it.</summary>
public sealed class GPEventSerie(int id, DateTime utcStart) : StoredRecord
{
    private const int Unset = -1;

    [DtdSerializeField] internal string _name = "";
    [DtdSerializeField] internal int _id = id;
    [DtdSerializeField] internal GPEventSerieType _serieType;

    /// <summary>In seconds.</summary>
    [DtdSerializeField] internal float _limitTime;
    [DtdSerializeField] internal DateTime _utcStart = utcStart;
    [DtdSerializeField] internal List<int> _sessionUIDs = [];

    // In a qualification, points for the objective's very time, and for each millisecond below it.
    [DtdSerializeField] internal int _points = Unset;
    [DtdSerializeField] internal int _minPoints;

    /// <summary>In a race, by place.</summary>
    [DtdSerializeField] internal List<int> _pointsArray = [];
    [DtdSerializeField] internal int _pointsBonus = Unset;

    /// <summary>In a race, for each millisecond below the objective's time.</summary>
    [DtdSerializeField] internal int _pointsBonusSecondary = Unset;

    /// <summary>Where on the grid somebody starts who just reaches the qualification's objective.</summary>
    [DtdSerializeField] internal int _maxBeginRank = 11;

    // Qualifying times, by pool: for the place that the race's objective asks for, and for the first one.
    [DtdSerializeField] internal List<GPEventObjectiveValue> _r1PositionTimes = [];
    [DtdSerializeField] internal List<GPEventObjectiveValue> _polePositionTimes = [];

    /// <summary>Drivers by their places on the grid.</summary>
    [DtdSerializeField] internal List<int> _pilotsUIDGridPosition = [];

    public string Name => _name;
    public int Id => _id;
    public GPEventSerieType SerieType => _serieType;
    public float LimitTime => _limitTime;
    public DateTime UTCStart => _utcStart;
    public List<int> SessionUIDs => _sessionUIDs;
    public int Points => _points;
    public int MinPoints => _minPoints;
    public List<int> PointsArray => _pointsArray;
    public int PointsBonus => _pointsBonus;
    public int PointsBonusSecondary => _pointsBonusSecondary;
    public int MaxBeginRank => _maxBeginRank;
    public List<GPEventObjectiveValue> R1PositionTimes => _r1PositionTimes;
    public List<GPEventObjectiveValue> PolePositionTimes => _polePositionTimes;
    public List<int> PilotsUIDGridPosition => _pilotsUIDGridPosition;

    /// <summary>None outside of the list.</summary>
    public GPEventSessionDescription? GetGPEventSessionDescriptionByIndex(int index) =>
        index >= 0 && index < _sessionUIDs.Count ? GetGPEventSessionDescriptionByUID(_sessionUIDs[index]) : null;

    /// <summary>-1 for a session of another series.</summary>
    public int GetGPEventSessionDescriptionIndex(int sessionUID)
    {
        int index = _sessionUIDs.IndexOf(sessionUID);
        if (index < 0) Logger.LogError(nameof(GPEventSerie), $"SessionUID not found : {sessionUID}");
        return index;
    }

    public static GPEventSessionDescription? GetGPEventSessionDescriptionByUID(int sessionUID) =>
        (DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>() ?? throw new InvalidOperationException("KivoRacesCatalog was not found"))
            .FindGPEventSessionDescription(sessionUID);
}
