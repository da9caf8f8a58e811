namespace Zorvik.TrackNetwork;

/// <summary>Converts distances along a path, in metres, to an arc and the time on its curve, from 0 to 1.</summary>
public sealed class LinearPath<TNode, TArc> where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc>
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
    /// Returns the time on an arc, in the arc's own direction, at a distance from the start of the path. Distances outside the path, even negative
    /// ones, return the path's end.
    /// </summary>
    public float GetLinearTime(float distance, out int arcIndex)
    {
        for (arcIndex = 0; distance >= 0f && arcIndex < _arcLengths.Length; arcIndex++)
        {
            float length = _arcLengths[arcIndex].Length;
            if (distance < length) return _arcLengths[arcIndex].GetLinearTime(_path.IsReversed(arcIndex) ? length - distance : distance);
            distance -= length;
        }
        arcIndex = _arcLengths.Length - 1;
        return _path.IsReversed(arcIndex) ? 0f : 1f;
    }

    /// <summary>Returns the position at a distance as the arc's index plus the time on the arc.</summary>
    public float GetLinearTime(float distance) => GetLinearTime(distance, out int arcIndex) + arcIndex;
}
