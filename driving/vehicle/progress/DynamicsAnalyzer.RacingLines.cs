using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>The vehicle's position on the racing line. Some vehicles have their own copy of the line, which adapts to their position.</summary>
public partial class DynamicsAnalyzer
{
    /// <summary>Distance over which an adjusted line returns to its original position, in metres.</summary>
    private const float BendLength = 100f;

    // Copies for this vehicle, destroyed with it.
    private RacingLine? _ownRacingLine;
    private RacingLine? _ownReversedRacingLine;

    /// <summary>The vehicle's position on the racing line. Null without a racing line.</summary>
    public RacingLineAnalyzer? RacingLineAnalyzer { get; protected internal set; }

    /// <param name="cloneRacingLines">Whether the vehicle gets its own copies of the lines.</param>
    public RacingLineAnalyzer CreateRacingLineAnalyzer(
        RacingLine? racingLine,
        RacingLine? reversedRacingLine,
        bool cloneRacingLines,
        bool noWrongWay,
        bool stayOnMainItemSeries,
        Checkpoint[]? checkpoints,
        int raceLapCount
    )
    {
        DestroyRacingLineAnalyzer();
        if (cloneRacingLines)
        {
            racingLine = _ownRacingLine = racingLine?.Clone();
            reversedRacingLine = _ownReversedRacingLine = reversedRacingLine?.Clone();
        }
        RacingLineAnalyzer = new RacingLineAnalyzer(
            racingLine,
            _dynamics,
            reversedRacingLine,
            noWrongWay,
            stayOnMainItemSeries,
            checkpoints,
            raceLapCount
        );
        _dynamics.TryRaiseEvent(EventType.RacingLineAnalyzerCreated, isEventRaisedOnMainThread: false);
        return RacingLineAnalyzer;
    }

    /// <summary>Restores adjusted racing lines. Returns false if the vehicle has no copy of its own.</summary>
    public bool TryRestoreRacingLineInitialPosition()
    {
        _ownRacingLine?.RestoreInitialPosition();
        _ownReversedRacingLine?.RestoreInitialPosition();
        return _ownRacingLine is not null;
    }

    /// <summary>
    /// Moves the vehicle's own copy of the line to the vehicle's position. Further ahead, the line returns to its original position.
    /// </summary>
    public bool TryUpdateRacingLineFromNearestItem()
    {
        if (_ownRacingLine is null || RacingLineAnalyzer is not { NearestItem: { } item } analyzer)
            return false;
        analyzer.TrySetInterpolatedPosition(_dynamics.Position);
        float offset = item.CoefficientOffset;
        if (offset == 0f || item.NextItem is not { } next)
            return true;
        float distance = -analyzer.NearestPositionLerpCoefficient * item.PositionOffsetToNextItemMagnitude;
        while (distance < BendLength && next != item)
        {
            distance += next.PositionOffsetFromPreviousItemMagnitude;
            next.ForceCoefficient(next.InitialCoefficient + Maths.Lerp(offset, 0f, distance / BendLength));
            if (next.NextItem is not { } following)
                break;
            next = following;
        }
        return true;
    }

    private void DestroyRacingLineAnalyzer()
    {
        RacingLineAnalyzer?.Destroy();
        RacingLineAnalyzer = null;
        _ownRacingLine?.Destroy();
        _ownReversedRacingLine?.Destroy();
        _ownRacingLine = null;
        _ownReversedRacingLine = null;
    }
}
