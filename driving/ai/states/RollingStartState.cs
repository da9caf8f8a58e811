using Zorvik.Ai.Settings;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Approaches the start line more slowly than in a race. Also drives the player's car until the player can take over safely.</summary>
public abstract class RollingStartState<T>(IAiBehaviour aiBehaviour, T stateSettings, int stateId)
    : DrivingState<T>(aiBehaviour, stateSettings, stateId)
    where T : RollingStartStateSettings
{
    private bool _canEndRollingStart;

    public override void Init()
    {
        base.Init();
        BrakingPointData = new AiStateBrakingPointData(
            StateSettings.AnticipatedVelocityCoef,
            StateSettings.BrakingPointsCurvatureRadiusCoef * StateSettings.AdditionalBrakingPointCurvatureRadiusCoef
        );
    }

    public override void OnStart()
    {
        if (IsLocalPlayer(onStart: true))
            _canEndRollingStart = false;
    }

    public override void OnExitState()
    {
        if (IsLocalPlayer(onStart: false))
            OnLocalPlayerRollingStartEnd();
    }

    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate)
    {
        bool isWanted = AiBehaviour.IsInRollingStart || (isActive && !_canEndRollingStart && !CanEndRollingStart());
        float priority = isWanted ? StateSettings.ActiveStatePriority : 0f;
        if (IAiManager.DebugAI)
            _lastPriorityCoef = priority;
        return priority;
    }

    /// <summary>Returns whether the player can take over. The car must drive straight, without braking, and with no tight bend ahead.</summary>
    protected virtual bool CanEndRollingStart()
    {
        if (!StateSettings.UseSafeRollingStartEnd)
            return true;
        return MathF.Abs(AiSteeringData.PathSteering) <= StateSettings.MinSteeringToRelease
            && Dynamics.BrakingControl.PedalPosition < StateSettings.MaxBrakingToRelease
            && GetMinCurvatureRadiusAhead() > StateSettings.MaxCurvatureRadiusToRelease;
    }

    private float GetMinCurvatureRadiusAhead() =>
        RacePath.GetRacingLineMinAbsCurvatureRadius(RacingLineAnalyzer, StateSettings.CurvatureRadiusCheckDistance);

    protected virtual float GetRollingStartVelocity(float baseAnticipatedVelocity) => baseAnticipatedVelocity;

    /// <summary>Returns whether this is the local player's car.</summary>
    /// <param name="onStart">True when the driver starts: the result is then determined and stored. Later calls return the stored result.</param>
    protected abstract bool IsLocalPlayer(bool onStart);

    protected virtual void OnLocalPlayerRollingStartEnd() => _canEndRollingStart = true;

    protected bool FollowRollingStartPath(float currentTime, float deltaTime, float extraBrakingDistanceCoef)
    {
        RacePathTarget target = SteerAlongPath(deltaTime);
        bool isKnown = GetDefaultAnticipatedVelocity(target, currentTime, out float velocity, extraBrakingDistanceCoef);
        if (isKnown && !AiData.IsBrakingBeforeCurve)
            velocity *= StateSettings.AnticipatedVelocityCoef;
        return SetAnticipatedVelocity(target, velocity, isKnown, deltaTime);
    }

    protected void ComputeRollingStartVelocityCommands()
    {
        ComputeDefaultVelocityCommands();
        AiData.RequestedVelocity = GetRollingStartVelocity(AiData.RequestedVelocity);
    }
}
