namespace Engine;

/// <summary>A picture that shaders read. Its rows run from the bottom up.</summary>
public class Texture(int width, int height) : EngineObject
{
    public int Width { get; protected set; } = width;
    public int Height { get; protected set; } = height;
}
