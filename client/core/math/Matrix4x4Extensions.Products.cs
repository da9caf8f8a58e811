namespace Zorvik.Common;

/// <summary>Products: "post" puts the vector behind the matrix, as transforms do; "pre" before it, which undoes a rigid transform.</summary>
public static partial class Matrix4x4Extensions
{
    public static Matrix4x4 Multiply(this in Matrix4x4 leftMatrix, in Matrix4x4 rightMatrix) => leftMatrix * rightMatrix;

    public static Vector4 PostMultiplyVector(this in Matrix4x4 matrix, Vector4 vector) => matrix * vector;

    /// <summary>A direction out of the local frame.</summary>
    public static Vector3 PostMultiplyVector(this in Matrix4x4 matrix, Vector3 vector) => matrix.MultiplyVector(vector);

    /// <summary>A direction into the local frame of a rigid matrix.</summary>
    public static Vector3 PreMultiplyVector(this in Matrix4x4 matrix, Vector3 vector) => new(
        matrix.M00 * vector.X + matrix.M10 * vector.Y + matrix.M20 * vector.Z,
        matrix.M01 * vector.X + matrix.M11 * vector.Y + matrix.M21 * vector.Z,
        matrix.M02 * vector.X + matrix.M12 * vector.Y + matrix.M22 * vector.Z);

    /// <summary>A point out of the local frame, without projection.</summary>
    public static Vector3 PostMultiplyPoint3x4(this in Matrix4x4 matrix, Vector3 point) => matrix.MultiplyPoint3x4(point);

    /// <summary>A point into the local frame of a rigid matrix.</summary>
    public static Vector3 PreMultiplyPoint3x4(this in Matrix4x4 matrix, Vector3 point) => matrix.PreMultiplyVector(point - matrix.GetPosition());

    /// <summary>A point through the whole matrix, projection included.</summary>
    public static Vector3 PostMultiplyPoint(this in Matrix4x4 matrix, Vector3 point) => matrix.MultiplyPoint(point);
}
