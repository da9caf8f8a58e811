/*
 * Duplicates mesh data, supplies texture coordinates and copies, clears or samples textures.
 * ClearTexture and BlitWithDepth change the global render target, draw, and then put back the one
 * that was active before. BlitWithDepth takes its corners from GetBlitMesh, which builds its mesh
 * on the first call and returns that same instance from then on.
 */
namespace Zorvik.Graphics;

// Operations on textures and on the arrays of meshes.
public abstract partial class GraphicsHelper
{
    private static Mesh? _blitMesh;

    public static T[] DuplicateArray<T>(T[] source) => [.. source, .. source];

    /// <summary>Appends a copy of all vertices and triangles to a mesh.</summary>
    public static Mesh DuplicateMeshArrays(Mesh mesh)
    {
        // The old count must be read before Vertices doubles it, as the copied triangles are
        // shifted by it: with 4 vertices, triangle 0, 1, 2 gets the copy 4, 5, 6. The mesh itself
        // is changed and returned.
        int count = mesh.VertexCount;
        int[] triangles = mesh.Triangles;
        Vector3[] normals = mesh.Normals;
        Vector2[] uv = mesh.Uv;
        Vector4[] tangents = mesh.Tangents;
        Color[] colors = mesh.Colors;
        mesh.Vertices = DuplicateArray(mesh.Vertices);
        mesh.Normals = DuplicateArray(normals);
        mesh.Uv = DuplicateArray(uv);
        if (tangents.Length > 0)
            mesh.Tangents = DuplicateArray(tangents);
        if (colors.Length > 0)
            mesh.Colors = DuplicateArray(colors);
        mesh.SetTriangles([.. triangles, .. triangles.Select(index => index + count)]);
        return mesh;
    }

    /// <summary>Returns texture coordinates for a strip of quads.</summary>
    public static Vector2[]? GenerateQuadUVs(Vector3[] vertices)
    {
        // Two vertices form one cross-section: u alternates within a pair and v from pair to pair,
        // so vertices 0 to 4 get (0,0), (1,0), (0,1), (1,1), (0,0). An odd count leaves a pair
        // incomplete and gives null.
        if (vertices.Length % 2 == 0)
            return [.. vertices.Select(static (_, i) => new Vector2(i % 2, i / 2 % 2))];
        Log.Error($"[GraphicsHelper] Vertex arrays has the wrong dimension : {vertices.Length}");
        return null;
    }

    public static int IndexCountFromTopology(MeshTopology topology) =>
        topology switch
        {
            MeshTopology.Points => 1,
            MeshTopology.Lines or MeshTopology.LineStrip => 2,
            MeshTopology.Triangles => 3,
            MeshTopology.Quads => 4,
            _ => 0,
        };

    /// <summary>Returns a mesh that may be modified. Meshes from content are copied first.</summary>
    public static Mesh? GetInstantiatedMesh(MeshFilter? filter) =>
        filter == null ? null
        : filter.SharedMesh is { IsStoredAsset: true } ? filter.Mesh
        : filter.SharedMesh;

    public static void Blit(Texture? source, RenderTexture? destination) => Drawing.Copy(source, destination);

    public static void Blit(Texture? source, RenderTexture? destination, Material material, int pass) =>
        Drawing.Copy(source, destination, material, pass);

    public static void ClearTexture(RenderTexture texture, Color clearColor, bool depth)
    {
        // Clear takes no target and acts on the active one, so the texture is made active just for
        // this call.
        RenderTexture? before = RenderTexture.Active;
        RenderTexture.Active = texture;
        Drawing.Clear(color: true, depth, clearColor);
        RenderTexture.Active = before;
    }

    /// <summary>Copies a texture through a material, tested against the depth buffer of the source.</summary>
    public static void BlitWithDepth(RenderTexture source, RenderTexture? destination, Material? material, int pass)
    {
        if (material == null)
            return;
        RenderTexture? before = RenderTexture.Active;
        // Colour goes to the destination while the depth buffer is that of the source, so the
        // material's depth test sees the source's depths. Without a destination it still draws,
        // but without those depths.
        if (destination != null)
            Drawing.SetTarget(destination.ColorBuffer, source.DepthBuffer);
        else
        {
            Logger.LogWarning(nameof(GraphicsHelper), "Cannot draw with depth buffer as there is no destination texture.");
            Drawing.SetTarget(null);
        }
        material.MainTexture = source;
        // This projection spans 0 to 1 on both axes, so the unit square from GetBlitMesh fills the
        // target.
        Drawing.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Orthographic(0f, 1f, 0f, 1f, -1f, 100f));
        Mesh whole = GetBlitMesh();
        // The mesh's own triangles leave a gap, so its four corners are drawn as a quad.
        Drawing.DrawQuads(
            whole.Vertices,
            whole.Uv,
            [Color.White, Color.White, Color.White, Color.White],
            Matrix4x4.Identity,
            material,
            pass
        );
        RenderTexture.Active = before;
    }

    public static Mesh GetBlitMesh()
    {
        if (_blitMesh != null)
            return _blitMesh;
        _blitMesh = new Mesh("Blit")
        {
            Vertices = [default, new(1f, 0f, 0f), new(1f, 1f, 0f), new(0f, 1f, 0f)],
            Uv = [default, new(1f, 0f), new(1f, 1f), new(0f, 1f)],
            Triangles = [0, 1, 2, 2, 1, 3],
        };
        _blitMesh.RecalculateBounds();
        _blitMesh.Upload();
        return _blitMesh;
    }

    public static Color GetTextureAverageColor(Texture tex)
    {
        // Copying into a single pixel leaves the mixing of colours to the graphics card. The pixel
        // has to be read back before its temporary texture is released.
        RenderTexture dot = RenderTexture.GetTemporary(1, 1);
        Drawing.Copy(tex, dot);
        Texture read = dot.ReadBack();
        RenderTexture.ReleaseTemporary(dot);
        Color color = read.GetPixel(0, 0);
        EngineObject.DestroyNow(read);
        return color;
    }
}
