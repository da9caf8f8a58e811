/*
 * Checks the static access to the current track: its defaults without a track, its events while a
 * track is built, and its conversion between normalized time and positions. Tracks here are built
 * during the frames after blocks are added, so tests subscribe first, then add blocks and step
 * frames. The two counters tell apart handlers of the static event, which outlive a track, from
 * those of the event that needs a current track.
 */
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class CurrentTrackTests : GameTest
{
    private int _built;
    private int _builtNow;

    [Fact]
    public void CurrentTrackReturnsDefaultsWithoutATrack()
    {
        Assert.False(CurrentTrack.HasInstance || CurrentTrack.Deformed || CurrentTrack.IsClosed || CurrentTrack.IsStreaming);
        Assert.True(CurrentTrack.VisibiltyEnabled);
        Assert.Same(TrackSystem.None, CurrentTrack.CurrentTrackSystem);
        Assert.Null(CurrentTrack.NewNearestBlock());
        Assert.Equal(Matrix4x4.Identity, CurrentTrack.GetTransformRoadCenter(0.5f));
        Assert.Equal((0, 0f), (CurrentTrack.ItemCount, CurrentTrack.GetRoadScale(0.5f)));
    }

    [Fact]
    public void DeformHandlersAreCalledOnceForEachTrack()
    {
        // No track exists yet, so this handler is lost: _builtNow is still 0 after the first track
        // is built. Subscribing again once a track exists makes it count.
        CurrentTrack.PostDeformEvent += CountNow;
        CurrentTrack.StaticPostDeformEvent += Count;
        // Adding the same handler twice has no further effect: _built is 1 after the build, not 2.
        CurrentTrack.StaticPostDeformEvent += Count;
        var blocks = new List<int>();
        CurrentTrack.BlockPostDeformEvent += blocks.Add;
        SceneObject holder = new("track", typeof(TrackComponent));
        TrackNetwork.Track track = holder.GetComponent<TrackComponent>()!.Instance!;
        track.Profile.HaveShadowProbes = false;
        track.BlockFactory.AddBlock(3);
        StepFrames(1);
        Assert.Equal((1, 0), (_built, _builtNow));
        Assert.Equal([0, 1, 2], blocks);
        Assert.True(CurrentTrack.Deformed);
        Assert.Same(holder, CurrentTrack.SceneObject);

        // One removal is enough although the handler was added twice.
        CurrentTrack.StaticPostDeformEvent -= Count;
        CurrentTrack.BlockPostDeformEvent -= blocks.Add;
        EngineObject.DestroyNow(holder);
        _ = new SceneObject("next", typeof(TrackComponent));
        CurrentTrack.PostDeformEvent += CountNow;
        // The new track is built after a few frames. Ahead of it in the queue is the lighting computation of the destroyed track.
        StepFrames(3);
        // The next track has been built, as _builtNow shows, so an unchanged _built proves that
        // the handler is gone.
        Assert.Equal(1, _built);
        Assert.Equal(1, _builtNow);
        Assert.Equal(3, blocks.Count);
    }

    [Fact]
    public void LightmapShadowCastersAreRemovedBeforeTheRace()
    {
        StaticConstructorAttribute.Initialize();
        SceneObject? caster = null;
        SceneObject? wall = null;
        CurrentTrack.BlockPostDeformEvent += Furnish;
        TrackNetwork.Track track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        track.Profile.HaveShadowProbes = false;
        track.BlockFactory.AddBlock(3);
        StepFrames(1);
        CurrentTrack.BlockPostDeformEvent -= Furnish;
        // Both objects were assigned in Furnish, so null means destroyed. They differ just in
        // their names, and the surviving wall also proves that Furnish ran for block 1.
        Assert.True(CurrentTrack.Deformed && caster == null && wall != null);

        void Furnish(int block)
        {
            if (block == 1)
            {
                caster = Put("Wall_ShadowCaster_01");
                wall = Put("Wall_01");
            }

            SceneObject Put(string name)
            {
                var part = new SceneObject(name, typeof(MeshRenderer));
                // The parts must hang below the block's root mesh to count as part of its scenery.
                part.Transform.SetParent(CurrentTrack.GetBlockRootMesh(block)!.Transform);
                return part;
            }
        }
    }

    [Fact]
    public void RoadPositionIsFoundByNormalizedTime()
    {
        TrackNetwork.Track track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        track.Profile.HaveShadowProbes = false;
        track.BlockFactory.AddBlock(4);
        // With four blocks, 0.375 * 4 = 1.5, which is the middle of block 1.
        Matrix4x4 place = CurrentTrack.GetTransformRoadCenter(0.375f);
        Roads.Near(CurrentTrack.GetPosition(1, 0.5f), place.GetPosition());
        Assert.Equal(0.375f, CurrentTrack.NewNearestBlock()!.GetNormalizedTime(place.GetPosition()), 1e-4f);
        Assert.Equal(place.GetScale().X, CurrentTrack.GetRoadScale(0.375f));
        Bounds bounds = CurrentTrack.ComputeBounds();
        // The track starts at the origin and ends at the target node of block 3, so the bounds
        // must contain both ends.
        Assert.True(bounds.Contains(track.Blocks[3].TargetNode.Position) && bounds.Contains(Vector3.Zero));
    }

    private void Count() => _built++;

    private void CountNow() => _builtNow++;
}
