namespace Zorvik.Vehicle;

/// <summary>How one opponent moves and stands, seen from a vehicle.</summary>
public struct OpponentRaceData
{
    /// <summary>Stands for nobody.</summary>
    public static readonly OpponentRaceData Null = default;

    public Dynamics? Dynamics { get; set; }
    public readonly bool IsHero => Dynamics is { IsHero: true };

    /// <summary>The opponent has reached the start line.</summary>
    public bool IsValid { get; set; }
    public float LongitudinalVelocity { get; set; }

    /// <summary>The opponent's minus the own one, in the own axes; likewise the next two.</summary>
    public Vector3 LocalRelativeVelocity { get; set; }
    public float SteeringControlPosition { get; set; }
    public float RacingLineLateralDeviation { get; set; }

    /// <summary>Metres along the line between the two vehicles' nearest ends, above zero when the opponent is ahead.</summary>
    public float RacingLineLapDistanceOffset { get; set; }

    /// <summary>The two vehicles' boxes are in each other.</summary>
    public bool IsOverlapping { get; set; }

    /// <summary>Seen in the own axes: the gap between the boxes, and the share of the own box that the other covers.</summary>
    public Vector3 LocalOffset { get; set; }
    public Vector3 LocalOverlappingCoefficient { get; set; }
}
