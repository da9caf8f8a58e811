namespace Zorvik.Vehicle;

/// <summary>A driver that isn't a person. The positions are fresh after <see cref="TryUpdateControls"/> has answered true.</summary>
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
