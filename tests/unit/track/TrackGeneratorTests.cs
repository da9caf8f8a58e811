/*
 * Exercises procedural track generation together with closing, slopes, path finding and roadside
 * scaling. The constructor prepares an empty track with an environment; tests then either lay
 * straight blocks by hand or call Generate. Generate seeds the shared random source, steps frames
 * until a temporary generator stops, and returns the node positions. Calling it again on the same
 * track replaces the earlier road, which lets a test compare two runs.
 */
using Zorvik.Assets.Circuits;
using Zorvik.Tests.Ai;
using Zorvik.TrackNetwork;
using Zorvik.TrackNetwork.Generator;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Tracks;

public class TrackGeneratorTests : GameTest
{
    private readonly TrackNetwork.Track _track;

    public TrackGeneratorTests()
    {
        _track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        _track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        _track.Profile.HaveShadowProbes = false;
    }

    [Fact]
    public void SameSeedGeneratesTheSameClosedRoad()
    {
        Vector3[] first = Generate(seed: 3, tryClose: true);
        Assert.True(_track.IsClosed);
        Assert.True(first.Length is > 40 and <= 51);
        // The modulo pairs the last node with the first, so the closing stretch is measured too:
        // with 45 nodes, node 44 is compared with node 0.
        Assert.All(Enumerable.Range(0, first.Length), i =>
            Assert.InRange(Vector3.Distance(first[i], first[(i + 1) % first.Length]), 30f, 75f)
        );
        // Positions are compared exactly, so a random number drawn from anywhere but the seeded
        // source, or in another order, would break this.
        Assert.Equal(first, Generate(seed: 3, tryClose: true));
        Assert.NotEqual(first, Generate(seed: 4, tryClose: true));
    }

    [Fact]
    public void TrackGeneratorCanCloseOrSlopeAnExistingTrack()
    {
        // With AutoClose off the ring keeps its gap, which leaves the closing to StartCloseTrack
        // below.
        Generate(seed: 3, tryClose: true, autoClose: false);
        Assert.False(_track.IsClosed);
        TrackGenerator generator = new SceneObject("tool").AddComponent<TrackGenerator>();
        generator.Enabled = false;
        generator.DisplayProgression = false;
        // A constant curve gives the same height along the whole track, so the expected 7 doesn't
        // depend on where a node lies.
        generator.Slopes.Curves.Add(
            new CurveItem { Selected = true, Curve = new AnimationCurve(new Keyframe(0f, 7f), new Keyframe(1f, 7f)) }
        );
        // Closing must join the two ends without adding a block, so the count is taken beforehand.
        int blocks = _track.Blocks.Count;
        for (int i = 0; i < 2; i++)
        {
            // The second call leaves the closed ring unchanged.
            generator.Advanced.StartCloseTrack();
            StepFrames(2);
            Assert.Equal((true, blocks), (_track.IsClosed, _track.Blocks.Count));
        }
        generator.ApplySlope();
        Assert.All(_track.BlockSplineGraph.Nodes, static node => Assert.Equal(7f, node.Position.Y, 0.01f));
    }

    [Fact]
    public void CarCompletesALapOnAGeneratedTrack()
    {
        Generate(seed: 4, tryClose: true, isBuilt: true);
        RacingLine line = _track.SceneObject!.AddRacingLines().RacingLine!;
        line.Initialize(isClosed: true);
        var field = new DriversField(line);
        CarDynamics car = field.Add(way: 5f);
        field.Begin();
        // The loop ends at the first completed lap or after 200 steps; the assertion after it
        // tells these two outcomes apart.
        for (int i = 0; i < 200 && car.RacingLineAnalyzer!.RaceLapIndex < 1; i++)
        {
            field.Step(1f);
            Assert.True(Vector3.Distance(car.Position, car.RacingLineAnalyzer.NearestItem!.Position) < 10f);
        }
        Assert.True(car.RacingLineAnalyzer!.RaceLapIndex >= 1);
        field.End();
    }

    [Fact]
    public void OpenRoadHasAllItsBlocksAndNeverCrossesItself()
    {
        Vector3[] places = Generate(seed: 1, tryClose: false);
        Assert.InRange(places.Length, 42, 51);
        for (int i = 0; i < places.Length; i++)
        {
            // Nodes up to three places apart are skipped because neighbours on a bend may lie
            // close together without the road crossing itself. The last node is left out as well.
            for (int j = i + 4; j < places.Length - 1; j++)
                Assert.True(Vector3.Distance(places[i], places[j]) > 40f, $"{i} and {j}");
        }
    }

    [Fact]
    public void TrackGeneratorWithoutPatternsLeavesTheTrackUnchanged()
    {
        _track.BlockFactory.AddBlock(3);
        TrackGenerator generator = new SceneObject("generator").AddComponent<TrackGenerator>();
        // No patterns were created, so the generator has nothing to lay and must come to rest
        // without touching the three blocks.
        StepFrames(3);
        Assert.Equal((3, false), (_track.Blocks.Count, generator.IsRunning));
    }

    [Fact]
    public void TrackPathFindingAvoidsExistingRoad()
    {
        _track.BlockFactory.AddBlock(6);
        var grid = new PathFinding(new Vector2(-500f, -100f), new Vector2(500f, 900f), 64);
        // The six blocks run straight along Z from the origin and become an obstacle in the grid.
        // Start and goal lie 200 to either side of it, 400 apart, so a length above 600 proves a
        // detour round one end.
        grid.DrawSpline(_track, endBlockIndex: 5, iterationCount: 30);
        Assert.True(
            grid.FindPath(
                new Vector3(-200f, 0f, 200f),
                new Vector3(200f, 0f, 200f),
                Vector3.Forward,
                out List<int> path,
                60f,
                out float length
            )
        );
        Assert.True(length > 600f);
        // The path is stored goal first, so its first entry is the cell of the destination.
        Assert.Equal(grid.WorldToIndex(new Vector3(200f, 0f, 200f)), path[0]);
        // Neither search can succeed: the first starts on the drawn road, the second at x = -900,
        // outside the grid's -500 to 500.
        Assert.False(grid.FindPath(new Vector3(0f, 0f, 200f), new Vector3(200f, 0f, 200f), Vector3.Right, out _, 60f, out _));
        Assert.False(grid.FindPath(new Vector3(-900f, 0f, 0f), Vector3.Zero, Vector3.Right, out _, 60f, out _));

        // A new block may touch the block before it, but must not run into earlier blocks.
        Assert.True(grid.DrawBezier(_track, 5, 150f, onlyCheckCollisions: true, 30));
        // Pulls the start of the last block back from z = 320 to z = 130, beside the second and
        // third blocks, so its curve now runs along earlier road.
        _track.Blocks[5].SplineArc.SourceNode.SetPosition(new Vector3(60f, 0f, 130f), update: false);
        Assert.False(grid.DrawBezier(_track, 5, 150f, onlyCheckCollisions: true, 30));
    }

    [Fact]
    public void HeightCurvesRaiseTheTrackAndBendsScaleItsRoadsides()
    {
        _track.BlockFactory.AddBlock(4);
        var slopes = new CurveContainer { HeightFactor = 2f };
        // Applied without curves first, which must be accepted as a harmless case.
        slopes.ApplySlope(_track);
        // The curve rises evenly from 0 to 20, and its keys at 1 and 3 are stretched over the
        // whole track. The five nodes read 0, 5, 10, 15 and 20, which HeightFactor doubles to the
        // heights expected below.
        slopes.Curves.Add(
            new CurveItem { Selected = true, Curve = new AnimationCurve(new Keyframe(1f, 0f, 10f, 10f), new Keyframe(3f, 20f, 10f, 10f)) }
        );
        slopes.ApplySlope(_track);
        Assert.Equal([0f, 10f, 20f, 30f, 40f], _track.BlockSplineGraph.Nodes.Select(static node => MathF.Round(node.Position.Y, 2)));

        TrackGenerator.SetLocalCurvature(_track.Blocks[1].SplineArc, 100f);
        var sides = new ScaleRoadSide();
        Assert.Equal(1f, sides.ComputeScaleRoadSideFactor(_track.Blocks[0], 1f));
        Assert.Equal(1f, sides.ComputeScaleRoadSideFactor(_track.Blocks[0], -1f));
        // On the bend one side grows to 2 while the other shrinks to 0.55; the straight block
        // above keeps 1 on both sides.
        Assert.Equal(2f, sides.ComputeScaleRoadSideFactor(_track.Blocks[1], 1f), 0.02f);
        Assert.Equal(0.55f, sides.ComputeScaleRoadSideFactor(_track.Blocks[1], -1f), 0.02f);
    }

    private Vector3[] Generate(int seed, bool tryClose, bool isBuilt = false, bool autoClose = true)
    {
        SharedRandom.Seed(seed);
        TrackGenerator generator = new SceneObject("generator").AddComponent<TrackGenerator>();
        generator.CreateDefaultPatterns();
        generator.TryClose = tryClose;
        generator.DisplayProgression = false;
        generator.SubBlocksAutoApply = isBuilt;
        generator.AutoClose = autoClose;
        // Two frames pass before IsRunning is consulted, because a fresh generator may not have
        // started yet and the loop would end too early. The limit of 300 stops a generator that
        // never finishes, and the assertion below then fails.
        for (int i = 0; i < 300 && (i < 2 || generator.IsRunning); i++)
            StepFrames(1);
        Assert.False(generator.IsRunning);
        // Destroyed at once so that a later Generate call doesn't share the track with this
        // generator.
        EngineObject.DestroyNow(generator.SceneObject);
        return [.. _track.BlockSplineGraph.Nodes.Select(static node => node.Position)];
    }
}
