using Zorvik.Ai;
using Zorvik.Kivo.Catalogs.AiSettings;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>Drives the car during a rolling start. In a duel the two rivals drive side by side, and the others stay behind them.</summary>
public sealed partial class KivoRollingStartState(IAiBehaviour aiBehaviour, KivoRollingStartStateSettings stateSettings, int stateId)
    : RollingStartState<KivoRollingStartStateSettings>(aiBehaviour, stateSettings, stateId)
{
    /// <summary>Whether the state drives the player's car.</summary>
    private bool _isMainRacer;

    /// <summary>Finds the duel's other driver. The cars have been placed by now, so both drivers are known.</summary>
    public override void OnEnterState()
    {
        base.OnEnterState();
        FindRollingStartPartner();
    }

    public override void OnFixedUpdate(float deltaTime)
    {
        float time = AiBehaviour.DynamicsTime;
        AvoidanceSystem.TryUpdateMaps(time, StateSettings.MaxBrakingDecelerationCoef);
        bool hasPath = IsInFormation ? UpdateFixedLateralDeviationPath(Dynamics.Position, time) : UpdatePath(Dynamics.Position, time);
        if (!hasPath)
            return;
        FollowRollingStartPath(time, deltaTime, extraBrakingDistanceCoef: 1f);
        ComputeDefaultFollowingData(time);
        ComputeRollingStartVelocityCommands();
        UpdateDefaultAiControls(deltaTime, reduceSteeringWhenBraking: true, adjustEnginePedalPosition: true);
    }

    protected override float GetRollingStartVelocity(float baseAnticipatedVelocity) =>
        _partner is not null ? GetSyncedRollingStartVelocity(_partner, baseAnticipatedVelocity)
        : IsBehindDuel ? GetDuelAiVelocity(baseAnticipatedVelocity)
        : SlowDown(baseAnticipatedVelocity);

    protected override bool CanEndRollingStart() =>
        IsBehindDuel ? !IsDuelRolling() : (!_isMainRacer && _partner is null) || base.CanEndRollingStart();

    protected override bool IsLocalPlayer(bool onStart)
    {
        if (onStart)
            _isMainRacer = RaceMode?.MainRacer?.Actor is { HasDynamics: true } actor && ReferenceEquals(actor.Dynamics, Dynamics);
        return _isMainRacer;
    }

    /// <summary>Gives the player control of the car again.</summary>
    protected override void OnLocalPlayerRollingStartEnd()
    {
        base.OnLocalPlayerRollingStartEnd();
        // This method may run on a worker thread.
        MainThread.Post(static () =>
        {
            if (RaceMode?.MainRacer?.Actor is { HasDynamics: true, Dynamics.IsRaceFinished: false } actor)
                actor.IsAutomatic = false;
        });
    }

    private static IKivoRaceMode? RaceMode => GameManager.TryGetInstance?.CurrentGameMode as IKivoRaceMode;

    private float SlowDown(float velocity) =>
        velocity < StateSettings.MinRollingStartVelocity ? velocity : velocity * StateSettings.RollingStartVelocityCoef;
}
