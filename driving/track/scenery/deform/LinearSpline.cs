using Zorvik.TrackNetwork;

namespace Zorvik.TrackCommon;

/// <summary>
/// Converts distances along a spline to the spline's time, which counts segments (see <see cref="Spline"/>). This allows objects to move at a
/// constant speed.
/// </summary>
public sealed class LinearSpline
{
    private const int Samples = 100;

    private ArcLengths[] _arcLengths = [];
    private float _length;

    /// <summary>One entry for each segment of the spline.</summary>
    public ArcLengths[] ArcLengths => _arcLengths;

    /// <summary>In metres.</summary>
    public float Length => _length;

    public void SetSpline(Spline spline)
    {
        _arcLengths = new ArcLengths[Math.Max(0, spline.VertexCount - 1)];
        _length = 0f;
        for (int i = 0; i < _arcLengths.Length; i++)
        {
            _arcLengths[i] = new ArcLengths(spline.GetBezier(i), Samples);
            _length += _arcLengths[i].Length;
        }
    }

    /// <summary>Returns the spline's time at a distance from its start. A negative distance returns the time of the spline's end.</summary>
    public float GetLinearTime(float distance)
    {
        float start = 0f;
        for (int i = 0; i < _arcLengths.Length; i++)
        {
            float along = distance - start;
            if (along >= 0f && along < _arcLengths[i].Length)
                return i + _arcLengths[i].GetLinearTime(along);
            start += _arcLengths[i].Length;
        }
        return _arcLengths.Length;
    }
}
