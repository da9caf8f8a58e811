using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>
/// Steers harder away from the edge of the road that a car would leave over, and less towards it. Distances are metres beyond the edge.
/// </summary>
public sealed class WallAvoidanceSteeringSettings
{
    /// <summary>How far the car is thought ahead, in seconds.</summary>
    [DtdSerializeField] internal float _wallAnticipationTime = 0.3f;

    // The outer edge is the one that the car steers away from.
    [DtdSerializeField] internal Vector2 _outerWallAvoidanceDistanceRange = new(0f, 1f);
    [DtdSerializeField] internal Vector2 _outerWallAvoidanceSteeringCoefRange = new(1f, 3f);
    [DtdSerializeField] internal Vector2 _innerWallAvoidanceDistanceRange = new(0f, 1f);
    [DtdSerializeField] internal Vector2 _innerWallAvoidanceSteeringCoefRange = new(1f, 0.33f);

    /// <summary>How far ahead the car's nose is taken to be: so many times the way to it from the car's middle.</summary>
    [DtdSerializeField] internal float _vehicleNoseOffsetCoef = 1.2f;

    /// <summary>What is left of the speed while the car steers away from the outer wall, as a share.</summary>
    [DtdSerializeField] internal Vector2 _outerWallAvoidanceSlowDownCoefRange = new(1f, 0.7f);

    public float WallAnticipationTime => _wallAnticipationTime;
    public Vector2 OuterWallAvoidanceDistanceRange => _outerWallAvoidanceDistanceRange;
    public Vector2 OuterWallAvoidanceSteeringCoefRange => _outerWallAvoidanceSteeringCoefRange;
    public Vector2 InnerWallAvoidanceDistanceRange => _innerWallAvoidanceDistanceRange;
    public Vector2 InnerWallAvoidanceSteeringCoefRange => _innerWallAvoidanceSteeringCoefRange;
    public float VehicleNoseOffsetCoef => _vehicleNoseOffsetCoef;
    public Vector2 OuterWallAvoidanceSlowDownCoefRange => _outerWallAvoidanceSlowDownCoefRange;
}
