using Database;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Startup;

namespace Zorvik.Tests.Game;

/// <summary>What cars are made from, for tests that start no whole game.</summary>
internal static class ShippedCars
{
    /// <summary>After the scene has loaded that it belongs to.</summary>
    public static void Provide()
    {
        QualityProfiles.AddManager(new SceneObject("quality"));
        (DatabaseManager.TryGetInstance ?? new SceneObject("cars").AddComponent<DatabaseManager>()).Catalogs.Add(VehicleRecords.MakeCatalog());
    }
}
