using RaceSettings;
using Zorvik.Ai;
using Zorvik.Race;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>The formation of a duel. A car's lead is how far the car is ahead of its position in the formation.</summary>
public sealed partial class KivoRollingStartState
{
    /// <summary>The driver of the duel's other car. Only set for the two duellists.</summary>
    private KivoAiBehaviour? _partner;

    // The two drivers of the current duel.
    private KivoAiBehaviour? _duelMainRacerAi;
    private KivoAiBehaviour? _duelRivalAi;

    private SegmentType _segmentType = SegmentType.Count;
    private bool _isRivalHuman;

    /// <summary>How far this car has to be ahead of its partner, in metres; negative for the car behind, NaN while unknown.</summary>
    private float _distanceGapToKeep = float.NaN;

    private bool IsInFormation => _partner is not null && _segmentType == SegmentType.Overtaking;

    private bool IsBehindDuel =>
        _segmentType == SegmentType.Overtaking && _partner is null && _duelMainRacerAi is not null && _duelRivalAi is not null;

    /// <summary>Whether the car drives on the right. The duellist that starts ahead drives on the left.</summary>
    private bool IsLocatedOnTheRight => _partner!.RacingLineAnalyzer!.InitialRaceRanking < RacingLineAnalyzer.InitialRaceRanking;

    public override void Delete()
    {
        base.Delete();
        _partner = null;
        _duelMainRacerAi = null;
        _duelRivalAi = null;
    }

    private void FindRollingStartPartner()
    {
        _partner = null;
        _duelMainRacerAi = null;
        _duelRivalAi = null;
        _segmentType = SegmentType.Count;
        _distanceGapToKeep = float.NaN;
        if (RaceMode is not DuelRaceMode { RivalRacer: { } rival, MainRacer: { } player } duel)
            return;
        _duelMainRacerAi = GetBehaviour(player);
        _duelRivalAi = GetBehaviour(rival);
        _segmentType = duel.RaceModeData?.SegmentType ?? SegmentType.Count;
        _isRivalHuman = duel.IsRivalHuman;
        _partner =
            AiBehaviour == _duelMainRacerAi ? _duelRivalAi
            : AiBehaviour == _duelRivalAi ? _duelMainRacerAi
            : null;

        static KivoAiBehaviour? GetBehaviour(Racer racer) =>
            racer.Actor is { HasDynamics: true } actor ? actor.Dynamics.AiBehaviour as KivoAiBehaviour : null;
    }

    /// <summary>Keeps the path on the car's side of the racing line.</summary>
    private bool UpdateFixedLateralDeviationPath(Vector3 vehiclePosition, float time)
    {
        if (PathFinder.IsPathInvalid)
        {
            bool goesOn = PathFinder.InvalidityType == RacePathfinder.PathInvalidityType.EndReached;
            if (!PathFinder.RequestContinuousPath(vehiclePosition, goesOn, isFirstPath: false))
                return false;
            KeepToOneSide(time);
            UpdateBrakingPointsVelocity(time);
            return true;
        }
        if (IsFaked)
            return true;
        if (PathFinder.CanUpdateLateralDeviation(time))
            KeepToOneSide(time);
        RefreshBrakingPointsVelocity(time);
        return true;
    }

    private void KeepToOneSide(float time) =>
        PathFinder.UpdatePathFixedLateralDeviation(
            StateSettings.PathMinDistanceFromBorder,
            IsLocatedOnTheRight,
            AvoidanceSystem.VehicleHalfWidth,
            AvoidanceSystem.LateralMinSafetyDistance + StateSettings.AdditionalLateralCautionDistance,
            PathFinder.WallsSafetyDistance,
            PathFinder.OnPathDeviationUpdated(time) * StateSettings.LateralDistanceDecreaseSpeed
        );

    /// <summary>Returns the speed that keeps the car at its position beside its partner.</summary>
    private float GetSyncedRollingStartVelocity(KivoAiBehaviour partner, float ownVelocity)
    {
        if (float.IsNaN(_distanceGapToKeep))
            TryUpdateDistanceGapToKeep();
        if (AiBehaviour.DynamicsTime <= 0f || float.IsNaN(_distanceGapToKeep))
            return ownVelocity * StateSettings.RollingStartVelocityCoef;
        float lead = GetLead(partner.Dynamics);
        float anticipated = partner.GetAnticipatedVelocity();
        float velocity = partner.Dynamics.LongitudinalVelocity;
        if (_isMainRacer && _isRivalHuman)
        {
            float share = Utils.ClampedIntervalLerp(lead, 0f, 10f, 1f, 0.9f);
            anticipated = share * MathF.Max(anticipated, ownVelocity);
            velocity = share * MathF.Max(velocity, AiData.LongitudinalVelocity);
        }
        float lower = MathF.Min(anticipated, ownVelocity);
        float most = partner.Dynamics.MaxVelocity;
        float far = StateSettings.FarOpponentDistance;
        if (lead <= 0f)
            return lead < StateSettings.LateVehicleDistance ? ownVelocity : lower;
        if (lead > far)
        {
            return MathF.Max(
                StateSettings.MinWaitingVelocity,
                GetSpeedFactor(lead, far, StateSettings.MaxSlowdownDistance, StateSettings.FarOpponentSlowDownRange)
                    * (anticipated == most ? velocity : MathF.Min(anticipated, velocity))
            );
        }
        return GetSpeedFactor(lead, 0f, far, StateSettings.CloseOpponentSlowDownRange) * (lower == most ? velocity + 1f : lower);
    }

    /// <summary>Predicts the car's lead over its position beside the partner, in metres.</summary>
    private float GetLead(Dynamics partner)
    {
        if (!AvoidanceSystem.GetDeltaRacingLineDistance(partner, out float ahead))
            ahead = (partner.RacingLineAnalyzer!.MainDistance - RacingLineAnalyzer.MainDistance) % RacingLineAnalyzer.RaceLapLength;
        float time = StateSettings.DeltaDistanceExtrapolationTime;
        return -ahead
            - _distanceGapToKeep
            + (Dynamics.LongitudinalVelocity - partner.LongitudinalVelocity) * time
            + (Dynamics.GetLocalVectorZ(Dynamics.Acceleration) - partner.GetLocalVectorZ(partner.Acceleration)) * time * time * 0.5f;
    }

    /// <summary>Returns a factor that slows down a car with a lead. The closer the start, the less the car is slowed down.</summary>
    private static float GetSpeedFactor(float lead, float from, float to, Vector2 range)
    {
        const int usualCountDown = 3;
        int seconds = RaceMode?.Sequencer is { CurrentSequence: IIntroSequence intro } ? intro.CountDown : usualCountDown;
        return Maths.Lerp(
            1f,
            Utils.ClampedIntervalLerp(lead, from, to, range.X, range.Y),
            Utils.ClampedIntervalLerp(seconds, 0.5f, usualCountDown, 0f, 1f)
        );
    }

    private void TryUpdateDistanceGapToKeep()
    {
        if (_segmentType == SegmentType.Qualifying)
        {
            _distanceGapToKeep = 0f;
            return;
        }
        int own = RacingLineAnalyzer.InitialRaceRanking;
        int other = _partner!.RacingLineAnalyzer!.InitialRaceRanking;
        if (own <= 0 || other <= 0)
            return;
        float gap = DatabaseManager
            .TryGetInstance?.GetCatalog<RaceSettingsCatalog>()
            ?.Description?.RaceModesGlobalSettings.RollingStart.ForcedDistanceBetweenPlayerAndRival
            ?? 0f;
        _distanceGapToKeep = own < other ? gap : -gap;
    }

    /// <summary>
    /// Limits the speed of an AI car behind the duel. Against an AI rival, the limit is the speed of the slower duellist. Against a human rival, it
    /// is the speed of the same AI car in the rival's game. If that speed isn't known, it is the predicted speed of the player's car.
    /// </summary>
    private float GetDuelAiVelocity(float ownVelocity)
    {
        // The largest time difference between the data of both games, in simulation steps.
        const float sameMoment = 30f;
        KivoAiBehaviour player = _duelMainRacerAi!;
        float velocity;
        if (!_isRivalHuman)
        {
            velocity = MathF.Min(player.Dynamics.LongitudinalVelocity, _duelRivalAi!.Dynamics.LongitudinalVelocity);
        }
        else if (
            MustUseSynchonizedData()
            && AiBehaviour.AiNetworkSynchronizationData is { HasUsableData: true } data
            && MathF.Abs(data.GetBestDataDeltaFrameCount()) < sameMoment
        )
        {
            velocity = data.BestMessageData._longitudinalVelocity;
        }
        else
        {
            velocity =
                player.Dynamics.LongitudinalVelocity
                + player.Dynamics.GetLocalVectorZ(player.Dynamics.Acceleration) * StateSettings.AiVelocityExtrapolationTime;
        }
        return MathF.Min(velocity, SlowDown(ownVelocity));
    }

    private bool IsDuelRolling() => _duelMainRacerAi!.IsInRollingStartState() && (_isRivalHuman || _duelRivalAi!.IsInRollingStartState());
}
