namespace Zorvik.TrackNetwork;

/// <summary>Moves parts of a spline graph, with everything connected to them. Angles are in degrees and positive to the left.</summary>
public static partial class SplineTransformer
{
    /// <summary>The angle in radians up to which an arc counts as straight.</summary>
    public const float AngleEpsilon = 0.000001f;

    /// <summary>Whether the track is built from the end of a chain towards its start.</summary>
    public static bool ReverseMode { get; set; }

    /// <summary>Returns the transform at the start of an arc, looking into the arc. In reverse mode, the transform is at the arc's end.</summary>
    public static Matrix4x4 GetArcWorldTransform<TNode, TArc>(SplineArc<TNode, TArc> arc)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        return MathTools.LookAt(arc.GetTangent(!ReverseMode).Normalized, arc.GetPosition(!ReverseMode));
    }

    /// <summary>Returns the transform at the target of an arc, looking along the arc.</summary>
    /// <param name="reverseArc">Whether to return the transform at the source instead.</param>
    /// <param name="reverseDirection">Whether the transform looks against the arc's direction.</param>
    public static Matrix4x4 GetNodeWorldTransform<TNode, TArc>(SplineArc<TNode, TArc> arc, bool reverseArc, bool reverseDirection)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        Vector3 direction = reverseArc ? arc.TangentIn.Normalized : -arc.TangentOut.Normalized;
        return MathTools.LookAt(reverseDirection ? -direction : direction, arc.GetPosition(reverseArc));
    }

    /// <summary>Returns the transform at the target of an arc, looking away from the arc.</summary>
    /// <param name="reverse">Whether to return the transform at the source instead.</param>
    public static Matrix4x4 GetNodeWorldTransform<TNode, TArc>(SplineArc<TNode, TArc> arc, bool reverse)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        return GetNodeWorldTransform(arc, reverse, reverse);
    }

    public static Matrix4x4 GetNodeWorldTransform<TNode, TArc>(SplineNode<TNode, TArc> node)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        return node.GetFirstArc(outwardFirst: true) is { } arc
            ? GetNodeWorldTransform(arc, ReferenceEquals(arc.SourceNode, node))
            : MathTools.LookAt(Vector3.Forward, node.Position);
    }

    /// <summary>Returns the angle by which an arc turns to the left.</summary>
    public static float GetLocalCurvature<TNode, TArc>(SplineArc<TNode, TArc> arc)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        return GetLocalEuler(arc).Y;
    }

    /// <summary>Returns the angle by which an arc rises.</summary>
    public static float GetLocalSlope<TNode, TArc>(SplineArc<TNode, TArc> arc)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        return GetLocalEuler(arc).X;
    }

    /// <summary>Changes the curvature of an arc. Rigid arcs stay unchanged.</summary>
    public static void SetLocalCurvature<TNode, TArc>(SplineArc<TNode, TArc> arc, float angleInDeg)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        SetLocalCurvatureSlope(arc, angleInDeg, GetLocalSlope(arc));
    }

    public static void SetLocalSlope<TNode, TArc>(SplineArc<TNode, TArc> arc, float angleInDeg)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        if (!arc.SlopeLocked)
            SetLocalCurvatureSlope(arc, GetLocalCurvature(arc), angleInDeg);
    }

    /// <summary>Sets an arc to its default length and a new shape, and moves everything beyond it.</summary>
    public static void SetLocalCurvatureSlope<TNode, TArc>(SplineArc<TNode, TArc> arc, float curvature, float slope)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        if (!arc.Deformable)
            return;
        Matrix4x4 start = GetArcWorldTransform(arc);
        Matrix4x4 local = GetLocalMatrix(arc.DefaultLength, curvature, slope, out float tangentLength);
        arc.SetTangentIn(arc.TangentIn.Normalized * tangentLength, update: false);
        arc.SetTangentOut(arc.TangentOut.Normalized * tangentLength, update: false);
        SetNodeWorldTransform(arc, start * local);
    }

    /// <summary>Normalizes an angle to -180..180, adding or subtracting one full turn at most.</summary>
    public static float GetNormalizedAngle(float degree)
    {
        if (degree < -180f)
            degree += 360f;
        return degree > 180f ? degree - 360f : degree;
    }

    public static Vector3 GetNormalizedEuler(Vector3 euler) =>
        new(GetNormalizedAngle(euler.X), GetNormalizedAngle(euler.Y), GetNormalizedAngle(euler.Z));

    /// <summary>Returns the end of an arc with the given length, turn and rise, relative to its start.</summary>
    /// <param name="tangentLength">The length of the tangents for this shape.</param>
    public static Matrix4x4 GetLocalMatrix(float arcLength, float localYawAngleInDeg, float localPitchAngleInDeg, out float tangentLength)
    {
        Vector3 end = Vector3.Forward * arcLength;
        Quaternion yawTurn = Quaternion.Identity;
        Quaternion pitchTurn = Quaternion.Identity;
        float yawHandle = 0f;
        float pitchHandle = 0f;
        float yaw = localYawAngleInDeg * Constants.DegToRad;
        float pitch = localPitchAngleInDeg * Constants.DegToRad;
        if (MathF.Abs(yaw) > AngleEpsilon)
        {
            float radius = arcLength / yaw;
            yawTurn = Quaternion.AngleAxis(-localYawAngleInDeg, Vector3.Up);
            Vector3 center = Vector3.Left * radius;
            end = center - yawTurn * center;
            yawHandle = GetHandle(radius, yaw);
        }
        if (MathF.Abs(pitch) > AngleEpsilon)
        {
            float radius = arcLength / pitch;
            pitchTurn = Quaternion.AngleAxis(-localPitchAngleInDeg, yawTurn * Vector3.Right);
            Vector3 start = end - yawTurn * Vector3.Forward * arcLength;
            Vector3 center = start + Vector3.Up * radius;
            end = center + pitchTurn * (start - center);
            pitchHandle = GetHandle(radius, pitch);
        }

        float angles = MathF.Abs(yaw) + MathF.Abs(pitch);
        tangentLength =
            angles > AngleEpsilon
                ? (MathF.Abs(yaw) * yawHandle + MathF.Abs(pitch) * pitchHandle) / angles
                : Block.ComputeTangentLength(arcLength);
        Matrix4x4 matrix = Matrix4x4.Rotate(pitchTurn * yawTurn);
        MathTools.RemoveRollAngle(ref matrix);
        matrix.SetPosition(end);
        return matrix;

        // The tangent length for a curve that approximates a circle.
        static float GetHandle(float radius, float angle) => radius * MathF.Tan(angle / 4f) * 4f / 3f;
    }

    private static Vector3 GetLocalEuler<TNode, TArc>(SplineArc<TNode, TArc> arc)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        return ToAngles(GetArcWorldTransform(arc).Inverse * GetNodeWorldTransform(arc, ReverseMode));
    }
}
