using Zorvik.Assets;
using Zorvik.Assets.Series;
using Zorvik.Common;
using Zorvik.Tests.Ai;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>
/// Measures how often AI rivals hit a player's car that is in their way. IN_THE_WAY="limps Larkmoor" selects a situation and a circuit, and prints
/// the failed trials.
/// </summary>
public sealed class CarsInTheWay : ILongMeasurement
{
    private const int Rivals = 3;
    private const int Grid = 12;
    private const float TimeoutSeconds = 50f;

    /// <summary>Speed of the slow car in m/s.</summary>
    private const float SlowSpeed = 110f / 3.6f;

    private static readonly string[] _chosen = (Environment.GetEnvironmentVariable("IN_THE_WAY") ?? "").Split(
        ' ',
        StringSplitOptions.RemoveEmptyEntries
    );

    public IEnumerable<Figure> Measure()
    {
        AssetsBuilder.Build(Device.ReadOnlyFolder);
        var kinds = new (string Name, Func<Road, int, Outcome> Drive, int Trials)[]
        {
            ("stands", static (road, i) => road.PassStandingCar(i), 24),
            ("limps", static (road, i) => road.PassSlowCar(i), 24),
            ("brakes hard", static (road, i) => road.FollowBrakingCar(i), 24),
            ("stays on the grid", static (road, i) => road.StartBehindStandingCar(i), Grid - 1),
        };
        var trials = new int[kinds.Length];
        var touched = new int[kinds.Length];
        var heldUp = new int[kinds.Length];
        foreach (CircuitPlan plan in SeriesCircuits.All)
        {
            if (_chosen.Length > 1 && !_chosen[1].Split(',').Contains(plan.Name.Replace(" ", "")))
                continue;
            Road road = Load(plan.LevelName);
            for (int kind = 0; kind < kinds.Length; kind++)
            {
                if (_chosen.Length > 0 && _chosen[0] != "all" && !kinds[kind].Name.StartsWith(_chosen[0], StringComparison.Ordinal))
                    continue;
                for (int i = 0; i < kinds[kind].Trials; i++)
                {
                    Outcome outcome = kinds[kind].Drive(road, i);
                    if (outcome == Outcome.NotTried)
                        continue;
                    trials[kind]++;
                    touched[kind] += outcome == Outcome.Touched ? 1 : 0;
                    heldUp[kind] += outcome == Outcome.Held ? 1 : 0;
                    if (_chosen.Length > 0 && outcome != Outcome.Passed)
                        Console.WriteLine($"{plan.Name} {kinds[kind].Name} {i}: {outcome} {road.TrialDetails}");
                }
            }
        }
        for (int kind = 0; kind < kinds.Length; kind++)
        {
            if (trials[kind] == 0)
                continue;
            yield return new Figure($"Cars in the way: player {kinds[kind].Name}, touched", 100.0 * touched[kind] / trials[kind], "%");
            yield return new Figure($"Cars in the way: player {kinds[kind].Name}, not passed", 100.0 * heldUp[kind] / trials[kind], "%");
            if (_chosen.Length > 0)
                Console.WriteLine($"= {kinds[kind].Name}: {touched[kind]} touched, {heldUp[kind]} held, {trials[kind]} trials");
        }
    }

    private enum Outcome
    {
        Passed,
        Touched,
        Held,
        NotTried,
    }

    private static Road Load(string level)
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = Directory.CreateTempSubdirectory("kivo-bench-").FullName });
        StaticConstructorAttribute.Initialize();
        Downloaded.Open();
        Scenes.Load(level, additive: true);
        for (int i = 0; i < 2; i++)
            GameLoop.Step();
        SceneObject track = Track.Current!.SceneObject!;
        var ground = track.AddComponent<TrackMeshColliderToMaterial>();
        foreach (MeshCollider collider in track.GetComponentsInChildren<MeshCollider>())
            ground.TryAddMaterial(collider, collider.GetComponent<Renderer>()?.SharedMaterial);
        return new Road(track.GetComponent<RacingLineComponent>()!.RacingLine!, ground);
    }

    /// <summary>A circuit for the trials.</summary>
    private sealed class Road(RacingLine line, TrackMeshColliderToMaterial ground)
    {
        private const int Places = 8;

        /// <summary>Details of the last trial, for the output.</summary>
        public string TrialDetails { get; private set; } = "";

        public Outcome PassStandingCar(int trial)
        {
            const float startBefore = 450f;
            (float aside, float turnedInDeg) = (trial % 3) switch
            {
                0 => (0f, 0f),
                1 => (2f, 180f),
                _ => (-1f, 90f),
            };
            float way = GetPlace(trial);
            var field = new DriversField(line, ground);
            CarDynamics standing = field.Add(way, aside, isHero: true);
            for (int i = 0; i < Rivals; i++)
                field.Add(way - startBefore - 14f * i, i % 2 == 0 ? 1.5f : -1.5f);
            standing.IsAutomatic = false;
            standing.Inputs = new Driver { HandBrake = 1f };
            field.Begin();
            field.Step();
            standing.SetMotion(
                standing.Position,
                standing.Rotation * Quaternion.Euler(0f, turnedInDeg, 0f),
                initializeTransform: false,
                isRestartTransform: false,
                offset: Vector3.Zero,
                forceRigidBodyTransform: true,
                initialLongitudinalVelocity: 0f,
                simulationIterationCount: 0,
                raceLapIndexBegin: -1
            );
            return Watch(field, static _ => { });
        }

        public Outcome PassSlowCar(int trial)
        {
            const float startBefore = 250f;
            float way = GetPlace(trial);
            float aside = (trial % 3) switch
            {
                0 => 0f,
                1 => 2f,
                _ => -2f,
            };
            var field = new DriversField(line, ground);
            CarDynamics slow = field.Add(way, aside, isHero: true);
            for (int i = 0; i < Rivals; i++)
                field.Add(way - startBefore - 14f * i, i % 2 == 0 ? 1.5f : -1.5f);
            var driver = new SlowDriver(slow, aside) { MaxSpeed = SlowSpeed };
            slow.IsAutomatic = false;
            slow.Inputs = driver.Inputs;
            field.Begin();
            foreach (CarDynamics car in field.Cars)
                car.Velocity = car.ForwardVector * SlowSpeed;
            return Watch(field, _ => driver.UpdateInputs());
        }

        /// <summary>Lets the player brake hard in front of the rivals. The trial counts only if a rival is close behind.</summary>
        public Outcome FollowBrakingCar(int trial)
        {
            const float near = 40f;
            float brakesAt = 9f + trial % 3 * 1.5f;
            var field = new DriversField(line, ground);
            CarDynamics own = field.Add(GetPlace(trial), 0f, isHero: true);
            for (int i = 1; i <= Rivals; i++)
                field.Add(GetPlace(trial) - 11f * i, i % 2 == 0 ? 1f : -1f);
            field.Begin();
            foreach (CarDynamics car in field.Cars)
                car.Velocity = car.ForwardVector * SlowSpeed;
            var driver = new SlowDriver(own, 0f) { MaxSpeed = 0f };
            bool isBraking = false;
            bool isClose = false;
            Outcome outcome = Watch(field, Act, from: brakesAt);
            return isClose ? outcome : Outcome.NotTried;

            void Act(float time)
            {
                if (time < brakesAt)
                    return;
                if (!isBraking)
                {
                    isBraking = true;
                    driver.LateralOffset = own.RacingLineAnalyzer!.LateralDeviation;
                    own.IsAutomatic = false;
                    own.Inputs = driver.Inputs;
                    float[] gaps = [.. field.Cars.Skip(1).Select(car => GetLead(own, car))];
                    isClose = gaps.Any(gap => gap is > 5f and < near);
                    string behind = string.Join(", ", gaps.Select(gap => $"{gap:0}"));
                    TrialDetails = $"{own.LongitudinalVelocity * 3.6f:0} km/h, behind: {behind}";
                }
                driver.UpdateInputs();
            }
        }

        public Outcome StartBehindStandingCar(int trial)
        {
            const float front = 7f;
            const float spacing = 8f;
            const float side = 3.1f;
            var field = new DriversField(line, ground);
            for (int i = 0; i < Grid; i++)
            {
                float way = -(front + spacing * i);
                RacingLineItem item = line.Item((int)(Maths.Repeat(way / line.Length, 1f) * line.ItemCount));
                float middle = (item.EffectiveRightWidth - item.EffectiveLeftWidth) / 2f;
                field.Add(way, middle + (i % 2 == 0 ? -side : side), isHero: i == trial);
            }
            CarDynamics standing = field.Cars[trial];
            standing.IsAutomatic = false;
            standing.Inputs = new Driver { HandBrake = 1f };
            field.Begin();
            return Watch(field, static _ => { });
        }

        private float GetPlace(int trial) => line.Length * (trial / 3 + 0.5f) / Places;

        private float GetLead(Dynamics car, Dynamics other)
        {
            float lead = car.RacingLineAnalyzer!.MainDistance - other.RacingLineAnalyzer!.MainDistance;
            return lead - line.Length * MathF.Round(lead / line.Length);
        }

        /// <summary>Simulates until a rival touches the player's car, all rivals have passed, or the time is up.</summary>
        /// <param name="act">Called once per step with the elapsed seconds.</param>
        /// <param name="from">Contacts before this time are ignored. In seconds.</param>
        private Outcome Watch(DriversField field, Action<float> act, float from = 0f)
        {
            const float passed = 12f;
            CarDynamics own = field.Cars.First(static car => car.IsHero);
            List<CarDynamics> rivals = [.. field.Cars.Where(static car => !car.IsHero)];
            foreach (CarDynamics car in rivals)
                car.ForceSimulationMode(DynamicsSimulationMode.Simplified);
            if (from == 0f)
                TrialDetails = "";
            var outcome = Outcome.Held;
            for (int i = 0; i < TimeoutSeconds * 60f && outcome == Outcome.Held; i++)
            {
                act(i / 60f);
                field.Step();
                if (i < from * 60f)
                    continue;
                if (rivals.Find(car => DriversField.AreTouching(own, car)) is { } culprit)
                {
                    outcome = Outcome.Touched;
                    Vector3 way = own.Position - culprit.Position;
                    TrialDetails +=
                        $" at {i / 60f:0.0} s and {own.LongitudinalVelocity * 3.6f:0} km/h, by one at {culprit.LongitudinalVelocity * 3.6f:0} km/h, "
                        + $"{Vector3.Dot(way, culprit.ForwardVector):0.0} m ahead, {Vector3.Dot(way, culprit.RightVector):0.0} m to the right";
                }
                else
                {
                    // Rivals that have passed continue racing. Later contacts with them are the player's fault.
                    rivals.RemoveAll(car => GetLead(car, own) > passed);
                    if (rivals.Count == 0)
                        outcome = Outcome.Passed;
                }
            }
            field.End();
            foreach (CarDynamics car in field.Cars)
                EngineObject.DestroyNow(car.SceneObject);
            return outcome;
        }
    }

    /// <summary>Drives slowly at a constant offset from the racing line, regardless of other cars.</summary>
    private sealed class SlowDriver(CarDynamics car, float aside)
    {
        public Driver Inputs { get; } = new();

        /// <summary>Top speed in m/s.</summary>
        public required float MaxSpeed { get; init; }

        /// <summary>Metres to the right of the racing line.</summary>
        public float LateralOffset { get; set; } = aside;

        public void UpdateInputs()
        {
            const float careful = 8f;
            const float sight = 100f;
            float speed = car.LongitudinalVelocity;
            float ahead = 7f + speed * 0.22f;
            car.RacingLineAnalyzer!.TryGetData(
                0f,
                ref ahead,
                RacingLineItem.NotGiven,
                0f,
                out Vector3 target,
                out RacingLineItem? item,
                out _
            );
            if (item is not null)
                target += item.Right * Maths.Clamp(LateralOffset, 1.5f - item.EffectiveLeftWidth, item.EffectiveRightWidth - 1.5f);
            Inputs.Steering = Maths.Clamp(car.GetSteeringControlPositionFromTarget(target), -1f, 1f);
            float targetSpeed = MaxSpeed;
            float distance = 0f;
            for (; item is not null && distance < sight; item = item.NextItem)
            {
                targetSpeed = MathF.Min(targetSpeed, MathF.Sqrt(careful * MathF.Abs(item.CurvatureRadius) + 2f * careful * distance));
                distance += item.PositionOffsetToNextItemMagnitude;
            }
            Inputs.Throttle = Maths.Clamp01((targetSpeed - speed) * 0.4f);
            Inputs.Brake = MaxSpeed == 0f ? 1f : Maths.Clamp01((speed - targetSpeed - 1f) * 0.25f);
        }
    }
}
