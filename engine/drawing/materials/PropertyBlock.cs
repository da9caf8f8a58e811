namespace Engine;

/// <summary>A bag of shader values: those that one renderer sets over its materials', or the global ones.</summary>
public sealed class PropertyBlock : IPropertyHolder
{
    internal readonly PropertyTable Table = new();

    PropertyTable IPropertyHolder.Own => Table;

    public bool IsEmpty => Table.Count == 0;

    public void Clear() => Table.Clear();
    public void CopyFrom(PropertyBlock other) => Table.CopyFrom(other.Table);
}
