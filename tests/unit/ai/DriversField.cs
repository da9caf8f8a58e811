using Zorvik.Ai;
using Zorvik.Assets.Catalogs;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Common;
using Zorvik.Kivo.Ai;
using Zorvik.Kivo.Race.AI;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

/// <summary>A simulated race of AI drivers on a plain with a racing line.</summary>
internal sealed class DriversField
{
    private readonly RacingLine _line;
    private readonly TrackMeshColliderToMaterial _ground;
    private readonly List<CarDynamics> _cars = [];
    private IAiManager? _manager;

    /// <param name="line">Closed, beginning at the start line.</param>
    /// <param name="ground">Defaults to a plain at height 0.</param>
    public DriversField(RacingLine line, TrackMeshColliderToMaterial? ground = null)
    {
        _line = line;
        _ground = ground ?? RoadCar.MakePlain(size: 4000f);
        DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = true;
        if (!Database.DatabaseManager.HasInstance)
            ProvideSettings();
    }

    private sealed class Manager(IEnumerable<CarDynamics> cars) : KivoAiManager
    {
        protected override void FetchAiBehaviours(List<IStatesAiBehaviour> aiBehaviours) =>
            aiBehaviours.AddRange(cars.Select(GetOrAddAiBehaviour));
    }

    public IReadOnlyList<CarDynamics> Cars => _cars;

    /// <summary>Adds the AI settings, without which cars have no drivers.</summary>
    public static void ProvideSettings()
    {
        var catalog = DataAsset.Create<AiSettingsCatalog>();
        catalog.SetDescription(AiSettingsRecords.Build().Description!);
        new SceneObject("database").AddComponent<Database.DatabaseManager>().Catalogs.Add(catalog);
    }

    public static KivoAiBehaviour DriverOf(Dynamics car) => (KivoAiBehaviour)car.AiBehaviour!;

    /// <summary>Adds a car. The first one added is first on the grid.</summary>
    /// <param name="way">Metres from the start line.</param>
    /// <param name="aside">Metres to the right of the racing line.</param>
    /// <param name="instantiate">Builds the car's parts, for tests that need more than the simulation.</param>
    public CarDynamics Add(float way, float aside = 0f, bool isHero = false, Action<CarDynamics>? instantiate = null)
    {
        RacingLineItem item = _line.Item((int)(Maths.Repeat(way / _line.Length, 1f) * _line.ItemCount));
        Vector3 forward = item.Forward;
        Vector3 place = item.Position + item.Right * aside;
        CarDynamics car = RoadCar.MakeUnplaced(isHero, instantiate);
        Checkpoint[] checkpoints =
        [
            .. Enumerable
                .Range(0, 3)
                .Select(i => _line.Item(i * _line.ItemCount / 3))
                .Select(static at => new Checkpoint(at.Position, new Plane(at.Forward, at.Position), at.Index == 0, false, false)),
        ];
        car.Analyzer.CreateRacingLineAnalyzer(
            _line,
            reversedRacingLine: null,
            cloneRacingLines: false,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            checkpoints,
            raceLapCount: 1000
        );
        RoadCar.Place(car, place + Vector3.Up * 0.1f, MathF.Atan2(forward.X, forward.Z) * Constants.RadToDeg, _ground);
        car.RacingLineAnalyzer!.InitialRaceRanking = _cars.Count + 1;
        car.IsAutomatic = true;
        _cars.Add(car);
        return car;
    }

    /// <param name="isLastFirst">Updates the last driver on the grid first.</param>
    public void Begin(bool isLastFirst = false)
    {
        _manager = new Manager(isLastFirst ? _cars.AsEnumerable().Reverse() : _cars);
        _manager.Initialize();
        IAiManager.EventType[] steps = [IAiManager.EventType.RaceInit, IAiManager.EventType.VehiclesPlaced, IAiManager.EventType.RaceBegin];
        foreach (IAiManager.EventType step in steps)
            _manager.RaiseEvent((int)step, null);
    }

    public void Step()
    {
        DynamicsManager.Instance.FixedUpdate();
        _manager!.FixedUpdate();
        GameLoop.Step();
        _manager.LateUpdate();
    }

    public void Step(float seconds)
    {
        for (int i = 0; i < seconds * 60f; i++)
            Step();
    }

    /// <summary>Returns whether the cars overlap. Both cars must detect the contact, because each car only checks along its own axes.</summary>
    public static bool AreTouching(Dynamics a, Dynamics b) => IsOverlapping(a, b) && IsOverlapping(b, a);

    private static bool IsOverlapping(Dynamics car, Dynamics other) =>
        Array.Exists(car.Analyzer.OpponentRaceDataArray, data => ReferenceEquals(data.Dynamics, other) && data.IsOverlapping);

    public void End()
    {
        _manager?.Delete();
        DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = false;
    }
}
