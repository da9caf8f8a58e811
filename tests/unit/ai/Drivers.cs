using Zorvik.Assets.Catalogs;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Kivo.Race.AI;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

/// <summary>AI drivers with the shipped settings.</summary>
internal static class Drivers
{
    /// <summary>Adds the AI settings. Call this once, before the first driver is created.</summary>
    /// <param name="hasSettings">False leaves the database without settings.</param>
    public static void AddSettings(bool hasSettings = true)
    {
        var database = new SceneObject("database").AddComponent<Database.DatabaseManager>();
        if (!hasSettings)
            return;
        var catalog = DataAsset.Create<AiSettingsCatalog>();
        catalog.SetDescription(AiSettingsRecords.Build().Description!);
        database.Catalogs.Add(catalog);
    }

    public static KivoAiBehaviour AddDriver(Dynamics car)
    {
        var driver = new KivoAiBehaviour(car);
        car.AiBehaviour = driver;
        driver.OnRaceInitialization(null);
        return driver;
    }
}
