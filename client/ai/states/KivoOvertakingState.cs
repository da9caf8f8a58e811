using Zorvik.Ai;
using Zorvik.Kivo.Catalogs.AiSettings;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>Overtakes another car. Drivers are more likely to overtake while DRS is available.</summary>
public sealed class KivoOvertakingState(IAiBehaviour aiBehaviour, KivoOvertakingStateSettings stateSettings, int stateId)
    : OvertakingState<KivoOvertakingStateSettings>(aiBehaviour, stateSettings, stateId)
{
    private KivoAiDRS? AiDRS => (AiBehaviour as KivoAiBehaviour)?.AiDRS;

    public override void OnFixedUpdate(float deltaTime)
    {
        float time = AiBehaviour.DynamicsTime;
        AvoidanceSystem.TryUpdateMaps(time, StateSettings.MaxBrakingDecelerationCoef);
        if (!UpdateOvertakingPath(Dynamics.Position, time))
            return;
        FollowPath(time, deltaTime, extraBrakingDistanceCoef: 1f);
        ComputeOvertakingFollowingData(time);
        ComputeDefaultVelocityCommands();
        UpdateDefaultAiControls(deltaTime, reduceSteeringWhenBraking: true, adjustEnginePedalPosition: true);
        UpdateDRS();
    }

    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate) =>
        GetOvertakingPriorityCoef(AiBehaviour.DynamicsTime, isActive, forceUpdate);

    public void UpdateDRS() => AiDRS?.Update();

    protected override float GetPriorityBonus() =>
        AiDRS switch
        {
            { IsDRSEngaged: true, IsDRSAvailable: true } => StateSettings.EngagedDrsPriorityBonus,
            { IsDRSAvailable: true } => StateSettings.AvailableDrsPriorityBonus,
            _ => 0f,
        };
}
