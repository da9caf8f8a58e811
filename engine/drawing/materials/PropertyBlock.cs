namespace Engine;

/// <summary>Shader values that are set globally, or that override the materials of a renderer.</summary>
public sealed class PropertyBlock : IPropertyHolder
{
    internal readonly PropertyTable Table = new();

    PropertyTable IPropertyHolder.Own => Table;

    public bool IsEmpty => Table.Count == 0;

    public void Clear() => Table.Clear();

    public void CopyFrom(PropertyBlock other) => Table.CopyFrom(other.Table);
}
