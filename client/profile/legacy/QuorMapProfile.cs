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
    public abstract JSONNode SaveToJSON(Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Param? param);
}
