namespace Engine;

/// <summary>Something that cameras see.</summary>
public abstract class Renderer : Component
{
}
