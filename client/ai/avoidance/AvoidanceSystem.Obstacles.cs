using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// Cars that stand or crawl on the road. Nobody follows them, or waits for a chance to pass as with a racing car: the path leads round them
/// from afar, and who can't get past in time brakes. Metres, seconds, metres per second.
/// </summary>
public sealed partial class AvoidanceSystem
{
    /// <summary>No racing car is as slow in any bend.</summary>
    private const float Crawling = 10f;

    /// <summary>Between the own car's side and the obstacle: what the driver aims at, and what he needs. Who moves may swerve.</summary>
    private const float WantedRoom = 1.4f, WantedRoomOfMoving = 2.4f, LeastRoom = 0.4f;

    /// <summary>The speed at which a car can move to the side.</summary>
    private const float SpeedAside = 4f;

    /// <summary>At the last look.</summary>
    internal bool HasObstacles { get; private set; }

    /// <summary>How far beside the racing line the middle of the own car clears an obstacle.</summary>
    internal float GetClearDistance(in RoadObstacle obstacle) => obstacle.Edge + obstacle.Side
        * (_dynamics.Collider.LocalBounds.Extents.X + (obstacle.Velocity > Crawling ? WantedRoomOfMoving : WantedRoom));

    /// <summary>Close behind an obstacle: where to steer as hard as possible, -1 for the left and 1 for the right. 0 elsewhere.</summary>
    internal float PullOutSide { get; private set; }

    /// <summary>The highest speed at which every obstacle ahead can still be passed, or stopped for.</summary>
    internal float GetObstacleSpeed()
    {
        float speed = float.MaxValue;
        PullOutSide = 0f;
        if (!HasObstacles) return speed;
        foreach (OpponentAvoidanceData opponent in _opponentsAvoidanceData!)
            if (opponent.IsObstacle) speed = MathF.Min(speed, GetSpeedFor(opponent));
        return speed;
    }

    private float GetSpeedFor(OpponentAvoidanceData opponent)
    {
        ref readonly RoadObstacle obstacle = ref opponent.Obstacle;
        const float shareOfBrakes = 0.6f, walkingPace = 3f, creeping = 1.2f, pastIt = 5f;
        const float tightestTurn = 11f, shareOfTurn = 0.6f, beginning = 3f, toSpare = 1.5f;
        float gap = obstacle.Distance - obstacle.HalfLength - VehicleHalfLength;
        if (gap < 0f || RacingLineAnalyzer!.NearestItem is not { } item) return float.MaxValue;
        Vector2 halfSize = GetHalfSize(_dynamics, RacePathfinderHelper.GetForward(item, RacingLineAnalyzer.NearestPositionLerpCoefficient));
        float missing = obstacle.Side * (obstacle.Edge - GetDistanceFromLine(_dynamics, item)) + halfSize.X + LeastRoom;
        if (missing <= 0f) return float.MaxValue;
        // From there it can still pull out.
        float turn = MathF.Sqrt(2f * tightestTurn * missing), velocity = MathF.Max(0f, obstacle.Velocity);
        bool isClose = gap < turn + beginning;
        if (isClose && obstacle.IsPassable)
        {
            if (IsSideTaken(obstacle.Side)) return MathF.Max(velocity, gap - turn);
            // Turned enough, the car goes past it as it points.
            if (opponent.LocalOverlappingCoefficient.X == 0f && -obstacle.Side * opponent.LocalOffsetX >= LeastRoom) return velocity + pastIt;
            PullOutSide = obstacle.Side;
        }
        float braking = -_dynamicsAnalyzer.MaxBrakingDeceleration * shareOfBrakes;
        float toStop = MathF.Sqrt(velocity * velocity + 2f * braking * MathF.Max(0f, gap - turn - toSpare));
        if (!obstacle.IsPassable) return toStop;
        float slowest = gap < turn ? creeping : walkingPace;
        return MathF.Max(toStop, velocity + MathF.Max(slowest, (gap - shareOfTurn * turn) * SpeedAside / missing));
    }

    /// <summary>Another car is there, or will be in a moment.</summary>
    private bool IsSideTaken(float side)
    {
        const float range = 5f, secondsAhead = 1.5f;
        float own = _dynamics.LongitudinalVelocity;
        foreach (OpponentAvoidanceData opponent in _opponentsAvoidanceData!)
        {
            if (!opponent.IsValid || opponent.IsObstacle || opponent.Dynamics.IsDestroyed) continue;
            float aside = side * opponent.LocalOffsetX, distance = opponent.RacingLineDistanceOffset;
            float closing = MathF.Max(0f, opponent.Dynamics.LongitudinalVelocity - own);
            if (aside >= 0f && aside < range
                && distance < _vehicleLength && distance > -_vehicleLength - closing * secondsAhead) return true;
        }
        return false;
    }

    private void UpdateObstacle(OpponentAvoidanceData opponent, in Look look)
    {
        const float farthest = 200f, clearOfNose = 8f, closingFast = 3f, longEnough = 1.5f;
        Dynamics other = opponent.Dynamics;
        float time = _aiBehaviour.DynamicsTime, distance = 0f, velocity = 0f;
        RacingLineItem? item = other.RacingLineAnalyzer?.NearestItem;
        if (item is not null)
        {
            distance = GetShortWay(other.RacingLineAnalyzer!.MainDistance - RacingLineAnalyzer!.MainDistance, look.LapLength);
            velocity = Vector3.Dot(other.Velocity, item.Forward);
        }
        if (item is null || !_aiBehaviour.IsControlledByAi || _dynamics.IsControlledRemotely || distance > farthest
            || distance < -_vehicleLength - (velocity > Crawling ? clearOfNose : 0f)
            || (MathF.Abs(velocity) > Crawling && !IsLimping(opponent, item, velocity, look.Velocity)))
        {
            (opponent.IsObstacle, opponent.SlowSince) = (false, float.MaxValue);
            return;
        }
        if (opponent.SlowSince > time) opponent.SlowSince = time;
        // On the grid all cars are slow for a moment.
        if (!opponent.IsObstacle && look.Velocity - velocity < closingFast && time - opponent.SlowSince < longEnough) return;
        if (!opponent.IsObstacle) opponent.Obstacle = default;
        opponent.IsObstacle = HasObstacles = true;
        ref RoadObstacle obstacle = ref opponent.Obstacle;
        float share = other.RacingLineAnalyzer!.NearestPositionLerpCoefficient;
        Vector2 halfSize = GetHalfSize(other, RacePathfinderHelper.GetForward(item, share));
        float aside = GetDistanceFromLine(other, item);
        (obstacle.Distance, obstacle.HalfLength, obstacle.Velocity) = (distance, halfSize.Y, MathF.Max(0f, velocity));
        (obstacle.Left, obstacle.Right) = (aside - halfSize.X, aside + halfSize.X);
        ChooseSide(ref obstacle, item);
    }

    /// <summary>
    /// A person's car that is much slower than the road allows: it limps, has just been in the grass, or brakes for nothing. Drivers of the
    /// series are never that slow for long, and know how to get past each other.
    /// </summary>
    private bool IsLimping(OpponentAvoidanceData opponent, RacingLineItem item, float velocity, float ownVelocity)
    {
        const float slow = 0.7f, normal = 0.85f, fastPlace = 40f, closingFast = 5f, faithfulness = 5f;
        if (opponent.Dynamics.IsAutomatic || velocity < 0f) return false;
        float time = _aiBehaviour.DynamicsTime, usual = GetUsualVelocity(item);
        if (velocity < slow * usual && (opponent.IsObstacle || ownVelocity - velocity > closingFast)) opponent.LastLimping = time;
        // In a tight bend everybody is slow.
        else if (velocity > normal * usual && usual > fastPlace) opponent.LastLimping = float.MinValue;
        return time >= opponent.LastLimping && time - opponent.LastLimping < faithfulness;
    }

    /// <summary>How fast a racing car is there at least, between the bends before and after.</summary>
    private static float GetUsualVelocity(RacingLineItem item)
    {
        const float sideways = 14f, braking = 13f, accelerating = 6f, sight = 200f, fastest = 75f;
        float velocity = fastest, distance = 0f;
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

    /// <summary>Where there is room to spare, and then the shorter way. Just behind it nobody changes his mind without need.</summary>
    private void ChooseSide(ref RoadObstacle obstacle, RacingLineItem item)
    {
        const float faithfulness = 1.5f, toSpare = 1.5f, tooLate = 2f, closest = 10f, slowestClosing = 5f, tightBend = 120f;
        float need = 2f * _dynamics.Collider.LocalBounds.Extents.X + LeastRoom, ample = need + toSpare;
        float closing = MathF.Max(slowestClosing, _dynamics.LongitudinalVelocity - obstacle.Velocity);
        (float left, float right, float radius) = LookAhead(item, obstacle.Velocity * MathF.Max(0f, obstacle.Distance) / closing);
        left += obstacle.Left;
        right -= obstacle.Right;
        bool isAlongside = obstacle.Velocity > 0f && obstacle.Distance < obstacle.HalfLength + VehicleHalfLength;
        // Nobody knows where a slow driver turns in.
        bool isBend = obstacle.Velocity > Crawling && radius < tightBend && !isAlongside;
        obstacle.IsPassable = (left >= need || right >= need) && !isBend;
        bool isDecided = obstacle.Velocity > Crawling && obstacle.Distance < closest + tooLate * closing && (obstacle.Side < 0f ? left : right) >= need;
        if (obstacle.Side != 0f && (isDecided || isAlongside)) return;
        if (left < ample || right < ample) obstacle.Side = left > right ? -1f : 1f;
        else obstacle.Side = Maths.Sign(GetDistanceFromLine(_dynamics, RacingLineAnalyzer!.NearestItem!) + obstacle.Side * faithfulness
            - (obstacle.Left + obstacle.Right) / 2f);
    }

    /// <summary>The least room on both sides of the racing line, and the tightest bend, as far as an obstacle still drives until it is passed.</summary>
    private static (float Left, float Right, float Radius) LookAhead(RacingLineItem item, float length)
    {
        const float farthest = 150f;
        float left = RacePathfinderHelper.GetTotalLeftWidth(item), right = RacePathfinderHelper.GetTotalRightWidth(item);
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

    /// <summary>In the racing line's coordinates at its place: half of what a car takes across the road, and along it.</summary>
    private static Vector2 GetHalfSize(Dynamics car, Vector3 roadForward)
    {
        Vector3 size = car.Collider.LocalBounds.Extents;
        float straight = MathF.Min(1f, MathF.Abs(Vector3.Dot(car.ForwardVector, roadForward)));
        float turned = MathF.Sqrt(1f - straight * straight);
        return new Vector2(turned * size.Z + straight * size.X, straight * size.Z + turned * size.X);
    }

    /// <summary>To the right of the racing line.</summary>
    private static float GetDistanceFromLine(Dynamics car, RacingLineItem item) =>
        RacePathfinderHelper.GetLateralDeviationDistance(item, car.RacingLineAnalyzer!.NearestPositionLerpCoefficient, car.Position);
}
