namespace Engine;

/// <summary>A shader with a bag of values. The values stay when the shader changes.</summary>
public sealed class Material(Shader shader) : EngineObject
{
    public Shader Shader { get; set; } = shader;
}
