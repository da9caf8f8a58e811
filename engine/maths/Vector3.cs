using System.Globalization;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A point or direction in 3D: x right, y up, z forward, in metres.</summary>
public struct Vector3(float x, float y, float z) : IEquatable<Vector3>
{
    /// <summary>Vectors shorter than this have no direction.</summary>
    internal const float MinDirectionLength = 1e-5f;
    internal const float EqualSquareDistance = 9.99999944e-11f;

    public float X = x;
    public float Y = y;
    public float Z = z;

    public static Vector3 Zero => default;
    public static Vector3 One => new(1f, 1f, 1f);
    public static Vector3 Right => new(1f, 0f, 0f);
    public static Vector3 Left => new(-1f, 0f, 0f);
    public static Vector3 Up => new(0f, 1f, 0f);
    public static Vector3 Down => new(0f, -1f, 0f);
    public static Vector3 Forward => new(0f, 0f, 1f);
    public static Vector3 Back => new(0f, 0f, -1f);

    public float this[int index]
    {
        readonly get =>
            index switch
            {
                0 => X,
                1 => Y,
                2 => Z,
                _ => throw new ArgumentOutOfRangeException(nameof(index)),
            };
        set
        {
            switch (index)
            {
                case 0:
                    X = value;
                    break;
                case 1:
                    Y = value;
                    break;
                case 2:
                    Z = value;
                    break;
                default:
                    throw new ArgumentOutOfRangeException(nameof(index));
            }
        }
    }

    public readonly float Length => MathF.Sqrt(X * X + Y * Y + Z * Z);
    public readonly float SquareLength => X * X + Y * Y + Z * Z;

    public readonly Vector3 Normalized
    {
        get
        {
            float length = Length;
            return length > MinDirectionLength ? this / length : Zero;
        }
    }

    public void Normalize() => this = Normalized;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static float Dot(Vector3 a, Vector3 b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector3 Cross(Vector3 a, Vector3 b) => new(a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X);

    public static float Distance(Vector3 a, Vector3 b) => (a - b).Length;

    public static float SquareDistance(Vector3 a, Vector3 b) => (a - b).SquareLength;

    /// <summary>Interpolates between a and b. Clamps t to the range from 0 to 1.</summary>
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => LerpUnclamped(a, b, Maths.Clamp01(t));

    public static Vector3 LerpUnclamped(Vector3 a, Vector3 b, float t) =>
        new(a.X + (b.X - a.X) * t, a.Y + (b.Y - a.Y) * t, a.Z + (b.Z - a.Z) * t);

    /// <summary>Interpolates between the directions and the lengths of two vectors. Clamps t to the range from 0 to 1.</summary>
    public static Vector3 Slerp(Vector3 a, Vector3 b, float t)
    {
        float angle = Angle(a, b);
        if (angle < 0.01f)
            return Lerp(a, b, t);
        t = Maths.Clamp01(t);
        Vector3 axis = Cross(a, b).Normalized;
        if (axis.SquareLength == 0f)
            axis = Cross(a, MathF.Abs(a.Y) < 0.9f * a.Length ? Up : Right).Normalized;
        return Quaternion.AngleAxis(angle * t, axis) * a.Normalized * Maths.Lerp(a.Length, b.Length, t);
    }

    public static Vector3 Scale(Vector3 a, Vector3 b) => new(a.X * b.X, a.Y * b.Y, a.Z * b.Z);

    public static Vector3 Min(Vector3 a, Vector3 b) => new(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Min(a.Z, b.Z));

    public static Vector3 Max(Vector3 a, Vector3 b) => new(MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y), MathF.Max(a.Z, b.Z));

    /// <summary>Returns the projection of a vector onto another.</summary>
    public static Vector3 Project(Vector3 vector, Vector3 onto)
    {
        float square = onto.SquareLength;
        return square < float.Epsilon ? Zero : onto * (Dot(vector, onto) / square);
    }

    public static Vector3 ProjectOnPlane(Vector3 vector, Vector3 normal) => vector - Project(vector, normal);

    /// <summary>Returns the unsigned angle between two directions, in degrees.</summary>
    public static float Angle(Vector3 from, Vector3 to)
    {
        float lengths = MathF.Sqrt(from.SquareLength * to.SquareLength);
        return lengths < 1e-15f ? 0f : MathF.Acos(Maths.Clamp(Dot(from, to) / lengths, -1f, 1f)) * Maths.ToDegrees;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector3 operator +(Vector3 a, Vector3 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector3 operator -(Vector3 a, Vector3 b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);

    public static Vector3 operator -(Vector3 a) => new(-a.X, -a.Y, -a.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector3 operator *(Vector3 a, float s) => new(a.X * s, a.Y * s, a.Z * s);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector3 operator *(float s, Vector3 a) => new(a.X * s, a.Y * s, a.Z * s);

    public static Vector3 operator /(Vector3 a, float s) => new(a.X / s, a.Y / s, a.Z / s);

    /// <summary>Returns whether the distance is less than 1e-5.</summary>
    public static bool operator ==(Vector3 a, Vector3 b) => (a - b).SquareLength < EqualSquareDistance;

    public static bool operator !=(Vector3 a, Vector3 b) => !(a == b);

    /// <summary>Returns whether two vectors are exactly equal, so that vectors can be used as keys.</summary>
    public readonly bool Equals(Vector3 other) => X.Equals(other.X) && Y.Equals(other.Y) && Z.Equals(other.Z);

    public override readonly bool Equals(object? obj) => obj is Vector3 other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Z);

    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({X}, {Y}, {Z})");

    public static implicit operator Vector3(Vector2 v) => new(v.X, v.Y, 0f);

    public static implicit operator Vector3(System.Numerics.Vector3 v) => new(v.X, v.Y, v.Z);
}
