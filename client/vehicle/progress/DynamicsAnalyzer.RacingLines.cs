using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>The vehicle's way along the racing line. It may have the lines for itself: then they bend towards it.</summary>
public partial class DynamicsAnalyzer
{
    /// <summary>How far ahead of the vehicle a bent line is back in its old place, in metres.</summary>
    private const float BendLength = 100f;

    // Private copies, which end with the vehicle.
    private RacingLine? _ownRacingLine, _ownReversedRacingLine;

    /// <summary>Where the vehicle is on the racing line; none where there isn't any.</summary>
    public RacingLineAnalyzer? RacingLineAnalyzer { get; protected internal set; }

    /// <param name="cloneRacingLines">The vehicle gets the lines for itself.</param>
    public RacingLineAnalyzer CreateRacingLineAnalyzer(RacingLine? racingLine, RacingLine? reversedRacingLine, bool cloneRacingLines,
        bool noWrongWay, bool stayOnMainItemSeries, Checkpoint[]? checkpoints, int raceLapCount)
    {
        DestroyRacingLineAnalyzer();
        if (cloneRacingLines)
        {
            racingLine = _ownRacingLine = racingLine?.Clone();
            reversedRacingLine = _ownReversedRacingLine = reversedRacingLine?.Clone();
        }
        RacingLineAnalyzer = new RacingLineAnalyzer(racingLine, _dynamics, reversedRacingLine, noWrongWay, stayOnMainItemSeries,
            checkpoints, raceLapCount);
        _dynamics.TryRaiseEvent(EventType.RacingLineAnalyzerCreated, isEventRaisedOnMainThread: false);
        return RacingLineAnalyzer;
    }

    /// <summary>Puts bent racing lines back. False when they are shared with others.</summary>
    public bool TryRestoreRacingLineInitialPosition()
    {
        _ownRacingLine?.RestoreInitialPosition();
        _ownReversedRacingLine?.RestoreInitialPosition();
        return _ownRacingLine is not null;
    }

    /// <summary>Leads the vehicle's own line through the vehicle and back to its old place within the next metres.</summary>
    public bool TryUpdateRacingLineFromNearestItem()
    {
        if (_ownRacingLine is null || RacingLineAnalyzer is not { NearestItem: { } item } analyzer) return false;
        analyzer.TrySetInterpolatedPosition(_dynamics.Position);
        float offset = item.CoefficientOffset;
        if (offset == 0f || item.NextItem is not { } next) return true;
        float distance = -analyzer.NearestPositionLerpCoefficient * item.PositionOffsetToNextItemMagnitude;
        while (distance < BendLength && next != item)
        {
            distance += next.PositionOffsetFromPreviousItemMagnitude;
            next.ForceCoefficient(next.InitialCoefficient + Maths.Lerp(offset, 0f, distance / BendLength));
            if (next.NextItem is not { } following) break;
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
        _ownRacingLine = _ownReversedRacingLine = null;
    }
}
