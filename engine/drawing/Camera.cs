namespace Engine;

/// <summary>An eye in the scene. Cameras draw in the order of their depth.</summary>
public sealed class Camera : Component
{
}
