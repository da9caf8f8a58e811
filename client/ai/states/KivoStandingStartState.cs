/*
 * Each physics step runs a fixed chain of inherited calls: refresh the avoidance maps, update and
 * follow the path, derive the speed commands and finally set the controls, each stage working on
 * what the earlier ones left.
 */
using Zorvik.Ai;
using Zorvik.Kivo.Catalogs.AiSettings;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>Drives the car from a standing start.</summary>
public sealed class KivoStandingStartState(IAiBehaviour aiBehaviour, KivoStandingStartStateSettings stateSettings, int stateId)
    : StandingStartState<KivoStandingStartStateSettings>(aiBehaviour, stateSettings, stateId)
{
    public override void OnFixedUpdate(float deltaTime)
    {
        float time = AiBehaviour.DynamicsTime;
        AvoidanceSystem.TryUpdateMaps(time, StateSettings.MaxBrakingDecelerationCoef);
        // Without a path, the step ends before any new commands or controls are computed.
        if (!UpdatePath(Dynamics.Position, time))
            return;
        FollowPath(time, deltaTime, extraBrakingDistanceCoef: 1f);
        ComputeDefaultFollowingData(time);
        ComputeDefaultVelocityCommands();
        UpdateDefaultAiControls(deltaTime, reduceSteeringWhenBraking: true, adjustEnginePedalPosition: true);
    }
}
