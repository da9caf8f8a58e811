namespace Zorvik.TrackNetwork;

/// <summary>Searches for turns and braking points, for at most one lap. A turn is a series of items that bend in the same direction.</summary>
public partial class RacingLineItem
{
    /// <summary>Gets the next turn within one lap that has at least the given length and angle.</summary>
    /// <param name="items">A list for temporary use. Contains the turn's items afterwards.</param>
    public bool TryGetNextTurn(
        float minLength,
        float absMinAngleInDeg,
        float absMaxCurvatureRadius,
        out RacingLineTurn turn,
        List<RacingLineItem> items
    ) => TryGetNextTurn(_previousItem, this, minLength, absMinAngleInDeg, absMaxCurvatureRadius, out turn, items, out _);

    /// <param name="limitItem">The item at which the search stops.</param>
    /// <param name="hasToContinue">Whether another turn may follow.</param>
    public bool TryGetNextTurn(
        RacingLineItem? limitItem,
        float minLength,
        float absMinAngleInDeg,
        float absMaxCurvatureRadius,
        out RacingLineTurn turn,
        List<RacingLineItem> items,
        out bool hasToContinue
    ) => TryGetNextTurn(limitItem, this, minLength, absMinAngleInDeg, absMaxCurvatureRadius, out turn, items, out hasToContinue);

    /// <summary>Adds turns to a list, starting the search at this item.</summary>
    /// <param name="maxTotalLength">The total length of turns after which the search stops, in metres.</param>
    public bool TryGetTurns(
        RacingLineItem? limitItem,
        float minLength,
        float absMinAngleInDeg,
        float absMaxCurvatureRadius,
        List<RacingLineTurn> turns,
        List<RacingLineItem> items,
        float maxTotalLength
    )
    {
        float totalLength = 0f;
        RacingLineItem start = this;
        bool hasToContinue;
        do
        {
            bool isFound = start.TryGetNextTurn(
                limitItem,
                this,
                minLength,
                absMinAngleInDeg,
                absMaxCurvatureRadius,
                out RacingLineTurn turn,
                items,
                out hasToContinue
            );
            if (!isFound)
                break;
            turns.Add(turn);
            totalLength += turn.Length;
            start = turn.LastItem!;
        } while (hasToContinue && totalLength < maxTotalLength);
        return true;
    }

    /// <summary>Gets the first braking point from this item on.</summary>
    /// <param name="maxDistance">The search distance in metres. The first item beyond it is still checked.</param>
    internal bool TryGetNextBrakingPointItem(
        RacingLineItem? limitItem,
        out RacingLineItem? nextBrakingPointItem,
        out float distance,
        float maxDistance
    )
    {
        distance = 0f;
        nextBrakingPointItem = this;
        while (!nextBrakingPointItem._isBrakingPoint)
        {
            RacingLineItem? next = nextBrakingPointItem._nextItem;
            if (nextBrakingPointItem == limitItem || distance > maxDistance || next is null || next.MainOrSelf == MainOrSelf)
            {
                nextBrakingPointItem = null;
                return false;
            }
            distance += nextBrakingPointItem.PositionOffsetToNextItemMagnitude;
            nextBrakingPointItem = next;
        }
        return true;
    }

    internal bool TryGetPreviousBrakingPointItem(
        RacingLineItem? limitItem,
        out RacingLineItem? previousBrakingPointItem,
        out float distance,
        float maxDistance
    )
    {
        distance = 0f;
        previousBrakingPointItem = this;
        while (!previousBrakingPointItem._isBrakingPoint)
        {
            RacingLineItem? previous = previousBrakingPointItem._previousItem;
            if (previousBrakingPointItem == limitItem || distance > maxDistance || previous is null || previous.MainOrSelf == MainOrSelf)
            {
                previousBrakingPointItem = null;
                return false;
            }
            distance += previousBrakingPointItem.PositionOffsetFromPreviousItemMagnitude;
            previousBrakingPointItem = previous;
        }
        return true;
    }

    /// <param name="origin">The item at which the search began. The search stops there after one lap.</param>
    private bool TryGetNextTurn(
        RacingLineItem? limitItem,
        RacingLineItem origin,
        float minLength,
        float absMinAngleInDeg,
        float absMaxCurvatureRadius,
        out RacingLineTurn turn,
        List<RacingLineItem> items,
        out bool hasToContinue
    )
    {
        turn = RacingLineTurn.Null;
        hasToContinue = false;
        RacingLineItem item = this;
        while (true)
        {
            float distance = 0f;
            while (MathF.Abs(item.CurvatureRadius) > absMaxCurvatureRadius)
            {
                if (item == limitItem || item._nextItem is not { } next || next.MainOrSelf == origin.MainOrSelf)
                {
                    items.Clear();
                    return false;
                }
                distance += item.PositionOffsetToNextItemMagnitude;
                item = next;
            }
            bool hasEnded = item.TryGetNextTurnRec(
                limitItem,
                origin,
                absMaxCurvatureRadius,
                out RacingLineItem lastItem,
                out float length,
                out float angleInDeg,
                out RacingLineItem? apexItem,
                items
            );
            if (length >= minLength && MathF.Abs(angleInDeg) >= absMinAngleInDeg)
            {
                turn = new RacingLineTurn(item, lastItem, distance, length, angleInDeg, apexItem, items);
                hasToContinue = hasEnded;
                return true;
            }
            if (!hasEnded)
                return false;
            item = lastItem;
        }
    }

    /// <summary>Follows a bend to its end. Returns false if the search ends earlier.</summary>
    private bool TryGetNextTurnRec(
        RacingLineItem? limitItem,
        RacingLineItem origin,
        float absMaxCurvatureRadius,
        out RacingLineItem lastItem,
        out float length,
        out float angleInDeg,
        out RacingLineItem? apexItem,
        List<RacingLineItem> items
    )
    {
        length = 0f;
        angleInDeg = 0f;
        apexItem = null;
        lastItem = this;
        items.Clear();
        float side = Maths.Sign(CurvatureRadius);
        for (int level = 0; ; level++)
        {
            if (level > MaxRecursionLevel)
            {
                LogTooDeep("TryGetNextTurnRec");
                return false;
            }
            RacingLineItem item = lastItem;
            items.Add(item);
            if (item._nextItem is not { } next)
                return false;
            if (MathF.Abs(item.CurvatureRadius) > absMaxCurvatureRadius || Maths.Sign(item.CurvatureRadius) != side)
                return true;
            length += item.PositionOffsetToNextItemMagnitude;
            angleInDeg += Constants.RadToDeg * (item.PositionOffsetToNextItemMagnitude / item.CurvatureRadius);
            if (apexItem is null || (item._coefficient - apexItem._coefficient) * side > 0f)
                apexItem = item;
            if (item == limitItem || next.MainOrSelf == origin.MainOrSelf)
                return false;
            if (item._mainItem is { } main && main == limitItem)
            {
                lastItem = main;
                return false;
            }
            lastItem = next;
        }
    }
}
