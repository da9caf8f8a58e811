/*
 * Stores two floats and offers their length, value equality and a text form that doesn't depend on
 * the culture. The order isn't checked, so Length is negative if max is below min.
 */
using System.Globalization;

namespace Zorvik.Common;

/// <summary>An interval from min to max.</summary>
[Storable]
public struct Range(float min, float max) : IEquatable<Range>
{
    [Authored]
    internal float min = min;

    [Authored]
    internal float max = max;

    public readonly float Min => min;
    public readonly float Length => max - min;

    public static bool operator ==(Range a, Range b) => a.min == b.min && a.max == b.max;

    public static bool operator !=(Range a, Range b) => !(a == b);

    public readonly bool Equals(Range other) => this == other;

    public override readonly bool Equals(object? obj) => obj is Range other && this == other;

    /// <summary>
    /// The sum ignores order, so (1, 2) and (2, 1) share a hash code.
    /// </summary>
    public override readonly int GetHashCode() => BitConverter.SingleToInt32Bits(min) + BitConverter.SingleToInt32Bits(max);

    public override readonly string ToString() => string.Format(CultureInfo.InvariantCulture, "{0}, {1}", min, max);
}
