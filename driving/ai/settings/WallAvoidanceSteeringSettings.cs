using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>
/// Settings for a car that is about to leave the road. It steers harder if it is steering away from the edge, and less if it is steering towards the
/// edge. Distances are metres beyond the edge.
/// </summary>
public sealed class WallAvoidanceSteeringSettings
{
    /// <summary>Seconds for which the car's position is predicted.</summary>
    [DtdSerializeField]
    internal float _wallAnticipationTime = 0.3f;

    // The outer edge is the one that the car steers away from. The inner edge is the one that it steers towards.
    [DtdSerializeField]
    internal Vector2 _outerWallAvoidanceDistanceRange = new(0f, 1f);

    [DtdSerializeField]
    internal Vector2 _outerWallAvoidanceSteeringCoefRange = new(1f, 3f);

    [DtdSerializeField]
    internal Vector2 _innerWallAvoidanceDistanceRange = new(0f, 1f);

    [DtdSerializeField]
    internal Vector2 _innerWallAvoidanceSteeringCoefRange = new(1f, 0.33f);

    /// <summary>Factor on the distance from the car's centre to its nose. Used to predict the distances to the edges.</summary>
    [DtdSerializeField]
    internal float _vehicleNoseOffsetCoef = 1.2f;

    /// <summary>Factors on the car's speed while it steers away from the outer edge.</summary>
    [DtdSerializeField]
    internal Vector2 _outerWallAvoidanceSlowDownCoefRange = new(1f, 0.7f);

    public float WallAnticipationTime => _wallAnticipationTime;
    public Vector2 OuterWallAvoidanceDistanceRange => _outerWallAvoidanceDistanceRange;
    public Vector2 OuterWallAvoidanceSteeringCoefRange => _outerWallAvoidanceSteeringCoefRange;
    public Vector2 InnerWallAvoidanceDistanceRange => _innerWallAvoidanceDistanceRange;
    public Vector2 InnerWallAvoidanceSteeringCoefRange => _innerWallAvoidanceSteeringCoefRange;
    public float VehicleNoseOffsetCoef => _vehicleNoseOffsetCoef;
    public Vector2 OuterWallAvoidanceSlowDownCoefRange => _outerWallAvoidanceSlowDownCoefRange;
}
