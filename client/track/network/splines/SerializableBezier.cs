namespace Zorvik.TrackNetwork;

/// <summary>A curve that is stored with what it belongs to.</summary>
[Storable]
public sealed class SerializableBezier
{
    [Authored] internal Vector3 _p1, _p2, _p3, _p4;

    public SerializableBezier()
    {
    }

    public SerializableBezier(Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4) => (_p1, _p2, _p3, _p4) = (p1, p2, p3, p4);

    public Vector3 GetP2 => _p2;
    public Vector3 GetP3 => _p3;

    public Vector3 GetPosition(float time) => new Bezier(_p1, _p2, _p3, _p4).GetPosition(time);
    public Vector3 GetTangent(float time) => new Bezier(_p1, _p2, _p3, _p4).GetTangent(time);

    /// <summary>Where the curve meets the line from the origin towards a point. Seen from there it runs clockwise about the axis.</summary>
    public float GetSegmentIntersectionTime(Vector3 point, Vector3 origin, Vector3 upVec, int iterationCount)
    {
        var curve = new Bezier(_p1, _p2, _p3, _p4);
        Vector3 direction = (point - origin).Normalized;
        float low = 0f, high = 1f, time = 0.5f;
        for (int i = 1; i < iterationCount; i++)
        {
            float side = Vector3.Dot(upVec, Vector3.Cross((curve.GetPosition(time) - origin).Normalized, direction));
            if (side == 0f) break;
            if (side < 0f) high = time;
            else low = time;
            time = (low + high) * 0.5f;
        }
        return time;
    }
}
