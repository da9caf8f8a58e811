namespace Zorvik.TrackNetwork;

/// <summary>Finds positions by their distance along a path. Distances are in metres. The time on an arc runs from 0 to 1.</summary>
public sealed class LinearPath<TNode, TArc>
    where TNode : SplineNode<TNode, TArc>, new()
    where TArc : SplineArc<TNode, TArc>
{
    private readonly Path<TNode, TArc> _path;
    private readonly ArcLengths[] _arcLengths;
    private readonly float _length;

    /// <param name="resolution">The number of samples per arc.</param>
    public LinearPath(Path<TNode, TArc> path, int resolution)
    {
        _path = path;
        _arcLengths = new ArcLengths[path.Arcs.Count];
        for (int i = 0; i < _arcLengths.Length; i++)
        {
            _arcLengths[i] = new ArcLengths(path.Arcs[i].GetBezier(), resolution);
            _length += _arcLengths[i].Length;
        }
    }

    public ArcLengths[] ArcLengths => _arcLengths;
    public float Length => _length;

    /// <summary>
    /// Finds the arc at a distance from the start of the path, and returns the time on the arc. Negative distances and distances beyond the path
    /// return the end of the path.
    /// </summary>
    public float GetLinearTime(float distance, out int arcIndex)
    {
        for (arcIndex = 0; distance >= 0f && arcIndex < _arcLengths.Length; arcIndex++)
        {
            float length = _arcLengths[arcIndex].Length;
            if (distance < length)
                return _arcLengths[arcIndex].GetLinearTime(_path.IsReversed(arcIndex) ? length - distance : distance);
            distance -= length;
        }
        arcIndex = _arcLengths.Length - 1;
        return _path.IsReversed(arcIndex) ? 0f : 1f;
    }

    /// <summary>Returns the position at a distance as the arc's index plus the time on the arc.</summary>
    public float GetLinearTime(float distance) => GetLinearTime(distance, out int arcIndex) + arcIndex;
}
