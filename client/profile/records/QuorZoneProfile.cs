using Zorvik.Brenik.Catalogs.MapElement;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>A part of the world map that the player has opened, with the events that take place there.</summary>
public sealed class QuorZoneProfile : IProfile
{
    public QuorZoneProfile()
    {
    }

    public QuorZoneProfile(int uid, int zoneId) => (UID, ZoneId) = (uid, zoneId);

    /// <summary>The map knows the zone's number.</summary>
    public QuorZoneProfile(int uid)
    {
        UID = uid;
        if (MapElementCatalog.Current?.FindZone(uid) is { } zone) ZoneId = zone.ZoneId;
        else Logger.LogError(nameof(QuorZoneProfile), $"Cant find zone with id {uid}");
    }

    /// <summary>Without the events.</summary>
    public QuorZoneProfile(QuorZoneProfile otherZone) : this(otherZone.UID, otherZone.ZoneId)
    {
    }

    public int UID { get; set; }

    /// <summary>Number of the zone on the map.</summary>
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
        if (GetEvent(eventId) is { } known) return known;
        var made = new QuorEventProfile { UniqueID = eventId };
        Events.Add(made);
        return made;
    }

    public void _AddEvent(QuorEventProfile eventProfile)
    {
        if (!ContainsEvent(eventProfile)) Events.Add(eventProfile);
    }

    /// <summary>The servers know what is open.</summary>
    public override JSONNode? ToJSONString(bool ignoreDirty) => new JSONClass();

    /// <summary>What isn't told stays.</summary>
    public override bool SetFromJSON(JSONNode? zoneJson)
    {
        Clear();
        if (zoneJson?[Keys.UID.Value] is { } uid && zoneJson[Keys.ZoneId.Value] is { } zoneId) (UID, ZoneId) = (uid.AsInt, zoneId.AsInt);
        return true;
    }
}
