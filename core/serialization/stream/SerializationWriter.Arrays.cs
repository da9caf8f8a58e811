/*
 * Writes arrays whose element type the reader already knows, so the stream holds only a layout
 * code, a count and the elements. Null and empty arrays are reduced to a code. Integer, date and
 * span arrays all pass through WriteElements, which can store each element in a short or a full
 * form and records the choice in bit flags. FindCompact decides whether such flags are worthwhile,
 * and WriteTypedArrayTypeCode writes them ahead of the count.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using BitArray = System.Collections.BitArray;

namespace Zorvik.Serialization;

public sealed partial class SerializationWriter
{
    public override void Write(byte[]? values) => Write(values, values?.Length ?? 0);

    public override void Write(char[]? values) => Write(values, values?.Length ?? 0);

    public void Write(byte[]? values, int count)
    {
        // Tests the array and not the count: a filled array with a count of 0 still gets a layout
        // code and the length 0.
        if (WriteNullOrEmpty(values))
            return;
        // Slicing before the first write means that a count beyond the array throws while the
        // stream is still unchanged.
        ReadOnlySpan<byte> bytes = values.AsSpan(0, count);
        WriteTypedArrayTypeCode(null, count);
        WriteRaw(bytes);
    }

    public void Write(char[]? values, int count)
    {
        if (WriteNullOrEmpty(values))
            return;
        // The count is in characters. Their encoded form can take more bytes than that.
        WriteTypedArrayTypeCode(null, count);
        Write(values!, 0, count);
    }

    public void Write(float[]? values)
    {
        if (WriteNullOrEmpty(values))
            return;
        WriteTypedArrayTypeCode(null, values!.Length);
        // Copies the memory of the array, so each number takes four bytes and no short form
        // exists.
        WriteRaw(MemoryMarshal.AsBytes<float>(values));
    }

    public void Write(object?[]? values)
    {
        if (values is null)
        {
            WriteCode(SerializedType.NullType);
        }
        else if (values.Length == 0)
        {
            WriteCode(SerializedType.EmptyObjectArrayType);
        }
        else
        {
            WriteCode(SerializedType.ObjectArrayType);
            WriteObjectArray(values);
        }
    }

    public void WriteOptimized(object?[] values)
    {
        // Writes no type code, which leaves no way to express null. The reader has to know that an
        // object array follows.
        CheckOptimizable(values is not null, "Cannot optimize a null object[]");
        WriteObjectArray(values!);
    }

    public void Write(short[]? values) => WriteIntegers(values, optimize: false);

    public void Write(ushort[]? values) => WriteIntegers(values, optimize: false);

    public void Write(int[]? values) => WriteIntegers(values, optimize: false);

    public void Write(uint[]? values) => WriteIntegers(values, optimize: false);

    public void Write(long[]? values) => WriteIntegers(values, optimize: false);

    public void Write(ulong[]? values) => WriteIntegers(values, optimize: false);

    public void Write(DateTime[]? values) => WriteElements<DateTime, DateTimeElement>(values, optimize: false);

    public void Write(TimeSpan[]? values) => WriteElements<TimeSpan, TimeSpanElement>(values, optimize: false);

    public void WriteOptimized(short[]? values) => WriteIntegers(values, optimize: true);

    public void WriteOptimized(ushort[]? values) => WriteIntegers(values, optimize: true);

    public void WriteOptimized(int[]? values) => WriteIntegers(values, optimize: true);

    public void WriteOptimized(uint[]? values) => WriteIntegers(values, optimize: true);

    public void WriteOptimized(long[]? values) => WriteIntegers(values, optimize: true);

    public void WriteOptimized(ulong[]? values) => WriteIntegers(values, optimize: true);

    public void WriteOptimized(DateTime[]? values) => WriteElements<DateTime, DateTimeElement>(values, optimize: true);

    public void WriteOptimized(TimeSpan[]? values) => WriteElements<TimeSpan, TimeSpanElement>(values, optimize: true);

    private void WriteIntegers<T>(T[]? values, bool optimize)
        where T : unmanaged, IBinaryInteger<T>
    {
        WriteElements<T, IntegerElement<T>>(values, optimize);
    }

    private void WriteElements<T, TElement>(T[]? values, bool optimize)
        where TElement : struct, IArrayElement<T>
    {
        if (WriteNullOrEmpty(values))
            return;
        BitArray? compact = optimize ? FindCompact<T, TElement>(values!) : null;
        WriteTypedArrayTypeCode(compact, values!.Length);
        for (int i = 0; i < values.Length; i++)
        {
            // The shared marker has no bits, so it must be recognized by reference before the
            // index is used; otherwise compact[i] would throw.
            if (compact is not null && (ReferenceEquals(compact, FullyOptimizableTypedArray) || compact[i]))
                TElement.WriteCompact(this, values[i]);
            else
                TElement.WriteFull(this, values[i]);
        }
    }

    /// <summary>Returns which elements to write in short form: <see cref="FullyOptimizableTypedArray"/> for all, or null for none.</summary>
    private BitArray? FindCompact<T, TElement>(T[] values)
        where TElement : struct, IArrayElement<T>
    {
        // The number of unsuitable elements at which flags no longer pay off. For 10 elements it
        // is 9 when optimizing for size and 7 otherwise, so up to 8 or 6 may need the full form.
        // The loop stops as soon as the limit is reached.
        int limit = 1 + (int)(values.Length * (_optimizeForSize ? 0.8 : 0.6));
        int failing = 0;
        BitArray? flags = null;
        for (int i = 0; i < values.Length && failing < limit; i++)
        {
            if (TElement.IsCompact(values[i]))
            {
                // Created at the first suitable element; the bits of earlier elements correctly
                // stay false.
                flags ??= new BitArray(values.Length);
                flags[i] = true;
            }
            else
            {
                failing++;
            }
        }
        // The caller has excluded empty arrays, so no failure means that every element is
        // suitable.
        if (failing == 0)
            return FullyOptimizableTypedArray;
        return failing < limit ? flags : null;
    }

    private bool WriteNullOrEmpty(Array? values)
    {
        if (values is { Length: > 0 })
            return false;
        // The code is the whole content here, and the result true tells the caller to write
        // nothing more.
        WriteCode(values is null ? SerializedType.NullType : SerializedType.EmptyTypedArrayType);
        return true;
    }

    private void WriteTypedArrayTypeCode(BitArray? optimizeFlags, int length)
    {
        if (optimizeFlags is null)
        {
            WriteCode(SerializedType.NonOptimizedTypedArrayType);
        }
        else if (ReferenceEquals(optimizeFlags, FullyOptimizableTypedArray))
        {
            WriteCode(SerializedType.FullyOptimizedTypedArrayType);
        }
        else
        {
            WriteCode(SerializedType.PartiallyOptimizedTypedArrayType);
            // The flags precede the count and are true for elements in short form.
            WriteOptimized(optimizeFlags);
        }
        WriteVarint((uint)length);
    }
}
