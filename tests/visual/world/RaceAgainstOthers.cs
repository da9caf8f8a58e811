/*
 * Shows a street race with seven rivals in which an AI also drives the player's car. Build
 * registers the AI settings, opens the garage, loads the test drive scene and sets its circuit and
 * number of rivals. Passenger then waits, frame by frame, until the test drive has a car, and
 * starts the race itself.
 */
using Database;
using Zorvik.Assets.Catalogs;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Driving;
using Zorvik.Kivo.Race.AI;

namespace Zorvik.Visual.World;

/// <summary>The first bends of a race on the streets of Port Lanterne.</summary>
public sealed class RaceAgainstOthers : VisualScene
{
    private const int Rivals = 7;

    public override string Shows => "a race between the walls of a harbour town: drivers that pass, follow and make room";
    public override bool NeedsContent => true;
    public override float PictureTime => 14f;

    public override void Build()
    {
        var catalog = DataAsset.Create<AiSettingsCatalog>();
        catalog.SetDescription(AiSettingsRecords.Build().Description!);
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
        CatalogGarage.Open();
        Scenes.Load("TestDrive", additive: true);
        var drive = Scenes.FindComponent<TestDrive>()!;
        (drive._circuit, drive._rivalCount) = ("PortLanterne", Rivals);
        new SceneObject("Driver").AddComponent<Passenger>();
    }

    /// <summary>Takes the wheel from the player.</summary>
    private sealed class Passenger : Component
    {
        /// <summary>
        /// Null until the car has been taken over, which also keeps OnFrame from doing it twice.
        /// </summary>
        private KivoAiBehaviour? _driver;

        protected override void OnFrame()
        {
            if (_driver is not null || Scenes.FindComponent<TestDrive>() is not { Car: { } car } drive) return;
            // The car gets its driver and automatic gears before Begin, so it doesn't start the
            // race without anyone at the wheel.
            car.Dynamics.AiBehaviour = _driver = new KivoAiBehaviour(car.Dynamics);
            car.Dynamics.IsAutomatic = true;
            _driver.OnRaceInitialization(null);
            drive.Begin();
        }
    }
}
