namespace Zorvik.TrackNetwork;

/// <summary>Finds the point at a distance ahead of a position, or behind it for a negative distance. Several threads may use the same line.</summary>
public partial class RacingLineItem
{
    private const string LogTag = "RacingLineItem";

    /// <summary>Returns the position at a distance from this item. Stops before reaching the item again.</summary>
    /// <param name="length">At most 10 km in either direction.</param>
    public Vector3 GetPosition(float length, float lateralCoefficient, float lateralDeviationCoefficient, out RacingLineWalk walk)
    {
        walk = RacingLineWalk.From(this, 0f);
        return GetPositionRec(
            GetPosition(lateralCoefficient, lateralDeviationCoefficient),
            Maths.Clamp(length, -RacingLine.MaxLength, RacingLine.MaxLength),
            lateralCoefficient,
            lateralDeviationCoefficient,
            ref walk,
            this
        );
    }

    /// <summary>Continues an earlier walk from its end, and returns the new position.</summary>
    public Vector3 GetPosition(
        Vector3 initialPosition,
        float length,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        ref RacingLineItem? item,
        ref float lerpCoefficient,
        ref RacingLineItem? nextBrakingPointItem
    )
    {
        var walk = RacingLineWalk.From(this, lerpCoefficient);
        Vector3 position = GetPositionRec(initialPosition, length, lateralCoefficient, lateralDeviationCoefficient, ref walk, this);
        item = walk.Item;
        lerpCoefficient = walk.LerpCoefficient;
        nextBrakingPointItem = walk.NextBrakingPointItem;
        return position;
    }

    /// <param name="initialPosition">The start of the walk. The walk's lerp coefficient must describe the same position.</param>
    /// <param name="itemLimit">The walk stops before this item. If null, the walk may take several laps.</param>
    public Vector3 GetPositionRec(
        Vector3 initialPosition,
        float length,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        ref RacingLineWalk walk,
        RacingLineItem? itemLimit
    )
    {
        RacingLineItem item = this;
        Vector3 position = initialPosition;
        float remaining = length;
        for (int recursionLevel = 0; ; recursionLevel++)
        {
            if (float.IsNaN(remaining))
            {
                Logger.LogWarning(LogTag, "\"GetPositionRec()\" was called with an invalid input length (NAN)");
                return item.EndHere(lateralCoefficient, lateralDeviationCoefficient, ref walk);
            }
            if (recursionLevel > MaxRecursionLevel)
            {
                LogTooDeep("GetPositionRec");
                return item.EndHere(lateralCoefficient, lateralDeviationCoefficient, ref walk);
            }
            item.RecordIn(ref walk, length - remaining);
            bool hasNext = item.TryStep(
                ref position,
                ref remaining,
                lateralCoefficient,
                lateralDeviationCoefficient,
                ref walk,
                itemLimit,
                out RacingLineItem next
            );
            if (!hasNext)
                return position;
            item = next;
        }
    }

    /// <summary>
    /// Walks for the given length, at most one lap. Stops early at the first sharp bend or crest, and stores the distance to it in the walk. Without
    /// a bend, the distance to the bend is float.MinValue. Without a crest, the distance to the crest is float.MaxValue.
    /// </summary>
    /// <param name="minAbsCurvatureRadius">The largest radius of a sharp bend, in metres.</param>
    /// <param name="maxNegativeSlopeRadius">The largest radius of a sharp crest, as a negative value in metres.</param>
    public Vector3 GetPositionRec(
        Vector3 initialPosition,
        float length,
        float minAbsCurvatureRadius,
        float maxNegativeSlopeRadius,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        ref RacingLineWalk walk,
        RacingLineItem? itemLimit
    )
    {
        RacingLineItem item = this;
        Vector3 position = initialPosition;
        float remaining = length;
        walk.MinSignedCurvatureRadiusDistance = float.MinValue;
        walk.MaxNegativeSlopeRadiusDistance = float.MaxValue;
        do
        {
            if (item._isBrakingPoint)
                walk.NextBrakingPointItem ??= item;
            bool isBend = MathF.Abs(item.CurvatureRadius) <= minAbsCurvatureRadius;
            bool isCrest = item.SlopeRadius < 0f && item.SlopeRadius >= maxNegativeSlopeRadius;
            if (isBend || isCrest)
            {
                if (isBend)
                    walk.MinSignedCurvatureRadiusDistance = length - remaining;
                else
                {
                    walk.MinSignedCurvatureRadiusDistance = float.MinValue;
                    walk.MaxNegativeSlopeRadiusDistance = length - remaining;
                }
                walk.Item = item;
                return item.GetPosition(lateralCoefficient, lateralDeviationCoefficient);
            }
            bool hasNext = item.TryStep(
                ref position,
                ref remaining,
                lateralCoefficient,
                lateralDeviationCoefficient,
                ref walk,
                itemLimit,
                out RacingLineItem next
            );
            if (!hasNext)
                return position;
            item = next;
        } while (item.MainOrSelf != MainOrSelf);
        return item.EndHere(lateralCoefficient, lateralDeviationCoefficient, ref walk);
    }

    private static void LogTooDeep(string walk) =>
        Logger.LogError(LogTag, $"\"{walk}()\" was called with too much recursion, aborting before we get a stack overflow");

    private void RecordIn(ref RacingLineWalk walk, float distance)
    {
        if (MathF.Abs(walk.MinSignedCurvatureRadius) > MathF.Abs(CurvatureRadius))
        {
            walk.MinSignedCurvatureRadius = CurvatureRadius;
            walk.MinSignedCurvatureRadiusDistance = distance;
        }
        if (SlopeRadius < 0f)
        {
            walk.MaxNegativeSlopeRadius = MathF.Max(walk.MaxNegativeSlopeRadius, SlopeRadius);
            walk.MaxNegativeSlopeRadiusDistance = distance;
        }
        if (_isBrakingPoint)
            walk.NextBrakingPointItem ??= this;
    }

    /// <summary>Moves to the neighbour. Returns false if the walk ends before that neighbour.</summary>
    private bool TryStep(
        ref Vector3 position,
        ref float remaining,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        ref RacingLineWalk walk,
        RacingLineItem? itemLimit,
        out RacingLineItem neighbour
    )
    {
        bool isForward = remaining >= 0f;
        neighbour = (isForward ? _nextItem : _previousItem) ?? this;
        bool isLimit = itemLimit is not null && (neighbour == itemLimit || neighbour._mainItem == itemLimit);
        if (isLimit || neighbour == this)
        {
            position = EndHere(lateralCoefficient, lateralDeviationCoefficient, ref walk);
            return false;
        }
        Vector3 end = neighbour.GetPosition(lateralCoefficient, lateralDeviationCoefficient);
        float step = Vector3.Dot(end - position, Forward);
        bool isBeyondNeighbour = isForward ? remaining > step : remaining < step;
        if (isBeyondNeighbour)
        {
            position = end;
            remaining -= step;
            walk.LerpCoefficient = 0f;
            return true;
        }
        float share = step == 0f ? 0f : remaining / step;
        position = Vector3.Lerp(position, end, share);
        walk.Item = this;
        walk.LerpCoefficient = Maths.Lerp(walk.LerpCoefficient, isForward ? 1f : -1f, share);
        return false;
    }

    private Vector3 EndHere(float lateralCoefficient, float lateralDeviationCoefficient, ref RacingLineWalk walk)
    {
        walk.Item = this;
        walk.LerpCoefficient = 0f;
        return GetPosition(lateralCoefficient, lateralDeviationCoefficient);
    }
}
