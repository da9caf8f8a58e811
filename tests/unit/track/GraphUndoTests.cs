/*
 * Checks that undo and redo bring a track back exactly, using the serialized bytes from Store as
 * the measure. The constructor turns editor mode on, attaches the undo handler and adds five
 * blocks, and Dispose turns the mode off again. Tests call UndoRecord before each edit, because it
 * keeps the state to return to, and then move through the states with UndoState and RedoState.
 * LayRing supplies a closed, generated track as a second starting point.
 */
using Zorvik.TrackNetwork;
using Zorvik.TrackNetwork.Generator;

namespace Zorvik.Tests.Tracks;

/// <summary>Undoing and redoing changes that tools made to a track.</summary>
public class GraphUndoTests : GameTest
{
    private readonly TrackComponent _holder = new SceneObject("track").AddComponent<TrackComponent>();
    private readonly DtdUndoRedo _undo;

    public GraphUndoTests()
    {
        // The flag is static, so it outlasts the test object unless Dispose clears it.
        TrackTools.IsEditor = true;
        _undo = _holder.SceneObject.AddComponent<DtdComponentUndoHandler>().UndoRedo;
        TrackNetwork.Track track = _holder.Instance!;
        track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        track.Profile.HaveShadowProbes = false;
        track.BlockFactory.AddBlock(5);
        StepFrames(1);
    }

    public override void Dispose()
    {
        TrackTools.IsEditor = false;
        base.Dispose();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void UndoAndRedoRestoreTheExactTrack(bool isRing)
    {
        TrackNetwork.Track track = _holder.Instance!;
        if (isRing)
            LayRing();
        int count = track.Blocks.Count;
        Action[] changes =
        [
            () => TrackGenerator.SetLocalCurvature(track.Blocks[2].SplineArc, 40f),
            () => track.BlockFactory.AddNextBlock(2, track.Blocks[1]),
            () => track.Blocks[0].SubBlockModels.GetSceneObject(0).Versionning(new SceneObject("ROAD")),
        ];
        // Built before the first snapshot, so that each entry describes a deformed track. Entry 0
        // is the start and entry i + 1 follows change i, so undoing change 2 must give entry 2.
        track.Deformer.Deform();
        var states = new List<byte[]> { Store() };
        foreach (Action change in changes)
        {
            track.UndoRecord("Change");
            change();
            track.Deformer.Deform();
            states.Add(Store());
        }
        for (int i = changes.Length - 1; i >= 0; i--)
        {
            Assert.True(_undo.UndoState());
            Assert.Equal(states[i], Store());
        }
        // Laying the ring was a change, too.
        Assert.Equal(isRing ? 1 : 0, _undo.CurrentState);
        for (int i = 1; i < states.Count; i++)
        {
            Assert.True(_undo.RedoState());
            Assert.Equal(states[i], Store());
        }
        Assert.False(_undo.RedoState());

        // After undoing and redoing, the track is still the same object and can be built.
        Assert.Same(track, _holder.Instance);
        int built = 0;
        track.Deformer.PostDeformEvent += _ => built++;
        track.Deformer.Deform();
        Assert.Equal(1, built);
        Assert.Equal(count + 2, track.Blocks.Count);
        Assert.Equal(isRing, track.IsLooping);
        // Matches the blocks with the track's child objects in order, so an object left over from
        // an undone state, or one missing, fails the test.
        Assert.Equal(
            track.Blocks.Select(static block => block.SceneObject),
            track
                .Transform!.Cast<Transform>()
                .Where(static child => child.GetComponent<BlockComponent>() is not null)
                .Select(static child => child.SceneObject)
        );
    }

    [Fact]
    public void NewChangeDiscardsUndoneStates()
    {
        TrackNetwork.Track track = _holder.Instance!;
        for (int i = 0; i < 2; i++)
            Add();
        Assert.True(_undo.UndoState());
        // Two edits recorded two states. Undoing adds a third, the present one, so that it can be
        // redone. The next edit drops what was undone and leaves two states.
        Assert.Equal((1, 3), (_undo.CurrentState, _undo.StateCount));
        Add();
        Assert.False(_undo.RedoState());
        Assert.Equal(2, _undo.CurrentState);
        Assert.Equal(2, _undo.StateCount);
        Assert.Equal(7, track.Blocks.Count);

        void Add()
        {
            track.UndoRecord("Add block");
            track.BlockFactory.AddBlock(1);
        }
    }

    [Fact]
    public void DamagedUndoStateLeavesTheTrackUnchanged()
    {
        _holder.Instance!.UndoRecord("Change");
        _holder.Instance.BlockFactory.AddBlock(1);
        byte[] now = Store();
        byte[] state = File.ReadAllBytes(_undo.GetStateFilePath(0));
        // Half a file can't be loaded. The failed undo must keep its position, add no state for
        // redo and leave the track's bytes alone, so that the same undo works once the file is
        // whole again.
        File.WriteAllBytes(_undo.GetStateFilePath(0), state[..(state.Length / 2)]);
        Assert.False(_undo.UndoState());
        ExpectError("can't be read");
        Assert.Equal((1, 1), (_undo.CurrentState, _undo.StateCount));
        Assert.Equal(now, Store());
        File.WriteAllBytes(_undo.GetStateFilePath(0), state);
        Assert.True(_undo.UndoState());
        Assert.Equal(5, _holder.Instance.Blocks.Count);
    }

    [Fact]
    public void EachTrackHasItsOwnUndoContext()
    {
        DtdUndoRedoManager manager = DataAsset.Create<DtdUndoRedoManager>();
        // An id keeps its number when asked again. After 70 is released, 72 takes the freed 0,
        // while 73 gets 2 because 71 still holds 1.
        Assert.Equal([0, 1, 0], ((int[])[70, 71, 70]).Select(manager.GetInstanceContext));
        manager.ReleaseInstance(70);
        Assert.Equal([0, 2], ((int[])[72, 73]).Select(manager.GetInstanceContext));
        EngineObject.DestroyNow(manager);
    }

    /// <summary>
    /// The settings are the same on each call, so two results differ only if the track does.
    /// </summary>
    private byte[] Store() =>
        new EngineDtdSerializer(buildMode: false, inGameEditor: false, version: 1).Serialize(_holder.DtdInstance!.Instance);

    private static void LayRing()
    {
        // A fixed seed makes the generator lay the same ring on each run.
        SharedRandom.Seed(4);
        TrackGenerator generator = new SceneObject("generator").AddComponent<TrackGenerator>();
        generator.CreateDefaultPatterns();
        generator.TryClose = true;
        generator.DisplayProgression = false;
        generator.Decor.AutoGenerate = false;
        // The first two frames run regardless, giving the generator time to start before IsRunning
        // is consulted. After that the loop ends when it stops, or after 300 frames if it doesn't.
        for (int i = 0; i < 300 && (i < 2 || generator.IsRunning); i++)
            StepFrames(1);
        EngineObject.DestroyNow(generator.SceneObject);
    }
}
