namespace Zorvik.TrackNetwork;

/// <summary>The result of a walk along the racing line. Create it with <see cref="From"/>.</summary>
public struct RacingLineWalk
{
    /// <summary>The end of the walk: an item, and a position between it and a neighbour.</summary>
    public RacingLineItem? Item;
    public float LerpCoefficient;

    /// <summary>The first braking point on the way, including the start.</summary>
    public RacingLineItem? NextBrakingPointItem;

    /// <summary>
    /// Radius of the sharpest bend and its distance from the start, in metres. The next two fields describe crests: the radius of the sharpest one,
    /// but the distance of the last one.
    /// </summary>
    public float MinSignedCurvatureRadius, MinSignedCurvatureRadiusDistance;
    public float MaxNegativeSlopeRadius, MaxNegativeSlopeRadiusDistance;

    public static RacingLineWalk From(RacingLineItem item, float lerpCoefficient) => new()
    {
        Item = item,
        LerpCoefficient = lerpCoefficient,
        MinSignedCurvatureRadius = float.MaxValue,
        MaxNegativeSlopeRadius = float.MinValue,
    };
}
