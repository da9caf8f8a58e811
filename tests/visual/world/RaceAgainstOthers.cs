using Database;
using Zorvik.Ai;
using Zorvik.Assets.Catalogs;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Driving;
using Zorvik.Kivo.Ai;
using Zorvik.Vehicle;

namespace Zorvik.Visual.World;

/// <summary>The first bends of a race on the streets of Port Lanterne. Who starts behind is faster.</summary>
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
        Scenes.Load("TestDrive", additive: true);
        var drive = Scenes.FindComponent<TestDrive>()!;
        (drive._circuit, drive._rivalCount) = ("PortLanterne", Rivals);
        new SceneObject("Drivers").AddComponent<Drivers>();
    }

    /// <summary>Gives each car its driver, the player's too.</summary>
    private sealed class Drivers : Component
    {
        /// <summary>What the first on the grid loses each second, in thousandths of its speed.</summary>
        private const float Handicap = 30f;

        private Manager? _manager;

        protected override void OnFrame()
        {
            if (Scenes.FindComponent<TestDrive>() is not { Car: not null } drive) return;
            drive.Begin();
            _manager ??= Begin();
        }

        protected override void OnLateFrame() => _manager?.LateUpdate();
        protected override void OnDestroy() => _manager?.Delete();

        private static Manager Begin()
        {
            List<Dynamics> cars = DynamicsManager.Instance.DynamicsList;
            for (int i = 0; i < cars.Count; i++)
            {
                cars[i].Inputs = null;
                cars[i].IsAutomatic = true;
                cars[i].ExtraDampingCoefficient = Handicap * (cars.Count - 1 - i) / cars.Count;
            }
            var manager = new Manager();
            manager.RaiseEvent((int)IAiManager.EventType.RaceInit, null);
            manager.RaiseEvent((int)IAiManager.EventType.RaceBegin, null);
            return manager;
        }
    }

    private sealed class Manager : KivoAiManager
    {
        protected override void FetchAiBehaviours(List<IStatesAiBehaviour> aiBehaviours) =>
            aiBehaviours.AddRange(DynamicsManager.Instance.DynamicsList.Select(GetOrAddAiBehaviour));
    }
}
