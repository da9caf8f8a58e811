using System.Collections;

namespace Zorvik.TrackNetwork;

/// <summary>
/// Makes a ring of a road that has come back near its start. Its joints are drawn together like beads on springs, so that each piece keeps
/// about its length and the whole its shape.
/// </summary>
public sealed class CloseTrackGenerator
{
    private const int Rounds = 10, FewestNodes = 3;

    private RoutineEx? _closeRoutine;

    public bool IsClosing => _closeRoutine is { IsDone: false };

    /// <param name="displayProgression">The track is shown after each step.</param>
    public void StartCloseTrack(Track track, int closeIterationCount, bool displayProgression) =>
        _closeRoutine = RoutineManager.Start(CloseTrackRoutine(track, closeIterationCount, displayProgression));

    public void StopCloseTrack()
    {
        if (_closeRoutine is { } running) RoutineManager.Stop(running);
        _closeRoutine = null;
    }

    public static IEnumerator CloseTrackRoutine(Track track, int closeIterationCount, bool displayProgression)
    {
        List<BlockSplineNode> nodes = [.. track.BlockSplineGraph.Nodes];
        if (nodes.Count < FewestNodes) yield break;
        var beads = new Beads(nodes);
        for (int pass = 0; pass <= closeIterationCount; pass++)
        {
            beads.Step();
            if (!displayProgression) continue;
            track.Invalidate();
            yield return null;
        }
        track.BlockSplineGraph.Weld(nodes[^1], nodes[0], postWeld: true);
        BlockSplineArc first = nodes[0].GetFirstOutwardArc()!;
        first.TryUpdateOppositeTangent(tangentIn: true, first.TangentIn);
    }

    private sealed class Beads
    {
        private readonly List<BlockSplineNode> _nodes;
        private readonly Vector3[] _positions, _previous;
        private readonly Vector3 _center;

        /// <summary>To the next bead, to the one after it, and to the middle.</summary>
        private readonly float[] _lengths, _secondLengths, _radii;

        public Beads(List<BlockSplineNode> nodes)
        {
            _nodes = nodes;
            _positions = [.. nodes.Select(static node => node.Position)];
            _previous = [.. _positions];
            _center = _positions.Aggregate(Vector3.Zero, static (sum, position) => sum + position) / nodes.Count;
            _lengths = MeasureLengths(1);
            _secondLengths = MeasureLengths(2);
            _radii = [.. _positions.Select(position => Vector3.Distance(position, _center))];
        }

        public void Step()
        {
            for (int i = 0; i + 1 < _nodes.Count; i++) TurnTangent(i);
            for (int i = 0; i < _positions.Length; i++) (_positions[i], _previous[i]) = (2f * _positions[i] - _previous[i], _positions[i]);
            for (int round = 0; round < Rounds; round++)
            {
                for (int i = 1; i < _positions.Length; i++) _positions[i] += Correct(_positions[i], _center, _radii[i]);
                Pull(1, _lengths);
                Pull(2, _secondLengths);
            }
            for (int i = 1; i < _nodes.Count; i++) _nodes[i].SetPosition(_positions[i], update: true);
        }

        private float[] MeasureLengths(int next) =>
            [.. Enumerable.Range(0, _positions.Length - next).Select(i => Vector3.Distance(_positions[i], _positions[i + next]))];

        private void TurnTangent(int i)
        {
            Vector3 before = _previous[i + 1] - _previous[i], now = _positions[i + 1] - _positions[i];
            if (before == now || before == Vector3.Zero || now == Vector3.Zero || _nodes[i].GetFirstOutwardArc() is not { } arc) return;
            arc.SetTangentIn(Quaternion.FromToRotation(before.Normalized, now.Normalized) * arc.TangentIn, update: true);
        }

        /// <summary>The first bead never moves, and the last one belongs on it.</summary>
        private void Pull(int next, float[] lengths)
        {
            for (int i = 0; i < lengths.Length; i++)
            {
                Vector3 correction = Correct(_positions[i], _positions[i + next], lengths[i]);
                if (i > 0) _positions[i] += correction;
                if (i + next == _positions.Length - 1) _positions[^1] = _positions[0];
                else _positions[i + next] -= correction;
            }
        }

        /// <summary>Half of what is missing to the right distance. Beads in one place have no direction to go.</summary>
        private static Vector3 Correct(Vector3 from, Vector3 to, float length)
        {
            Vector3 way = to - from;
            float distance = way.Length;
            return distance > 0f ? way * (0.5f * (distance - length) / distance) : Vector3.Zero;
        }
    }
}
