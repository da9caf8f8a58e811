using Zorvik.Assets;
using Zorvik.Assets.Circuits;
using Zorvik.Common;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Cars on a closed road. Their drivers only keep to the middle of the road and brake in time.</summary>
internal sealed class CircuitRace
{
    /// <summary>The share of the tyres' grip that drivers use.</summary>
    private const float GripShare = 0.85f;

    private readonly Road _road;
    private readonly float[] _velocities;
    private readonly TrackMeshColliderToMaterial _track;
    private readonly Racer[] _racers;

    private CircuitRace(Road road, TrackMeshColliderToMaterial track, int cars)
    {
        _road = road;
        _track = track;
        _velocities = PlanVelocities();
        _racers = [.. Enumerable.Range(0, cars).Select(i => Place(i, _road.Count * i / cars))];
    }

    /// <summary>Makes a race on the circuit Larkmoor, with all its objects.</summary>
    public static CircuitRace OnLarkmoor(int cars)
    {
        Road road = Larkmoor.Design.BuildRoad();
        return new CircuitRace(road, ReadSurfaces(Larkmoor.Design.Build(road)), cars);
    }

    /// <summary>Makes a race on a flat circuit with all kinds of corners. This circuit is built quickly.</summary>
    public static CircuitRace OnAPlain(int cars)
    {
        Road road = CircuitLayout.LayOut(
            [
                Section.Straight(500f),
                Section.Corner(40f, 90f),
                Section.Straight(150f),
                Section.Corner(60f, -60f),
                Section.Straight(60f),
                Section.Corner(60f, 60f),
                Section.Straight(100f),
                Section.Corner(110f, 90f),
                Section.Straight(300f),
                Section.Corner(26f, 150f),
                Section.Straight(80f),
                Section.Corner(45f, -60f),
                Section.Straight(150f),
                Section.Corner(70f, 90f),
            ],
            startLine: 0f,
            free: (0, 12)
        );
        return new CircuitRace(road, RoadCar.MakePlain(size: 4000f), cars);
    }

    public sealed class Racer(CarDynamics car, int point)
    {
        public readonly CarDynamics Car = car;
        public readonly Driver Driver = new();

        /// <summary>The index of the road point nearest to the car. The index keeps growing after a lap.</summary>
        public int Point = point;
        public readonly int Start = point;

        /// <summary>Set if the driver uses a keyboard.</summary>
        public KeyHands? Keys { get; set; }
    }

    /// <summary>
    /// Drives like a player with a keyboard, who can only press or release keys. Short taps keep the steering near the wanted position.
    /// </summary>
    public sealed class KeyHands
    {
        private const float Sloppiness = 0.15f;
        private const float MinTapSeconds = 0.06f;
        private const float TurnIn = 4.2f;
        private const float TurnInAtSpeed = 1.9f;
        private const float Return = 5.5f;

        private float _key;
        private float _wheel;
        private float _untilNext;

        public void Press(Driver driver, float velocity)
        {
            float target = driver.Steering;
            float side = MathF.Sign(target);
            float missing = MathF.Abs(target) - _wheel * side;
            _untilNext -= Clock.FixedStep;
            float key = ChooseKey(side, missing);
            if (key != _key && _untilNext <= 0f)
            {
                _key = key;
                _untilNext = MinTapSeconds;
            }
            bool comesBack = _key * _wheel <= 0f && _wheel != 0f;
            float pace = comesBack ? Return : Maths.Lerp(TurnIn, TurnInAtSpeed, Maths.Clamp01(velocity / 80f));
            _wheel = Maths.MoveTowards(_wheel, comesBack ? 0f : _key, pace * Clock.FixedStep);
            driver.Steering = _wheel;
            driver.Throttle = driver.Throttle > 0.35f ? 1f : 0f;
            driver.Brake = driver.Brake > 0.15f ? 1f : 0f;
        }

        /// <param name="side">The side to which the driver steers: 1 or -1.</param>
        /// <param name="missing">How much further the wheel must turn to that side.</param>
        private float ChooseKey(float side, float missing)
        {
            if (_key == 0f)
                return missing > Sloppiness ? side : 0f;
            return _key != side || missing < -Sloppiness ? 0f : _key;
        }
    }

    public IReadOnlyList<Racer> Racers => _racers;

    public float GetLaps(Racer racer) => (racer.Point - racer.Start) / (float)_road.Count;

    /// <summary>Returns the distance from the middle of the road in metres.</summary>
    public float GetDistanceFromMiddle(Racer racer) =>
        MathF.Abs(Vector3.Dot(racer.Car.Position - _road[racer.Point].Position, _road[racer.Point].Right));

    public void Step()
    {
        foreach (Racer racer in _racers)
            Drive(racer);
        GameLoop.Step();
    }

    private void Drive(Racer racer)
    {
        CarDynamics car = racer.Car;
        // The camera is near the first car.
        car.DistanceFromCamera = (car.Position - _racers[0].Car.Position).Length + 5f;
        while ((_road[racer.Point + 1].Position - car.Position).SquareLength < (_road[racer.Point].Position - car.Position).SquareLength)
            racer.Point++;
        float velocity = car.LongitudinalVelocity;
        int ahead = (int)((7f + velocity * 0.3f) / _road.Step);
        racer.Driver.Steering = car.GetSteeringControlPositionFromTarget(_road[racer.Point + ahead].Position);
        float missing = _velocities[_road.Wrap(racer.Point + 1)] - velocity;
        racer.Driver.Throttle = Maths.Clamp01(missing * 0.5f + 0.2f);
        racer.Driver.Brake = Maths.Clamp01(missing * -0.3f - 0.2f);
        racer.Keys?.Press(racer.Driver, velocity);
    }

    private Racer Place(int number, int point)
    {
        RoadPoint at = _road[point];
        float heading = MathF.Atan2(at.Forward.X, at.Forward.Z) * Constants.RadToDeg;
        var racer = new Racer(RoadCar.Make(at.Position + Vector3.Up * 0.2f, heading, _track, isHero: number == 0), point);
        racer.Car.Inputs = racer.Driver;
        return racer;
    }

    /// <summary>Returns the highest safe speed at each point of the road, so that the car can still brake for the next curve.</summary>
    private float[] PlanVelocities()
    {
        const float friction = 1.55f * GripShare * 9.81f;
        const float downforce = friction * 2.6e-4f;
        const float highest = 95f;
        var velocities = new float[_road.Count];
        for (int i = 0; i < velocities.Length; i++)
        {
            float left = MathF.Abs(_road[i].Curvature) - downforce;
            velocities[i] = left > 0f ? MathF.Min(highest, MathF.Sqrt(friction / left)) : highest;
        }
        for (int i = 2 * velocities.Length; i > 0; i--)
        {
            float after = velocities[_road.Wrap(i)];
            float braking = friction + downforce * after * after;
            ref float velocity = ref velocities[_road.Wrap(i - 1)];
            velocity = MathF.Min(velocity, MathF.Sqrt(after * after + 2f * GripShare * braking * _road.Step));
        }
        return velocities;
    }

    private static TrackMeshColliderToMaterial ReadSurfaces(SceneObject scenery)
    {
        var track = new SceneObject("track").AddComponent<TrackMeshColliderToMaterial>();
        foreach (MeshCollider collider in scenery.GetComponentsInChildren<MeshCollider>(true))
            track.TryAddMaterial(collider, collider.GetComponent<MeshRenderer>()!.SharedMaterial);
        return track;
    }
}
