/*
 * Checks how an older road behaves once divided into blocks: how scene objects are classified by
 * name, how blocks find their neighbours, how a time on the track maps to a block, and which
 * geometry, decor and cables the blocks yield. Tests lay a row of blocks with a helper of the base
 * class, change the shared Track and read the results from it. Those that look at finished meshes
 * must call Build first, because Seen looks for them by material name under Track.RootBlockMeshes.
 */
using Zorvik.OlderTrack;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Block = Zorvik.OlderTrack.Block;
using BlockDeformers = Zorvik.OlderTrack.BlockDeformers;
using BlockLandmark = Zorvik.OlderTrack.BlockLandmark;
using BlockLocators = Zorvik.OlderTrack.BlockLocators;
using DeformContext = Zorvik.OlderTrack.DeformContext;
using Track = Zorvik.OlderTrack.Track;

namespace Zorvik.Tests.Tracks;

public sealed class OlderBlockTests : OlderRoad
{
    [Theory]
    [InlineData("POST_PIVOT_LEFT", "ROADSIDE", DeformPart.RoadSide, DeformLocation.Left, DeformFlags.Pivot)]
    [InlineData("SCALE_ROADSIDE_PIVOT", "", DeformPart.RoadSide, DeformLocation.Undefined, DeformFlags.Scale)]
    [InlineData("SIGN_LOCKY", "", DeformPart.Side, DeformLocation.Undefined, DeformFlags.Pivot | DeformFlags.LockY)]
    [InlineData("ROAD_RIGHT", "", DeformPart.Road, DeformLocation.LeftRight, DeformFlags.None)]
    [InlineData("ROADSIDE_RIGHT", "", DeformPart.RoadSide, DeformLocation.Right, DeformFlags.None)]
    [InlineData("INDEFORMABLE_ROADSIDE", "", DeformPart.Road, DeformLocation.LeftRight, DeformFlags.NotDeformable | DeformFlags.Pivot)]
    [InlineData("leaf", "INDEFORMABLE_TREE", DeformPart.Road, DeformLocation.LeftRight, DeformFlags.NotDeformable | DeformFlags.Pivot)]
    [InlineData("BANK_DEFORM", "HOUSE_PIVOT", DeformPart.Side, DeformLocation.Undefined, DeformFlags.None)]
    [InlineData("leaf", "WALL_COL", DeformPart.Side, DeformLocation.Undefined, DeformFlags.Collision)]
    [InlineData("leaf", "Tree_LOCATOR_1", DeformPart.Side, DeformLocation.Undefined, DeformFlags.IsLocatorChild)]
    public void BlockModelIsClassifiedByItsName(string name, string parentName, DeformPart part, DeformLocation location, DeformFlags flags)
    {
        var deformers = new BlockDeformers();
        deformers.Create(Track, DeformContext.Default);
        BlockModel? parent = parentName.Length > 0 ? new BlockModel() : null;
        // The parent has to be read first, because a child can take over its classification:
        // "leaf" under "WALL_COL" ends with the Collision flag. A child with a telling name of its
        // own need not inherit, as "BANK_DEFORM" under "HOUSE_PIVOT" keeps no flags.
        if (parent is not null)
            deformers.TryRead(parent, new SceneObject(parentName), null);
        var model = new BlockModel();
        Assert.True(deformers.TryRead(model, new SceneObject(name), parent));
        Assert.Equal(part, model.DeformPart);
        Assert.Equal(location, model.DeformLocation);
        Assert.Equal(flags, model.DeformFlags);
    }

    [Fact]
    public void TrackBlocksReturnTheirPreviousAndNextBlock()
    {
        Lay(4);
        Assert.Null(Track.Blocks[0].GetPreviousBlock());
        Assert.Equal(Track.Blocks[1], Track.Blocks[0].GetNextBlock());
        Assert.Null(Track.Blocks[3].GetNextBlock());
        // Neighbours follow the flag at the moment of the call, so setting it is enough to join
        // block 3 to block 0 without laying the road again.
        Track.IsClosed = true;
        Assert.Equal(Track.Blocks[3], Track.Blocks[0].GetPreviousBlock());
        Assert.Equal(Track.Blocks[0], Track.Blocks[3].GetNextBlock());
        Assert.Equal("Block_003", Track.Blocks[3].Name);

        Block removed = Track.Blocks[1];
        Track.DeletedBlocks([removed]);
        Assert.Equal(["Block_000", "Block_001", "Block_002"], Track.Blocks.Select(static block => block.Name));
        // Three blocks keep four vertices even in a ring. The local variable still holds its
        // reference, so the comparison with null is true only because a destroyed block compares
        // equal to null.
        Assert.Equal((4, true), (Track.VertexCount, removed == null));
    }

    [Theory]
    [InlineData(5, 1f, 3, 1f), InlineData(5, 0.5f, 2, 0f), InlineData(5, -0.1f, 0, -0.4f), InlineData(2, 1.5f, 0, 1.5f)]
    public void TimesOutsideTheTrackExtendItsFirstOrLastBlock(int vertices, float time, int index, float localTime)
    {
        // Five vertices bound four blocks, so time 0.5 becomes 0.5 * 4 = 2, the start of block 2.
        // Time 1 stays at the end of block 3 instead of naming a block 4, and -0.1 gives -0.4 on
        // block 0, because local times are not clamped.
        Lay(vertices - 1);
        Assert.Equal(index, BlockSplineRequest.GetLocalIndexAndLocalTime(Track, time, out float found));
        Assert.Equal(localTime, found, 1e-5f);
    }

    [Fact]
    public void RoadEdgesFollowTheWidthAndRollOfItsVertices()
    {
        Lay(2);
        Track.Vertices[0].WidthRatio = 1f;
        Track.Vertices[1].WidthRatio = 2f;
        Track.Vertices[0].RollAngle = MathF.PI / 6f;
        Track.Vertices[1].RollAngle = MathF.PI / 6f;
        Track.Vertices[0].RightSideWidthRatio = 0f;
        Track.Vertices[1].RightSideWidthRatio = 1f;
        var request = new BlockSplineRequest(Track.Blocks[0], 0.5f, 0);
        request.GetRoadLeftRight(out Vector3 left, out float leftSide, out Vector3 right, out float rightSide, minRoadSideRatio: 0.5f);
        // Halfway between the width ratios 1 and 2 the road is 1.5 times as wide. The roll of 30
        // degrees splits that half width into its cosine along X and its sine, 1/2, along Y; the
        // left edge is the same offset negated.
        Vector3 across = new(HalfRoad * 1.5f * MathF.Cos(MathF.PI / 6f), HalfRoad * 1.5f / 2f, 0f);
        Roads.Near(new Vector3(0f, 0f, Length / 2f) + across, right, 0.01f);
        Roads.Near(new Vector3(0f, 0f, Length / 2f) - across, left, 0.01f);
        // The right verge ratio runs from 0 to 1 over the block, and with a minimum of 0.5 its
        // midpoint yields no verge at all. The left verge keeps its full width, which is reported
        // as negative.
        Assert.Equal((-Verge, 0f), (leftSide, rightSide));
        // The scale is the full road width, 2 * HalfRoad * 1.5.
        Assert.Equal(3f * HalfRoad, request.GetRoadScale(), 0.01f);

        // The point is straight above the middle of the road, although the road is banked.
        Roads.Near(new Vector3(0f, 5f, Length / 2f), request.Transform(new Vector3(0f, 5f, 17f)), 0.01f);
    }

    [Fact]
    public void BlockWiderThanItsNeighboursGetsATransition()
    {
        Lay(3);
        // The copy made by the with expression is assigned to block 1 alone, so its neighbours
        // keep the narrower road. The strip is 2 units wider on both sides.
        Track.Blocks[1].SubBlockModels = Track.Blocks[1].SubBlockModels with { road = Strip("ROAD", -HalfRoad - 2f, HalfRoad + 2f) };
        Track.MeasureBlocks();
        Assert.Equal([0, -1, 0], Track.Blocks.Select(static block => block.Bounds.leftTransition));
    }

    [Fact]
    public void DecorIsPlacedAtTheLocatorsOfItsTemplate()
    {
        SceneObject verge = Strip("SCALE_ROADSIDE", 0f, Verge);
        for (int i = 0; i < 3; i++)
        {
            var place = new SceneObject($"Hut_LOCATOR_{i}");
            place.Transform.SetParent(verge.Transform);
            place.Transform.LocalPosition = new Vector3(Verge, 0f, 10f * (i + 1));
        }
        // The template is replaced before Lay so that the new block carries the verge with the
        // locators at 10, 20 and 30 along Z.
        Track.subBlocks = Track.subBlocks with { rightRoadSide = verge };
        Lay(1);
        SceneObject hut = Thing("HUT_PIVOT", 2f);
        hut.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(BuiltInShaders.Surface) { Name = "wood" };
        BlockLocators locators = Track.Blocks[0].Locators;
        locators.Add(hut, rotation: 0f, scale: 1f);
        // Entries fill the locators in order, so this hut lands on the second one, at Z = 20. The
        // full turn leaves its box aligned with the axes.
        locators.Add(hut, rotation: 360f, scale: 2f);
        locators.SetVisible(0, false);
        Assert.False(locators.IsVisible(0));
        Assert.Equal(0f, locators.GetRotation(0));
        Assert.True(locators.IsVisible(1));
        Track.Blocks[0].LandMarks.AddRange([new BlockLandmark { Model = hut, Position = new Vector3(-20f, 1f, 5f) }, new BlockLandmark()]);
        Build();
        // A landmark without a model is reported but does not stop the build, as the merged mesh
        // checked next still exists.
        ExpectError("Null landmark model found in block Block_000");
        Bounds all = Assert.Single(Seen(Track.RootBlockMeshes, "wood"));
        // The hut reaches 1 unit from its centre at scale 1. The landmark at X = -20, Z = 5
        // therefore sets the minimum, -21 and 4, while the doubled hut at Z = 20 sets the maximum,
        // 2 units beyond the verge and 22. The third locator has no entry and adds nothing at Z =
        // 30.
        Assert.Equal((-21f, HalfRoad + Verge + 2f), (all.Min.X, all.Max.X));
        Assert.Equal((4f, 22f), (all.Min.Z, all.Max.Z));
    }

    [Fact]
    public void CablesHangFromBlockToBlock()
    {
        LayWithPoles(3);
        Build();
        Bounds cables = Assert.Single(Seen(Track.RootBlockMeshes, "wire"));
        // The cables start 10 units into the first block and end 10 units into the third, so three
        // blocks give two spans. They hang between heights 8 and 6.5 and are merged into one mesh.
        Assert.Equal(10f, MathF.Round(cables.Min.Z));
        Assert.Equal(2f * Length + 10f, MathF.Round(cables.Max.Z));
        Assert.Equal((6.5f, 8f), (MathF.Round(cables.Min.Y, 1), MathF.Round(cables.Max.Y, 1)));
    }

    [Fact]
    public void NeighbouringBlocksUseDifferentLightmapTiles()
    {
        Lay(5);
        IDeformedTrack track = Track;
        // The offsets repeat every four blocks in a two by two pattern, so block 4 takes the tile
        // of block 0 again while adjacent blocks differ.
        Assert.Equal(
            [new(1f, 1f, 0f, 0f), new(1f, 1f, 1f, 0f), new(1f, 1f, 0f, 1f), new(1f, 1f, 1f, 1f), new(1f, 1f, 0f, 0f)],
            Track.Blocks.Select(block => track.GetLightmapTilingOffset(block))
        );
    }
}
