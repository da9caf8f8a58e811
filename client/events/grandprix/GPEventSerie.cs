using SeasonalContent;
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

public enum GPEventSerieType : byte
{
    Practice = 0,
    Qualification = 1,
    Race = 2,
}

/// <summary>One part of a grand prix: a practice, a qualification or a race.</summary>
public sealed class GPEventSerie(int id, DateTime utcStart) : StoredRecord, IDeletable
{
    private const int Unset = -1;

    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal int _id = id;

    [DtdSerializeField]
    internal GPEventSerieType _serieType;

    /// <summary>In seconds.</summary>
    [DtdSerializeField]
    internal float _limitTime;

    [DtdSerializeField]
    internal DateTime _utcStart = utcStart;

    [DtdSerializeField]
    internal List<int> _sessionUIDs = [];

    // `_points`: the points for exactly reaching a qualification's target time. `_minPoints`: the fewest points for any time.
    [DtdSerializeField]
    internal int _points = Unset;

    [DtdSerializeField]
    internal int _minPoints;

    /// <summary>Points in a race, by rank.</summary>
    [DtdSerializeField]
    internal List<int> _pointsArray = [];

    /// <summary>Points in a qualification for each millisecond below the target time.</summary>
    [DtdSerializeField]
    internal int _pointsBonus = Unset;

    /// <summary>Points in a race for each millisecond below the target time, in addition to the points for the rank.</summary>
    [DtdSerializeField]
    internal int _pointsBonusSecondary = Unset;

    /// <summary>The grid position of players who just reach the qualification's objective.</summary>
    [DtdSerializeField]
    internal int _maxBeginRank = 11;

    // Qualifying times for two positions on the grid, by league pool. `_polePositionTimes`: for the first position. `_r1PositionTimes`: for the
    // position in which the player must finish the race to reach its objective.
    [DtdSerializeField]
    internal List<GPEventObjectiveValue> _r1PositionTimes = [];

    [DtdSerializeField]
    internal List<GPEventObjectiveValue> _polePositionTimes = [];

    /// <summary>The drivers' IDs, by grid position.</summary>
    [DtdSerializeField]
    internal List<int> _pilotsUIDGridPosition = [];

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

    public bool HasBegan(DateTime now) => _utcStart <= now;

    /// <summary>Returns whether this part of the grand prix can be driven at this time.</summary>
    public bool IsDateValid(DateTime endEventDate, DateTime now) => HasBegan(now) && now < endEventDate;

    /// <summary>Returns the session with this index, or null for an invalid index.</summary>
    public GPEventSessionDescription? GetGPEventSessionDescriptionByIndex(int index) =>
        index >= 0 && index < _sessionUIDs.Count ? GetGPEventSessionDescriptionByUID(_sessionUIDs[index]) : null;

    /// <summary>Returns the index of a session, or -1 for a session of another part.</summary>
    public int GetGPEventSessionDescriptionIndex(int sessionUID)
    {
        int index = _sessionUIDs.IndexOf(sessionUID);
        if (index < 0)
            Logger.LogError(nameof(GPEventSerie), $"SessionUID not found : {sessionUID}");
        return index;
    }

    public static GPEventSessionDescription? GetGPEventSessionDescriptionByUID(int sessionUID) =>
        (
            DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()
            ?? throw new InvalidOperationException("KivoRacesCatalog was not found")
        ).FindGPEventSessionDescription(sessionUID);

    /// <summary>Writes this part of the grand prix for the services.</summary>
    /// <param name="gpEventOnGoingEnd">The date until which players can drive this part.</param>
    public JSONNode ToJSON(DateTime gpEventOnGoingEnd)
    {
        var json = new JSONClass
        {
            [Keys.Name.Value] = _name,
            [Keys.GPEvents.SerieId.Value] = _id,
            [Keys.GPEvents.ContentType.Value] = _serieType.ToString(),
            [Keys.GPEvents.LimitTime.Value] = JSONNode.Text(_limitTime * TimeSpan.TicksPerSecond),
            [Keys.GPEvents.Points.Value] = JSONNode.Text(_points),
            [Keys.GPEvents.MinPoints.Value] = JSONNode.Text(_minPoints),
            [Keys.GPEvents.PointsBonus.Value] = JSONNode.Text(_pointsBonus),
            [Keys.GPEvents.PointsBonusSecondary.Value] = JSONNode.Text(_pointsBonusSecondary),
        };
        if (_serieType == GPEventSerieType.Race)
        {
            json[Keys.GPEvents.MaxBeginPosition.Value] = JSONNode.Text(_maxBeginRank);
            json[Keys.GPEvents.PolePositionTimes.Value] = new JSONArray(
                _polePositionTimes.Select(static time => time.ToJSON(KivoEventObjectiveType.Time))
            );
            json[Keys.GPEvents.R1PositionTimes.Value] = new JSONArray(
                _r1PositionTimes.Select(static time => time.ToJSON(KivoEventObjectiveType.Time))
            );
            json[Keys.GPEvents.PointsArray.Value] = new JSONArray(_pointsArray.Select(static points => (JSONNode)points));
        }
        json[QuorServer.Parameters.SeasonalContentAgents.Value] = new JSONArray([
            new JSONClass
            {
                [QuorServer.Parameters.Phase.Value] = nameof(SeasonalContentPhase.Ongoing),
                [QuorServer.Parameters.StartDate.Value] = GSExtensions.TicksSinceBaseTime(_utcStart),
                [QuorServer.Parameters.EndDate.Value] = GSExtensions.TicksSinceBaseTime(gpEventOnGoingEnd),
            },
        ]);
        json[Keys.GPEvents.Sessions.Value] = new JSONArray(_sessionUIDs.Select(static uid => (JSONNode)uid));
        return json;
    }

    public void Delete() { }
}
