namespace Zorvik.TrackNetwork;

/// <summary>Creates transforms for splines, and removes yaw, pitch or roll from them.</summary>
public static class MathTools
{
    public static Matrix4x4 RotationMatrix(Quaternion rotation) => Matrix4x4.Rotate(rotation);

    public static Matrix4x4 TranslationMatrix(Vector3 translation) => Matrix4x4.Translate(translation);

    /// <summary>Returns the position and a pure rotation about each axis. The scale is ignored.</summary>
    public static void Decompose(
        in Matrix4x4 matrix,
        out Matrix4x4 position,
        out Matrix4x4 eulerX,
        out Matrix4x4 eulerY,
        out Matrix4x4 eulerZ
    )
    {
        Vector3 angles = matrix.GetRotation().EulerAngles;
        position = Matrix4x4.Translate(matrix.GetPosition());
        eulerX = Matrix4x4.Rotate(Quaternion.Euler(angles.X, 0f, 0f));
        eulerY = Matrix4x4.Rotate(Quaternion.Euler(0f, angles.Y, 0f));
        eulerZ = Matrix4x4.Rotate(Quaternion.Euler(0f, 0f, angles.Z));
    }

    public static void RemoveYawAngle(ref Matrix4x4 world)
    {
        Decompose(world, out Matrix4x4 position, out Matrix4x4 eulerX, out _, out Matrix4x4 eulerZ);
        world = position * eulerX * eulerZ;
    }

    public static void RemovePitchAngle(ref Matrix4x4 world)
    {
        Decompose(world, out Matrix4x4 position, out _, out Matrix4x4 eulerY, out Matrix4x4 eulerZ);
        world = position * eulerY * eulerZ;
    }

    public static void RemoveRollAngle(ref Matrix4x4 world)
    {
        Decompose(world, out Matrix4x4 position, out Matrix4x4 eulerX, out Matrix4x4 eulerY, out _);
        world = position * eulerY * eulerX;
    }

    /// <summary>Returns a transform that is at `position` and looks along `zAxis`. Also works for vertical directions.</summary>
    public static Matrix4x4 LookAt(Vector3 zAxis, Vector3 position)
    {
        Vector3 right = Vector3.Cross(Vector3.Up, zAxis).Normalized;
        if (right == Vector3.Zero)
            right = Vector3.Right;
        return new Matrix4x4(right, Vector3.Cross(zAxis, right), zAxis, new Vector4(position.X, position.Y, position.Z, 1f));
    }

    /// <summary>Returns a rotation about a centre without roll, and without pitch if that is locked.</summary>
    public static Matrix4x4 RotateAround(Vector3 center, Quaternion rotation, bool pitchLocked)
    {
        Matrix4x4 turn = Matrix4x4.Identity;
        turn.SetRotation(rotation);
        RemoveRollAngle(ref turn);
        if (pitchLocked)
            RemovePitchAngle(ref turn);
        return Matrix4x4.Translate(center) * turn * Matrix4x4.Translate(-center);
    }
}
