namespace Zorvik.Vehicle;

/// <summary>How one opponent moves and stands, seen from a vehicle.</summary>
public class OpponentRaceData
{
    public Dynamics? Dynamics { get; set; }
    public bool IsValid { get; set; }
    public float LongitudinalVelocity { get; set; }
    public Vector3 LocalRelativeVelocity { get; set; }
    public float SteeringControlPosition { get; set; }
    public float RacingLineLateralDeviation { get; set; }
    public float RacingLineLapDistanceOffset { get; set; }

    /// <summary>The two vehicles' boxes are in each other.</summary>
    public bool IsOverlapping { get; set; }
    public Vector3 LocalOffset { get; set; }
    public Vector3 LocalOverlappingCoefficient { get; set; }
}
