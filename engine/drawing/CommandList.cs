namespace Engine;

/// <summary>Drawing commands that run at once or at a point of a camera's work.</summary>
public sealed class CommandList
{
}
