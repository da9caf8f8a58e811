using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>A mutable pair of values. Pairs of the same class with equal values are equal.</summary>
[Storable]
public class Pair<TFirst, TSecond>
{
    [Authored(isOptional: false), DtdSerializeField]
    internal TFirst _first;

    [Authored(isOptional: false), DtdSerializeField]
    internal TSecond _second;

    public Pair()
        : this(default!, default!) { }

    public Pair(TFirst first, TSecond second) => (_first, _second) = (first, second);

    public TFirst First
    {
        get => _first;
        set => _first = value;
    }

    public TSecond Second
    {
        get => _second;
        set => _second = value;
    }

    public override bool Equals(object? obj) =>
        obj is Pair<TFirst, TSecond> other
        && other.GetType() == GetType()
        && EqualityComparer<TFirst>.Default.Equals(_first, other._first)
        && EqualityComparer<TSecond>.Default.Equals(_second, other._second);

    public override int GetHashCode() => (_first?.GetHashCode() ?? 0) + (_second?.GetHashCode() ?? 0);
}
