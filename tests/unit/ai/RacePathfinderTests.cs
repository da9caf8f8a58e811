/*
 * Checks how RacePathfinder renews its path and moves it sideways for a driver on a straight road.
 * Tests lay a path at a fixed offset, call one of the deviation updates and compare the offsets of
 * the nodes in use, read through Aside. Offsets are metres from the racing line, positive to the
 * right. The simulation is not stepped: where the car has to move, the test sets its position and
 * updates the analyzer itself.
 */
using Zorvik.Ai;
using Zorvik.Kivo.Race.AI;
using Zorvik.Tests.Tracks;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

public sealed class RacePathfinderTests : GameTest
{
    private const float HalfWidth = 1f;
    private const float Walls = 0.1f;

    private readonly LineRoad _road = LineRoad.Straight();
    private readonly KivoAiBehaviour _driver;
    private readonly RacePathfinder _finder;

    public RacePathfinderTests()
    {
        // The order matters: settings are added first, then the car, then its driver, which owns
        // the pathfinder.
        Drivers.AddSettings();
        CarDynamics car = _road.Add(Vector3.Zero);
        _driver = Drivers.AddDriver(car);
        _finder = _driver.Pathfinder!;
    }

    /// <summary>
    /// Reads just the nodes in use, since the node array is larger than the path. The result is a
    /// new array, so a stored copy does not follow later updates.
    /// </summary>
    private float[] Aside => [.. _finder.Path.Nodes.Take(_finder.Path.NodesInPath).Select(static node => node._signedDistanceToRacingLine)];

    private void Lay(float aside) => Assert.True(_finder.RequestNeutralPath(Vector3.Zero, false, aside, -1, 0));

    /// <summary>
    /// Moves the path towards a target offset by at most move metres per call. The largest float on
    /// both sides stands for a road without opponents.
    /// </summary>
    private void Return(float move, float carAside, float target = 0f) =>
        _finder.UpdatePathDeviation(
            target,
            useLateralDeviationDistance: true,
            carAside,
            move,
            HalfWidth,
            2.5f,
            Walls,
            new Vector2(float.MaxValue, float.MaxValue)
        );

    /// <param name="left">Metres to keep from the left border to avoid other cars; 0 if no car is on the left.</param>
    private void Avoid(float left, float right, Vector2 opponents, float carAside = 0f) =>
        _finder.UpdatePathDeviation(
            0f,
            true,
            carAside,
            new SafePathParameters(HalfWidth, 2.5f, 1f, Walls),
            new Zorvik.Ai.Settings.PathAvoidanceSettings(),
            left,
            right,
            0.1f,
            0.1f,
            10f,
            opponents,
            0.05f,
            targetNode: false
        );

    [Fact]
    public void PathIsRenewedBeforeItEnds()
    {
        Assert.True(_finder.IsPathInvalid && _finder.RequestContinuousPath(Vector3.Zero, false, isFirstPath: true));
        Assert.All(Aside, static aside => Assert.Equal(0f, aside));
        int nodes = _finder.Path.NodesInPath;
        // The path becomes invalid when 70 % of its nodes, rounded up, are crossed: with 15 nodes
        // at node 11. The rest still leads the car while a new path is requested.
        int last = (int)MathF.Ceiling(nodes * 0.7f);
        for (int crossed = 1; crossed <= last; crossed++)
        {
            // The car is placed 1 m after the node, so that this node counts as crossed and the
            // next one does not.
            Vector3 place = _finder.Path.Nodes[crossed]._position + Vector3.Forward;
            _driver.Dynamics.SetPosition(place);
            _driver.RacingLineAnalyzer!.Update(place, Vector3.Forward, false, true, 200f);
            _finder.GetPathTargets();
            Assert.Equal(crossed, _finder.Path.PreviousCrossedNodeIndex);
            Assert.Equal(crossed == last, _finder.IsPathInvalid);
        }
        // Moves the whole path to 2 m, so that the check after the renewal shows whether kept and
        // new nodes both have the offset.
        Return(10f, carAside: 0f, target: 2f);
        // Must be read before the request, which moves this node to index 0 and the crossed one to
        // index 2.
        Vector3 behind = _finder.Path.Nodes[last - 2]._position;
        Assert.True(_finder.RequestContinuousPath(Vector3.Zero, keepPreviousNodes: true, isFirstPath: false));
        Assert.Equal(behind, _finder.Path.Nodes[0]._position);
        Assert.Equal(2, _finder.Path.PreviousCrossedNodeIndex);
        Assert.True(_finder.Path.NodesInPath >= nodes - 1);
        Assert.All(Aside, static aside => Assert.Equal(2f, aside, 0.01f));

        // The search range of 2000 m lets the analyzer find the distant place. The pathfinder must
        // then notice that the car is far away from its path.
        _driver.RacingLineAnalyzer!.Update(new Vector3(0f, 0f, -500f), Vector3.Forward, false, false, 2000f);
        _finder.GetPathTargets();
        Assert.Equal(RacePathfinder.PathInvalidityType.Teleportation, _finder.InvalidityType);
    }

    [Fact]
    public void LateralDeviationUpdatesContinueAfterRestart()
    {
        Assert.True(_finder.CanUpdateLateralDeviation(0f));
        // Returns the time since the last update, limited to 0.05 to 1 s: from 0 to 3 s gives 1.
        Assert.Equal(0.05f, _finder.OnPathDeviationUpdated(0f));
        Assert.False(_finder.CanUpdateLateralDeviation(0.04f));
        Assert.Equal(1f, _finder.OnPathDeviationUpdated(3f));
        // The clock has gone back from 3 to 1 s, as after a restart. Updates must go on at once,
        // and the negative time step becomes 0.05.
        Assert.True(_finder.CanUpdateLateralDeviation(1f));
        Assert.Equal(0.05f, _finder.OnPathDeviationUpdated(1f), 0.0001f);
    }

    [Fact]
    public void PathReturnsToRacingLine()
    {
        Lay(aside: 1f);
        Return(0.25f, carAside: 1f);
        Assert.All(Aside, static aside => Assert.Equal(0.75f, aside, 0.001f));
        // The step is larger than the remaining 0.75 m, but the path stops at the target and does
        // not pass it.
        Return(5f, carAside: 0.75f);
        Assert.All(Aside, static aside => Assert.Equal(0f, aside));
        Return(50f, carAside: 0f, target: 30f);
        // The target of 30 m lies far outside the road, so the path ends near the border.
        Assert.All(Aside, static aside => Assert.InRange(aside, 4.5f, 5.4f));

        // If the car has left the path, the path moves to the car. From there, the path leads back towards the racing line.
        Lay(aside: 0f);
        Return(0f, carAside: -3f);
        RacePath path = _finder.Path;
        int crossed = path.PreviousCrossedNodeIndex;
        for (int i = crossed + 1; i < path.NodesInPath; i++)
        {
            // A node may differ from the car's offset by 4 cm for each metre between the crossed
            // node and the node before it, up to 2 m. If that distance is 25 m, the offset is -3 +
            // 1 = -2; from 50 m on it is -1.
            float freedom = MathF.Min(2f, 0.04f * (path.Nodes[i - 1]._distance - path.Nodes[crossed]._distance));
            Assert.Equal(-3f + freedom, Aside[i], 0.01f);
        }
    }

    [Fact]
    public void PathMovesToRequestedLateralOffset()
    {
        Lay(aside: -1f);
        _finder.UpdatePathDeviationToTarget(1f, HalfWidth, Walls, 0.5f, isFirstUpdate: false);
        Assert.All(Aside, static aside => Assert.Equal(-0.5f, aside, 0.001f));
        // A first update ignores the step of 0.5 m and goes straight to the target.
        _finder.UpdatePathDeviationToTarget(1f, HalfWidth, Walls, 0.5f, isFirstUpdate: true);
        Assert.All(Aside, static aside => Assert.Equal(1f, aside, 0.001f));

        // The path jumps to the part of the road that other cars leave free, and then moves step by step.
        Lay(aside: -2f);
        _finder.UpdatePathDeviationToTarget(2f, HalfWidth, 1f, Walls, 5f, 0f, 0.2f, isFirstUpdate: false, 2f);
        Assert.All(Aside, static aside => Assert.Equal(1f, aside, 0.001f));
        // The first call moved the path by 3 m to reach free road. This one keeps to the step of
        // 0.2 m.
        _finder.UpdatePathDeviationToTarget(2f, HalfWidth, 1f, Walls, 5f, 0f, 0.2f, isFirstUpdate: false, 2f);
        Assert.All(Aside, static aside => Assert.Equal(1.2f, aside, 0.001f));

        _finder.UpdatePathFixedLateralDeviation(2f, isOnRightSide: true, HalfWidth, 1f, Walls, 0f);
        Assert.All(Aside, static aside => Assert.Equal(3f, aside, 0.2f));
        _finder.UpdatePathFixedLateralDeviation(2f, isOnRightSide: false, HalfWidth, 1f, Walls, 0f);
        Assert.All(Aside, static aside => Assert.Equal(-3f, aside, 0.2f));

        _finder.UpdateAssistancePathDeviation(2f, 0.01f, HalfWidth, Walls, isFirstUpdate: false);
        float[] way = Aside;
        Assert.Equal(2f, way[0]);
        // Each node is compared with the next: the offset starts at 2 m, does not grow on the way
        // and reaches exactly 0 at the last node.
        Assert.True(way.Zip(way.Skip(1)).All(static pair => pair.First >= pair.Second) && way[^1] == 0f);
    }

    [Fact]
    public void PathAvoidsCarsFasterWhenTheyComeCloser()
    {
        // A car on the left leaves the right half free.
        Lay(aside: 0f);
        // The path starts on the racing line, and the gap to the car on the left is 1.2 m. One
        // update moves the last node by a small step.
        Avoid(left: 5.5f, right: 0f, new Vector2(1.2f, float.MaxValue));
        float calm = Aside[^1];
        Assert.InRange(calm, 0.05f, 0.3f);
        Lay(aside: 0f);
        // The same situation with a gap of 0.4 m must give a step more than half as large again.
        // The path is laid anew before, so both steps start from 0.
        Avoid(left: 5.5f, right: 0f, new Vector2(0.4f, float.MaxValue));
        Assert.True(Aside[^1] > calm * 1.5f, $"{Aside[^1]} m beside a car that came close, {calm} m before");
        // The offset of node 1 is passed as that of the car, as if the car followed its path.
        // Otherwise the path would be led back to a car that stays at 0.
        for (int i = 0; i < 60; i++)
            Avoid(left: 5.5f, right: 0f, new Vector2(1f, float.MaxValue), Aside[1]);
        Assert.All(Aside, static aside => Assert.Equal(1.25f, aside, 0.01f));

        // Between two cars the path stays in the gap.
        for (int i = 0; i < 60; i++)
            Avoid(left: 2f, right: 5.5f, new Vector2(1f, 1f), Aside[1]);
        Assert.All(Aside, static aside => Assert.InRange(aside, -1.6f, -1f));
    }

    // A car on the right leaves the road free from -4 to 2 m beside the racing line, and the path keeps 1 m away from the car. Arguments in metres:
    // old offset, target offset, radius of the road, new offset.
    [Theory]
    [InlineData(1.5f, 0f, 1000f, 0f, false)]
    [InlineData(0.5f, 0f, 1000f, 0.4f, false)]
    [InlineData(-3.5f, 1.5f, 1000f, 1f, true)]
    [InlineData(0f, 1.5f, 1000f, 0f, false)]
    [InlineData(0f, 1.5f, 300f, 1f, true)]
    public void PathNodeApproachesObstacleOnlyIfNecessary(float now, float reference, float radius, float expected, bool isCloser)
    {
        // The car's border at 2 m less the distance of 1 m limits the offset to 1, so a reference
        // of 1.5 gives 1. At offset 0, the path stays where it is on a road with a radius of 1000
        // m, but moves up to the limit at 300 m.
        Assert.Equal(
            expected,
            RacePathfinder.GetTargetLateralDeviationDistanceRightObstacle(
                now,
                reference,
                1f,
                0.1f,
                -4f,
                2f,
                2f,
                radius,
                out _,
                out bool isGoingCloser,
                targetNode: false
            ),
            0.001f
        );
        Assert.Equal(isCloser, isGoingCloser);
        // The left side must be an exact mirror: offsets change their sign, and the free range
        // from -4 to 2 becomes -2 to 4.
        Assert.Equal(
            -expected,
            RacePathfinder.GetTargetLateralDeviationDistanceLeftObstacle(
                -now,
                -reference,
                1f,
                0.1f,
                -2f,
                4f,
                2f,
                radius,
                out _,
                out _,
                targetNode: false
            ),
            0.001f
        );
    }

    [Fact]
    public void SteeringTargetDistanceGrowsGradually()
    {
        Lay(aside: 0f);
        _finder.GetPathTargets();
        _driver.AiData!.LongitudinalVelocity = 60f;
        _driver.Dynamics.FrameCount = 10;
        float distance = _finder.SteeringTargetDistance;
        Assert.Equal(_finder.PathFollowingSettings.BaseSteeringAnticipationDistance, distance);
        for (int i = 0; i < 20; i++)
        {
            _finder.UpdateSteeringTargets(1f / 60f, 1f, 0f, 6f);
            // The distance may grow by about half a metre per update and must not shrink, so that
            // the steering target does not jump when the speed does.
            Assert.InRange(_finder.SteeringTargetDistance - distance, 0f, 0.51f);
            distance = _finder.SteeringTargetDistance;
        }
        Assert.True(distance > 28f);
        // The road runs along z, so the difference in z is the distance between the two targets.
        Assert.Equal(distance, _finder.PathTarget.FinalSteeringTarget.Z - _finder.PathTarget.IdealVehicleTargetPosition.Z, 1f);
    }
}
