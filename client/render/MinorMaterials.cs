namespace Zorvik.Graphics;

/// <summary>Materials that reflections may leave out.</summary>
[Storable]
public sealed class MinorMaterials
{
    [Authored] internal List<string> _materialNames = [];
    [Authored] internal List<string> _materialPath = [];

    public List<string> MaterialNames => _materialNames;

    /// <summary>The files in which tools find the same materials.</summary>
    public List<string> MaterialPath => _materialPath;

    public bool IsMinor(EngineObject material) => _materialNames.Contains(material.Name);
}
