/*
 * Gathers the billboard quads of several areas into one new scene object through a chain of Reveal
 * overloads. The outer ones find the areas, make their manager show its billboards and turn the
 * light into a width direction; the last one builds the result. It copies one area at a time into
 * a MeshData, shifting triangle indices by the vertices already collected, then joins these into a
 * mesh. The class keeps no state between calls, but pools, submeshes and materials have to stay in
 * the same order.
 */
namespace Zorvik.TrackCommon;

/// <summary>
/// Merges all billboards into one object, so that tools can light them. Rotating billboards face the sun instead of the camera. Each billboard must
/// be a quad.
/// </summary>
public static class BillboardOrientationRevealer
{
    public const string BILLBOARD_MERGED_NAME = "Billboard - Merged";

    /// <summary>The mesh data that a lightmap needs.</summary>
    public sealed class MeshData
    {
        public Vector3[] vertices = [];
        public Vector3[] normals = [];
        /// <summary>
        /// In a billboard mesh, XYZ holds the foot that a quad turns around, and a W of 1 marks the
        /// quad as rotating.
        /// </summary>
        public Vector4[] tangents = [];
        public int[] triangles = [];
        public Vector2[] uv = [];
        public Vector2[] uv2 = [];
    }

    public static SceneObject? Reveal(BillboardTrackManager? billboardTrackManager, SceneObject? directionalLight) =>
        billboardTrackManager == null ? null : Reveal(billboardTrackManager.BillboardsArea, directionalLight);

    /// <summary>
    /// Returns null for a null or empty list, a first area without a manager, or a missing light.
    /// Only the first area's manager is asked to show its billboards.
    /// </summary>
    public static SceneObject? Reveal(IReadOnlyList<BillboardArea>? areas, SceneObject? directionalLight)
    {
        if (areas is not [{ Manager: { } manager }, ..] || directionalLight == null)
            return null;
        // The right axis is perpendicular to the light's direction, so a quad that is widened
        // along it faces the light's heading.
        Vector3 orthoDirection = -directionalLight.Transform.Right;
        manager.ShowAllBillboards(Vector3.Zero, sort: false, ignoreVisibilityCulling: true);
        return Reveal(areas, orthoDirection);
    }

    /// <summary>
    /// Doesn't show billboards itself, so it merges what the meshes hold when it is called. Without
    /// valid areas it still returns an object, with an empty mesh.
    /// </summary>
    public static SceneObject Reveal(IReadOnlyList<BillboardArea> areas, Vector3 orthoDirection)
    {
        int count = GetValidAreaCount(areas);
        int vertexCount = 0;
        int next = 0;
        var pools = new MeshData[count];
        var materials = new Material[count];
        foreach (BillboardArea area in areas)
        {
            // A skipped area takes no slot, so pools[i] and materials[i] belong to the same area.
            if (!IsValid(area))
                continue;
            ComputeAreaMergedMesh(area, orthoDirection, vertexCount, out pools[next]);
            materials[next] = area.Material!;
            // If the first area has 8 vertices, index 3 of the second area becomes 11 in the
            // merged mesh.
            vertexCount += pools[next++].vertices.Length;
        }
        return CreateMergedBillboardSceneObject(CreateMeshFromMeshDataPools(pools, vertexCount), materials);
    }

    internal static int GetValidAreaCount(IReadOnlyList<BillboardArea> areas) => areas.Count(IsValid);

    internal static void ComputeAreaMergedMesh(
        BillboardArea area,
        Vector3 orthoDirection,
        int vertexIndexOffset,
        out MeshData mergedMeshPool
    )
    {
        MeshData all = DumpMesh(area.Mesh!);
        MeshData pool = CreateMeshPool(all.vertices.Length, all.triangles.Length);
        int triangles = 0;
        int vertices = 0;
        foreach (BillboardBlock? block in area.Blocks ?? [])
        {
            foreach (Billboard? billboard in block?.Billboards ?? [])
            {
                // The first empty slot ends this block only; later blocks are still read.
                if (billboard?.Indices is not { } indices)
                    break;
                ExtractBillboardMeshToMeshData(orthoDirection, all, billboard, vertexIndexOffset, triangles, indices.Length, ref pool);
                triangles += indices.Length;
                // A quad has 6 indices but only 4 vertices: 2 * 6 / 3 = 4.
                vertices += 2 * indices.Length / 3;
            }
        }
        // Vertices keep their index from the area mesh, so this cut relies on the visited quads
        // filling the lowest indices without gaps.
        mergedMeshPool = new MeshData
        {
            vertices = pool.vertices[..vertices],
            normals = pool.normals[..vertices],
            tangents = pool.tangents[..vertices],
            uv = pool.uv[..vertices],
            uv2 = pool.uv2[..vertices],
            triangles = pool.triangles[..triangles],
        };
    }

    internal static void ExtractBillboardMeshToMeshData(
        Vector3 orthoDirection,
        MeshData areaMeshData,
        Billboard billboard,
        int vertexIndexOffset,
        int triangleIndexOffset,
        int billboardTriangleCount,
        ref MeshData pool
    )
    {
        int[] indices = billboard.Indices!;
        Vector4 pivot = areaMeshData.tangents[indices[0]];
        for (int i = 0; i < billboardTriangleCount; i++)
        {
            int vertex = indices[i];
            Vector3 place = areaMeshData.vertices[vertex];
            if (pivot.W == 1f)
            {
                // With foot (10, 0, 5), corner (12, 3, 5) and direction (0, 0, 1), the offset is
                // (2, 3, 0) and the corner moves to (10, 3, 7). The offset's Z is dropped.
                Vector3 foot = pivot;
                Vector3 offset = place - foot;
                place = foot + orthoDirection * offset.X + Vector3.Up * offset.Y;
            }
            // The source is never overwritten, so a corner shared by both triangles is written
            // twice with equal values, not turned twice.
            pool.vertices[vertex] = place;
            pool.normals[vertex] = areaMeshData.normals[vertex];
            pool.tangents[vertex] = areaMeshData.tangents[vertex];
            pool.uv[vertex] = areaMeshData.uv[vertex];
            pool.uv2[vertex] = areaMeshData.uv2[vertex];
            pool.triangles[triangleIndexOffset + i] = vertex + vertexIndexOffset;
        }
    }

    /// <summary>Creates a mesh with one submesh for each <see cref="BillboardArea"/>.</summary>
    internal static Mesh CreateMeshFromMeshDataPools(MeshData[] pools, int vertexCount)
    {
        var mesh = new Mesh(BILLBOARD_MERGED_NAME);
        // Joined in pool order, which the offsets in the triangle indices depend on.
        mesh.SetVertices(pools.SelectMany(static pool => pool.vertices).Take(vertexCount).ToArray());
        mesh.SetNormals(pools.SelectMany(static pool => pool.normals).ToArray());
        mesh.SetUv(0, pools.SelectMany(static pool => pool.uv).ToArray());
        mesh.SetUv(1, pools.SelectMany(static pool => pool.uv2).ToArray());
        mesh.SubMeshCount = pools.Length;
        for (int i = 0; i < pools.Length; i++)
            mesh.SetTriangles(pools[i].triangles, i);
        mesh.Upload(dropMemoryCopy: true);
        return mesh;
    }

    internal static SceneObject CreateMergedBillboardSceneObject(Mesh mesh, Material[] materials)
    {
        var merged = new SceneObject(BILLBOARD_MERGED_NAME, typeof(MeshFilter), typeof(MeshRenderer));
        merged.GetComponent<MeshFilter>()!.SharedMesh = mesh;
        merged.GetComponent<MeshRenderer>()!.SharedMaterials = materials;
        return merged;
    }

    internal static MeshData CreateMeshPool(int vertexCount, int triangleCount) =>
        new()
        {
            vertices = new Vector3[vertexCount],
            normals = new Vector3[vertexCount],
            tangents = new Vector4[vertexCount],
            uv = new Vector2[vertexCount],
            uv2 = new Vector2[vertexCount],
            triangles = new int[triangleCount],
        };

    internal static MeshData DumpMesh(Mesh mesh) =>
        new()
        {
            vertices = mesh.Vertices,
            normals = mesh.Normals,
            tangents = mesh.Tangents,
            uv = mesh.Uv,
            uv2 = mesh.Uv2,
            triangles = mesh.Triangles,
        };

    /// <summary>
    /// Counting and merging both use this test, so the arrays sized by the count are filled
    /// exactly.
    /// </summary>
    private static bool IsValid(BillboardArea area) => area.Mesh != null && area.Material != null;
}
