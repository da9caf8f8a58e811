using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// Handles obstacles: cars that stand or are far too slow. Drivers go around them early, or brake. In metres and metres per second.
/// </summary>
public sealed partial class AvoidanceSystem
{
    /// <summary>Speed below which a car counts as crawling. Racing cars are faster in any bend.</summary>
    private const float CrawlingSpeed = 10f;

    // The distances to keep beside an obstacle. `DesiredMovingClearance` is for obstacles that are faster than CrawlingSpeed.
    private const float DesiredClearance = 1.4f;
    private const float DesiredMovingClearance = 2.4f;
    private const float MinClearance = 0.4f;

    /// <summary>The speed at which a car can move sideways.</summary>
    private const float LateralSpeed = 4f;

    /// <summary>Whether the last update found obstacles on the road.</summary>
    internal bool HasObstacles { get; private set; }

    /// <summary>Returns where to drive past an obstacle, in metres to the right of the racing line.</summary>
    internal float GetClearDistance(in RoadObstacle obstacle)
    {
        float clearance = obstacle.Velocity > CrawlingSpeed ? DesiredMovingClearance : DesiredClearance;
        return obstacle.Edge + obstacle.Side * (_dynamics.Collider.LocalBounds.Extents.X + clearance);
    }

    /// <summary>The side for a hard evasive turn: -1 for the left, 1 for the right, 0 if none is needed.</summary>
    internal float EvasionSide { get; private set; }

    /// <summary>Returns the highest speed at which the car can still pass or stop behind every obstacle ahead.</summary>
    internal float GetObstacleSpeed()
    {
        float speed = float.MaxValue;
        EvasionSide = 0f;
        if (!HasObstacles)
            return speed;
        foreach (OpponentAvoidanceData opponent in _opponentsAvoidanceData!)
            if (opponent.IsObstacle)
                speed = MathF.Min(speed, GetSpeedFor(opponent));
        return speed;
    }

    private float GetSpeedFor(OpponentAvoidanceData opponent)
    {
        const float shareOfBrakes = 0.6f;
        const float walkingPace = 3f;
        const float creeping = 0.8f;
        const float pastIt = 5f;
        const float tightestTurn = 11f;
        const float shareOfTurn = 0.6f;
        const float beginning = 3f;
        const float toSpare = 1.5f;
        ref readonly RoadObstacle obstacle = ref opponent.Obstacle;
        float gap = obstacle.Distance - obstacle.HalfLength - VehicleHalfLength;
        if (gap < 0f || RacingLineAnalyzer!.NearestItem is not { } item)
            return float.MaxValue;
        Vector2 halfSize = GetHalfSize(_dynamics, RacePathfinderHelper.GetForward(item, RacingLineAnalyzer.NearestPositionLerpCoefficient));
        float missing = obstacle.Side * (obstacle.Edge - GetDistanceFromLine(_dynamics, item)) + halfSize.X + MinClearance;
        if (missing <= 0f)
            return float.MaxValue;
        // The distance that the car needs to steer around the obstacle.
        float turn = MathF.Sqrt(2f * tightestTurn * missing);
        float velocity = obstacle.Velocity;
        bool isClose = gap < turn + beginning;
        if (isClose && obstacle.IsPassable)
        {
            if (IsSideOccupied(obstacle.Side))
                return MathF.Max(velocity, gap - turn);
            // The car has turned enough to pass the obstacle in its current direction.
            if (opponent.LocalOverlappingCoefficient.X == 0f && -obstacle.Side * opponent.LocalOffsetX >= MinClearance)
                return velocity + pastIt;
            EvasionSide = obstacle.Side;
        }
        float braking = -_dynamicsAnalyzer.MaxBrakingDeceleration * shareOfBrakes;
        float toStop = MathF.Sqrt(velocity * velocity + 2f * braking * MathF.Max(0f, gap - turn - toSpare));
        if (!obstacle.IsPassable)
            return toStop;
        float slowest = gap < turn ? Maths.Clamp(gap * 0.5f, creeping, walkingPace) : walkingPace;
        return MathF.Max(toStop, velocity + MathF.Max(slowest, (gap - shareOfTurn * turn) * LateralSpeed / missing));
    }

    /// <summary>Returns whether another car is on the given side of this car, or will be there shortly.</summary>
    private bool IsSideOccupied(float side)
    {
        const float range = 5f;
        const float secondsAhead = 1.5f;
        float own = _dynamics.LongitudinalVelocity;
        foreach (OpponentAvoidanceData opponent in _opponentsAvoidanceData!)
        {
            if (!opponent.IsValid || opponent.IsObstacle || opponent.Dynamics.IsDestroyed)
                continue;
            float aside = side * opponent.LocalOffsetX;
            float distance = opponent.RacingLineDistanceOffset;
            float closing = MathF.Max(0f, opponent.Dynamics.LongitudinalVelocity - own);
            if (aside >= 0f && aside < range && distance < _vehicleLength && distance > -_vehicleLength - closing * secondsAhead)
                return true;
        }
        return false;
    }

    /// <summary>Returns half of the car's width (X) and length (Y), measured across and along the road.</summary>
    private static Vector2 GetHalfSize(Dynamics car, Vector3 roadForward)
    {
        Vector3 size = car.Collider.LocalBounds.Extents;
        float straight = MathF.Min(1f, MathF.Abs(Vector3.Dot(car.ForwardVector, roadForward)));
        float turned = MathF.Sqrt(1f - straight * straight);
        return new Vector2(turned * size.Z + straight * size.X, straight * size.Z + turned * size.X);
    }

    /// <summary>Returns how far a car is to the right of the racing line.</summary>
    private static float GetDistanceFromLine(Dynamics car, RacingLineItem item) =>
        RacePathfinderHelper.GetLateralDeviationDistance(item, car.RacingLineAnalyzer!.NearestPositionLerpCoefficient, car.Position);
}
