using Zorvik.Ai;
using Zorvik.Kivo.Catalogs.AiSettings;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>Brings the car back to the race, for example after a spin.</summary>
public sealed class KivoRecoveryState(IAiBehaviour aiBehaviour, KivoRecoveryStateSettings stateSettings, int stateId)
    : RecoveryState<KivoRecoveryStateSettings>(aiBehaviour, stateSettings, stateId)
{
    public override void OnFixedUpdate(float deltaTime)
    {
        float time = AiBehaviour.DynamicsTime;
        AvoidanceSystem.TryUpdateMaps(time, StateSettings.MaxBrakingDecelerationCoef);
        if (!UpdateRecoveryPath(Dynamics.Position, time))
            return;
        FollowRecoveryPath(time, deltaTime, extraBrakingDistanceCoef: 1f);
        ComputeDefaultFollowingData(time);
        ComputeDefaultVelocityCommands();
        UpdateDefaultAiControls(deltaTime, reduceSteeringWhenBraking: true, adjustEnginePedalPosition: true);
        UpdateDRS();
    }

    public void UpdateDRS() => (AiBehaviour as KivoAiBehaviour)?.AiDRS?.Update();
}
