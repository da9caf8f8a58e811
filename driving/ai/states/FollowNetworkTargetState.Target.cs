namespace Zorvik.Ai;

/// <summary>Follows the car's lateral position in the other player's game. Lateral distances are in metres to the right of the racing line.</summary>
public abstract partial class FollowNetworkTargetState<T>
{
    private float _lastSyncedLateralDeviationDistance;

    /// <summary>Returns whether the two games agree well enough on the car's position.</summary>
    /// <param name="deltaDistanceFromBestMessage">
    /// How far the car is ahead in this game, in metres; <see cref="float.MaxValue"/> if this is unknown.
    /// </param>
    protected bool CanUseMessageDataForLateralDeviation(out float deltaDistanceFromBestMessage)
    {
        AiNetworkSynchronizationData data = SynchronizationData;
        data.FindBestDataIndices();
        deltaDistanceFromBestMessage = float.MaxValue;
        if (
            data.HasUsableData
            && MathF.Abs(Dynamics.FrameCount - data.BestMessageData._frameCount) <= StateSettings.DeltaFrameDeviationTrustThreshold
        )
        {
            float lap = RacingLineAnalyzer.RaceLapLength;
            deltaDistanceFromBestMessage = RacePathfinderHelper.GetDeltaRacingLineDistanceInLapRange(
                RacePathfinderHelper.GetRacingLineDistance(
                    RacingLineAnalyzer.NearestItem!,
                    RacingLineAnalyzer.NearestPositionLerpCoefficient,
                    lap
                ) - data.BestMessageData.GetRacingLineDistance(lap),
                lap
            );
        }
        if (IAiManager.DebugAI)
            data.DeltaDistanceFromBestMessage = deltaDistanceFromBestMessage;
        return MathF.Abs(deltaDistanceFromBestMessage) <= StateSettings.DeltaDistanceDeviationTrustThreshold;
    }

    /// <summary>
    /// Returns the next position to aim at, one step closer to the car's position in the other game. If the two games differ too much, the car
    /// returns to the racing line.
    /// </summary>
    protected Vector3 ComputeCurrentSyncedTargetPosition(
        float deltaDistanceFromBestMessage,
        float deltaTime,
        out float referenceLateralDeviationDistance
    )
    {
        SynchronizationData message = SynchronizationData.BestMessageData;
        float own = GetLateralDistance(Dynamics.Position);
        float coef = 0f;
        float lateral = Maths.MoveTowards(own, message._lateralDeviationDistance, StateSettings.LateralDeviationChangeSpeed * deltaTime);
        if (lateral != own)
        {
            Vector2 radii = StateSettings.LateralDeviationDistanceModifierCurvatureRange;
            Vector2 modifiers = StateSettings.LateralDeviationDistanceModifierRange;
            coef = GetLateralDeviationDistanceCoef(
                deltaDistanceFromBestMessage,
                Dynamics.FrameCount - message._frameCount,
                Utils.ClampedIntervalLerp(
                    MathF.Abs(RacingLineAnalyzer.NearestItem!.CurvatureRadius),
                    radii.X,
                    radii.Y,
                    modifiers.X,
                    modifiers.Y
                )
            );
            lateral = Maths.Lerp(own, lateral, coef);
        }
        if (IAiManager.DebugAI)
            SynchronizationData.LateralDeviationDistanceCoef = coef;
        return coef == 0f
            ? ComputeLateralSynchronizationCancelPosition(deltaDistanceFromBestMessage, deltaTime, out referenceLateralDeviationDistance)
            : AimAt(lateral, message._isOffRoad, out referenceLateralDeviationDistance);
    }

    /// <summary>
    /// Returns a position one step closer to the racing line. Without usable data from the other game, returns the car's current position.
    /// </summary>
    protected Vector3 ComputeLateralSynchronizationCancelPosition(
        float deltaDistanceFromBestMessage,
        float deltaTime,
        out float referenceLateralDeviationDistance
    )
    {
        AiNetworkSynchronizationData data = SynchronizationData;
        if (IAiManager.DebugAI)
            data.LateralDeviationDistanceCoef = data.HasUsableData ? -1f : 0f;
        if (data.HasUsableData)
        {
            return AimAt(
                Maths.MoveTowards(_lastSyncedLateralDeviationDistance, 0f, StateSettings.LateralDeviationCancelSpeed * deltaTime),
                isOffRoad: false,
                out referenceLateralDeviationDistance
            );
        }
        referenceLateralDeviationDistance = 0f;
        return Dynamics.Position;
    }

    /// <summary>Returns the weight of the position in the other game. It falls from 1 (the two games agree) to 0 (they are too far apart).</summary>
    /// <param name="deltaFrameCountFromBestMessage">Simulation steps by which this game is ahead.</param>
    /// <param name="distanceModifier">Reduces the allowed difference in bends.</param>
    protected float GetLateralDeviationDistanceCoef(
        float deltaDistanceFromBestMessage,
        float deltaFrameCountFromBestMessage,
        float distanceModifier
    )
    {
        bool isLate = deltaFrameCountFromBestMessage < 0f;
        bool isBehind = deltaDistanceFromBestMessage < 0f;
        Vector2 normalRange = (isLate, isBehind) switch
        {
            (true, true) => StateSettings.LateSimulationDeviationNegativeDistanceRange,
            (true, false) => StateSettings.LateSimulationDeviationPositiveDistanceRange,
            (false, true) => StateSettings.AdvanceSimulationDeviationNegativeDistanceRange,
            (false, false) => StateSettings.AdvanceSimulationDeviationPositiveDistanceRange,
        };
        Vector2 range = distanceModifier * normalRange;
        return Utils.ClampedIntervalLerp(deltaDistanceFromBestMessage, range.X, range.Y, 1f, 0f);
    }

    private Vector3 AimAt(float lateral, bool isOffRoad, out float referenceLateralDeviationDistance)
    {
        float halfWidth = AvoidanceSystem.VehicleHalfWidth;
        float walls = PathFinder.WallsSafetyDistance;
        float possible = PathFinder.GetExtrapolatedLateralDeviationDistance(lateral, halfWidth, walls, isOffRoad);
        referenceLateralDeviationDistance = lateral;
        _lastSyncedLateralDeviationDistance = lateral;
        return PathFinder.GetExtrapolatedPosition(float.IsNaN(possible) ? 0f : possible, halfWidth, walls);
    }
}
