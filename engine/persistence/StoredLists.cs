/*
 * Copies, writes and reads lists and arrays by applying one element StoredValue to spans over
 * their memory. ListValue and ArrayValue handle null and allocate the result at its final size;
 * Elements then fills it in place. Bytes are the exception: they are stored as a base64 string,
 * which is decoded without going through the element value.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Engine;

internal sealed class ListValue<T> : StoredValue<List<T>?>
{
    private readonly StoredValue _element = Of(typeof(T))!;

    protected override void Copy(ref List<T>? source, ref List<T>? target)
    {
        // Elements.Copy writes by index, so the new list needs its full count beforehand.
        target = source is null ? null : Sized(source.Count);
        if (target is not null)
            Elements.Copy(_element, CollectionsMarshal.AsSpan(source), CollectionsMarshal.AsSpan(target));
    }

    protected override void Write(List<T>? value, ObjectWriter writer)
    {
        if (value is null)
            writer.Json.WriteNullValue();
        else
            Elements.Write(_element, CollectionsMarshal.AsSpan(value), writer);
    }

    protected override List<T>? Read(JsonElement stored, ObjectReader reader)
    {
        if (stored.ValueKind is JsonValueKind.Null)
            return null;
        // The cast goes through object because the compiler can't tell that T is byte here.
        if (typeof(T) == typeof(byte))
            return [.. (T[])(object)stored.GetBytesFromBase64()];
        List<T> list = Sized(stored.GetArrayLength());
        // The span covers the list's current storage, so the list must not grow until all elements
        // are read.
        Elements.Read(_element, stored, CollectionsMarshal.AsSpan(list), reader);
        return list;
    }

    private static List<T> Sized(int count)
    {
        var list = new List<T>(count);
        // Capacity alone would leave the count at 0 and the span empty.
        CollectionsMarshal.SetCount(list, count);
        // SetCount doesn't initialise the new elements.
        CollectionsMarshal.AsSpan(list).Clear();
        return list;
    }
}

internal sealed class ArrayValue<T> : StoredValue<T[]?>
{
    private readonly StoredValue _element = Of(typeof(T))!;

    protected override void Copy(ref T[]? source, ref T[]? target)
    {
        // An empty array has no elements to change, so no new one is allocated for it.
        target =
            source is null ? null
            : source.Length == 0 ? []
            : new T[source.Length];
        // The source may be an array of a derived type, which the normal span conversion rejects.
        // The target was created as T[] above and converts directly.
        if (target is not null)
            Elements.Copy(_element, Elements.Of(source!), target);
    }

    protected override void Write(T[]? value, ObjectWriter writer)
    {
        if (value is null)
            writer.Json.WriteNullValue();
        else
            Elements.Write(_element, Elements.Of(value), writer);
    }

    protected override T[]? Read(JsonElement stored, ObjectReader reader)
    {
        if (stored.ValueKind is JsonValueKind.Null)
            return null;
        if (typeof(T) == typeof(byte))
            return (T[])(object)stored.GetBytesFromBase64();
        var array = new T[stored.GetArrayLength()];
        Elements.Read(_element, stored, array, reader);
        return array;
    }
}

/// <summary>Common functions for lists and arrays. Bytes are stored as one string.</summary>
internal static class Elements
{
    /// <summary>Returns an array's elements as a span. Unlike <c>AsSpan</c>, this also works for arrays of a derived type.</summary>
    public static Span<T> Of<T>(T[] array) => MemoryMarshal.CreateSpan(ref MemoryMarshal.GetArrayDataReference(array), array.Length);

    /// <summary>
    /// The target must be at least as long as the source.
    /// </summary>
    public static void Copy<T>(StoredValue element, Span<T> source, Span<T> target)
    {
        if (element.IsPlain)
        {
            source.CopyTo(target);
            return;
        }
        for (int i = 0; i < source.Length; i++)
            element.Copy(ref GetReference(ref source[i]), ref GetReference(ref target[i]));
    }

    public static void Write<T>(StoredValue element, Span<T> values, ObjectWriter writer)
    {
        if (typeof(T) == typeof(byte))
        {
            // Only the type of the span changes, not its length. The bytes 1, 2, 3 are stored as
            // "AQID".
            writer.Json.WriteBase64StringValue(
                MemoryMarshal.CreateReadOnlySpan(ref GetReference(ref MemoryMarshal.GetReference(values)), values.Length)
            );
            return;
        }
        // Elements are written even if they have default values, because their position identifies
        // them.
        writer.Json.WriteStartArray();
        for (int i = 0; i < values.Length; i++)
        {
            // The index lets a path in EmptyReferences point to the exact element.
            writer.Enter($"[{i}]");
            element.Write(ref GetReference(ref values[i]), writer);
            writer.Leave();
        }
        writer.Json.WriteEndArray();
    }

    /// <summary>
    /// The target must have room for each stored item; callers size it with GetArrayLength. If an
    /// element throws, the caller returns nothing, so the field keeps its default instead of a
    /// partly filled list.
    /// </summary>
    public static void Read<T>(StoredValue element, JsonElement stored, Span<T> target, ObjectReader reader)
    {
        int i = 0;
        foreach (JsonElement item in stored.EnumerateArray())
            element.Read(ref GetReference(ref target[i++]), item, reader);
    }

    /// <summary>
    /// StoredValue takes untyped references to bytes, so this changes how the reference is typed
    /// but not where it points.
    /// </summary>
    private static ref byte GetReference<T>(ref T value) => ref Unsafe.As<T, byte>(ref value);
}
