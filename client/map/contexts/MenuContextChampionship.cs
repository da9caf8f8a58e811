using Zorvik.UI;

namespace Map;

/// <summary>A championship of the map is open.</summary>
/// <param name="moveCamera">The camera comes along.</param>
public sealed class MenuContextChampionship(MapInfo mapInfo, bool moveCamera, BaseUIHandler? handler, MenuContext? ownerContext)
    : MenuContextMap(mapInfo, handler, ownerContext)
{
    public bool MoveCamera { get; } = moveCamera;
}

