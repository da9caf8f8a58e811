/*
 * Describes one star range: the IDs of its multiplayer events, how many of them take place at
 * once, and the settings of its daily events. Events are held as IDs, not as objects, so a caller
 * has to look them up in the catalog. ToJSONString adds these values to the JSON that the base
 * class builds.
 */
using Purchase;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A group of multiplayer events for players with a similar number of stars.</summary>
public sealed class DistrictPvP : Element
{
    [DtdSerializeField]
    internal int _starMin;

    [DtdSerializeField]
    internal int _starMax;

    [DtdSerializeField]
    internal int _eventCount = 1;

    [DtdSerializeField]
    internal List<int> _eventList = [];

    /// <summary>
    /// Must not be null, because ToJSONString calls it without a check.
    /// </summary>
    [DtdSerializeField]
    internal DailyEventsPvPConfiguration _dailyEventsPvPConfiguration = new();

    public DistrictPvP() => _type = MapElementType.DistrictPvP;

    public int StarMin
    {
        get => _starMin;
        set => _starMin = value;
    }

    public int StarMax
    {
        get => _starMax;
        set => _starMax = value;
    }

    /// <summary>Number of events that take place at the same time.</summary>
    public int EventCount
    {
        get => _eventCount;
        set => _eventCount = value;
    }

    public DailyEventsPvPConfiguration DailyEventsPvPConfiguration
    {
        get => _dailyEventsPvPConfiguration;
        set => _dailyEventsPvPConfiguration = value;
    }

    /// <summary>A copy of the events' IDs.</summary>
    public int[] EventList => [.. _eventList];

    public void AddEvent(int uniqueID) => _eventList.AddId(uniqueID, "event", "zone");

    public void RemoveEvent(int idToRemove) => _eventList.RemoveId(idToRemove, "event", "zone");

    /// <summary>
    /// Empties only the list of IDs; the star range, the event count and the daily settings stay.
    /// </summary>
    public void ClearContent() => _eventList.Clear();

    public bool ContainEvent(int eventId) => _eventList.Contains(eventId);

    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.Min.Value] = JSONNode.Text(_starMin);
        json[Keys.Max.Value] = JSONNode.Text(_starMax);
        // The lower bound is written under two keys: a range from 50 to 100 gives 50 here and 50
        // as the minimum.
        json[Keys.StarCountToUnlock.Value] = JSONNode.Text(_starMin);
        json[Keys.EventCount.Value] = JSONNode.Text(_eventCount);
        // Passes on the IDs without looking them up in the catalog, unlike the races in
        // Event.ToJSONString.
        json[Keys.Events.Value] = CatalogTools.LintIntToJSONArray(_eventList);
        json[Keys.DailyEventsPvPConfiguration.Value] = _dailyEventsPvPConfiguration.ToJSONString();
        return json;
    }
}
