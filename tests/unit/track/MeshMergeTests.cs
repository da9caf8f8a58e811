/*
 * Checks how meshes are merged, at three levels. MergeMeshesOperation groups the parts of a scene
 * by material and replaces them with merged objects, MeshCombineUtility joins plain vertex data,
 * and the submesh extractor cuts out the vertices that one submesh uses. Part builds scene objects
 * placed relative to the shared root, and Triangle builds bare vertex data. The expected bounds
 * and indices follow from the one triangle that both helpers use.
 */
using Zorvik.TrackCommon;

namespace Zorvik.Tests.Tracks;

public class MeshMergeTests : EngineTest
{
    private readonly SceneObject _root = new("root");

    private readonly Material _paint = new(BuiltInShaders.Surface) { Name = "paint" };
    private readonly Material _glass = new(BuiltInShaders.Surface) { Name = "glass" };

    [Fact]
    public void CarPartsAreMergedByMaterial()
    {
        // The root is moved and turned so that mixing up local and world positions would show in
        // the bounds.
        _root.Transform.SetPositionAndRotation(new Vector3(100f, 0f, 50f), Quaternion.AngleAxis(90f, Vector3.Up));
        // A separate material with the same name has to join the group of the first, because
        // groups go by name here. The merged mesh then uses the first material.
        var namesake = new Material(BuiltInShaders.Surface) { Name = "paint" };
        SceneObject door = Part(new Vector3(1f, 0f, 0f), _paint, _glass);
        SceneObject wing = Part(new Vector3(-1f, 2f, 0f), namesake);
        // An inactive part is still merged; its height shows in the bounds below.
        wing.SetActive(false);
        // It has a renderer but no mesh, so it adds no group, yet it is destroyed with the other
        // parts.
        SceneObject empty = new("empty", typeof(MeshRenderer));
        var operation = new MergeMeshesOperation(_root, [door, wing, empty]);
        operation.Execute();
        StepFrames(1);
        Assert.True(operation.IsDone);
        Assert.Equal(["MergedMesh paint", "MergedMesh glass"], operation.MergedMeshes.Select(static merged => merged.Name));
        Assert.True(door == null && wing == null && empty == null);

        // Both parts keep their positions.
        SceneObject paint = operation.MergedMeshes[0];
        Assert.Same(_paint, paint.GetComponent<MeshRenderer>()!.SharedMaterial);
        Bounds bounds = paint.GetComponent<MeshRenderer>()!.Bounds;
        // In local space the triangles span -1 to 2 in x and 0 to 3 in y, so the centre is (0.5,
        // 1.5, 0). That is about 0.71 away from the given point, within the tolerance of 0.8.
        Roads.Near(_root.Transform.TransformPoint(new Vector3(0f, 1f, 0f)), bounds.Center, 0.8f);
        Assert.Equal(3f, bounds.Size.Y, 1e-3f);
    }

    /// <summary>
    /// Both materials carry the same default name, which says nothing about their look. Grouping
    /// them by it would give one part the material of the other.
    /// </summary>
    [Fact]
    public void MaterialsWithDefaultNamesArentMerged()
    {
        SceneObject red = Part(default, new Material(BuiltInShaders.Surface));
        SceneObject blue = Part(default, new Material(BuiltInShaders.Surface));
        Assert.Equal(2, new MergeMeshesOperation(_root, [red, blue]).MergeGroupCount);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DontMergeLightmapKeepsMeshesWithDifferentLightmapsApart(bool apart)
    {
        SceneObject first = Part(default, _paint);
        SceneObject second = Part(default, _paint);
        second.GetComponent<MeshRenderer>()!.LightmapIndex = 3;
        // An object initializer runs after the constructor. The parts are therefore added in a
        // separate call, once the options that affect grouping are set.
        var operation = new MergeMeshesOperation(_root, [])
        {
            DontMergeLightmap = apart,
            GenerateSubMeshes = !apart,
            DestroyChildren = false,
        };
        operation.AddMeshesToMerge([first, second]);
        Assert.Equal(apart ? 2 : 1, operation.MergeGroupCount);
        operation.Merge();
        Assert.True(first != null);
        // A merged mesh has just one lightmap index. When the parts are merged together, the 3 of
        // the second part is lost and -1 remains.
        Assert.Equal(
            apart ? [-1, 3] : [-1],
            operation.MergedMeshes.Select(static merged => merged.GetComponent<MeshRenderer>()!.LightmapIndex)
        );
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void MissingVertexChannelsAreFilledWithDefaults(bool usePool)
    {
        // The switch is static for this pool, so the test turns it off again at its end.
        FramePoolManager<MeshMergeTests>.Enabled = usePool;
        MeshData plain = Triangle();
        MeshData full = Triangle();
        full.colors = [.. Enumerable.Repeat(new Color32(9, 8, 7, 6), 3)];
        full.normals = [.. Enumerable.Repeat(Vector3.Up, 3)];
        full.tangents = [.. Enumerable.Repeat(new Vector4(1f, 0f, 0f, -1f), 3)];
        var merged = new MeshData();
        var combiner = new MeshCombineUtility { UsePool = usePool };

        // In the second pass, pooled arrays still contain data of the first one.
        MeshData[][] orders =
        [
            [full, plain],
            [plain, full],
        ];
        foreach (MeshData[] order in orders)
        {
            var group = new CombineGroup();
            foreach (MeshData data in order)
                group.AddInstance(new MeshCombineData { data = data, transform = Matrix4x4.Scale(new Vector3(1f, 2f, 1f)) });
            FramePoolManager<MeshMergeTests>.Instance.Reset();
            combiner.Combine<MeshMergeTests>(merged, [group]);
            // The first vertex of the plain triangle. The full triangle then starts at 3 - at,
            // which is 3 or 0.
            int at = order[0] == plain ? 0 : 3;
            // A pooled index array may be longer than needed, here 9 for 6 indices. Only the first
            // six are compared, and the mesh made from them must still have 6 vertices.
            Assert.Equal((6, usePool ? 9 : 6), (merged.vertexCount, merged.subMeshes[0].Length));
            Assert.Equal([0, 1, 2, 3, 4, 5], merged.subMeshes[0][..6]);
            // Missing colours become opaque white and missing normals zero, while the other
            // triangle keeps its own values. The sign in the tangent's W has to survive the
            // scaling.
            Assert.Equal(new Color32(255, 255, 255, 255), merged.colors[at]);
            Assert.Equal(Vector3.Zero, merged.normals[at]);
            Assert.Equal(new Color32(9, 8, 7, 6), merged.colors[3 - at]);
            Assert.Equal(Vector3.Up, merged.normals[3 - at]);
            Assert.Equal(-1f, merged.tangents[3 - at].W);
            var mesh = new Mesh();
            merged.ToMesh(mesh);
            // The triangle is 1 high and the transform doubles y, which gives 2.
            Assert.Equal((6, 2f), (mesh.VertexCount, mesh.Bounds.Size.Y));
        }
        FramePoolManager<MeshMergeTests>.Enabled = false;
    }

    [Fact]
    public void MeshWithoutBonesIsBoundToTheRootBone()
    {
        Transform arm = new SceneObject("arm").Transform;
        Transform body = new SceneObject("body").Transform;
        MeshData skinned = Triangle();
        MeshData rigid = Triangle();
        skinned.bones = [arm, body];
        skinned.bindposes = [Matrix4x4.Identity, Matrix4x4.Identity];
        skinned.boneWeights = [.. Enumerable.Repeat(new BoneWeight { Bone0 = 0, Weight0 = 1f }, 3)];
        var group = new CombineGroup();
        foreach (MeshData data in new MeshData[] { skinned, rigid, skinned })
            group.AddInstance(new MeshCombineData { data = data });
        var merged = new MeshData();
        new MeshCombineUtility { HasBones = true, RootBone = body }.Combine<MeshMergeTests>(merged, [group]);
        // Each skinned instance appends its two bones, even when they repeat. The rigid triangle
        // adds none: its vertex 3 uses the root bone at index 3, although body is also at index 1.
        // Vertex 6 belongs to the second skinned instance, so its bone 0 becomes 0 + 2 = 2.
        Assert.Equal([arm, body, arm, body], merged.bones);
        Assert.Equal([0, 3, 2], ((int[])[0, 3, 6]).Select(vertex => merged.boneWeights[vertex].Bone0));
    }

    [Fact]
    public void MergedSkinnedPartsFollowTheirBones()
    {
        _root.Transform.Position = new Vector3(5f, 0f, 0f);
        Transform arm = new SceneObject("arm").Transform;
        Transform body = new SceneObject("body").Transform;
        arm.Position = Vector3.Up;
        var sleeve = new SceneObject("sleeve").AddComponent<SkinnedMeshRenderer>();
        sleeve.Transform.Position = new Vector3(0f, 0f, 2f);
        sleeve.SharedMaterial = _paint;
        sleeve.Bones = [arm, body];
        sleeve.RootBone = body;
        var mesh = new Mesh
        {
            Vertices = [default, Vector3.Up, Vector3.Right],
            BoneWeights = [.. Enumerable.Repeat(new BoneWeight { Bone0 = 0, Weight0 = 1f }, 3)],
            BindPoses = [arm.WorldToLocal * sleeve.Transform.LocalToWorld, body.WorldToLocal * sleeve.Transform.LocalToWorld],
        };
        mesh.SetTriangles([0, 1, 2], 0);
        sleeve.SharedMesh = mesh;
        var operation = new MergeMeshesOperation(_root, [sleeve.SceneObject, Part(default, _paint)]);
        operation.Merge();
        var merged = operation.MergedMeshes.Single().GetComponent<SkinnedMeshRenderer>()!;
        // The sleeve spans (0, 0, 2) to (1, 1, 2). The rigid part stands at the root and spans (5,
        // 0, 0) to (6, 1, 0), which gives the combined bounds.
        Check(new Vector3(0f, 0f, 0f), new Vector3(6f, 1f, 2f));
        arm.Position += Vector3.Up * 3f;
        // Only the sleeve follows the arm, to y from 3 to 4. The rigid part stays and keeps the
        // minimum at zero.
        Check(new Vector3(0f, 0f, 0f), new Vector3(6f, 4f, 2f));
        body.Position += Vector3.Right * 2f;
        // The rigid part is bound to the root bone, so it moves from x = 6 to 8. The sleeve's
        // weights are all on the arm, and it keeps the minimum at x = 0.
        Check(new Vector3(0f, 0f, 0f), new Vector3(8f, 4f, 2f));

        void Check(Vector3 least, Vector3 most)
        {
            Roads.Near(least, merged.Bounds.Min, 1e-4f);
            Roads.Near(most, merged.Bounds.Max, 1e-4f);
        }
    }

    [Fact]
    public void ExtractedSubmeshContainsOnlyTheVerticesItUses()
    {
        var data = new MeshData { vertexCount = 10, vertices = [.. Enumerable.Range(0, 10).Select(static x => new Vector3(x, 0f, 0f))] };
        data.subMeshes =
        [
            [0, 1, 2],
            [5, 9, 2, 2, 9, 7],
        ];
        MeshData part = MemoryOptimizedSubmeshCombineDataExtractor.CreateSubmeshData(data, 1);
        // Vertices are renumbered in the order of their first use: 5, 9, 2 and 7 become 0, 1, 2
        // and 3. Repeated indices reuse their number, so 2, 9, 7 turns into 2, 1, 3.
        Assert.Equal([0, 1, 2, 2, 1, 3], part.subMeshes[0]);
        Assert.Equal([5f, 9f, 2f, 7f], part.vertices.Select(static vertex => vertex.X));
        data.subMeshes =
        [
            [0, 1, 2],
        ];
        // With a single submesh the data itself is returned, including its unused vertices. A
        // caller that changes the result therefore changes the source too.
        Assert.Same(data, MemoryOptimizedSubmeshCombineDataExtractor.CreateSubmeshData(data, 0));
    }

    [Fact]
    public void MultiThreadedMergeAlsoMergesPartsByMaterial()
    {
        var operation = new MergeMeshesOperation(_root, [Part(default, _paint, _glass), Part(Vector3.Up, _paint)]);
        operation.MergeMultiThread().Wait();
        // Paint gets two triangles and glass one. The lengths are sorted first, so the test
        // doesn't depend on the order of the merged meshes.
        Assert.Equal(
            [3, 6],
            operation.MergedMeshes.Select(static merged => merged.GetComponent<MeshFilter>()!.SharedMesh!.Triangles.Length).Order()
        );
    }

    /// <summary>
    /// Makes new data on each call, so a test can add colours or bones to one triangle without
    /// changing another.
    /// </summary>
    private static MeshData Triangle() =>
        new()
        {
            vertexCount = 3,
            vertices = [default, Vector3.Up, Vector3.Right],
            subMeshes =
            [
                [0, 1, 2],
            ],
        };

    /// <summary>Makes a part with one triangle for each material.</summary>
    private SceneObject Part(Vector3 place, params Material[] materials)
    {
        // The submeshes share these three vertices, so each material adds indices but no vertices.
        var mesh = new Mesh { Vertices = [default, Vector3.Up, Vector3.Right] };
        for (int i = 0; i < materials.Length; i++)
            mesh.SetTriangles([0, 1, 2], i);
        var part = new SceneObject("part");
        // The place is local to the root, so tests must move the root before they call this.
        part.Transform.SetPositionAndRotation(_root.Transform.TransformPoint(place), _root.Transform.Rotation);
        part.AddComponent<MeshFilter>().SharedMesh = mesh;
        part.AddComponent<MeshRenderer>().SharedMaterials = materials;
        return part;
    }
}
