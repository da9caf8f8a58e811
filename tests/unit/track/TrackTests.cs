/*
 * Follows a track through block editing, building, cloning, saving, loading and position lookup.
 * The constructor gives each test an empty track, to which the factory adds straight blocks along
 * Z. Edits to the block spline graph must reach the road graph, which is why Check compares both.
 * Building takes place while frames are stepped, so tests step before reading its results.
 * Handlers on static events outlive the test instance and have to be removed within the test.
 */
using System.Collections;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class TrackTests : GameTest
{
    /// <summary>
    /// Length of a block as the factory creates it; in a straight chain node i lies at z = 64 * i,
    /// so expected positions are multiples of this.
    /// </summary>
    private const float BlockLength = 64f;

    private readonly SceneObject _holder = new("track");
    private readonly TrackNetwork.Track _track;

    public TrackTests()
    {
        _track = _holder.AddComponent<TrackComponent>().Instance!;
        _track.Profile.HaveShadowProbes = false;
    }

    private BlockFactory Factory => _track.BlockFactory;

    [Fact]
    public void TrackBlocksStayConnectedWhenSomeAreAddedOrRemoved()
    {
        Block last = Factory.AddBlock(3)!;
        Check(0, 1, 2);
        Assert.Equal("Block_002", last.Name);
        Assert.Same(last, _track.Blocks[1].GetNextBlock());
        Assert.Null(last.GetNextBlock());
        Assert.Same(last, last.SceneObject!.GetComponent<BlockComponent>()!.Block);
        Assert.Equal([1u, 2u, 3u], _track.Blocks.Select(static block => block.UniqueId));

        // The blocks after an inserted one move to make room for it.
        Block between = Factory.AddNextBlock(1, _track.Blocks[0])!;
        Check(0, 1, 2, 3);
        // Index and name follow the order on the track: the old last block moves from 2 to 3 and
        // is renamed with it.
        Assert.Equal((1, 3), (between.Index, last.Index));
        Assert.Equal("Block_003", last.Name);
        // Adding before the start extends the chain backwards to -64 and leaves the other blocks
        // in place, although their indices grow by one.
        Block first = Factory.AddPreviousBlock(1, _track.Blocks[0])!;
        Check(-1, 0, 1, 2, 3);
        Assert.Equal(0, first.Index);

        Factory.DeletedBlocks([between]);
        Check(-1, 0, 1, 2);
        Assert.DoesNotContain(_track.Blocks, block => block.HasLink(between));
        // These two blocks start at 0 and 1, so the remaining one slides from 2 to 0 and closes
        // the gap.
        Factory.DeletedBlocks([_track.Blocks[1], _track.Blocks[2]]);
        Check(-1, 0);
        Assert.Equal(2, _holder.Transform.ChildCount);
    }

    [Fact]
    public void DetachedBlockKeepsItsShapeAndCanBeAttachedElsewhere()
    {
        Factory.AddBlock(3);
        Block middle = _track.Blocks[1];
        middle.Detach();
        Assert.Null(middle.GetNextBlock());
        Assert.Null(middle.GetPreviousBlock());
        // Three joined blocks share four nodes. Detaching the middle one gives it its own node at
        // both ends, hence two nodes for each of three blocks.
        Assert.Equal(6, _track.BlockSplineGraph.Nodes.Count);
        Roads.Near(new Vector3(0f, 0f, BlockLength * 2f), middle.TargetNode.Position);

        // Welding moves the whole block instead of stretching it: its end lands on the start of
        // block 0 and its own start one length earlier.
        middle.TargetNode.EditorWeldTo(_track.Blocks[0].SourceNode);
        Assert.Same(middle, _track.Blocks[0].GetPreviousBlock());
        Roads.Near(new Vector3(0f, 0f, -BlockLength), middle.SourceNode.Position);
    }

    [Fact]
    public void AnchoredBlockStaysWhenTheOneBeforeIsRemoved()
    {
        Factory.AddBlock(3);
        _track.Blocks[2].Anchor = true;
        Factory.RemoveBlock(_track.Blocks[1]);
        // The anchored block doesn't slide into the gap, so the two remaining blocks share no node
        // and it still starts at two lengths.
        Assert.Equal(4, _track.BlockSplineGraph.Nodes.Count);
        Roads.Near(new Vector3(0f, 0f, BlockLength * 2f), _track.Blocks[1].SourceNode.Position);
    }

    [Fact]
    public void RoadTakesItsShapeAndWidthFromTheTrackBlocks()
    {
        Factory.AddBlock(2);
        Block block = _track.Blocks[0];
        block.SplineArc.SetTangentOut(new Vector3(-20f, 0f, -20f), update: true);
        BlockSplineNode joint = block.TargetNode;
        // The next block's tangent at the joint must point the opposite way, (1, 0, 1) against
        // (-20, 0, -20), or the road would have a kink there.
        Roads.Near(new Vector3(1f, 0f, 1f).Normalized, joint.Arcs[1].TangentIn.Normalized);
        joint.LeftRoadWidth = 7f;
        joint.RightRoadWidth = 8f;
        joint.RollAngle = 0.1f;
        // Brings the road arc up to date with the widths and roll just assigned to the joint,
        // before they are read below.
        BlockGraphUpdater.UpdateArcTransform(block.SplineArc);

        RoadArc road = block.RoadArcs.First;
        Roads.Near(block.TangentOut, road.TangentOut);
        Assert.Equal(7f, road.TargetNode.LeftRoadWidth);
        Assert.Equal(8f, road.TargetNode.RightRoadWidth);
        Assert.Equal(0.1f, road.TargetNode.RollAngle);
        // Halfway along, the width is 6, which fits a linear blend from 5 at the start of the
        // block to 7 at the joint.
        Assert.Equal(6f, road.GetLeftRoadAbsoluteWidth(0.5f));
        Assert.Same(_track.Blocks[1].RoadArcs.First.SourceNode, road.TargetNode);

        block.ComputeSmoothTangents();
        Vector3 before = block.SourceNode.Position;
        Vector3 after = _track.Blocks[1].TargetNode.Position;
        // The smoothed tangent at the joint runs parallel to the line between the nodes on either
        // side of it.
        Roads.Near((after - before).Normalized, block.GetSmoothBezier().GetTangent(1f));
    }

    [Fact]
    public void ClonedTrackKeepsItsRingOfBlocks()
    {
        Ring(blocks: 4, radius: 40f);
        Assert.True(_track.IsLooping);
        Assert.False(_track.HasJunctions);
        // An open chain of four would have five nodes; the weld merged the last with the first.
        Assert.Equal(4, _track.RoadGraph.Nodes.Count);
        var location = new Vector3(30f, 0f, 5f);
        (int arc, float time) = Nearest(_track);

        _track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        SceneObject copy = EngineObject.Clone(_holder);
        TrackNetwork.Track copied = copy.GetComponent<TrackComponent>()!.Instance!;
        Assert.NotSame(_track, copied);
        Assert.Same(_track.Environment, copied.Environment);
        Assert.Equal((arc, time), Nearest(copied));
        Assert.All(copied.Blocks, block =>
        {
            Assert.Same(copied, block.Track);
            // The modulo leads from block 3 back to block 0. Comparing references proves that the
            // links point into the copy and not into the source track.
            Assert.Same(copied.Blocks[(block.Index + 1) % 4], block.GetNextBlock());
            Assert.Same(block, Assert.Single(block.RoadArcs).ParentBlock);
        });
        // The ID counter is cloned too: the four blocks used 1 to 4, and restarting would hand out
        // duplicates.
        Assert.Equal(5u, copied.GenerateNewUniqueId());

        // A template doesn't read its own stored data, but its copies do.
        DtdInstance stored = copy.GetComponent<TrackComponent>()!.DtdInstance!;
        // Writes the track into its buffer first, so that later clones have data to read. The flag
        // is copied with the object, so the template starts empty; clearing it on the template
        // lets the next clone load the four blocks.
        stored.BeforeStore();
        stored.DisableReadCallBacks = true;
        SceneObject template = EngineObject.Clone(copy);
        Assert.Empty(template.GetComponent<TrackComponent>()!.Instance!.Blocks);
        template.GetComponent<TrackComponent>()!.DtdInstance!.DisableReadCallBacks = false;
        Assert.Equal(4, EngineObject.Clone(template).GetComponent<TrackComponent>()!.Instance!.Blocks.Count);

        (int, float) Nearest(TrackNetwork.Track track)
        {
            SplineLocation nearest = NearestSpline.GetNearest(track.RoadGraph, location);
            return (nearest.ArcIndex, nearest.BezierTime);
        }
    }

    [Fact]
    public void UnreadableTrackDataIsNotOverwrittenOnSave()
    {
        Factory.AddBlock(2);
        DtdInstance stored = _track.Component!.DtdInstance!;
        stored.BeforeStore();
        byte[] damaged = [.. stored._buffer!];
        // XOR with a non-zero value is certain to change the byte. The change is made in a copy of
        // the buffer.
        damaged[damaged.Length / 2] ^= 0x55;
        stored._buffer = damaged;
        Assert.ThrowsAny<Exception>(() => stored.AfterLoad(typeof(TrackNetwork.Track)));
        stored.BeforeStore();
        // The very same array must still be there. Storing the track after a failed load would
        // replace data that might yet be recovered.
        Assert.Same(damaged, stored._buffer);
    }

    [Fact]
    public void FirstTrackStaysCurrentAndAllTracksAreBuilt()
    {
        Factory.AddBlock(2);
        // A disabled block must be built as well, which the validity check on all blocks below
        // confirms.
        _track.Blocks[1].Enabled = false;
        _track.Blocks[0].Invalidate();
        _track.Blocks[1].Invalidate();
        var heard = new List<TrackNetwork.Track>();
        TrackDeformer.StaticPostDeformEvent += Hear;
        SceneObject second = new("second", typeof(TrackComponent));
        StepFrames(1);
        TrackDeformer.StaticPostDeformEvent -= Hear;
        // Both tracks are built within one frame, once each, the older one first.
        Assert.Equal([_track, second.GetComponent<TrackComponent>()!.Instance!], heard);
        Assert.All(_track.Blocks, static block => Assert.True(block.IsValid));

        EngineObject.DestroyNow(second);
        Assert.Same(_track, TrackNetwork.Track.Current);
        EngineObject.DestroyNow(_holder);
        Assert.Null(TrackNetwork.Track.Current);

        void Hear(TrackNetwork.Track track, DeformContext context) => heard.Add(track);
    }

    [Fact]
    public void FailedTrackBuildCanBeRepeated()
    {
        Factory.AddBlock(2);
        var calls = new List<string>();
        TrackDeformer.TrackContextAsyncDelegate? others = TrackDeformer.PostCreateBlocksAsyncEvent;
        // Assignment instead of += drops the handlers already registered, so just Wait and Fail
        // run; the saved delegate is put back before the retry.
        TrackDeformer.PostCreateBlocksAsyncEvent = Wait;
        TrackDeformer.PostCreateBlocksAsyncEvent += Fail;
        TrackDeformer.StaticPostDeformEvent += Finish;
        StepFrames(1);
        // After one frame the build is suspended in Wait, so it counts as neither finished nor
        // failed.
        Assert.False(_track.Deformer.Deformed || _track.Deformer.HasFailed);
        StepFrames(3);
        // "failing" comes after "waited", so handlers run one after the other, and "built" is
        // missing because the final event isn't raised for a failed build.
        Assert.Equal(["begun", "waited", "failing"], calls);
        Assert.True(_track.Deformer.HasFailed && !_track.Deformer.Deformed);
        ExpectError("could not be built: InvalidOperationException: broken probes");
        ClearErrors();

        // The next attempt succeeds. After that, a further call does nothing.
        TrackDeformer.PostCreateBlocksAsyncEvent = others;
        _track.Deformer.Deform();
        StepFrames(1);
        _track.Deformer.Deform();
        StepFrames(1);
        TrackDeformer.StaticPostDeformEvent -= Finish;
        Assert.Equal(["begun", "waited", "failing", "built"], calls);
        Assert.True(_track.Deformer.Deformed && !_track.Deformer.HasFailed);

        IEnumerator Wait(TrackNetwork.Track track, DeformContext context)
        {
            calls.Add("begun");
            yield return null;
            calls.Add("waited");
        }

        IEnumerator Fail(TrackNetwork.Track track, DeformContext context)
        {
            calls.Add("failing");
            yield return null;
            // Thrown on the routine's second step, so the failure hits a build that is already
            // under way.
            throw new InvalidOperationException("broken probes");
        }

        void Finish(TrackNetwork.Track track, DeformContext context) => calls.Add("built");
    }

    [Fact]
    public void OnlyBlocksAroundAChangeAreRebuilt()
    {
        Factory.AddBlock(10);
        StepFrames(1);
        var built = new List<int>();
        Block.DeformBlockDelegate note = (block, _) => built.Add(block.Index);
        Block.PostDeformEvent += note;
        // The bounds are centred on z = 320, where block 4 ends and block 5 starts, so these two
        // stay valid and the other eight don't.
        _track.Deformer.SetBounds(new Bounds(new Vector3(0f, 0f, BlockLength * 5f), new Vector3(10f, 10f, 10f)));
        Assert.Equal([4, 5], _track.Blocks.Where(static block => block.IsValid).Select(static block => block.Index));
        // Marks the blocks valid again, so that block 5 is the one invalid block when the rebuild
        // starts.
        _track.Deformer.SetValid();
        _track.Blocks[5].Invalidate();
        // One run handles at most three blocks, so several are needed for the changed block and
        // its two neighbours on either side. The list below has no repeats, so no block is built
        // twice.
        for (int i = 0; i < 3; i++)
            RoutineManager.Start(_track.Deformer.DeformInvalidBlocks(DeformContext.Default, maxBlockCount: 3));
        Block.PostDeformEvent -= note;
        Assert.Equal([3, 4, 5, 6, 7], built.Order());
    }

    [Fact]
    public void TrackCanBeSavedAndLoadedInTheRunningGame()
    {
        Factory.AddBlock(3);
        StepFrames(1);
        byte[] saved = TrackSerializer.InGameSerializeTrack(_track);
        TrackNetwork.Track loaded = TrackSerializer.InGameDeserializeTrack(new SceneObject("loaded"), saved);
        Assert.Equal(3, loaded.Blocks.Count);
        Roads.Near(_track.Blocks[2].TargetNode.Position, loaded.Blocks[2].TargetNode.Position);
        // The loaded track gets a frame in which to build before it is expected to be deformed.
        StepFrames(1);
        Assert.True(loaded.Deformer.Deformed);
    }

    [Fact]
    public void TrackNameSelectsItsProfileAndComponents()
    {
        TrackNetwork.Track baked = new SceneObject("Harbour_q20_b").AddComponent<TrackComponent>().Instance!;
        Assert.IsType<EngineLightmapManager>(baked.LightingManager);
        Assert.False(baked.Settings.MergeMeshes);
        // A profile can also be applied directly; this one lists no components, so those the track
        // had are removed.
        new TrackProfile { NameFilter = "bare" }.UpdateTrack(baked);
        Assert.Empty(baked.Components);
        // Without the underscores the name doesn't select the lightmap profile, and the track gets
        // the first profile in the list.
        Assert.Same(
            TrackProfileManager.Instance.Profiles[0],
            new SceneObject("HarbourQ20").AddComponent<TrackComponent>().Instance!.Profile
        );
    }

    [Fact]
    public void StoredRoadLocationSurvivesNewBlocks()
    {
        Factory.AddBlock(4);
        var place = new Vector3(0f, 0f, BlockLength * 2.25f);
        var stored = new TrackRoadLocation(_track, NearestSpline.GetNearest(_track.RoadGraph, place));
        Factory.AddPreviousBlock(1, _track.Blocks[0]);
        Assert.True(stored.GetSplineLocation(_track, out SplineLocation found));
        // The new block in front shifts the index from 2 to 3, yet the place is the same. The
        // stored location is thus tied to the block and not to its index.
        Assert.Equal(3, _track.RoadGraph.Arcs[found.ArcIndex].ParentBlock!.Index);
        Roads.Near(place, found.Position, 0.01f);
        Factory.DeletedBlocks([_track.Blocks[3]]);
        // Once its block is deleted the location can't be resolved; it must report that instead of
        // yielding a place on a neighbour.
        Assert.False(stored.GetSplineLocation(_track, out _));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NearestBlockConvertsPositionsToTrackTime(bool countsBlocks)
    {
        Factory.AddBlock(10);
        _track.Profile.NearestBlockContiniousTime = countsBlocks;
        var nearest = new NearestBlock(_track);
        var place = new Vector3(1f, 0f, BlockLength * 4.25f);
        Assert.Equal(4, nearest.Get(place));
        // A quarter into block 4 of 10 gives 4.25, or 0.425 normalized. Both settings agree here
        // because the blocks are equally long.
        Assert.Equal(4.25f, nearest.GetTime(place), 1e-3f);
        Assert.Equal(0.425f, nearest.GetNormalizedTime(place), 1e-4f);
        Assert.Equal(0.425f, NearestBlock.GetNormalizedTime(_track, 4, 0.25f), 1e-4f);
        foreach (float time in new[] { 0f, 0.425f, 1f })
        {
            Assert.True(NearestBlock.ContiniousTimeToArcTime(_track, time, out int arc, out float arcTime));
            // Time 1 would give index 10, so it is clamped to the last block, 9; 0.425 gives 4.
            Assert.Equal(Math.Min(9, (int)(time * 10f)), arc);
            Assert.Equal(time, NearestBlock.ArcTimeToContiniousTime(_track, arc, arcTime), 1e-5f);
        }
    }

    /// <summary>
    /// At normal speed the flight takes 120 frames of 1/60 s, two seconds. With time stopped it
    /// must still end, after about 10 frames.
    /// </summary>
    [Theory]
    [InlineData(1f, 120)]
    [InlineData(0f, 10)]
    public void LookAtRoutineMovesTheCameraToAView(float timeScale, int frames)
    {
        Transform eye = new SceneObject("camera", typeof(Camera)) { Tag = Camera.MainTag }.Transform;
        var view = new Vector3(0f, 0f, 200f);
        Clock.TimeScale = timeScale;
        // One step of the loop sets the frame time; the routine is then advanced by hand, without
        // further frames.
        GameLoop.Step(1.0 / 60);
        IEnumerator flight = TrackTools.LookAtRoutine(view, Quaternion.AngleAxis(90f, Vector3.Up));
        int steps = 0;
        while (flight.MoveNext())
            steps++;
        // The time scale is global, so it is reset before the assertions; a failing one would
        // otherwise leave later tests running at this scale.
        Clock.TimeScale = 1f;
        Assert.InRange(steps, frames - 1, frames);
        Roads.Near(view, eye.Position);
        Roads.Near(Vector3.Right, eye.Forward);
    }

    [Fact]
    public void BlocksOfAnotherTrackAreImported()
    {
        Factory.AddBlock(2);
        TrackNetwork.Track other = new SceneObject("other").AddComponent<TrackComponent>().Instance!;
        other.BlockFactory.AddBlock(2);
        SceneObject[] moved = Factory.ImportTrack(other);
        Assert.Empty(other.Blocks);
        Assert.Equal(["Block_002", "Block_003"], moved.Select(static at => at.Name));
        // Both tracks had used the IDs 1 and 2, so the imported blocks get new ones to stay
        // unique.
        Assert.Equal([1u, 2u, 3u, 4u], _track.Blocks.Select(static block => block.UniqueId));
        Assert.Equal(4, _track.RoadGraph.Arcs.Count);
    }

    /// <summary>Adds a chain of blocks, closed to a circle.</summary>
    private void Ring(int blocks, float radius)
    {
        Factory.AddBlock(blocks);
        // Standard handle length for approximating a circle with cubic Bézier curves, 4/3 * tan(π
        // / 2n) * radius. For 4 blocks and radius 40 it is about 22.1.
        float handle = radius * 4f / 3f * MathF.Tan(MathF.PI / 2f / blocks);
        // There is one more node than blocks. The last turn is 360 degrees, which puts the last
        // node on the first, ready for the weld.
        for (int i = 0; i <= blocks; i++)
        {
            Quaternion turn = Quaternion.AngleAxis(i * 360f / blocks, Vector3.Up);
            BlockSplineNode node = _track.BlockSplineGraph.Nodes[i];
            node.SetPosition(turn * Vector3.Right * radius, update: false);
            // The arc leaving the node gets the handle along the direction of travel, the arriving
            // one its opposite, so the circle stays smooth at the node.
            foreach (BlockSplineArc arc in node.Arcs)
                arc.SetTangent(turn * Vector3.Back * (arc.SourceNode == node ? handle : -handle), arc.SourceNode == node, update: false);
        }
        _track.BlockSplineGraph.Weld(_track.Blocks.Last.TargetNode, _track.Blocks.First.SourceNode, postWeld: true);
    }

    /// <summary>Checks that the blocks form a straight chain.</summary>
    /// <param name="places">The start of each block, in block lengths.</param>
    private void Check(params int[] places)
    {
        Assert.Equal(places.Length, _track.Blocks.Count);
        Assert.Equal(places.Length + 1, _track.BlockSplineGraph.Nodes.Count);
        Assert.Equal(places.Length + 1, _track.RoadGraph.Nodes.Count);
        Assert.Equal(places.Length, _track.RoadGraph.Arcs.Count);
        for (int i = 0; i < places.Length; i++)
        {
            Block block = _track.Blocks[i];
            Assert.Equal(i, block.Index);
            // Place and index are separate: for the places -1 and 0, block 0 is expected to start
            // at -64.
            Roads.Near(Vector3.Forward * (places[i] * BlockLength), block.SourceNode.Position, 0.01f);
            Roads.Near(Vector3.Forward * ((places[i] + 1) * BlockLength), block.TargetNode.Position, 0.01f);
            RoadArc road = Assert.Single(block.RoadArcs);
            Roads.Near(block.SourceNode.Position, road.SourceNode.Position);
            // The first road node has one arc and the others two, because neighbouring roads share
            // a node.
            Assert.Equal(i == 0 ? 1 : 2, road.SourceNode.Arcs.Count);
            // For the first block both sides are false, and the short circuit avoids reading index
            // -1.
            Assert.Equal(i > 0, i > 0 && block.HasLink(_track.Blocks[i - 1]));
        }
    }
}
