/// <summary>Today's events that the player may enter.</summary>
public sealed class QuorDailyEventsProfile
{
    public List<QuorEventProfile> DailyEventList { get; } = [];

    public void Clear() => DailyEventList.Clear();

    public QuorEventProfile? GetEvent(int eventId) => DailyEventList.Find(each => each.UniqueID == eventId);

    public bool ContainsEvent(int eventId) => GetEvent(eventId) is not null;

    public QuorEventProfile GetOrCreateDailyEvent(int eventID)
    {
        // Searching first keeps this method from adding a second entry with the same ID.
        if (GetEvent(eventID) is { } existing)
            return existing;
        // Only the ID is set here, so the dates span all time and IsDailyEvent is false until the
        // caller changes them.
        var made = new QuorEventProfile { UniqueID = eventID };
        DailyEventList.Add(made);
        return made;
    }
}
