/*
 * Guides a car past another one: it remembers the target that the caller picks, chooses a side and
 * finds the position to aim at. After TryChangeOvertakingTarget has set the target,
 * CheckIfOvertakingPathRemainsWideEnough measures the room beside it, both now and over the
 * distance that the manoeuvre needs, and UpdateOvertakingSide stores a side.
 * TryFindOvertakingPosition starts from that side and may swap it. The methods share the target
 * and the preferred side, so the path should be checked before a position is requested.
 */
using System.Diagnostics.CodeAnalysis;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// Keeps track of which car is being overtaken, and on which side (-1 for the left, 1 for the right). Lengths are in metres, times in seconds.
/// </summary>
public sealed partial class OvertakingHandler
{
    private readonly IStatesAiBehaviour _aiBehaviour;
    private readonly Dynamics _dynamics;

    /// <summary>The cars that may be overtaken; null until the driver knows the other cars.</summary>
    private OvertakingCandidatesDataContainer? _overtakingCandidatesDataContainer;
    private OvertakingCandidateData? _previousOvertakingOpponent;
    private OvertakingCandidateData? _currentOvertakingTarget;
    /// <summary>
    /// Set when the target changes during overtaking, and kept until OnOvertakingTargetChanged
    /// starts the check of the path past the new car.
    /// </summary>
    private bool _hasOvertakingTargetChanged;

    /// <summary>The side on which the driver would overtake; 0 for none.</summary>
    private float _preferredOvertakingSide;

    public OvertakingHandler(IStatesAiBehaviour aiBehaviour)
    {
        _aiBehaviour = aiBehaviour;
        _dynamics = aiBehaviour.Dynamics;
        Reset();
    }

    public OvertakingCandidatesDataContainer? OvertakingCandidatesDataContainer => _overtakingCandidatesDataContainer;
    public OvertakingCandidateData? PreviousOvertakingOpponent => _previousOvertakingOpponent;
    public OvertakingCandidateData? CurrentOvertakingTarget => _currentOvertakingTarget;
    public bool HasOvertakingTargetChanged => _hasOvertakingTargetChanged;

    private AvoidanceSystem AvoidanceSystem => _aiBehaviour.AvoidanceSystem!;

    /// <summary>
    /// While no container exists, each call looks for the opponents' data and builds one as soon as
    /// it is there. An existing container is only emptied, so it keeps the opponents that it was
    /// built with.
    /// </summary>
    public void Reset()
    {
        if (_overtakingCandidatesDataContainer is { } container)
            container.Reset();
        else if (_aiBehaviour.AvoidanceSystem?.OpponentsAvoidanceData is { } opponents)
            _overtakingCandidatesDataContainer = new OvertakingCandidatesDataContainer(opponents);
        _previousOvertakingOpponent = null;
        _currentOvertakingTarget = null;
        _preferredOvertakingSide = 0f;
    }

    /// <summary>Releases the data about the other cars. The handler can't be used afterwards.</summary>
    public void Delete()
    {
        _overtakingCandidatesDataContainer?.Delete();
        _overtakingCandidatesDataContainer = null;
        _previousOvertakingOpponent = null;
        _currentOvertakingTarget = null;
    }

    /// <summary>
    /// Empties only the candidate list. The current target and the preferred side stay as they are.
    /// </summary>
    public void OnOvertakingCancelled() => _overtakingCandidatesDataContainer?.Reset();

    /// <summary>
    /// True for any listed candidate, not just for the car that is being overtaken now.
    /// </summary>
    public bool IsOvertakingTarget(Dynamics opponent) => _overtakingCandidatesDataContainer?.IsOvertakingTarget(opponent) ?? false;

    /// <summary>Returns the width that is needed beside the other car.</summary>
    public float GetOvertakingMinWidth(float lateralCautionCoef) =>
        AvoidanceSystem.VehicleWidth + AvoidanceSystem.LateralMinSafetyDistance * lateralCautionCoef;

    /// <param name="isOvertakingStarting">Whether overtaking is just starting. The path past the new target has then already been checked.</param>
    public bool TryChangeOvertakingTarget(OvertakingCandidateData? newOvertakingTarget, bool isOvertakingStarting)
    {
        if (newOvertakingTarget == _currentOvertakingTarget)
            return false;
        if (!isOvertakingStarting)
            _hasOvertakingTargetChanged = true;
        _previousOvertakingOpponent = _currentOvertakingTarget;
        _currentOvertakingTarget = newOvertakingTarget;
        return true;
    }

    public bool OnOvertakingTargetChanged(
        float maxClearAvoidance,
        float lateralCautionCoef,
        float timeToCheckAhead,
        out CancellationReason cancellationReason
    )
    {
        // The change counts as handled even if the check fails; the caller learns of that from the
        // result and the reason.
        _hasOvertakingTargetChanged = false;
        return CheckIfOvertakingPathRemainsWideEnough(maxClearAvoidance, lateralCautionCoef, timeToCheckAhead, out cancellationReason);
    }

    public bool CheckIfOvertakingPathRemainsWideEnough(
        float maxClearAvoidance,
        float lateralCautionCoef,
        float timeToCheckAhead,
        out CancellationReason cancellationReason
    )
    {
        // Each reason is set before the step that it belongs to, so an early return already
        // carries the right value. NoCorridors means that neither side has enough room now,
        // NoOvertakingSide that the room doesn't last over the distance ahead.
        cancellationReason = CancellationReason.NoOvertakingTarget;
        if (!TryGetTarget(out OvertakingCandidateData? target, out OpponentAvoidanceData? opponent))
            return false;
        bool hasClearPath = AvoidanceSystem.FindClearPathForOvertaking(
            AvoidanceSystem.VehicleWidth,
            maxClearAvoidance,
            out float left,
            out float leftOffset,
            out float right,
            out float rightOffset
        );
        if (!hasClearPath)
            return false;
        // For a car 2 m wide, a minimum distance of 0.5 m and a coefficient of 1.5, this is 2 +
        // 0.5 * 1.5 = 2.75 m.
        float minWidth = GetOvertakingMinWidth(lateralCautionCoef);
        cancellationReason = CancellationReason.NoCorridors;
        bool hasCorridors = GetAvailableOvertakingCorridors(
            right,
            rightOffset,
            left,
            leftOffset,
            minWidth,
            GetMinOvertakingDistance(target, timeToCheckAhead),
            out OvertakingCorridorResults corridors
        );
        if (!hasCorridors)
            return false;
        cancellationReason = CancellationReason.NoOvertakingSide;
        if (!UpdateOvertakingSide(opponent, corridors._smallestLeftWidth, corridors._smallestRightWidth, minWidth))
            return false;
        cancellationReason = CancellationReason.None;
        return true;
    }

    /// <summary>Chooses a side that is wide enough, preferably the side away from the other car.</summary>
    public bool UpdateOvertakingSide(
        OpponentAvoidanceData opponentAvoidanceData,
        float candidateSmallestLeftWidth,
        float candidateSmallestRightWidth,
        float minWidth
    )
    {
        const float ahead = 0.2f;
        bool isLeft = candidateSmallestLeftWidth >= minWidth;
        bool isRight = candidateSmallestRightWidth >= minWidth;
        // The earlier preference stays in place when neither side fits.
        if (!isLeft && !isRight)
            return false;
        if (isLeft != isRight)
        {
            _preferredOvertakingSide = isLeft ? -1f : 1f;
        }
        else if (opponentAvoidanceData.LocalOffsetX != 0f)
        {
            // Both sides fit here and their widths aren't compared, so the driver may take the
            // narrower one to stay clear of the other car.
            _preferredOvertakingSide = -opponentAvoidanceData.OpponentSide;
        }
        else
        {
            // The cars are in line, so the room is compared as it will be in 0.2 s if the other
            // car keeps its sideways speed. At 2 m/s to the right, drift is 0.4 m: with 4 m on the
            // left and 4.5 m on the right, 4.4 > 4.1 selects the left. A tie goes to the right.
            float drift = ahead * _dynamics.GetLocalVectorX(opponentAvoidanceData.Dynamics.Velocity);
            _preferredOvertakingSide = drift + candidateSmallestLeftWidth > candidateSmallestRightWidth - drift ? -1f : 1f;
        }
        return true;
    }

    /// <summary>Finds the car that is being overtaken, unless it has left the race.</summary>
    private bool TryGetTarget(
        [NotNullWhen(true)] out OvertakingCandidateData? target,
        [NotNullWhen(true)] out OpponentAvoidanceData? opponent
    )
    {
        target = _currentOvertakingTarget;
        opponent = target?.OpponentAvoidanceData;
        // The pattern also fails if there is no target or its data has been reset, so a true
        // result guarantees both out values.
        return opponent is { Dynamics.IsDestroyed: false };
    }

    /// <summary>Finds the position to aim at while overtaking. The driver may change sides until the cars are side by side.</summary>
    /// <param name="corridorDistanceFromOppositeBorder">From the corridor to the edge of the road on the other car's side.</param>
    public bool TryFindOvertakingPosition(
        Vector3 vehiclePosition,
        float maxClearRepulsion,
        float lateralCautionDistance,
        out Vector3 overtakingPosition,
        out float corridorWidth,
        out float corridorDistanceFromOppositeBorder
    )
    {
        bool isPreferredSideFree = TryFindOvertakingPosition(
            vehiclePosition,
            maxClearRepulsion,
            lateralCautionDistance,
            out overtakingPosition,
            out corridorWidth,
            out corridorDistanceFromOppositeBorder,
            _preferredOvertakingSide
        );
        if (isPreferredSideFree)
            return true;
        // At 0 or less there is no gap left in which to cross behind the other car, so the driver
        // keeps the side and gets no position.
        if (!TryGetTarget(out _, out OpponentAvoidanceData? opponent) || opponent.NoseToTail <= 0f)
            return false;
        // A preference of 0 makes this the left side.
        float other = _preferredOvertakingSide < 0f ? 1f : -1f;
        bool isOtherSideFree = TryFindOvertakingPosition(
            vehiclePosition,
            maxClearRepulsion,
            lateralCautionDistance,
            out overtakingPosition,
            out corridorWidth,
            out corridorDistanceFromOppositeBorder,
            other
        );
        // Stored only on success, so that the next call starts with the side that works. If both
        // sides fail, the out values come from this second attempt.
        if (isOtherSideFree)
            _preferredOvertakingSide = other;
        return isOtherSideFree;
    }

    public bool TryFindOvertakingPosition(
        Vector3 vehiclePosition,
        float maxClearRepulsion,
        float lateralCautionDistance,
        out Vector3 overtakingPosition,
        out float corridorWidth,
        out float corridorDistanceFromOppositeBorder,
        float overtakingSide
    ) =>
        AvoidanceSystem.GetOvertakingPosition(
            vehiclePosition,
            overtakingSide,
            AvoidanceSystem.VehicleWidth,
            lateralCautionDistance,
            maxClearRepulsion,
            out overtakingPosition,
            out corridorWidth,
            out corridorDistanceFromOppositeBorder
        );
}
