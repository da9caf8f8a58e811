namespace Zorvik.TrackCommon;

/// <summary>The data for rendering a mesh, without a scene object.</summary>
public sealed class MeshRendererData : IResetable
{
    public Material?[]? Materials;
    public Vector4 LightmapTilingOffset = new(1f, 1f, 0f, 0f);
    public int LightmapIndex = -1;
    public Matrix4x4 LocalToWorld = Matrix4x4.Identity;

    /// <summary>The data of a deformed or mergeable mesh. Takes precedence over <see cref="Mesh"/>.</summary>
    public MeshData? MeshData;
    public Mesh? Mesh;

    public void Reset()
    {
        Materials = null;
        MeshData = null;
        Mesh = null;

        // Pooled instances must not keep the previous object's lighting.
        LightmapTilingOffset = new Vector4(1f, 1f, 0f, 0f);
        LightmapIndex = -1;
        LocalToWorld = Matrix4x4.Identity;
    }
}
