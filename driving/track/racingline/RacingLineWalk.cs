namespace Zorvik.TrackNetwork;

/// <summary>The result of a walk along the racing line. Create it with <see cref="From"/>.</summary>
public struct RacingLineWalk
{
    /// <summary>
    /// The end of the walk: an item, and the share of the way from it to the next item (up to 1) or to the previous item (down to -1).
    /// </summary>
    public RacingLineItem? Item;
    public float LerpCoefficient;

    /// <summary>The first braking point on the way, including the start.</summary>
    public RacingLineItem? NextBrakingPointItem;

    // Radius of the sharpest bend and its distance from the start, in metres.
    public float MinSignedCurvatureRadius;
    public float MinSignedCurvatureRadiusDistance;

    // Radius of the sharpest crest, as a negative value, and the distance from the start to the last crest, which may be a different one. In metres.
    public float MaxNegativeSlopeRadius;
    public float MaxNegativeSlopeRadiusDistance;

    public static RacingLineWalk From(RacingLineItem item, float lerpCoefficient) =>
        new()
        {
            Item = item,
            LerpCoefficient = lerpCoefficient,
            MinSignedCurvatureRadius = float.MaxValue,
            MaxNegativeSlopeRadius = float.MinValue,
        };
}
