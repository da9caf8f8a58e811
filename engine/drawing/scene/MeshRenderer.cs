/*
 * Takes mesh and bounds from a MeshFilter, which is looked up again while none is cached or once
 * the cached one is destroyed.
 */
namespace Engine;

/// <summary>Draws the mesh of the filter on the same object.</summary>
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? _filter;

    private MeshFilter? Filter => _filter is { IsDestroyed: false } ? _filter : _filter = GetComponent<MeshFilter>();

    internal override Mesh? DrawnMesh => Filter?.SharedMesh;
    internal override Bounds LocalBounds => DrawnMesh is { } mesh ? mesh.Bounds : default;
    /// <summary>
    /// Changes with the mesh or its bounds version, which refreshes the cached world bounds.
    /// </summary>
    internal override long ShapeVersion => DrawnMesh is { } mesh ? ((long)mesh.InstanceId << 32) | (uint)mesh.BoundsVersion : 0;
}
