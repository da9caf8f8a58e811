/*
 * Stands in for a car's AI and lets a test see what the vehicle code asks of it. On the sending
 * car, UpdateTargetCommandMessage fills in fixed values, and on the receiving car
 * OnReceiveTargetCommandMessage counts the commands that arrive with them.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>A driver that is controlled by the test, and always has the same target.</summary>
internal sealed class FakeAi : IAiBehaviour
{
    public bool IsSilent;
    public int TargetsReceived;
    public (float Preservation, bool HasRandomDeviation) LastRequest;

    public float EnginePedalPosition { get; set; }
    public float HandBrakePosition => 0f;
    public float BrakingControlPedalPosition { get; set; }
    public float SteeringControlPosition { get; set; }

    public bool TryUpdateControls(float lateralDeviationPreservationCoefficient, bool hasRandomLateralDeviation, float deltaTime)
    {
        LastRequest = (lateralDeviationPreservationCoefficient, hasRandomLateralDeviation);
        // A silent driver reports that it set no controls, but target commands work as before.
        return !IsSilent;
    }

    public void UpdateTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage) =>
        targetCommandMessage.Set(
            Vector3.One,
            longitudinalVelocity: 5f,
            anticipatedVelocity: 7f,
            racingLineItemIndex: -1,
            racingLineLerpCoefficient: 0f,
            vehicleStatus: 3
        );

    public void OnReceiveTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage)
    {
        // The 7 and 3 must match what UpdateTargetCommandMessage sets, otherwise nothing is
        // counted.
        if (targetCommandMessage is { IsValid: true, AnticipatedVelocity: 7f, VehicleStatus: 3 })
            TargetsReceived++;
    }

    public float ComputeAnticipatedMaxVelocity(float deltaTime) => 0f;

    public void Destroy() { }
}
