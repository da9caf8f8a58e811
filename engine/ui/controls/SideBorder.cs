namespace Engine;

/// <summary>Keeps sideways navigation within the descendants of its object.</summary>
public sealed class SideBorder : Component;
