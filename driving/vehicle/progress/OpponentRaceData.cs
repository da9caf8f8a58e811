namespace Zorvik.Vehicle;

/// <summary>Motion and position of an opponent relative to a vehicle.</summary>
public struct OpponentRaceData
{
    /// <summary>Stands for no opponent.</summary>
    public static readonly OpponentRaceData Null = default;

    public Dynamics? Dynamics { get; set; }
    public readonly bool IsHero => Dynamics is { IsHero: true };

    /// <summary>Whether the opponent exists and has reached the start line.</summary>
    public bool IsValid { get; set; }
    public float LongitudinalVelocity { get; set; }

    /// <summary>Velocity relative to the vehicle, in the vehicle's axes.</summary>
    public Vector3 LocalRelativeVelocity { get; set; }
    public float SteeringControlPosition { get; set; }

    /// <summary>
    /// The opponent's distance from the racing line minus the vehicle's, in metres. Both distances are positive to the right of the line.
    /// </summary>
    public float RacingLineLateralDeviation { get; set; }

    /// <summary>
    /// Gap between both vehicles along the racing line, in metres. Positive if the opponent is ahead. While the vehicles are side by side, the sign
    /// is reversed.
    /// </summary>
    public float RacingLineLapDistanceOffset { get; set; }

    /// <summary>Whether the bounding boxes of both vehicles overlap.</summary>
    public bool IsOverlapping { get; set; }

    /// <summary>
    /// Gap between the bounding boxes along each of the vehicle's axes, in metres. 0 along axes on which they overlap. Negative if the
    /// opponent is to the left, below or behind.
    /// </summary>
    public Vector3 LocalOffset { get; set; }

    /// <summary>
    /// Fraction of the vehicle's bounding box that the opponent covers along each of the vehicle's axes. 0 along axes with a gap. Negative if the
    /// opponent is farther left, lower or farther back.
    /// </summary>
    public Vector3 LocalOverlappingCoefficient { get; set; }
}
