/*
 * Holds the rules of one league level and turns them into JSON. A League owns a list of
 * competitions, which divide the season into parts, and a list of time zones. League.ToJSONString
 * writes its own values and calls ToJSONString on each entry of both lists, so a new field in a
 * nested record has to be added to that record's own method. The classes are plain data: the
 * setters store what they get without checking it, and the list properties expose the stored lists
 * themselves.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Requirements and rewards of one league level, the same in every season.</summary>
public sealed class League : Element
{
    [DtdSerializeField]
    internal int _dayDuration = 1;

    /// <summary>
    /// Defaults to Starter, the enum value 0.
    /// </summary>
    [DtdSerializeField]
    internal LeagueLevel _level;

    /// <summary>
    /// The default is out of reach: no ordinary score is at least float.MaxValue, so nobody is
    /// promoted until a threshold is set.
    /// </summary>
    [DtdSerializeField]
    internal float _upPoints = float.MaxValue;

    /// <summary>
    /// float.MinValue is the most negative float, not the smallest positive one. No finite score
    /// lies below it, so nobody is relegated by default.
    /// </summary>
    [DtdSerializeField]
    internal float _downPoints = float.MinValue;

    [DtdSerializeField]
    internal float _poolRangeSize = float.MaxValue;

    [DtdSerializeField]
    internal int _poolPlayerThreshold = 5000;

    [DtdSerializeField]
    internal List<Reward> _rewards = [];

    [DtdSerializeField]
    internal List<Competition> _competitions = [];

    [DtdSerializeField]
    internal List<LeagueTimeZone> _timeZones = [];

    /// <summary>
    /// The four thresholds for certain and close follow the same pattern as UpPoints and
    /// DownPoints: the upper ones default to the largest float, the lower ones to the most
    /// negative, so ordinary scores reach none of them.
    /// </summary>
    [DtdSerializeField]
    internal float _upPointsCertain = float.MaxValue;

    [DtdSerializeField]
    internal float _upPointsClose = float.MaxValue;

    [DtdSerializeField]
    internal float _downPointsClose = float.MinValue;

    [DtdSerializeField]
    internal float _downPointsCertain = float.MinValue;

    [DtdSerializeField]
    internal bool _active = true;

    public League() => _type = MapElementType.League;

    /// <summary>Length of a season in days.</summary>
    public int DayDuration
    {
        get => _dayDuration;
        set => _dayDuration = value;
    }

    /// <summary>
    /// Both accessors work by reference: editing the returned list changes the league, and an
    /// assigned list stays shared with the caller.
    /// </summary>
    public List<Reward> Rewards
    {
        get => _rewards;
        set => _rewards = value;
    }

    public LeagueLevel Level
    {
        get => _level;
        set => _level = value;
    }

    // Players with at least UpPoints are promoted, those with fewer than DownPoints are relegated.
    public float UpPoints
    {
        get => _upPoints;
        set => _upPoints = value;
    }

    public float DownPoints
    {
        get => _downPoints;
        set => _downPoints = value;
    }

    // For servers that divide a league into pools. The game doesn't use these values.
    public float PoolRangeSize
    {
        get => _poolRangeSize;
        set => _poolRangeSize = value;
    }

    public int PoolPlayerThreshold
    {
        get => _poolPlayerThreshold;
        set => _poolPlayerThreshold = value;
    }

    // Points from which promotion or relegation is reported as certain or close.
    public float UpPointsCertain
    {
        get => _upPointsCertain;
        set => _upPointsCertain = value;
    }

    public float UpPointsClose
    {
        get => _upPointsClose;
        set => _upPointsClose = value;
    }

    public float DownPointsClose
    {
        get => _downPointsClose;
        set => _downPointsClose = value;
    }

    public float DownPointsCertain
    {
        get => _downPointsCertain;
        set => _downPointsCertain = value;
    }

    public bool Active
    {
        get => _active;
        set => _active = value;
    }

    /// <summary>
    /// Empties the lists in place, so code that already holds one of them sees it become empty.
    /// Level, rewards and thresholds stay as they are.
    /// </summary>
    public void ClearContent()
    {
        _competitions.Clear();
        _timeZones.Clear();
    }

    /// <summary>
    /// The thresholds for certain and close are not part of this JSON; UpPoints and DownPoints are.
    /// </summary>
    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.Duration.Value] = JSONNode.Text(_dayDuration);
        json[Keys.UpPoints.Value] = JSONNode.Text(_upPoints);
        json[Keys.DownPoints.Value] = JSONNode.Text(_downPoints);
        json[Keys.Level.Value] = JSONNode.Text(_level);
        json[Keys.Rewards.Value] = Reward.ListToJSONArray(_rewards, ignoreEmpty: true);
        json[Keys.PoolRangeSize.Value] = JSONNode.Text(_poolRangeSize);
        json[Keys.PoolPlayerThreshold.Value] = JSONNode.Text(_poolPlayerThreshold);
        json[Keys.Active.Value] = JSONNode.Text(_active);
        // The competitions array sits inside an object under the same key, so a reader has to step
        // through that key twice. The time zones below are a direct array.
        json[Keys.Competitions.Value] = new JSONClass
        {
            [Keys.Competitions.Value] = new JSONArray(_competitions.Select(static competition => competition.ToJSONString())),
        };
        json[Keys.TimeZones.Value] = new JSONArray(_timeZones.Select(static zone => zone.ToJSONString()));
        return json;
    }
}

/// <summary>A part of a season during which certain events count.</summary>
public sealed class Competition : StoredRecord
{
    /// <summary>
    /// Together with the duration this gives the days covered: start 7 and duration 7 mean days 7
    /// to 13, and the defaults 0 and 1 mean only the first day.
    /// </summary>
    [DtdSerializeField]
    internal int _startDay;

    [DtdSerializeField]
    internal int _dayDuration = 1;

    [DtdSerializeField]
    internal List<int> _events = [];

    /// <summary>Day of the season on which the competition starts, from 0.</summary>
    public int StartDay
    {
        get => _startDay;
        set => _startDay = value;
    }

    public int DayDuration
    {
        get => _dayDuration;
        set => _dayDuration = value;
    }

    public List<int> Events
    {
        get => _events;
        set => _events = value;
    }

    /// <summary>
    /// The start is written under the StartDate key, but it is the day number within the season,
    /// not a calendar date.
    /// </summary>
    public JSONClass ToJSONString() =>
        new()
        {
            [Keys.StartDate.Value] = JSONNode.Text(_startDay),
            [Keys.Duration.Value] = JSONNode.Text(_dayDuration),
            [Keys.Events.Value] = Purchase.CatalogTools.LintIntToJSONArray(_events),
        };
}

/// <summary>Players whose days begin at about the same time.</summary>
public sealed class LeagueTimeZone(int uniqueId) : StoredRecord
{
    /// <summary>
    /// The constructor parameter only initializes this field. Later changes through UniqueId are
    /// what ToJSONString writes.
    /// </summary>
    [DtdSerializeField]
    internal int _uniqueId = uniqueId;

    [DtdSerializeField]
    internal int _utcOffsetLowerBound;

    [DtdSerializeField]
    internal int _utcOffsetUpperBound;

    [DtdSerializeField]
    internal int _utcOffset;

    public int UniqueId
    {
        get => _uniqueId;
        set => _uniqueId = value;
    }

    // For the servers. The game doesn't use these values.
    public int UtcOffsetLowerBound
    {
        get => _utcOffsetLowerBound;
        set => _utcOffsetLowerBound = value;
    }

    public int UtcOffsetUpperBound
    {
        get => _utcOffsetUpperBound;
        set => _utcOffsetUpperBound = value;
    }

    public int UtcOffset
    {
        get => _utcOffset;
        set => _utcOffset = value;
    }

    public JSONClass ToJSONString() =>
        new()
        {
            [Keys.UID.Value] = JSONNode.Text(_uniqueId),
            [Keys.UtcOffsetLowerBound.Value] = JSONNode.Text(_utcOffsetLowerBound),
            [Keys.UtcOffsetUpperBound.Value] = JSONNode.Text(_utcOffsetUpperBound),
            [Keys.UtcOffset.Value] = JSONNode.Text(_utcOffset),
        };
}
