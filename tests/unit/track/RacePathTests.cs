/*
 * Checks how a race picks its way through a forked road and closes the branch it doesn't use. The
 * constructor builds the road: a start block, a fork, two blocks on the left branch and one on the
 * right, plus barrier blocks for the ends of the fork. TrackRaces finds paths between blocks,
 * TrackRacesTest stores two of them, and applying one enables its blocks, disables the others and
 * links a barrier to the closed end. The barriers are made by UpdatePlugginBlocks, which is called
 * again after the road changes.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

/// <summary>A road that forks, for races that take one branch or the other.</summary>
public class RacePathTests : GameTest
{
    private readonly TrackNetwork.Track _track = new SceneObject("Hills_Q10").AddComponent<TrackComponent>().Instance!;
    private readonly TrackRaces _races;
    private readonly TrackRacesTest _choice;
    private readonly Block _start;
    private readonly Block _fork;
    private readonly Block _left;
    private readonly Block _farLeft;
    private readonly Block _right;

    public RacePathTests()
    {
        _track.Profile.HaveShadowProbes = false;
        _track.Deformer.DeformOnPlay = false;
        _track.Deformer.BlockDeformers.Create(_track, DeformContext.Default);
        _races = _track.GetComponent<TrackRaces>()!;
        _choice = _track.GetComponent<TrackRacesTest>()!;
        // The barrier is a straight piece of 4 m. The tests recognize barriers by this length.
        _races.PluggingModel = Template("INDEFORMABLE_Barrier", Roads.Line(0f, 4f));

        _track.BlockFactory.AddBlock(2);
        _start = _track.Blocks[0];
        _fork = _track.Blocks[1];
        _fork.RefModel.Versionning(
            Template(
                "INDEFORMABLE_Fork",
                Roads.Draw([Vector3.Zero, new(0, 0, 20), new(-20, 0, 40), new(20, 0, 40)], (0, 1), (1, 2), (1, 3))
            )
        );
        // The fork has to be created from its new template before its connections can take further
        // blocks. Connection 1 then leads left and connection 2 right.
        _fork.Create(editor: true);
        _left = _track.BlockFactory.AddBlock(_fork.Connections[1]);
        _farLeft = _track.BlockFactory.AddBlock(_left.TargetNode);
        _right = _track.BlockFactory.AddBlock(_fork.Connections[2]);
        _races.UpdatePlugginBlocks();
    }

    [Fact]
    public void RacePathUsesTheFewestBlocks()
    {
        Assert.Equal([_start, _fork, _left, _farLeft], TrackRaces.GetPath(_start, _farLeft));
        // A path contains both its first and its last block, so a path from a block to itself has
        // one entry.
        Assert.Equal([_left], TrackRaces.GetPath(_left, _left));
        // A block that isn't connected to the road gives an empty path.
        Assert.Empty(TrackRaces.GetPath(_start, new Block()));

        TrackTools.SelectedBlocks = [_start, _left, _farLeft];
        _choice.CreatePathFromSelection();
        TrackTools.SelectedBlocks = [];
        // The selection is joined pair by pair: start to left gives start, fork, left, and left to
        // far left gives left, far left. The block where the parts meet therefore appears twice.
        Assert.Equal([_start, _fork, _left, _left, _farLeft], _choice.CurrentPath);
        Bounds drawn = Gizmos
            .Show("Way", _track.SceneObject!.Transform, ((IComponent)_track).OnDrawDebug)
            .GetComponent<MeshRenderer>()!
            .Bounds;
        Assert.True(
            drawn.Contains(_farLeft.SceneObject!.Transform.Position) && !drawn.Contains(_right.GetBezier().GetPosition(1f)),
            $"{drawn.Min} to {drawn.Max}"
        );
    }

    [Fact]
    public void RacePathClosesUnusedBranchesWithBarriers()
    {
        TrackRaces.CompletePath([_start, _left, _start, _farLeft], _choice.CurrentPath);
        // CurrentPath refers to the first or the second path depending on this switch, so it must
        // be set before the second path is filled.
        _choice.SecondPath = true;
        TrackRaces.CompletePath([_start, _right], _choice.CurrentPath);
        (bool Second, Block[] Open, Block[] Shut)[] cases =
        [
            (false, [_left, _farLeft], [_right]),
            (true, [_right], [_left, _farLeft]),
            (false, [_left, _farLeft], [_right]),
        ];
        // The first path is applied again at the end, to show that switching back reopens the left
        // branch and closes the right one.
        foreach ((bool second, Block[] open, Block[] shut) in cases)
        {
            _choice.SecondPath = second;
            _choice.ApplyPath();
            Assert.All(open, static block => Assert.True(block.Enabled));
            Assert.All(shut, static block => Assert.False(block.Enabled));
            Assert.Same(open[0], _fork.Connections[second ? 2 : 1].GetNextBlock(_fork));

            // The barrier begins where the fork ends, and leads away from it.
            BlockSplineNode end = _fork.Connections[second ? 1 : 2];
            Block barrier = end.GetNextBlock(_fork)!;
            // Apart from the start, the fork and the open branch, the barrier is the only enabled
            // block. The barriers at the other ends are disabled.
            Assert.Same(
                barrier,
                Assert.Single(_track.Blocks, block => block.Enabled && !open.Contains(block) && block != _start && block != _fork)
            );
            Assert.Same(end, barrier.SourceNode);
            // The closed block keeps a node of its own at the same place, while the barrier shares
            // the node of the fork.
            Roads.Near(shut[0].SourceNode.Position, end.Position);
            Assert.Equal(4f, Vector3.Distance(end.Position, barrier.TargetNode.Position), 0.01f);
            Assert.True(Vector3.Dot(barrier.TargetNode.Position - end.Position, shut[0].TangentIn) > 0f);
            Assert.DoesNotContain(shut[0], _fork.Links);
        }
    }

    [Fact]
    public void JunctionEndWithoutARoadHasNoBarrier()
    {
        // Five blocks of road and a barrier for each of the fork's three ends.
        Assert.Equal(8, _track.Blocks.Count);
        _track.BlockFactory.DeletedBlocks([_right]);
        _races.UpdatePlugginBlocks();
        // The right block and the barrier at its end are gone, which leaves four blocks of road
        // and two barriers.
        Assert.Equal(6, _track.Blocks.Count);

        // The fork's end without a road has no barrier. The other ends keep theirs.
        _races.ApplyPath([_fork]);
        Assert.Equal(
            [4f, 4f],
            _track
                .Blocks.Where(block => block.Enabled && block != _fork)
                .Select(static barrier => MathF.Round(Vector3.Distance(barrier.SourceNode.Position, barrier.TargetNode.Position), 2))
        );
        Assert.Null(_fork.Connections[2].GetNextBlock(_fork));
    }

    private static SceneObject Template(string name, RoadGraph roads)
    {
        // Only nodes with a single arc are open ends where other blocks can join. In the fork,
        // these are three of four nodes; the middle one has three arcs.
        foreach (RoadNode node in roads.Nodes)
            node.IsConnection = node.Arcs.Count == 1;
        var template = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
        template.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Box(1f, 1f, 1f);
        template.AddComponent<RoadComponent>().DtdInstance!.Instance = roads;
        return template;
    }
}
