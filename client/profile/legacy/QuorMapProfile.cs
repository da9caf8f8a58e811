using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Savegame;

/// <summary>What the framework's earlier player profile knows of the world map.</summary>
public abstract class QuorMapProfile
{
    public abstract QuorLeagueProfile LeagueProfile { get; }

    /// <summary>Numbers of the daily events that the player has met.</summary>
    public List<int> DailyEventIds { get; } = [];

    /// <summary>Those that are open.</summary>
    public List<QuorZoneProfile> Zones { get; } = [];

    public IEnumerable<QuorEventProfile> GetAllEvents() => Zones.SelectMany(static zone => zone.Events);
    public QuorEventProfile? GetEvent(int eventId) => GetAllEvents().FirstOrDefault(each => each.UniqueID == eventId);

    /// <summary>How good the player was when he met the event, which its rewards depend on; 0 for one that he hasn't met.</summary>
    public int GetParentStarFromEvent(int eventId) => GetEvent(eventId)?.ParentStar ?? 0;

    public bool IsEventStarted(int eventId) => GetEvent(eventId) is { } found && found.StartDate <= ZorvikTime.UtcNow;
    public bool IsEventFinished(int eventId) => GetEvent(eventId) is { } found && found.EndDate <= ZorvikTime.UtcNow;

    public abstract bool SetLeagueFromJSON(JSONNode? json);
}

/// <summary>Where the player stands in the framework's earlier leagues.</summary>
public abstract class QuorLeagueProfile : ISavable
{
    private Listeners<Action<QuorLeagueProfile>> _profileUpdatedEvent;

    public event Action<QuorLeagueProfile> ProfileUpdated { add => _profileUpdatedEvent.Add(value); remove => _profileUpdatedEvent.Remove(value); }

    /// <summary>Whether the player takes part.</summary>
    public bool Active { get; set; }
    public LeagueLevel LeagueLevel { get; set; }
    public double Points { get; set; }

    /// <summary>Earned in the highest league.</summary>
    public double LegendPoints { get; set; }

    public abstract JSONNode SaveToJSON(Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Param? param);

    /// <summary>For who has changed several values.</summary>
    public void RaiseProfileUpdated() => _profileUpdatedEvent.Alive?.Invoke(this);
}
