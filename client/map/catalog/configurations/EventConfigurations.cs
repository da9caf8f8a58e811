/*
 * Defines two configurations made of ID lists, which MapElementCatalog.AddElement receives; it
 * keeps the one for car events and accepts the one for e-sports events without storing it.
 */
using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>The car events, and the races that are available to them.</summary>
public sealed class CarEventConfiguration : Element
{
    [DtdSerializeField]
    internal List<int> _carEventLists = [];

    [DtdSerializeField]
    internal List<int> _eligibleRaces = [];

    /// <summary>
    /// AddElement picks the slot by this type, so it must match the class.
    /// </summary>
    public CarEventConfiguration() => _type = MapElementType.CarEventConfiguration;

    public List<int> EligibleRaces => _eligibleRaces;

    public bool ContainsCarEvent(int eventId) => _carEventLists.Contains(eventId);

    public bool ContainsRace(int raceId) => _eligibleRaces.Contains(raceId);

    /// <summary>
    /// Returns a copy, unlike EligibleRaces, which gives out the stored list.
    /// </summary>
    public int[] ConstructCarEventArray() => [.. _carEventLists];
}

/// <summary>The e-sports events.</summary>
public sealed class ESportsEventConfiguration : Element
{
    [DtdSerializeField]
    internal List<int> _eventList = [];

    public ESportsEventConfiguration() => _type = MapElementType.ESportsEventConfiguration;

    public List<int> EventList => _eventList;

    public bool ContainsEvent(int eventId) => _eventList.Contains(eventId);

    public int[] ConstructESportsEventArray() => [.. _eventList];
}
