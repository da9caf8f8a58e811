using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

// Keeps a block and its segment of the track's spline in agreement.
public sealed partial class Block
{
    /// <summary>Computes the block's smooth curve, which objects far from the road follow.</summary>
    public void ComputeSmoothTangents()
    {
        SplineVertex start = VertexIn;
        SplineVertex end = VertexOut;
        Vector3 directionIn =
            _index > 0 && Track.Blocks[_index - 1]._deformable ? end.Position - Track.GetVertex(_index - 1).Position : start.Forward;
        Vector3 directionOut =
            _index < Track.VertexCount - 2 && Track.GetBlock(_index + 1) is { _deformable: true }
                ? Track.GetVertex(_index + 2).Position - start.Position
                : end.Forward;
        float length = ComputeTangentLength(Vector3.Distance(start.Position, end.Position));
        start.SmoothTangentIn = start.Position + directionIn.Normalized * length;
        end.SmoothTangentOut = end.Position - directionOut.Normalized * length;
    }

    /// <summary>Sets the road's widths at the start of the block. The last block of an open track also sets the widths at its end.</summary>
    public void UpdateWidths()
    {
        float left;
        float right;
        float side;
        if (GetSubSplines() is [var way])
        {
            left = way.Vertices.Max(static vertex => vertex.LeftAbsoluteWidth);
            right = way.Vertices.Max(static vertex => vertex.RightAbsoluteWidth);
            side = way.Vertices.Max(static vertex => vertex.SideWidth);
        }
        else
        {
            Bounds road = RoadBounds;
            left = -road.Min.X;
            right = road.Max.X;
            side = MathF.Max(
                _subBlocks!.GetBounds(DeformPart.RoadSide, DeformLocation.Left).Size.X,
                _subBlocks.GetBounds(DeformPart.RoadSide, DeformLocation.Right).Size.X
            );
        }
        SetWidths(VertexIn);
        if (!Track.IsClosed && _index == Track.Blocks.Count - 1)
            SetWidths(VertexOut);

        void SetWidths(SplineVertex vertex)
        {
            vertex.RightWidth = right;
            vertex.LeftWidth = left;
            vertex.SideWidth = side;
        }
    }

    /// <summary>Places the end of a rigid block relative to its start, as in the block's template.</summary>
    public void UpdateNotDeformableOut(bool isNextVertexFixed)
    {
        if (_index + 1 >= Track.LastVertexIndex || CompiledModel?.GetComponent<Spline>() is not { VertexCount: > 0 } template)
            return;
        Quaternion turn = Quaternion.LookRotation(VertexIn.TangentIn, Vector3.Up);
        SplineVertex end = VertexOut;
        Vector3 forward = turn * template.LastVertex.Forward;
        float tangentIn = end.TangentInLength;
        float tangentOut = end.TangentOutLength;
        end.SetPosition(VertexIn.Position + turn * template.LastVertex.Position, isNextVertexFixed);
        end.SetTangentOut(forward * tangentOut, isNextVertexFixed);
        end.SetTangentIn(forward * tangentIn, isNextVertexFixed);
    }

    /// <summary>Moves the start of a rigid block after its end was moved.</summary>
    public void UpdateNotDeformableIn()
    {
        if (CompiledModel?.GetComponent<Spline>() is not { VertexCount: > 0 } template)
            return;
        Matrix4x4 from = Matrix4x4.Identity;
        Matrix4x4 to = Matrix4x4.Identity;
        from.SetLookAt(template.LastVertex.Forward, template.LastVertex.Position);
        to.SetLookAt(VertexOut.Forward, VertexOut.Position);
        Matrix4x4 move = to * from.Inverse;
        SplineVertex start = VertexIn;
        Vector3 forward = move.MultiplyVector(template.FirstVertex.Forward);
        float tangentIn = start.TangentInLength;
        float tangentOut = start.TangentOutLength;
        start.SetPosition(move.MultiplyPoint3x4(template.FirstVertex.Position), isNextVertexFixed: true);
        start.SetTangentOut(forward * tangentOut, isNextVertexFixed: true);
        start.SetTangentIn(forward * tangentIn, isNextVertexFixed: true);
    }

    /// <summary>Copies the template's own spline to the block.</summary>
    public void CopySplineFromModel()
    {
        if (Model?.GetComponent<Spline>() is not { VertexCount: > 0 } template)
            return;
        foreach (Spline former in GetSubSplines())
            DestroyNow(former);
        _subSplines = null;
        Spline way = GetBlockData().AddComponent<Spline>();
        template.CopyTo(way);
        MoveToStart(way);
    }

    /// <summary>Moves and rotates a whole spline to the start of the block.</summary>
    internal void MoveToStart(Spline way)
    {
        way.FirstVertex.YawAngle = -Quaternion.LookRotation(VertexIn.TangentIn.Normalized, Vector3.Up).EulerAngles.Y * Constants.DegToRad;
        way.FirstVertex.TryApplyYawAngle();
        way.FirstVertex.SetPosition(VertexIn.Position, isNextVertexFixed: false);
    }

    /// <summary>Makes the block straight, with the length of its template.</summary>
    public void ResetTransformation()
    {
        float tangentLength = LocalLength / 3f;
        Create(editor: true);
        VertexIn.TangentInLength = tangentLength;
        VertexOut.TangentOutLength = -tangentLength;
        VertexOut.InitialLocalForwardPosition = LocalLength;
        VertexIn.SetLocalCurvature(0f);
        Track.UpdateVertex(_index, computePosition: true);
        Track.UpdateVertices(computePosition: true);
    }
}
