using Zorvik.Kivo.Circuits;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class BillboardTests : GameTest
{
    private readonly SceneObject _holder = new("circuit", typeof(KivoTrackComponent), typeof(BillboardTrackManager));
    private readonly Material _leaves = new(Shader.Find(BillboardTrackManager.DefaultShaderName)!) { Name = "leaves" };

    private KivoTrack Track => _holder.GetComponent<KivoTrackComponent>()!.Instance!;
    private BillboardTrackManager Manager => _holder.GetComponent<BillboardTrackManager>()!;

    public BillboardTests()
    {
        Track.Profile.HaveShadowProbes = false;
        Track.Layers = new KivoTrackLayers();
        Track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
    }

    [Fact]
    public void CircuitBillboardsAreMergedIntoOneSortedMesh()
    {
        // Two rotated and scaled billboards. Only the one that can't turn keeps its rotation.
        BillboardMeshContainer turning = Template(canRotate: true);
        BillboardMeshContainer still = Template(canRotate: false);
        Matrix4x4 leaning = Matrix4x4.Compose(new Vector3(10f, 1f, 0f), Quaternion.Euler(0f, 90f, 0f), Vector3.One * 2f);
        Build(blocks: 2, place: block =>
            block == 0
                ? [(turning, leaning), (still, leaning)]
                : [(turning, Matrix4x4.Translate(new Vector3(0f, 0f, 30f))), (turning, Matrix4x4.Translate(new Vector3(0f, 0f, 20f)))]
        );

        BillboardArea area = Assert.Single(Manager.BillboardsArea);
        Assert.True(area.Finalized);
        Mesh mesh = area.Mesh!;
        Assert.Equal(16, mesh.VertexCount);
        Roads.Near(new Vector3(8f, 1f, 0f), mesh.Vertices[0]);
        Roads.Near(new Vector3(10f, 1f, 2f), mesh.Vertices[4]);
        Assert.Equal(new Vector4(10f, 1f, 0f, 1f), mesh.Tangents[0]);
        Assert.Equal(0f, mesh.Tangents[4].W);
        Roads.Near(new Vector3(10f, 3f, 0f), area.Blocks!.First(static block => block?.BlockIndex == 0)!.Billboards![0]!.WorldPosition);
        // The bounds allow for billboards turned to any side.
        Assert.Equal(-2f, mesh.Bounds.Min.Z, 1e-4f);

        // The farthest billboards are drawn first, seen from either end.
        Manager.SafeSort = true;
        Manager.ShowAllBillboards(new Vector3(0f, 0f, -5f), sort: true, ignoreVisibilityCulling: false);
        Assert.Equal([8, 12], FirstVertices(mesh)[..2]);
        Manager.ShowAllBillboards(new Vector3(0f, 0f, 45f), sort: true, ignoreVisibilityCulling: false);
        Assert.Equal([12, 8], FirstVertices(mesh)[2..]);
    }

    [Fact]
    public void BillboardsOfUpToEightBlocksShareAMesh()
    {
        BillboardMeshContainer first = Template(canRotate: true);
        BillboardMeshContainer above = Template(canRotate: true);
        above.RenderQueueOffset = 1;
        Build(blocks: 9, place: block =>
            [
                (first, Matrix4x4.Translate(new Vector3(block * 5f, 0f, 0f))),
                .. block == 3 ? [(above, Matrix4x4.Identity)] : Array.Empty<(BillboardMeshContainer, Matrix4x4)>(),
            ]
        );

        Assert.Equal([32, 4, 4], Manager.BillboardsArea.Select(static area => area.Mesh!.VertexCount));
        Assert.Equal(35f, Manager.BillboardsArea[0].Mesh!.Vertices.Max(static vertex => vertex.X) - 1f);
        Assert.All(Manager.BillboardsArea, static area => Assert.True(area.Finalized));

        // Areas with a higher render queue offset are drawn first. Among areas with the same offset, the nearest one is drawn last.
        Manager.ShowAllBillboards(new Vector3(100f, 0f, 0f), sort: true, ignoreVisibilityCulling: false);
        Assert.Equal([1, 0, 0], Manager.BillboardsArea.Select(static area => area.RenderQueueOffset));
        Assert.Equal([0, 1, 2], Manager.BillboardsArea.Select(area => area.InstantiatedMaterial!.Queue - _leaves.Queue));

        var stats = new BillboardsStats();
        stats.CollectData(Manager);
        Assert.Equal(1, stats.MaxBillboardsByBlock);
        Assert.Equal(32, stats.MaxVertexByArea);
        Assert.Equal(48, stats.MaxIndicesByArea);
        Assert.Equal(10, stats.TotalBillboards);
        Assert.Equal(2, stats.BlockData[3].BillboardsCount);
    }

    [Fact]
    public void UninstalledBlocksRemoveTheirBillboards()
    {
        BillboardMeshContainer tree = Template(canRotate: true);
        Build(blocks: 2, place: block => [(tree, Matrix4x4.Translate(new Vector3(0f, 0f, block * 10f)))]);
        Manager.AllBlocksVisible = true;
        Mesh mesh = Manager.BillboardsArea[0].Mesh!;
        Block.PreUninstall(Track.Blocks[0], DeformContext.Default);
        Assert.Equal([4], Shown());
        Block._postDeformEvent!(Track.Blocks[0], DeformContext.Default);
        Assert.Equal([4, 0], Shown());
        Assert.Equal(8, mesh.VertexCount);

        foreach (Block block in Track.Blocks)
            Block.PreUninstall(block, DeformContext.Default);
        Assert.Empty(Manager.BillboardsArea);
        // The mesh is cleared and returned to the pool.
        Assert.Equal(0, mesh.VertexCount);

        int[] Shown()
        {
            Manager.ShowAllBillboards(Vector3.Back, sort: true, ignoreVisibilityCulling: false);
            return FirstVertices(mesh);
        }
    }

    [Fact]
    public void BillboardsAreSortedAgainWhenTheCameraMoves()
    {
        var eye = new SceneObject("eye") { Tag = Camera.MainTag };
        eye.AddComponent<Camera>();
        BillboardMeshContainer tree = Template(canRotate: true);
        Build(blocks: 1, place: _ =>
            [(tree, Matrix4x4.Translate(new Vector3(0f, 0f, 10f))), (tree, Matrix4x4.Translate(new Vector3(0f, 0f, 20f)))]
        );
        Mesh mesh = Manager.BillboardsArea[0].Mesh!;
        StepFrames(4);
        Assert.Equal([4, 0], FirstVertices(mesh));
        eye.Transform.Position = new Vector3(0f, 0f, 50f);
        StepFrames(8);
        Assert.Equal([0, 4], FirstVertices(mesh));

        Manager.StopUpdate(true);
        eye.Transform.Position = default;
        StepFrames(8);
        Assert.Equal([0, 4], FirstVertices(mesh));
    }

    [Fact]
    public void OrientationRevealerLaysRotatingBillboardsFlat()
    {
        BillboardMeshContainer turning = Template(canRotate: true);
        BillboardMeshContainer still = Template(canRotate: false);
        Build(blocks: 1, place: _ => [(turning, Matrix4x4.Translate(new Vector3(3f, 0f, 0f))), (still, Matrix4x4.Identity)]);
        Assert.Null(BillboardOrientationRevealer.Reveal(Manager, null));
        Assert.Null(BillboardOrientationRevealer.Reveal([], new SceneObject("sun")));

        SceneObject flat = BillboardOrientationRevealer.Reveal(Manager.BillboardsArea, Vector3.Forward);
        Bounds all = flat.GetComponent<MeshRenderer>()!.Bounds;
        Assert.Equal((new Vector3(-1f, 0f, -1f), new Vector3(3f, 2f, 1f)), (all.Min, all.Max));
        Assert.Same(_leaves, flat.GetComponent<MeshRenderer>()!.SharedMaterial);
    }

    /// <summary>Makes a template two metres wide and high, with its origin at the middle of its bottom edge.</summary>
    private BillboardMeshContainer Template(bool canRotate)
    {
        var mesh = new Mesh
        {
            Vertices = [new(-1f, 0f, 0f), new(-1f, 2f, 0f), new(1f, 2f, 0f), new(1f, 0f, 0f)],
            Uv = [default, Vector2.Up, Vector2.One, Vector2.Right],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        var template = new SceneObject("template", typeof(BillboardMeshContainer));
        var picture = new SceneObject("picture", typeof(MeshFilter), typeof(MeshRenderer), typeof(BillboardMesh));
        picture.Transform.SetParent(template.Transform, keepWorldPlace: false);
        picture.GetComponent<MeshFilter>()!.SharedMesh = mesh;
        picture.GetComponent<MeshRenderer>()!.SharedMaterial = _leaves;
        picture.GetComponent<BillboardMesh>()!.CanRotate = canRotate;
        BillboardMeshContainer container = template.GetComponent<BillboardMeshContainer>()!;
        container.AddChild(picture.GetComponent<BillboardMesh>()!);
        container.AddChild(picture.GetComponent<BillboardMesh>()!);
        return container;
    }

    private void Build(int blocks, Func<int, (BillboardMeshContainer Container, Matrix4x4 Place)[]> place)
    {
        Track.BlockFactory.AddBlock(blocks);
        for (int i = 0; i < blocks; i++)
        {
            var beside = new KivoBlock();
            beside.Billboards.AddRange(
                place(i).Select(static one => new KivoBillboard { Container = one.Container, LocalToWorld = one.Place })
            );
            Track.KivoBlocks.Add(beside);
            foreach (KivoBillboard one in beside.Billboards)
                Manager.BillboardStats.Add(i, 1, 4, 6);
        }
        Manager.BillboardStats.MaxIndicesByArea = 8 * 12;
        StepFrames(2);
        Assert.Empty(Track.KivoBlocks);
    }

    /// <summary>Returns the first vertex of each billboard that is drawn, in order.</summary>
    private static int[] FirstVertices(Mesh mesh) =>
        [.. mesh.GetIndices(0).Chunk(6).Where(static indices => indices[1] != indices[0]).Select(static indices => indices[0])];
}
