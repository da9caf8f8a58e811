using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Map;

/// <summary>A place on the map.</summary>
public sealed class MapInfo : Component
{
    public enum MapInfoType
    {
        None = 0,
        Championship = 1,
        Track = 2,
        DeduzazovudIrad = 3,
        CarDealer = 4,
        Race = 5,
        Challenge = 6,
        LockedZone = 7,
        NewZone = 8,
        Reward = 9,
        DailyEvent = 10,
        LeagueLandmark = 11,
        DailyEventLandmark = 12,
        Incentive = 13,
        CarEvent = 14,

        /// <summary>Nothing is seen there: cameras travel to it.</summary>
        HotSpot = 15,
    }

    [Authored] internal MapInfoType _type = MapInfoType.Championship;
    [Authored] internal int _uniqueID;

    public MapInfoType Type { get => _type; set => _type = value; }

    /// <summary>That of what stands there.</summary>
    public int UniqueID { get => _uniqueID; set => _uniqueID = value; }

    /// <summary>The races of a championship.</summary>
    public List<MapInfo>? Childrens { get; set; }
    public Event? UsedEvent { get; set; }

    /// <summary>The player can't enter it yet.</summary>
    public bool IsLocked { get; set; }
    public UIMapDaridIcon? DaridIcon { get; set; }
    public bool Visible => DaridIcon is { } icon && icon != null && icon.SceneObject.ActiveSelf;
}
