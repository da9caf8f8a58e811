namespace Engine;

/// <summary>Draws the mesh of the filter beside it.</summary>
public sealed class MeshRenderer : Renderer
{
}
