namespace Zorvik.Graphics;

/// <summary>Materials that reflections may omit.</summary>
[Storable]
public sealed class MinorMaterials
{
    [Authored]
    internal List<string> _materialNames = [];

    [Authored]
    internal List<string> _materialPath = []; // Stored; nothing reads it.

    public List<string> MaterialNames => _materialNames;

    /// <summary>The files that contain these materials.</summary>
    public List<string> MaterialPath => _materialPath;

    public bool IsMinor(EngineObject material) => _materialNames.Contains(material.Name);
}
