namespace Zorvik.Vehicle;

/// <summary>
/// Predicts what a vehicle can do, for example its braking distance. Two tables contain measurements, sorted by speed: `Start…` for the lowest level
/// of the vehicle's settings, and `End…` for the highest.
/// </summary>
public abstract partial class Dynamics
{
    /// <summary>How far a speed may exceed the highest speed of a table, in m/s.</summary>
    private const float ObsoleteVelocityOffset = 0.5f;

    /// <summary>Completed fraction of a race before which its duration can't be predicted.</summary>
    private const float MinCompletionToExpectTime = 0.1f;

    private LinearMotionData[]? _startStraightLineMotionDataArray;
    private LinearMotionData[]? _endStraightLineMotionDataArray;
    private readonly LinearMotionData _startStraightLineMotionData = new();
    private readonly LinearMotionData _endStraightLineMotionData = new();

    public LinearMotionData[]? StartStraightLineMotionDataArray
    {
        get => _startStraightLineMotionDataArray;
        set => _startStraightLineMotionDataArray = value;
    }

    public LinearMotionData[]? EndStraightLineMotionDataArray
    {
        get => _endStraightLineMotionDataArray;
        set => _endStraightLineMotionDataArray = value;
    }

    // These methods read the values for a speed from one table. They return false without a table.

    public bool TryGetStartStraightLineMotionData(float longitudinalVelocity, LinearMotionData startMotionData) =>
        TryRead(_startStraightLineMotionDataArray, longitudinalVelocity, startMotionData);

    public bool TryGetEndStraightLineMotionData(float longitudinalVelocity, LinearMotionData endMotionData) =>
        TryRead(_endStraightLineMotionDataArray, longitudinalVelocity, endMotionData);

    public bool TryUpdateStartStraightLineMotionData(float longitudinalVelocity) =>
        TryGetStartStraightLineMotionData(longitudinalVelocity, _startStraightLineMotionData);

    public bool TryUpdateEndStraightLineMotionData(float longitudinalVelocity) =>
        TryGetEndStraightLineMotionData(longitudinalVelocity, _endStraightLineMotionData);

    public bool TryGetStartStraightLineEngineAcceleration(float longitudinalVelocity, out float engineLongitudinalAcceleration) =>
        TryReadAcceleration(_startStraightLineMotionDataArray, longitudinalVelocity, out engineLongitudinalAcceleration);

    public bool TryGetEndStraightLineEngineAcceleration(float longitudinalVelocity, out float engineLongitudinalAcceleration) =>
        TryReadAcceleration(_endStraightLineMotionDataArray, longitudinalVelocity, out engineLongitudinalAcceleration);

    // These methods interpolate between the two tables for a level of the settings. They return false if a table is missing.

    public bool TryGetStraightLineMotionData(LinearMotionData motionData) => TryGetStraightLineMotionData(motionData, LongitudinalVelocity);

    public bool TryGetStraightLineMotionData(LinearMotionData motionData, float longitudinalVelocity) =>
        TryGetStraightLineMotionData(motionData, longitudinalVelocity, LevelCoefficient);

    public bool TryGetStraightLineMotionData(LinearMotionData motionData, float longitudinalVelocity, float coefficient) =>
        TryGetLinearMotionData(longitudinalVelocity, coefficient, _startStraightLineMotionData, _endStraightLineMotionData, motionData);

    public bool TryGetLinearMotionData(
        float longitudinalVelocity,
        float levelCoefficient,
        LinearMotionData startMotionData,
        LinearMotionData endMotionData,
        LinearMotionData finalMotionData
    )
    {
        if (
            !TryGetStartStraightLineMotionData(longitudinalVelocity, startMotionData)
            || !TryGetEndStraightLineMotionData(longitudinalVelocity, endMotionData)
        )
            return false;
        finalMotionData.Lerp(startMotionData, endMotionData, levelCoefficient);
        return true;
    }

    public bool TryGetEngineLongitudinalAcceleration(float longitudinalVelocity, out float engineLongitudinalAcceleration) =>
        TryGetEngineLongitudinalAcceleration(longitudinalVelocity, LevelCoefficient, out engineLongitudinalAcceleration);

    public bool TryGetEngineLongitudinalAcceleration(
        float longitudinalVelocity,
        float levelCoefficient,
        out float engineLongitudinalAcceleration
    )
    {
        engineLongitudinalAcceleration = 0f;
        if (
            !TryGetStartStraightLineEngineAcceleration(longitudinalVelocity, out float start)
            || !TryGetEndStraightLineEngineAcceleration(longitudinalVelocity, out float end)
        )
            return false;
        engineLongitudinalAcceleration = Maths.Lerp(start, end, levelCoefficient);
        return true;
    }

    /// <summary>
    /// Returns whether the speed is too high for the table of the lowest level. Call `TryGetStraightLineMotionData` for the same speed first.
    /// </summary>
    public bool IsStartStraightLineMotionVelocityObsolete(float velocity)
    {
        if (_startStraightLineMotionDataArray is not { Length: > 0 } table)
            return false;
        float read = _startStraightLineMotionData.LongitudinalVelocity;
        return read == table[^1].LongitudinalVelocity && velocity - read > ObsoleteVelocityOffset;
    }

    /// <summary>
    /// Estimates the braking distance from a speed that is too high for the table of the lowest level. Beyond this table, the ratio between the
    /// distances at the lowest and the highest level is assumed to be constant.
    /// </summary>
    /// <param name="velocity">Must be the speed at which the tables were last read.</param>
    /// <param name="motionData">Buffer for intermediate values.</param>
    /// <param name="coefficient">Level of the settings.</param>
    public bool TryExtrapolateBrakingDistance(
        float velocity,
        LinearMotionData motionData,
        float coefficient,
        out float extrapolatedBrakingDistance
    )
    {
        extrapolatedBrakingDistance = float.MaxValue;
        if (_startStraightLineMotionDataArray is not { Length: > 0 } table)
            return false;
        LinearMotionData top = table[^1];
        if (!TryGetEndStraightLineMotionData(top.LongitudinalVelocity, motionData) || motionData.MaxBrakingMeasure.Distance == 0f)
            return false;
        float end = _endStraightLineMotionData.MaxBrakingMeasure.Distance;
        extrapolatedBrakingDistance = Maths.Lerp(
            end * (top.MaxBrakingMeasure.Distance / motionData.MaxBrakingMeasure.Distance),
            end,
            coefficient
        );
        return true;
    }

    /// <summary>Returns the maximum speed through a curve, in m/s.</summary>
    public virtual float GetCurveMaxVelocity(float absCurvatureRadius, Vector3 curveRight, bool useSteeringControlAngle) => 0f;

    /// <summary>Returns the maximum speed at which the vehicle stays on the ground over a crest, in m/s. Crests have negative radii.</summary>
    public float GetSlopeMaxVelocity(float slopeRadius)
    {
        if (slopeRadius > 0f)
            return MaxVelocity;
        float aeroLoad = ComputeAeroLoadInKg(LongitudinalVelocity * Constants.MpsToKmph);
        return MathF.Min(MaxVelocity, MathF.Sqrt((aeroLoad * InvMass + 1f) * Physics.Gravity.Y * slopeRadius));
    }

    /// <summary>Predicts the vehicle's time for the whole race, in seconds.</summary>
    /// <param name="frameCount">The frames of the player's race so far. Only used for vehicles that record or follow a replay.</param>
    public bool TryGetExpectedRaceTime(float frameCount, out float expectedRaceTime)
    {
        if (ReplayWriter is not null)
            return ReplayWriter.TryComputeExpectedRaceTime(frameCount, out expectedRaceTime);
        if (ReplayReader is not null)
            return ReplayReader.TryComputeExpectedRaceTime(frameCount, out expectedRaceTime);
        expectedRaceTime = float.MaxValue;
        float completion = RacingLineAnalyzer?.RaceCompleteCoefficient ?? 0f;
        if (completion <= MinCompletionToExpectTime)
            return false;
        expectedRaceTime = FrameCount * DynamicsManager.Instance.FixedDeltaTime / completion;
        return true;
    }

    /// <summary>Computes the motion and position of an opponent relative to this vehicle.</summary>
    public bool TryComputeRelativeRaceData(ref OpponentRaceData opponentRaceData)
    {
        if (opponentRaceData.Dynamics is not { } opponent || opponent.IsDestroyed)
        {
            opponentRaceData = OpponentRaceData.Null;
            UpdateOverlapping(false);
            return false;
        }
        if (RacingLineAnalyzer is not { } line || opponent.RacingLineAnalyzer is not { } opponentLine)
            return false;
        opponentRaceData.IsValid = opponentLine.MainDistance >= 0f;
        opponentRaceData.LongitudinalVelocity = opponent.LongitudinalVelocity;
        opponentRaceData.LocalRelativeVelocity = GetLocalVector(opponent.Velocity - Velocity);
        opponentRaceData.SteeringControlPosition = opponent.SteeringControl.Position;
        opponentRaceData.RacingLineLateralDeviation = opponentLine.LateralDeviation - line.LateralDeviation;
        float gap = opponentLine.MainDistance - line.MainDistance;
        if (line.RaceLapLength > 0f)
            gap %= line.RaceLapLength;
        opponentRaceData.RacingLineLapDistanceOffset =
            gap - Maths.Sign(gap) * (opponent.Collider.LocalBounds.Extents.Z + _collider.LocalBounds.Extents.Z);
        opponentRaceData.IsOverlapping = _collider.IsOverlapping(opponent, out Vector3 offset, out Vector3 coefficient);
        opponentRaceData.LocalOffset = offset;
        opponentRaceData.LocalOverlappingCoefficient = coefficient;
        UpdateOverlapping(opponentRaceData.IsOverlapping);
        return true;
    }

    private void UpdateOverlapping(bool isOverlappingThisOne) =>
        IsOverlappingOpponent = isOverlappingThisOne || (IsOverlappingOpponent && IsOverlappingAnyOpponent());

    private bool IsOverlappingAnyOpponent()
    {
        foreach (ref readonly OpponentRaceData opponent in _analyzer.OpponentRaceDataArray.AsSpan())
            if (opponent.IsOverlapping)
                return true;
        return false;
    }

    private static bool TryRead(LinearMotionData[]? table, float velocity, LinearMotionData motionData)
    {
        if (!TryFindRecords(table, velocity, out LinearMotionData previous, out LinearMotionData next, out float coefficient))
            return false;
        if (ReferenceEquals(previous, next))
            motionData.Set(next);
        else
            motionData.Lerp(previous, next, coefficient);
        return true;
    }

    private static bool TryReadAcceleration(LinearMotionData[]? table, float velocity, out float acceleration)
    {
        acceleration = 0f;
        if (!TryFindRecords(table, velocity, out LinearMotionData previous, out LinearMotionData next, out float coefficient))
            return false;
        acceleration = Maths.Lerp(
            previous.LoadedEngineMeasure.LongitudinalAcceleration,
            next.LoadedEngineMeasure.LongitudinalAcceleration,
            coefficient
        );
        return true;
    }

    /// <summary>Finds the two records around a speed. Outside of the table, both are the same.</summary>
    private static bool TryFindRecords(
        LinearMotionData[]? table,
        float velocity,
        out LinearMotionData previous,
        out LinearMotionData next,
        out float coefficient
    )
    {
        previous = next = null!;
        coefficient = 0f;
        if (table is not { Length: > 0 })
            return false;
        int i = 0;
        int end = table.Length;
        while (i < end)
        {
            int middle = (i + end) / 2;
            if (table[middle].LongitudinalVelocity <= velocity)
                i = middle + 1;
            else
                end = middle;
        }
        next = table[Math.Min(i, table.Length - 1)];
        previous = i == 0 || i == table.Length ? next : table[i - 1];
        float range = next.LongitudinalVelocity - previous.LongitudinalVelocity;
        if (range > 0f)
            coefficient = Maths.Clamp01((velocity - previous.LongitudinalVelocity) / range);
        return true;
    }
}
