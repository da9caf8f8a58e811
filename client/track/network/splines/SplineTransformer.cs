namespace Zorvik.TrackNetwork;

/// <summary>
/// Reshapes spline graphs and keeps together what hangs together: whatever lies beyond a moved end comes along as a whole. Angles are in
/// degrees; to the left is positive.
/// </summary>
public static partial class SplineTransformer
{
    /// <summary>The smallest angle that counts as a turn, in radians.</summary>
    public const float AngleEpsilon = 0.000001f;

    /// <summary>Builds from the end of a chain towards its start.</summary>
    public static bool ReverseMode { get; set; }

    /// <summary>The frame at the start of an arc, looking into it.</summary>
    public static Matrix4x4 GetArcWorldTransform<TNode, TArc>(SplineArc<TNode, TArc> arc)
        where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc> =>
        MathTools.LookAt(arc.GetTangent(!ReverseMode).Normalized, arc.GetPosition(!ReverseMode));

    /// <summary>The frame at an end of an arc: at its target it looks out of the arc, at its source into it.</summary>
    public static Matrix4x4 GetNodeWorldTransform<TNode, TArc>(SplineArc<TNode, TArc> arc, bool reverseArc, bool reverseDirection)
        where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc>
    {
        Vector3 direction = reverseArc ? arc.TangentIn.Normalized : -arc.TangentOut.Normalized;
        return MathTools.LookAt(reverseDirection ? -direction : direction, arc.GetPosition(reverseArc));
    }

    /// <summary>The frame at an end of an arc, looking away from it.</summary>
    public static Matrix4x4 GetNodeWorldTransform<TNode, TArc>(SplineArc<TNode, TArc> arc, bool reverse)
        where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc> => GetNodeWorldTransform(arc, reverse, reverse);

    public static Matrix4x4 GetNodeWorldTransform<TNode, TArc>(SplineNode<TNode, TArc> node)
        where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc> =>
        node.GetFirstArc(outwardFirst: true) is { } arc
            ? GetNodeWorldTransform(arc, ReferenceEquals(arc.SourceNode, node))
            : MathTools.LookAt(Vector3.Forward, node.Position);

    /// <summary>How far an arc turns to the left from its start to its end.</summary>
    public static float GetLocalCurvature<TNode, TArc>(SplineArc<TNode, TArc> arc)
        where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc> => GetLocalEuler(arc).Y;

    /// <summary>How far an arc rises from its start to its end.</summary>
    public static float GetLocalSlope<TNode, TArc>(SplineArc<TNode, TArc> arc)
        where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc> => GetLocalEuler(arc).X;

    /// <summary>Bends an arc. Arcs that don't bend stay as they are.</summary>
    public static void SetLocalCurvature<TNode, TArc>(SplineArc<TNode, TArc> arc, float angleInDeg)
        where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc> =>
        SetLocalCurvatureSlope(arc, angleInDeg, GetLocalSlope(arc));

    public static void SetLocalSlope<TNode, TArc>(SplineArc<TNode, TArc> arc, float angleInDeg)
        where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc>
    {
        if (!arc.SlopeLocked) SetLocalCurvatureSlope(arc, GetLocalCurvature(arc), angleInDeg);
    }

    /// <summary>Gives an arc its default length and a new shape, and moves everything beyond it.</summary>
    public static void SetLocalCurvatureSlope<TNode, TArc>(SplineArc<TNode, TArc> arc, float curvature, float slope)
        where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc>
    {
        if (!arc.Deformable) return;
        Matrix4x4 start = GetArcWorldTransform(arc), local = GetLocalMatrix(arc.DefaultLength, curvature, slope, out float tangentLength);
        arc.SetTangentIn(arc.TangentIn.Normalized * tangentLength, update: false);
        arc.SetTangentOut(arc.TangentOut.Normalized * tangentLength, update: false);
        SetNodeWorldTransform(arc, start * local);
    }

    /// <summary>Brings an angle into half a turn either way. One turn at most is taken off or put on.</summary>
    public static float GetNormalizedAngle(float degree)
    {
        if (degree < -180f) degree += 360f;
        return degree > 180f ? degree - 360f : degree;
    }

    public static Vector3 GetNormalizedEuler(Vector3 euler) =>
        new(GetNormalizedAngle(euler.X), GetNormalizedAngle(euler.Y), GetNormalizedAngle(euler.Z));

    /// <summary>Where an arc of some length ends that turns and rises by these angles, seen from its start.</summary>
    /// <param name="tangentLength">How long the handles are that give it this shape.</param>
    public static Matrix4x4 GetLocalMatrix(float arcLength, float localYawAngleInDeg, float localPitchAngleInDeg, out float tangentLength)
    {
        Vector3 end = Vector3.Forward * arcLength;
        Quaternion yawTurn = Quaternion.Identity, pitchTurn = Quaternion.Identity;
        float yawHandle = 0f, pitchHandle = 0f;
        float yaw = localYawAngleInDeg * Constants.DegToRad, pitch = localPitchAngleInDeg * Constants.DegToRad;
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
            Vector3 start = end - yawTurn * Vector3.Forward * arcLength, center = start + Vector3.Up * radius;
            end = center + pitchTurn * (start - center);
            pitchHandle = GetHandle(radius, pitch);
        }

        float angles = MathF.Abs(yaw) + MathF.Abs(pitch);
        tangentLength = angles > AngleEpsilon
            ? (MathF.Abs(yaw) * yawHandle + MathF.Abs(pitch) * pitchHandle) / angles
            : Block.ComputeTangentLength(arcLength);
        Matrix4x4 matrix = Matrix4x4.Rotate(pitchTurn * yawTurn);
        MathTools.RemoveRollAngle(ref matrix);
        matrix.SetPosition(end);
        return matrix;

        // The handle that makes a curve follow a circle.
        static float GetHandle(float radius, float angle) => radius * MathF.Tan(angle / 4f) * 4f / 3f;
    }

    private static Vector3 GetLocalEuler<TNode, TArc>(SplineArc<TNode, TArc> arc)
        where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc> =>
        ToAngles(GetArcWorldTransform(arc).Inverse * GetNodeWorldTransform(arc, ReverseMode));
}
