namespace Zorvik.Common;

/// <summary>A cubic Bézier curve from P1 at time 0 to P4 at time 1. Other times continue the curve beyond its ends.</summary>
public readonly struct Bezier
{
    private readonly Vector3 _p1;
    private readonly Vector3 _p2;
    private readonly Vector3 _p3;
    private readonly Vector3 _p4;

    // Position = coef1 t³ + coef2 t² + coef3 t + p1. coef13 and coef22 are for the tangent.
    private readonly Vector3 _coef1;
    private readonly Vector3 _coef2;
    private readonly Vector3 _coef3;
    private readonly Vector3 _coef13;
    private readonly Vector3 _coef22;

    public Bezier(Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4)
    {
        _p1 = p1;
        _p2 = p2;
        _p3 = p3;
        _p4 = p4;
        _coef1 = p4 - 3f * p3 + 3f * p2 - p1;
        _coef2 = 3f * p3 - 6f * p2 + 3f * p1;
        _coef3 = 3f * p2 - 3f * p1;
        _coef13 = 3f * _coef1;
        _coef22 = 2f * _coef2;
    }

    public Vector3 P1 => _p1;
    public Vector3 P2 => _p2;
    public Vector3 P3 => _p3;
    public Vector3 P4 => _p4;

    public Vector3 GetPosition(float time)
    {
        float square = time * time;
        return _coef1 * (square * time) + _coef2 * square + _coef3 * time + _p1;
    }

    /// <summary>Returns the unit direction of travel, or zero where the derivative is zero.</summary>
    public Vector3 GetTangent(float time) => (_coef13 * (time * time) + _coef22 * time + _coef3).Normalized;

    /// <summary>Sets the matrix to the position and direction at a time, with the up axis as vertical as possible.</summary>
    public void GetTransform(ref Matrix4x4 matrix, float time) => matrix.SetLookAt(GetTangent(time), GetPosition(time));

    public Matrix4x4 GetTransform(float time)
    {
        Matrix4x4 matrix = Matrix4x4.Identity;
        GetTransform(ref matrix, time);
        return matrix;
    }

    public Vector3 GetDerivate(float t)
    {
        float square = t * t;
        return _p1 * (6f * t - 3f - 3f * square) + _p2 * (3f - 12f * t + 9f * square) + _p3 * (6f * t - 9f * square) + _p4 * (3f * square);
    }

    public Vector3 GetSecondDerivate(float t) => _p1 * (6f - 6f * t) + _p2 * (18f * t - 12f) + _p3 * (6f - 18f * t) + _p4 * (6f * t);

    /// <summary>
    /// Returns the curvature radius seen from above. It is positive in left-hand bends, negative in right-hand bends, and infinite on straights.
    /// </summary>
    public float GetCurvatureRadiusXZ(float t)
    {
        Vector3 first = GetDerivate(t);
        Vector3 second = GetSecondDerivate(t);
        return MathF.Sqrt(MathF.Pow(first.X * first.X + first.Z * first.Z, 3f)) / (first.X * second.Z - first.Z * second.X);
    }

    /// <summary>Approximates the length as the sum of the distances between points on the curve.</summary>
    public float ComputeLength(int iterationCount)
    {
        if (iterationCount < 1)
            return 0f;
        float step = 1f / iterationCount;
        float time = step;
        float length = 0f;
        Vector3 previous = GetPosition(0f);
        for (int i = 0; i < iterationCount; i++, time += step)
        {
            Vector3 current = GetPosition(time);
            length += (current - previous).Length;
            previous = current;
        }
        return length;
    }

    /// <summary>Returns the time at which the curve is nearest to a point. More iterations give a more exact result.</summary>
    public float ComputeNearestTime(Vector3 point, out float squaredDistance, int iterationCount)
    {
        if (!TryFindNearest(point, iterationCount, out float nearest, out squaredDistance, out _) && iterationCount > 1)
            squaredDistance = (_p1 - point).SquareLength;
        return nearest;
    }

    /// <summary>Finds the time at which the curve is nearest to a point. Returns false if all samples are at the same position.</summary>
    /// <param name="length">The approximate distance along the curve from its start to the nearest point.</param>
    internal bool TryFindNearest(Vector3 point, int iterationCount, out float nearest, out float squaredDistance, out float length)
    {
        nearest = 0f;
        squaredDistance = 0f;
        length = 0f;
        bool isFound = false;
        float step = 1f / (iterationCount - 1);
        float previousTime = 0f;
        float previousLength = 0f;
        Vector3 previous = GetPosition(0f);
        for (int i = 1; i < iterationCount; i++)
        {
            float currentTime = step * i;
            Vector3 current = GetPosition(currentTime);
            Vector3 chord = current - previous;
            float chordLength = chord.Length;
            if (chordLength > 0f)
            {
                float inverse = 1f / chordLength;
                Vector3 direction = chord * inverse;
                float along = (Vector3.Dot(direction, point) - Vector3.Dot(direction, previous)) * inverse;
                float time = Maths.Lerp(previousTime, currentTime, along);
                float square = (GetPosition(time) - point).SquareLength;
                if (!isFound || square < squaredDistance)
                {
                    squaredDistance = square;
                    nearest = time;
                    length = previousLength + chordLength * Maths.Clamp01(along);
                    isFound = true;
                }
            }
            previous = current;
            previousTime = currentTime;
            previousLength += chordLength;
        }
        return isFound;
    }
}
