namespace Zorvik.TrackNetwork;

/// <summary>Where a walk along the racing line ended, and what it met on its way. Start one with <see cref="From"/>.</summary>
public struct RacingLineWalk
{
    /// <summary>The end of the walk: an item, and a place between it and a neighbour.</summary>
    public RacingLineItem? Item;
    public float LerpCoefficient;

    /// <summary>The first one on the way, the start included.</summary>
    public RacingLineItem? NextBrakingPointItem;

    /// <summary>The tightest bend and the sharpest crest, in metres, each with its distance from the start.</summary>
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
