using Zorvik.Assets.Catalogs;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Kivo.Race.AI;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

/// <summary>Drivers of the series, as they ship.</summary>
internal static class Drivers
{
    /// <summary>Once for all drivers, before the first one.</summary>
    /// <param name="hasSettings">The database may lack them.</param>
    public static void AddSettings(bool hasSettings = true)
    {
        var database = new SceneObject("database").AddComponent<Database.DatabaseManager>();
        if (!hasSettings) return;
        var catalog = DataAsset.Create<AiSettingsCatalog>();
        catalog.SetDescription(AiSettingsRecords.Build().Description!);
        database.Catalogs.Add(catalog);
    }

    public static KivoAiBehaviour TakeTheWheel(Dynamics car)
    {
        var driver = new KivoAiBehaviour(car);
        car.AiBehaviour = driver;
        driver.OnRaceInitialization(null);
        return driver;
    }
}
