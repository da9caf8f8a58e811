/*
 * Decides for each element type which values have a short form, and converts both forms. The
 * structs hold no data: they are passed as type arguments, so that array code can call their
 * static methods without an instance. The bytes of an element don't show its form, so the reader
 * has to learn it from elsewhere, such as from flags stored before the elements.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Zorvik.Serialization;

/// <summary>Writes and reads the elements of an array in a compact stream. Some values have a short form; all others are written in full.</summary>
internal interface IArrayElement<T>
{
    static abstract bool IsCompact(T value);
    static abstract void WriteCompact(SerializationWriter writer, T value);
    static abstract void WriteFull(SerializationWriter writer, T value);
    static abstract T ReadCompact(SerializationReader reader);
    static abstract T ReadFull(SerializationReader reader);
}

internal readonly struct IntegerElement<T> : IArrayElement<T>
    where T : unmanaged, IBinaryInteger<T>
{
    /// <summary>
    /// The limits are 2^7-1, 2^21-1 and 2^49-1, the largest values whose varint takes one, three
    /// and seven bytes. That is one byte less than the full form; a short of 128 would already need
    /// two bytes and save nothing.
    /// </summary>
    private static unsafe ulong HighestOptimizableValue =>
        sizeof(T) switch
        {
            2 => 127,
            4 => 2_097_151,
            _ => 562_949_953_421_311,
        };

    // Negative values count as large unsigned values, so they aren't compact.
    public static bool IsCompact(T value) => ulong.CreateTruncating(value) <= HighestOptimizableValue;

    public static void WriteCompact(SerializationWriter writer, T value) => writer.WriteVarint(ulong.CreateTruncating(value));

    public static void WriteFull(SerializationWriter writer, T value) =>
        writer.WriteRaw(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));

    /// <summary>
    /// A compact eight-byte value has up to 49 bits, more than ReadVarint32 can return.
    /// </summary>
    public static unsafe T ReadCompact(SerializationReader reader) =>
        sizeof(T) == 8 ? T.CreateTruncating(reader.ReadVarint64()) : T.CreateTruncating(reader.ReadVarint32());

    public static T ReadFull(SerializationReader reader)
    {
        T value = default;
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(new Span<T>(ref value)));
        return value;
    }
}

internal readonly struct DateTimeElement : IArrayElement<DateTime>
{
    /// <summary>
    /// A millisecond has 10,000 ticks, so 20,000 ticks are compact, but 25,000 leave a remainder of
    /// 5,000 and are written in full.
    /// </summary>
    public static bool IsCompact(DateTime value) => value.Ticks % TimeSpan.TicksPerMillisecond == 0;

    public static void WriteCompact(SerializationWriter writer, DateTime value) => writer.WriteOptimized(value);

    public static void WriteFull(SerializationWriter writer, DateTime value) => writer.Write(value);

    public static DateTime ReadCompact(SerializationReader reader) => reader.ReadOptimizedDateTime();

    public static DateTime ReadFull(SerializationReader reader) => reader.ReadDateTime();
}

internal readonly struct TimeSpanElement : IArrayElement<TimeSpan>
{
    /// <summary>
    /// Negative spans can be compact too: -20,000 ticks leave no remainder, whereas -25,000 leave
    /// -5,000.
    /// </summary>
    public static bool IsCompact(TimeSpan value) => value.Ticks % TimeSpan.TicksPerMillisecond == 0;

    public static void WriteCompact(SerializationWriter writer, TimeSpan value) => writer.WriteOptimized(value);

    public static void WriteFull(SerializationWriter writer, TimeSpan value) => writer.Write(value);

    public static TimeSpan ReadCompact(SerializationReader reader) => reader.ReadOptimizedTimeSpan();

    public static TimeSpan ReadFull(SerializationReader reader) => reader.ReadTimeSpan();
}
