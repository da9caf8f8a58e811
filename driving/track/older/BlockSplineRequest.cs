using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>
/// Computes the edges and the transform of the road at one point of a block. Time runs from 0 at the block's start to 1 at its end.
/// </summary>
public struct BlockSplineRequest
{
    private Block _block;
    private Spline[] _subSplines;
    private BlockBounds _bounds;
    private float _time;
    private float _subTime;
    private Spline? _subSpline;
    private int _subIndex;

    public BlockSplineRequest(Block block, float time, int subSplineIndex)
    {
        _block = block;
        _subSplines = [];
        SetBlock(block, time, subSplineIndex);
    }

    public readonly Block Block => _block;
    public readonly Spline[] SubSplines => _subSplines;

    /// <summary>Converts a time on a whole spline to a segment and the time on this segment.</summary>
    public static int GetLocalIndexAndLocalTime(Spline spline, float time, out float localTime)
    {
        float scaled = spline.LastVertexIndex * time;
        int index = Math.Clamp((int)MathF.Floor(scaled), 0, spline.LastVertexIndex - 1);
        localTime = scaled - index;
        return index;
    }

    /// <param name="time">Along the whole track, from 0 to 1.</param>
    public static BlockSplineRequest Get(Track track, float time, int subSplineIndex)
    {
        int index = GetLocalIndexAndLocalTime(track, time, out float localTime);
        return new BlockSplineRequest(track.Blocks[index], localTime, subSplineIndex);
    }

    /// <summary>Returns the length of the longest path through a block.</summary>
    public static float ComputeLength(Block block, int iterationCount)
    {
        Spline[] ways = block.GetSubSplines();
        return ways.Length == 0
            ? block.Track.GetBezier(block.Index).ComputeLength(iterationCount)
            : ways.Max(way => way.ComputeLength(iterationCount));
    }

    /// <summary>
    /// Finds the position on a spline that is nearest to a point. Returns the time on the nearest segment, not on the whole spline.
    /// </summary>
    public static float ComputeNearestTime(Spline spline, Vector3 point, out float squaredDistance, int iterationCount)
    {
        float nearest = 0f;
        squaredDistance = float.PositiveInfinity;
        for (int i = 0; i < spline.LastVertexIndex; i++)
        {
            float time = spline.GetBezier(i).ComputeNearestTime(point, out float square, iterationCount);
            if (square < squaredDistance)
            {
                nearest = time;
                squaredDistance = square;
            }
        }
        return nearest;
    }

    public void SetBlock(Block block, float time, int subSplineIndex)
    {
        _block = block;
        _subSplines = block.GetSubSplines();
        _bounds = block.Bounds;
        _subIndex = 0;
        _subSpline = null;
        Setup(time, subSplineIndex);
    }

    public void Setup(float time, int subSplineIndex)
    {
        _time = time;
        _subTime = time;
        if (_subSplines.Length == 0)
            return;
        _subSpline = _subSplines[subSplineIndex];
        _subIndex = GetLocalIndexAndLocalTime(_subSpline, time, out _subTime);
    }

    public readonly float ComputeNearestTime(Vector3 point, out float squaredDistance, int iterationCount)
    {
        if (_subSplines.Length == 0)
            return _block.Track.GetBezier(_block.Index).ComputeNearestTime(point, out squaredDistance, iterationCount);
        float nearest = 0f;
        squaredDistance = float.PositiveInfinity;
        foreach (Spline way in _subSplines)
        {
            float time = ComputeNearestTime(way, point, out float square, iterationCount);
            if (square < squaredDistance)
            {
                nearest = time;
                squaredDistance = square;
            }
        }
        return nearest;
    }

    public readonly BlockBounds GetBounds()
    {
        if (_subSpline is null)
            return _bounds;
        var bounds = new BlockBounds();
        bounds.ComputeBound(_subSpline.GetVertex(_subIndex), _subSpline.GetVertex(_subIndex + 1));
        return bounds;
    }

    public readonly void GetRoadLeftRight(out Vector3 leftPosition, out Vector3 rightPosition)
    {
        float left = _bounds.GetRoadLeft(_time);
        float right = _bounds.GetRoadRight(_time);
        if (_subSpline is not null)
        {
            (SplineVertex a, SplineVertex b) = GetEnds();
            left = -Utils.Lerp(a.LeftAbsoluteWidth, b.LeftAbsoluteWidth, _subTime);
            right = Utils.Lerp(a.RightAbsoluteWidth, b.RightAbsoluteWidth, _subTime);
        }
        leftPosition = Transform(new Vector3(left, 0f, 0f));
        rightPosition = Transform(new Vector3(right, 0f, 0f));
    }

    /// <summary>Gets the widths of the road's sides, in metres. The left one is negative.</summary>
    /// <param name="minRoadSideRatio">Road sides with this width ratio or less count as 0 metres wide.</param>
    public readonly void GetRoadSideLeftRightWidth(out float leftRoadSideWidth, out float rightRoadSideWidth, float minRoadSideRatio)
    {
        leftRoadSideWidth = 0f;
        rightRoadSideWidth = 0f;
        if (_subSpline is not null)
            return;
        SplineVertex a = _block.VertexIn;
        SplineVertex b = _block.VertexOut;
        leftRoadSideWidth = _bounds.leftRoadSideWidth * Shown(Utils.Lerp(a.LeftSideWidthRatio, b.LeftSideWidthRatio, _time));
        rightRoadSideWidth = _bounds.rightRoadSideWidth * Shown(Utils.Lerp(a.RightSideWidthRatio, b.RightSideWidthRatio, _time));

        float Shown(float ratio) => ratio > minRoadSideRatio ? ratio : 0f;
    }

    public readonly void GetRoadLeftRight(
        out Vector3 left,
        out float leftRoadSide,
        out Vector3 right,
        out float rightRoadSide,
        float minRoadSideRatio
    )
    {
        GetRoadLeftRight(out left, out right);
        GetRoadSideLeftRightWidth(out leftRoadSide, out rightRoadSide, minRoadSideRatio);
    }

    /// <summary>Gets the edges of the road and of its sides.</summary>
    public readonly void GetRoadSideLeftRight(out Vector3 left, out Vector3 right, out Vector3 leftSide, out Vector3 rightSide)
    {
        GetRoadLeftRight(out left, out float leftWidth, out right, out float rightWidth, minRoadSideRatio: 0f);
        Vector3 across = (right - left).Normalized;
        leftSide = left + across * leftWidth;
        rightSide = right + across * rightWidth;
    }

    public readonly Matrix4x4 GetTransform() => GetTransform(Vector3.Zero);

    /// <summary>Returns the transform of an object on the deformed road.</summary>
    /// <param name="localPosition">
    /// The object's position in the straight block. Z is ignored, because the time determines the place along the road.
    /// </param>
    public readonly Matrix4x4 GetTransform(Vector3 localPosition)
    {
        (SplineVertex a, SplineVertex b) = GetEnds();
        float time = _subSpline is not null && _block.Deformable ? Maths.Clamp01(_subTime) : _subTime;
        return GetTransform(a, b, time, localPosition) * Matrix4x4.Translate(localPosition);
    }

    public readonly Matrix4x4 GetTransformRoadCenter()
    {
        BlockBounds bounds = GetBounds();
        return GetTransform(new Vector3((bounds.GetRoadLeft(_time) + bounds.GetRoadRight(_time)) * 0.5f, 0f, 0f));
    }

    public readonly Vector3 Transform(Vector3 position) => GetTransform(position).GetPosition();

    /// <summary>Returns the width of the road.</summary>
    public readonly float GetRoadScale()
    {
        GetRoadLeftRight(out Vector3 left, out Vector3 right);
        return Vector3.Distance(left, right);
    }

    /// <summary>
    /// Returns the transform at a point of the curve, with the width scale and the roll of the road. The axis of the roll is at the height of
    /// `localPosition`.
    /// </summary>
    private static Matrix4x4 GetTransform(SplineVertex a, SplineVertex b, float time, Vector3 localPosition)
    {
        Quaternion roll = Quaternion.AngleAxis(Utils.Lerp(a.RollAngle, b.RollAngle, time) * Constants.RadToDeg, Vector3.Forward);
        var stretch = new Vector3(Utils.Lerp(a.WidthRatio, b.WidthRatio, time), 1f, 1f);
        Vector3 height = Vector3.Up * localPosition.Y;
        return Spline.GetBezier(a, b).GetTransform(time)
            * Matrix4x4.Translate(height)
            * Matrix4x4.Compose(Vector3.Back * localPosition.Z, roll, stretch)
            * Matrix4x4.Translate(-height);
    }

    private readonly (SplineVertex, SplineVertex) GetEnds() =>
        _subSpline is null ? (_block.VertexIn, _block.VertexOut) : (_subSpline.GetVertex(_subIndex), _subSpline.GetVertex(_subIndex + 1));
}
