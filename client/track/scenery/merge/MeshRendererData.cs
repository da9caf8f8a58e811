namespace Zorvik.TrackCommon;

/// <summary>What becomes of a renderer: how its mesh is to be drawn, without an object in the scene.</summary>
public sealed class MeshRendererData : IResetable
{
    public Material?[]? Materials;
    public Vector4 LightmapTilingOffset = new(1f, 1f, 0f, 0f);
    public int LightmapIndex = -1;
    public Matrix4x4 LocalToWorld = Matrix4x4.Identity;

    /// <summary>The mesh itself, or plain data where it was changed.</summary>
    public MeshData? MeshData;
    public Mesh? Mesh;

    public void Reset()
    {
        (Materials, MeshData, Mesh) = (null, null, null);

        // The light of one thing must not fall on the next.
        (LightmapTilingOffset, LightmapIndex, LocalToWorld) = (new Vector4(1f, 1f, 0f, 0f), -1, Matrix4x4.Identity);
    }
}
