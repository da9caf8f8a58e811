using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>The centre line of the road between two nodes. Widths and banking are interpolated between the nodes.</summary>
public abstract class RoadArc<TNode, TArc>(TNode sourceNode, TNode targetNode) : SplineArc<TNode, TArc>(sourceNode, targetNode)
    where TNode : RoadNode<TNode, TArc>, new()
    where TArc : RoadArc<TNode, TArc>
{
    [DtdSerializeField]
    private Block? _parentBlock;

    public Block? ParentBlock
    {
        get => _parentBlock;
        set => _parentBlock = value;
    }

    public float GetRollAngle(float t) => Maths.Lerp(SourceNode.RollAngle, TargetNode.RollAngle, t);

    public float GetLeftRoadAbsoluteWidth(float t) => Maths.Lerp(SourceNode.LeftRoadAbsoluteWidth, TargetNode.LeftRoadAbsoluteWidth, t);

    public float GetRightRoadAbsoluteWidth(float t) => Maths.Lerp(SourceNode.RightRoadAbsoluteWidth, TargetNode.RightRoadAbsoluteWidth, t);

    public float GetLeftRoadSideAbsoluteWidth(float t) =>
        Maths.Lerp(SourceNode.LeftRoadSideAbsoluteWidth, TargetNode.LeftRoadSideAbsoluteWidth, t);

    public float GetRightRoadSideAbsoluteWidth(float t) =>
        Maths.Lerp(SourceNode.RightRoadSideAbsoluteWidth, TargetNode.RightRoadSideAbsoluteWidth, t);

    /// <summary>Returns a point beside the centre line on the banked road. Negative distances are to the left.</summary>
    public Vector3 GetLateralPosition(float t, float distance) =>
        GetLateralPosition(GetBezier().GetTransform(t), GetRollAngle(t), distance);

    public Vector3 GetLeftPosition(float t) => GetLateralPosition(t, -GetLeftRoadAbsoluteWidth(t));

    public Vector3 GetRightPosition(float t) => GetLateralPosition(t, GetRightRoadAbsoluteWidth(t));

    public Vector3 GetRoadSideLeftPosition(float t) =>
        GetLateralPosition(t, -(GetLeftRoadAbsoluteWidth(t) + GetLeftRoadSideAbsoluteWidth(t)));

    public Vector3 GetRoadSideRightPosition(float t) =>
        GetLateralPosition(t, GetRightRoadAbsoluteWidth(t) + GetRightRoadSideAbsoluteWidth(t));

    /// <summary>Returns the position and rotation of the road's centre. The x scale is the road's width in metres.</summary>
    public Matrix4x4 GetTransformRoadCenter(float t)
    {
        Vector3 left = GetLeftPosition(t);
        Vector3 right = GetRightPosition(t);
        Quaternion rotation =
            Quaternion.LookRotation(GetBezier().GetTangent(t))
            * Quaternion.AngleAxis(GetRollAngle(t) * Constants.RadToDeg, Vector3.Forward);
        return Matrix4x4.Compose((left + right) * 0.5f, rotation, new Vector3((right - left).Length, 1f, 1f));
    }

    /// <summary>Returns the positions of both edges of the road, and the widths of both road sides.</summary>
    public void GetWidthData(
        float t,
        out Vector3 leftPosition,
        out float leftRoadSideWidth,
        out Vector3 rightPosition,
        out float rightRoadSideWidth
    )
    {
        Matrix4x4 frame = GetBezier().GetTransform(t);
        float roll = GetRollAngle(t);
        leftPosition = GetLateralPosition(frame, roll, -GetLeftRoadAbsoluteWidth(t));
        rightPosition = GetLateralPosition(frame, roll, GetRightRoadAbsoluteWidth(t));
        leftRoadSideWidth = GetLeftRoadSideAbsoluteWidth(t);
        rightRoadSideWidth = GetRightRoadSideAbsoluteWidth(t);
    }

    private static Vector3 GetLateralPosition(in Matrix4x4 frame, float roll, float distance)
    {
        (float sin, float cos) = MathF.SinCos(roll);
        return frame.MultiplyPoint3x4(new Vector3(cos * distance, sin * distance, 0f));
    }
}

/// <summary>A section of the road that cars drive on.</summary>
public sealed class RoadArc(RoadNode sourceNode, RoadNode targetNode) : RoadArc<RoadNode, RoadArc>(sourceNode, targetNode);
