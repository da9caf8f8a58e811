/*
 * Presents a collider's solid, a box with an optional rounding radius, to the physics library.
 * Place stores the solid and its converted parts, from which SupportMap answers queries for the
 * furthest point in a direction and CalculateBoundingBox derives the world box. Place has to run
 * before such queries, because the fields start as zeros.
 */
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>A collider's shape for the physics library. Its position is relative to the body's centre of mass.</summary>
internal sealed class ColliderShape(SolidCollider collider) : RigidBodyShape
{
    public readonly SolidCollider Collider = collider;

    public Solid Solid { get; private set; }

    private JVector _center;
    private JVector _half;
    private JQuaternion _rotation;
    private float _radius;

    /// <summary>
    /// Sets the solid and the converted fields together, since the bounding box uses the former and
    /// SupportMap the latter; they must describe the same shape.
    /// </summary>
    public void Place(in Solid solid)
    {
        Solid = solid;
        _center = solid.Center.ToJitter();
        _rotation = solid.Rotation.ToJitter();
        _half = solid.Half.ToJitter();
        _radius = solid.Radius;
    }

    public override void SupportMap(in JVector direction, out JVector result)
    {
        // Turns the direction into the box's own frame, where the furthest corner simply takes the
        // sign of each component. The corner is then rotated back and moved to the centre.
        JVector.ConjugatedTransform(in direction, in _rotation, out JVector local);
        var corner = new JVector(MathF.CopySign(_half.X, local.X), MathF.CopySign(_half.Y, local.Y), MathF.CopySign(_half.Z, local.Z));
        JVector.Transform(in corner, in _rotation, out result);
        result += _center;
        if (_radius > 0f)
        {
            // The direction may have any length, so it is normalised here: radius 0.5 and
            // direction (0, 2, 0) add (0, 0.5, 0). A zero direction is skipped, as dividing by its
            // length would give NaN.
            float square = direction.LengthSquared();
            if (square > 0f)
                result += direction * (_radius / MathF.Sqrt(square));
        }
    }

    public override void GetCenter(out JVector point) => point = _center;

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox box)
    {
        // Works from the solid, whose pose is relative to the body, so the body's pose is applied
        // first. Reach is then taken from the rotated solid and extends equally to both sides of
        // its centre.
        Solid placed = Solid.WithPose(position.ToEngine(), orientation.ToEngine());
        Vector3 reach = placed.Reach;
        box = new JBoundingBox((placed.Center - reach).ToJitter(), (placed.Center + reach).ToJitter());
    }

    // The engine computes mass and inertia for the whole body.
    public override void CalculateMassInertia(out JSymmetricMatrix inertia, out JVector com, out float mass)
    {
        inertia = JSymmetricMatrix.Identity;
        com = _center;
        mass = 1f;
    }
}

internal static class JitterValues
{
    public static JVector ToJitter(this Vector3 v) => new(v.X, v.Y, v.Z);

    public static JQuaternion ToJitter(this Quaternion q) => new(q.X, q.Y, q.Z, q.W);

    public static Vector3 ToEngine(this in JVector v) => new(v.X, v.Y, v.Z);

    public static Quaternion ToEngine(this in JQuaternion q) => new(q.X, q.Y, q.Z, q.W);
}
