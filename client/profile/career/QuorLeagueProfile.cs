using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The player's standing in the league of the world map.</summary>
public sealed class QuorLeagueProfile : IProfile, ISavable
{
    /// <summary>A rank or a number of players that wasn't received.</summary>
    private const int Unknown = -1;

    private static readonly string[] _requiredKeys =
    [
        Keys.League.Value,
        Keys.Active.Value,
        Keys.TotalGamePlayed.Value,
        Keys.Points.Value,
        Keys.MaximumPoints.Value,
        Keys.SkillVariance.Value,
        Keys.SkillPoints.Value,
        Keys.Rank.Value,
        Keys.Count.Value,
    ];

    private LeagueLevel _leagueLevel;
    private double _points;
    private double _legendPoints;
    private Listeners<Action<QuorLeagueProfile>> _profileUpdatedEvent;

    public event Action<QuorLeagueProfile> ProfileUpdated
    {
        add => _profileUpdatedEvent.Add(value);
        remove => _profileUpdatedEvent.Remove(value);
    }

    public LeagueLevel LeagueLevel
    {
        get => _leagueLevel;
        set => ChangeAndNotify(ref _leagueLevel, value);
    }

    /// <summary>Whether the player takes part.</summary>
    public bool Active { get; private set; }

    /// <summary>Sets <see cref="Active"/> without raising <see cref="ProfileUpdated"/>.</summary>
    public bool _Active
    {
        set
        {
            if (value != Active)
                _SetDirty();
            Active = value;
        }
    }

    /// <summary>Points of this season.</summary>
    public double Points
    {
        get => _points;
        set => ChangeAndNotify(ref _points, value);
    }

    /// <summary>Points that competitions would bring if they ended now. Not included in <see cref="Points"/>.</summary>
    public double ExpectedPoints { get; private set; }
    public double PreviousSeasonPoints { get; private set; }
    public double MaximumPointsReached { get; private set; }
    public double SkillPoints { get; private set; }
    public double SkillVariance { get; private set; }

    /// <summary>Points that were earned in the highest league.</summary>
    public double LegendPoints
    {
        get => _legendPoints;
        set => ChangeAndNotify(ref _legendPoints, value);
    }

    public int TotalGamePlayed { get; private set; }

    // -1 if not received.
    public int PlayerRank { get; private set; } = Unknown;
    public int TotalActivePlayers { get; private set; } = Unknown;
    public List<QuorEventProfile> Events { get; private set; } = [];

    // Dates of the season, in UTC.
    public DateTime StartDate { get; private set; } = DateTime.MinValue;
    public DateTime EndDate { get; private set; } = DateTime.MaxValue;

    /// <summary>Resets everything to the values of a new player, without raising events.</summary>
    public void Clear()
    {
        _leagueLevel = LeagueLevel.Starter;
        Active = false;
        TotalGamePlayed = 0;
        PlayerRank = Unknown;
        TotalActivePlayers = Unknown;
        _points = 0.0;
        ExpectedPoints = 0.0;
        PreviousSeasonPoints = 0.0;
        MaximumPointsReached = 0.0;
        SkillPoints = 0.0;
        SkillVariance = 0.0;
        _legendPoints = 0.0;
        Events.Clear();
        StartDate = DateTime.MinValue;
        EndDate = DateTime.MaxValue;
        _CleanDirty();
    }

    public QuorEventProfile? GetEvent(int eventId) => Events.Find(each => each.UniqueID == eventId);

    public bool ContainsEvent(int eventId) => GetEvent(eventId) is not null;

    public bool ContainsEvent(QuorEventProfile eventProfile) => ContainsEvent(eventProfile.UniqueID);

    public void _AddEvent(QuorEventProfile eventProfile)
    {
        if (!ContainsEvent(eventProfile))
            Events.Add(eventProfile);
    }

    /// <summary>
    /// Reads the player's standing. If a required value is missing or the league is unknown, returns false and changes nothing. If an event can't be
    /// read, also returns false, but keeps the other values.
    /// </summary>
    public override bool SetFromJSON(JSONNode? json)
    {
        if (json is null || !Array.TrueForAll(_requiredKeys, json.HasKey) || !TryReadLevel(json[Keys.League.Value], out LeagueLevel level))
            return false;
        Clear();
        _leagueLevel = level;
        Active = json[Keys.Active.Value].AsBool;
        _points = json[Keys.Points.Value].AsDouble;
        MaximumPointsReached = json[Keys.MaximumPoints.Value].AsDouble;
        SkillVariance = json[Keys.SkillVariance.Value].AsDouble;
        SkillPoints = json[Keys.SkillPoints.Value].AsDouble;
        TotalGamePlayed = json[Keys.TotalGamePlayed.Value].AsInt;
        PlayerRank = json[Keys.Rank.Value].AsInt;
        TotalActivePlayers = json[Keys.Count.Value].AsInt;
        if (json[Keys.StartDate.Value] is { } start && json[Keys.EndDate.Value] is { } end)
        {
            StartDate = QuorEventProfile.ReadDate(start);
            EndDate = QuorEventProfile.ReadDate(end);
        }
        _legendPoints = json[Keys.LegendPoints.Value].AsDouble;
        PreviousSeasonPoints = json[Keys.PreviousSeasonPoints.Value].AsDouble;
        ExpectedPoints = json[Keys.DeltaModifier.Value].AsDouble;
        if (json[Keys.Events.Value] is { } events && !QuorDistrictProfile.ReadEvents(events, Events))
            return false;
        RaiseProfileUpdated();
        return true;
    }

    /// <summary>Writes only the values that the game itself changes.</summary>
    public override JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.League.Value] = _leagueLevel.ToString(),
            [Keys.Points.Value] = JSONNode.Text(_points),
            [Keys.LegendPoints.Value] = JSONNode.Text(_legendPoints),
            [Keys.Active.Value] = JSONNode.Text(Active),
        };

    public JSONNode SaveToJSON(Savegame.Param? param) => ToJSONString(ignoreDirty: true);

    /// <summary>Reads the values that the save game contains. Missing ones stay unchanged.</summary>
    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param)
    {
        if (json is null)
            return false;
        if (TryReadLevel(json[Keys.League.Value], out LeagueLevel level))
            _leagueLevel = level;
        if (json[Keys.Active.Value] is { } active)
            Active = active.AsBool;
        if (json[Keys.LegendPoints.Value] is { } legend)
            _legendPoints = legend.AsDouble;
        if (json[Keys.Points.Value] is { } points)
            _points = points.AsDouble;
        return true;
    }

    public override string ToString() =>
        string.Create(
            System.Globalization.CultureInfo.InvariantCulture,
            $"League Profile : {_leagueLevel} : {_points}, [{string.Concat(Events.Select(static each => $"{each.UniqueID}, "))}]"
        );

    private static bool TryReadLevel(JSONNode? name, out LeagueLevel level) =>
        Enum.TryParse(name.AsText, ignoreCase: true, out level) && level is >= LeagueLevel.Starter and < LeagueLevel.Count;

    private void RaiseProfileUpdated() => _profileUpdatedEvent.Alive?.Invoke(this);

    private void ChangeAndNotify<T>(ref T field, T value)
    {
        Change(ref field, value);
        RaiseProfileUpdated();
    }
}
