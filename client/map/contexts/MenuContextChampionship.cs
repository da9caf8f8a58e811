using Zorvik.UI;

namespace Map;

/// <summary>A championship of the map is open.</summary>
public sealed class MenuContextChampionship(MapInfo mapInfo, bool moveCamera, BaseUIHandler? handler, MenuContext? ownerContext)
    : MenuContext(handler, ownerContext)
{
    public MapInfo MapInfo { get; } = mapInfo;

    /// <summary>The camera comes along.</summary>
    public bool MoveCamera { get; } = moveCamera;
}

/// <summary>A race of a championship is open.</summary>
public sealed class MenuContextRace(MapInfo mapInfo, BaseUIHandler? handler, MenuContext? ownerContext) : MenuContext(handler, ownerContext)
{
    public MapInfo MapInfo { get; } = mapInfo;
}
