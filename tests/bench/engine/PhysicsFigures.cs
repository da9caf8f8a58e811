using System.Diagnostics;

namespace Zorvik.Benchmarks;

/// <summary>Measures physics with twenty cars on a circuit of 100,000 triangles.</summary>
public sealed class PhysicsFigures : IMeasurement
{
    private const int Pieces = 20;
    private const int Rows = 250;
    private const int Columns = 10;
    private const int Cars = 20;
    private const int Wheels = 4;
    private const int StepsAhead = 100;
    private const int RowCount = Pieces * Rows;

    public IEnumerable<Figure> Measure()
    {
        for (int i = 0; i < Pieces; i++)
            new SceneObject("road").AddComponent<MeshCollider>().Triangles = MakePiece(i * Rows);
        GameLoop.Step();

        var starts = new Vector3[Cars * Wheels * StepsAhead];
        for (int step = 0; step < StepsAhead; step++)
        {
            for (int wheel = 0; wheel < Cars * Wheels; wheel++)
            {
                starts[step * Cars * Wheels + wheel] =
                    OnRoad(wheel / Wheels * 120f + step * 0.8f, 2f + wheel % Wheels * 2f) + new Vector3(0f, 3f, 0f);
            }
        }
        int missed = 0;
        double seconds = Measuring.Milliseconds(() => missed = CastAll(starts), 500) / 1000.0;
        if (missed > 0)
            throw new InvalidOperationException($"{missed} rays fell through the road");
        yield return new Figure("Physics: wheel rays, one thread", starts.Length / seconds / 1e6, "million/s");

        var cars = new RigidBody[Cars];
        for (int i = 0; i < Cars; i++)
            cars[i] = MakeCar(i);
        yield return new Figure("Physics: step of 20 cars sliding on the road", Measuring.Milliseconds(() => Drive(cars), 300), "ms");
        yield return new Figure("Physics: allocated by such a step", Measuring.AllocatedBytes(() => Drive(cars), 300), "bytes");
        foreach (RigidBody car in cars)
            car.GetComponent<BoxCollider>()!.IgnoresGround = true;
        yield return new Figure("Physics: the same with cars on their wheels", Measuring.Milliseconds(() => Drive(cars), 300), "ms");

        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Pieces; i++)
            MakePiece(i * Rows);
        yield return new Figure(
            "Physics: prepare a mesh of 10,000 triangles",
            Stopwatch.GetElapsedTime(start).TotalMilliseconds / (Pieces / 2),
            "ms"
        );
    }

    private static int CastAll(Vector3[] starts)
    {
        int missed = 0;
        foreach (Vector3 start in starts)
            if (!Physics.RayCast(start, Vector3.Down, 10f, out _))
                missed++;
        return missed;
    }

    private static void Drive(RigidBody[] cars)
    {
        for (int i = 0; i < cars.Length; i++)
        {
            // Slide forwards along the road, and start again after five metres.
            Vector3 ahead = OnRoad(i * 120f + 10f, 5f) - OnRoad(i * 120f, 5f);
            if ((cars[i].Position - OnRoad(i * 120f, 5f)).Length > 5f)
                cars[i].Position = OnRoad(i * 120f, 5f) + new Vector3(0f, 0.65f, 0f);
            cars[i].Velocity = ahead.Normalized * 30f;
        }
        Physics.Step(1f / 60f);
    }

    private static RigidBody MakeCar(int number)
    {
        var car = new SceneObject("car") { Layer = Layers.IgnoreRays };
        car.Transform.Position = OnRoad(number * 120f, 5f) + new Vector3(0f, 0.65f, 0f);
        RigidBody body = car.AddComponent<RigidBody>();
        BoxCollider box = car.AddComponent<BoxCollider>();
        box.Size = new Vector3(1.9f, 1.2f, 4.5f);
        box.Material.DynamicFriction = 0f;
        box.Material.StaticFriction = 0f;
        body.Mass = 1200f;
        body.MaySleep = false;
        body.MaxPushOutSpeed = 20f;
        if (number == 0)
            body.Detection = CollisionDetection.Continuous;
        return body;
    }

    private static CollisionMesh MakePiece(int firstRow)
    {
        var corners = new Vector3[(Rows + 1) * (Columns + 1)];
        int[] triangles = new int[Rows * Columns * 6];
        int next = 0;
        for (int row = 0; row <= Rows; row++)
        {
            for (int column = 0; column <= Columns; column++)
            {
                int corner = row * (Columns + 1) + column;
                int beyond = corner + Columns + 1;
                corners[corner] = OnRoad(firstRow + row, column * 1.2f);
                if (row == Rows || column == Columns)
                    continue;
                foreach (int index in new[] { corner, beyond, corner + 1, corner + 1, beyond, beyond + 1 })
                    triangles[next++] = index;
            }
        }
        return new CollisionMesh(corners, triangles);
    }

    /// <summary>Returns a point on a long spiral road over hills. The rows are 1.5 to 3 metres apart.</summary>
    private static Vector3 OnRoad(float row, float aside)
    {
        float angle = row / RowCount * MathF.PI * 6f;
        float radius = 400f + row * 0.08f + aside;
        return new Vector3(radius * MathF.Cos(angle), 20f * MathF.Sin(row * 0.01f), radius * MathF.Sin(angle));
    }
}
