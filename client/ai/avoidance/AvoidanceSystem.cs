using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>How a driver sees the other cars.</summary>
public sealed class AvoidanceSystem
{
    private static readonly Vector2 _unknown = new(float.MaxValue, float.MaxValue);

    private readonly RaceAvoidanceSettings _raceAvoidanceSettings;

    // The car, in metres, with some room at its sides.
    private readonly Bounds _vehicleBounds;

    public AvoidanceSystem(
        IStatesAiBehaviour aiBehaviour, RaceAvoidanceSettings raceAvoidanceSettings, AvoidanceMapSettings avoidanceMapSettings)
    {
        _raceAvoidanceSettings = raceAvoidanceSettings;
        _vehicleBounds = aiBehaviour.Dynamics.Collider.LocalBounds;
    }

    /// <summary>Where the cars will be.</summary>
    public AiExtrapolationDataContainer? AiExtrapolationDataContainer { get; set; }

    public float VehicleWidth => _vehicleBounds.Size.X + 0.8f;
    public float VehicleHalfWidth => VehicleWidth * 0.5f;
    public float VehicleLength => _vehicleBounds.Size.Z;
    public float VehicleHalfLength => VehicleLength * 0.5f;
    public float NoseLocalDistanceFromPivot => _vehicleBounds.Center.Z + _vehicleBounds.Extents.Z;

    /// <summary>Metres that stay free beside another car.</summary>
    public float LateralMinSafetyDistance => _raceAvoidanceSettings.LateralSafetyDistance;

    /// <summary>None when nobody is in the way.</summary>
    public OpponentAvoidanceData? FollowedOpponent => null;

    /// <summary>In m/s.</summary>
    public float FollowSpeed => float.MaxValue;

    /// <summary>Metres to the nearest car alongside: on the left, and on the right.</summary>
    public Vector2 LateralOpponentsDistances => _unknown;

    public bool IsReady() => false;

    /// <summary>Begins anew.</summary>
    public void Start()
    {
    }

    public void InitAvoidanceData(bool reset)
    {
    }

    public void TryPrepareAvoidanceData() => InitAvoidanceData(reset: false);

    /// <summary>Looks around, when it is time for it.</summary>
    /// <param name="time">In seconds of the driver's clock.</param>
    /// <param name="maxBrakingDecelerationCoef">The share of his brakes that the driver would use.</param>
    public void TryUpdateMaps(float time, float maxBrakingDecelerationCoef)
    {
    }

    /// <summary>Looks for free road around the car. False without any.</summary>
    /// <param name="leftDistance">Metres to keep from the left border; 0 when that side is free.</param>
    /// <param name="lateralAvoidance">Someone is alongside.</param>
    public bool FindPathCorridor(int mapIndex, float pathMinAvoidanceInfluence,
        out float leftDistance, out float rightDistance, out bool lateralAvoidance)
    {
        (leftDistance, rightDistance, lateralAvoidance) = (0f, 0f, false);
        return false;
    }

    public void GetLateralOpponents(int mapIndex, out Dynamics? leftLateralOpponent, out Dynamics? rightLateralOpponent) =>
        leftLateralOpponent = rightLateralOpponent = null;

    /// <param name="time">In seconds of the driver's clock.</param>
    public bool IsExtrapolationDataRequired(float time) => false;

    public void AddDynamicsToIgnoreAvoidanceList(Dynamics dynamics)
    {
    }

    public void RemoveDynamicsToIgnoreAvoidanceList(Dynamics dynamics)
    {
    }

    public void Delete()
    {
    }
}
