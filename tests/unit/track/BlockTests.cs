using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class BlockTests : EngineTest
{
    private readonly TrackNetwork.Track _track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;

    public BlockTests() => _track.Deformer.BlockDeformers.Create(_track, DeformContext.Default);

    [Theory]
    [InlineData("ROADSIDE_LEFT", DeformPart.RoadSide, DeformLocation.Left, DeformFlags.None)]
    [InlineData("SCALE_ROADSIDE_RIGHT", DeformPart.RoadSide, DeformLocation.Right, DeformFlags.Scale)]
    [InlineData("ROAD_TRANSITION_LEFT", DeformPart.Road, DeformLocation.Left, DeformFlags.Transition)]
    [InlineData("ROAD_LEFT", DeformPart.Road, DeformLocation.LeftRight, DeformFlags.None)]
    [InlineData("EXTRA_RIGHT_PIVOT", DeformPart.Extra, DeformLocation.Right, DeformFlags.Pivot)]
    [InlineData("TREE_LOCKY", DeformPart.Side, DeformLocation.Undefined, DeformFlags.LockY | DeformFlags.Pivot)]
    [InlineData("INDEFORMABLE_ROCK", DeformPart.Road, DeformLocation.LeftRight, DeformFlags.NotDeformable | DeformFlags.Pivot)]
    [InlineData(
        "ShadowMesh_COL",
        DeformPart.Side,
        DeformLocation.Undefined,
        DeformFlags.AmbiantOccluder | DeformFlags.NotMergeable | DeformFlags.Collision
    )]
    public void BlockModelIsClassifiedByItsName(string name, DeformPart part, DeformLocation location, DeformFlags flags)
    {
        var model = new BlockModel();
        Assert.True(model.Create(_track.Deformer.BlockDeformers, new SceneObject(name), null));
        Assert.Equal(part, model.DeformPart);
        Assert.Equal(location, model.DeformLocation);
        Assert.Equal(flags, model.DeformFlags);

        var child = new BlockModel();
        Assert.True(child.Create(_track.Deformer.BlockDeformers, new SceneObject("plain"), model));
        Assert.Equal(part, child.DeformPart);
        Assert.Equal(location, child.DeformLocation);
        Assert.Equal(flags, child.DeformFlags);
    }

    [Fact]
    public void LocatorInABlockModelIsReadButCreatesNoModel()
    {
        var model = new BlockModel();
        Assert.False(model.Create(_track.Deformer.BlockDeformers, new SceneObject("Trees_LOCATOR_3"), null));
        Assert.Equal(DeformFlags.IsLocator | DeformFlags.NoChildren, model.DeformFlags);
        Assert.Equal("Trees", _track.Deformer.BlockDeformers.GetCache(model.SceneObject!).BankName);
    }

    [Theory]
    [InlineData("ROAD_12_22_X23", 1, 1)]
    [InlineData("ROAD_22_12_X22", 1, 1)]
    [InlineData("ROAD_21_33_X44", -1, 0)]
    [InlineData("ROAD_12_22", 0, 0)]
    public void LaneTransitionsAreReadFromTheRoadName(string name, int left, int right)
    {
        Block block = AddBlock();
        block.SubBlockModels.SetSceneObject(0, new AssetRef<SceneObject>(new SceneObject(name)));
        var bounds = new BlockBounds { leftTransition = 9, rightTransition = 9 };
        bounds.ComputeTransitions(block);
        Assert.Equal((left, right), (bounds.leftTransition, bounds.rightTransition));
    }

    [Fact]
    public void SubBlocksLineUpOnBothSidesOfTheRoad()
    {
        _track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        Block block = AddBlock();
        (int Slot, string Name, float Width, float Length)[] cases =
        [
            (0, "ROAD", 12f, 40f),
            (1, "ROADSIDE", 3f, 40f),
            (4, "ROADSIDE", 3f, 40f),
            (5, "WALL", 1f, 40f),
            (6, "EXTRA", 9f, 40f),
        ];
        foreach ((int slot, string name, float width, float length) in cases)
        {
            // Pieces beside the road begin at x = 0.
            float middle = slot == 0 ? 0f : width / 2f;
            SceneObject piece = Box(name, new Vector3(middle, 0f, length / 2f), new Vector3(width, 1f, length));
            block.SubBlockModels.SetSceneObject(slot, new AssetRef<SceneObject>(piece));
        }
        block.UpdateSubBlocks();

        SubBlockCollection subBlocks = block.SubBlocks!;
        Assert.Equal(40f, block.LocalLength);
        Roads.Near(new Vector3(6f, 0f, 10f), Place(DeformPart.RoadSide, DeformLocation.Right));
        Roads.Near(new Vector3(-6f, 0f, 30f), Place(DeformPart.RoadSide, DeformLocation.Left));
        Roads.Near(new Vector3(9f, 0f, 10f), Place(DeformPart.Side, DeformLocation.Right));
        Roads.Near(new Vector3(73f, 0f, 10f), Place(DeformPart.Extra, DeformLocation.Right));
        Assert.Equal((-9f, 82f), (subBlocks.BoundingBounds.Min.X, subBlocks.BoundingBounds.Max.X));

        var bounds = new BlockBounds();
        bounds.ComputeBound(block);
        Assert.Equal((-6f, 6f), (bounds.GetRoadLeft(0.5f), bounds.GetRoadRight(0.5f)));
        Assert.Equal((-3f, 3f), (bounds.leftRoadSideWidth, bounds.rightRoadSideWidth));

        // Two blocks share the models. The second keeps them when the first releases them.
        Block other = AddBlock();
        other.UpdateSubBlocks();
        block.ClearReferences();
        Assert.Null(block.Model);
        Assert.Single(other.SubBlocks!.GetSubBlock(DeformPart.Road, DeformLocation.LeftRight).Models.SelectMany(static models => models));

        Vector3 Place(DeformPart part, DeformLocation location) =>
            subBlocks.GetTransform(Matrix4x4.Identity, part, location).MultiplyPoint3x4(Vector3.Forward * 10f);
    }

    [Fact]
    public void BlockWithoutTemplatesIsTenMetresWide()
    {
        Block block = AddBlock();
        var bounds = new BlockBounds();
        bounds.ComputeBound(block);
        Assert.Equal(new Vector3(10f, 0f, 0f), bounds.roadBounds.Size);
        Assert.Equal(5f, block.RoadArcs.First.GetRightRoadAbsoluteWidth(0.5f));
    }

    [Fact]
    public void LandmarksArePlacedRelativeToTheirBlock()
    {
        Block block = AddBlock();
        block.SplineArc.SetTangentIn(Vector3.Right * 20f, update: false);
        var landmark = new BlockLandmark { Transform = Matrix4x4.Translate(Vector3.Forward * 10f), Selected = true };
        landmark.RefModel.Versionning(Box("Tower", Vector3.Up, Vector3.One));
        block.LandMarks.Add(landmark);
        block.LandMarks.Add(new BlockLandmark());

        Matrix4x4 world = BlockGraphUpdater.GetModelLocalToWorld(block) * landmark.Transform;
        Roads.Near(new Vector3(10f, 0f, 0f), world.GetPosition());
        Roads.Near(landmark.Position, BlockLandmark.WorldToLocalMatrix(block, world).GetPosition());
        Assert.False(landmark.Clone().Selected);

        BlockLandmark.CreateLandmarks(block, DeformContext.Default);
        ExpectError("Null landmark model found in block Block_000");
        SubBlock road = block.DynamicSubBlocks!.GetSubBlock(DeformPart.Road, DeformLocation.LeftRight);
        BlockModel model = Assert.Single(road.Models.SelectMany(static models => models));
        Assert.True(model is { Pivot: true, NotDeformable: true, Objects: true });
        Roads.Near(landmark.Position, model.LocalToWorldMatrix.GetPosition());
    }

    private Block AddBlock() => _track.BlockFactory.AddBlock(1)!;

    private static SceneObject Box(string name, Vector3 center, Vector3 size)
    {
        var box = new SceneObject(name);
        box.AddComponent<MeshFilter>().SharedMesh = new Mesh { Bounds = new Bounds(center, size) };
        box.AddComponent<MeshRenderer>();
        return box;
    }
}
