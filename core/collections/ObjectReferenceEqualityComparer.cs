using System.Runtime.CompilerServices;

namespace Zorvik.Common;

/// <summary>Compares objects by reference instead of by value.</summary>
public sealed class ObjectReferenceEqualityComparer<T> : IEqualityComparer<T>
    where T : class
{
    public bool Equals(T? x, T? y) => ReferenceEquals(x, y);

    public int GetHashCode(T obj) => RuntimeHelpers.GetHashCode(obj);
}
