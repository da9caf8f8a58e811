/*
 * Checks, normalizes and streams rotations. IsValid detects the NaN that GetNormalized yields for
 * a zero quaternion. Serialize and Deserialize are a pair, and a change of order in one needs the
 * same change in the other.
 */
using Zorvik.Serialization;

namespace Zorvik.Common;

public static class QuaternionExtensions
{
    /// <summary>Returns whether no component is NaN.</summary>
    public static bool IsValid(this Quaternion quaternion) =>
        !float.IsNaN(quaternion.X) && !float.IsNaN(quaternion.Y) && !float.IsNaN(quaternion.Z) && !float.IsNaN(quaternion.W);

    /// <summary>
    /// Stricter than IsValid, since an infinite component passes there but fails here.
    /// </summary>
    public static bool IsFinite(this Quaternion q) =>
        float.IsFinite(q.X) && float.IsFinite(q.Y) && float.IsFinite(q.Z) && float.IsFinite(q.W);

    /// <summary>Returns the quaternion with unit length. A zero quaternion gives NaN.</summary>
    public static Quaternion GetNormalized(this Quaternion q)
    {
        // The dot product with itself is the squared length: (0, 0, 0, 2) gives 4, so the length
        // is 2 and W becomes 1.
        float length = MathF.Sqrt(Quaternion.Dot(q, q));
        return new Quaternion(q.X / length, q.Y / length, q.Z / length, q.W / length);
    }

    /// <summary>Writes a rotation, W first.</summary>
    public static void Serialize(this Quaternion quaternion, SerializationWriter writer)
    {
        writer.Write(quaternion.W);
        writer.Write(quaternion.X);
        writer.Write(quaternion.Y);
        writer.Write(quaternion.Z);
    }

    public static void Deserialize(this ref Quaternion quaternion, SerializationReader reader)
    {
        // W comes first to match Serialize. Another order would mix up the components without an
        // error, as all four are floats.
        quaternion.W = reader.ReadSingle();
        quaternion.X = reader.ReadSingle();
        quaternion.Y = reader.ReadSingle();
        quaternion.Z = reader.ReadSingle();
    }
}
