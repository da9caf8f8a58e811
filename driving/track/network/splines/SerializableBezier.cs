namespace Zorvik.TrackNetwork;

/// <summary>A Bézier curve that is stored with the object to which it belongs.</summary>
[Storable]
public sealed class SerializableBezier
{
    /// <summary>In square metres.</summary>
    private const float MaxSquareDistance = 9999999f;

    [Authored]
    internal Vector3 _p1;

    [Authored]
    internal Vector3 _p2;

    [Authored]
    internal Vector3 _p3;

    [Authored]
    internal Vector3 _p4;

    public SerializableBezier() { }

    public SerializableBezier(Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4)
    {
        _p1 = p1;
        _p2 = p2;
        _p3 = p3;
        _p4 = p4;
    }

    public Vector3 P1 => _p1;
    public Vector3 P2 => _p2;
    public Vector3 P3 => _p3;
    public Vector3 P4 => _p4;

    private Bezier Curve => new(_p1, _p2, _p3, _p4);

    public Vector3 GetPosition(float time) => Curve.GetPosition(time);

    public Vector3 GetTangent(float time) => Curve.GetTangent(time);

    /// <inheritdoc cref="Bezier.ComputeLength"/>
    public float ComputeLength(int iterationCount) => Curve.ComputeLength(iterationCount);

    /// <summary>Returns the time at which the curve is nearest to a point, or 0 if the point is too far away.</summary>
    public float ComputeNearestTime(Vector3 point, out float squaredDistance, int iterationCount)
    {
        float time = Curve.ComputeNearestTime(point, out squaredDistance, iterationCount);
        if (iterationCount > 1 && squaredDistance < MaxSquareDistance)
            return time;
        squaredDistance = MaxSquareDistance;
        return 0f;
    }

    /// <summary>
    /// Returns the time at which the curve crosses the line from `origin` towards `point`. Seen from above, the curve must run clockwise around
    /// `origin`.
    /// </summary>
    public float GetSegmentIntersectionTime(Vector3 point, Vector3 origin, Vector3 upVec, int iterationCount)
    {
        Bezier curve = Curve;
        Vector3 direction = (point - origin).Normalized;
        float low = 0f;
        float high = 1f;
        float time = 0.5f;
        for (int i = 1; i < iterationCount; i++)
        {
            float side = Vector3.Dot(upVec, Vector3.Cross((curve.GetPosition(time) - origin).Normalized, direction));
            if (side == 0f)
                break;
            if (side < 0f)
                high = time;
            else
                low = time;
            time = (low + high) * 0.5f;
        }
        return time;
    }
}
