namespace Map;

/// <summary>Lies over the parts of the map that the player can't enter yet.</summary>
public static class MapClouds
{
    private static Listeners<Action<int>> _cloudsDisappearedEvent;

    static MapClouds() => GameLoop.Ended += static () => _cloudsDisappearedEvent = default;

    /// <summary>Told the number of the zone in the catalog.</summary>
    public static event Action<int> CloudsDisappearedEvent { add => _cloudsDisappearedEvent.Add(value); remove => _cloudsDisappearedEvent.Remove(value); }

    public static void Lift(int zoneUID) => _cloudsDisappearedEvent.Alive?.Invoke(zoneUID);
}
