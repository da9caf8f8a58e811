namespace Engine;

/// <summary>A set of shader values: either global ones, or those with which a renderer overrides its materials.</summary>
public sealed class PropertyBlock : IPropertyHolder
{
    internal readonly PropertyTable Table = new();

    PropertyTable IPropertyHolder.Own => Table;

    public bool IsEmpty => Table.Count == 0;

    public void Clear() => Table.Clear();
    public void CopyFrom(PropertyBlock other) => Table.CopyFrom(other.Table);
}
