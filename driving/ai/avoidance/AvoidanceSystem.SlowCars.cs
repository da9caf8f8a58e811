using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Determines which cars are obstacles, and on which side to pass each of them.</summary>
public sealed partial class AvoidanceSystem
{
    private void UpdateObstacle(OpponentAvoidanceData opponent, in Look look)
    {
        const float farthest = 200f;
        const float clearOfNose = 8f;
        const float secondsAhead = 0.6f;
        const float closingFast = 3f;
        const float longEnough = 1.5f;
        Dynamics other = opponent.Dynamics;
        float time = _aiBehaviour.DynamicsTime;
        float distance = 0f;
        float velocity = 0f;
        RacingLineItem? item = other.RacingLineAnalyzer?.NearestItem;
        if (item is not null)
        {
            distance = GetShortestLapOffset(other.RacingLineAnalyzer!.MainDistance - RacingLineAnalyzer!.MainDistance, look.LapLength);
            velocity = Vector3.Dot(other.Velocity, item.Forward);
        }
        float clearance = velocity > CrawlingSpeed ? clearOfNose : 0f;
        bool isOutOfRange = distance > farthest || distance < -_vehicleLength - clearance;
        if (
            item is null
            || !_aiBehaviour.IsControlledByAi
            || _dynamics.IsControlledRemotely
            || isOutOfRange
            || (MathF.Abs(velocity) > CrawlingSpeed && !IsUnusuallySlow(opponent, item, velocity, look.Velocity))
        )
        {
            opponent.IsObstacle = false;
            opponent.SlowSince = float.MaxValue;
            return;
        }
        if (opponent.SlowSince > time)
            opponent.SlowSince = time;
        // Ignore a car that has been slow only briefly, unless this driver approaches it fast. At the start of a race, all cars are briefly slow.
        if (!opponent.IsObstacle && look.Velocity - velocity < closingFast && time - opponent.SlowSince < longEnough)
            return;
        if (!opponent.IsObstacle)
            opponent.Obstacle = default;
        HasObstacles = true;
        opponent.IsObstacle = true;
        ref RoadObstacle obstacle = ref opponent.Obstacle;
        float share = other.RacingLineAnalyzer!.NearestPositionLerpCoefficient;
        Vector2 halfSize = GetHalfSize(other, RacePathfinderHelper.GetForward(item, share));
        float aside = GetDistanceFromLine(other, item);
        // Use the speed that a braking car will soon have.
        float soon = velocity + secondsAhead * MathF.Min(0f, Vector3.Dot(other.Acceleration, item.Forward));
        obstacle.Distance = distance;
        obstacle.HalfLength = halfSize.Y;
        obstacle.Velocity = MathF.Max(0f, soon);
        obstacle.Left = aside - halfSize.X;
        obstacle.Right = aside + halfSize.X;
        ChooseSide(ref obstacle, item);
    }

    /// <summary>Returns whether a human player drives much slower than the road allows, for example with a damaged car.</summary>
    private bool IsUnusuallySlow(OpponentAvoidanceData opponent, RacingLineItem item, float velocity, float ownVelocity)
    {
        const float slow = 0.7f;
        const float normal = 0.85f;
        const float fastPlace = 40f;
        const float closingFast = 5f;
        const float faithfulness = 5f;
        if (opponent.Dynamics.IsAutomatic || velocity < 0f)
            return false;
        float time = _aiBehaviour.DynamicsTime;
        float usual = GetTypicalVelocity(item);
        // Tight bends don't count, because all cars are slow there.
        bool isFastAgain = velocity > normal * usual && usual > fastPlace;
        if (velocity < slow * usual && (opponent.IsObstacle || ownVelocity - velocity > closingFast))
            opponent.LastSlowTime = time;
        else if (isFastAgain)
            opponent.LastSlowTime = float.MinValue;
        return time >= opponent.LastSlowTime && time - opponent.LastSlowTime < faithfulness;
    }

    /// <summary>Estimates how fast racing cars drive at this point, from the bends before and after it.</summary>
    private static float GetTypicalVelocity(RacingLineItem item)
    {
        const float sideways = 14f;
        const float braking = 13f;
        const float accelerating = 6f;
        const float sight = 200f;
        const float fastest = 75f;
        float velocity = fastest;
        float distance = 0f;
        for (RacingLineItem? next = item; next is not null && distance < sight; next = next.NextItem)
        {
            velocity = MathF.Min(velocity, MathF.Sqrt(sideways * MathF.Abs(next.CurvatureRadius) + 2f * braking * distance));
            distance += next.PositionOffsetToNextItemMagnitude;
        }
        distance = 0f;
        for (RacingLineItem? previous = item; previous is not null && distance < sight; previous = previous.PreviousItem)
        {
            velocity = MathF.Min(velocity, MathF.Sqrt(sideways * MathF.Abs(previous.CurvatureRadius) + 2f * accelerating * distance));
            distance += previous.PositionOffsetFromPreviousItemMagnitude;
        }
        return velocity;
    }

    /// <summary>
    /// Chooses the closer side if both have ample room, otherwise the wider side. Just behind the obstacle, a side that is wide enough stays chosen.
    /// </summary>
    private void ChooseSide(ref RoadObstacle obstacle, RacingLineItem item)
    {
        const float faithfulness = 0.7f;
        const float toSpare = 1.5f;
        const float tooLate = 2f;
        const float closest = 10f;
        const float slowestClosing = 5f;
        const float tightBend = 120f;
        float need = 2f * _dynamics.Collider.LocalBounds.Extents.X + MinClearance;
        float ample = need + toSpare;
        float closing = MathF.Max(slowestClosing, _dynamics.LongitudinalVelocity - obstacle.Velocity);
        (float left, float right, float radius) = MeasureRoadAhead(item, obstacle.Velocity * MathF.Max(0f, obstacle.Distance) / closing);
        left += obstacle.Left;
        right -= obstacle.Right;
        bool isAlongside = obstacle.Velocity > 0f && obstacle.Distance < obstacle.HalfLength + VehicleHalfLength;
        // The line of a slow driver through a bend can't be predicted.
        bool isBend = obstacle.Velocity > CrawlingSpeed && radius < tightBend && !isAlongside;
        obstacle.IsPassable = (left >= need || right >= need) && !isBend;
        bool isDecided =
            _dynamics.LongitudinalVelocity > CrawlingSpeed
            && obstacle.Distance < closest + tooLate * closing
            && (obstacle.Side < 0f ? left : right) >= need;
        if (obstacle.Side != 0f && (isDecided || isAlongside))
            return;
        if (left < ample || right < ample)
        {
            obstacle.Side = left > right ? -1f : 1f;
        }
        else
        {
            obstacle.Side = Maths.Sign(
                GetDistanceFromLine(_dynamics, RacingLineAnalyzer!.NearestItem!)
                    + obstacle.Side * faithfulness
                    - (obstacle.Left + obstacle.Right) / 2f
            );
        }
    }

    /// <summary>Measures the road ahead: the smallest width on each side of the racing line, and the radius of the tightest bend.</summary>
    private static (float Left, float Right, float Radius) MeasureRoadAhead(RacingLineItem item, float length)
    {
        const float farthest = 150f;
        float left = RacePathfinderHelper.GetTotalLeftWidth(item);
        float right = RacePathfinderHelper.GetTotalRightWidth(item);
        float radius = MathF.Abs(item.CurvatureRadius);
        length = MathF.Min(length, farthest);
        for (RacingLineItem? next = item; next is not null && length > 0f; next = next.NextItem)
        {
            left = MathF.Min(left, RacePathfinderHelper.GetTotalLeftWidth(next));
            right = MathF.Min(right, RacePathfinderHelper.GetTotalRightWidth(next));
            radius = MathF.Min(radius, MathF.Abs(next.CurvatureRadius));
            length -= next.PositionOffsetToNextItemMagnitude;
        }
        return (left, right, radius);
    }
}
