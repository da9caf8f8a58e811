/// <summary>Keeps the rivals' cars as bytes, since only the start of a race needs them.</summary>
public sealed class VehicleProfileDatabaseContainer : DataAsset
{
    [Authored] internal byte[] _rawData = [];

    /// <summary>The cars that ship; empty until they are loaded.</summary>
    public VehicleProfileDatabase Database { get; private set; } = new();

    /// <summary>Damaged bytes give no cars, and a line in the log.</summary>
    public void Load()
    {
        if (_rawData.Length == 0) return;
        try
        {
            Database = DtdTools.Deserialize<VehicleProfileDatabase>(_rawData) ?? throw new InvalidDataException("it holds something else");
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            Database = new VehicleProfileDatabase();
            Logger.LogError(nameof(VehicleProfileDatabaseContainer), $"The rivals' cars can't be read: {error.Message}", error);
        }
    }

    public void Unload() => Database = new VehicleProfileDatabase();
}

/// <summary>Finds the rivals' cars for a kind of road.</summary>
public sealed class VehicleProfileDatabaseNavigator : DataAsset
{
    /// <summary>The databases of cars, each at the place of its <see cref="RoadType"/>.</summary>
    [Authored] internal VehicleProfileDatabaseContainer[] _databases = [];

    /// <summary>The cars for a road; none where the game ships no cars for it.</summary>
    public static VehicleProfileDatabaseContainer? GetDatabaseForRoadType(RoadType roadType) =>
        DatabaseManager.TryGetInstance?.GetDataAsset<VehicleProfileDatabaseNavigator>()?._databases.ElementAtOrDefault((int)roadType);
}
