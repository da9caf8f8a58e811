/*
 * Simulates twenty simple vehicles that slide over a flat plain, to measure the cost of the
 * vehicle simulation without wheels. Measure makes the plain once and passes it to Make, which
 * builds each vehicle from boxes and starts it. Drive then advances the whole game, and with it
 * all the vehicles. Slider stands in for the wheels: it reports contact with the ground and
 * removes vertical speed.
 */
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Measures the simulation of twenty sliding vehicles without wheels.</summary>
public sealed class VehicleLoop : IMeasurement
{
    private const int Vehicles = 20;
    private const int StepsPerCall = 60;
    private const int Parts = 6;

    public IEnumerable<Figure> Measure()
    {
        TrackMeshColliderToMaterial track = MakePlain();
        for (int i = 0; i < Vehicles; i++)
            Make(i, track);
        // One call counts as one second for each vehicle: a call of 0.1 s gives 200 car-seconds
        // per second.
        double seconds = Measuring.Milliseconds(Drive) / 1000.0;
        yield return new Figure("Vehicles: all but the wheels", Vehicles / seconds, "car-seconds/s");
        yield return new Figure("Vehicles: allocated by such a step", Measuring.AllocatedBytes(Drive) / StepsPerCall, "bytes");
    }

    private static void Drive()
    {
        for (int i = 0; i < StepsPerCall; i++)
            GameLoop.Step();
    }

    /// <summary>
    /// Makes a flat square of 100 by 100 cells, 2000 units wide and centred on the origin. It has
    /// 101 corners on each side, one more than cells, and two triangles for each cell.
    /// </summary>
    private static TrackMeshColliderToMaterial MakePlain()
    {
        const int cells = 100;
        const float cellSize = 20f;
        var corners = new Vector3[(cells + 1) * (cells + 1)];
        var triangles = new List<int>();
        for (int z = 0; z <= cells; z++)
        {
            for (int x = 0; x <= cells; x++)
            {
                // Corners are numbered row by row: x = 3 and z = 2 give 205, and the corner beyond
                // it in the next row is 306.
                int corner = z * (cells + 1) + x;
                int beyond = corner + cells + 1;
                corners[corner] = new Vector3((x - cells / 2) * cellSize, 0f, (z - cells / 2) * cellSize);
                // The last row and the last column have corners but start no cell, because their
                // neighbours would lie outside the array.
                if (x < cells && z < cells)
                    triangles.AddRange([corner, beyond, corner + 1, corner + 1, beyond, beyond + 1]);
            }
        }
        var track = new SceneObject("track").AddComponent<TrackMeshColliderToMaterial>();
        var plain = new SceneObject("plain").AddComponent<MeshCollider>();
        plain.Triangles = new CollisionMesh(corners, [.. triangles]);
        track.AddMeshCollider(plain, new TrackMaterialData { IsGround = true, PhysicMaterial = DataAsset.Create<PhysicsMaterial>() });
        return track;
    }

    /// <summary>
    /// Builds a vehicle and brings it into motion. The vehicles stand 10 units apart, from x = 0 to
    /// x = 190, and only the first is the hero. The body and parts must exist before Initialize,
    /// which receives the parts by name.
    /// </summary>
    private static void Make(int number, TrackMeshColliderToMaterial track)
    {
        var sceneObject = new SceneObject("vehicle");
        sceneObject.Transform.Position = new Vector3(number * 10f, 0.5f, 0f);
        sceneObject.AddComponent<RigidBody>();
        var bundle = new SceneObject("Bundle");
        bundle.Transform.SetParent(sceneObject.Transform, false);
        AddBox(bundle, "Body", new Vector3(0f, 0.6f, 0f), new Vector3(2f, 1f, 4.6f));
        string[] parts = new string[Parts];
        // Stores each name as it's used, so that the list matches the objects. The parts lie in a
        // row along the vehicle, from z = -2.5 to 2.5.
        for (int i = 0; i < Parts; i++)
            AddBox(bundle, parts[i] = $"Part{i}", new Vector3(0f, 0.5f, i - 2.5f), Vector3.One * 0.5f);

        var vehicle = sceneObject.AddComponent<Slider>();
        vehicle.InstantiateComponents(isHero: number == 0);
        vehicle.Initialize(isColliderSimplified: false, parts);
        vehicle.HasCollision = true;
        vehicle.MeshColliderToMaterial = track;
        vehicle.DisableGroundCollision();
        vehicle.TryStart();
        vehicle.IsMotionValid = true;
        vehicle.SetMotion(sceneObject.Transform, false, true, Vector3.Zero, true, 0f, 0, -1);
        vehicle.TryLockMotion(false);
        vehicle.StartMaxVelocityInKmph = 300f;
        vehicle.Velocity = new Vector3(0f, 0f, 2f);
    }

    private static void AddBox(SceneObject parent, string name, Vector3 center, Vector3 size)
    {
        var part = new SceneObject(name);
        part.Transform.SetParent(parent.Transform, false);
        part.Transform.LocalPosition = center;
        // A single triangle is enough to span the whole box: its first and last corners are
        // opposite corners of it. A size of (2, 1, 4.6) gives (-1, -0.5, -2.3) and (1, 0.5, 2.3).
        part.AddComponent<MeshFilter>().SharedMesh = new Mesh
        {
            Vertices = [size * -0.5f, new Vector3(size.X, -size.Y, size.Z) * 0.5f, size * 0.5f],
            Triangles = [0, 1, 2],
        };
        part.AddComponent<MeshRenderer>();
    }

    private sealed class Slider : Dynamics
    {
        public override bool IsOnGround => true;

        public override BaseMotion CreateMotionInstance() => new();

        /// <summary>
        /// Clears the vertical speed after each step, so that no fall builds up: (0, -0.2, 2)
        /// becomes (0, 0, 2).
        /// </summary>
        protected override void PostSimulateStep(float timeStep) => Velocity = new Vector3(Velocity.X, 0f, Velocity.Z);
    }
}
