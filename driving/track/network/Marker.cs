namespace Zorvik.TrackNetwork;

/// <summary>
/// A band across the road that marks the start, the finish or a checkpoint. Its position along the track is given as a time from 0 to 1.
/// </summary>
public sealed class Marker
{
    public enum MarkerState
    {
        Start = 0,
        End = 1,
        CheckPoint = 2,
    }

    private MarkerState _state;
    private float _sizeInMeters = 5f;
    private float _time;
    private float _metersToTime = 1f;
    private bool _found;

    public float Time
    {
        get => _time;
        set => _time = value;
    }

    public MarkerState State => _state;

    /// <summary>The factor that converts metres of road near the marker to time along the track.</summary>
    public float MetersToTime => _metersToTime;

    /// <summary>Whether the marker lies between the samples that were passed in.</summary>
    public bool IsFound => _found;

    /// <summary>The corners of the band on the road's edges: A at its beginning, B at its end.</summary>
    public Vector3 LeftPositionA { get; private set; }
    public Vector3 RightPositionA { get; private set; }
    public Vector3 LeftPositionB { get; private set; }
    public Vector3 RightPositionB { get; private set; }

    public void Setup(float time, float sizeInMeters, MarkerState state)
    {
        _time = time;
        _sizeInMeters = sizeInMeters;
        _state = state;
        _found = false;
        RightPositionB = Vector3.Zero;
        LeftPositionB = Vector3.Zero;
        RightPositionA = Vector3.Zero;
        LeftPositionA = Vector3.Zero;
    }

    /// <summary>Places the marker if it lies between two samples of the road's edges. It is placed only once.</summary>
    public bool TryIntegrateMarker(
        Vector3 leftRoadA,
        Vector3 rightRoadA,
        float globalTimeA,
        Vector3 leftRoadB,
        Vector3 rightRoadB,
        float globalTimeB,
        bool reverse
    )
    {
        if (_found || !_time.IsContained(globalTimeA, globalTimeB))
            return false;
        float span = globalTimeB - globalTimeA;
        float ratio = span > 0f ? (_time - globalTimeA) / span : 0f;
        if (reverse)
            SetPosition(leftRoadB, rightRoadB, leftRoadA, rightRoadA, 1f - ratio);
        else
            SetPosition(leftRoadA, rightRoadA, leftRoadB, rightRoadB, ratio);
        _metersToTime = MathF.Abs(span) / (leftRoadA - leftRoadB).Length;
        _found = true;
        return true;
    }

    /// <summary>Places the marker if it lies between any two adjacent samples. <see cref="IsFound"/> contains the result.</summary>
    /// <param name="vertices">The left and right edges, alternating.</param>
    public void TryIntegrateMarker(Vector3[] vertices, float[] globalTimes, bool reverse)
    {
        for (int i = 0; 2 * i + 3 < vertices.Length && !_found; i++)
        {
            TryIntegrateMarker(
                vertices[2 * i],
                vertices[2 * i + 1],
                globalTimes[i],
                vertices[2 * i + 2],
                vertices[2 * i + 3],
                globalTimes[i + 1],
                reverse
            );
        }
    }

    public void SetPosition(Vector3 leftRoadA, Vector3 rightRoadA, Vector3 leftRoadB, Vector3 rightRoadB, float ratio)
    {
        Vector3 left = Vector3.LerpUnclamped(leftRoadA, leftRoadB, ratio);
        Vector3 right = Vector3.LerpUnclamped(rightRoadA, rightRoadB, ratio);
        Vector3 alongLeft = (leftRoadB - leftRoadA).Normalized * (_sizeInMeters * 0.5f);
        Vector3 alongRight = (rightRoadB - rightRoadA).Normalized * (_sizeInMeters * 0.5f);
        LeftPositionA = left - alongLeft;
        LeftPositionB = left + alongLeft;
        RightPositionA = right - alongRight;
        RightPositionB = right + alongRight;
    }
}
