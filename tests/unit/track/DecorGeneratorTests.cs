/*
 * Checks the generator that swaps side models so that gaps below distant scenery can't be seen.
 * The constructor registers a flat side model for each pair of Plain, Cliff and Mountain and
 * builds six plain blocks in a row. Tests replace CountPixels, which tells the generator how much
 * of a gap is visible from one place to another, so they decide where gaps appear. The generator
 * works over several frames and changes materials and visibility meanwhile, so most tests step
 * frames and finally call AssertAllIsBack.
 */
using Zorvik.TrackNetwork;
using Zorvik.TrackNetwork.Generator;

namespace Zorvik.Tests.Tracks;

/// <summary>Tests how cliffs and mountains hide the edges of the scenery along a straight road.</summary>
public class DecorGeneratorTests : GameTest
{
    private const float Length = TrackGenerator.BlockDefaultLength;
    /// <summary>
    /// Must be the width of the mesh from Ground, because the expected hole positions are derived
    /// from it.
    /// </summary>
    private const float Width = 20f;

    private readonly TrackNetwork.Track _track = new SceneObject("Hills").AddComponent<TrackComponent>().Instance!;
    private readonly DecorTrackGenerator _decor = new();

    public DecorGeneratorTests()
    {
        TrackTools.IsEditor = true;
        _track.Profile.HaveShadowProbes = false;
        _track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        string folder = new SubBlockModelsEditor(_track, null).GetBlocksPath();
        foreach (string from in new[] { "Plain", "Cliff", "Mountain" })
        {
            foreach (string to in new[] { "Plain", "Cliff", "Mountain" })
            {
                // The name carries the start and end type of a model. All nine pairs are needed,
                // as the generator picks neighbours whose types meet.
                var side = new SceneObject($"HIL_Side_{from}_{to}_A_High", typeof(MeshFilter), typeof(MeshRenderer));
                side.GetComponent<MeshFilter>()!.SharedMesh = Ground();
                TrackAssetDatabase.Instance.Add(folder, side);
            }
        }
        _track.BlockFactory.AddBlock(6);
        SceneObject plain = TrackAssetDatabase.Instance.GetAsset(folder, "HIL_Side_Plain_Plain_A_High")!;
        foreach (Block block in _track.Blocks)
        {
            // Both sides of the road begin with the plain model, so any other name found later was
            // set by the generator.
            foreach (int place in new[] { 2, 5 })
                block.SubBlockModels.GetSceneObject(place).Versionning(plain);
            block.Create(editor: true);
            block.UpdateBounds();
        }
        StepFrames(1);
    }

    public override void Dispose()
    {
        // The flag is static and would carry over to other tests.
        TrackTools.IsEditor = false;
        base.Dispose();
    }

    [Fact]
    public void DecorGeneratorHidesGapsWithCliffsAndMountains()
    {
        // A gap below the third block's scenery can be seen from the first block. A mountain at the second block hides the gap.
        _decor.CountPixels = (eye, target) => (At(eye), At(target)) == (0, 2) && !Begins(1, "Mountain") ? 100 : 0;
        _decor.StartGenerate(_track);
        // The limit turns a generator that never finishes into a failed assertion instead of an
        // endless loop.
        for (int i = 0; i < 200 && _decor.IsRunning; i++)
            StepFrames(1);
        Assert.False(_decor.IsRunning);
        // Parts 2 and 3 of the name are the start and end type. Each block must start with the
        // type its predecessor ends with, so a mountain at the start of block 1 also changes the
        // end of block 0.
        Assert.Equal(
            ["Plain_Mountain", "Mountain_Cliff", "Cliff_Plain", "Plain_Plain", "Plain_Plain", "Plain_Plain"],
            _track.Blocks.Select(static block => string.Join('_', block.SubBlockModels.RightSide!.Name.Split('_')[2..4]))
        );
        Assert.All(_track.Blocks, static block => Assert.Equal("HIL_Side_Plain_Plain_A_High", block.SubBlockModels.LeftSide!.Name));
        AssertAllIsBack();
    }

    [Fact]
    public void TestHolesLogsVisibleGaps()
    {
        var messages = new List<string>();
        Log.Written += Hear;
        _decor.FrontVisiblity = 2;
        // MaxPixelCount itself is still tolerated, and one pixel more is reported. The function
        // ignores the side of the road, so block 2 is reported for left and right.
        _decor.CountPixels = (eye, target) => (At(eye), At(target)) == (0, 2) ? _decor.MaxPixelCount + 1 : _decor.MaxPixelCount;
        _decor.TestHoles(_track);
        for (int i = 0; i < 50 && _decor.IsRunning; i++)
            StepFrames(1);
        // Log.Written would otherwise keep calling Hear for later messages.
        Log.Written -= Hear;
        Assert.Equal(["Block0 view left hole of Block2", "Block0 view right hole of Block2"], messages);
        AssertAllIsBack();

        void Hear(string message, string stackTrace, LogLevel level) => messages.Add(message);
    }

    [Fact]
    public void TestFillHolesChecksOnlyTheSourceBlock()
    {
        // "or" belongs to the pattern, so the cliff check applies to both pairs. Both gaps are
        // visible at first, but just the one seen from source block 0 gets a cliff, at block 2.
        // Block 5 stays plain.
        _decor.CountPixels = (eye, target) => (At(eye), At(target)) is (0, 2) or (3, 5) && !Begins(At(target), "Cliff") ? 100 : 0;
        _decor.TestSourceBlock = 0;
        _decor.TestFillHoles(_track);
        for (int i = 0; i < 50 && _decor.IsRunning; i++)
            StepFrames(1);
        Assert.Equal([2], Enumerable.Range(0, 6).Where(block => Begins(block, "Cliff")));

        // TestDirectPop marks the last block until StopGenerate is called.
        _decor.TestDirectPop(_track);
        StepFrames(20);
        Assert.True(_decor.IsRunning);
        Assert.Contains(_track.Blocks.Last.SceneObject!.GetComponentsInChildren<MeshRenderer>(), renderer =>
            renderer.SharedMaterial == _decor.OccludeeMaterial
        );
        _decor.StopGenerate();
        AssertAllIsBack();
    }

    [Fact]
    public void BlockMovedAsideDoesNotLieBetweenOtherBlocks()
    {
        _decor.Begin(_track);
        Block block = _track.Blocks[3];
        // The block is centred on the road, so its ground reaches half its width to either side.
        // Block 3 lies between 3 and 4 block lengths from the start.
        float half = block.SubBlocks!.BoundingBounds.Size.X / 2f;
        Bounds ground = DecorTrackGenerator.ComputeBounds(Matrix4x4.Identity, DecorTrackGenerator.ComputeCorners(block));
        Roads.Near(new Vector3(-half, 0f, 3f * Length), ground.Min, 0.1f);
        Roads.Near(new Vector3(half, 0f, 4f * Length), ground.Max, 0.1f);
        Assert.True(_decor.IsBetween(5, 0, 2));
        // Moves the end of the road 300 m aside, far beyond the scenery's width. ToList takes a
        // copy first, because setting a position updates the graph that is being read.
        foreach (BlockSplineNode node in _track.BlockSplineGraph.Nodes.TakeLast(2).ToList())
            node.SetPosition(node.Position + Vector3.Right * 300f, update: true);
        Assert.Equal((false, true), (_decor.IsBetween(5, 0, 2), _decor.IsBetween(5, 0, 5)));
    }

    [Fact]
    public void StoppedGeneratorRestoresMaterialsAndVisibility()
    {
        _decor.EnableSlopes = false;
        _decor.FrontVisiblity = 1;
        int marked = 0;
        // Counts the marked renderers at the moment of measuring, when the generator has its
        // material in place. Returning 100 keeps the gap visible, so the work isn't finished too
        // early.
        _decor.CountPixels = (_, _) =>
        {
            marked = _track
                .SceneObject!.GetComponentsInChildren<MeshRenderer>(includeInactive: true)
                .Count(renderer => renderer.SharedMaterial == _decor.OccludeeMaterial);
            return marked > 0 ? 100 : 0;
        };
        _decor.StartGenerate(_track);
        for (int i = 0; i < 200 && marked == 0; i++)
            StepFrames(1);
        // The generator has to be interrupted halfway. If it had finished, StopGenerate would have
        // nothing to restore and the test would prove nothing.
        Assert.True(marked > 0 && _decor.IsRunning);
        _decor.StopGenerate();
        AssertAllIsBack();
    }

    [Fact]
    public void HoleMeshesHangFromTheOuterEdgeOfTheScenery()
    {
        _decor.Begin(_track);
        // The holes exist only after Begin and this call. GetHole needs them.
        _decor.CreateHoleMeshs();
        Bounds right = _decor.GetHole(3, leftLocation: false).GetComponent<MeshFilter>()!.SharedMesh!.Bounds;
        Bounds left = _decor.GetHole(3, leftLocation: true).GetComponent<MeshFilter>()!.SharedMesh!.Bounds;
        // The surface stands upright at the outer edge, x = Width, and reaches from the ground
        // down by HolesHeight. The left one is its mirror image.
        Roads.Near(new Vector3(Width, -_decor.HolesHeight, 3f * Length), right.Min, 0.1f);
        Roads.Near(new Vector3(Width, 0f, 4f * Length), right.Max, 0.1f);
        Roads.Near(new Vector3(-Width, -_decor.HolesHeight, 3f * Length), left.Min, 0.1f);

        SceneObject hole = _decor.CreateGenericHoleMesh(_track.Blocks[3], _track.SceneObject!, leftLocation: false, vertexWidth: 3);
        Mesh plain = hole.GetComponent<MeshFilter>()!.SharedMesh!;
        // Three columns of two vertices make 6. The two quads between them need 2 * 6 = 12
        // indices.
        Assert.Equal((6, 12), (plain.VertexCount, plain.Triangles.Length));
        Roads.Near(right.Min, plain.Bounds.Min, 0.1f);
        Roads.Near(right.Max, plain.Bounds.Max, 0.1f);
        EngineObject.DestroyNow(hole);
        _decor.TestCreateHoleMeshModel = _track.Blocks[3].SubBlockModels.RightSide;
        Assert.Equal(4, _decor.TestCreateHoleMesh()!.GetComponent<MeshFilter>()!.SharedMesh!.VertexCount);

        // DeformWithHoles rebuilds the track and adds the surfaces that mark gaps below the scenery.
        _decor.DeformWithHoles(_track);
        StepFrames(2);
        // Expects one marked surface per block that reaches below -190, which leaves out renderers
        // near the ground.
        Assert.Equal(
            _track.Blocks.Count,
            _track
                .SceneObject!.GetComponentsInChildren<MeshRenderer>()
                .Count(renderer => renderer.SharedMaterial == _decor.OccludeeMaterial && renderer.Bounds.Min.Y < -190f)
        );
    }

    [Fact]
    public void HoleMeshFollowsOnlyOpenEdges()
    {
        // In a closed box, each edge is shared by two faces, so there is nothing to hang a surface
        // from.
        Assert.Equal(0, new MeshStructure(Shapes.Box(1f, 1f, 1f)).CreateHoleMesh(10f, 0.001f, 0.1f).VertexCount);
        Mesh ground = Ground();
        // Four vertices are a single quad, so just one of the ground's four open edges gets a
        // surface.
        Assert.Equal(4, new MeshStructure(ground).CreateHoleMesh(10f, 0.001f, 0.1f).VertexCount);

        // Two pieces with a tiny gap between them have an open edge each.
        Assert.Equal(4, new MeshStructure(Pair(0f)).CreateHoleMesh(10f, 0.001f, 0.1f).VertexCount);
        // A gap of 0.0001 already separates the pieces, so the inner edge gets its own quad: 2 * 4
        // = 8 vertices.
        Assert.Equal(8, new MeshStructure(Pair(0.0001f)).CreateHoleMesh(10f, 0.001f, 0.1f).VertexCount);

        Mesh Pair(float gap)
        {
            var mesh = new Mesh();
            mesh.SetVertices([.. ground.Vertices, .. ground.Vertices.Select(at => at + Vector3.Right * (Width + gap))]);
            // The second piece's vertices follow the first four, so its indices are shifted by 4.
            mesh.SetTriangles([.. ground.Triangles, .. ground.Triangles.Select(static index => index + 4)]);
            return mesh;
        }
    }

    /// <summary>
    /// The generator hides blocks and swaps materials while it works. Inactive renderers are
    /// searched too, since a forgotten material could be on a hidden one.
    /// </summary>
    private void AssertAllIsBack()
    {
        Assert.True(_track.Settings.ShowObjects);
        Assert.All(_track.Blocks, static block => Assert.True(block.SceneObject!.ActiveSelf));
        Assert.DoesNotContain(_track.SceneObject!.GetComponentsInChildren<MeshRenderer>(includeInactive: true), renderer =>
            renderer.SharedMaterial == _decor.OccludeeMaterial
        );
        // The holes are gone as well, so even index 0 is out of range.
        Assert.Throws<ArgumentOutOfRangeException>(() => _decor.GetHole(0, leftLocation: true));
    }

    private bool Begins(int block, string word) =>
        DecorTrackGenerator.SideModelBeginContains(_track.Blocks[block].SubBlockModels.RightSide!.Name, word, leftLocation: false);

    /// <summary>
    /// The added metre keeps a place that lies slightly before a block's start, through rounding,
    /// from counting as the previous block.
    /// </summary>
    private static int At(Vector3 place) => (int)((place.Z + 1f) / Length);

    private static Mesh Ground()
    {
        var mesh = new Mesh("Ground");
        // The ground extends from x = 0 at the road's side to x = Width at the outer edge, over
        // the length of one block.
        mesh.SetVertices([Vector3.Zero, new(0f, 0f, Length), new(Width, 0f, Length), new(Width, 0f, 0f)]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        mesh.RecalculateNormals();
        return mesh;
    }
}
