namespace Zorvik.Vehicle;

/// <summary>An AI driver. Its pedal and steering positions are up to date after <see cref="TryUpdateControls"/> has returned true.</summary>
public interface IAiBehaviour
{
    float EnginePedalPosition { get; }
    float HandBrakePosition { get; }
    float BrakingControlPedalPosition { get; }
    float SteeringControlPosition { get; }

    void UpdateTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage);
    void OnReceiveTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage);
    float ComputeAnticipatedMaxVelocity(float deltaTime);
    bool TryUpdateControls(float lateralDeviationPreservationCoefficient, bool hasRandomLateralDeviation, float deltaTime);
    void Destroy();
}
