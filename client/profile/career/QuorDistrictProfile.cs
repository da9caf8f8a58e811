using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>A part of the world map in which players race each other, with its events.</summary>
public sealed class QuorDistrictProfile : IProfile
{
    public QuorDistrictProfile() { }

    public QuorDistrictProfile(int uid) => UID = uid;

    /// <summary>Creates a copy without the events.</summary>
    public QuorDistrictProfile(QuorDistrictProfile other)
        : this(other.UID) { }

    public int UID { get; set; }
    public List<QuorEventProfile> Events { get; set; } = [];

    public QuorEventProfile? GetEvent(int eventId) => Events.Find(each => each.UniqueID == eventId);

    public bool ContainsEvent(int eventId) => GetEvent(eventId) is not null;

    public bool ContainsEvent(QuorEventProfile eventProfile) => ContainsEvent(eventProfile.UniqueID);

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

    public void ClearDailyEvents() => Events.RemoveAll(static each => each.IsDailyEvent);

    /// <summary>Writes nothing, because only the services manage events.</summary>
    public override JSONNode? ToJSONString(bool ignoreDirty) => new JSONClass();

    /// <summary>Reads the district. Data without an ID changes nothing, but counts as read.</summary>
    public override bool SetFromJSON(JSONNode? districtJson)
    {
        if (districtJson?[Keys.UID.Value] is not { } uid)
            return true;
        UID = uid.AsInt;
        return districtJson[Keys.Events.Value] is not { } events || ReadEvents(events, Events);
    }

    /// <summary>Reads events. Skips unreadable ones.</summary>
    internal static bool ReadEvents(JSONNode json, List<QuorEventProfile> events)
    {
        bool areRead = true;
        foreach (JSONNode? node in json.AsArray)
        {
            var profile = new QuorEventProfile();
            if (profile.SetFromJSON(node))
                events.Add(profile);
            else
                areRead = false;
        }
        return areRead;
    }
}
