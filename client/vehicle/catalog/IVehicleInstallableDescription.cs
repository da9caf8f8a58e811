namespace Vehicle;

/// <summary>A record with a number of its own.</summary>
public interface INumbered
{
    int UniqueID { get; }
}

/// <summary>What can be fitted to a car: a part, a paint or a decal.</summary>
public interface IVehicleInstallableDescription : INumbered
{
    string Name { get; }
    int NeededWorkshopRank { get; }

    /// <summary>Level 0 is what a new car has.</summary>
    int Level { get; }

    /// <summary>Whether it can be had on this machine.</summary>
    bool AvailableInGame { get; }
}

internal static class Installable
{
    public static bool IsAvailable(DeviceHelper.DevicePlatform allowedPlatforms) => DeviceHelper.MatchPlatform(allowedPlatforms)
        || DunvikDebugManager.Instance.DebugSettings.IncludeUnavailableItems;
}
