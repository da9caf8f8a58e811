namespace Vehicle;

/// <summary>A record with an id.</summary>
public interface INumbered
{
    int UniqueID { get; }
}

/// <summary>An item that can be fitted to a car: a part, a paint or a decal.</summary>
public interface IVehicleInstallableDescription : INumbered
{
    string Name { get; }
    int NeededWorkshopRank { get; }

    /// <summary>Upgrade level of the item. New cars usually have items of level 0.</summary>
    int Level { get; }

    /// <summary>Whether the item is available on this platform.</summary>
    bool AvailableInGame { get; }
}

internal static class Installable
{
    public static bool IsAvailable(DeviceHelper.DevicePlatform allowedPlatforms) =>
        DeviceHelper.MatchPlatform(allowedPlatforms) || DunvikDebugManager.Instance.DebugSettings.IncludeUnavailableItems;
}
