using QuorProfile;

/// <summary>Events and zones for testing the world map. Nothing uses them.</summary>
public sealed class DebugAvailableEvent : DataAsset
{
    internal readonly List<QuorEventProfile> _eventList = [];
    internal readonly List<QuorZoneProgressionProfile> _zoneList = [];

    public QuorEventProfile[] EventList => [.. _eventList];
}
