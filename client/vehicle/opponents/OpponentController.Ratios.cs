/*
 * Turns the gap between an opponent and the player into driving parameters. Evaluate measures the
 * gap, picks a state from it, and converts both into a ratio that is multiplied with the other
 * ratios. AiManager updates the runtime profile for the product, and Apply copies that profile to
 * the car. Each step reads the result of the previous one, so their order matters. The state
 * carries over between evaluations, while the static methods work only from their arguments.
 */
using Vehicle;
using Zorvik.Ai;
using Zorvik.AI;
using Zorvik.Vehicle;

public sealed partial class OpponentController
{
    /// <summary>
    /// Needs both actors; OnFrame checks them before the call.
    /// </summary>
    private void Evaluate()
    {
        // With the opponent at 520 m, the player at 500 m and offsets of 10 and 0, the result is
        // 30. ExhaustionOffset is read before the completion is updated below, so it reflects the
        // previous evaluation.
        DistanceToPlayer =
            _opponent!.RacingLineDistance - _player!.RacingLineDistance + ExhaustionOffset + GetStartOffset(_player.Dynamics.Time);
        // Keeps the old value so that ExhaustionOffset can tell whether the completion has
        // changed.
        _lastCompletion = _completion;
        _completion = _raceCompletion.GetCompletion();
        // The previous state is an input. If Wait begins above 50 m and finishes below 30 m, a gap
        // that shrinks from 60 to 40 stays in Wait, while a gap that grows from 20 to 40 stays in
        // Normal.
        State = _racingBehaviour is { } behaviour ? FindState(State, behaviour, DistanceToPlayer) : AiState.Normal;
        // Example for Wait: with a begin distance of 50, a finish distance of 30, a maximum of 150
        // and a WaitRatio of 0.8, a gap of 100 is halfway from 50 to 150, which gives 0.9.
        RacingBehaviourRatio = State == AiState.Normal ? 1f : ComputeBehaviourRatio(State, _racingBehaviour!, _aiSetup!, DistanceToPlayer);
        float braking = GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.BrakingAssistance ?? 0f;
        // The player's braking assistance is the weight: a setup ratio of 0.9 at a weight of 0.5
        // gives 0.95. Without a player profile or a setup the result is 1.
        AssistancesRatio = Maths.Lerp(1f, _aiSetup?.AssistancesRatio ?? 1f, braking);
        CurrentAiRatio = ComputeRatio(BaseAiRatio, RacingBehaviourRatio, AssistancesRatio, _autoLevelRatio, _beginnerRatio);
        // The ratios above are still updated without a manager; only the car keeps its previous
        // parameters.
        if (!AiManager.HasInstance)
            return;
        // Passed by reference, so the manager can replace the profile or set it to null, hence the
        // check below.
        AiManager.Instance.UpdateAiProfile(CurrentAiRatio, ref _aiProfile);
        if (_aiProfile is not null)
            Apply(_aiProfile, _opponent.Dynamics);
    }

    /// <summary>Returns an offset in metres that is added to the opponent's lead after the start. It makes the opponent slow down sooner.</summary>
    /// <param name="time">The race time in seconds.</param>
    private float GetStartOffset(float time) =>
        _startBoost is not { } boost || time >= boost.StartBoostDuration + boost.StartBoostLerpDuration
            ? 0f
            : Maths.Lerp(
                boost.StartBoostDistanceOffset,
                0f,
                Maths.InverseLerp(boost.StartBoostDuration, boost.StartBoostDuration + boost.StartBoostLerpDuration, time)
            );

    /// <summary>Returns the next state. Entering and leaving a state have different limits, to avoid constant changes.</summary>
    /// <param name="distance">In metres. Positive if the opponent is ahead.</param>
    internal static AiState FindState(AiState state, RacingBehaviourProfile behaviour, float distance) =>
        state switch
        {
            AiState.Pursuit when distance > behaviour.WaitBeginDistance => AiState.Wait,
            AiState.Pursuit when distance > behaviour.PursuitFinishDistance => AiState.Normal,
            AiState.Pursuit => state,
            AiState.Wait when distance < behaviour.PursuitBeginDistance => AiState.Pursuit,
            AiState.Wait when distance < behaviour.WaitFinishDistance => AiState.Normal,
            AiState.Wait => state,
            _ when distance < behaviour.PursuitBeginDistance => AiState.Pursuit,
            _ when distance > behaviour.WaitBeginDistance => AiState.Wait,
            _ => state,
        };

    /// <summary>Returns the performance ratio for a state. At a greater distance to the player, the ratio differs more from 1.</summary>
    internal static float ComputeBehaviourRatio(AiState state, RacingBehaviourProfile behaviour, AiSetup setup, float distance) =>
        state switch
        {
            AiState.Wait => Maths.Lerp(
                1f,
                setup.WaitRatio,
                Maths.InverseLerp(
                    MathF.Max(behaviour.WaitBeginDistance, behaviour.WaitFinishDistance),
                    behaviour.WaitMaxLerpDistance,
                    distance
                )
            ),
            AiState.Pursuit => Maths.Lerp(
                1f,
                setup.PursuitRatio,
                Maths.InverseLerp(
                    MathF.Max(behaviour.PursuitBeginDistance, behaviour.PursuitFinishDistance),
                    behaviour.PursuitMaxLerpDistance,
                    distance
                )
            ),
            _ => 1f,
        };

    /// <summary>
    /// Overwrites the car's values on each call, so a change made elsewhere to one of them lasts
    /// only until the next evaluation.
    /// </summary>
    internal static void Apply(RuntimeAiProfile profile, Dynamics car)
    {
        if (car.AiBehaviour is IStatesAiBehaviour driver)
        {
            // These values are set before the network check, so a synchronized car receives them
            // too.
            driver.SetDefaultVelocityModifiers(profile.ExtraAccelerationCoefficient, profile.ExtraDampingCoefficient);
            driver.BendVelocityCoefficient = profile.VelocityCautionCoefficient;
            // A remote player's game decides where this car drives.
            if (driver.MustSynchronizeNetworkData)
                return;
        }
        // Also reached by cars whose behaviour isn't an IStatesAiBehaviour; they get only the
        // settings below.
        DynamicsAnalyzer analyzer = car.Analyzer;
        analyzer.AnticipationTime = profile.AnticipationTime;
        analyzer.MaxLateralDeviationCoefficient = profile.MaxLateralDeviationCoefficient;
        analyzer.MaxRandomLateralDeviationCoefficient = profile.MaxRandomLateralDeviationCoefficient;
        analyzer.RandomLateralDeviationCoefficientRangeSize = profile.RandomLateralDeviationCoefficientRangeSize;
        analyzer.RandomLateralDeviationUpdatePeriod = profile.RandomLateralDeviationUpdatePeriod;
        car.AdditionalDynamicSettingsLevel = profile.AdditionalDynamicSettingsLevel;
        // The same coefficient also feeds the driver's BendVelocityCoefficient above, so changing
        // it in the profile affects both.
        analyzer.VelocityCautionCoefficient = profile.VelocityCautionCoefficient;
        analyzer.JumpCautionCoefficient = profile.JumpCautionCoefficient;
        analyzer.LateralCautionDistanceAgainstHero = profile.LateralCautionDistanceAgainstHero;
        analyzer.FrontCautionDistanceAgainstHero = profile.FrontCautionDistanceAgainstHero;
        analyzer.LateralCautionDistanceAgainstOpponent = profile.LateralCautionDistanceAgainstOpponent;
        analyzer.FrontCautionDistanceAgainstOpponent = profile.FrontCautionDistanceAgainstOpponent;
        car.ExtraAccelerationCoefficient = profile.ExtraAccelerationCoefficient;
        car.StabilityAssistanceCoefficient = profile.StabilityAssistanceCoefficient;
        car.ExtraDampingCoefficient = profile.ExtraDampingCoefficient;
        car.ExtraLateralFriction = profile.ExtraLateralFriction;
        car.ExtraLongitudinalFriction = profile.ExtraLongitudinalFriction;
    }
}
