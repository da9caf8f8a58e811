/*
 * Represents rotations as quaternions and converts them to and from angles, axes and directions.
 * Euler and AngleAxis build from angles; LookRotation and FromToRotation build from directions,
 * the former through FromAxes. EulerAngles goes through a matrix to read angles back in the order
 * that Euler uses. Most of the mathematics expects unit length, so the builders and interpolations
 * return normalized values, while the product and the public constructor leave length to the
 * caller. A quaternion and its negation describe the same rotation, which Angle and the
 * interpolations take into account.
 */
using System.Globalization;

namespace Engine;

/// <summary>A rotation. The product a * b rotates by b first, then by a.</summary>
public struct Quaternion(float x, float y, float z, float w) : IEquatable<Quaternion>
{
    /// <summary>Rotations whose dot product is above this count as equal.</summary>
    private const float EqualDot = 0.999999f;

    public float X = x;
    public float Y = y;
    public float Z = z;
    public float W = w;

    public static Quaternion Identity => new(0f, 0f, 0f, 1f);

    /// <summary>The quaternion with unit length; the identity if it has no length.</summary>
    public readonly Quaternion Normalized
    {
        get
        {
            float length = MathF.Sqrt(Dot(this, this));
            // Only a length of exactly 0 is below float.Epsilon, the smallest positive float. This
            // turns the default value, which is all zeros, into a usable rotation.
            return length < float.Epsilon ? Identity : new Quaternion(X / length, Y / length, Z / length, W / length);
        }
    }

    public readonly Quaternion Inverse
    {
        get
        {
            float square = Dot(this, this);
            // Dividing by the squared length makes the product with the inverse the identity even
            // without unit length: (0, 0, 0, 2) gives W = 2 / 4 = 0.5, and 2 * 0.5 = 1.
            return square < float.Epsilon ? Identity : new Quaternion(-X / square, -Y / square, -Z / square, W / square);
        }
    }

    /// <summary>Angles about x, y and z in degrees. The rotation about z is applied first, then x, then y.</summary>
    public readonly Vector3 EulerAngles
    {
        get
        {
            Matrix4x4 m = Matrix4x4.Rotate(Normalized);
            // Rounding can push the entry slightly past 1, for which Asin would return NaN.
            float sinPitch = Maths.Clamp(-m.M12, -1f, 1f);
            float pitch = MathF.Asin(sinPitch);
            float yaw;
            float roll;
            // Near a pitch of 90 degrees up or down, the entries used here all shrink towards 0
            // and the angles would be noise.
            if (MathF.Abs(sinPitch) < 0.99999f)
            {
                yaw = MathF.Atan2(m.M02, m.M22);
                roll = MathF.Atan2(m.M10, m.M11);
            }
            else
            {
                // Yaw and roll now turn about the same axis, so only their combination is known.
                // Roll is set to 0 and yaw takes it all: Euler(90, 30, 10) reads back as about
                // (90, 20, 0).
                yaw = MathF.Atan2(-m.M20, m.M00);
                roll = 0f;
            }
            return new Vector3(Positive(pitch), Positive(yaw), Positive(roll));

            static float Positive(float radians)
            {
                float degrees = radians * Maths.ToDegrees;
                // Tiny negative angles from rounding become 0 instead of nearly 360: -0.001 gives
                // 0, but -90 gives 270.
                return degrees < -0.005f ? degrees + 360f : MathF.Max(0f, degrees);
            }
        }
    }

    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        Vector3 n = axis.Normalized;
        if (n.SquareLength == 0f)
            return Identity;
        (float sin, float cos) = MathF.SinCos(degrees * Maths.ToRadians * 0.5f);
        // A quaternion holds the half angle, so 90 degrees about z gives about (0, 0, 0.707,
        // 0.707).
        return new Quaternion(n.X * sin, n.Y * sin, n.Z * sin, cos);
    }

    /// <summary>
    /// The rightmost factor acts first. EulerAngles relies on this order, so change both together.
    /// </summary>
    public static Quaternion Euler(float x, float y, float z) =>
        AngleAxis(y, Vector3.Up) * AngleAxis(x, Vector3.Right) * AngleAxis(z, Vector3.Forward);

    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.X, degrees.Y, degrees.Z);

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.Up);

    /// <summary>Returns the rotation that turns the z axis to <paramref name="forward"/> and the y axis towards <paramref name="up"/>.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        Vector3 z = forward.Normalized;
        if (z.SquareLength == 0f)
            return Identity;
        Vector3 x = Vector3.Cross(up, z).Normalized;
        // The cross product vanishes if up is zero or parallel to forward. Any roll would then do,
        // so the shortest turn from the z axis is used.
        if (x.SquareLength == 0f)
            return FromToRotation(Vector3.Forward, z);
        // Replaces the given up vector, which need not be at right angles to forward. Both inputs
        // are perpendicular unit vectors, so the result has unit length already.
        Vector3 y = Vector3.Cross(z, x);
        return FromAxes(x, y, z);
    }

    /// <summary>Returns the shortest rotation from one direction to another.</summary>
    public static Quaternion FromToRotation(Vector3 from, Vector3 to)
    {
        Vector3 a = from.Normalized;
        Vector3 b = to.Normalized;
        float dot = Vector3.Dot(a, b);
        // For opposite directions the cross product and 1 + dot both vanish, so the formula below
        // has no axis. Any perpendicular axis serves for the half turn; the second choice is for
        // directions along x.
        if (dot < -0.999999f)
        {
            Vector3 axis = Vector3.Cross(Vector3.Right, a);
            if (axis.SquareLength < 1e-6f)
                axis = Vector3.Cross(Vector3.Up, a);
            return AngleAxis(180f, axis);
        }
        Vector3 cross = Vector3.Cross(a, b);
        // Cross product and 1 + dot are the sine and cosine of half the angle times a common
        // factor, which normalizing removes. At 90 degrees both are 1, giving 0.707 each.
        return new Quaternion(cross.X, cross.Y, cross.Z, 1f + dot).Normalized;
    }

    /// <summary>Returns the rotation whose matrix has these unit axes as columns.</summary>
    internal static Quaternion FromAxes(Vector3 x, Vector3 y, Vector3 z)
    {
        // Compute a large component first and derive the others from it, to avoid dividing by small numbers.
        float trace = x.X + y.Y + z.Z;
        // The trace is 4 * w * w - 1, so a positive one means that w is above 0.5 and fit to
        // divide by.
        if (trace > 0f)
        {
            float w = MathF.Sqrt(trace + 1f) * 0.5f;
            float s = 0.25f / w;
            return new Quaternion((y.Z - z.Y) * s, (z.X - x.Z) * s, (x.Y - y.X) * s, w);
        }
        // The largest diagonal entry marks the largest of x, y and z, which is at least 0.5 here.
        // A half turn about y has the diagonal -1, 1, -1 and gives qy = sqrt(4) * 0.5 = 1.
        if (x.X > y.Y && x.X > z.Z)
        {
            float qx = MathF.Sqrt(1f + x.X - y.Y - z.Z) * 0.5f;
            float s = 0.25f / qx;
            return new Quaternion(qx, (y.X + x.Y) * s, (z.X + x.Z) * s, (y.Z - z.Y) * s);
        }
        if (y.Y > z.Z)
        {
            float qy = MathF.Sqrt(1f + y.Y - x.X - z.Z) * 0.5f;
            float s = 0.25f / qy;
            return new Quaternion((y.X + x.Y) * s, qy, (z.Y + y.Z) * s, (z.X - x.Z) * s);
        }
        float qz = MathF.Sqrt(1f + z.Z - x.X - y.Y) * 0.5f;
        float scale = 0.25f / qz;
        return new Quaternion((z.X + x.Z) * scale, (z.Y + y.Z) * scale, qz, (x.Y - y.X) * scale);
    }

    public static float Dot(Quaternion a, Quaternion b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W;

    /// <summary>Returns the angle between two rotations, in degrees.</summary>
    public static float Angle(Quaternion a, Quaternion b)
    {
        // Abs makes a quaternion and its negation count as the same rotation; Min keeps rounding
        // errors out of the range where Acos gives NaN.
        float dot = MathF.Min(MathF.Abs(Dot(a, b)), 1f);
        // The dot product is the cosine of half the angle, hence the doubling. Angles below about
        // 0.16 degrees are reported as 0.
        return dot > EqualDot ? 0f : MathF.Acos(dot) * 2f * Maths.ToDegrees;
    }

    public static Quaternion Lerp(Quaternion a, Quaternion b, float t)
    {
        t = Maths.Clamp01(t);
        // Flipping b when the dot product is negative makes the path take the shorter way round.
        float side = Dot(a, b) < 0f ? -1f : 1f;
        return new Quaternion(
            a.X + (b.X * side - a.X) * t,
            a.Y + (b.Y * side - a.Y) * t,
            a.Z + (b.Z * side - a.Z) * t,
            a.W + (b.W * side - a.W) * t
        ).Normalized;
    }

    public static Quaternion Slerp(Quaternion a, Quaternion b, float t) => SlerpUnclamped(a, b, Maths.Clamp01(t));

    public static Quaternion SlerpUnclamped(Quaternion a, Quaternion b, float t)
    {
        float dot = Dot(a, b);
        float side = dot < 0f ? -1f : 1f;
        dot *= side;
        float fromA = 1f - t;
        float fromB = t;
        // Close together, sin approaches 0 and the division would lose precision, so the plain
        // linear weights stay. This also keeps a dot product above 1 away from Acos.
        if (dot < 0.9995f)
        {
            float angle = MathF.Acos(dot);
            float sin = MathF.Sin(angle);
            fromA = MathF.Sin(angle * fromA) / sin;
            fromB = MathF.Sin(angle * t) / sin;
        }
        // The weights were computed for the flipped b, so the sign must be put back here.
        fromB *= side;
        return new Quaternion(
            a.X * fromA + b.X * fromB,
            a.Y * fromA + b.Y * fromB,
            a.Z * fromA + b.Z * fromB,
            a.W * fromA + b.W * fromB
        ).Normalized;
    }

    public static Quaternion operator *(Quaternion a, Quaternion b) =>
        new(
            a.W * b.X + a.X * b.W + a.Y * b.Z - a.Z * b.Y,
            a.W * b.Y + a.Y * b.W + a.Z * b.X - a.X * b.Z,
            a.W * b.Z + a.Z * b.W + a.X * b.Y - a.Y * b.X,
            a.W * b.W - a.X * b.X - a.Y * b.Y - a.Z * b.Z
        );

    public static Vector3 operator *(Quaternion q, Vector3 v)
    {
        float x2 = q.X * 2f;
        float y2 = q.Y * 2f;
        float z2 = q.Z * 2f;
        float xx = q.X * x2;
        float yy = q.Y * y2;
        float zz = q.Z * z2;
        float xy = q.X * y2;
        float xz = q.X * z2;
        float yz = q.Y * z2;
        float wx = q.W * x2;
        float wy = q.W * y2;
        float wz = q.W * z2;
        return new Vector3(
            (1f - (yy + zz)) * v.X + (xy - wz) * v.Y + (xz + wy) * v.Z,
            (xy + wz) * v.X + (1f - (xx + zz)) * v.Y + (yz - wx) * v.Z,
            (xz - wy) * v.X + (yz + wx) * v.Y + (1f - (xx + yy)) * v.Z
        );
    }

    /// <summary>
    /// Tolerant and meant for unit lengths: the all-zero default is not even equal to itself.
    /// Equals compares components instead, to agree with GetHashCode.
    /// </summary>
    public static bool operator ==(Quaternion a, Quaternion b) => Dot(a, b) > EqualDot;

    public static bool operator !=(Quaternion a, Quaternion b) => !(a == b);

    public readonly bool Equals(Quaternion other) => X.Equals(other.X) && Y.Equals(other.Y) && Z.Equals(other.Z) && W.Equals(other.W);

    public override readonly bool Equals(object? obj) => obj is Quaternion other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Z, W);

    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({X}, {Y}, {Z}, {W})");
}
