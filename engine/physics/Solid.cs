namespace Engine;

/// <summary>A box, sphere or capsule. All are stored as a rotated box that is extended by a radius on every side.</summary>
internal readonly struct Solid(Vector3 center, Quaternion rotation, Vector3 half, float radius)
{
    public readonly Vector3 Center = center;
    public readonly Quaternion Rotation = rotation;
    public readonly Vector3 Half = half;
    public readonly float Radius = radius;

    public bool Equals(in Solid other) =>
        Center.Equals(other.Center) && Rotation.Equals(other.Rotation) && Half.Equals(other.Half) && Radius == other.Radius;

    public Solid WithPose(Vector3 position, Quaternion rotation) => new(position + rotation * Center, rotation * Rotation, Half, Radius);

    /// <summary>
    /// Returns the solid relative to an ancestor, or in world space if the ancestor is null. Lengths stay in metres, even if the ancestor is scaled.
    /// </summary>
    public Solid RelativeTo(Transform own, Transform? ancestor)
    {
        Vector3 center = Center;
        Quaternion rotation = Rotation;
        Transform? at = own;
        for (; at is not null && !ReferenceEquals(at, ancestor); at = at.Parent)
        {
            center = at.LocalPosition + at.LocalRotation * Vector3.Scale(at.LocalScale, center);
            rotation = at.LocalRotation * rotation;
        }
        if (at is not null)
            center = Vector3.Scale(at.LossyScale, center);
        return new Solid(center, rotation, Half, Radius);
    }

    /// <summary>Half the size of the axis-aligned bounding box.</summary>
    public Vector3 Reach
    {
        get
        {
            Vector3 x = Rotation * new Vector3(Half.X, 0f, 0f);
            Vector3 y = Rotation * new Vector3(0f, Half.Y, 0f);
            Vector3 z = Rotation * new Vector3(0f, 0f, Half.Z);
            return new Vector3(
                MathF.Abs(x.X) + MathF.Abs(y.X) + MathF.Abs(z.X) + Radius,
                MathF.Abs(x.Y) + MathF.Abs(y.Y) + MathF.Abs(z.Y) + Radius,
                MathF.Abs(x.Z) + MathF.Abs(y.Z) + MathF.Abs(z.Z) + Radius
            );
        }
    }

    public Bounds Bounds => new() { Center = Center, Extents = Reach };

    public float SmallestHalf => MathF.Min(Half.X, MathF.Min(Half.Y, Half.Z)) + Radius;

    public float Volume
    {
        get
        {
            float height = Half.X + Half.Y + Half.Z;
            return Radius > 0f ? MathF.PI * Radius * Radius * (height * 2f + Radius * 4f / 3f) : 8f * Half.X * Half.Y * Half.Z;
        }
    }

    /// <summary>Returns the moments of inertia about a point, for a mass of 1 kg. Leaves out the products of inertia.</summary>
    public Vector3 InertiaAbout(Vector3 point)
    {
        // Treat a rounded solid as a box. A sphere has 60 % of the inertia of the cube around it.
        Vector3 half = Half + new Vector3(Radius, Radius, Radius);
        float roundness = Radius > 0f ? 0.4f / (2f / 3f) : 1f;
        Vector3 squares = Vector3.Scale(half, half) * (roundness / 3f);
        Vector3 own = new(squares.Y + squares.Z, squares.X + squares.Z, squares.X + squares.Y);
        Matrix4x4 turn = Matrix4x4.Rotate(Rotation);
        Vector3 turned = new(
            turn.M00 * turn.M00 * own.X + turn.M01 * turn.M01 * own.Y + turn.M02 * turn.M02 * own.Z,
            turn.M10 * turn.M10 * own.X + turn.M11 * turn.M11 * own.Y + turn.M12 * turn.M12 * own.Z,
            turn.M20 * turn.M20 * own.X + turn.M21 * turn.M21 * own.Y + turn.M22 * turn.M22 * own.Z
        );
        Vector3 way = Center - point;
        return turned + new Vector3(way.Y * way.Y + way.Z * way.Z, way.X * way.X + way.Z * way.Z, way.X * way.X + way.Y * way.Y);
    }

    /// <summary>Finds the point where a ray from outside enters the solid.</summary>
    public bool Cast(in TreeRay ray, ref float nearest, out Vector3 normal)
    {
        normal = default;
        Quaternion back = Rotation.Inverse;
        Vector3 origin = back * (ray.Origin - Center);
        Vector3 direction = back * ray.Direction;
        bool hit =
            Radius > 0f ? CastRound(origin, direction, ref nearest, ref normal) : CastBox(origin, direction, ref nearest, ref normal);
        if (hit)
            normal = Rotation * normal;
        return hit;
    }

    private bool CastBox(Vector3 origin, Vector3 direction, ref float nearest, ref Vector3 normal)
    {
        float enter = float.NegativeInfinity;
        float leave = nearest;
        int side = -1;
        for (int axis = 0; axis < 3; axis++)
        {
            float way = direction[axis];
            float from = origin[axis];
            float half = Half[axis];
            if (MathF.Abs(way) < 1e-9f)
            {
                if (MathF.Abs(from) > half)
                    return false;
                continue;
            }
            float near = (-MathF.CopySign(half, way) - from) / way;
            float far = (MathF.CopySign(half, way) - from) / way;
            if (near > enter)
            {
                enter = near;
                side = axis;
            }
            leave = MathF.Min(leave, far);
        }
        if (enter < 0f || enter > leave)
            return false;
        nearest = enter;
        normal[side] = -Maths.Sign(direction[side]);
        return true;
    }

    /// <summary>Casts against a sphere, or a capsule along the axis that has a length.</summary>
    private bool CastRound(Vector3 origin, Vector3 direction, ref float nearest, ref Vector3 normal)
    {
        int axis =
            Half.X > 0f ? 0
            : Half.Z > 0f ? 2
            : 1;
        float half = Half[axis];
        bool hit = false;

        // Test the cylinder between the caps.
        Vector3 flatOrigin = origin;
        Vector3 flatDirection = direction;
        flatOrigin[axis] = 0f;
        flatDirection[axis] = 0f;
        if (
            half > 0f
            && Meet(flatOrigin, flatDirection, Radius, out float at)
            && at <= nearest
            && MathF.Abs(origin[axis] + direction[axis] * at) <= half
        )
        {
            nearest = at;
            normal = (flatOrigin + flatDirection * at) / Radius;
            return true;
        }

        for (int end = -1; end <= 1; end += 2)
        {
            Vector3 fromCap = origin;
            fromCap[axis] -= half * end;
            if (!Meet(fromCap, direction, Radius, out at) || at > nearest)
                continue;
            Vector3 onCap = fromCap + direction * at;
            if (onCap[axis] * end < 0f && half > 0f)
                continue;
            nearest = at;
            normal = onCap / Radius;
            hit = true;
        }
        return hit;

        static bool Meet(Vector3 from, Vector3 way, float radius, out float at)
        {
            at = 0f;
            float square = way.SquareLength;
            if (square < 1e-12f || from.SquareLength < radius * radius)
                return false;
            float closest = -Vector3.Dot(from, way) / square;
            float depth = radius * radius - (from + way * closest).SquareLength;
            if (depth < 0f)
                return false;
            at = closest - MathF.Sqrt(depth / square);
            return at >= 0f;
        }
    }
}
