/*
 * Checks how template pieces become built road: bending along arcs, width scaling, landmarks,
 * merging into groups, visibility, zone-limited editor builds and lightmap assignment. The tests
 * share a track made in the constructor. For the geometry tests, Bend lays two blocks on a curve,
 * Piece makes the strips and Use puts them into numbered slots. StepFrames then lets the engine
 * build the blocks, while other tests call a single step directly, such as CreateTopology or
 * PackBlock.
 */
using Zorvik.Driving;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class DeformTests : GameTest
{
    /// <summary>
    /// Templates have this length and Bend sizes its circle by it, so a template's z divided by it
    /// is the time along the arc.
    /// </summary>
    private const float BlockLength = 60f;
    private const float HalfRoad = 6f;
    private const float Verge = 3f;

    private readonly TrackNetwork.Track _track;
    private readonly Material _road = new(BuiltInShaders.Surface) { Name = "road" };
    private readonly Material _wall = new(BuiltInShaders.Surface) { Name = "wall" };

    public DeformTests()
    {
        _track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        _track.Profile.HaveShadowProbes = false;
        _track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
    }

    [Fact]
    public void StraightModelsAreBentAlongABankedBend()
    {
        SceneObject post = Piece("POST_PIVOT", _wall, 0f, 0.2f, from: 20f, to: 20.2f, height: 2f);
        Bend(block =>
        {
            Use(block, 0, Piece("ROAD", _road, -HalfRoad, HalfRoad));
            for (int side = 0; side < 2; side++)
            {
                // Side 0 fills slots 1 and 2 on the left, side 1 fills slots 4 and 5 on the right.
                // Verge x counts outwards from the road's edge.
                Use(block, side * 3 + 1, Piece("ROADSIDE", _road, 0f, Verge));
                Use(block, side * 3 + 2, Piece("WALL", _wall, 0f, 0f, height: 1f));
            }
            post.Transform.SetParent(block.SubBlockModels.RightSide!.Transform);
        });
        int bent = 0;
        Block.PostDeformEvent += Check;
        Block.PostDeformEvent += Check;
        StepFrames(1);
        Block.PostDeformEvent -= Check;
        Assert.Equal(2, bent);

        // Both blocks are merged, with one mesh for each material. Their templates are released.
        Transform group = Assert.Single(_track.BlocksMerger.RootBlockMeshes.Cast<Transform>());
        Assert.Equal(
            ["Block_000_Block_001_ road", "Block_000_Block_001_ wall"],
            group.Cast<Transform>().Select(static merged => merged.Name)
        );
        // The quarter circle ends heading along +X, so the road's last cross-section lies at one
        // X, the largest in the mesh.
        Bounds all = group.GetChild(0).GetComponent<MeshRenderer>()!.Bounds;
        Assert.Equal(_track.Blocks[1].TargetNode.Position.X, all.Max.X, 0.5f);
        Assert.All(_track.Blocks, static block => Assert.True(block.Instances.Count == 0 && block.SubBlockModels.Road is null));

        // Has to run inside the event, since instances and templates are gone once the frame is
        // over. It compares each built vertex with the place computed from the arc, relying on the
        // bent mesh keeping the template's vertex order.
        void Check(Block block, DeformContext context)
        {
            bent++;
            RoadArc road = block.RoadArcs.First;
            foreach (BlockInstance instance in block.Instances)
            {
                BlockModel model = instance.Model!;
                MeshData data = instance.MeshRendererData!.MeshData!;
                MeshData straight = context.GetMeshData(model.GetComponent<MeshFilter>()!.SharedMesh!);
                if (model.Pivot)
                {
                    // This piece isn't bent, only placed beside the wall.
                    Assert.Same(straight.vertices, data.vertices);
                    // The post starts at z = 20, which is time 1/3. Its matrix must put it 9 units
                    // right of the centre line, facing within about 8 degrees of the tangent
                    // (cosine 0.99).
                    float time = 20f / BlockLength;
                    Matrix4x4 place = instance.MeshRendererData.LocalToWorld;
                    Roads.Near(Outer(time, 1f), place.GetPosition(), 0.1f);
                    Assert.True(Vector3.Dot(road.GetBezier().GetTangent(time), place.GetForward()) > 0.99f);
                    continue;
                }
                bool isLeft = model.DeformLocation == DeformLocation.Left;
                for (int i = 0; i < straight.vertexCount; i++)
                {
                    Vector3 from = straight.vertices[i];
                    // Left pieces run against the road, so that their x still points outwards: z =
                    // 15 is time 0.75 on the left but 0.25 on the right.
                    float time = isLeft ? 1f - from.Z / BlockLength : from.Z / BlockLength;
                    float side = isLeft ? -1f : 1f;
                    // Road x is already an offset from the centre line. Verge x starts at the
                    // road's edge, so x = 3 lands 6 + 3 = 9 aside, negated on the left. Walls
                    // stand on that outer edge and rise along world up, even where the road is
                    // banked.
                    Vector3 expected = model.DeformPart switch
                    {
                        DeformPart.Road => road.GetLateralPosition(time, from.X),
                        DeformPart.RoadSide => road.GetLateralPosition(time, side * (HalfRoad + from.X)),
                        _ => Outer(time, side) + Vector3.Up * from.Y,
                    };
                    Roads.Near(expected, data.vertices[i], model.DeformPart == DeformPart.Road ? 1e-3f : 0.35f);
                    if (model.DeformPart != DeformPart.Road)
                        continue;
                    // This left-to-right line follows the bank, so a normal square to it has
                    // tilted with the road. The Y test then rules out normals that point down.
                    Vector3 across = road.GetLateralPosition(time, 1f) - road.GetLateralPosition(time, -1f);
                    Assert.Equal(0f, Vector3.Dot(across.Normalized, data.normals[i]), 1e-3f);
                    Assert.True(data.normals[i].Y > 0.9f);
                }
            }

            Vector3 Outer(float time, float side) => road.GetLateralPosition(time, side * (HalfRoad + Verge));
        }
    }

    [Fact]
    public void LandmarksKeepTheirShapeAndPlaceOnABentRoad()
    {
        Bend(static _ => { });
        Block block = _track.Blocks[1];
        var landmark = new BlockLandmark { Transform = Matrix4x4.Translate(new Vector3(20f, 3f, 30f)) };
        landmark.RefModel.Versionning(Piece("Tower", _wall, -2f, 2f, to: 8f, height: 5f));
        block.LandMarks.Add(landmark);
        Vector3 foot = (BlockGraphUpdater.GetModelLocalToWorld(block) * landmark.Transform).GetPosition();
        StepFrames(1);
        Bounds shown = Assert.Single(block.RootMesh!.GetComponentsInChildren<MeshRenderer>()).Bounds;
        Assert.Equal((foot.Y, 5f), (shown.Min.Y, shown.Size.Y));
        Assert.True(shown.Contains(foot + Vector3.Up * 2.5f));
        // The tower covers 4 by 8, with a diagonal of about 8.94. A limit of 9 therefore allows
        // any turn about the vertical, but no real stretching along the road.
        Assert.True(MathF.Max(shown.Size.X, shown.Size.Z) < 9f);
    }

    [Fact]
    public void RoadAndVergeWidthsChangeGraduallyBetweenNodes()
    {
        Bend(static _ => { });
        var deformer = new VerticesDeformer();
        Block block = _track.Blocks[0];
        Use(block, 0, Piece("ROAD", _road, -HalfRoad, HalfRoad));
        Use(block, 4, Piece("ROADSIDE", _road, 0f, Verge));
        block.UpdateSubBlocks();
        block.UpdateBounds();
        block.VertexIn.RollAngle = 0f;
        block.VertexOut.RollAngle = 0f;
        block.VertexIn.RoadWidthRatio = 1f;
        block.VertexOut.RoadWidthRatio = 2f;
        block.VertexIn.RightRoadSideWidthRatio = 1f;
        block.VertexOut.RightRoadSideWidthRatio = 3f;
        deformer.Create(block, DeformLocation.Right);
        // Expected half road width and verge width by time. Halfway the ratios are 1.5 and 2,
        // giving 6 * 1.5 = 9 and 3 * 2 = 6; at the end they are 2 and 3, giving 12 and 9.
        foreach ((float time, float road, float verge) in new[] { (0f, 6f, 3f), (0.5f, 9f, 6f), (1f, 12f, 9f) })
        {
            var edge = new Vector3(HalfRoad, 0f, 0f);
            Assert.Equal(road, Aside(deformer.DeformRoad(edge, time)), 1e-3f);
            Assert.Equal(road, Aside(deformer.DeformScaleRoadSide(edge, time)), 1e-3f);
            Assert.Equal(road + verge, Aside(deformer.DeformScaleRoadSide(edge + Vector3.Right * Verge, time)), 0.1f);
            // Distance beyond the verge isn't scaled: at time 1 the point is 12 + 9 + 1 = 22
            // aside.
            Assert.Equal(road + verge + 1f, Aside(deformer.DeformSide(edge + Vector3.Right * (Verge + 1f), time)), 0.1f);

            float Aside(Vector3 place) => Vector3.Distance(place, block.GetBezier().GetPosition(time));
        }
    }

    [Fact]
    public void NeighbouringBlocksAreMergedInGroupsOfUpToFour()
    {
        // A ring, and a fork with two ends.
        AddLinks(10, [.. Enumerable.Range(0, 10).Select(static i => (i, (i + 1) % 10))]);
        AddLinks(5, (0, 1), (1, 2), (1, 3), (3, 4));
        _track.BlocksMerger.CreateTopology();
        // A group follows the links until it has four blocks or its chain ends. The ring's last
        // two don't join the first group, and the fork's second branch starts its own group
        // although the first has room for one more.
        Assert.Equal(
            [
                [0, 1, 2, 3],
                [4, 5, 6, 7],
                [8, 9],
                [10, 11, 12],
                [13, 14],
            ],
            _track.BlocksMerger.Topologies.Select(static group => group.Select(static block => block.Index))
        );
        Assert.Equal(1, _track.BlocksMerger.GetRootMeshIndex(6));
        Assert.Equal(2, _track.BlocksMerger.GetSubBlockIndex(6));
    }

    [Fact]
    public void OnlyBlocksAroundTheCameraAreShown()
    {
        _track.BlockFactory.AddBlock(30);
        // With one block to a group, each block has its own root mesh to show or hide.
        _track.BlocksMerger.MergeBlocksCount = 1;
        StepFrames(1);
        var changes = new List<(int, bool)>();
        _track.Visibility.VisibilityChanged += (block, visible) => changes.Add((block, visible));
        var camera = new SceneObject("camera", typeof(Camera)) { Tag = Camera.MainTag };
        camera.Transform.Position = _track.Blocks[15].GetBezier().GetPosition(0.5f);
        StepFrames(1);
        Assert.Empty(changes);

        _track.Visibility.Enabled = true;
        StepFrames(1);
        // From block 15 the range reaches 8 blocks back and 12 ahead, so 7 to 27 stay shown.
        // Blocks start out shown, so the event fires only for the 9 that get hidden.
        Assert.Equal(Enumerable.Range(7, 21), Shown());
        Assert.Equal([.. Enumerable.Range(0, 7).Concat(Enumerable.Range(28, 2)).Select(static i => (i, false))], changes);
        // Turning on the spot swaps the two reaches: 12 towards the start and 8 towards the end,
        // hence 3 to 23.
        camera.Transform.Rotation = Quaternion.AngleAxis(180f, Vector3.Up);
        StepFrames(1);
        Assert.Equal(Enumerable.Range(3, 21), Shown());

        IEnumerable<int> Shown() => Enumerable.Range(0, 30).Where(i => _track.Blocks[i].RootMesh!.ActiveSelf);
    }

    [Fact]
    public void EditorBuildsOnlyBlocksInTheSelectedZone()
    {
        _track.BlockFactory.AddBlock(3);
        _track.Profile.EnabledZoneDeformation = true;
        _track.Deformer.SetBounds(new Bounds(_track.Blocks[0].SourceNode.Position, Vector3.One * 10f));
        var built = new List<int>();
        Block.PostDeformEvent += Note;
        // The flag and the event belong to types, not to this track. Both are put back before the
        // assertions, so a failing one leaves nothing behind for other tests.
        TrackTools.IsEditor = true;
        foreach (Block block in _track.Blocks)
            block.Create(editor: true);
        BlockListDeformer.Deform(_track, [.. _track.Blocks], new DeformContext());
        TrackTools.IsEditor = false;
        Block.PostDeformEvent -= Note;
        Assert.Equal([0], built);
        Assert.All(_track.Blocks, static block => Assert.True(block.IsValid));

        void Note(Block block, DeformContext context) => built.Add(block.Index);
    }

    [Fact]
    public void BakedLightmapsAreAssignedToTheirInstances()
    {
        _track.BlockFactory.AddBlock(1);
        Block block = _track.Blocks[0];
        var manager = new EngineLightmapManager { LogEnabled = true };
        _track.AddComponent(manager);
        for (int i = 0; i < 4; i++)
            block.Instances.Add(new BlockInstance { Model = new BlockModel(), MeshRendererData = new MeshRendererData() });
        manager.PackBlock(block, DeformContext.Default);
        ExpectError("Need to compute lighting");

        // Only lightmapped instances use up a baked entry: instance 0 takes 5, instance 1 uses
        // probes and has -1, instance 2 takes 7. Instance 3 finds no entry left, which gives -1
        // and the logged error.
        manager.InstanceModes.Add([LightingMode.Lightmapped, LightingMode.LightProbe, LightingMode.Lightmapped, LightingMode.Lightmapped]);
        manager.LightmappedInstances.Add([new LightmappedInstance { LightmapIndex = 5 }, new LightmappedInstance { LightmapIndex = 7 }]);
        manager.PackBlock(block, DeformContext.Default);
        Assert.Equal([5, -1, 7, -1], block.Instances.Select(static instance => instance.MeshRendererData!.LightmapIndex));
        ExpectError("Lightmap index error");
    }

    /// <summary>Lays two blocks through a quarter of a circle, banked in the middle.</summary>
    private void Bend(Action<Block> dress)
    {
        _track.BlockFactory.AddBlock(2);
        float radius = 2f * BlockLength / (MathF.PI / 2f);
        // A cubic Bezier follows a circle closely when its handles are radius * 4/3 * tan(angle /
        // 4). Each block turns 45 degrees, a quarter of which is π / 16, so with a radius of about
        // 76.4 the handle is about 20.3.
        float handle = radius * 4f / 3f * MathF.Tan(MathF.PI / 16f);
        for (int i = 0; i <= 2; i++)
        {
            Quaternion turn = Quaternion.AngleAxis(i * 45f, Vector3.Up);
            BlockSplineNode node = _track.BlockSplineGraph.Nodes[i];
            // Nodes circle the origin from -X to +Z. Updates are put off until all nodes and
            // tangents are set, because an arc depends on both its ends; the second loop then does
            // them.
            node.SetPosition(turn * Vector3.Left * radius, update: false);
            // A leaving arc gets its handle along the direction of travel, an arriving arc the
            // opposite one, which keeps the bend smooth at the middle node.
            foreach (BlockSplineArc arc in node.Arcs)
                arc.SetTangent(turn * Vector3.Forward * (arc.SourceNode == node ? handle : -handle), arc.SourceNode == node, update: false);
            node.RollAngle = i == 1 ? -0.1f : 0f;
        }
        foreach (Block block in _track.Blocks)
        {
            BlockGraphUpdater.UpdateArcTransform(block.SplineArc);
            block.ComputeSmoothTangents();
            dress(block);
            block.UpdateSubBlocks();
            block.UpdateBounds();
        }
    }

    private static void Use(Block block, int slot, SceneObject piece) =>
        block.SubBlockModels.SetSceneObject(slot, new AssetRef<SceneObject>(piece));

    /// <summary>Makes a strip along z. Its right edge is raised by the height.</summary>
    private static SceneObject Piece(
        string name,
        Material material,
        float left,
        float right,
        float from = 0f,
        float to = BlockLength,
        float height = 0f
    )
    {
        // Vertices are moved one by one, so a strip needs cross-sections in between to follow a
        // bend: here one every 5 units on a full block.
        const int steps = 12;
        var mesh = new MeshBuilder();
        for (int i = 0; i < steps; i++)
        {
            float near = Maths.Lerp(0f, to - from, i / (float)steps);
            float far = Maths.Lerp(0f, to - from, (i + 1f) / steps);
            mesh.Quad(new(left, 0f, near), new(left, 0f, far), new(right, height, far), new(right, height, near));
        }
        var piece = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
        piece.Transform.Position = Vector3.Forward * from;
        piece.GetComponent<MeshFilter>()!.SharedMesh = mesh.Build(name).SpreadOut();
        piece.GetComponent<MeshRenderer>()!.SharedMaterial = material;
        return piece;
    }

    private void AddLinks(int count, params (int From, int To)[] links)
    {
        // Read before adding, as new nodes also extend Blocks. Links can then be numbered from 0
        // within each call.
        int first = _track.Blocks.Count;
        for (int i = 0; i < count; i++)
            _track.BlockLinkGraph.AddNode(new Block { Track = _track });
        foreach ((int from, int to) in links)
            _track.BlockLinkGraph.AddLink(_track.Blocks[first + from], _track.Blocks[first + to]);
    }
}
