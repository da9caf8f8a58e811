using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Drives one car.</summary>
public abstract class IStatesAiBehaviour : IAiBehaviour
{
    public abstract float EnginePedalPosition { get; }
    public abstract float HandBrakePosition { get; }
    public abstract float BrakingControlPedalPosition { get; }
    public abstract float SteeringControlPosition { get; }

    /// <summary>It sees the other cars.</summary>
    public abstract bool IsReady();

    /// <summary>In m/s.</summary>
    public abstract float GetRequestedVelocity();

    public abstract void UpdateTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage);
    public abstract void OnReceiveTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage);
    public abstract float ComputeAnticipatedMaxVelocity(float deltaTime);
    public abstract bool TryUpdateControls(float lateralDeviationPreservationCoefficient, bool hasRandomLateralDeviation, float deltaTime);
    public abstract void Destroy();
}
