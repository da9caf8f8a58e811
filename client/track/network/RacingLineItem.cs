namespace Zorvik.TrackNetwork;

/// <summary>One piece of the racing line.</summary>
public abstract class RacingLineItem
{
    public abstract Vector3 Position { get; }
    public abstract Vector3 Right { get; }

    /// <summary>The outermost points that can be driven on, left and right of here.</summary>
    public abstract Vector3 ExtremeLeftPosition { get; }
    public abstract Vector3 ExtremeRightPosition { get; }

    /// <summary>Looks along the line; 0 is the start of this piece.</summary>
    public abstract Quaternion GetRotation(float lerpCoefficient);
}
