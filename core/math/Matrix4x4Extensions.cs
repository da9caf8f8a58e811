using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>
/// Gets and sets the axes, position and rotation of transforms, and multiplies them. The scale can only be read. `PostMultiply…` (matrix × vector)
/// applies a transform. `PreMultiply…` (vector × matrix) applies its inverse, if it has no scale.
/// </summary>
public static class Matrix4x4Extensions
{
    private const float MinSquareScale = 0.001f;
    private const float UnitLengthTolerance = 0.001f;

    public static Vector3 GetRight(this in Matrix4x4 matrix) => new(matrix.M00, matrix.M10, matrix.M20);

    public static Vector3 GetUp(this in Matrix4x4 matrix) => new(matrix.M01, matrix.M11, matrix.M21);

    public static Vector3 GetForward(this in Matrix4x4 matrix) => new(matrix.M02, matrix.M12, matrix.M22);

    public static Vector3 GetPosition(this in Matrix4x4 matrix) => new(matrix.M03, matrix.M13, matrix.M23);

    public static Vector3 GetAxis(this in Matrix4x4 matrix, Axis localAxis) =>
        localAxis switch
        {
            Axis.Lateral => matrix.GetRight(),
            Axis.Vertical => matrix.GetUp(),
            Axis.Longitudinal => matrix.GetForward(),
            _ => Vector3.Zero,
        };

    public static void SetRight(this ref Matrix4x4 matrix, Vector3 right)
    {
        matrix.M00 = right.X;
        matrix.M10 = right.Y;
        matrix.M20 = right.Z;
    }

    public static void SetUp(this ref Matrix4x4 matrix, Vector3 up)
    {
        matrix.M01 = up.X;
        matrix.M11 = up.Y;
        matrix.M21 = up.Z;
    }

    public static void SetPosition(this ref Matrix4x4 matrix, Vector3 position)
    {
        matrix.M03 = position.X;
        matrix.M13 = position.Y;
        matrix.M23 = position.Z;
    }

    public static void AddPosition(this ref Matrix4x4 matrix, Vector3 position) => matrix.SetPosition(matrix.GetPosition() + position);

    /// <summary>Sets the forward axis, and makes the other axes orthogonal to it unless `upToOrthogonalize` is zero.</summary>
    public static void SetForward(this ref Matrix4x4 matrix, Vector3 forward, Vector3 upToOrthogonalize)
    {
        SetForwardColumn(ref matrix, forward);
        if (upToOrthogonalize == Vector3.Zero)
            return;
        TrySetRight(ref matrix, Vector3.Cross(upToOrthogonalize, forward));
        matrix.SetUp(Vector3.Cross(forward, matrix.GetRight()).Normalized);
    }

    /// <summary>Sets the up axis exactly, and the forward axis as close as possible to `idealForward`.</summary>
    public static void SetExactUpIdealForward(this ref Matrix4x4 matrix, Vector3 up, Vector3 idealForward)
    {
        Vector3 exactUp = up.Normalized;
        matrix.SetUp(exactUp);
        if (idealForward == Vector3.Zero)
            return;
        TrySetRight(ref matrix, Vector3.Cross(exactUp, idealForward.Normalized));
        SetForwardColumn(ref matrix, Vector3.Cross(matrix.GetRight(), exactUp).Normalized);
    }

    /// <summary>
    /// Sets the position and the forward axis, and keeps the transform upright. If the forward axis is vertical, the other axes become zero.
    /// </summary>
    public static void SetLookAt(this ref Matrix4x4 m, Vector3 zAxis, Vector3 position)
    {
        Vector3 right = Vector3.Cross(Vector3.Up, zAxis).Normalized;
        m.SetRight(right);
        m.SetUp(Vector3.Cross(zAxis, right));
        SetForwardColumn(ref m, zAxis);
        m.SetPosition(position);
    }

    /// <summary>Returns the lengths of the three axis columns.</summary>
    public static Vector3 GetScale(this in Matrix4x4 m) =>
        new(
            MathF.Sqrt(m.M00 * m.M00 + m.M10 * m.M10 + m.M20 * m.M20 + m.M30 * m.M30),
            MathF.Sqrt(m.M01 * m.M01 + m.M11 * m.M11 + m.M21 * m.M21 + m.M31 * m.M31),
            MathF.Sqrt(m.M02 * m.M02 + m.M12 * m.M12 + m.M22 * m.M22 + m.M32 * m.M32)
        );

    /// <summary>Returns the rotation without the scale. Returns the identity if the scale is almost 0.</summary>
    public static Quaternion GetRotation(this in Matrix4x4 m)
    {
        Vector3 scale = m.GetScale();
        if (scale.SquareLength < MinSquareScale)
            return Quaternion.Identity;
        Vector3 forward = m.GetForward() / scale.Z;
        if (MathF.Abs(forward.SquareLength - 1f) > UnitLengthTolerance)
            return Quaternion.Identity;
        Vector3 up = m.GetUp() / scale.Y;
        return MathF.Abs(up.SquareLength - 1f) > UnitLengthTolerance
            ? Quaternion.LookRotation(forward)
            : Quaternion.LookRotation(forward, up);
    }

    /// <summary>Sets the rotation and removes the scale. The quaternion may have any length except 0.</summary>
    public static void SetRotation(this ref Matrix4x4 matrix, Quaternion q)
    {
        float xx = q.X * q.X;
        float yy = q.Y * q.Y;
        float zz = q.Z * q.Z;
        float ww = q.W * q.W;
        float e = 1f / (xx + yy + zz + ww);
        float twice = 2f * e;
        matrix.M00 = (ww + xx - yy - zz) * e;
        matrix.M10 = (q.X * q.Y + q.Z * q.W) * twice;
        matrix.M20 = (q.X * q.Z - q.Y * q.W) * twice;
        matrix.M01 = (q.X * q.Y - q.Z * q.W) * twice;
        matrix.M11 = (ww - xx + yy - zz) * e;
        matrix.M21 = (q.Y * q.Z + q.X * q.W) * twice;
        matrix.M02 = (q.X * q.Z + q.Y * q.W) * twice;
        matrix.M12 = (q.Y * q.Z - q.X * q.W) * twice;
        matrix.M22 = (ww - xx - yy + zz) * e;
    }

    /// <summary>Rotates the axes in the parent's space. The position is kept, the scale is lost.</summary>
    public static void Rotate(this ref Matrix4x4 matrix, Quaternion rotation) => matrix.SetRotation(rotation * matrix.GetRotation());

    /// <summary>Returns a transform that rotates points about a centre.</summary>
    public static Matrix4x4 RotateAround(Vector3 center, Quaternion rotation)
    {
        Matrix4x4 matrix = Matrix4x4.Identity;
        matrix.SetRotation(rotation);
        matrix.SetPosition(center - matrix.PostMultiplyVector(center));
        return matrix;
    }

    public static Matrix4x4 Multiply(this in Matrix4x4 leftMatrix, in Matrix4x4 rightMatrix) => leftMatrix * rightMatrix;

    public static Vector4 PostMultiplyVector(this in Matrix4x4 matrix, Vector4 vector) => matrix * vector;

    /// <summary>Transforms a direction from local space.</summary>
    public static Vector3 PostMultiplyVector(this in Matrix4x4 matrix, Vector3 vector) => matrix.MultiplyVector(vector);

    /// <summary>Transforms a direction to the local space of a rigid matrix.</summary>
    public static Vector3 PreMultiplyVector(this in Matrix4x4 matrix, Vector3 vector) =>
        new(
            matrix.M00 * vector.X + matrix.M10 * vector.Y + matrix.M20 * vector.Z,
            matrix.M01 * vector.X + matrix.M11 * vector.Y + matrix.M21 * vector.Z,
            matrix.M02 * vector.X + matrix.M12 * vector.Y + matrix.M22 * vector.Z
        );

    /// <summary>Transforms a point from local space, without projection.</summary>
    public static Vector3 PostMultiplyPoint3x4(this in Matrix4x4 matrix, Vector3 point) => matrix.MultiplyPoint3x4(point);

    /// <summary>Transforms a point to the local space of a rigid matrix.</summary>
    public static Vector3 PreMultiplyPoint3x4(this in Matrix4x4 matrix, Vector3 point) =>
        matrix.PreMultiplyVector(point - matrix.GetPosition());

    /// <summary>Transforms a point by the whole matrix, including projection.</summary>
    public static Vector3 PostMultiplyPoint(this in Matrix4x4 matrix, Vector3 point) => matrix.MultiplyPoint(point);

    /// <summary>Writes a matrix row by row, unlike the layout in memory.</summary>
    public static void Serialize(this in Matrix4x4 matrix, SerializationWriter writer)
    {
        for (int row = 0; row < 4; row++)
        {
            Vector4 cells = matrix.GetRow(row);
            writer.Write(cells.X);
            writer.Write(cells.Y);
            writer.Write(cells.Z);
            writer.Write(cells.W);
        }
    }

    public static void Deserialize(this ref Matrix4x4 matrix, SerializationReader reader)
    {
        for (int i = 0; i < 16; i++)
            matrix[i / 4, i % 4] = reader.ReadSingle();
    }

    private static void SetForwardColumn(ref Matrix4x4 matrix, Vector3 forward)
    {
        matrix.M02 = forward.X;
        matrix.M12 = forward.Y;
        matrix.M22 = forward.Z;
    }

    /// <summary>Sets the right axis. Keeps the current one if the new one has no length.</summary>
    private static void TrySetRight(ref Matrix4x4 matrix, Vector3 right)
    {
        float length = right.Length;
        if (length > float.Epsilon)
            matrix.SetRight(right / length);
    }
}
