using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Zorvik.Common;

/// <summary>Helpers for callbacks, comparisons, dates, interpolation and description texts.</summary>
public static class Utils
{
    private static readonly DateTime NoDate = new(1970, 1, 1);

    /// <summary>
    /// Removes the handlers of destroyed objects from a callback. Returns whether any handlers are left. Lambdas that capture local variables are
    /// never removed.
    /// </summary>
    public static bool IsActionValid<T>([NotNullWhen(true)] ref T? action)
        where T : Delegate
    {
        T? current = action;
        while (current != null)
        {
            T? alive = current;
            foreach (T handler in Delegate.EnumerateInvocationList(current))
            {
                if (handler.Target is EngineObject target && target == null)
                    alive = (T?)Delegate.Remove(alive, handler);
            }
            if (ReferenceEquals(alive, current))
                return action != null;

            // Another thread may have subscribed in the meantime. Its handler must not be lost.
            T? found = Interlocked.CompareExchange(ref action, alive, current);
            if (ReferenceEquals(found, current))
                return action != null;
            current = found;
        }
        return false;
    }

    extension<T>(T? action)
        where T : Delegate
    {
        /// <summary>The callback without the handlers of destroyed objects, or null if none are left.</summary>
        public T? Alive => IsActionValid(ref action) ? action : null;
    }

    /// <summary>Calls each handler of an event. Exceptions are logged and don't stop the other handlers.</summary>
    public static void InvokeEach<T>(T? handlers, Action<T> tell)
        where T : Delegate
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

    /// <summary>Sets the first elements of an array to a value.</summary>
    /// <param name="arrayLength">The number of elements to set, or -1 for all.</param>
    public static void MemSet<T>(T[] array, T value, int arrayLength = -1)
    {
        ArgumentNullException.ThrowIfNull(array);
        array.AsSpan(0, arrayLength == -1 ? array.Length : arrayLength).Fill(value);
    }

    public static bool Equals<K, V>(Dictionary<K, V> a, Dictionary<K, V> b)
        where K : notnull
    {
        if (a.Count != b.Count)
            return false;
        foreach ((K key, V value) in a)
        {
            if (!b.TryGetValue(key, out V? other) || !EqualityComparer<V>.Default.Equals(other, value))
                return false;
        }
        return true;
    }

    public static bool Equals<T>(T[] a, T[] b) => a.AsSpan().SequenceEqual(b, EqualityComparer<T>.Default);

    /// <summary>Returns whether <paramref name="a"/> contains the bytes of <paramref name="b"/> at this index.</summary>
    public static bool Equals(byte[] a, byte[] b, int index) =>
        b.Length == 0 || ((uint)index < (uint)a.Length && a.AsSpan(index).StartsWith(b));

    /// <summary>Returns the enumeration value with this name, ignoring case. Throws for an unknown name.</summary>
    public static T ParseEnum<T>(string value)
        where T : struct, Enum
    {
        return Enum.Parse<T>(value, ignoreCase: true);
    }

    /// <summary>Splits bytes at each separator. Adjacent separators produce empty parts.</summary>
    public static byte[][] Separate(byte[] source, byte[] separator)
    {
        if (separator.Length == 0)
            return [source.AsSpan().ToArray()];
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

    /// <summary>Parses a date that matches the format exactly. Returns the default for any other text.</summary>
    public static DateTime TryParseDate(string? date, string format, CultureInfo culture, DateTime defaultDate) =>
        DateTime.TryParseExact(date, format, culture, DateTimeStyles.None, out DateTime parsed) ? parsed : defaultDate;

    /// <summary>Parses a date that matches the format exactly. Returns the start of 1970 for any other text.</summary>
    public static DateTime TryParseDate(string? date, string format, CultureInfo culture) => TryParseDate(date, format, culture, NoDate);

    /// <summary>Parses a date that is in UTC. Returns the start of 1970 if the text doesn't match the format.</summary>
    public static DateTime TryParseDateUTC(string? date, string format, CultureInfo culture) =>
        DateTime.TryParseExact(date, format, culture, DateTimeStyles.None, out DateTime parsed)
            ? DateTime.SpecifyKind(parsed, DateTimeKind.Utc)
            : NoDate;

    /// <summary>Interpolates two values. Unlike the engine's method, it doesn't clamp the coefficient.</summary>
    public static float Lerp(float from, float to, float coefficient) => from + (to - from) * coefficient;

    /// <summary>Interpolates two vectors. Unlike the engine's method, it doesn't clamp the coefficient.</summary>
    public static Vector3 Lerp(Vector3 from, Vector3 to, float coefficient) => Vector3.LerpUnclamped(from, to, coefficient);

    /// <summary>Maps x from one interval to another without clamping it.</summary>
    public static float IntervalLerp(float x, float startX, float endX, float startY, float endY) =>
        (x - startX) / (endX - startX) * (endY - startY) + startY;

    public static float ClampedIntervalLerp(float x, float startX, float endX, float startY, float endY) =>
        (endY - startY) * Maths.Clamp01((x - startX) / (endX - startX)) + startY;

    /// <summary>Creates or truncates a text file. Its folder is created if one is given.</summary>
    public static StreamWriter CreateTextWriter(string fileName, string? folder)
    {
        if (string.IsNullOrEmpty(folder))
            return File.CreateText(fileName);
        Directory.CreateDirectory(folder);
        return File.CreateText(Path.Combine(folder, fileName));
    }

    /// <summary>Writes a value with its name, for a readable description of a vehicle. Numbers are formatted for the current culture.</summary>
    public static void Write<T>(TextWriter writer, string valueName, T value) => writer.WriteLine("{0}: {1}", valueName, value);

    /// <summary>Writes a value with its name and unit. The unit must include the space, as in " Kg".</summary>
    public static void Write<T>(TextWriter writer, string valueName, T value, string valueUnitName) =>
        writer.WriteLine("{0}: {1}{2}", valueName, value, valueUnitName);

    public static void Write(TextWriter writer, string valueName, Vector3 value) =>
        writer.WriteLine("{0}: x: {1}, y: {2}, z: {3}", valueName, value.X, value.Y, value.Z);

    public static void Write(TextWriter writer, string keyName, Keyframe key)
    {
        Write(writer, $"{keyName}: Time", key.Time);
        Write(writer, $"{keyName}: Value", key.Value);
    }

    public static void Write(TextWriter writer, string curveName, AnimationCurve curve)
    {
        writer.WriteLine("----- Start {0} -----", curveName);
        for (int i = 0; i < curve.Length; i++)
            Write(writer, $"Key {i}", curve[i]);
        Write(writer, "PostWrapMode", curve.PostWrapMode);
        Write(writer, "PreWrapMode", curve.PreWrapMode);
        writer.WriteLine("------ End {0} ------", curveName);
    }
}
