/*
 * Checks how an older track is built, shown, streamed and queried, mostly on straight roads whose
 * expected positions follow from the block length. Each test lays its road first, and those that
 * look at meshes or colliders build it before they look. Positions along the road are given either
 * in blocks, where 1.5 is the middle of block 1, or normalized from 0 to 1 over the whole road.
 * Some events are static and outlive a test's track, so their handlers are removed again.
 */
using Zorvik.OlderTrack;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Block = Zorvik.OlderTrack.Block;
using DeformContext = Zorvik.OlderTrack.DeformContext;
using NearestBlock = Zorvik.OlderTrack.NearestBlock;
using Track = Zorvik.OlderTrack.Track;
using TrackMeshColliders = Zorvik.OlderTrack.TrackMeshColliders;
using TrackRenderSettingsTrigger = Zorvik.OlderTrack.TrackRenderSettingsTrigger;

namespace Zorvik.Tests.Tracks;

public sealed class OlderTrackTests : OlderRoad
{
    [Fact]
    public void TrackBuildRaisesEachEventOnce()
    {
        Lay(10);
        var events = new List<string>();
        Track.PreDeformEvent += _ => events.Add("begins");
        Track.PostDeformEvent += _ => events.Add("stands");
        Block.PostDeformEvent += Count;
        // The handler is added twice on purpose. The expected list holds each index once, so the
        // event must ignore a handler it already has, and removing it once is enough.
        Block.PostDeformEvent += Count;
        CurrentTrack.PostDeformBlocksEvent += Hear;
        Build();
        Block.PostDeformEvent -= Count;
        CurrentTrack.PostDeformBlocksEvent -= Hear;
        Assert.Equal(["begins", .. Enumerable.Range(0, 10).Select(static i => $"{i}"), "blocks", "stands"], events);

        // The blocks are merged into three groups. Their templates are released.
        Assert.Equal(
            ["MergedBlock 1 - 4", "MergedBlock 5 - 8", "MergedBlock 9 - 10"],
            Track.RootBlockMeshes.Select(static group => group.Name)
        );
        // Each group has a single asphalt mesh, however many blocks were merged into it.
        Assert.Equal(3, Seen(Track.RootBlockMeshes, "asphalt").Count);
        Assert.All(Track.Blocks, static block => Assert.True(block.Instances.Count == 0 && block.SubBlockModels.road is null));
        // The first place is at 393 m, in the last block, which ends at 400 m. The second is at
        // 420 m, beyond the road.
        Assert.True(IsTouched(new Vector3(1f, 0f, 9.8f * Length + 1f)) && !IsTouched(new Vector3(1f, 0f, 10.5f * Length)));
        // The track is deformed again after its templates were released. The road must still be
        // there afterwards; the checked place is 1 m into block 1.
        Track.Deform();
        StepFrames(5);
        Assert.True(IsTouched(new Vector3(1f, 0f, Length + 1f)));

        void Count(Block block, DeformContext context) => events.Add($"{block.Index}");
        void Hear() => events.Add("blocks");
    }

    /// <summary>Colliders are shown instead of the road's meshes. The verges have no colliders.</summary>
    [Fact]
    public void DebugMeshCollidersShowsCollidersInsteadOfTheRoad()
    {
        Lay(2);
        Track.DebugMeshColliders = true;
        Build();
        Assert.NotEmpty(Track.Transform.Find(TrackMeshColliders.MeshCollidersName)!.SceneObject.GetComponents<MeshCollider>());
        // The right edge is at 6 m and not at 9 m, which shows that the verges are missing. The
        // centres at 20 m and 60 m are those of the two blocks.
        Assert.Equal(
            [(HalfRoad, 0.5f * Length), (HalfRoad, 1.5f * Length)],
            Seen(Track.Transform, "asphalt").Select(static seen => (seen.Max.X, seen.Center.Z))
        );
    }

    [Fact]
    public void CurrentTrackReturnsRoadDataAndMiniMapOfAnOlderTrack()
    {
        Lay(4);
        Build();
        Assert.True(CurrentTrack.HasInstance && CurrentTrack.Deformed && CurrentTrack.CurrentTrackSystem == TrackSystemCommon.TrackCommon);
        Assert.Equal(4, CurrentTrack.BlockCount);
        Assert.False(CurrentTrack.IsClosed);
        Assert.Equal(2f * HalfRoad, MathF.Round(CurrentTrack.GetRoadScale(0.3f), 2));
        // The argument is normalized over the four blocks: 1.5 / 4 is the middle of block 1, at z
        // = 60 m.
        Roads.Near(new Vector3(0f, 0f, 1.5f * Length), CurrentTrack.GetTransformRoadCenter(1.5f / 4f).Position, 0.01f);
        Roads.Near(Vector3.Forward, CurrentTrack.GetTangent(2, 0.4f));
        Assert.Equal(0.5f, CurrentTrack.NewNearestBlock()!.GetNormalizedTime(new Vector3(1f, 0f, 2f * Length)), 1e-3f);
        ITrackPreviewMeshGenerator map = CurrentTrack.CreateMiniMapRenderer(1)!;
        Mesh ribbon = map.GenerateMesh(5, includeRoadSide: true, 0f)!;
        // Five steps per block with two vertices each give ten vertices per block. ShownBlocks
        // relies on this when it divides a corner by 10.
        Assert.Equal(4 * 5 * 2, ribbon.VertexCount);
        // With roadsides, the ribbon is 2 * (6 + 3) = 18 m wide.
        Assert.Equal(2f * (HalfRoad + Verge), MathF.Round(ribbon.Bounds.Size.X, 2));
        map.Update(new Vector3(0f, 0f, 0.5f * Length));
        // One block is shown on each side of block 0. The neighbour before it is block 3, so the
        // range wraps around although the road is open.
        Assert.Equal([0, 1, 3], ShownBlocks());
        map.BlockVisibility = 2;
        map.Update(new Vector3(0f, 0f, 1.5f * Length));
        // With two blocks on each side of block 1, the range from -1 to 3 covers the whole road.
        Assert.Equal([0, 1, 2, 3], ShownBlocks());
        map = CurrentTrack.CreateMiniMapRenderer(
            0,
            [0.25f],
            isClosed: false,
            isReversed: false,
            markerSizeInMeters: 4f,
            directionSizeInMeters: 10f
        )!;
        map.GenerateMesh(5, includeRoadSide: true, 0f);
        Marker finish = Assert.Single(((Zorvik.OlderTrack.TrackPreviewMeshGenerator)map).Markers!.Markers);
        // The marker at 0.25 lies at z = 40 m. It is 4 m long and so reaches from 38 m to 42 m.
        Assert.Equal((Length - 2f, Length + 2f), (finish.LeftPositionA.Z, finish.LeftPositionB.Z));

        // Update changes the triangles of the same mesh, so the ribbon can be read again after
        // each call. Corner 0 is skipped, but block 0 still counts through its corners 1 to 9.
        IEnumerable<int> ShownBlocks() =>
            ribbon.Triangles.Where(static corner => corner > 0).Select(static corner => corner / 10).Distinct().Order();

        // Enabling a track makes it the current one. Destroying another track doesn't change this.
        var other = new SceneObject("other").AddComponent<Track>();
        Assert.Same(other, Track.Current);
        Track.Enabled = false;
        Track.Enabled = true;
        EngineObject.DestroyNow(other.SceneObject);
        Assert.Same(Track, Track.Current);
    }

    [Fact]
    public void OnlyBlocksAroundTheCameraAreShown()
    {
        // 30 blocks make eight groups of four, the last of which holds only blocks 28 and 29.
        Lay(30);
        Build();
        var changes = new List<(int, bool)>();
        Track.VisibilityChanged += Note;
        Track.VisibilityChanged += Note;
        (int Block, bool Reverse, int First, int Last)[] cases = [(15, false, 7, 27), (15, true, 3, 23), (29, false, 21, 29)];
        foreach ((int block, bool reverse, int first, int last) in cases)
        {
            Track.UpdateBlocksVisibility(block, reverse);
            // The range reaches 8 blocks back and 12 ahead, or the other way round in reverse, and
            // stops at the road's end. Whole groups are switched: for blocks 7 to 27, these are
            // groups 1 to 6.
            Assert.Equal(Enumerable.Range(0, 8).Where(group => group >= first / 4 && group <= last / 4), Shown());
        }
        // Blocks 28 and 29 are hidden by the first case and shown by the third. The second case
        // leaves them hidden and must not report them again, and the handler added twice is called
        // once.
        Assert.Equal([(28, false), (29, false), (28, true), (29, true)], changes.Where(static change => change.Item1 >= 28));

        IEnumerable<int> Shown() => Enumerable.Range(0, 8).Where(group => Track.RootBlockMeshes.GetChild(group).SceneObject.ActiveSelf);
        void Note(int block, bool visible) => changes.Add((block, visible));
    }

    [Fact]
    public void StreamedTrackBuildsOnlyNearbyBlocks()
    {
        Lay(42);
        Track.Streaming.Enabled = true;
        Track.DebugVisibility = true;
        Build();
        // A streamed road has no blocks after the build. They are loaded only once streaming
        // starts.
        Assert.False(IsTouched(new Vector3(0f, 0f, 5f)));
        Go(0);
        // The block at the start is there at once, without waiting for a frame. Block 8 follows
        // during the next frames.
        Assert.True(IsTouched(new Vector3(0f, 0f, 5f)) && !IsTouched(new Vector3(0f, 0f, 5f + 8f * Length)));
        StepFrames(120);
        Assert.True(IsTouched(new Vector3(0f, 0f, 5f + 8f * Length)));
        Go(41);
        StepFrames(400);
        Assert.True(IsTouched(new Vector3(0f, 0f, 5f + 41f * Length)) && !IsTouched(new Vector3(0f, 0f, 5f)));

        // Stopping removes the blocks. A new start loads them again.
        Track.Streaming.Stop();
        Assert.False(IsTouched(new Vector3(0f, 0f, 5f + 41f * Length)));
        Go(41);
        StepFrames(200);
        Assert.True(IsTouched(new Vector3(0f, 0f, 5f + 41f * Length)));

        // Starts in the middle of the block, 1 m above the road, looking along z.
        void Go(int block) => Track.Streaming.Start(new Vector3(0f, 1f, (block + 0.5f) * Length), Vector3.Forward);
    }

    [Fact]
    public void NearestBlockFindsTheBlockAndTimeOfAPosition()
    {
        // The expected times count blocks, so 1.25 is a quarter into block 1. The end of the road,
        // at 6, gives 0 again. The offset of the test positions to the side and upwards must not
        // matter.
        Lay(6);
        var nearest = new NearestBlock(Track);
        (float Z, float Time)[] cases = [(0.5f, 0.5f), (0.75f, 0.75f), (1f, 1f), (1.25f, 1.25f), (4.5f, 4.5f), (6f, 0f)];
        foreach ((float z, float time) in cases)
            Assert.Equal(time, nearest.GetTime(new Vector3(2f, 1f, z * Length)), 0.01f);
        nearest.Reset();
        Assert.Equal([3, 4, 5], ((float[])[3.5f, 4.2f, 5.1f]).Select(z => nearest.Get(new Vector3(0f, 0f, z * Length))));
        Assert.Equal(-1, new NearestBlock(new SceneObject("empty").AddComponent<Track>()).Get(Vector3.Zero));
        // The empty track of the line above became the current one when it was created, so this
        // checks that a track without blocks gives 0.
        Assert.Equal(0f, new NearestBlock(Track.Current!).GetNormalizedTime(Vector3.Zero));
    }

    [Theory]
    [InlineData(10, false, new[] { 5 }, 5.5f, 5.6f)]
    [InlineData(10, false, new[] { 5, 6, 7 }, 5.5f, 7f)]
    [InlineData(20, true, new[] { 0, 1, 2, 17, 18, 19 }, 17.5f, 2f)]
    [InlineData(20, true, new[] { 0, 1, 2 }, 0.5f, 2f)]
    [InlineData(4, true, new[] { 0, 1, 2, 3 }, 0f, 4f)]
    [InlineData(10, false, new[] { 8, 9 }, 8.5f, 8.6f)]
    public void ConsecutiveTunnelBlocksFormOneZone(int blocks, bool isClosed, int[] tunnels, float begin, float end)
    {
        Lay(blocks);
        // Only the flag is set, and the road stays straight. The zones are expected to join across
        // the start for the flag alone.
        Track.IsClosed = isClosed;
        foreach (int tunnel in tunnels)
            Track.Blocks[tunnel].Model = new SceneObject("Long Tunnel");
        var trigger = new SceneObject("light").AddComponent<TrackRenderSettingsTrigger>();
        trigger.ComputeZones(Track);
        (float from, float to) = Assert.Single(trigger.Zones);
        // A zone starts in the middle of its first tunnel block. For blocks 5 to 7, it runs from
        // 5.5 to 7, and for block 5 alone it is just 0.1 long. On the ring of 20 blocks, the zone
        // from 17.5 to 2 crosses the start, so its end is smaller than its beginning.
        Assert.Equal((begin, end), (from, MathF.Round(to, 3)));
        Assert.Equal(0, trigger.FindZone(begin));
        // Picks a time outside the zone. If the zone crosses the start, this is the middle of the
        // gap: (17.5 + 2) / 2 = 9.75.
        Assert.Equal(-1, trigger.FindZone(begin < end ? end + 0.2f : (begin + end) / 2f));
    }
}
