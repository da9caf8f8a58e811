/*
 * Checks RacePath, the ring of nodes, bends and braking points that an AI driver follows, without
 * a car or a simulation. Place moves an analyzer along an oval, and Lay then builds a new path or
 * extends the present one from the analyzer's nearest item. After that, UpdateVehicleTarget,
 * TryGetSteeringTarget, ComputeSteeringTarget and ComputeFinalSteeringTarget run in this order and
 * hand their results on through the shared _target. The last test covers the steering filter and
 * the curve interpolation on their own.
 */
using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

public sealed class RacePathTests : EngineTest
{
    /// <summary>
    /// Lines.Oval and PointAt must get the same straight and radius, or the places no longer lie on
    /// the line. Together they give a lap of about 977 m.
    /// </summary>
    private const float Straight = 300f;
    private const float Radius = 60f;

    private readonly PathfindingSettings _settings = new(1) { _pathMaxSize = 16 };
    private readonly RacingLine _line = Lines.Oval(Straight, Radius, width: 12f);
    private readonly RacingLineAnalyzer _analyzer;
    private readonly RacePathTarget _target = new();
    private readonly RacePath _path;

    public RacePathTests()
    {
        _path = new RacePath(_settings.PathMaxSize);
        _analyzer = new RacingLineAnalyzer(
            _line,
            reversedRacingLine: null,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            [Lines.CheckpointAt(_line.Item(0), isStart: true), Lines.CheckpointAt(_line.Item(80))],
            raceLapCount: 9
        );
        // The lap starts in the middle of a straight, so the first bend begins after 150 m and the
        // second half a lap later. The items there are marked before a path is laid, because Lay
        // looks for braking points.
        for (int bend = 0; bend < 2; bend++)
            _line.Item((int)((Straight / 2f + bend * Lap / 2f) / Lines.Spacing)).IsBrakingPoint = true;
        Place(0f);
    }

    private float Lap => _line.Length;

    /// <summary>
    /// Moves the analyzer to a distance along the oval; the direction comes from a point 1 m
    /// further on. The first call, from the constructor, initializes the analyzer, and later calls
    /// update it from its present item.
    /// </summary>
    private Vector3 Place(float way)
    {
        Vector3 place = PointAt(way);
        Vector3 direction = PointAt(way + 1f) - place;
        if (!_analyzer.HasNearestItem)
        {
            Assert.True(
                _analyzer.TryInitialize(
                    place,
                    direction,
                    isOnWrongWay: false,
                    widthLimit: true,
                    restart: false,
                    initializeRaceData: true,
                    racingLineAnalyzer: null
                )
            );
        }
        else
        {
            _analyzer.Update(place, direction.Normalized, stayOnItemSeries: false, isForwardSearch: true, 100f);
        }
        return place;
    }

    private static Vector3 PointAt(float way) => Lines.OvalPoint(Straight, Radius, way);

    /// <summary>
    /// Does the work of a pathfinder for one path. A continued path keeps the nodes from two before
    /// the last crossed one. If node 5 of 10 was crossed, first is 3 and count is 7: nodes 3 to 9
    /// move to 0 to 6, node 5 becomes node 2, and new nodes follow index 6. A new path passes -1
    /// because it has no node to follow.
    /// </summary>
    private void Lay(bool goesOn, float aside = 0f)
    {
        int first = Math.Max(0, _path.PreviousCrossedNodeIndex - 2);
        int count = _path.NodesInPath - first;
        if (goesOn)
            _path.ShiftNodes(first, count, 2, Lap);
        // Shifting comes before clearing, since the nodes to keep must already be at the front. A
        // new path drops the old data, including what was decided about bends and braking.
        _path.Clear(!goesOn, goesOn, goesOn ? count : 0, goesOn ? 2 : 0);
        _path.AddNodes(_settings, _analyzer.NearestItem!, goesOn ? count - 1 : -1, aside, Lap);
        // Braking points are computed last, when the nodes of the path are in place.
        _path.ComputeBrakingPoints(_analyzer, _settings.PathDistance);
    }

    [Fact]
    public void NewPathStartsBehindCar()
    {
        Place(52f);
        Lay(goesOn: false);
        // Node 1, just 0.1 m behind the nearest item, counts as crossed. So the path has a node
        // behind the car from the beginning, and further nodes follow every 10 m.
        Assert.Equal((10, 1), (_path.NodesInPath, _path.PreviousCrossedNodeIndex));
        float[] places = [-5f, -0.1f, 9.9f, 19.9f, 29.9f, 39.9f, 49.9f, 59.9f, 69.9f];
        for (int i = 0; i < places.Length; i++)
            Assert.Equal(places[i], _path.Nodes[i]._distance - _analyzer.NearestItem!.Distance, 0.05f);
        // AddNode returns false when the path is full. With a size of 16 this happens at 15 nodes.
        while (_path.AddNode(Vector3.Zero, _line.Item(0), 0f, 0f, Lap)) { }
        Assert.Equal((15, true), (_path.NodesInPath, _path.WillBeFullOnNextNode));

        // The offset from the line is limited to the road.
        Lay(goesOn: false, aside: -20f);
        // Half of the 12 m road is 6 m, so an offset of -20 ends at -6.
        Assert.All(_path.Nodes[.._path.NodesInPath], static node => Assert.Equal(-6f, node._signedDistanceToRacingLine, 0.01f));
        Assert.Equal(-6f, _path.Nodes[2]._position.X, 0.05f);
    }

    [Fact]
    public void PathContinuesAcrossLaps()
    {
        Lay(goesOn: false);
        float lastCompletion = -1f;
        float steering = 0f;
        int bends = 0;
        int braked = 0;
        // The drive covers two and a quarter laps, about 2198 m, in steps of 1 m. It ends inside a
        // bend, which the radius check after the loop relies on.
        for (float way = 1f; way < 2.25f * Lap; way += 1f)
        {
            Vector3 place = Place(way);
            Vector3 forward = (PointAt(way + 1f) - place).Normalized;
            _path.UpdateVehicleTarget(place, forward, _target);
            Assert.True(Vector3.Distance(_target.IdealVehicleTargetPosition, place) < 1f, $"{way}: lost its path");
            Assert.Equal(way % Lap, _path.CrossedDistance % Lap, tolerance: 1.5f);

            // The path is extended when it can no longer give a target 20 m ahead. The vehicle
            // target must then be computed again, because the nodes have moved to other indices,
            // and the second attempt has to succeed.
            if (_path.TryGetSteeringTarget(20f, _analyzer, place, _target, 100f) != RacePathfinder.PathInvalidityType.None)
            {
                Lay(goesOn: true);
                _path.UpdateVehicleTarget(place, forward, _target);
                Assert.Equal(RacePathfinder.PathInvalidityType.None, _path.TryGetSteeringTarget(20f, _analyzer, place, _target, 100f));
            }
            _path.ComputeSteeringTarget(_target, smoothTarget: true, isApproximateSteeringTarget: false, pidWallDistance: 1f);
            _path.ComputeFinalSteeringTarget(_target, 1f);
            Assert.InRange(Vector3.Distance(_target.FinalSteeringTarget, PointAt(way + 20f)), 0f, 1.2f);
            steering = RacePathfinderHelper.GetCurvatureRadius(place, _target.FinalSteeringTarget, forward);

            // The car passes each bend from start to end, and sees the braking point in advance.
            RacePathCurveData? bend = _path.GetClosestValidCurveData(out float toBend, out _, out float completion);
            // A distance of 0 means that the car is in the bend. lastCompletion is -1 between
            // bends, so a bend is counted once on entry, and from then on its completion must not
            // fall.
            if (toBend == 0f)
            {
                Assert.Equal(1f, bend!.CurveSide);
                if (lastCompletion == -1f)
                    bends++;
                Assert.True(completion >= lastCompletion, $"{way}: the bend goes backwards");
            }
            lastCompletion = toBend == 0f ? completion : -1f;
            // With steps of 1 m, a braking point is less than 1 m ahead in a single step, so it is
            // counted once per pass.
            if (_path.GetNextValidBrakingPoint(out RacePathBrakingPoint? point, out float toPoint) && toPoint < 1f)
            {
                Assert.True(point!.BrakingPointItem!.IsBrakingPoint);
                braked++;
            }
        }
        // Bends begin at about 150, 638, 1127, 1615 and 2104 m, which makes five within the
        // distance driven.
        Assert.Equal((5, 5), (bends, braked));
        Assert.Equal(Radius, steering, 3f);
    }

    [Fact]
    public void PathUpdateKeepsBrakingDecisions()
    {
        Place(50f);
        Lay(goesOn: false);
        Assert.True(_path.GetNextValidBrakingPoint(out RacePathBrakingPoint? point, out _));
        point!.OnBrakingStarted();
        // These values stand for decisions that a driver has made about the bend. The continued
        // path must carry them over together with the started braking.
        _path.GetCurveDataFromBrakingPoint(point)!.UpdateVelocities(30f, 25f, 35f);
        Vector3 place = Place(80f);
        _path.UpdateVehicleTarget(place, Vector3.Forward, _target);
        Lay(goesOn: true);
        point = _path.GetFirstValidBrakingPoint()!;
        Assert.True(point.HasStartedBraking && _path.GetCurveDataFromBrakingPoint(point)!.HasComputedVelocities());
        Assert.Equal(Radius, _path.GetBrakingPointMinCurvatureRadiusFromCurve(point, _path.CurvesData[0], 0f), 25f);
        point.Invalidate();
        // An invalidated braking point stays invalid while the path goes on. A new path finds the
        // same point again, valid and without started braking.
        Lay(goesOn: true);
        Assert.Equal(0, _path.GetValidBrakingPointsCount());
        Lay(goesOn: false);
        Assert.Equal(1, _path.GetValidBrakingPointsCount());
        Assert.False(_path.GetFirstValidBrakingPoint()!.HasStartedBraking);
    }

    [Fact]
    public void NewPathInBendStartsBehindCarWithCloseNodes()
    {
        // The bend's radius of 60 m lies within this range, so nodes come 2 to 5 m apart instead
        // of 10. The setting must change before the path is laid.
        _settings._additionalNodesCurvatureRadiusRange = new Vector2(20f, 80f);
        Place(Straight / 2f + 60f);
        Lay(goesOn: false);
        float[] places = [-5f, -0.1f];
        for (int i = 0; i < places.Length; i++)
            Assert.Equal(places[i], _path.Nodes[i]._distance - _analyzer.NearestItem!.Distance, 0.05f);
        Assert.InRange(_path.Nodes[3]._distance - _path.Nodes[2]._distance, 2f, 5f);
    }

    [Fact]
    public void BendAfterStartLineIsFoundBeforeCrossingIt()
    {
        Vector3 place = Place(Lap - 40f);
        Lay(goesOn: false);
        _path.UpdateVehicleTarget(place, Vector3.Forward, _target);
        Assert.NotNull(_path.GetClosestValidCurveData(out float toBend, out _, out _));
        // From 40 m before the line to the bend 150 m after it are about 190 m. A distance taken
        // without the lap length would be negative.
        Assert.InRange(toBend, 150f, 260f);
    }

    [Fact]
    public void InvalidatedBendIsValidAgainInNextLap()
    {
        Place(50f);
        Lay(goesOn: false);
        _path.CurvesData[0].Invalidate();
        // Drives one lap and extends the path every 20 m without ever starting a new one, so a
        // bend that is valid at the end was renewed by the continued path.
        for (float way = 51f; way < Lap + 50f; way += 1f)
        {
            Vector3 place = Place(way);
            _path.UpdateVehicleTarget(place, (PointAt(way + 1f) - place).Normalized, _target);
            if (way % 20f == 0f)
                Lay(goesOn: true);
        }
        Assert.True(_path.GetNextValidBrakingPoint(out RacePathBrakingPoint? point, out _));
        Assert.True(_path.GetCurveDataFromBrakingPoint(point!)!.IsValid);
    }

    [Fact]
    public void PathPlanningAllocatesNothing()
    {
        Lay(goesOn: false);
        // One round runs before the measurement, so that memory needed once at first use is not
        // counted.
        PlanOnce();
        Assert.Equal(
            0,
            Allocations.Of(() =>
            {
                for (int i = 0; i < 20; i++)
                    PlanOnce();
            })
        );

        void PlanOnce()
        {
            Lay(goesOn: true);
            _path.UpdateVehicleTarget(Vector3.Zero, Vector3.Forward, _target);
            _path.TryGetSteeringTarget(20f, _analyzer, Vector3.Zero, _target, 100f);
            _path.ComputeSteeringTarget(_target, smoothTarget: true, isApproximateSteeringTarget: false, pidWallDistance: 1f);
            _path.ComputeFinalSteeringTarget(_target, 1f);
        }
    }

    [Fact]
    public void PathIsInvalidIfTheCarWasMovedAwayFromIt()
    {
        Place(Lap - 10f);
        Lay(goesOn: false);
        // The path begins about 15 m before the car, at Lap - 15, and leads over the start line.
        // Thus 10 m lies on it, and Lap - 30 is 15 m behind its start, within the tolerance of 30
        // m. Lap - 60 is 45 m behind and fails.
        Assert.True(_path.IsPathValid(10f, 30f, Lap) && _path.IsPathValid(Lap - 30f, 30f, Lap));
        Assert.False(_path.IsPathValid(Lap - 60f, 30f, Lap) || _path.IsPathValid(Lap / 2f, 100f, Lap));
    }

    [Fact]
    public void SteeringFilterWeighsRecentValuesMost()
    {
        var filter = new SteeringFilter();
        (int Order, float[] Weights)[] cases =
        [
            (1, [1f]),
            (2, [0.75f, 0.25f]),
            (3, [0.67f, 0.22f, 0.11f]),
            (5, [0.6f, 0.16f, 0.12f, 0.08f, 0.04f]),
        ];
        foreach ((int order, float[] weights) in cases)
        {
            filter.Reset(order, 8);
            Assert.Equal(0f, filter.GetFilteredValue());
            // A single 1 followed by zeros makes the filter return its weights one after another,
            // the newest first. They add up to 1 for each order, and the appended 0 shows that the
            // value has left the filter.
            filter.AddValue(1f);
            // A single value moves through the ring buffer and leaves it.
            foreach (float weight in weights.Append(0f))
            {
                Assert.Equal(weight, filter.GetFilteredValue(), 0.0001f);
                filter.AddValue(0f);
            }
        }
        Vector3 twice = Vector3.Forward;
        // The first two points are the same, so a division by their distance must not spoil the
        // result. Halfway between 1 and 3 is 2.
        Assert.Equal(Vector3.Forward * 2f, RacePathTarget.GetCatmullRomPoint(twice, twice, twice * 3f, twice * 4f, 0.5f, 0.5f));
    }
}
