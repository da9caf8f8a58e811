namespace Engine;

/// <summary>A texture that cameras and command lists draw into.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height)
{
}
