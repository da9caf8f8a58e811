using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// Keeps the car at its position along the road in the other player's game. A car that is behind speeds up, and a car that is ahead slows down.
/// </summary>
public abstract partial class FollowNetworkTargetState<T>
{
    /// <summary>Messages older than this, in seconds, don't count.</summary>
    private const float MaxMessageAge = 1f;

    /// <summary>Above this distance between the positions in the two games, in metres, the car neither speeds up nor slows down.</summary>
    private const float MaxCatchUpDistance = 300f;

    /// <summary>Whether the car's acceleration and damping are changed.</summary>
    private bool _isSpeedSynchronized;

    /// <summary>Whether the car is in a bend or brakes for one. The requested speed isn't raised there.</summary>
    private bool IsInCurve =>
        AiData.IsBrakingBeforeCurve || AiData.LastVelocityComputationOrigin == AiBehaviourData.VelocityComputationOrigin.CurveData;

    /// <param name="anticipatedVelocity">The speed that the road allows.</param>
    protected float GetSyncedAnticipatedVelocity(float anticipatedVelocity)
    {
        AiNetworkSynchronizationData data = SynchronizationData;
        float acceleration = AiBehaviour.DefaultExtraAcceleration;
        float damping = AiBehaviour.DefaultExtraDampingCoefficient;
        float velocity = anticipatedVelocity;
        float coef = 1f;
        float modifier = 0f;
        if (
            data.HasUsableData
            && AiBehaviour.DynamicsTime - data.LastMessageReceivedTime < MaxMessageAge
            && data.TryGetLastDeltaFrameCount(out float lastFrames)
            && data.TryGetClosestLocalDataIndexToLastMessage(out _)
        )
        {
            float frames = data.GetBestDataDeltaFrameCount();
            if (MathF.Abs(frames) > StateSettings.MaxFrameTrustThreshold)
            {
                ApplyToCar(acceleration, damping);
                return anticipatedVelocity;
            }
            float distance = GetDeltaDistance(data, frames);
            data.LastDeltaDistance = distance;
            GetVelocityLimits(frames, distance, lastFrames, data.BestMessageData._anticipatedVelocity, ref velocity, out float most);
            Vector2 range = StateSettings.SpeedModifierDeltaDistanceRange;
            if (MathF.Abs(distance) > range.X && MathF.Abs(distance) <= MaxCatchUpDistance)
            {
                modifier =
                    distance < 0f
                        ? ComputeSpeedBonuses(distance, range.X, range.Y, ref coef, ref acceleration, ref damping)
                        : -ComputeSpeedMaluses(distance, range.X, range.Y, ref coef, ref acceleration, ref damping, ref most);
            }
            velocity *= coef;
            if (IsInCurve)
                velocity = MathF.Min(velocity, anticipatedVelocity);
            velocity = MathF.Min(most, velocity);
        }
        ApplyToCar(acceleration, damping);
        data.OverridenVelocity = velocity;
        data.BaseVelocity = anticipatedVelocity;
        data.VelocityCoef = coef;
        data.VelocityModifier = modifier;
        return velocity;
    }

    /// <param name="deltaDistance">
    /// How far the car is ahead of its position in the other game, in metres. Negative here, because the car is behind.
    /// </param>
    /// <returns>How much the car speeds up, from 0 to 1.</returns>
    protected float ComputeSpeedBonuses(
        float deltaDistance,
        float minSignificantDistanceDifference,
        float maxSignificantDistanceDifference,
        ref float velocityCoef,
        ref float extraAcceleration,
        ref float extraDamping
    )
    {
        const float accelerationForDamping = -0.5f;
        float share = Utils.ClampedIntervalLerp(-deltaDistance, minSignificantDistanceDifference, maxSignificantDistanceDifference, 0f, 1f);
        if (!IsInCurve)
            velocityCoef = Lerp(StateSettings.VelocityBonusCoefRange, share);
        extraAcceleration = Lerp(StateSettings.ExtraAccelerationBonusRange, share * share);
        extraDamping = AiBehaviour.DefaultExtraDampingCoefficient + Lerp(StateSettings.ExtraDampingBonusRange, share);
        if (extraDamping >= 0f)
            return share;
        // Negative damping can't push the car, so it is converted to acceleration.
        extraAcceleration += accelerationForDamping * extraDamping;
        extraDamping = 0f;
        return share;
    }

    /// <returns>How much the car slows down, from 0 to 1.</returns>
    protected float ComputeSpeedMaluses(
        float deltaDistance,
        float minSignificantDistanceDifference,
        float maxSignificantDistanceDifference,
        ref float velocityCoef,
        ref float extraAcceleration,
        ref float extraDamping,
        ref float maxAnticipatedVelocity
    )
    {
        float share = Utils.ClampedIntervalLerp(deltaDistance, minSignificantDistanceDifference, maxSignificantDistanceDifference, 0f, 1f);
        velocityCoef = Lerp(StateSettings.SpeedMalusVelocityCoefRange, share);
        extraAcceleration = Lerp(StateSettings.ExtraAccelerationMalusRange, share);
        extraDamping = AiBehaviour.DefaultExtraDampingCoefficient + Lerp(StateSettings.ExtraDampingMalusRange, share);
        maxAnticipatedVelocity *= Lerp(StateSettings.MaxVelocityMalusRange, share);
        return share;
    }

    /// <summary>Returns how many metres the car is ahead of its position in the other game at the same simulation step.</summary>
    private float GetDeltaDistance(AiNetworkSynchronizationData data, float frames)
    {
        SynchronizationData message = data.BestMessageData;
        float lap = RacingLineAnalyzer.RaceLapLength;
        return RacePathfinderHelper.GetDeltaRacingLineDistanceInLapRange(
            data.BestLocalData.GetRacingLineDistance(lap)
                - message.GetRacingLineDistance(lap)
                - frames * message._longitudinalVelocity * DynamicsManager.Instance.FixedDeltaTime,
            lap
        );
    }

    /// <summary>
    /// Determines the car's speed and its limit if the car is near its position in the other game. If the other game has simulated more steps, both
    /// are the higher of the two games' planned speeds. Otherwise, a car that is ahead is limited to its planned speed.
    /// </summary>
    private void GetVelocityLimits(
        float frames,
        float distance,
        float lastFrames,
        float messageVelocity,
        ref float velocity,
        out float most
    )
    {
        most = float.MaxValue;
        if (MathF.Abs(frames) >= StateSettings.DeltaFrameTrustThreshold || MathF.Abs(distance) >= StateSettings.DeltaDistanceTrustThreshold)
            return;
        if (lastFrames < 0f)
            velocity = most = MathF.Max(messageVelocity, velocity);
        else if (distance >= 0f)
            most = velocity;
    }

    private void ApplyToCar(float extraAcceleration, float extraDamping)
    {
        Dynamics.ExtraAccelerationCoefficient = extraAcceleration;
        Dynamics.ExtraDampingCoefficient = extraDamping;
        _isSpeedSynchronized = true;
    }

    private void StopSpeedSynchronization()
    {
        if (!_isSpeedSynchronized)
            return;
        ApplyToCar(AiBehaviour.DefaultExtraAcceleration, AiBehaviour.DefaultExtraDampingCoefficient);
        _isSpeedSynchronized = false;
    }

    private static float Lerp(Vector2 range, float share) => Maths.Lerp(range.X, range.Y, share);
}
