using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The parts of the world map that are open to the player, and the events there.</summary>
public sealed class QuorMapProfile : IProfile
{
    /// <summary>The ID of a placeholder district. It contains the player's events until the services send the real districts.</summary>
    private const int UnknownDistrict = int.MaxValue;

    private static readonly DateTime _distantPast = new(1970, 1, 1);
    private static readonly DateTime _distantFuture = new(2050, 1, 1);

    /// <summary>Whether the services have sent any part of this data.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>Districts in which players race each other.</summary>
    public List<QuorDistrictProfile> Districts { get; set; } = [];

    /// <summary>Zones that are open.</summary>
    public List<QuorZoneProfile> Zones { get; set; } = [];
    public QuorLeagueProfile LeagueProfile { get; set; } = new();
    public QuorDailyEventsProfile DailyEventsProfile { get; set; } = new();

    public void Clear()
    {
        Districts.Clear();
        Zones.Clear();
        LeagueProfile.Clear();
        ClearDailyEvents();
        IsLoaded = false;
        _CleanDirty();
    }

    public void ClearDailyEvents() => DailyEventsProfile.Clear();

    // Zones and districts.

    public void ClearZones() => Zones.Clear();

    public void AddZone(QuorZoneProfile zone)
    {
        Zones.Add(zone);
        _SetDirty();
    }

    public QuorZoneProfile? GetZone(int zoneUniqueId) => Zones.Find(zone => zone.UID == zoneUniqueId);

    public QuorDistrictProfile GetOrCreateDistrict(int districtId)
    {
        if (Districts.Find(district => district.UID == districtId) is { } existing)
            return existing;
        var made = new QuorDistrictProfile(districtId);
        Districts.Add(made);
        return made;
    }

    // Events.

    /// <summary>Returns the first event with this ID, or null if there is none. An event may be in several places.</summary>
    public QuorEventProfile? GetEvent(int eventId) =>
        Zones.Find(zone => zone.ContainsEvent(eventId))?.GetEvent(eventId)
        ?? Districts.Find(district => district.ContainsEvent(eventId))?.GetEvent(eventId)
        ?? LeagueProfile.GetEvent(eventId)
        ?? DailyEventsProfile.GetEvent(eventId);

    public bool ContainsEvent(int eventId) => GetEvent(eventId) is not null;

    public bool ContainsEvent(QuorEventProfile eventProfile) => ContainsEvent(eventProfile.UniqueID);

    public List<QuorEventProfile> GetAllEvents() =>
        [
            .. Zones.SelectMany(static zone => zone.Events),
            .. Districts.SelectMany(static district => district.Events),
            .. LeagueProfile.Events,
            .. DailyEventsProfile.DailyEventList,
        ];

    public List<QuorEventProfile> GetAllDailyEvents() => [.. DailyEventsProfile.DailyEventList];

    public string GetInstanceFromEvent(int eventId)
    {
        if (!TryGetInstanceFromEvent(eventId, out string instance))
            Logger.LogError(nameof(QuorMapProfile), $"Can't return instance of unknown event {eventId}");
        return instance;
    }

    public bool TryGetInstanceFromEvent(int eventId, out string instance)
    {
        QuorEventProfile? found = GetEvent(eventId);
        instance = found?.Instance ?? "";
        return found is not null;
    }

    /// <summary>Returns the number of stars that the player had when the event opened. The event's rewards depend on this number.</summary>
    public int GetParentStarFromEvent(int eventId) => GetEvent(eventId)?.ParentStar ?? 0;

    /// <summary>Registers the player for an event, before the services have confirmed it.</summary>
    public void SetInstanceToEvent(int eventId, string instance, bool createIfDoesNotExist)
    {
        if (GetEvent(eventId) is { } existing)
        {
            existing.Instance = instance;
            existing.IsRegistered = true;
        }
        else if (createIfDoesNotExist)
        {
            if (Districts.Count == 0)
                Districts.Add(new QuorDistrictProfile(UnknownDistrict));
            Districts[0]
                ._AddEvent(new QuorEventProfile(eventId, _distantPast, _distantFuture) { Instance = instance, IsRegistered = true });
        }
    }

    public bool IsRegisteredToEvent(int eventId) => GetEvent(eventId) is { IsRegistered: true };

    public bool IsEventStarted(int eventId) => GetEvent(eventId) is { } found && found.StartDate <= ZorvikTime.UtcNow;

    /// <summary>Returns whether an event is over. Unknown events count as finished.</summary>
    public bool IsEventFinished(int eventId) => GetEvent(eventId) is not { } found || found.EndDate <= ZorvikTime.UtcNow;

    /// <summary>Returns the <see cref="QuorEventProfile.Instance"/> of each multiplayer event in which the player takes part, by event ID.</summary>
    public Dictionary<int, string> GetInstances()
    {
        var instances = new Dictionary<int, string>();
        foreach (QuorEventProfile each in Districts.SelectMany(static district => district.Events).Concat(LeagueProfile.Events))
            if (each is { IsRegistered: true, IsDailyEvent: false })
                instances.TryAdd(each.UniqueID, each.Instance);
        return instances;
    }

    // Data from the services.

    /// <summary>Returns an empty object. The savegame stores the open zones, and the services manage the events.</summary>
    public override JSONNode? ToJSONString(bool ignoreDirty) => new JSONClass();

    public override bool SetFromJSON(JSONNode? json) => SetPVEFromJSON(json) && SetPVPFromJSON(json) && SetLeagueFromJSON(json);

    /// <summary>Reads the open zones. Zones that the services don't know stay open.</summary>
    public bool SetPVEFromJSON(JSONNode? json)
    {
        if (json?[Keys.PvE.Value] is not { } entries)
            return false;
        bool areRead = Read(entries, out List<QuorZoneProfile> zones);
        foreach (QuorZoneProfile own in Zones)
            if (!zones.Exists(zone => zone.UID == own.UID))
                zones.Add(new QuorZoneProfile(own));
        Zones = zones;
        return areRead;
    }

    public bool SetPVPFromJSON(JSONNode? json)
    {
        if (json?[Keys.PvP.Value] is not { } entries)
            return false;
        bool areRead = Read(entries, out List<QuorDistrictProfile> districts);
        Districts = districts;
        return areRead;
    }

    public bool SetLeagueFromJSON(JSONNode? json)
    {
        if (json?[Keys.Leagues.Value] is not { } league)
            return false;
        IsLoaded = true;
        return LeagueProfile.SetFromJSON(league);
    }

    private bool Read<T>(JSONNode entries, out List<T> places)
        where T : IProfile, new()
    {
        places = [];
        IsLoaded = true;
        bool areRead = true;
        foreach (JSONNode? node in entries.AsArray)
        {
            var place = new T();
            if (place.SetFromJSON(node))
                places.Add(place);
            else
                areRead = false;
        }
        return areRead;
    }
}
