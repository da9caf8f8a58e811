using System.Runtime.CompilerServices;

namespace Zorvik.MemoryProfiler;

/// <summary>The object at the other end of a reference, and the field that contains the reference.</summary>
public struct ItemRef(Item item, string field) : IEquatable<ItemRef>
{
    public Item Item = item;

    /// <summary>Name of the field. Empty for the items of a list.</summary>
    public string Field = field;

    public readonly bool Equals(ItemRef other) => ReferenceEquals(Item, other.Item) && Field == other.Field;

    public override readonly bool Equals(object? obj) => obj is ItemRef other && Equals(other);

    public override readonly int GetHashCode() => RuntimeHelpers.GetHashCode(Item) ^ Field.GetHashCode();

    public override readonly string ToString() => Item.Describe(Field);
}

/// <summary>Treats references as equal if they lead through the same field to the same object.</summary>
public sealed class ItemRefEqualityComparer : IEqualityComparer<ItemRef>
{
    public static readonly ItemRefEqualityComparer Instance = new();

    public bool Equals(ItemRef x, ItemRef y) => x.Equals(y);

    public int GetHashCode(ItemRef obj) => obj.GetHashCode();
}
