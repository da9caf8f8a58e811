/*
 * Checks ray casts against answers found in another way: heights worked out by hand, a plain
 * search through triangles, or the general ray cast as the measure for the ground probe. Down
 * turns a vertical ray into a single height, which lets tests compare the scene before and after a
 * change. Random scenes use fixed seeds, so a failure can be repeated. Some tests call
 * Physics.Sync or step the game loop after moving objects and before casting.
 */
using static Zorvik.Tests.EnginePhysics.PhysicsScene;

namespace Zorvik.Tests.EnginePhysics;

public sealed class RayTests : EngineTest
{
    /// <summary>
    /// The ray runs from y = 50 to y = -50 and yields the height of the first hit, rounded to four
    /// decimals. A miss gives NaN, which fails every ordered comparison, so callers have to test
    /// for it or rely on that.
    /// </summary>
    private static float Down(float x, float z, int layers = Physics.DefaultRayLayers) =>
        Physics.RayCast(new Vector3(x, 50f, z), Vector3.Down, 100f, out RayHit hit, layers) ? MathF.Round(hit.Point.Y, 4) : float.NaN;

    [Fact]
    public void RaysHitEachColliderShape()
    {
        var random = new Random(5);
        BoxCollider box = new SceneObject("box").AddComponent<BoxCollider>();
        SphereCollider ball = new SceneObject("ball").AddComponent<SphereCollider>();
        CapsuleCollider capsule = new SceneObject("capsule").AddComponent<CapsuleCollider>();
        ball.Transform.Position = new Vector3(10f, 0f, 0f);
        capsule.Transform.Position = new Vector3(20f, 0f, 0f);
        capsule.Transform.EulerAngles = new Vector3(0f, 0f, 90f);
        box.Transform.EulerAngles = new Vector3(0f, 0f, 45f);
        // The unit box is turned by 45 degrees, so an edge points up at half its diagonal, about
        // 0.707. Its sides fall at 45 degrees from there, so 0.2 aside the surface is 0.2 lower.
        Assert.Equal(MathF.Sqrt(0.5f), Down(0f, 0f), 1e-4f);
        Assert.Equal(MathF.Sqrt(0.5f) - 0.2f, Down(0.2f, 0.3f), 1e-4f);
        Assert.Equal(0.5f, Down(10f, 0f), 1e-4f);
        // With radius 0.5, a point 0.4 from the centre has height sqrt(0.25 - 0.16) = 0.3.
        Assert.Equal(0.3f, Down(10.4f, 0f), 1e-4f);
        // The capsule lies along x. Its straight part ends at 20.5, so the top is still 0.5 high
        // at 20.4. At 20.9 the ray is 0.4 past the centre of the round end and meets height 0.3,
        // and 21.1 is beyond the tip at 21.
        Assert.Equal(0.5f, Down(20.4f, 0f), 1e-4f);
        Assert.Equal(0.3f, Down(20f, 0.4f), 1e-4f);
        Assert.Equal(0.3f, Down(20.9f, 0f), 1e-4f);
        Assert.True(float.IsNaN(Down(21.1f, 0f)));
        // The direction has length 3, yet the distance must come out in world units: from z = -5
        // to the face at -0.5 is 4.5, not 1.5. A collider without triangles reports -1 as its
        // triangle.
        Assert.True(Physics.RayCast(new Vector3(0f, 0f, -5f), new Vector3(0f, 0f, 3f), 10f, out RayHit hit));
        Assert.True(hit.Normal == Vector3.Back && hit.Collider == box && hit.Triangle == -1);
        Assert.Equal(4.5f, hit.Distance, 1e-5f);
        // A ray of length 4 ends 0.5 before the face.
        Assert.False(Physics.RayCast(new Vector3(0f, 0f, -5f), Vector3.Forward, 4f, out _));
    }

    /// <summary>Ray casts search a tree of bounding boxes. A plain search through all triangles must give the same results.</summary>
    [Fact]
    public void RayTreeMatchesSearchThroughAllTriangles()
    {
        var random = new Random(7);
        var vertices = new Vector3[3000];
        for (int i = 0; i < vertices.Length; i += 3)
        {
            var at = new Vector3(random.NextSingle() * 40f - 20f, random.NextSingle() * 10f, random.NextSingle() * 40f - 20f);
            for (int corner = 0; corner < 3; corner++)
                vertices[i + corner] = at + new Vector3(random.NextSingle() * 4f, random.NextSingle() * 4f, random.NextSingle() * 4f);
        }
        // There is a tree of all meshes, and a tree of triangles in each mesh. With many meshes, the test covers both.
        int[] triangles = [.. Enumerable.Range(0, vertices.Length)];
        // Each chunk of 60 indices makes a mesh of 20 triangles, so the 1000 triangles form 50
        // meshes. The indices stay valid because each mesh gets the complete vertex array.
        MeshCollider[] pieces = [.. triangles.Chunk(60).Select(part => Mesh("soup", vertices, part))];
        // The pieces share one scale and rotation in each round, so the first transform can stand
        // for them all in the plain search.
        Transform place = pieces[0].Transform;
        // The second scale mirrors x, which reverses the winding of the triangles in world space,
        // and stretches the axes unequally. This tests the front side and the normals under an
        // awkward transform.
        foreach (Vector3 scale in new[] { Vector3.One, new Vector3(-1f, 2f, 0.5f) })
        {
            foreach (MeshCollider piece in pieces)
            {
                piece.Transform.LocalScale = scale;
                piece.Transform.EulerAngles = scale == Vector3.One ? Vector3.Zero : new Vector3(30f, 60f, 10f);
            }
            Physics.Sync();
            int met = 0;
            for (int i = 0; i < 2000; i++)
            {
                var origin = new Vector3(random.NextSingle() * 60f - 30f, random.NextSingle() * 30f - 10f, random.NextSingle() * 60f - 30f);
                Vector3 way = new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, random.NextSingle() - 0.5f).Normalized;
                float expected = float.PositiveInfinity;
                for (int t = 0; t < triangles.Length; t += 3)
                    expected = MathF.Min(expected, Meet(place, vertices.AsSpan(t, 3), origin, way));
                bool hits = Physics.RayCast(origin, way, 100f, out RayHit hit);
                // The tolerance grows with distance: at 50 units it is about 0.05. If the cast
                // hits where the search finds nothing, infinity is not less than infinity, so the
                // check fails as it should.
                if (hits && MathF.Abs(hit.Distance - expected) < 1e-3f * (1f + expected))
                    met++;
                else
                    Assert.True(!hits && expected > 99f, $"{scale}: {origin} {way} gives {hit.Distance}, not {expected}");
                // Triangles are hit from the front only, so the normal must never point along the
                // ray, even on a mirrored mesh.
                if (hits)
                    Assert.True(Vector3.Dot(hit.Normal, way) <= 0f);
            }
            // Rays that miss in both searches also pass, so a minimum number of real hits keeps
            // the comparison from proving nothing.
            Assert.True(met > 200);
        }

        // Gives the distance at which the ray meets the front of one triangle, or infinity for a
        // miss. The caller can thus take the minimum without treating misses apart.
        static float Meet(Transform place, ReadOnlySpan<Vector3> corners, Vector3 origin, Vector3 way)
        {
            Vector3 a = place.TransformPoint(corners[0]);
            Vector3 b = place.TransformPoint(corners[1]);
            Vector3 c = place.TransformPoint(corners[2]);
            // The front side is judged in local space, because a mirrored transform would turn the
            // world normal round. Rejecting zero as well drops rays parallel to the plane, which
            // would make the division below fail.
            Vector3 local = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);
            if (Vector3.Dot(local, place.InverseTransformVector(way)) >= 0f)
                return float.PositiveInfinity;
            // A mirrored transform may flip this normal, but that does no harm. It stands above
            // and below the line in the distance, and the inside tests use the same normal as
            // their edges.
            Vector3 normal = Vector3.Cross(b - a, c - a);
            float distance = Vector3.Dot(normal, a - origin) / Vector3.Dot(normal, way);
            Vector3 point = origin + way * distance;
            bool inside =
                Vector3.Dot(Vector3.Cross(b - a, point - a), normal) >= 0f
                && Vector3.Dot(Vector3.Cross(c - b, point - b), normal) >= 0f
                && Vector3.Dot(Vector3.Cross(a - c, point - c), normal) >= 0f;
            // A negative distance means that the plane lies behind the origin.
            return inside && distance >= 0f ? distance : float.PositiveInfinity;
        }
    }

    /// <summary>A ground probe moves over meshes, a box and a ball. The probe must return the same hits as other ray casts.</summary>
    [Fact]
    public void GroundProbeMatchesRayCasts()
    {
        var random = new Random(3);
        var pieces = new List<MeshCollider>();
        for (int i = 0; i < 60; i++)
        {
            var vertices = new Vector3[60];
            for (int corner = 0; corner < vertices.Length; corner++)
                vertices[corner] = new Vector3(random.NextSingle() * 12f, random.NextSingle() * 3f, random.NextSingle() * 12f - 6f);
            MeshCollider piece = Mesh("soup", vertices, [.. Enumerable.Range(0, vertices.Length)]);
            // Every third piece stays at the origin, so 20 meshes overlap there, while the others
            // are strung out along x up to 177. The probe thus passes through both dense and
            // sparse areas.
            piece.Transform.Position = i % 3 == 0 ? Vector3.Zero : new Vector3(i * 3f, 0f, 0f);
            if (i % 3 == 2)
                piece.Transform.LocalScale = new Vector3(-1f, 1f, 1.5f);
            pieces.Add(piece);
        }
        var box = new SceneObject("box").AddComponent<BoxCollider>();
        box.Transform.Position = new Vector3(100f, 4f, 0f);
        var ball = new SceneObject("ball");
        ball.AddComponent<SphereCollider>();
        // The kinematic ball belongs to a body, so the probe has to find body colliders as well as
        // static ones.
        ball.AddComponent<RigidBody>().IsKinematic = true;
        ball.Transform.Position = new Vector3(60f, 4f, 0f);
        Physics.Sync();

        var probe = new Physics.GroundProbe();
        var met = new HashSet<Type>();
        var velocity = new Vector3(30f, 0f, 2f);
        for (int i = 0; i < 400; i++)
        {
            if (i == 200)
                EngineObject.DestroyNow(pieces[30].SceneObject);
            // At i = 120 the probe passes the ball at x = 60, and at i = 200 the box at x = 100.
            // Piece 30 lies at the origin, so it is destroyed when the probe is already far from
            // it.
            Vector3 place = new Vector3(0f, 2f, -5f) + velocity * (i / 60f);
            // The area is updated before its eight casts, whose origins lie up to 2.5 units to
            // each side of the place given here.
            probe.UpdateArea(place, velocity);
            for (int ray = 0; ray < 8; ray++)
            {
                Vector3 origin =
                    place + new Vector3(random.NextSingle() * 5f - 2.5f, random.NextSingle() * 4f, random.NextSingle() * 5f - 2.5f);
                bool expected = Physics.RayCast(origin, Vector3.Down, 10f, out RayHit hit);
                Assert.Equal(expected, probe.Cast(origin, 10f, out RayHit own));
                // This also runs when both casts miss, so the two hits must agree in that case
                // too.
                Assert.True(ReferenceEquals(hit.Collider, own.Collider) && hit.Triangle == own.Triangle && hit.Normal == own.Normal);
                Assert.Equal(hit.Distance, own.Distance, 1e-4f);
                if (expected)
                    met.Add(hit.Collider.GetType());
            }
        }
        // Meshes, the box and the ball must each have been hit at least once; otherwise the route
        // has missed a kind of collider.
        Assert.Equal(3, met.Count);
    }

    [Fact]
    public void RaysNoticeAddedMovedAndRemovedMeshes()
    {
        MeshCollider low = Ground();
        Assert.Equal(0f, Down(1f, 1f));
        MeshCollider high = Ground(height: 3f, half: 5f);
        Assert.Equal(3f, Down(1f, 1f));
        Assert.Equal(0f, Down(10f, 1f));
        // The mesh was built at height 3, so raising it by 1 gives 4. It now spans x from 5 to 15,
        // which uncovers the lower ground at x = 1.
        high.Transform.Position = new Vector3(10f, 1f, 0f);
        GameLoop.Step();
        Assert.Equal(4f, Down(10f, 1f), 1e-5f);
        Assert.Equal(0f, Down(1f, 1f));
        high.SceneObject.Layer = Layers.IgnoreRays;
        Assert.Equal(0f, Down(10f, 1f));
        // The value -1 sets every layer bit, so the mesh is still there for callers that ask for
        // its layer.
        Assert.Equal(4f, Down(10f, 1f, layers: -1), 1e-5f);
        EngineObject.DestroyNow(high.SceneObject);
        Assert.Equal(0f, Down(10f, 1f, layers: -1));
        low.Enabled = false;
        Assert.True(float.IsNaN(Down(10f, 1f)));
        Assert.False(Physics.RayCast(new Vector3(1f, -1f, 1f), Vector3.Up, 10f, out _));
    }

    [Fact]
    public void ClonedMeshCollidersShareTriangles()
    {
        var mesh = new Mesh("plate")
        {
            Vertices =
            [
                new Vector3(-5f, 1f, -5f),
                new Vector3(-5f, 1f, 5f),
                new Vector3(5f, 1f, 5f),
                new Vector3(5f, 1f, -5f),
                new Vector3(0f, 900f, 0f),
            ],
            // The last triangle is only padding, as in pooled arrays.
            Triangles = [0, 1, 2, 0, 2, 3, 0, 0, 0],
        };
        MeshCollider plate = new SceneObject("plate").AddComponent<MeshCollider>();
        plate.Mesh = mesh;
        Assert.Equal(1f, Down(2f, -2f));
        // The vertex at height 900 belongs to no triangle, so it must not enlarge the bounds.
        Assert.Equal(1f, plate.Bounds.Max.Y);
        SceneObject copy = EngineObject.Clone(plate.SceneObject);
        copy.Transform.Position = new Vector3(20f, 2f, 0f);
        Physics.Sync();
        Assert.Equal(3f, Down(22f, -2f));
        Assert.Same(plate.Triangles, copy.GetComponent<MeshCollider>()!.Triangles);

        Vector3[] raised = mesh.Vertices;
        for (int i = 0; i < raised.Length; i++)
            raised[i] += Vector3.Up;
        mesh.Vertices = raised;
        // Assigning the same mesh again must make the collider read the changed vertices. The copy
        // keeps the earlier triangles: it stays at 1 + 2 = 3, where the raised ones would give 4.
        plate.Mesh = mesh;
        Assert.Equal(2f, Down(2f, -2f));
        Assert.Equal(3f, Down(22f, -2f));
    }

    [Fact]
    public void RaysHitMovingBodiesAtCurrentPosition()
    {
        Ground();
        RigidBody car = Box(new Vector3(0f, 5f, 0f));
        car.UsesGravity = false;
        car.Velocity = new Vector3(6f, 0f, 0f);
        StepFrames(60);
        // After one second at speed 6 the car is near x = 6, with its top at 5 + 0.5. The old
        // place must show the bare ground again.
        Assert.Equal(5.5f, Down(6f, 0f), 1e-3f);
        Assert.Equal(0f, Down(0f, 0f));
        car.SceneObject.Layer = Layers.IgnoreRays;
        Assert.Equal(0f, Down(6f, 0f));
    }

    [Fact]
    public async Task RayCastsOnWorkerThreadsStayCorrectWhileMeshesChange()
    {
        Ground();
        Physics.Sync();
        // The workers read this flag in a loop, so volatile access is needed for them to see the
        // change made by the test's thread.
        bool isOver = false;
        Task<int>[] workers =
        [
            .. Enumerable
                .Range(0, 3)
                .Select(_ =>
                    Task.Run(() =>
                    {
                        int missed = 0;
                        while (!Volatile.Read(ref isOver))
                        {
                            // The 100 rays reach x = 29.7 and z = 19.8, inside the permanent
                            // ground, so the right height is 0 or 1 at any moment. A miss gives
                            // NaN, which is not greater than -0.01 and is counted.
                            for (int i = 0; i < 100; i++)
                                missed += Down(i * 0.3f, i * 0.2f) > -0.01f ? 0 : 1;
                        }
                        return missed;
                    })
                ),
        ];
        for (int i = 0; i < 100; i++)
        {
            // The short-lived mesh covers only the first 17 rays of a round, so the workers cast
            // both through the change and beside it.
            MeshCollider mesh = Ground(height: 1f, half: 5f);
            GameLoop.Step();
            EngineObject.DestroyNow(mesh.SceneObject);
        }
        // The flag must be set before the await, since the workers do not return until they see
        // it.
        Volatile.Write(ref isOver, true);
        foreach (int missed in await Task.WhenAll(workers))
            Assert.Equal(0, missed);
    }
}
