namespace Engine;

/// <summary>How surfaces are drawn: passes, render state, declared properties. It exists without a graphics card.</summary>
public sealed class Shader : EngineObject
{
}
