namespace Zorvik.TrackNetwork;

/// <summary>
/// Treats the nodes of a road as beads that are connected by springs. Each step moves the last bead to the first, and the other beads follow.
/// </summary>
public sealed class Beads
{
    private const int Rounds = 10;

    private readonly Vector3[] _positions;
    private readonly Vector3[] _previousPositions;
    private readonly Vector3 _center;
    private readonly bool _pinsAlways;

    // The initial distances of each bead: to the next bead, to the bead after that, and to the centre of all beads.
    private readonly float[] _restLengths;
    private readonly float[] _restLengths2;
    private readonly float[] _radiusRestLengths;

    /// <param name="pinsAlways">
    /// Whether the last bead stays on the first while the distances across two segments are corrected. If false, this correction can separate them
    /// again.
    /// </param>
    public Beads(Vector3[] positions, bool pinsAlways)
    {
        _positions = positions;
        _previousPositions = [.. positions];
        _pinsAlways = pinsAlways;
        _center = ComputeCenter(positions);
        _restLengths = MeasureLengths(1);
        _restLengths2 = MeasureLengths(2);
        _radiusRestLengths = [.. positions.Select(position => Vector3.Distance(position, _center))];
    }

    public IReadOnlyList<Vector3> Positions => _positions;

    public static Vector3 ComputeCenter(IReadOnlyList<Vector3> positions) =>
        positions.Aggregate(Vector3.Zero, static (sum, position) => sum + position) / positions.Count;

    /// <param name="turn">
    /// Called for each segment that turned in the previous step, with the index of the segment's first bead and the rotation.
    /// </param>
    public void CloseTrack(Action<int, Quaternion> turn)
    {
        for (int i = 0; i + 1 < _positions.Length; i++)
        {
            Vector3 before = _previousPositions[i + 1] - _previousPositions[i];
            Vector3 now = _positions[i + 1] - _positions[i];
            if (before != now && before != Vector3.Zero && now != Vector3.Zero)
                turn(i, Quaternion.FromToRotation(before.Normalized, now.Normalized));
        }
        for (int i = 0; i < _positions.Length; i++)
        {
            Vector3 position = _positions[i];
            _positions[i] = 2f * position - _previousPositions[i];
            _previousPositions[i] = position;
        }
        for (int round = 0; round < Rounds; round++)
        {
            for (int i = 1; i < _positions.Length; i++)
                _positions[i] += Correct(_positions[i], _center, _radiusRestLengths[i]);
            Pull(1, _restLengths, pins: true);
            Pull(2, _restLengths2, _pinsAlways);
        }
    }

    private float[] MeasureLengths(int next) =>
        [.. Enumerable.Range(0, _positions.Length - next).Select(i => Vector3.Distance(_positions[i], _positions[i + next]))];

    /// <summary>Corrects the distances between beads. The first bead never moves.</summary>
    private void Pull(int next, float[] lengths, bool pins)
    {
        for (int i = 0; i < lengths.Length; i++)
        {
            Vector3 correction = Correct(_positions[i], _positions[i + next], lengths[i]);
            if (i > 0)
                _positions[i] += correction;
            if (pins && i + next == _positions.Length - 1)
                _positions[^1] = _positions[0];
            else
                _positions[i + next] -= correction;
        }
    }

    /// <summary>Returns half of the movement that brings two beads to the given distance.</summary>
    private static Vector3 Correct(Vector3 from, Vector3 to, float length)
    {
        Vector3 way = to - from;
        float distance = way.Length;
        return distance > 0f ? way * (0.5f * (distance - length) / distance) : Vector3.Zero;
    }
}
