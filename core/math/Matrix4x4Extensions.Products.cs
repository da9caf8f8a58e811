namespace Zorvik.Common;

/// <summary>
/// Products with vectors. `PostMultiply…` (matrix × vector) applies the transform. `PreMultiply…` (vector × matrix) applies the inverse, if the
/// transform has no scale.
/// </summary>
public static partial class Matrix4x4Extensions
{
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
}
