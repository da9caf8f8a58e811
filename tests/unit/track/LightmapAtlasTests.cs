/*
 * Checks how lightmap space is divided, from single rectangles up to whole track blocks. The first
 * test drives Atlas directly, and the next two drive the packers, which take items through AddItem
 * and place them in PackItems. The last test merges blocks of a track and lets BlockLightmapPacker
 * feed a block's meshes to a packer. A packer must be initialized with its size before items are
 * added, and the tiling offsets are read only after packing.
 */
using Zorvik.RuntimeLightmaps;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class LightmapAtlasTests : GameTest
{
    [Fact]
    public void FreeAtlasSpaceIsSplitToKeepTheLargestRemainder()
    {
        (int Width, int Height, int SecondX, int SecondY)[] sizes = [(20, 60, 20, 0), (60, 20, 0, 20), (40, 40, 0, 40)];
        // In the 64 × 64 atlas, 20 × 60 leaves 44 to the right and 4 in height, so the second free
        // area starts at x = 20. For 60 × 20 it's the other way round. The 40 × 40 item leaves 24
        // both ways, and the tie goes to the area at y = 40.
        foreach ((int width, int height, int secondX, int secondY) in sizes)
        {
            var atlas = new Atlas(64, 64);
            Atlas.Node first = atlas.Add(width, height)!;
            Assert.Equal(0, first.rect.x);
            Assert.Equal(0, first.rect.y);
            Assert.True(first.fill);
            Assert.Equal((secondX, secondY), (atlas.root.child[1]!.rect.x, atlas.root.child[1]!.rect.y));
        }
        var full = new Atlas(64, 64);
        Assert.NotNull(full.Add(64, 30));
        // After the first item, 64 - 30 = 34 rows remain: 35 is one too many, while 34 fits
        // exactly. The failed attempt must not use up any space.
        Assert.Null(full.Add(64, 35));
        Assert.NotNull(full.Add(10, 34));
        Assert.Equal((64, 64), (full.Bounds.width, full.Bounds.height));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PackedLightmapItemsDontOverlap(bool isByLargest)
    {
        LightmapsPacker packer = isByLargest ? new Q10LightmapsPacker() : new DefaultLightmapsPacker();
        packer.Initialize(1024, padding: 2);
        // The fixed seed gives the same 40 rectangles in each run, so a failure can be repeated.
        var random = new Random(7);
        for (int i = 0; i < 40; i++)
        {
            var covered = new Rect(random.NextSingle(), random.NextSingle(), 0.2f + random.NextSingle(), 0.2f + random.NextSingle());
            Assert.True(packer.AddItem(new Bounds(Vector3.Zero, Vector3.One), Matrix4x4.Scale(Vector3.One * 60f), covered, 1f, i, "thing"));
        }
        packer.PackItems();
        for (int i = 0; i < 40; i++)
        {
            // Finds the item by its data and not by its position, so the test doesn't depend on
            // the order of Items after packing.
            PackerItem item = packer.Items.Single(item => (int)item.data! == i);
            Assert.True(item.xMin >= 0f && item.yMin >= 0f && item.xMax <= 1f && item.yMax <= 1f);
            // The tiling offset must map the item's own UV bounds onto its place in the atlas:
            // scale × minimum + offset gives the lower edge, and the same with the maximum gives
            // the upper one.
            Assert.Equal(item.xMin, item.tilingOffset.X * item.uvBounds.XMin + item.tilingOffset.Z, 1e-4f);
            Assert.Equal(item.yMax, item.tilingOffset.Y * item.uvBounds.YMax + item.tilingOffset.W, 1e-4f);
            Rect own = Rect.FromMinMax(item.xMin, item.yMin, item.xMax, item.yMax);
            Assert.DoesNotContain(packer.Items, other =>
                other != item && Rect.FromMinMax(other.xMin, other.yMin, other.xMax, other.yMax).Overlaps(own)
            );
        }
    }

    [Fact]
    public void LightmapItemsThatDontFitAreLogged()
    {
        var packer = new DefaultLightmapsPacker();
        packer.Initialize(256, padding: 0);
        // A size of 300 can't fit into 256 even alone, so the item is refused when it is added and
        // not when it is packed.
        Assert.False(packer.AddItem(default, Matrix4x4.Scale(Vector3.One * 300f), new Rect(0f, 0f, 1f, 1f), 1f, null, "hall"));
        ExpectError("Failed to add object to lightmap : hall");
        // The UV area has no width. Scaling to it would divide by zero, so the checks below
        // require finite numbers.
        Assert.True(packer.AddItem(default, Matrix4x4.Identity, new Rect(0f, 0f, 0f, 1f), 1f, null, "line"));
        packer.PackItems();
        Assert.All([packer.Items[0].tilingOffset.X, packer.Items[0].tilingOffset.Z], static value => Assert.True(float.IsFinite(value)));

        packer.Initialize(2048, padding: 0);
        // Each field fits alone, but two of them need 3000 of the 2048 available. Packing is all
        // or nothing here: no item gets a tiling offset, not even the first.
        for (int i = 0; i < 3; i++)
            packer.AddItem(default, Matrix4x4.Scale(Vector3.One * 1500f), new Rect(0f, 0f, 1f, 1f), 1f, null, "field");
        packer.PackItems();
        ExpectError("don't fit");
        Assert.All(packer.Items, static item => Assert.Equal(default, item.tilingOffset));
    }

    [Fact]
    public void MergedTrackBlocksShareALightmap()
    {
        TrackNetwork.Track track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        track.BlockFactory.AddBlock(5);
        track.BlocksMerger.MergeBlocksCount = 4;
        track.BlocksMerger.CreateTopology();
        // The fourth of four merged blocks has the offset (1, 1), the last tile of a 2 × 2
        // arrangement.
        Assert.Equal(new Vector4(1f, 1f, 1f, 1f), BlockLightmapPacker.GetLightmapTilingOffset(track.Blocks[3]));

        Block block = track.Blocks[0];
        // The locations alternate 0, 1, 0. The checks below expect a negative, so mirrored, x
        // scale for the first item and a positive one for the second.
        for (int i = 0; i < 3; i++)
        {
            var thing = new SceneObject("thing", typeof(MeshFilter), typeof(MeshRenderer));
            Mesh mesh = Shapes.Box(1f, 1f, 1f);
            thing.GetComponent<MeshFilter>()!.SharedMesh = mesh;
            mesh.SetUv(1, mesh.Uv);
            var model = new BlockModel
            {
                DeformPart = i == 2 ? DeformPart.Extra : DeformPart.RoadSide,
                DeformLocation = (DeformLocation)(i % 2),
            };
            model._SetSceneObject(thing);
            block.Instances.Add(new BlockInstance { Model = model, MeshRendererData = new MeshRendererData() });
        }
        var packer = new DefaultLightmapsPacker();
        List<MeshRendererData> packed = [];
        BlockLightmapPacker.PackBlock(block, DeformContext.Default, packed, packer);
        Assert.Equal(3, packed.Count);
        Assert.True(block.Instances[0].MeshRendererData!.LightmapTilingOffset.X < 0f);
        Assert.True(block.Instances[1].MeshRendererData!.LightmapTilingOffset.X > 0f);
        Assert.All(packed, static data => Assert.Equal(0, data.LightmapIndex));
    }
}
