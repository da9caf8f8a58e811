using Zorvik.Brenik.Catalogs.MapElement;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>A zone of the world map that the player has opened, and its events.</summary>
public sealed class QuorZoneProfile : IProfile
{
    public QuorZoneProfile() { }

    public QuorZoneProfile(int uid, int zoneId) => (UID, ZoneId) = (uid, zoneId);

    /// <summary>Takes the zone's number from the map.</summary>
    public QuorZoneProfile(int uid)
    {
        UID = uid;
        if (MapElementCatalog.Current?.FindZone(uid) is { } zone)
            ZoneId = zone.ZoneId;
        else
            Logger.LogError(nameof(QuorZoneProfile), $"Cant find zone with id {uid}");
    }

    /// <summary>Creates a copy without the events.</summary>
    public QuorZoneProfile(QuorZoneProfile otherZone)
        : this(otherZone.UID, otherZone.ZoneId) { }

    public int UID { get; set; }

    /// <summary>The zone's number on the map.</summary>
    public int ZoneId { get; set; }
    public MapElementType Type => MapElementType.None;
    public List<QuorEventProfile> Events { get; } = [];

    public void Clear() => Events.Clear();

    public void ClearDailyEvents() => Events.RemoveAll(static each => each.IsDailyEvent);

    public bool ContainsEvent(int eventId) => GetEvent(eventId) is not null;

    public bool ContainsEvent(QuorEventProfile eventProfile) => ContainsEvent(eventProfile.UniqueID);

    public QuorEventProfile? GetEvent(int eventId) => Events.Find(each => each.UniqueID == eventId);

    public QuorEventProfile GetOrCreateEvent(int eventId)
    {
        if (GetEvent(eventId) is { } existing)
            return existing;
        var made = new QuorEventProfile { UniqueID = eventId };
        Events.Add(made);
        return made;
    }

    public void _AddEvent(QuorEventProfile eventProfile)
    {
        if (!ContainsEvent(eventProfile))
            Events.Add(eventProfile);
    }

    /// <summary>Writes nothing, because the servers have this data.</summary>
    public override JSONNode? ToJSONString(bool ignoreDirty) => new JSONClass();

    /// <summary>Reads the zone's IDs and removes its events.</summary>
    public override bool SetFromJSON(JSONNode? zoneJson)
    {
        Clear();
        if (zoneJson?[Keys.UID.Value] is { } uid && zoneJson[Keys.ZoneId.Value] is { } zoneId)
        {
            UID = uid.AsInt;
            ZoneId = zoneId.AsInt;
        }
        return true;
    }
}
