namespace Engine;

/// <summary>Limits sideways navigation to the controls below this object.</summary>
public sealed class SideBorder : Component;
