using Zorvik.Kivo.Race.AI;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

// Decides on the penalties, also on worker threads. The main thread applies them.
public sealed partial class SafetyRating
{
    private const float NotMeasured = -1f;
    private const float WrongWayStep = 100f;

    /// <summary>The smallest gain of a light shortcut, as a fraction of the smallest gain of a hard shortcut.</summary>
    private const float LightShortcutRatio = 0.25f;

    /// <param name="Time">On the car's own clock, like the end of the engine penalty.</param>
    private readonly record struct PenaltySnapshot(
        float Time,
        float Total,
        bool HasCollidedOpponent,
        bool HasCollidedVillain,
        float EnginePenaltyEnd
    );

    /// <summary>The state after each penalty, for rewinds.</summary>
    private readonly List<PenaltySnapshot> _penaltySnapshots = [];

    private readonly List<SafetyRatingTracer> _opponentSafetyRatingTracers = new(20);
    private readonly EventQueue<(RacePenaltyType Type, float Penalty)> _pendingPenalties = new();
    private Action? _applyPendingPenalties;

    /// <summary>The car's `Distance` at the last wrong-way penalty; -1 while the car drives in the right direction.</summary>
    private float _wrongWayStartingDistance = NotMeasured;

    // Remaining times in seconds.
    private float _durationToBeUnbreakable;
    private float _durationToNotDetectCornerCut;
    private float _enginePenaltyCountdownTimer;

    /// <summary>Whether the driver gets no penalties. True during a rolling start, while the AI drives.</summary>
    protected override bool IsExempt => _dynamics.AiBehaviour is KivoAiBehaviour driver && driver.IsInRollingStartState();

    public void ApplyRageQuitPenalty() => AddPenalty(RacePenaltyType.RageQuit, _safetyRatingSettings.RageQuitPenalty);

    /// <summary>Gives the penalty for a hard shortcut, without measuring how much the car has really gained.</summary>
    /// <param name="gainTime">The assumed gain in seconds. A larger gain makes the engine penalty longer.</param>
    /// <param name="durationNotDetectShortCut">Seconds during which further shortcuts don't count.</param>
    public void ForceShortcutPenalty(float gainTime, float durationNotDetectShortCut)
    {
        if (_durationToNotDetectCornerCut > 0f || IsExempt)
            return;
        OnShortcut(_safetyRatingSettings.ShortcutCurvatureMin, _safetyRatingSettings.MinHardShortcutDistanceGainCurvatureMin, gainTime, 0f);
        _durationToNotDetectCornerCut += durationNotDetectShortCut;
    }

    protected override void OnCollision(CollisionEventArgs collisionEventArgs)
    {
        if (collisionEventArgs.CollisionType != CollisionType.Impact)
            return;
        if (collisionEventArgs.IsCollidingOpponent)
            OnOpponentHit(collisionEventArgs);
        else if (collisionEventArgs.IsCollidingWall && !IsExempt)
        {
            if (collisionEventArgs.NormalVelocityInKmph < _safetyRatingSettings.WallMinHardCollisionVelocityInKmph)
                AddPenalty(RacePenaltyType.WallLightCollision, _safetyRatingSettings.WallLightCollisionPenalty);
            else
                AddPenalty(RacePenaltyType.WallHardCollision, _safetyRatingSettings.WallHardCollisionPenalty);
        }
    }

    protected override void OnWrongWay(bool isOnWrongWay)
    {
        isOnWrongWay &= !IsExempt;
        _wrongWayStartingDistance = isOnWrongWay ? _dynamics.Distance : NotMeasured;
        // At the end of a rewind, the event is raised again for a car that was already driving the wrong way.
        if (isOnWrongWay && !VehicleManager.Instance.IsRewinding)
            AddPenalty(RacePenaltyType.WrongWayInitialPenalty, _safetyRatingSettings.WrongWayInitialPenalty);
    }

    protected override void OnShortcut(
        float minAbsCurvatureRadius,
        float shortcutDistanceGain,
        float shortcutMaxTimeGain,
        float maxEstimatedTimeOnRacingLine
    )
    {
        if (_durationToNotDetectCornerCut > 0f)
            return;
        float hardGain = Utils.IntervalLerp(
            minAbsCurvatureRadius,
            _safetyRatingSettings.ShortcutCurvatureMin,
            _safetyRatingSettings.ShortcutCurvatureMax,
            _safetyRatingSettings.MinHardShortcutDistanceGainCurvatureMin,
            _safetyRatingSettings.MinHardShortcutDistanceGainCurvatureMax
        );
        // A driver who lost time off the track gets no penalty.
        if (shortcutMaxTimeGain < -_safetyRatingSettings.RatioOnGainTimeToDetectMoreShortcut * maxEstimatedTimeOnRacingLine)
            AddPenalty(RacePenaltyType.Count, 0f);
        else if (shortcutDistanceGain >= hardGain)
        {
            StartEnginePenalty(
                2f * shortcutMaxTimeGain + _safetyRatingSettings.EnginePenaltyTimeForHardShortcut,
                _safetyRatingSettings.EnginePenaltyMaxPedalPositionForHardShortcut
            );
            AddPenalty(RacePenaltyType.HardShortcut, _safetyRatingSettings.HardShortcutPenalty);
        }
        else if (shortcutDistanceGain >= LightShortcutRatio * hardGain)
            AddPenalty(RacePenaltyType.LightShortcut, _safetyRatingSettings.LightShortcutPenalty);
        else
            OnOutOfLimitNoShortcut();
    }

    protected override void OnOutOfLimitNoShortcut() => AddPenalty(RacePenaltyType.OutOfTrack, _safetyRatingSettings.OutOfTrackPenalty);

    /// <summary>Takes back the penalties that the driver got after the moment to which the race was rewound.</summary>
    protected override void OnRewindEnded()
    {
        base.OnRewindEnded();
        float time = _dynamics.Time;
        int count = _penaltySnapshots.FindLastIndex(snapshot => snapshot.Time <= time) + 1;
        if (count == _penaltySnapshots.Count)
            return;
        _penaltySnapshots.RemoveRange(count, _penaltySnapshots.Count - count);
        _opponentSafetyRatingTracers.Clear();
        PenaltySnapshot last = _penaltySnapshots.LastOrDefault();
        TotalRacePenalty = last.Total;
        HasCollidedOpponent = last.HasCollidedOpponent;
        HasCollidedVillain = last.HasCollidedVillain;
        // If no time is left, the next update ends the engine penalty.
        if (_enginePenaltyCountdownTimer > 0f)
            _enginePenaltyCountdownTimer = MathF.Max(last.EnginePenaltyEnd - time, float.Epsilon);
    }

    private void OnOpponentHit(CollisionEventArgs collision)
    {
        Dynamics opponent = collision.OpponentDynamics!;
        bool isRival = _raceMode?.RivalRacer?.Actor is { HasDynamics: true } rival && ReferenceEquals(rival.Dynamics, opponent);
        float velocity = collision.NormalVelocityInKmph;
        if (!CollisionFault.IsAtFault(collision, _safetyRatingSettings))
        {
            if (isRival)
                StartProtection();
            return;
        }
        if (IsExempt)
            return;
        if (velocity >= _safetyRatingSettings.OpponentMinHardCollisionVelocityInKmph)
        {
            if (isRival || GameManager.TryGetInstance?.CurrentGameModeType == GameManager.DunvikGameModes.GrandPrix)
            {
                StartEnginePenalty(
                    _safetyRatingSettings.EnginePenaltyTimeForHardCollision,
                    _safetyRatingSettings.EnginePenaltyMaxPedalPositionForHardCollision
                );
            }
            if (isRival)
                AddHitPenalty(RacePenaltyType.RivalHardCollision, _safetyRatingSettings.RivalHardCollisionPenalty, isRival);
            else
                AddHitPenalty(RacePenaltyType.OpponentHardCollision, _safetyRatingSettings.OpponentHardCollisionPenalty, isRival);
        }
        else if (velocity >= _safetyRatingSettings.OpponentMinLightCollisionVelocityInKmph)
        {
            if (_dynamics.IsHero && opponent.BehaviourAnalyzer is SafetyRating pushed)
                _opponentSafetyRatingTracers.Add(new SafetyRatingTracer(opponent, pushed));
            AddHitPenalty(RacePenaltyType.OpponentLightCollision, _safetyRatingSettings.OpponentLightCollisionPenalty, isRival);
        }
    }

    private void AddHitPenalty(RacePenaltyType type, float penalty, bool isRival)
    {
        if (penalty > 0f)
        {
            HasCollidedOpponent = true;
            HasCollidedVillain = HasCollidedVillain || isRival;
        }
        AddPenalty(type, penalty);
    }

    /// <summary>Protects a car after a hit by its rival. For a while, parts don't break and shortcuts don't count.</summary>
    private void StartProtection()
    {
        _durationToBeUnbreakable = _safetyRatingSettings.DurationToBeUnbreakableAfterNonResponsibleCollision;
        _durationToNotDetectCornerCut = _safetyRatingSettings.DurationToNotDetectCornerCutAfterNonResponsibleCollision;
        _dynamics.IsPartBreakingDisabled = true;
    }

    private void UpdateWrongWay()
    {
        if (_wrongWayStartingDistance == NotMeasured || _dynamics.Distance < _wrongWayStartingDistance + WrongWayStep)
            return;
        _wrongWayStartingDistance += WrongWayStep;
        AddPenalty(RacePenaltyType.WrongWayPenaltyPer100m, _safetyRatingSettings.WrongWayPenaltyPer100m);
    }

    private void UpdateInheritance(float timeStep)
    {
        for (int i = _opponentSafetyRatingTracers.Count - 1; i >= 0; i--)
        {
            SafetyRatingTracer tracer = _opponentSafetyRatingTracers[i];
            tracer.Update(timeStep);
            if (tracer.ElapsedTime < _safetyRatingSettings.OpponentRacePenaltyInheritanceDurationInSeconds)
                continue;
            _opponentSafetyRatingTracers.RemoveAt(i);
            AddPenalty(RacePenaltyType.OpponentRacePenaltyInheritance, tracer.RacePenaltyOffset);
        }
    }

    private void UpdateProtection(float timeStep)
    {
        if (_durationToBeUnbreakable > 0f)
        {
            _durationToBeUnbreakable -= timeStep;
            if (_durationToBeUnbreakable <= 0f)
                _dynamics.IsPartBreakingDisabled = false;
        }
        if (_durationToNotDetectCornerCut > 0f)
            _durationToNotDetectCornerCut = MathF.Max(0f, _durationToNotDetectCornerCut - timeStep);
    }

    /// <summary>Limits the engine's power for a while. Durations add up, and the strictest limit applies.</summary>
    private bool StartEnginePenalty(float time, float maxPedalPosition)
    {
        if (IsEnginePenaltyDisabled)
            return false;
        _enginePenaltyCountdownTimer += time;
        _dynamics.Engine.MaxPedalPosition = MathF.Min(_dynamics.Engine.MaxPedalPosition, maxPedalPosition);
        AddPenalty(RacePenaltyType.StartEnginePenalty, 0f);
        return true;
    }

    private void UpdateEnginePenalty(float timeStep)
    {
        if (_enginePenaltyCountdownTimer == 0f)
            return;
        _dynamics.ApplyDampingImpulse(_safetyRatingSettings.EnginePenaltyDamping, timeStep, maxValueScale: 1f);
        _enginePenaltyCountdownTimer -= timeStep;
        if (_enginePenaltyCountdownTimer > 0f && !IsEnginePenaltyDisabled)
            return;
        _enginePenaltyCountdownTimer = 0f;
        _dynamics.Engine.MaxPedalPosition = 1f;
        AddPenalty(RacePenaltyType.StopEnginePenalty, 0f);
    }

    private void AddPenalty(RacePenaltyType type, float penalty)
    {
        if (!MainThread.IsCurrent)
        {
            _pendingPenalties.Add((type, penalty), _applyPendingPenalties ??= ApplyPendingPenalties);
            return;
        }
        if (!_pendingPenalties.IsEmpty)
            ApplyPendingPenalties();
        ApplyPenalty(type, penalty);
    }

    private void ApplyPendingPenalties()
    {
        List<(RacePenaltyType Type, float Penalty)> charges = _pendingPenalties.TakeAll();
        foreach ((RacePenaltyType type, float penalty) in charges)
            ApplyPenalty(type, penalty);
        _pendingPenalties.Recycle(charges);
    }

    private void ApplyPenalty(RacePenaltyType type, float penalty)
    {
        TotalRacePenalty += penalty;
        _penaltySnapshots.Add(
            new PenaltySnapshot(
                _dynamics.Time,
                TotalRacePenalty,
                HasCollidedOpponent,
                HasCollidedVillain,
                _dynamics.Time + _enginePenaltyCountdownTimer
            )
        );
        _racePenaltyEventHandler.Alive?.Invoke(this, type, penalty, TotalRacePenalty);
    }
}
