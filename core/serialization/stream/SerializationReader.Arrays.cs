/*
 * Reads the arrays of a compact stream. The typed methods read a type code through IsNullOrEmpty,
 * and null and empty arrays end there. Integers and times then go through ReadElements, which
 * reads optional flags, a count and each element in its short or full form, while floats are
 * copied as raw bytes. Object arrays go through ReadOptimizedObjectArray, which expands runs and
 * hands other values to ProcessObject, with which it shares the nesting depth and the element
 * budget.
 */
using System.Collections;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using BitArray = System.Collections.BitArray;

namespace Zorvik.Serialization;

public sealed partial class SerializationReader
{
    public byte[]? ReadByteArray() => IsNullOrEmpty(out byte[]? values, out _) ? values : ReadBytes((int)ReadVarint32());

    public float[]? ReadSingleArray() => IsNullOrEmpty(out float[]? values, out _) ? values : ReadRawArray<float>();

    public short[]? ReadInt16Array() => ReadIntegers<short>();

    public ushort[]? ReadUInt16Array() => ReadIntegers<ushort>();

    public int[]? ReadInt32Array() => ReadIntegers<int>();

    public uint[]? ReadUInt32Array() => ReadIntegers<uint>();

    public long[]? ReadInt64Array() => ReadIntegers<long>();

    public ulong[]? ReadUInt64Array() => ReadIntegers<ulong>();

    public DateTime[]? ReadDateTimeArray() => ReadElements<DateTime, DateTimeElement>();

    public TimeSpan[]? ReadTimeSpanArray() => ReadElements<TimeSpan, TimeSpanElement>();

    /// <summary>Reads an array of objects that are all of this type.</summary>
    public T[]? ReadObjectArray<T>()
        where T : class
    {
        switch (ReadTypeCode())
        {
            case SerializedType.NullType:
                return null;
            case SerializedType.EmptyObjectArrayType:
                return [];
            case SerializedType.EmptyTypedArrayType:
                throw new InvalidDataException(
                    $"None of the deserialized values can be casted to the specified elementType: '{typeof(T).FullName}'"
                );
            case SerializedType.OtherTypedArrayType:
                // The array was written as an object, so its element type comes first.
                ReadOptimizedType();
                // The cast holds because the array is created with T as its element type, not with
                // the type that was just read.
                return (T[])ReadOptimizedObjectArray(typeof(T));
            default:
                return (T[])ReadOptimizedObjectArray(typeof(T));
        }
    }

    public string?[] ReadOptimizedStringArray() => (string?[])ReadOptimizedObjectArray(typeof(string));

    public ArrayList ReadOptimizedArrayList() => new(ReadOptimizedObjectArray(null));

    /// <summary>Reads the count and the elements. Equal consecutive elements may be stored once, with the number of repetitions.</summary>
    public object?[] ReadOptimizedObjectArray(Type? elementType)
    {
        // An array of a value type can't be cast to object?[], so this is refused before anything
        // is read.
        if (elementType is { IsValueType: true })
            throw new InvalidCastException($"An array of {elementType} can't contain objects");
        // Must come before TakeSlots, because at the outermost level it sets the budget that
        // TakeSlots draws from. It stays outside the try block, since a failed Enter hasn't raised
        // the depth.
        Enter();
        try
        {
            int count = TakeSlots();
            var values = (object?[])Array.CreateInstance(elementType ?? typeof(object), count);
            int filled = 0;
            while (filled < count)
            {
                SerializedType code = ReadTypeCode();
                object? value = null;
                // The number of repetitions after the first value. Five equal strings are stored
                // as the sequence code, the string and 4, and fill 4 + 1 elements.
                uint more = 0;
                switch (code)
                {
                    case SerializedType.NullType:
                        break;
                    case SerializedType.NullSequenceType:
                        more = ReadVarint32();
                        break;
                    case SerializedType.DBNullSequenceType:
                        value = DBNull.Value;
                        more = ReadVarint32();
                        break;
                    case SerializedType.DuplicateValueSequenceType:
                        // The value is read once, so all elements of the run refer to the same
                        // object.
                        value = ReadObject();
                        more = ReadVarint32();
                        break;
                    default:
                        // The type code is already consumed, so ReadObject would take the next
                        // byte for it.
                        value = ProcessObject(code);
                        break;
                }
                // The uint and the int are compared as long, so a huge count can't wrap around.
                // After this check, the casts to int below are in range.
                if (more >= count - filled)
                    throw new InvalidDataException($"A run of {more + 1L} values, but only {count - filled} remain");
                // New arrays contain nulls already, so a run of nulls only moves the position. A
                // value that doesn't fit the element type makes Array.Fill throw.
                if (value is not null)
                    Array.Fill(values, value, filled, (int)more + 1);
                filled += (int)more + 1;
            }
            return values;
        }
        finally
        {
            _depth--;
        }
    }

    private T[]? ReadIntegers<T>()
        where T : unmanaged, IBinaryInteger<T>
    {
        return ReadElements<T, IntegerElement<T>>();
    }

    private T[]? ReadElements<T, TElement>()
        where TElement : struct, IArrayElement<T>
    {
        if (IsNullOrEmpty(out T[]? values, out SerializedType code))
            return values;
        // The order is fixed by the stream: type code, flags if the code calls for them, count,
        // elements.
        BitArray? compact = ReadTypedArrayOptimizeFlags(code);
        values = new T[ReadVarintCount(leastBytesEach: 1)];
        // An empty flag array stands for all elements being compact, so it is exempt from the
        // length check.
        if (compact is { Length: > 0 } && compact.Length != values.Length)
            throw new InvalidDataException($"{compact.Length} flags for {values.Length} elements");
        for (int i = 0; i < values.Length; i++)
        {
            // Null flags mean that each element is full. With the flags 1, 0, 1, an int array
            // holds a varint, four raw bytes and another varint.
            bool isCompact = compact is not null && (compact.Length == 0 || compact[i]);
            values[i] = isCompact ? TElement.ReadCompact(this) : TElement.ReadFull(this);
        }
        return values;
    }

    /// <summary>
    /// Consumes the type code and hands it back, because ReadElements still needs it to find out
    /// about the flags.
    /// </summary>
    private bool IsNullOrEmpty<T>(out T[]? values, out SerializedType code)
    {
        code = ReadTypeCode();
        values = code == SerializedType.EmptyTypedArrayType ? [] : null;
        return code is SerializedType.NullType or SerializedType.EmptyTypedArrayType;
    }

    private T[] ReadRawArray<T>()
        where T : unmanaged
    {
        // The count is checked against the element size before memory is allocated: 1,000 floats
        // need 4,000 remaining bytes.
        var values = new T[ReadVarintCount(Unsafe.SizeOf<T>())];
        BaseStream.ReadExactly(MemoryMarshal.AsBytes(values.AsSpan()));
        return values;
    }

    /// <summary>Reads a flag for each element of an array: whether a number or time has the short form, or whether an object is null.</summary>
    /// <returns>
    /// Null if no number or time has the short form, or if each object has its own type code. Empty if all numbers or times have the short form, or
    /// if no object is null.
    /// </returns>
    private BitArray? ReadTypedArrayOptimizeFlags(SerializedType code) =>
        code switch
        {
            SerializedType.FullyOptimizedTypedArrayType => SerializationWriter.FullyOptimizableTypedArray,
            SerializedType.PartiallyOptimizedTypedArrayType => ReadOptimizedBitArray(),
            _ => null,
        };
}
