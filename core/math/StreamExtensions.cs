/*
 * Writes vectors, rotations, matrices and colours as bare components and reads them back in place.
 * These methods add no tag or count, so values must be read in the order and with the types in
 * which they were written. Each Deserialize overwrites all components of its target and mirrors
 * the order of its Serialize.
 */
using Zorvik.Serialization;

namespace Zorvik.Common;

// Serializes the engine's value types in compact streams.

public static partial class Vector3Extensions
{
    public static void Serialize(this Vector3 vector, SerializationWriter writer)
    {
        writer.Write(vector.X);
        writer.Write(vector.Y);
        writer.Write(vector.Z);
    }

    /// <summary>
    /// Taking the vector by ref makes the values reach the caller's variable. Passed by value, only
    /// a copy would be filled.
    /// </summary>
    public static void Deserialize(this ref Vector3 vector, SerializationReader reader)
    {
        vector.X = reader.ReadSingle();
        vector.Y = reader.ReadSingle();
        vector.Z = reader.ReadSingle();
    }
}

public static partial class QuaternionExtensions
{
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
        // W is the first float in the stream, so it must be read before X, Y and Z.
        quaternion.W = reader.ReadSingle();
        quaternion.X = reader.ReadSingle();
        quaternion.Y = reader.ReadSingle();
        quaternion.Z = reader.ReadSingle();
    }
}

public static partial class Matrix4x4Extensions
{
    /// <summary>Writes a matrix row by row, unlike the layout in memory.</summary>
    public static void Serialize(this in Matrix4x4 matrix, SerializationWriter writer)
    {
        for (int row = 0; row < 4; row++)
        {
            // X to W of a row hold its columns 0 to 3.
            Vector4 cells = matrix.GetRow(row);
            writer.Write(cells.X);
            writer.Write(cells.Y);
            writer.Write(cells.Z);
            writer.Write(cells.W);
        }
    }

    public static void Deserialize(this ref Matrix4x4 matrix, SerializationReader reader)
    {
        // Row is i / 4 and column is i % 4, which repeats the order of writing: i = 6 fills row 1,
        // column 2, the seventh value written.
        for (int i = 0; i < 16; i++)
            matrix[i / 4, i % 4] = reader.ReadSingle();
    }
}

public static partial class ColorExtensions
{
    /// <summary>Writes a colour, alpha first and red last.</summary>
    public static void Serialize(this Color32 color, SerializationWriter writer)
    {
        writer.Write(color.A);
        writer.Write(color.B);
        writer.Write(color.G);
        writer.Write(color.R);
    }

    public static void Deserialize(this ref Color32 color, SerializationReader reader)
    {
        // Reading in the order R, G, B, A instead would swap red with alpha and green with blue.
        color.A = reader.ReadByte();
        color.B = reader.ReadByte();
        color.G = reader.ReadByte();
        color.R = reader.ReadByte();
    }
}
