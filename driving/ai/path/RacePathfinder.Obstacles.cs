namespace Zorvik.Ai;

/// <summary>Leads the path around obstacles on the road.</summary>
public sealed partial class RacePathfinder
{
    private void AvoidObstacles()
    {
        if (_aiBehaviour.AvoidanceSystem is not { HasObstacles: true, OpponentsAvoidanceData: { } opponents })
            return;
        foreach (OpponentAvoidanceData opponent in opponents)
            if (opponent.IsObstacle && (opponent.Obstacle.IsPassable || opponent.Obstacle.Velocity == 0f))
                AvoidObstacle(in opponent.Obstacle);
    }

    /// <summary>Moves the path around an obstacle. The faster the car, the earlier it starts to move sideways.</summary>
    private void AvoidObstacle(in RoadObstacle obstacle)
    {
        const float speedAside = 3f;
        const float steepest = 0.4f;
        const float nearest = 6f;
        const float secondsToHold = 0.2f;
        AvoidanceSystem system = _aiBehaviour.AvoidanceSystem!;
        float clear = system.GetClearDistance(in obstacle);
        float at = _racePath.CrossedDistance + obstacle.Distance;
        float beside = obstacle.HalfLength + system.VehicleHalfLength;
        float velocity = MathF.Max(1f, _aiBehaviour.Dynamics.LongitudinalVelocity);
        float slope = MathF.Min(steepest, speedAside / velocity);
        // Drivers aim at a point ahead. Without the extra length they would turn back while they are still beside the obstacle.
        float end = at + beside + nearest + secondsToHold * velocity + GetDistanceWhilePassed(in obstacle, beside, velocity);
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            float away = MathF.Max(0f, MathF.Max(node._distance - end, at - beside - node._distance));
            float least = obstacle.Side * clear - slope * away;
            if (obstacle.Side * node._signedDistanceToRacingLine >= least)
                continue;
            node.MoveTo(
                RacePathfinderHelper.GetSafeRacingLineDistancesFromWalls(
                    node._lerpedTotalLeftWidth,
                    node._lerpedTotalRightWidth,
                    obstacle.Side * least,
                    _aiBehaviour.Dynamics.Collider.LocalBounds.Extents.X,
                    WallsSafetyDistance
                )
            );
        }
    }

    /// <summary>
    /// Returns how far a moving obstacle drives while the car passes it. Passing may take longer than predicted, so this assumes a minimum time.
    /// </summary>
    private static float GetDistanceWhilePassed(in RoadObstacle obstacle, float beside, float velocity)
    {
        const float slowestClosing = 5f;
        const float leastSeconds = 1.5f;
        float seconds = (obstacle.Distance + beside) / MathF.Max(slowestClosing, velocity - obstacle.Velocity);
        return obstacle.Velocity * MathF.Max(leastSeconds, seconds);
    }
}
