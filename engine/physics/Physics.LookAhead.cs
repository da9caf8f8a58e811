using Jitter2.Collision;
using Jitter2.DataStructures;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

public static partial class Physics
{
    // Maximum number of times that a body is stopped and deflected within one step.
    private const int MaxDeflections = 4;

    // Corners of a body hit a surface at the same time if their distances to the surface differ by less than this, in metres.
    private const float FlatHitDistance = 0.04f;

    // Seconds until a body that hits with a corner is parallel to the surface, and its maximum turning speed in radians per second.
    private const float TurnTime = 0.2f;
    private const float MaxTurnSpeed = 3f;

    private static readonly List<ColliderShape> _nearbyShapes = [];

    /// <summary>The first obstacle in the path of a fast body. The points are at their positions before the step.</summary>
    private struct SweepHit
    {
        public float Time;
        public ColliderShape Own;
        public ColliderShape? Other;
        public PlacedCollider? Mesh;
        public int Triangle;
        public JVector OnOwn;
        public JVector OnOther;
        public JVector Normal;
    }

    private struct ShapeSink : ISink<IDynamicTreeProxy>
    {
        public readonly void Add(in IDynamicTreeProxy proxy) => _nearbyShapes.Add((ColliderShape)proxy);
    }

    private struct SweepFinder(StaticScene scene, ColliderShape shape, Vector3 velocity, Vector3 low, Vector3 high, SweepHit first)
        : BoxTree.IVisitor
    {
        public SweepHit First = first;

        public void Visit(int leaf, ref float nearest)
        {
            PlacedCollider mesh = scene.Items[scene.Tree.ItemOf(leaf)];
            if (mesh.Mesh is null || !MayTouch(shape.Collider, mesh.Collider))
                return;
            FindTriangles(mesh, low, high);
            foreach (int triangle in _triangles)
                Sweep(shape, velocity, mesh, triangle, ref First);
        }
    }

    /// <summary>Keeps a fast body from passing through obstacles within a single step.</summary>
    private static void LookAhead(RigidBody body)
    {
        Vector3 velocity = body.Velocity;
        for (int bend = 0; bend < MaxDeflections; bend++)
        {
            var first = new SweepHit { Time = _stepSeconds };
            foreach (SolidCollider collider in body.Colliders)
            {
                ColliderShape shape = collider.Shape!;
                Vector3 way = velocity * _stepSeconds;
                if (way.Length < shape.Solid.SmallestHalf * 0.5f)
                    continue;
                Vector3 low = shape.WorldBoundingBox.Min.ToEngine();
                Vector3 high = shape.WorldBoundingBox.Max.ToEngine();
                low = Vector3.Min(low, low + way);
                high = Vector3.Max(high, high + way);

                var finder = new SweepFinder(_scene, shape, velocity, low, high, first);
                _scene.Tree.Find(low, high, ref finder);
                first = finder.First;

                var sink = new ShapeSink();
                World.DynamicTree.Query(ref sink, new JBoundingBox(low.ToJitter(), high.ToJitter()));
                foreach (ColliderShape other in _nearbyShapes)
                    Sweep(shape, velocity, other, ref first);
                // Clear the references, so that no car is kept in memory after the race.
                _nearbyShapes.Clear();
            }
            if (first.Own is null)
                return;

            Vector3 normal = first.Normal.ToEngine();
            float gap = MathF.Max(0f, JVector.Dot(first.OnOther - first.OnOwn, first.Normal));
            float approach = Vector3.Dot(velocity, normal);
            Stop(first);
            if (first.Mesh is { } mesh && Vector3.Dot(normal, mesh.NormalOf(first.Triangle)) <= -FaceCosine)
                TurnAlong(body, mesh.Collider, normal, approach);
            if (approach <= gap / _stepSeconds)
                return;
            velocity -= normal * (approach - gap / _stepSeconds);
        }
    }

    private static void Sweep(ColliderShape shape, Vector3 velocity, ColliderShape other, ref SweepHit first)
    {
        if (ReferenceEquals(shape.RigidBody, other.RigidBody) || !MayTouch(shape.Collider, other.Collider))
            return;
        ref RigidBodyData own = ref shape.RigidBody.Data;
        ref RigidBodyData far = ref other.RigidBody.Data;
        bool willHit = NarrowPhase.Sweep(
            shape,
            other,
            own.Orientation,
            far.Orientation,
            own.Position,
            far.Position,
            velocity.ToJitter(),
            far.Velocity,
            out JVector onOwn,
            out JVector onOther,
            out JVector normal,
            out float time
        );
        if (!willHit || time <= 0f || time >= first.Time)
            return;
        first = new SweepHit
        {
            Time = time,
            Own = shape,
            Other = other,
            OnOwn = onOwn,
            OnOther = onOther,
            Normal = normal,
        };
    }

    private static void Sweep(ColliderShape shape, Vector3 velocity, PlacedCollider mesh, int triangle, ref SweepHit first)
    {
        Vector3 face = mesh.NormalOf(triangle);
        if (Vector3.Dot(face, velocity) >= 0f)
            return;
        ref RigidBodyData data = ref shape.RigidBody.Data;
        mesh.GetTriangle(triangle, out Vector3 a, out Vector3 b, out Vector3 c);
        Solid solid = shape.Solid.WithPose(data.Position.ToEngine(), data.Orientation.ToEngine());
        if (Vector3.Dot(face, solid.Center - a) < 0f)
            return;

        var corners = new TriangleCorners(default, (b - a).ToJitter(), (c - a).ToJitter());
        bool willHit = NarrowPhase.Sweep(
            shape,
            corners,
            data.Orientation,
            JQuaternion.Identity,
            data.Position,
            a.ToJitter(),
            velocity.ToJitter(),
            JVector.Zero,
            out JVector onOwn,
            out JVector onOther,
            out JVector normal,
            out float time
        );
        if (!willHit || time <= 0f || time >= first.Time)
            return;

        Vector3 push = -normal.ToEngine();
        if (Vector3.Dot(push, face) < FaceCosine)
        {
            Vector3 deepest = GetDeepestPoint(shape, in data, face);
            float height = Vector3.Dot(face, deepest - a);
            float depthThen = -height - Vector3.Dot(face, velocity) * time;
            if (!IsEdgeHit(mesh, triangle, solid, push, face, onOther.ToEngine(), depthThen))
            {
                normal = -face.ToJitter();
                onOwn = deepest.ToJitter();
                onOther = (deepest - face * height).ToJitter();
            }
        }
        first = new SweepHit
        {
            Time = time,
            Own = shape,
            Mesh = mesh,
            Triangle = triangle,
            OnOwn = onOwn,
            OnOther = onOther,
            Normal = normal,
        };
    }

    private static void Stop(in SweepHit hit)
    {
        Arbiter arbiter;
        Collider other = hit.Other?.Collider ?? hit.Mesh!.Collider;
        if (hit.Other is null)
            World.GetOrCreateArbiter(hit.Own.ShapeId, hit.Mesh!.FirstId + (ulong)hit.Triangle, hit.Own.RigidBody, _ground!, out arbiter);
        else if (hit.Own.ShapeId < hit.Other.ShapeId)
            World.GetOrCreateArbiter(hit.Own.ShapeId, hit.Other.ShapeId, hit.Own.RigidBody, hit.Other.RigidBody, out arbiter);
        else
            World.GetOrCreateArbiter(hit.Other.ShapeId, hit.Own.ShapeId, hit.Other.RigidBody, hit.Own.RigidBody, out arbiter);

        ref ContactData data = ref arbiter.Handle.Data;
        (data.Friction, data.Restitution) = Combine(hit.Own.Collider, other, arbiter);
        ReportContact(
            hit.Own.Collider,
            other,
            hit.OnOther.ToEngine(),
            hit.Normal.ToEngine(),
            JVector.Dot(hit.OnOther - hit.OnOwn, hit.Normal)
        );

        // Don't let this contact turn the body. A single contact point would make the body spin past the obstacle.
        const ContactData.SolveMode withoutTurning = ContactData.SolveMode.Angular;
        if (ReferenceEquals(arbiter.Body1, hit.Own.RigidBody))
            World.RegisterContact(arbiter, hit.OnOwn, hit.OnOther, hit.Normal, withoutTurning);
        else
            World.RegisterContact(arbiter, hit.OnOther, hit.OnOwn, -hit.Normal, withoutTurning);
    }

    /// <summary>
    /// Turns a body parallel to a surface that it hits with a front corner. Hits with a rear corner are ignored, so that the body can steer away.
    /// </summary>
    private static void TurnAlong(RigidBody body, Collider surface, Vector3 normal, float approach)
    {
        ref RigidBodyData data = ref body.SolverBody.Data;
        JVector push = normal.ToJitter() * (-approach * body.Mass);
        JVector arm = FindForemost(body, surface, normal).ToJitter() - data.Position;
        if (JVector.Dot(arm, data.Velocity) <= 0f)
            return;
        float turn = JVector.Transform(JVector.Cross(arm, push), data.InverseInertiaWorld).Y;
        float present = data.AngularVelocity.Y;
        float most = MathF.Min(MaxTurnSpeed, AngleToFlat(body, normal) / TurnTime);
        if (turn * present > 0f && MathF.Abs(present) > most)
            return;
        data.AngularVelocity.Y = Maths.Clamp(present + turn, -most, most);
    }

    /// <summary>Returns the smallest turn, in radians, that makes a side of the body parallel to a surface.</summary>
    private static float AngleToFlat(RigidBody body, Vector3 normal)
    {
        float ahead = MathF.Abs(Vector3.Dot(body.Rotation * Vector3.Forward, normal));
        float aside = MathF.Abs(Vector3.Dot(body.Rotation * Vector3.Right, normal));
        return MathF.Asin(MathF.Min(1f, MathF.Min(ahead, aside)));
    }

    /// <summary>Returns the mean of the points that would reach the surface first.</summary>
    private static Vector3 FindForemost(RigidBody body, Collider surface, Vector3 normal)
    {
        ref RigidBodyData data = ref body.SolverBody.Data;
        float foremost = float.MinValue;
        Vector3 sum = default;
        int count = 0;
        foreach (SolidCollider collider in body.Colliders)
        {
            if (!MayTouch(collider, surface))
                continue;
            Solid solid = collider.Shape!.Solid.WithPose(data.Position.ToEngine(), data.Orientation.ToEngine());
            for (int corner = 0; corner < 8; corner++)
            {
                Vector3 signs = new((corner & 1) == 0 ? 1f : -1f, (corner & 2) == 0 ? 1f : -1f, (corner & 4) == 0 ? 1f : -1f);
                Vector3 point = solid.Center + solid.Rotation * Vector3.Scale(solid.Half, signs) + normal * solid.Radius;
                float reach = Vector3.Dot(point, normal);
                if (reach < foremost - FlatHitDistance)
                    continue;
                if (reach > foremost + FlatHitDistance)
                {
                    sum = default;
                    count = 0;
                }
                foremost = MathF.Max(foremost, reach);
                sum += point;
                count++;
            }
        }
        return sum / count;
    }
}
