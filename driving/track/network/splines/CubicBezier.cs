namespace Zorvik.TrackNetwork;

/// <summary>
/// A cubic Bézier curve, for example the centre line of a road. Time runs from 0 to 1. A higher `iterationCount` makes results more precise.
/// </summary>
public readonly struct CubicBezier(Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4)
{
    private readonly Bezier _curve = new(p1, p2, p3, p4);

    public static implicit operator CubicBezier(in Bezier curve) => new(curve.P1, curve.P2, curve.P3, curve.P4);

    public Vector3 GetPosition(float time) => _curve.GetPosition(time);

    public Vector3 GetTangent(float time) => _curve.GetTangent(time);

    public Matrix4x4 GetTransform(float time) => _curve.GetTransform(time);

    public void GetTransform(ref Matrix4x4 matrix, float time) => _curve.GetTransform(ref matrix, time);

    public Vector3 GetDerivate(float t) => _curve.GetDerivate(t);

    public Vector3 GetSecondDerivate(float t) => _curve.GetSecondDerivate(t);

    /// <summary>Returns the curvature radius seen from above: positive in a left-hand bend, infinite on a straight.</summary>
    public float GetCurvatureRadiusXZ(float t) => _curve.GetCurvatureRadiusXZ(t);

    /// <summary>Does the same as <see cref="GetPosition"/>, but without precomputed coefficients.</summary>
    public Vector3 GetPointByParameter(float t)
    {
        Vector3 c = 3f * (_curve.P2 - _curve.P1);
        Vector3 b = 3f * (_curve.P3 - _curve.P2) - c;
        Vector3 a = _curve.P4 - _curve.P1 - c - b;
        return a * (t * t * t) + b * (t * t) + c * t + _curve.P1;
    }

    /// <summary>Bends a point of a straight model along the curve. Z runs along the model, from 0 to `zLength`.</summary>
    public Vector3 DeformPointZAxis(Vector3 point, float zLength) =>
        GetTransform(point.Z / zLength).MultiplyPoint3x4(new Vector3(point.X, point.Y, 0f));

    public float ComputeLength(int iterationCount)
    {
        float length = 0f;
        Vector3 previous = GetPosition(0f);
        for (int i = 1; i < iterationCount; i++)
        {
            Vector3 current = GetPosition(i / (iterationCount - 1f));
            length += (current - previous).Length;
            previous = current;
        }
        return length;
    }

    /// <summary>Returns the length seen from above. The number of chords equals the number of iterations.</summary>
    public float ComputeLengthYAxis(int iterationCount)
    {
        float length = 0f;
        float step = 1f / iterationCount;
        float time = step;
        Vector3 previous = GetPosition(0f);
        for (int i = 0; i < iterationCount; i++, time += step)
        {
            Vector3 current = GetPosition(time);
            length += ((current - previous) with { Y = 0f }).Length;
            previous = current;
        }
        return length;
    }

    /// <summary>Returns the length of the curve from its start to a time.</summary>
    public float ComputeTimeToLength(float time, int iterationCount)
    {
        float step = 1f / (iterationCount - 1);
        float length = 0f;
        Vector3 previous = GetPosition(0f);
        for (int i = 1; i < iterationCount; i++)
        {
            float currentTime = step * i;
            Vector3 current = GetPosition(currentTime);
            float chord = (current - previous).Length;
            if (currentTime >= time)
                return Maths.Lerp(length + chord, length, (currentTime - time) / step);
            length += chord;
            previous = current;
        }
        return length;
    }

    /// <summary>Returns the time at which the curve is nearest to a point.</summary>
    /// <param name="squaredDistance">float.MaxValue if the curve has no length.</param>
    /// <param name="length">The distance along the curve from its start to the nearest position.</param>
    public float ComputeNearestTime(Vector3 point, out float squaredDistance, out float length, int iterationCount)
    {
        bool isFound = _curve.TryFindNearest(point, iterationCount, out float time, out squaredDistance, out length);
        if (!isFound)
            squaredDistance = float.MaxValue;
        return time;
    }
}
