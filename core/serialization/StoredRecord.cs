using System.Runtime.CompilerServices;

namespace Zorvik.Catalogs;

/// <summary>Game data that is compared by its stored fields. Equal records still have different hash codes.</summary>
public abstract class StoredRecord
{
    public sealed override bool Equals(object? obj) => obj is not null && IsSame(obj);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    /// <summary>Returns whether two records are equal. Overridden by records that can also equal objects of other types.</summary>
    private protected virtual bool IsSame(object other) => other is StoredRecord record && HasSameContent(record);

    /// <summary>Returns whether two records have the same content. Overridden by records that don't compare all fields.</summary>
    protected virtual bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other);
}
