namespace Engine;

/// <summary>Triangles with their channels, kept in memory and copied to the graphics card when first drawn.</summary>
public sealed class Mesh : EngineObject
{
}
