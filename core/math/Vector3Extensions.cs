using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>Vector arithmetic for the simulation, the track and the cameras. Angles are in radians unless stated otherwise.</summary>
public static class Vector3Extensions
{
    /// <summary>Two directions with a smaller sine between them count as parallel.</summary>
    private const float ParallelSine = 1e-6f;

    /// <summary>Returns whether no component is NaN. Infinities are valid.</summary>
    public static bool IsValid(this Vector3 vector) => !float.IsNaN(vector.X) && !float.IsNaN(vector.Y) && !float.IsNaN(vector.Z);

    public static bool IsFinite(this Vector3 vector) => float.IsFinite(vector.X) && float.IsFinite(vector.Y) && float.IsFinite(vector.Z);

    /// <summary>Returns whether no component differs by more than epsilon.</summary>
    public static bool IsEqualTo(this Vector3 vectorA, Vector3 vectorB, float epsilon) =>
        MathF.Abs(vectorA.X - vectorB.X) <= epsilon
        && MathF.Abs(vectorA.Y - vectorB.Y) <= epsilon
        && MathF.Abs(vectorA.Z - vectorB.Z) <= epsilon;

    public static Vector3 Repeat(this Vector3 vector, float length) =>
        new(Maths.Repeat(vector.X, length), Maths.Repeat(vector.Y, length), Maths.Repeat(vector.Z, length));

    public static Vector3 CrossProduct(this Vector3 vectorA, Vector3 vectorB) => Vector3.Cross(vectorA, vectorB);

    public static float DotProduct(this Vector3 vectorA, Vector3 vectorB) => Vector3.Dot(vectorA, vectorB);

    public static Vector3 GetInverse(this Vector3 vector) => new(1f / vector.X, 1f / vector.Y, 1f / vector.Z);

    public static Vector3 Multiply(this Vector3 vectorA, Vector3 vectorB) => Vector3.Scale(vectorA, vectorB);

    public static Vector3 Square(this Vector3 vector) => Vector3.Scale(vector, vector);

    public static float SqrDistance(this Vector3 vectorA, Vector3 vectorB) => (vectorB - vectorA).SquareLength;

    public static float ComputeMagnitude(this Vector3 vector) => vector.Length;

    public static float ComputeSqrMagnitude(this Vector3 vector) => vector.SquareLength;

    public static Vector2 ToVector2XY(this Vector3 vector) => new(vector.X, vector.Y);

    public static Vector3 Rotate(this Vector3 vector, Vector3 rotationAxis, float angleInDegree) =>
        Quaternion.AngleAxis(angleInDegree, rotationAxis) * vector;

    public static Vector3 OrbitAround(this Vector3 point, Vector3 center, Vector3 rotationAxis, float angleInDegree) =>
        center + (point - center).Rotate(rotationAxis, angleInDegree);

    /// <summary>Projects a vector onto a plane. A zero normal returns the vector unchanged.</summary>
    public static Vector3 ProjectOnPlane(this Vector3 vector, Vector3 planeNormal)
    {
        Vector3 normal = planeNormal.Normalized;
        return vector - normal * Vector3.Dot(vector, normal);
    }

    /// <summary>Returns the angle between two unit vectors, from 0 to π.</summary>
    public static float GetAngle(this Vector3 from, Vector3 to) => MathF.Acos(Maths.Clamp(Vector3.Dot(from, to), -1f, 1f));

    /// <summary>Returns the angle between the lines along two unit vectors, from 0 to π/2.</summary>
    public static float GetAbsoluteAngle(this Vector3 from, Vector3 to) => MathF.Asin(Vector3.Cross(from, to).Length);

    /// <summary>
    /// Gets the signed angle from one vector to another about an axis. All three vectors must have unit length. Returns false if a vector is parallel
    /// to the axis.
    /// </summary>
    public static bool TryGetAngle(this Vector3 from, Vector3 to, Vector3 rightHandRotationAxis, out float angle)
    {
        angle = 0f;
        if (from.GetAbsoluteAngle(rightHandRotationAxis) < ParallelSine || to.GetAbsoluteAngle(rightHandRotationAxis) < ParallelSine)
            return false;
        Vector3 flatFrom = (from - rightHandRotationAxis * Vector3.Dot(from, rightHandRotationAxis)).Normalized;
        Vector3 flatTo = (to - rightHandRotationAxis * Vector3.Dot(to, rightHandRotationAxis)).Normalized;
        angle = flatFrom.GetAngle(flatTo);
        if (Vector3.Dot(rightHandRotationAxis, Vector3.Cross(flatFrom, flatTo)) < 0f)
            angle = -angle;
        return true;
    }

    /// <summary>
    /// Gets the angle between a unit vector and a plane, and the rotation axis. The angle is positive on the normal's side. Returns false if the
    /// vector is parallel to the normal.
    /// </summary>
    public static bool TryGetAngleFromPlane(this Vector3 vector, Vector3 planeNormal, out float angle, out Vector3 rightHandRotationAxis)
    {
        rightHandRotationAxis = Vector3.Cross(vector, planeNormal);
        if (rightHandRotationAxis.Length < ParallelSine)
        {
            angle = Maths.Sign(Vector3.Dot(vector, planeNormal)) * (MathF.PI / 2f);
            return false;
        }
        rightHandRotationAxis.Normalize();
        return vector.ProjectOnPlane(planeNormal).Normalized.TryGetAngle(vector, rightHandRotationAxis, out angle);
    }

    public static void Serialize(this Vector3 vector, SerializationWriter writer)
    {
        writer.Write(vector.X);
        writer.Write(vector.Y);
        writer.Write(vector.Z);
    }

    public static void Deserialize(this ref Vector3 vector, SerializationReader reader)
    {
        vector.X = reader.ReadSingle();
        vector.Y = reader.ReadSingle();
        vector.Z = reader.ReadSingle();
    }
}
