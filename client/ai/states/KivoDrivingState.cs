using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>Races as long as no other state has a higher priority.</summary>
public sealed class KivoDrivingState(IAiBehaviour aiBehaviour, DrivingStateSettings stateSettings, int stateId)
    : DrivingState<DrivingStateSettings>(aiBehaviour, stateSettings, stateId)
{
    private const float MIN_STATE_PRIORITY = 50f;

    public override void OnFixedUpdate(float deltaTime)
    {
        float time = AiBehaviour.DynamicsTime;
        AvoidanceSystem.TryUpdateMaps(time, StateSettings.MaxBrakingDecelerationCoef);
        if (!UpdatePath(Dynamics.Position, time))
            return;
        FollowPath(time, deltaTime, extraBrakingDistanceCoef: 1f);
        ComputeDefaultFollowingData(time);
        ComputeDefaultVelocityCommands();
        UpdateDefaultAiControls(deltaTime, reduceSteeringWhenBraking: true, adjustEnginePedalPosition: true);
        UpdateDRS();
    }

    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate) =>
        isActive ? MIN_STATE_PRIORITY + StateSettings.ActiveStatePriority : MIN_STATE_PRIORITY;

    public void UpdateDRS() => (AiBehaviour as KivoAiBehaviour)?.AiDRS?.Update();
}
