using System.Runtime.CompilerServices;

namespace Zorvik.Catalogs;

/// <summary>Game data that is equal by what is stored of it, but found in collections as the object that it is.</summary>
public abstract class StoredRecord
{
    public sealed override bool Equals(object? obj) => obj is not null && IsSame(obj);
    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    /// <summary>Whether two records are the same. Records that equal what isn't stored, too, override it.</summary>
    private protected virtual bool IsSame(object other) => other is StoredRecord record && HasSameContent(record);

    /// <summary>Whether two records have the same content. Records of which some fields don't count override it.</summary>
    protected virtual bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other);
}
