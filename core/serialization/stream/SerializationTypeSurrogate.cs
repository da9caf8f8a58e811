/*
 * Converts a fixed set of types to and from the content of a compact stream. SupportsType answers
 * from the set, Serialize picks a layout by the value's runtime type, and Deserialize picks the
 * matching one by the type it is given. No layout names its type, so the caller has to store that
 * separately. Both directions must handle the fields in the same order, or everything after them
 * is misread.
 */
using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>Lets compact streams contain bit arrays and some of the engine's types, such as vectors and curves.</summary>
public sealed class SerializationTypeSurrogate : IFastSerializationTypeSurrogate
{
    /// <summary>
    /// Matches exact types only, so a derived type isn't supported. A new entry also needs a branch
    /// in both Serialize and Deserialize: without one, the first writes nothing and the second
    /// returns null.
    /// </summary>
    internal static readonly HashSet<Type> Supported =
    [
        typeof(BitArray),
        typeof(Vector3),
        typeof(Quaternion),
        typeof(Matrix4x4),
        typeof(Keyframe),
        typeof(AnimationCurve),
        typeof(Plane),
        typeof(Bounds),
    ];

    public bool SupportsType(Type type) => Supported.Contains(type);

    public void Serialize(SerializationWriter writer, object value)
    {
        switch (value)
        {
            case BitArray flags:
                flags.Serialize(writer);
                break;
            case Vector3 vector:
                vector.Serialize(writer);
                break;
            case Quaternion rotation:
                rotation.Serialize(writer);
                break;
            case Matrix4x4 matrix:
                matrix.Serialize(writer);
                break;
            case Keyframe key:
                Write(writer, key);
                break;
            case AnimationCurve curve:
                writer.Write(curve.Length);
                foreach (Keyframe key in curve.Keys)
                    Write(writer, key);
                // The mode after the curve comes before the mode in front of it, and each is cut
                // to one byte. ReadCurve relies on this order.
                writer.Write((byte)curve.PostWrapMode);
                writer.Write((byte)curve.PreWrapMode);
                break;
            case Plane plane:
                // The normal is written as an object and thus carries a type code, while the
                // distance is a bare number.
                writer.WriteObject(plane.Normal);
                writer.Write(plane.Distance);
                break;
            case Bounds bounds:
                writer.WriteObject(bounds.Center);
                writer.WriteObject(bounds.Size);
                break;
        }
    }

    public object? Deserialize(SerializationReader reader, Type type)
    {
        if (type == typeof(BitArray))
            return new BitArray(reader.ReadInt32());
        if (type == typeof(Vector3))
        {
            var vector = new Vector3();
            vector.Deserialize(reader);
            return vector;
        }
        if (type == typeof(Quaternion))
        {
            var rotation = new Quaternion();
            rotation.Deserialize(reader);
            return rotation;
        }
        if (type == typeof(Matrix4x4))
        {
            var matrix = new Matrix4x4();
            matrix.Deserialize(reader);
            return matrix;
        }
        if (type == typeof(Keyframe))
            return ReadKey(reader);
        if (type == typeof(AnimationCurve))
            return ReadCurve(reader);
        // C# evaluates arguments from left to right, which keeps the normal ahead of the distance.
        // The same holds for center and size below.
        if (type == typeof(Plane))
            return new Plane((Vector3)reader.ReadObject()!, reader.ReadSingle());
        if (type == typeof(Bounds))
            return new Bounds((Vector3)reader.ReadObject()!, (Vector3)reader.ReadObject()!);
        return null;
    }

    private static void Write(SerializationWriter writer, in Keyframe key)
    {
        writer.Write(key.InTangent);
        writer.Write(key.OutTangent);
        // Fills four bytes that ReadKey skips. They are part of the 20 bytes that a key takes.
        writer.Write(0);
        writer.Write(key.Time);
        writer.Write(key.Value);
    }

    private static Keyframe ReadKey(SerializationReader reader)
    {
        // The tangents come first in the stream but last in the constructor, so they are kept in
        // locals. ReadSingle also applies the reader's MaxNumber, which makes an infinite tangent
        // throw under a finite limit.
        float inTangent = reader.ReadSingle();
        float outTangent = reader.ReadSingle();
        reader.ReadInt32();
        return new Keyframe(reader.ReadSingle(), reader.ReadSingle(), inTangent, outTangent);
    }

    private static AnimationCurve ReadCurve(SerializationReader reader)
    {
        var curve = new AnimationCurve();
        // A key takes at least 20 bytes: four floats and an int of four bytes each.
        int count = reader.CheckCount(reader.ReadInt32(), leastBytesEach: 20);
        for (int i = 0; i < count; i++)
            curve.AddKey(ReadKey(reader));
        curve.PostWrapMode = (WrapMode)reader.ReadByte();
        curve.PreWrapMode = (WrapMode)reader.ReadByte();
        return curve;
    }
}
