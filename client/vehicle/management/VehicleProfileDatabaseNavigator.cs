/// <summary>The opponents' cars, stored as bytes until a race needs them.</summary>
public sealed class VehicleProfileDatabaseContainer : DataAsset
{
    [Authored]
    internal byte[] _rawData = [];

    /// <summary>The loaded cars. Empty before <see cref="Load"/> and after <see cref="Unload"/>.</summary>
    public VehicleProfileDatabase Database { get; private set; } = new();

    /// <summary>Reads the cars. If the data is damaged, logs an error and loads no cars.</summary>
    public void Load()
    {
        if (_rawData.Length == 0)
            return;
        try
        {
            Database = DtdTools.Deserialize<VehicleProfileDatabase>(_rawData) ?? throw new InvalidDataException("unexpected type");
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            Database = new VehicleProfileDatabase();
            Logger.LogError(nameof(VehicleProfileDatabaseContainer), $"The rivals' cars can't be read: {error.Message}", error);
        }
    }

    public void Unload() => Database = new VehicleProfileDatabase();
}

/// <summary>Returns the opponents' cars for a type of road.</summary>
public sealed class VehicleProfileDatabaseNavigator : DataAsset
{
    /// <summary>The databases of cars, indexed by <see cref="RoadType"/>.</summary>
    [Authored]
    internal VehicleProfileDatabaseContainer[] _databases = [];

    /// <summary>Returns the cars for a type of road, or null if there are none.</summary>
    public static VehicleProfileDatabaseContainer? GetDatabaseForRoadType(RoadType roadType) =>
        DatabaseManager.TryGetInstance?.GetDataAsset<VehicleProfileDatabaseNavigator>()?._databases.ElementAtOrDefault((int)roadType);
}
