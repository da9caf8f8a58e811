using Database;
using Zorvik.Ai;
using Zorvik.Assets;
using Zorvik.Assets.Catalogs;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Driving;
using Zorvik.Kivo.Race.AI;

namespace Zorvik.Visual.World;

/// <summary>A driver of the series at work, with his plans.</summary>
public sealed class DriverAlone : VisualScene
{
    public override string Shows => "a car that laps Larkmoor by itself: its path lies on the road, red is where it aims, green the apex";
    public override bool NeedsContent => true;
    public override float PictureTime => 12.5f;

    public override void Build()
    {
        var catalog = DataAsset.Create<AiSettingsCatalog>();
        catalog.SetDescription(AiSettingsRecords.Build().Description!);
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
        CatalogGarage.Open();
        Scenes.Load("TestDrive", additive: true);
        Scenes.FindComponent<TestDrive>()!._circuit = "Larkmoor";
        Add("Plans", new Mesh(), new Material(BuiltInShaders.Unlit), Vector3.Up * 0.3f).AddComponent<Watcher>();
    }

    /// <summary>Looks from above, after the drive's own camera.</summary>
    [FrameOrder(200)]
    private sealed class Watcher : Component
    {
        private KivoAiBehaviour? _driver;

        protected override void OnFrame()
        {
            if (Scenes.FindComponent<TestDrive>() is not { Car: { } car } drive) return;
            drive.Begin();
            if (_driver is null) TakeTheWheel(car);
        }

        protected override void OnLateFrame()
        {
            if (_driver?.Pathfinder is not { IsPathInvalid: false } finder || Camera.Main is not { } camera) return;
            var sketch = new PathSketch();
            sketch.Draw(finder.Path, finder.PathTarget, Palette.Sun);
            var shown = GetComponent<MeshFilter>()!;
            Destroy(shown.SharedMesh!);
            shown.SharedMesh = sketch.Build();

            Vector3 car = _driver.Dynamics.Position, forward = _driver.Dynamics.ForwardVector;
            camera.Transform.Position = car - forward * 12f + Vector3.Up * 9f;
            camera.Transform.LookAt(car + forward * 14f);
        }

        private void TakeTheWheel(DrivenCar car)
        {
            car.Dynamics.AiBehaviour = _driver = new KivoAiBehaviour(car.Dynamics);
            car.Dynamics.Inputs = null;
            car.Dynamics.IsAutomatic = true;
            _driver.OnRaceInitialization(null);
        }
    }
}
