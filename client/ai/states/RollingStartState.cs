/*
 * Holds a car at a reduced speed during a rolling start and decides when the state may let go.
 * UpdatePriorityCoef keeps the state wanted while the rolling start lasts, and afterwards until
 * CanEndRollingStart agrees. In each physics step, a derived class calls FollowRollingStartPath
 * for steering and anticipated speed, and later ComputeRollingStartVelocityCommands for the
 * requested speed. When the local player's car leaves the state, OnLocalPlayerRollingStartEnd
 * records the release.
 */
using Zorvik.Ai.Settings;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Rolls to the line, slower than a race, and keeps the player's car until he can take over safely.</summary>
public abstract class RollingStartState<T>(IAiBehaviour aiBehaviour, T stateSettings, int stateId)
    : DrivingState<T>(aiBehaviour, stateSettings, stateId) where T : RollingStartStateSettings
{
    private const float LeastEmergencyCoef = 0.01f;

    /// <summary>
    /// Once true, it stops an active state from holding on after the rolling start; OnStart clears
    /// it for the local player's car.
    /// </summary>
    private bool _canEndRollingStart;

    public override void Init()
    {
        base.Init();
        BrakingPointData = new AiStateBrakingPointData(StateSettings.AnticipatedVelocityCoef,
            StateSettings.BrakingPointsCurvatureRadiusCoef * StateSettings.AdditionalBrakingPointCurvatureRadiusCoef);
    }

    public override void OnStart()
    {
        // An override may work out the answer here and merely repeat it in OnExitState, so OnStart
        // has to run first.
        if (IsLocalPlayer(onStart: true)) _canEndRollingStart = false;
    }

    public override void OnExitState()
    {
        if (IsLocalPlayer(onStart: false)) OnLocalPlayerRollingStartEnd();
    }

    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate)
    {
        // After the rolling start, only a state that is already active can stay wanted; an
        // inactive one gets 0.
        bool isWanted = AiBehaviour.IsInRollingStart || (isActive && !_canEndRollingStart && !CanEndRollingStart());
        float priority = isWanted ? StateSettings.ActiveStatePriority : 0f;
        if (IAiManager.DebugAI) _lastPriorityCoef = priority;
        return priority;
    }

    /// <summary>The car drives straight and doesn't brake, with no tight bend ahead.</summary>
    protected virtual bool CanEndRollingStart() => !StateSettings.UseSafeRollingStartEnd
        || (MathF.Abs(AiSteeringData.PathSteering) <= StateSettings.MinSteeringToRelease
            && Dynamics.BrakingControl.PedalPosition < StateSettings.MaxBrakingToRelease
            && RacePath.GetRacingLineMinAbsCurvatureRadius(RacingLineAnalyzer, StateSettings.CurvatureRadiusCheckDistance)
                > StateSettings.MaxCurvatureRadiusToRelease);

    protected virtual float GetRollingStartVelocity(float baseAnticipatedVelocity) => baseAnticipatedVelocity;

    /// <summary>It is the car of the person who plays here.</summary>
    protected abstract bool IsLocalPlayer(bool onStart);

    protected virtual void OnLocalPlayerRollingStartEnd() => _canEndRollingStart = true;

    protected bool FollowRollingStartPath(float currentTime, float deltaTime, float extraBrakingDistanceCoef)
    {
        RacePathTarget target = GetDefaultPathTarget();
        float steering = AiSteeringData.PathSteering = GetDefaultSteering(deltaTime);
        if (!GetDefaultAnticipatedVelocity(target, currentTime, out float velocity, extraBrakingDistanceCoef))
        {
            // On failure, the speed is stored without this state's coefficients, and the emergency
            // value isn't updated.
            AiData.PathAnticipatedVelocity = velocity;
            return false;
        }
        // The reduction is left out while braking for a curve. Otherwise 50 m/s with a coefficient
        // of 0.8 becomes 40, and a further 0.9 for a faked car gives 36.
        if (!AiData.IsBrakingBeforeCurve) velocity *= StateSettings.AnticipatedVelocityCoef;
        target.ComputeVehicleTargetDistance(Dynamics.Position, deltaTime, PathFinder.PathFollowingSettings);
        if (IsFaked) velocity *= StateSettings.FakedVelocityCoef;
        AiData.PathAnticipatedVelocity = AdjustCurveAncitipatedVelocity(velocity, steering);
        DefaultUpdateVelocityChangeEmergency(StateSettings.MaxSpeedChangeEmergencyCoef, LeastEmergencyCoef, useCurveData: true);
        return true;
    }

    protected void ComputeRollingStartVelocityCommands()
    {
        ComputeDefaultVelocityCommands();
        // Must follow the default commands, whose requested speed is both the input and the value
        // replaced.
        AiData.RequestedVelocity = GetRollingStartVelocity(AiData.RequestedVelocity);
    }
}
