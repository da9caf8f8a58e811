using Database;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Startup;

namespace Zorvik.Tests.Game;

/// <summary>The data that cars are built from, for tests that don't start the whole game.</summary>
internal static class ShippedCars
{
    /// <summary>Adds the data to the database. Call this after the scene that the data belongs to has loaded.</summary>
    public static void Provide()
    {
        QualityProfiles.AddManager(new SceneObject("quality"));
        (DatabaseManager.TryGetInstance ?? new SceneObject("cars").AddComponent<DatabaseManager>()).Catalogs.Add(VehicleRecords.MakeCatalog());
    }
}
