using Purchase;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A part of the world map, covered by clouds until the player has enough stars.</summary>
public sealed class Zone : Element
{
    [DtdSerializeField]
    internal int _zoneId;

    [DtdSerializeField]
    internal bool _preview;

    [DtdSerializeField]
    internal int _starCountToUnlock;

    [DtdSerializeField]
    internal bool _isAvailable = true;

    [DtdSerializeField]
    internal List<int> _eventList = [];

    [DtdSerializeField]
    internal List<int> _levelList = [];

    [DtdSerializeField]
    internal Vector3 _cameraDiscoverPosition; // Stored; nothing reads it.

    [DtdSerializeField]
    internal Vector3 _cameraDiscoverRotation; // Stored; nothing reads it.

    public Zone() => _type = MapElementType.Zone;

    /// <summary>Number of the zone on the map, from 1.</summary>
    public int ZoneId => _zoneId;

    /// <summary>Whether the zone is only shown as a preview and can't be unlocked.</summary>
    public bool Preview => _preview;
    public int StarCountToUnlock
    {
        get => _starCountToUnlock;
        set => _starCountToUnlock = value;
    }

    public bool IsAvailable => _isAvailable;

    // A camera's position, and its angles in degrees. Nothing uses them.
    public Vector3 CameraDiscoverPosition => _cameraDiscoverPosition;
    public Vector3 CameraDiscoverRotation => _cameraDiscoverRotation;

    // These return copies.
    public int[] EventList => [.. _eventList];
    public int[] LevelList => [.. _levelList];

    public void AddEvent(int id) => _eventList.AddId(id, "event", "zone");

    public void AddLevel(int id) => _levelList.AddId(id, "level", "zone");

    public void RemoveEvent(int id) => _eventList.RemoveId(id, "event", "zone");

    public void RemoveLevel(int id) => _levelList.RemoveId(id, "level", "zone");

    public bool ContainEvent(int id) => _eventList.Contains(id);

    public bool ContainLevel(int id) => _levelList.Contains(id);

    public void ClearContent()
    {
        _eventList.Clear();
        _levelList.Clear();
    }

    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.ZoneId.Value] = JSONNode.Text(_zoneId);
        json[Keys.StarCountToUnlock.Value] = JSONNode.Text(_starCountToUnlock);
        json[Keys.Available.Value] = JSONNode.Text(_isAvailable);
        json[Keys.Preview.Value] = JSONNode.Text(_preview);
        json[Keys.Events.Value] = CatalogTools.LintIntToJSONArray(_eventList);
        json[Keys.Levels.Value] = CatalogTools.LintIntToJSONArray(_levelList);
        return json;
    }
}

/// <summary>Manages lists of unique IDs.</summary>
internal static class IdLists
{
    /// <param name="kind">What the IDs identify, such as "event". Only used in log messages.</param>
    /// <param name="owner">What the list belongs to, such as "zone". Only used in log messages.</param>
    public static void AddId(this List<int> ids, int id, string kind, string owner)
    {
        if (ids.Contains(id))
            Log.Error($"{kind} ({id}) already present in this {owner}");
        else
            ids.Add(id);
    }

    /// <inheritdoc cref="AddId"/>
    public static void RemoveId(this List<int> ids, int id, string kind, string owner)
    {
        if (!ids.Remove(id))
            Log.Error($"{kind} ({id}) not in this {owner}");
    }
}
