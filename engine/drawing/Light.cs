namespace Engine;

/// <summary>What a light is like. Shaders get it from game code; the sun is the first active directional one.</summary>
public sealed class Light : Component
{
}
