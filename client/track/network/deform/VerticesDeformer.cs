namespace Zorvik.TrackNetwork;

/// <summary>
/// Bends what was made straight onto the curve of a block. In a straight piece the road runs along z from 0 to the block's length, x counts
/// to the right from its middle and y up.
/// </summary>
public partial struct VerticesDeformer
{
    /// <summary>How far from the road models follow the smooth curve, where the track has no environment.</summary>
    private const float DefaultModelsWidth = 250f;

    /// <summary>The block's length before it is bent, in metres.</summary>
    public float zSize;

    /// <summary>Brings a point of the model to where x and y are metres and z is the time on the curve.</summary>
    public Matrix4x4 transform;

    /// <summary>This way is added to every point.</summary>
    public Vector3 translation;
    private CubicBezier smoothBezier;
    private CubicBezier bezier;

    /// <summary>Both curves at the time that was asked for last: the points of a cross-section follow one another.</summary>
    private float _sampledTime;
    private Vector3 _roadPoint, _roadForward, _smoothPoint, _smoothForward;

    /// <summary>The frame of the point that was placed last.</summary>
    public Matrix4x4 bezierMatrix;

    // What changes along the block has a value at its start and how much it has grown at its end. Left of the road widths are negative.
    public float twist0, twistLength;
    public float vertex0WidthRatio, vertexWidthRatioLength;
    public float roadSideRatio0, roadSideRatioLength;
    public float roadWidth;

    /// <summary>Models beside the road pass from its curve to the smooth one over this width.</summary>
    public float modelWidth0, modelWidthLength;
    public float roadSideWidth;
    public float transitionWidth, transitionScale;
    public float roadWidthTransition0, roadWidthTransitionLength;

    public void Create(IDeformedBlock block, DeformLocation location)
    {
        BlockBounds bounds = block.Bounds;
        zSize = block.LocalLength;
        (transform, bezierMatrix, translation) = (Matrix4x4.Identity, Matrix4x4.Identity, Vector3.Zero);
        (bezier, smoothBezier, _sampledTime) = (block.GetBezier(), block.GetSmoothBezier(), float.NaN);

        (BlockEnd start, BlockEnd end) = (block.Start, block.End);
        (twist0, twistLength) = (start.RollAngle, end.RollAngle - start.RollAngle);
        (vertex0WidthRatio, vertexWidthRatioLength) = (start.WidthRatio, end.WidthRatio - start.WidthRatio);
        modelWidth0 = block.Track.Environment is { } environment ? environment.ModelsMaxWidth : DefaultModelsWidth;
        modelWidthLength = 0f;

        bool isLeft = location == DeformLocation.Left;
        float startEdge = Edge(bounds.road0), endEdge = Edge(bounds.road1);
        roadWidth = Edge(bounds.roadBounds);
        roadSideWidth = isLeft ? bounds.leftRoadSideWidth : bounds.rightRoadSideWidth;
        roadSideRatio0 = isLeft ? start.LeftSideWidthRatio : start.RightSideWidthRatio;
        roadSideRatioLength = (isLeft ? end.LeftSideWidthRatio : end.RightSideWidthRatio) - roadSideRatio0;
        (transitionWidth, transitionScale) = (isLeft ? bounds.leftTransition : bounds.rightTransition) < 0
            ? (endEdge, start.WidthRatio) : (startEdge, end.WidthRatio);
        roadWidthTransition0 = startEdge * start.WidthRatio;
        roadWidthTransitionLength = endEdge * end.WidthRatio - roadWidthTransition0;

        float Edge(in Bounds road) => isLeft ? road.Min.X : road.Max.X;
    }

    /// <summary>Prepares for one model.</summary>
    /// <param name="localToWorld">Where the model stands in the straight block.</param>
    public void SetTransform(in Matrix4x4 localToWorld, Vector3 translation)
    {
        transform = ComputeMatrix(localToWorld);
        this.translation = translation;
    }

    public readonly Matrix4x4 ComputeMatrix(in Matrix4x4 localToWorld) =>
        Matrix4x4.Scale(new Vector3(1f, 1f, 1f / zSize)) * localToWorld;

    public void ComputeBezierMatrix(float t)
    {
        Sample(t);
        bezierMatrix.SetLookAt(_roadForward, _roadPoint + translation);
    }

    /// <summary>The frame at a place across the road: at the road's edge it is the road's, far out that of the smooth curve.</summary>
    public void ComputeSmoothBezierMatrix(float x, float t)
    {
        Sample(t);
        float k = Maths.Clamp01(MathF.Abs((x - roadWidth) / (modelWidth0 + modelWidthLength * t)));
        bezierMatrix.SetLookAt(
            Vector3.Lerp(_roadForward, _smoothForward, k), Vector3.Lerp(_roadPoint, _smoothPoint, k) + translation);
    }

    /// <summary>Moves a point as the banked road does at a distance from its middle.</summary>
    public readonly Vector3 Twist(Vector3 position, float t, float twistDistance)
    {
        (float sin, float cos) = MathF.SinCos(twist0 + twistLength * t);
        return new Vector3(position.X - (1f - cos) * twistDistance, position.Y + sin * twistDistance, position.Z);
    }

    /// <summary>The road gets as wide as its nodes say.</summary>
    public Vector3 DeformRoad(Vector3 position, float t) => Place(Piece.Road, position, t, out _);

    /// <summary>A lane that begins or ends keeps its width and moves with the road's edge.</summary>
    public Vector3 DeformRoadTransition(Vector3 position, float t) => Place(Piece.RoadTransition, position, t, out _);

    /// <summary>The strip beside the road gets as wide as its nodes say.</summary>
    public Vector3 DeformScaleRoadSide(Vector3 position, float t) => Place(Piece.ScaleRoadSide, position, t, out _);

    /// <summary>Bends the strip beside the road. What stands further out keeps its shape and moves with the strip's outer edge.</summary>
    public Vector3 DeformSide(Vector3 position, float t) => Place(Piece.Side, position, t, out _);

    private void Sample(float t)
    {
        if (t == _sampledTime) return;
        _sampledTime = t;
        (_roadPoint, _roadForward) = (bezier.GetPosition(t), bezier.GetTangent(t));
        (_smoothPoint, _smoothForward) = (smoothBezier.GetPosition(t), smoothBezier.GetTangent(t));
    }
}

/// <summary>Keeps a deformer in its block, where each model changes it in place.</summary>
public sealed class VerticesDeformerCache
{
    public VerticesDeformer Data;
}
