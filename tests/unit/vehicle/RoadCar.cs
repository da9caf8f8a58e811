/*
 * Builds cars for the tests from a few named nodes and crude meshes, together with ground to drive
 * on and controls that a test can set. Make runs the whole path: MakeUnplaced creates the model,
 * Build adds the physics and reads the description, and Place puts the car on the track and starts
 * it. Tests that need another model or other parts can call Build and Place themselves, in that
 * order. The description bytes are cached by car name and shared between all cars made from them.
 */
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Common;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Makes cars of the game with a very simple model.</summary>
internal static class RoadCar
{
    /// <summary>
    /// Callers get the cached array itself and not a copy, so they must leave its bytes unchanged.
    /// The name is the whole key, so two cars with equal names would share the first description.
    /// </summary>
    private static readonly Dictionary<string, byte[]> _descriptions = [];

    /// <summary>The description of the first car in <see cref="CarDescriptions.Cars"/>.</summary>
    public static byte[] Description => Describe(CarDescriptions.Cars[0]);

    public static byte[] Describe(CarNumbers car)
    {
        if (!_descriptions.TryGetValue(car.Name, out byte[]? description))
        {
            description = CarDescriptions.Make(car).Description;
            _descriptions[car.Name] = description;
        }
        return description;
    }

    public static CarDynamics Make(
        Vector3 position,
        float headingInDeg = 0f,
        TrackMeshColliderToMaterial? track = null,
        bool isHero = false
    ) => Place(MakeUnplaced(isHero), position, headingInDeg, track);

    public static CarDynamics MakeUnplaced(bool isHero = false, Action<CarDynamics>? instantiate = null)
    {
        var model = new SceneObject("Car");
        AddWheels(model.Transform);
        // The body is centred at a height of 0.55 and is 0.9 high, so it reaches from 0.1 to 1.0
        // above the car's origin.
        AddMesh(AddNode(model.Transform, "Bundle", Vector3.Zero), "Body", new Vector3(0f, 0.55f, 0f), new Vector3(1.9f, 0.9f, 5.2f));
        return Build(model, Description, isHero, instantiate);
    }

    /// <summary>Builds a car in the same order as the game.</summary>
    /// <param name="instantiate">Builds the car's parts; null builds only those of the simulation.</param>
    public static CarDynamics Build(SceneObject model, byte[] description, bool isHero, Action<CarDynamics>? instantiate = null)
    {
        model.AddComponent<RigidBody>();
        var car = model.AddComponent<CarDynamics>();
        // A given callback replaces the standard creation of parts completely, and isHero then has
        // no effect here.
        if (instantiate is not null)
            instantiate(car);
        else
            car.InstantiateComponents(isHero);
        // Reading comes after the parts exist and before Initialize. A failed read throws, so that
        // no test goes on with a car that was only partly set up.
        if (!car.TryDeserializeDescription("", description, out _))
            throw new InvalidDataException("The car can't be read");
        car.Initialize(isColliderSimplified: false, damageablePartNames: null);
        return car;
    }

    public static CarDynamics Place(CarDynamics car, Vector3 position, float headingInDeg, TrackMeshColliderToMaterial? track)
    {
        car.MeshColliderToMaterial = track;
        car.HasCollision = true;
        car.DisableGroundCollision();
        car.TryStart();
        // The heading turns the car about the vertical axis only, so it starts upright whatever
        // the slope of the ground.
        car.SetMotion(position, Quaternion.Euler(0f, headingInDeg, 0f), true, true, Vector3.Zero, true, 0f, 50, -1);
        car.TryLockMotion(false);
        return car;
    }

    /// <summary>Makes a square plain, which is level unless the height is given.</summary>
    public static TrackMeshColliderToMaterial MakePlain(float size = 2000f, int cells = 100, Func<float, float, float>? height = null)
    {
        float cellSize = size / cells;
        // A row of cells needs one more corner than it has cells: 100 cells per side give 101 x
        // 101 = 10201 corners.
        var corners = new Vector3[(cells + 1) * (cells + 1)];
        var triangles = new List<int>();
        for (int z = 0; z <= cells; z++)
        {
            for (int x = 0; x <= cells; x++)
            {
                // Corners are stored row by row along x. With 100 cells, x = 2 and z = 1 give
                // corner 103, and its neighbour in the next row is 204.
                int corner = z * (cells + 1) + x;
                int beyond = corner + cells + 1;
                // Subtracting half the cells puts the origin in the middle: with the default size
                // and an even 100 cells, x runs from -1000 to 1000.
                float worldX = (x - cells / 2) * cellSize;
                float worldZ = (z - cells / 2) * cellSize;
                corners[corner] = new Vector3(worldX, height?.Invoke(worldX, worldZ) ?? 0f, worldZ);
                // The last row and column only supply corners, as no cell begins there. Each other
                // corner starts a cell of two triangles with the same winding, for example 0, 101,
                // 1 and 1, 101, 102.
                if (x < cells && z < cells)
                    triangles.AddRange([corner, beyond, corner + 1, corner + 1, beyond, beyond + 1]);
            }
        }
        var track = new SceneObject("track").AddComponent<TrackMeshColliderToMaterial>();
        var plain = new SceneObject("plain").AddComponent<MeshCollider>();
        plain.Transform.SetParent(track.Transform, false);
        plain.Triangles = new CollisionMesh(corners, [.. triangles]);
        track.AddMeshCollider(
            plain,
            new TrackMaterialData
            {
                IsGround = true,
                MaterialCategory = TrackMaterialCategory.Road,
                PhysicMaterial = DataAsset.Create<PhysicsMaterial>(),
            }
        );
        return track;
    }

    private static void AddWheels(Transform car)
    {
        const float radius = CarShape.TyreRadius;
        foreach (string place in new[] { "FL", "FR", "RL", "RR" })
        {
            // The first letter of the place chooses the axle and the second the side, with left at
            // negative x. A wheel's centre is one radius above the car's origin, so the tyre's
            // lowest point is at height zero.
            bool isFront = place[0] == 'F';
            float x = (isFront ? CarShape.FrontHalfTrack : CarShape.RearHalfTrack) * (place[1] == 'L' ? -1f : 1f);
            float z = isFront ? CarShape.FrontAxle : CarShape.RearAxle;
            Transform wheel = AddNode(AddNode(car, $"H_Wheel{place}", new Vector3(x, radius, z)), $"Wheel{place}", Vector3.Zero);
            AddMesh(AddNode(wheel, "Stator", Vector3.Zero), "Rotor_RES", Vector3.Zero, new Vector3(0.3f, 2f * radius, 2f * radius));
        }
    }

    private static void AddMesh(Transform parent, string name, Vector3 center, Vector3 size)
    {
        SceneObject part = AddNode(parent, name, center).SceneObject;
        // One triangle is enough, because its corners include both opposite ends of the box. The
        // bounds of the mesh therefore have the full size, centred on the node.
        part.AddComponent<MeshFilter>().SharedMesh = new Mesh
        {
            Vertices = [size * -0.5f, new Vector3(size.X, -size.Y, size.Z) * 0.5f, size * 0.5f],
            Triangles = [0, 1, 2],
        };
        part.AddComponent<MeshRenderer>();
    }

    private static Transform AddNode(Transform parent, string name, Vector3 localPosition)
    {
        var node = new SceneObject(name);
        // The parent is set first, so that the position counts from the parent and not from the
        // world.
        node.Transform.SetParent(parent, false);
        node.Transform.LocalPosition = localPosition;
        return node.Transform;
    }
}

/// <summary>Controls whose values are set by the test.</summary>
internal sealed class Driver : IInputs
{
    public float Throttle { get; set; }
    public float Brake { get; set; }
    public float HandBrake { get; set; }
    public float Steering { get; set; }
    public float Clutch { get; set; }
    public GearBoxType GearBoxType { get; set; } = GearBoxType.Automatic;
    public GearBoxRatio Gear { get; set; } = GearBoxRatio.Neutral;
    public bool IsEngineLeftToTheAi { get; set; }
    public bool IsShiftingUp { get; set; }
    public bool IsShiftingDown { get; set; }

    public bool IsEngineControlEnabled() => true;

    public float GetEnginePedalPosition() => Throttle;

    public bool IsEngineAutomaticallyControlled() => IsEngineLeftToTheAi;

    public bool IsBrakingControlEnabled() => true;

    public float GetBrakingControlPedalPosition() => Brake;

    public float GetHandBrakePosition() => HandBrake;

    public float GetSteeringControlPosition() => Steering;

    public bool IsGearBoxControlEnabled() => true;

    public GearBoxType GetGearBoxType() => GearBoxType;

    /// <summary>
    /// Reading does not reset the request. It stays true until the test sets the property back to
    /// false.
    /// </summary>
    public bool ShiftDown() => IsShiftingDown;

    public bool ShiftUp() => IsShiftingUp;

    public GearBoxRatio ShiftTo() => Gear;

    public float GetClutchPosition() => Clutch;
}
