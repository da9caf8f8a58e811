namespace Zorvik.TrackCommon;

/// <summary>Some sharp places of a spline in a row that bend to the same side.</summary>
public sealed class SplineTurn
{
    /// <summary>How far the whole turn turns, in degrees; positive to the left.</summary>
    public float AverageAngle { get; set; }

    /// <summary>In metres.</summary>
    public float Length { get; set; }

    // The numbers of the turn's first and last piece of the spline.

    public int FirstIndex { get; set; }
    public int LastIndex { get; set; }

    /// <summary>Places along the turn, and for each the middle of the circle that it lies on.</summary>
    public List<Vector3> v1 { get; } = [];
    public List<Vector3> v2 { get; } = [];
}
