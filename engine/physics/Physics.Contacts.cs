/*
 * Finds the contacts of a physics step and hands them to the Jitter solver. Pairs of solids come
 * from the library's broad phase through PairFilter; moving bodies are matched with static
 * triangles by FindMeshContacts, which searches the static scene. Both paths filter with MayTouch,
 * run the library's narrow phase and end in Register, which informs the listeners and limits how
 * fast overlaps are resolved. Triangles aren't bodies of the library, so their contacts are
 * attached to one shared static body. Register reads _stepSeconds, which must hold the length of
 * the current step by then.
 */
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

public static partial class Physics
{
    // The physics library allows an overlap of AllowedOverlap metres. In each step, it removes the fraction OverlapShare of any further overlap.
    private const float AllowedOverlap = ContactData.Contact.AllowedPenetration;
    private const float OverlapShare = ContactData.Contact.BiasFactor;

    // A contact whose direction is this close to the triangle's normal is with the face, not with an edge. Cosine of the angle.
    private const float FaceCosine = 0.998f;

    // In metres. A body with less overlap is pushed straight out of the surface, never sideways over an edge.
    private const float SurfaceDepth = 0.1f;

    // Directions with a smaller y component than this count as horizontal.
    private const float MinVerticalComponent = 0.1f;

    private const float DefaultFriction = 0.6f;

    // Below this relative speed, in m/s, static friction applies.
    private const float StickingSpeed = 0.2f;

    /// <summary>
    /// Scratch list, refilled by FindTriangles for each pair of collider and mesh. Refilling it
    /// while MeshFinder loops over it would throw.
    /// </summary>
    private static readonly List<int> _triangles = [];
    private static readonly List<Arbiter> _leaving = [];

    // The physics library's body for all static meshes.
    private static Jitter2.Dynamics.RigidBody? _ground;
    private static float _stepSeconds;

    /// <summary>Creates the contacts between two solids, in place of the library's own code.</summary>
    private sealed class PairFilter : IBroadPhaseFilter
    {
        public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
        {
            // Both casts require that the world contains no shapes other than ColliderShape.
            var a = (ColliderShape)proxyA;
            var b = (ColliderShape)proxyB;
            // The lower id goes first, so a pair has the same arbiter key and the same normal
            // direction in each step, whichever way round the tree reports it.
            if (a.ShapeId < b.ShapeId)
                FindContacts(a, b);
            else
                FindContacts(b, a);
            // Tells the library to skip the pair, since its contacts are already registered. True
            // would let it create its own as well.
            return false;
        }
    }

    /// <summary>
    /// Presents a triangle to the narrow phase as a convex shape, which is described by its
    /// farthest point in a given direction.
    /// </summary>
    private struct TriangleCorners(JVector a, JVector b, JVector c) : ISupportMappable
    {
        public readonly void SupportMap(in JVector direction, out JVector result)
        {
            // The largest dot product marks the farthest corner. Products of 2, 1 and 3 select c.
            float onA = JVector.Dot(a, direction);
            float onB = JVector.Dot(b, direction);
            float onC = JVector.Dot(c, direction);
            if (onA > onB)
                result = onA > onC ? a : c;
            else
                result = onB > onC ? b : c;
        }

        /// <summary>
        /// The centroid lies inside the triangle, as the narrow phase needs an inner point to start
        /// from.
        /// </summary>
        public readonly void GetCenter(out JVector point) => point = (a + b + c) * (1f / 3f);
    }

    private static void FindContacts(ColliderShape a, ColliderShape b)
    {
        Jitter2.Dynamics.RigidBody bodyA = a.RigidBody;
        Jitter2.Dynamics.RigidBody bodyB = b.RigidBody;
        ref RigidBodyData dataA = ref bodyA.Data;
        ref RigidBodyData dataB = ref bodyB.Data;
        // Two inactive bodies need no new contacts; one active body is enough to go on.
        if (!dataA.IsActive && !dataB.IsActive)
            return;
        // Contacts only move dynamic bodies, so a pair without one has nothing to solve.
        if (dataA.MotionType != MotionType.Dynamic && dataB.MotionType != MotionType.Dynamic)
            return;
        if (!MayTouch(a.Collider, b.Collider))
            return;
        bool areTouching = NarrowPhase.MprEpa(
            a,
            b,
            dataA.Orientation,
            dataB.Orientation,
            dataA.Position,
            dataB.Position,
            out JVector pointA,
            out JVector pointB,
            out JVector normal,
            out _
        );
        if (!areTouching)
            return;

        // Extends the one pair of deepest points to several, so that a resting face is supported
        // at more than a single point.
        var points = default(CollisionManifold);
        points.BuildManifold(a, b, dataA.Orientation, dataB.Orientation, dataA.Position, dataB.Position, pointA, pointB, normal);
        World.GetOrCreateArbiter(a.ShapeId, b.ShapeId, bodyA, bodyB, out Arbiter arbiter);
        // The more cautious side decides. Static and kinematic colliders return infinity and so
        // don't limit the speed.
        float cap = MathF.Min(PushOutSpeedOf(a.Collider), PushOutSpeedOf(b.Collider));
        Register(arbiter, a.Collider, b.Collider, ref points, normal, cap);
    }

    /// <summary>Finds the contacts between moving bodies and the triangles around them.</summary>
    private static void FindMeshContacts()
    {
        _ground ??= MakeGround();
        StaticScene scene = _scene;
        for (int i = 0; i < _bodies.Count; i++)
        {
            RigidBody body = _bodies[i];
            if (body.IsKinematic || !body.DetectsCollisions || !body.SolverBody.Data.IsActive)
                continue;
            // Without colliders, the box below would stay inside out, with low above high.
            if (body.Colliders.Count == 0)
                continue;
            // Starts inside out, so that the first collider's box replaces both corners.
            var low = new Vector3(float.MaxValue, float.MaxValue, float.MaxValue);
            Vector3 high = -low;
            foreach (SolidCollider collider in body.Colliders)
            {
                JBoundingBox box = collider.Shape!.WorldBoundingBox;
                low = Vector3.Min(low, box.Min.ToEngine());
                high = Vector3.Max(high, box.Max.ToEngine());
            }
            var finder = new MeshFinder(scene, body);
            // Searches once with the box around the whole body. The visitor then narrows the
            // search to each collider's own box.
            scene.Tree.Find(low, high, ref finder);
            if (body.Detection == CollisionDetection.Continuous)
                LookAhead(body);
        }
    }

    private readonly struct MeshFinder(StaticScene scene, RigidBody body) : BoxTree.IVisitor
    {
        public void Visit(int leaf, ref float nearest)
        {
            PlacedCollider mesh = scene.Items[scene.Tree.ItemOf(leaf)];
            // Only static items made of triangles are handled here.
            if (mesh.Mesh is null)
                return;
            foreach (SolidCollider collider in body.Colliders)
            {
                if (!MayTouch(collider, mesh.Collider))
                    continue;
                JBoundingBox box = collider.Shape!.WorldBoundingBox;
                FindTriangles(mesh, box.Min.ToEngine(), box.Max.ToEngine());
                foreach (int triangle in _triangles)
                    FindContacts(collider.Shape, mesh, triangle);
            }
        }
    }

    private static void FindTriangles(PlacedCollider mesh, Vector3 low, Vector3 high)
    {
        _triangles.Clear();
        if (!mesh.IsInWorldSpace)
        {
            // The box around the turned box is larger than the original: a cube of 2 m turned by
            // 45 degrees becomes about 2.83 m wide. This may find extra triangles, which
            // FindContacts rejects, but misses none.
            Bounds local = Bounds.FromMinMax(low, high).Transformed(mesh.ToLocal);
            low = local.Min;
            high = local.Max;
        }
        mesh.Mesh!.Find(low, high, _triangles);
    }

    private static void FindContacts(ColliderShape shape, PlacedCollider mesh, int triangle)
    {
        ref RigidBodyData data = ref shape.RigidBody.Data;
        mesh.GetTriangle(triangle, out Vector3 a, out Vector3 b, out Vector3 c);
        Vector3 face = mesh.NormalOf(triangle);
        Solid solid = shape.Solid.WithPose(data.Position.ToEngine(), data.Orientation.ToEngine());

        // Ignore bodies behind the triangle, because only its front side is solid.
        if (Vector3.Dot(face, solid.Center - a) < 0f && Vector3.Dot(face, data.Position.ToEngine() - a) < 0f)
            return;
        // The shape's lowest point as seen from the face gives its depth below the triangle's
        // plane. With an upward face at y = 0 and a lowest point at y = -0.02, the depth is 0.02.
        // A negative depth means the shape is clear of the plane, which saves the costly test
        // below.
        Vector3 deepest = GetDeepestPoint(shape, in data, face);
        float depth = Vector3.Dot(face, a - deepest);
        if (depth < 0f)
            return;

        // The corners are relative to a, because a is passed as the triangle's position below.
        // World coordinates here would add a twice.
        var corners = new TriangleCorners(default, (b - a).ToJitter(), (c - a).ToJitter());
        if (
            !NarrowPhase.MprEpa(
                shape,
                corners,
                data.Orientation,
                JQuaternion.Identity,
                data.Position,
                a.ToJitter(),
                out JVector pointA,
                out JVector pointB,
                out JVector normal,
                out _
            )
        )
            return;

        // The normal leads from the body into the triangle, so its reverse is the way the body is
        // pushed out.
        Vector3 push = -normal.ToEngine();
        // A push more than about 3.6 degrees off the face normal points to an edge. If that edge
        // is only a seam, the contact is turned into one with the face, or bodies sliding over a
        // flat surface would catch on it.
        if (Vector3.Dot(push, face) < FaceCosine && !IsEdgeHit(mesh, triangle, solid, push, face, pointB.ToEngine(), depth))
        {
            // All three values change together. The second point is the first one raised to the
            // plane, so Register measures exactly depth as the overlap along the new normal.
            normal = -face.ToJitter();
            pointA = deepest.ToJitter();
            pointB = (deepest + face * depth).ToJitter();
        }

        var points = default(CollisionManifold);
        points.BuildManifold(shape, corners, data.Orientation, JQuaternion.Identity, data.Position, a.ToJitter(), pointA, pointB, normal);
        // The triangle's id is the mesh's first id plus its number, for instance 1000 + 7 = 1007.
        // It stays the same between steps, so the arbiter is found again. Ranges of different
        // meshes must not overlap.
        World.GetOrCreateArbiter(shape.ShapeId, mesh.FirstId + (ulong)triangle, shape.RigidBody, _ground!, out Arbiter arbiter);
        Register(arbiter, shape.Collider, mesh.Collider, ref points, normal, PushOutSpeedOf(shape.Collider));
    }

    /// <summary>Returns whether a body hits a real edge: a ridge or the border of a surface, not a seam within the surface.</summary>
    private static bool IsEdgeHit(PlacedCollider mesh, int triangle, in Solid solid, Vector3 push, Vector3 face, Vector3 at, float depth)
    {
        // A push into the back of the face, or a shallow overlap, is treated as a face contact.
        // The limit shrinks for small bodies: a SmallestHalf of 0.06 gives 0.03 instead of 0.1.
        if (Vector3.Dot(push, face) < -0.05f || depth < MathF.Min(SurfaceDepth, solid.SmallestHalf * 0.5f))
            return false;
        // Walls stand on the ground, so a body can't be pushed out below them.
        if (MathF.Abs(face.Y) < MinVerticalComponent && push.Y < -MinVerticalComponent)
            return false;
        // Picks the edge nearest to the contact point, numbered as IsSoftEdge expects: 0 is ab, 1
        // is bc, 2 is ca. Square distances of 4, 1 and 9 give edge 1.
        mesh.GetTriangle(triangle, out Vector3 a, out Vector3 b, out Vector3 c);
        float toAb = SquareDistance(at, a, b);
        float toBc = SquareDistance(at, b, c);
        float toCa = SquareDistance(at, c, a);
        int edge;
        if (toAb < toBc)
            edge = toAb < toCa ? 0 : 2;
        else
            edge = toBc < toCa ? 1 : 2;
        return !mesh.Mesh!.IsSoftEdge(triangle, edge);

        static float SquareDistance(Vector3 point, Vector3 from, Vector3 to)
        {
            Vector3 way = to - from;
            // Clamping keeps the nearest point between the ends. From (0,0,0) to (2,0,0), the
            // point (3,1,0) gives 6 / 4 = 1.5, clamped to 1, and a square distance of 2. The edge
            // must have a length, which holds because CollisionMesh leaves out triangles without
            // an area.
            return (point - from - way * Maths.Clamp01(Vector3.Dot(point - from, way) / way.SquareLength)).SquareLength;
        }
    }

    /// <summary>
    /// SupportMap works in the shape's own space. The direction is therefore turned back by the
    /// body's rotation, and the resulting point is turned and moved into the world.
    /// </summary>
    private static Vector3 GetDeepestPoint(ColliderShape shape, in RigidBodyData data, Vector3 face)
    {
        JVector down = -face.ToJitter();
        JVector.ConjugatedTransform(in down, in data.Orientation, out JVector local);
        shape.SupportMap(in local, out JVector point);
        JVector.Transform(in point, in data.Orientation, out point);
        return (point + data.Position).ToEngine();
    }

    /// <summary>Passes a contact to the solver and the listeners. The normal leads from a to b.</summary>
    private static void Register(Arbiter arbiter, Collider a, Collider b, ref CollisionManifold points, JVector normal, float pushOutSpeed)
    {
        ref ContactData data = ref arbiter.Handle.Data;
        (data.Friction, data.Restitution) = Combine(a, b, arbiter);
        // The solver removes OverlapShare of the excess per step, so this is the overlap at which
        // it pushes with just pushOutSpeed. For example, 3 m/s, a step of 0.02 s and a share of
        // 0.2 would allow 0.3 m of excess. An infinite speed means no limit.
        float mostOverlap = AllowedOverlap + pushOutSpeed * _stepSeconds / OverlapShare;
        Span<JVector> onA = points.ManifoldA;
        Span<JVector> onB = points.ManifoldB;
        for (int i = 0; i < points.Count; i++)
        {
            float overlap = JVector.Dot(onA[i] - onB[i], normal);
            // Reported before the limit is applied, so listeners get the real overlap, as a
            // negative distance.
            ReportContact(a, b, ((onA[i] + onB[i]) * 0.5f).ToEngine(), normal.ToEngine(), -overlap);
            // Moves b's point along the normal until exactly mostOverlap is left: with an overlap
            // of 0.5 and a limit of 0.3, by 0.2. This needs a normal of length 1.
            if (overlap > mostOverlap)
                onB[i] += normal * (overlap - mostOverlap);
            World.RegisterContact(arbiter, onA[i], onB[i], normal);
        }
    }

    private static (float Friction, float Bounce) Combine(Collider a, Collider b, Arbiter arbiter)
    {
        // Compares the linear velocities of the whole bodies; spin doesn't count. The length stays
        // squared to avoid a root, so the threshold is 0.04.
        float slide = (arbiter.Body1.Data.Velocity - arbiter.Body2.Data.Velocity).LengthSquared();
        bool isSliding = slide > StickingSpeed * StickingSpeed;
        // The lower value of the two wins. A bouncy collider doesn't bounce off one without a
        // material, whose bounce is 0.
        return (MathF.Min(FrictionOf(a, isSliding), FrictionOf(b, isSliding)), MathF.Min(BounceOf(a), BounceOf(b)));

        static float FrictionOf(Collider collider, bool isSliding) =>
            collider._material == null ? DefaultFriction
            : isSliding ? collider._material.DynamicFriction
            : collider._material.StaticFriction;

        static float BounceOf(Collider collider) => collider._material == null ? 0f : collider._material.Bounciness;
    }

    private static bool MayTouch(Collider a, Collider b)
    {
        // Only the row of a's layer is read, so a pair of layers must be entered in both rows to
        // apply in either order.
        if (a.Ignores(b) || b.Ignores(a) || (_ignoredLayers[a.SceneObject.Layer] & (1 << b.SceneObject.Layer)) != 0)
            return false;
        RigidBody? bodyA = a.Body;
        RigidBody? bodyB = b.Body;
        if (bodyA is not null && !bodyA.DetectsCollisions)
            return false;
        // A collider without a body is static and has no further settings to check.
        if (bodyB is null)
            return true;
        return bodyB.DetectsCollisions && (bodyA is null || !bodyA.IsIgnoring(bodyB));
    }

    /// <summary>
    /// Infinity stands for no limit: it drops out of MathF.Min and disables the cap in Register.
    /// </summary>
    private static float PushOutSpeedOf(Collider collider) =>
        collider.Body is { IsKinematic: false } body ? body.MaxPushOutSpeed : float.PositiveInfinity;

    /// <summary>
    /// An arbiter needs two bodies, and this one stands in for the meshes. It is static, so
    /// contacts can't move it.
    /// </summary>
    private static Jitter2.Dynamics.RigidBody MakeGround()
    {
        Jitter2.Dynamics.RigidBody ground = World.CreateRigidBody();
        ground.MotionType = MotionType.Static;
        return ground;
    }
}
