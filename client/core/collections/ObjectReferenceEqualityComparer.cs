using System.Runtime.CompilerServices;

namespace Zorvik.Common;

/// <summary>Tells apart objects that are equal by value.</summary>
public sealed class ObjectReferenceEqualityComparer<T> : IEqualityComparer<T> where T : class
{
    public bool Equals(T? x, T? y) => ReferenceEquals(x, y);
    public int GetHashCode(T obj) => RuntimeHelpers.GetHashCode(obj);
}
