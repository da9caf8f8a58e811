/*
 * Checks how fitted parts and turbo points turn into influences, tuning levels and measured
 * performance. The constructor fills a catalog in memory and registers it with a database manager,
 * because the profile refers to car, model and parts by ID. A test calls Fit to rewrite the shared
 * profile, then builds computation data from it, which VehicleStatistics uses for its
 * measurements. Those run over several frames, so their tests step the game with StepFrames or
 * Wait before they read results.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>How far a car has been improved, and its resulting performance.</summary>
public sealed class VehicleStatisticsTests : GameTest
{
    /// <summary>
    /// Part type IDs are also the tens of the part IDs that IdOf makes, so an engine of level 2 has
    /// the ID 12.
    /// </summary>
    private const int EngineType = 1;
    private const int TyreType = 2;
    private const int CarId = 10;
    private const int ModelId = 11;
    private const int TurboId = 5;

    private readonly Catalog _catalog = DataAsset.Create<Catalog>();
    private readonly CraftingSettings _crafting = DataAsset.Create<CraftingSettings>();
    private readonly CraftingModuleType _turbo = new() { _uniqueID = TurboId };
    private readonly PhysicsDescription _physics = new(CarId);
    private readonly QuorVehicleProfile _profile = new()
    {
        DescUniqueID = CarId,
        ModelDescUniqueID = ModelId,
        Name = "Comet",
    };
    private readonly ModelDescription _model = new(ModelId);

    /// <summary>
    /// Builds a catalog with engines, tyres and a turbo. Engines and turbos increase the power, and tyres increase the grip on circuits.
    /// </summary>
    public VehicleStatisticsTests()
    {
        _physics._content = [.. RoadCar.Description];
        _crafting._defaultRepartition = new() { CraftingRepartition = 0.5f, PremiumReservation = 0.1f };
        _catalog._craftingSettingsByClass[Class.A] = _crafting;
        // The influence list is indexed by part level, so level 2 gives 0.6. Without a list of
        // road types, the engine counts on circuits and normal roads alike.
        _catalog.AddPartType(MakeType(EngineType, null, null, (DynamicCharacteristic.RPMMax, [0f, 0.2f, 0.6f])));
        _catalog.AddPartType(
            MakeType(
                TyreType,
                [RoadType.Circuit],
                [
                    new()
                    {
                        // The tyres' level is compared with the engine's. With a lower engine, the
                        // malus of 0.5 takes away half the step to the previous tyre level: level
                        // 2 drops to 0.8 - 0.5 * (0.8 - 0.4) = 0.6. With a higher engine, the
                        // bonus of 1 adds the full step to the next level, so level 1 gets 0.4 +
                        // 0.4 = 0.8.
                        _characteristic = DynamicCharacteristic.FrictionLateral,
                        _baseTypeUID = TyreType,
                        _deltaTypeUID = EngineType,
                        _malus = 0.5f,
                        _bonus = 1f,
                    },
                ],
                (DynamicCharacteristic.FrictionLateral, [0f, 0.4f, 0.8f])
            )
        );
        // Points buy one level after the other: 10 points reach level 1 with influence 0.5, and 20
        // points reach level 2 with influence 1. There are four costs but three influences, so
        // level 3 has no influence of its own.
        _turbo._orderedClassInfluences.Add(
            new()
            {
                _class = Class.A,
                _craftingPointCosts = [0, 10, 10, 10],
                _influencesByCharacteristicMap = { [DynamicCharacteristic.RPMMax] = new() { _influences = [0f, 0.5f, 1f] } },
            }
        );
        _catalog.AddCraftingModuleType(_turbo);
        // The subclass A2 belongs to class A, under which the influences and crafting settings
        // above are stored. Part levels 0 to 2 match the three entries of the influence lists.
        _catalog.AddDescription(
            new Description
            {
                _uniqueID = CarId,
                _physicsDescription = _physics,
                _modelDescriptions = [_model],
                _gameplayDescription = new()
                {
                    SubClass = SubClass.A2,
                    MinSpeed = 100f,
                    MaxSpeed = 500f,
                    MinBrake = 1f,
                    MinAgility = 0.5f,
                },
                _partDescriptions =
                [
                    .. Enumerable
                        .Range(0, 3)
                        .SelectMany(level => (PartDescription[])[MakePart(EngineType, level), MakePart(TyreType, level)]),
                ],
            }
        );
        _catalog.RaiseLoadedEvent();
        _catalog.IsCatalogLoaded = true;
        new SceneObject("database").AddComponent<Database.DatabaseManager>().Catalogs.Add(_catalog);

        static PartType MakeType(
            int id,
            List<RoadType>? roads,
            List<PartLevelDeltaModifier>? modifiers,
            (DynamicCharacteristic What, List<float> Levels) influence
        ) =>
            new()
            {
                _uniqueID = id,
                _dynamicInfluences = new()
                {
                    _influencedRoadTypes = roads,
                    _orderedClassInfluences =
                    [
                        new()
                        {
                            _class = Class.A,
                            _partLevelDeltaModifier = modifiers,
                            _influencesByCharacteristicMap = { [influence.What] = new() { _influences = influence.Levels } },
                        },
                    ],
                },
            };
        static PartDescription MakePart(int type, int level) => new(IdOf(type, level)) { PartTypeUID = type, Level = level };
    }

    /// <summary>
    /// The rows have no turbo points, so the tuning comes from parts alone. Engine 2 with tyres 1
    /// gives levels of 0.6 * 0.45 = 0.27 and 0.8 * 0.45 = 0.36.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0f, 0f, 0f)]
    [InlineData(0, 1, 0, 0f, 0.2f, 0f)]
    [InlineData(1, 1, 0, 0.2f, 0.4f, 0f)]
    // Tyres have less grip with an engine of a lower level, and more grip with an engine of a higher level.
    [InlineData(1, 2, 0, 0.2f, 0.6f, 0f)]
    [InlineData(2, 1, 0, 0.6f, 0.8f, 0f)]
    public void PartLevelsImproveCarCharacteristics(int engine, int tyres, int turboPoints, float power, float grip, float gripOffRoad)
    {
        Fit(engine, tyres, turboPoints);
        var data = new VehicleCharacteristicsComputationData(_profile);
        Assert.Equal(power, data.ComputeInfluence(CharacteristicInfluer.Part, DynamicCharacteristic.RPMMax, RoadType.Circuit), 1e-5f);
        Assert.Equal(
            grip,
            data.ComputeInfluence(CharacteristicInfluer.Part, DynamicCharacteristic.FrictionLateral, RoadType.Circuit),
            1e-5f
        );
        // The tyre type lists circuits only, so its influence disappears off-road whatever its
        // level.
        Assert.Equal(
            gripOffRoad,
            data.ComputeInfluence(CharacteristicInfluer.Part, DynamicCharacteristic.FrictionLateral, RoadType.OffRoad),
            1e-5f
        );
        // Without crafting, parts reach half of their effect. A tenth of this is reserved for premium models, so 0.45 remains.
        DynamicSettings tuning = data.ConstructDynamicSettings(RoadType.Circuit);
        Assert.Equal(
            (power * 0.45f, grip * 0.45f, 0f),
            (tuning.EngineRpmLevel, tuning.LateralFrictionLevel, tuning.BrakingLevel),
            new Nearly()
        );
        Assert.Equal(1f, tuning[DynamicSettingsLevelType.Wear]);
        data.Delete();
        // Deleted data answers 0 instead of failing, even though the profile still has its parts.
        Assert.Equal(0f, data.ComputeDynamicLevel(DynamicCharacteristic.RPMMax, RoadType.Circuit));
    }

    [Fact]
    public void CharacteristicsCanBePreviewedWithNewPartOrUpgrade()
    {
        Fit(engine: 1, tyres: 0, turboPoints: 10);
        Actor car = new SceneObject("Car").AddComponent<Actor>();
        car.ActorType = ActorType.PlayerGarage;
        car.Initialize("Ada", _profile);
        Assert.Equal((0.2f, 0.5f), PowerOf(car.CharacteristicsComputationData!));
        PartDescription best = _model.FindPartDescription(EngineType, IdOf(EngineType, 2))!;
        // The preview swaps the engine for this calculation only: the next one starts from 0.2
        // again, so the car itself hasn't changed.
        Assert.Equal((0.6f, 0.5f), PowerOf(new VehicleCharacteristicsComputationData(car, best)));
        // The third level of the turbo has the same effect as the second.
        var upgrade = new CraftingModuleUpgradeData(_turbo, _model, _profile.ModuleProfiles[0]) { ModuleLevelAfter = 3 };
        Assert.Equal((0.2f, 1f), PowerOf(new VehicleCharacteristicsComputationData(car, [upgrade])));
        // The upgrade was created while the module profile was still in the list, so it can be
        // previewed after the list is emptied. The car drops its turbo when it is initialized
        // again, which the preview without an upgrade confirms with 0.
        _profile.ModuleProfiles.Clear();
        car.TryInitializeFromProfile(_profile);
        Assert.Equal((0.2f, 0f), PowerOf(new VehicleCharacteristicsComputationData(car)));
        Assert.Equal((0.2f, 1f), PowerOf(new VehicleCharacteristicsComputationData(car, [upgrade])));

        static (float Part, float Module) PowerOf(VehicleCharacteristicsComputationData data) =>
            (
                data.ComputeInfluence(CharacteristicInfluer.Part, DynamicCharacteristic.RPMMax, RoadType.Normal),
                data.ComputeInfluence(CharacteristicInfluer.Module, DynamicCharacteristic.RPMMax, RoadType.Normal)
            );
    }

    [Fact]
    public void StatisticsMatchMeasuredPerformanceAndAreCached()
    {
        Fit(engine: 2, tyres: 2, turboPoints: 20);
        var data = new VehicleCharacteristicsComputationData(_profile);
        var statistics = new VehicleStatistics(_profile, data);
        statistics.ComputeAsync(RoadType.Circuit);
        // Count before Wait, while the measurement is running. It uses three cars at once, and
        // they are gone by the time Wait returns.
        int hidden = Scenes.FindComponents<CarDynamics>(includeInactive: true).Count;
        Wait(statistics);
        Assert.Equal(3, hidden);
        Assert.Empty(Scenes.FindComponents<CarDynamics>(includeInactive: true));
        using var bench = new CarTestBench(RoadCar.Description, level: 0f);
        bench.Car.ApplyDynamicSettings(data.ConstructDynamicSettings(RoadType.Circuit));
        bench.Place();
        float time = 0f;
        // Time counts from standstill to 100 km/h. The second loop continues with the same
        // counter, so the final speed is read 60 s after the start, not 60 s after reaching 100
        // km/h.
        for (; bench.VelocityInKmph < 100f; time += bench.TimeStep)
            bench.Step(1f, 0f, 0f);
        Assert.Equal(time, statistics.Acceleration, 0.3f);
        for (; time < 60f; time += bench.TimeStep)
            bench.Step(1f, 0f, 0f);
        Assert.Equal(bench.VelocityInKmph, statistics.Speed, 2f);
        // The brakes weren't improved, so they keep the car's minimum. The agility can't fall below 1.
        Assert.Equal((1f, 1f), (statistics.Brake, statistics.Agility));
        Assert.Equal(MathF.Round(statistics.OverallIP), statistics.OverallIP);

        // The second time, the result is cached.
        var again = new VehicleStatistics(_profile, data);
        // No frame is stepped between this call and the checks, so the result must be there as
        // soon as ComputeAsync returns.
        again.ComputeAsync(RoadType.Circuit);
        Assert.False(again.IsComputing);
        Assert.Equal(statistics.Speed, again.Speed);
        Assert.Equal(statistics.OverallIP, again.OverallIP);
    }

    [Fact]
    public void DeletedStatisticsCancelOnlyTheirMeasurement()
    {
        Fit(engine: 1, tyres: 0, turboPoints: 0);
        var statistics = new VehicleStatistics(_profile, new VehicleCharacteristicsComputationData(_profile));
        var other = new VehicleStatistics(_profile, new VehicleCharacteristicsComputationData(_profile));
        statistics.ComputeAsync(RoadType.Circuit);
        other.ComputeAsync(RoadType.Circuit);
        StepFrames(3);
        statistics.Delete();
        Assert.False(statistics.IsComputing);
        // Deleting statistics that wait for their turn doesn't end the measurement for others.
        StepFrames(3);
        var next = new VehicleStatistics(_profile, new VehicleCharacteristicsComputationData(_profile));
        next.ComputeAsync(RoadType.Circuit);
        StepFrames(3);
        next.Delete();
        Wait(other);
        Assert.Equal((0f, true), (statistics.Speed, other.Speed > 200f));
        // The call returns false when it finds nothing to stop, so no measurement may be left over
        // at this point.
        Assert.False(_physics.TryStopTelemetryDataExtractors());

        _physics.Content = [1, 2, 3];
        // Three bytes can't be read as a car's physics. Engine level 2 makes a fit that this test
        // hasn't measured yet, so an earlier result can't hide the failure. The computation must
        // still end, with a speed of 0.
        Fit(engine: 2, tyres: 0, turboPoints: 0);
        var unreadable = new VehicleStatistics(_profile, new VehicleCharacteristicsComputationData(_profile));
        unreadable.ComputeAsync(RoadType.Circuit);
        Wait(unreadable);
        Assert.Equal(0f, unreadable.Speed);
    }

    private static int IdOf(int type, int level) => type * 10 + level;

    private static void Wait(VehicleStatistics statistics)
    {
        // A measurement needs real time as well as frames, so each round sleeps for 1 ms and steps
        // one frame. The limit of 20000 rounds makes a stuck measurement fail the test instead of
        // blocking it.
        for (int i = 0; i < 20000 && statistics.IsComputing; i++)
        {
            Thread.Sleep(1);
            StepFrames(1);
        }
        Assert.False(statistics.IsComputing);
        // One more frame passes before the caller looks at the scene, for example to count the
        // remaining cars.
        StepFrames(1);
    }

    /// <summary>
    /// Call this before creating the computation data, which is built from the profile changed
    /// here. With 0 turbo points the module list stays empty, so tests that read ModuleProfiles[0]
    /// need more than 0.
    /// </summary>
    private void Fit(int engine, int tyres, int turboPoints)
    {
        _profile.TypedPartProfiles.Clear();
        foreach ((int type, int level) in new[] { (EngineType, engine), (TyreType, tyres) })
            _profile.TypedPartProfiles.Add(new QuorVehicleTypedPartProfile(type) { CurrentPartUniqueID = IdOf(type, level) });
        _profile.ModuleProfiles.Clear();
        if (turboPoints > 0)
            _profile.ModuleProfiles.Add(new QuorCraftingModuleProfile(TurboId, turboPoints));
    }

    private sealed class Nearly : IEqualityComparer<(float, float, float)>
    {
        public bool Equals((float, float, float) x, (float, float, float) y) =>
            MathF.Abs(x.Item1 - y.Item1) + MathF.Abs(x.Item2 - y.Item2) + MathF.Abs(x.Item3 - y.Item3) < 1e-4f;

        /// <summary>
        /// Values within the tolerance count as equal and must therefore share a hash code, which
        /// only a constant guarantees.
        /// </summary>
        public int GetHashCode((float, float, float) obj) => 0;
    }
}
