namespace Map;

/// <summary>Manages the contexts of the world map while it is open.</summary>
public sealed class MenuContextManagerMap : MenuContextManager
{
    public MenuContextManagerMap(Map? map)
    {
        Map = map;
        if (map is not null)
            map.CameraTravel.TravelEnded += OnTravelEnded;
    }

    public Map? Map { get; private set; }

    /// <summary>Returns the open contexts of the map, the last one first. Dialogs aren't included.</summary>
    public List<MenuContextMap> GetContextMapList() => [.. ContextList.OfType<MenuContextMap>().Reverse()];

    public bool ContainMapInfo(MapInfo mapInfo) => GetContextMapList().Exists(context => ReferenceEquals(context.MapInfo, mapInfo));

    /// <param name="classType">The exact type. Derived types don't match.</param>
    public MapInfo? GetMapInfoFromContextType(Type classType) =>
        GetContextMapList().Find(context => context.GetType() == classType)?.MapInfo;

    public void OnTravelEnded()
    {
        List<MenuContextMap> open = GetContextMapList();
        for (int i = open.Count - 1; i >= 0; i--)
            open[i].OnTravelEnded();
    }

    public override void Destroy()
    {
        if (Map?.CameraTravel is { } travel && travel != null)
            travel.TravelEnded -= OnTravelEnded;
        Map = null;
        base.Destroy();
    }

    public override void UnreferenceAll()
    {
        base.UnreferenceAll();
        Map = null;
    }
}
