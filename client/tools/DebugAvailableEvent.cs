using QuorProfile;

/// <summary>Events and zones of the world map that are selected by developers.</summary>
public sealed class DebugAvailableEvent : DataAsset
{
    internal readonly List<QuorEventProfile> _eventList = [];
    internal readonly List<QuorZoneProgressionProfile> _zoneList = [];

    public QuorEventProfile[] EventList => [.. _eventList];
}
