/*
 * Checks that a track gets its road meshes and colliders, either as a whole or only near a given
 * place. The constructor lays 40 blocks of 64 m that share one template road, a drawn strip with a
 * collider strip as its child. The tests run frames or move the streamed place with Go, then ask
 * IsTouched for colliders and Drawn for meshes. IsTouched takes a block index from 0 to 39, while
 * Drawn returns groups of four blocks, 0 to 9.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

/// <summary>Tracks that are built as a whole, or streamed around the player.</summary>
public class StreamingTests : GameTest
{
    private const float BlockLength = 64f;
    private const float HalfRoad = 6f;
    private const int BlockCount = 40;

    private readonly TrackNetwork.Track _track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
    private readonly SceneObject _templates = new("templates");
    private readonly Material _look = new(BuiltInShaders.Surface) { Name = "Asphalt" };
    private readonly Material _touch = new(BuiltInShaders.Surface) { Name = "Asphalt_col_" };

    public StreamingTests()
    {
        _track.Profile.HaveShadowProbes = false;
        _touch.SetFloat("IsGround", 1f);
        // The templates are switched off so that only what is built for the blocks is drawn or hit
        // by rays.
        _templates.SetActive(false);
        SceneObject piece = Strip("ROAD", typeof(MeshRenderer));
        SceneObject touched = Strip("ROAD_COL", typeof(MeshRenderer), typeof(MeshCollider));
        piece.GetComponent<MeshRenderer>()!.SharedMaterial = _look;
        touched.GetComponent<MeshRenderer>()!.SharedMaterial = _touch;
        touched.GetComponent<MeshCollider>()!.Mesh = touched.GetComponent<MeshFilter>()!.SharedMesh;
        touched.Transform.SetParent(piece.Transform);
        piece.Transform.SetParent(_templates.Transform);
        _track.BlockFactory.AddBlock(BlockCount);
        foreach (Block block in _track.Blocks)
        {
            block.SubBlockModels.SetSceneObject(0, new AssetRef<SceneObject>(piece));
            block.UpdateSubBlocks();
            block.UpdateBounds();
        }
    }

    [Fact]
    public void StoredTrackMeshesCanBePreCached()
    {
        ((IBeforeStore)_track.Component!).BeforeStore();
        var context = new DeformContext();
        TrackStreaming.PreCacheMeshData(_track.Component!, context);
        // The 40 blocks use the same two strips, so there are two entries and not two per block.
        Assert.Equal(2, context.MeshesData.Count);
    }

    [Fact]
    public void EveryBlockHasARoadCollider()
    {
        StepFrames(2);
        Assert.True(_track.Deformer.Deformed);
        var surfaces = _track.SceneObject!.GetComponent<TrackMeshColliderToMaterial>()!;
        foreach (int block in new[] { 0, 17, BlockCount - 1 })
        {
            Assert.True(IsTouched(block, out RayHit hit));
            Assert.True(surfaces.TryGetMaterialDataFromMeshCollider((MeshCollider)hit.Collider, out TrackMaterialData? surface));
            Assert.Equal(_touch, surface!.Material);
            Assert.Equal(TrackMaterialCategory.Road, surface.MaterialCategory);
            Assert.True(surface.IsGround);
        }
        Assert.Equal(_track.BlocksMerger.RootMeshCount, Drawn().Count());
    }

    [Fact]
    public void StreamingBuildsOnlyNearbyBlocks()
    {
        _track.Streaming.Enabled = true;
        // 40 / 16 + 4 gives 6 frames. The track is then deformed, but with streaming on it has no
        // meshes until a start position is given.
        StepFrames(BlockCount / 16 + 4);
        Assert.True(_track.Deformer.Deformed);
        Assert.Empty(Drawn());

        // At the first block, everything in view is built at once.
        Go(0, atOnce: true);
        // Groups 0 to 3 hold blocks 0 to 15, so block 12 is solid and block 20 is not.
        Assert.Equal(Enumerable.Range(0, 4), Drawn());
        Assert.True(IsTouched(12, out _));
        Assert.False(_track.Streaming.IsLoadingOrUnloading || IsTouched(20, out _));

        // Further on, blocks are built while the game runs, and those behind are removed.
        Go(30, atOnce: false);
        Assert.True(_track.Streaming.IsLoadingOrUnloading);
        StepFrames(240);
        // Block 30 is in group 30 / 4 = 7, and groups 5 to 9 cover blocks 20 to 39.
        Assert.Equal(Enumerable.Range(5, 5), Drawn());
        Assert.True(IsTouched(30, out _) && !IsTouched(2, out _));
        Assert.Equal(StreamingStatus.Notloaded, _track.Streaming.GetStatus(0));

        // Going back for a moment changes nothing.
        Go(0, atOnce: false);
        // No frame runs between the two calls, so the way back is withdrawn before a frame can act
        // on it.
        Go(30, atOnce: false);
        StepFrames(240);
        Assert.Equal(Enumerable.Range(5, 5), Drawn());

        // Stopping removes all blocks. A new start builds them again.
        _track.Streaming.Stop();
        // No frames are stepped here: meshes and colliders must be gone when Stop returns.
        Assert.Empty(Drawn());
        Assert.False(IsTouched(30, out _));
        Go(30, atOnce: true);
        Assert.Equal(Enumerable.Range(5, 5), Drawn());

        // Each group of four blocks has one merged mesh and four colliders.
        Assert.All(Roots().Skip(5), static root => Assert.Equal(1 + 4, root.ChildCount));
    }

    [Fact]
    public void StreamedTrackCanBeRebuilt()
    {
        _track.Streaming.Enabled = true;
        // ManualStart takes no position, so a main camera is placed at block 20 first.
        new SceneObject("camera", typeof(Camera)) { Tag = Camera.MainTag }
            .Transform
            .Position = _track.Blocks[20].SourceNode.Position;
        StepFrames(10);
        _track.Streaming.ManualStart();
        // Drawn is evaluated only when enumerated. The array keeps the state before the rebuild;
        // without it, the later comparison would read the new state twice.
        int[] drawn = [.. Drawn()];
        Assert.NotEmpty(drawn);
        _track.Deformer.Deform();
        StepFrames(10);
        Assert.Equal(drawn, Drawn());
        Assert.True(IsTouched(20, out _));
    }

    /// <summary>Makes a straight piece of road for one block.</summary>
    private static SceneObject Strip(string name, params Type[] components)
    {
        var mesh = new MeshBuilder();
        mesh.Quad(new(-HalfRoad, 0f, 0f), new(-HalfRoad, 0f, BlockLength), new(HalfRoad, 0f, BlockLength), new(HalfRoad, 0f, 0f));
        var strip = new SceneObject(name, [typeof(MeshFilter), .. components]);
        strip.GetComponent<MeshFilter>()!.SharedMesh = mesh.Build(name);
        return strip;
    }

    private void Go(int block, bool atOnce)
    {
        CubicBezier road = _track.Blocks[block].GetBezier();
        // The middle of the block and the direction of the road there stand for a player who looks
        // along the track.
        _track.Streaming.Start(road.GetPosition(0.5f), road.GetTangent(0.5f).Normalized, atOnce);
    }

    /// <summary>
    /// The ray starts 1 m above the middle of the block and ends 1 m below it, so only a collider
    /// near road height is found.
    /// </summary>
    private bool IsTouched(int block, out RayHit hit) =>
        Physics.RayCast(_track.Blocks[block].GetBezier().GetPosition(0.5f) + Vector3.Up, Vector3.Down, 2f, out hit);

    /// <summary>
    /// The roots come in the order of the blocks, so the index of a root is the number of its group
    /// of four.
    /// </summary>
    private IEnumerable<Transform> Roots() => _track.BlocksMerger.RootBlockMeshes.Cast<Transform>();

    /// <summary>Returns the indices of the groups of four blocks whose meshes have been built.</summary>
    private IEnumerable<int> Drawn() =>
        Roots()
            .Select(static (root, i) => (root, i))
            .Where(static at => at.root.SceneObject.GetComponentsInChildren<MeshRenderer>(includeInactive: true).Any())
            .Select(static at => at.i);
}
