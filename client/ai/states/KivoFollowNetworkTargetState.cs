using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>Drives the opponent's car in an online duel, and keeps it close to its position in the opponent's game.</summary>
public sealed class KivoFollowNetworkTargetState(IAiBehaviour aiBehaviour, FollowNetworkTargetStateSettings stateSettings, int stateId)
    : FollowNetworkTargetState<FollowNetworkTargetStateSettings>(aiBehaviour, stateSettings, stateId)
{
    public override void OnFixedUpdate(float deltaTime)
    {
        float time = AiBehaviour.DynamicsTime;
        AvoidanceSystem.TryUpdateMaps(time, StateSettings.MaxBrakingDecelerationCoef);
        Vector3 target = CanUseMessageDataForLateralDeviation(out float ahead)
            ? ComputeCurrentSyncedTargetPosition(ahead, deltaTime, out float lateral)
            : ComputeLateralSynchronizationCancelPosition(ahead, deltaTime, out lateral);
        if (!UpdatePathToFollowTarget(target, lateral, time))
            return;
        FollowPathToFollowTarget(time, deltaTime, extraBrakingDistanceCoef: 1f);
        ComputeDefaultFollowingData(time);
        ComputeDefaultVelocityCommands();
        UpdateDefaultAiControls(deltaTime, reduceSteeringWhenBraking: true, adjustEnginePedalPosition: true);
        UpdateDRS();
    }

    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate) =>
        MustUseSynchonizedData() ? StateSettings.ActiveStatePriority : 0f;

    public void UpdateDRS() => (AiBehaviour as KivoAiBehaviour)?.AiDRS?.Update();
}
