using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Zorvik.Common;

/// <summary>The toolbox that all game code calls: callbacks, comparisons, dates, interpolation and description texts.</summary>
public static partial class Utils
{
    private static readonly DateTime NoDate = new(1970, 1, 1);

    /// <summary>
    /// Takes the handlers of destroyed objects out of a callback variable and tells whether any handler is left.
    /// Ask before raising an event. A lambda belongs to its closure, which never counts as destroyed.
    /// </summary>
    public static bool IsActionValid<T>([NotNullWhen(true)] ref T? action) where T : Delegate
    {
        T? current = action;
        while (current != null)
        {
            T? alive = current;
            foreach (T handler in Delegate.EnumerateInvocationList(current))
            {
                if (handler.Target is EngineObject target && target == null) alive = (T?)Delegate.Remove(alive, handler);
            }
            if (ReferenceEquals(alive, current)) return action != null;

            // Another thread may have subscribed meanwhile: its handler must not be lost.
            T? found = Interlocked.CompareExchange(ref action, alive, current);
            if (ReferenceEquals(found, current)) return action != null;
            current = found;
        }
        return false;
    }

    extension<T>(T? action) where T : Delegate
    {
        /// <summary>A callback without the handlers of destroyed objects, or null when none is left.</summary>
        public T? Alive => IsActionValid(ref action) ? action : null;
    }

    /// <summary>Calls each handler of an event. One that fails is logged, and keeps nobody else from hearing of it.</summary>
    public static void InvokeEach<T>(T? handlers, Action<T> tell) where T : Delegate
    {
        foreach (T handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                tell(handler);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    /// <summary>Sets the first elements of an array to one value; a length of -1 means all.</summary>
    public static void MemSet<T>(T[] array, T value, int arrayLength = -1)
    {
        ArgumentNullException.ThrowIfNull(array);
        array.AsSpan(0, arrayLength == -1 ? array.Length : arrayLength).Fill(value);
    }

    public static bool Equals<K, V>(Dictionary<K, V> a, Dictionary<K, V> b) where K : notnull
    {
        if (a.Count != b.Count) return false;
        foreach ((K key, V value) in a)
        {
            if (!b.TryGetValue(key, out V? other) || !EqualityComparer<V>.Default.Equals(other, value)) return false;
        }
        return true;
    }

    public static bool Equals<T>(T[] a, T[] b) => a.AsSpan().SequenceEqual(b, EqualityComparer<T>.Default);

    /// <summary>Whether the bytes of b stand in a from an index on.</summary>
    public static bool Equals(byte[] a, byte[] b, int index) =>
        b.Length == 0 || ((uint)index < (uint)a.Length && a.AsSpan(index).StartsWith(b));

    /// <summary>The member of an enumeration with this name in any case; an unknown name throws.</summary>
    public static T ParseEnum<T>(string value) where T : struct, Enum => Enum.Parse<T>(value, ignoreCase: true);

    /// <summary>Cuts bytes wherever the separator stands. Neighbouring separators give empty pieces.</summary>
    public static byte[][] Separate(byte[] source, byte[] separator)
    {
        if (separator.Length == 0) return [source.AsSpan().ToArray()];
        var pieces = new List<byte[]>();
        ReadOnlySpan<byte> rest = source;
        for (int end = rest.IndexOf(separator); end >= 0; end = rest.IndexOf(separator))
        {
            pieces.Add(rest[..end].ToArray());
            rest = rest[(end + separator.Length)..];
        }
        pieces.Add(rest.ToArray());
        return [.. pieces];
    }

    /// <summary>Reads a date that follows the pattern exactly; anything else gives the default.</summary>
    public static DateTime TryParseDate(string? date, string format, CultureInfo culture, DateTime defaultDate) =>
        DateTime.TryParseExact(date, format, culture, DateTimeStyles.None, out DateTime parsed) ? parsed : defaultDate;

    /// <summary>Anything that doesn't follow the pattern gives the start of 1970.</summary>
    public static DateTime TryParseDate(string? date, string format, CultureInfo culture) => TryParseDate(date, format, culture, NoDate);

    /// <summary>Marks the date as universal time without moving the clock. The fallback stays unmarked.</summary>
    public static DateTime TryParseDateUTC(string? date, string format, CultureInfo culture) =>
        DateTime.TryParseExact(date, format, culture, DateTimeStyles.None, out DateTime parsed)
            ? DateTime.SpecifyKind(parsed, DateTimeKind.Utc)
            : NoDate;

    /// <summary>Blends two values. The coefficient isn't held within the ends, unlike the engine's own.</summary>
    public static float Lerp(float from, float to, float coefficient) => from + (to - from) * coefficient;

    /// <summary>Blends two vectors. The coefficient isn't held within the ends, unlike the engine's own.</summary>
    public static Vector3 Lerp(Vector3 from, Vector3 to, float coefficient) => Vector3.LerpUnclamped(from, to, coefficient);

    /// <summary>Carries x from one interval to another, also beyond its ends.</summary>
    public static float IntervalLerp(float x, float startX, float endX, float startY, float endY) =>
        (x - startX) / (endX - startX) * (endY - startY) + startY;

    public static float ClampedIntervalLerp(float x, float startX, float endX, float startY, float endY) =>
        (endY - startY) * Maths.Clamp01((x - startX) / (endX - startX)) + startY;
}
