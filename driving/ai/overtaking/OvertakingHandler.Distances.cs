using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Computes how far a car drives while it overtakes another one.</summary>
public sealed partial class OvertakingHandler
{
    /// <summary>Predicts an overtaking manoeuvre with both cars at full throttle on a straight.</summary>
    /// <param name="startDistanceOffset">The gap between the two cars; negative if the overtaking car is ahead.</param>
    /// <param name="minDistanceOffset">The lead at which the manoeuvre is over.</param>
    /// <param name="maxRequiredTime">If the manoeuvre takes longer, the method returns false.</param>
    public static bool TryGetStraightLineOvertakingExtrapolatedData(
        Dynamics overtaker,
        Dynamics defender,
        float startDistanceOffset,
        float minDistanceOffset,
        out StraightLineOvertakingData straightLineOvertakingData,
        float maxRequiredTime,
        float timeStep
    )
    {
        float velocity = overtaker.LongitudinalVelocity;
        float otherVelocity = defender.LongitudinalVelocity;
        float gap = startDistanceOffset;
        float remaining = maxRequiredTime;
        float distance = 0f;
        while (gap > -minDistanceOffset)
        {
            if (remaining <= 0f)
            {
                straightLineOvertakingData = StraightLineOvertakingData.INVALID;
                return false;
            }
            float step = MathF.Min(timeStep, remaining);
            gap += (otherVelocity - velocity) * step;
            distance += velocity * step;
            remaining -= step;
            if (
                overtaker.TryGetEngineLongitudinalAcceleration(velocity, out float acceleration)
                && defender.TryGetEngineLongitudinalAcceleration(otherVelocity, out float otherAcceleration)
            )
            {
                velocity += step * acceleration;
                otherVelocity += step * otherAcceleration;
            }
            else if (gap > -minDistanceOffset)
                remaining = 0f;
        }
        straightLineOvertakingData = new StraightLineOvertakingData(maxRequiredTime - remaining, distance);
        return true;
    }

    /// <summary>Estimates how many metres the driver needs to overtake the other car.</summary>
    /// <param name="timeToCheckAhead">The assumed duration of the manoeuvre in seconds. Only used if the manoeuvre couldn't be predicted.</param>
    public static float GetMinOvertakingDistance(
        OvertakingCandidateData target,
        float vehicleLength,
        float opponentLength,
        float timeToCheckAhead
    )
    {
        const float spare = 2f;
        OpponentAvoidanceData opponent = target.OpponentAvoidanceData!;
        float rate = MathF.Max(opponent.CLR, opponent.PreviousCLR);
        float velocity = opponent.Dynamics.LongitudinalVelocity;
        float otherwise = target.HasEstimate
            ? target.StraightLineOvertakingData._requiredDistance
            : vehicleLength + opponentLength + velocity * timeToCheckAhead;
        if (rate <= 0f)
            return otherwise;
        float overlap = opponent.LocalOverlappingCoefficient.Z;
        float nose = opponent.NoseToTail;
        float gap = overlap > 0f || nose > 0f ? (1f - overlap) * opponentLength + nose + vehicleLength : -overlap * vehicleLength;
        return MathF.Min(velocity * gap / rate + spare, otherwise);
    }

    private float GetMinOvertakingDistance(OvertakingCandidateData target, float timeToCheckAhead) =>
        GetMinOvertakingDistance(
            target,
            AvoidanceSystem.VehicleLength,
            target.OpponentAvoidanceData!.Dynamics.Collider.LocalBounds.Size.Z,
            timeToCheckAhead
        );
}
