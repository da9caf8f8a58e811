namespace Zorvik.TrackCommon;

/// <summary>A part of a spline that bends sharply to one side.</summary>
public sealed class SplineTurn
{
    /// <summary>The total change of direction in degrees, not an average. Positive to the left.</summary>
    public float AverageAngle { get; set; }

    /// <summary>In metres.</summary>
    public float Length { get; set; }

    // The indices of the turn's first and last segment in the spline.

    public int FirstIndex { get; set; }
    public int LastIndex { get; set; }

    /// <summary>Points along the turn.</summary>
    public List<Vector3> v1 { get; } = [];

    /// <summary>The centre of curvature for each point in <see cref="v1"/>.</summary>
    public List<Vector3> v2 { get; } = [];
}
