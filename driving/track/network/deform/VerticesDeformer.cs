namespace Zorvik.TrackNetwork;

/// <summary>
/// Bends a straight block along its curve. In the straight block, x points to the right, y up and z along the road. Models far from the road follow a
/// second, smoother curve.
/// </summary>
public partial struct VerticesDeformer
{
    /// <summary>The value of <see cref="modelWidth0"/> on a track without an environment, in metres.</summary>
    private const float DefaultModelsWidth = 250f;

    /// <summary>The undeformed length of the block, in metres.</summary>
    public float zSize;

    /// <summary>Places the model in the straight block. There, x and y are in metres, and z runs from 0 to 1 along the block.</summary>
    public Matrix4x4 transform;

    /// <summary>The offset that is added to every point.</summary>
    public Vector3 translation;
    private CubicBezier smoothBezier;
    private CubicBezier bezier;

    /// <summary>The position along the block, from 0 to 1, at which both curves were last sampled. Neighbouring vertices often share it.</summary>
    private float _sampledTime;
    private Vector3 _roadPoint;
    private Vector3 _roadForward;
    private Vector3 _smoothPoint;
    private Vector3 _smoothForward;

    /// <summary>The transform that placed the last point.</summary>
    public Matrix4x4 bezierMatrix;

    // Fields ending in "Length" hold the change from the start of the block to its end. Widths to the left of the road are negative.
    public float twist0;
    public float twistLength;

    public float vertex0WidthRatio;
    public float vertexWidthRatioLength;
    public float roadSideRatio0;
    public float roadSideRatioLength;
    public float roadWidth;

    // The distance from the road's edge at which models fully follow the smooth curve, in metres.
    public float modelWidth0;
    public float modelWidthLength;

    public float roadSideWidth;
    public float transitionWidth;
    public float transitionScale;
    public float roadWidthTransition0;
    public float roadWidthTransitionLength;

    public void Create(IDeformedBlock block, DeformLocation location)
    {
        BlockBounds bounds = block.Bounds;
        zSize = block.LocalLength;
        transform = Matrix4x4.Identity;
        bezierMatrix = Matrix4x4.Identity;
        translation = Vector3.Zero;
        bezier = block.GetBezier();
        smoothBezier = block.GetSmoothBezier();
        _sampledTime = float.NaN;

        BlockEnd start = block.Start;
        BlockEnd end = block.End;
        twist0 = start.RollAngle;
        twistLength = end.RollAngle - start.RollAngle;
        vertex0WidthRatio = start.WidthRatio;
        vertexWidthRatioLength = end.WidthRatio - start.WidthRatio;
        modelWidth0 = block.Track.Environment is { } environment ? environment.ModelsMaxWidth : DefaultModelsWidth;
        modelWidthLength = 0f;

        bool isLeft = location == DeformLocation.Left;
        float startEdge = Edge(bounds.road0);
        float endEdge = Edge(bounds.road1);
        roadWidth = Edge(bounds.roadBounds);
        roadSideWidth = isLeft ? bounds.leftRoadSideWidth : bounds.rightRoadSideWidth;
        roadSideRatio0 = isLeft ? start.LeftSideWidthRatio : start.RightSideWidthRatio;
        roadSideRatioLength = (isLeft ? end.LeftSideWidthRatio : end.RightSideWidthRatio) - roadSideRatio0;
        int transition = isLeft ? bounds.leftTransition : bounds.rightTransition;
        transitionWidth = transition < 0 ? endEdge : startEdge;
        transitionScale = transition < 0 ? start.WidthRatio : end.WidthRatio;
        roadWidthTransition0 = startEdge * start.WidthRatio;
        roadWidthTransitionLength = endEdge * end.WidthRatio - roadWidthTransition0;

        float Edge(in Bounds road) => isLeft ? road.Min.X : road.Max.X;
    }

    /// <summary>Prepares the deformer for a model.</summary>
    /// <param name="localToWorld">The model's transform in the straight block.</param>
    public void SetTransform(in Matrix4x4 localToWorld, Vector3 translation)
    {
        transform = ComputeMatrix(localToWorld);
        this.translation = translation;
    }

    public readonly Matrix4x4 ComputeMatrix(in Matrix4x4 localToWorld) => Matrix4x4.Scale(new Vector3(1f, 1f, 1f / zSize)) * localToWorld;

    public void ComputeBezierMatrix(float t)
    {
        Sample(t);
        bezierMatrix.SetLookAt(_roadForward, _roadPoint + translation);
    }

    /// <summary>
    /// Computes the transform for a point beside the road. The farther the point is from the road, the more it follows the smooth curve.
    /// </summary>
    public void ComputeSmoothBezierMatrix(float x, float t)
    {
        Sample(t);
        float k = Maths.Clamp01(MathF.Abs((x - roadWidth) / (modelWidth0 + modelWidthLength * t)));
        bezierMatrix.SetLookAt(Vector3.Lerp(_roadForward, _smoothForward, k), Vector3.Lerp(_roadPoint, _smoothPoint, k) + translation);
    }

    /// <summary>Applies the road's banking to a point.</summary>
    /// <param name="twistDistance">The distance from the road's centre that determines how far the point moves, in metres.</param>
    public readonly Vector3 Twist(Vector3 position, float t, float twistDistance)
    {
        (float sin, float cos) = MathF.SinCos(twist0 + twistLength * t);
        return new Vector3(position.X - (1f - cos) * twistDistance, position.Y + sin * twistDistance, position.Z);
    }

    /// <summary>Scales the width of the road by the ratios at the start and the end of the block.</summary>
    public Vector3 DeformRoad(Vector3 position, float t) => Place(Piece.Road, position, t, out _);

    /// <summary>Deforms a lane that starts or ends. The lane moves with the road's edge.</summary>
    public Vector3 DeformRoadTransition(Vector3 position, float t) => Place(Piece.RoadTransition, position, t, out _);

    /// <summary>Scales the width of the road side by the ratios at the start and the end of the block.</summary>
    public Vector3 DeformScaleRoadSide(Vector3 position, float t) => Place(Piece.ScaleRoadSide, position, t, out _);

    /// <summary>Deforms models beside the road without scaling them. They move with the outer edge of the road side.</summary>
    public Vector3 DeformSide(Vector3 position, float t) => Place(Piece.Side, position, t, out _);

    private void Sample(float t)
    {
        if (t == _sampledTime)
            return;
        _sampledTime = t;
        _roadPoint = bezier.GetPosition(t);
        _roadForward = bezier.GetTangent(t);
        _smoothPoint = smoothBezier.GetPosition(t);
        _smoothForward = smoothBezier.GetTangent(t);
    }
}

/// <summary>Holds a block's deformer, which is modified in place for each model.</summary>
public sealed class VerticesDeformerCache
{
    public VerticesDeformer Data;
}
