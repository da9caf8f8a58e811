/*
 * Drives twenty cars with random inputs against each other on hilly ground inside a walled square
 * and checks that the physics stays plausible. The constructor builds the ground, the walls and
 * the cars. Drive then repeats one cycle: change some inputs, advance the engine by a frame, check
 * all cars. End destroys the scene objects. One seeded Random supplies the inputs, so the order of
 * its calls decides what a seed produces.
 */
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Twenty cars with random drivers, on hills between four walls.</summary>
internal sealed class WildRace
{
    private const int Cars = 20;

    // In metres.
    private const float HalfWidth = 200f;
    private const float WallHeight = 3f;

    private readonly Random _random;
    private readonly TrackMeshColliderToMaterial _track;
    private readonly (CarDynamics Car, Driver Driver)[] _cars = new (CarDynamics, Driver)[Cars];

    public WildRace(int seed, bool isHeroAmongThem = true)
    {
        _random = new Random(seed);
        // The ground is 2 * 200 + 100 = 500 m wide, 100 m more than the walled square.
        _track = RoadCar.MakePlain(size: 2f * HalfWidth + 100f, cells: 90, GetHeight);
        AddWalls(_track);
        DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = true;
        for (int i = 0; i < Cars; i++)
        {
            // Five columns and four rows, 30 m apart. The integer division gives the row: i = 7 is
            // column 2, row 1, so x = 0 and z = -15.
            float x = (i % 5 - 2) * 30f;
            float z = (i / 5 - 1.5f) * 30f;
            var driver = new Driver();
            CarDynamics car = RoadCar.Make(new Vector3(x, GetHeight(x, z) + 0.1f, z), i * 37f, _track, isHeroAmongThem && i == 0);
            car.Inputs = driver;
            car.Collider.CollisionValidationEventHandler += static (_, _, _, ref isValid) => isValid = true;
            _cars[i] = (car, driver);
        }
    }

    public IEnumerable<CarDynamics> All => _cars.Select(static entry => entry.Car);

    /// <summary>The distance that all cars together have driven, in metres.</summary>
    public float Distance { get; private set; }

    public void Drive(float seconds)
    {
        // A step lasts 1/60 second, so 0.5 seconds are 30 steps. A fraction of a step counts as a
        // whole one.
        for (int step = 0; step < seconds * 60f; step++)
        {
            foreach ((CarDynamics car, Driver driver) in _cars)
            {
                // On average, a driver gets new inputs once per simulated second and holds them in
                // between.
                if (_random.Next(60) == 0)
                    Change(driver);
                Distance += car.Velocity.Length / 60f;
            }
            EngineTest.StepFrames(1);
            // Checking after each frame makes a failure show up in the step that caused it.
            foreach ((CarDynamics car, _) in _cars)
                Check(car);
        }
    }

    /// <summary>Removes everything, so that another race can start.</summary>
    public void End()
    {
        foreach (CarDynamics car in All)
            EngineObject.DestroyNow(car.SceneObject);
        EngineObject.DestroyNow(_track.SceneObject);
    }

    private void Change(Driver driver)
    {
        // Throttle goes up to 2, brake up to 1.5 and steering from -1.2 to 1.2, so the cars also
        // have to cope with inputs beyond 1.
        driver.Throttle = _random.Next(4) == 0 ? 0f : _random.NextSingle() * 2f;
        driver.Brake = _random.Next(6) == 0 ? _random.NextSingle() * 1.5f : 0f;
        driver.HandBrake = _random.Next(12) == 0 ? 1f : 0f;
        driver.Steering = _random.NextSingle() * 2.4f - 1.2f;
        if (_random.Next(10) == 0)
            driver.GearBoxType = (GearBoxType)(_random.Next(6) % 3);
        driver.Clutch = _random.Next(2);
        // The upper bound of Next is exclusive, so Final is never drawn.
        driver.Gear = (GearBoxRatio)_random.Next((int)GearBoxRatio.Final);
        driver.IsShiftingUp = _random.Next(4) == 0;
        driver.IsShiftingDown = _random.Next(4) == 0;
    }

    private static void Check(CarDynamics car)
    {
        Vector3 place = car.Position;
        bool isSound =
            place.IsFinite()
            && car.Velocity.IsFinite()
            && car.AngularVelocity.IsFinite()
            && car.Motion!.IsValid()
            && float.IsFinite(car.Engine.Velocity)
            && car.GetWheels().All(static wheel => float.IsFinite(wheel.AngularVelocity));
        Assert.True(isSound, $"{place} {car.Velocity} {car.AngularVelocity}");
        Assert.True(car.Velocity.Length < 130f && car.AngularVelocity.Length < 30f, $"{place} {car.Velocity} {car.AngularVelocity}");
        // Measured from the ground below the car, so the same limits hold on hills and in valleys.
        float height = place.Y - GetHeight(place.X, place.Z);
        Assert.True(
            MathF.Abs(place.X) < HalfWidth + 5f && MathF.Abs(place.Z) < HalfWidth + 5f && height is > -1.5f and < 30f,
            $"{place}, {height} m above the ground"
        );
    }

    /// <summary>
    /// Ranges from -4 to 4. The ground mesh, the start positions and the height check share this
    /// function and must agree.
    /// </summary>
    private static float GetHeight(float x, float z) => 4f * MathF.Sin(x / 25f) * MathF.Cos(z / 35f);

    private static void AddWalls(TrackMeshColliderToMaterial track)
    {
        // Lies 2 m below the lowest ground, so no gap opens under a wall.
        const float bottom = -6f;
        var corners = new List<Vector3>();
        var triangles = new List<int>();
        // The first corner is repeated at the end so that the slice for i = 3 closes the square.
        ReadOnlySpan<(float X, float Z)> square = [(-1f, -1f), (-1f, 1f), (1f, 1f), (1f, -1f), (-1f, -1f)];
        for (int i = 0; i < 4; i++)
        {
            int first = corners.Count;
            foreach ((float x, float z) in square.Slice(i, 2))
            {
                corners.Add(new Vector3(x * HalfWidth, bottom, z * HalfWidth));
                corners.Add(new Vector3(x * HalfWidth, 4f + WallHeight, z * HalfWidth));
            }
            // Each wall has its own four vertices, alternating bottom and top. This winding makes
            // the cross product of a triangle's edges point into the square, for example towards
            // +x for the wall at x = -200.
            triangles.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
        }
        var walls = new SceneObject("walls").AddComponent<MeshCollider>();
        walls.Transform.SetParent(track.Transform, false);
        walls.Triangles = new CollisionMesh([.. corners], [.. triangles]);
        track.AddMeshCollider(
            walls,
            new TrackMaterialData { MaterialCategory = TrackMaterialCategory.Wall, PhysicMaterial = DataAsset.Create<PhysicsMaterial>() }
        );
    }
}
