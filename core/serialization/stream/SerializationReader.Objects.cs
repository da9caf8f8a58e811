/*
 * Turns a type code and the data after it into an object. ReadObject reads the code and
 * ProcessObject guards the nesting, then Decode handles single values and passes other codes to
 * ProcessArrayTypes. Arrays, recreated objects and surrogates can contain further values, so these
 * methods call each other recursively. The fields _depth and _slotsLeft span one such recursion:
 * the outermost Enter sets the budget, TakeSlots uses it up, and whoever called Enter must lower
 * the depth again in a finally block.
 */
using System.Collections;
using BitArray = System.Collections.BitArray;

namespace Zorvik.Serialization;

public sealed partial class SerializationReader
{
    /// <summary>
    /// Bounds the recursion, because a stack overflow can't be caught. An object array within a
    /// value takes two levels, one in ProcessObject and one in ReadOptimizedObjectArray, so at most
    /// 32 such arrays fit inside one another.
    /// </summary>
    private const int MaxNesting = 64;

    /// <summary>
    /// Limits the memory that damaged data can allocate. All arrays within a value can have as many elements in total as the stream has bytes left,
    /// plus this number. The addition is for equal elements in a row, which are stored only once.
    /// </summary>
    private const int ExtraSlots = 1 << 16;

    // In the order of the type codes.
    private static readonly object[] Zeros = [(byte)0, (sbyte)0, '\0', 0m, 0d, 0f, (short)0, 0, 0L, (ushort)0, 0u, 0ul];
    /// <summary>
    /// Decode uses the distance from the first code of the group as the index, so a distance of 7
    /// gives the int. Reordering either array or the codes would change the type of the values. The
    /// boxed objects are shared by all reads.
    /// </summary>
    private static readonly object[] Ones = [(byte)1, (sbyte)1, '\x1', 1m, 1d, 1f, (short)1, 1, 1L, (ushort)1, 1u, 1ul];

    /// <summary>
    /// The number of Enter calls that haven't been undone. It is zero between outermost values,
    /// which is how Enter recognizes a new one.
    /// </summary>
    private int _depth;
    /// <summary>
    /// The array elements that the current outermost value may still create. It is valid only after
    /// Enter.
    /// </summary>
    private long _slotsLeft;

    /// <summary>Reads a value with its type code.</summary>
    public object? ReadObject() => ProcessObject(ReadTypeCode());

    /// <summary>
    /// Takes a code that was already read, for callers that have to look at it first.
    /// </summary>
    private object? ProcessObject(SerializedType code)
    {
        Enter();
        try
        {
            return Decode(code);
        }
        finally
        {
            _depth--;
        }
    }

    private void Enter()
    {
        // Throws before the depth is raised, so callers place Enter before their try block;
        // otherwise their finally block would lower the depth once too often.
        if (_depth >= MaxNesting)
            throw new InvalidDataException($"Values are nested more than {MaxNesting} deep");
        _depth++;
        // Nested values keep the remaining budget. A new one at each level would let the arrays
        // multiply their sizes.
        if (_depth == 1)
            _slotsLeft = BytesLeft + ExtraSlots;
    }

    /// <summary>Reads the length of an array whose elements may take no bytes, and checks it.</summary>
    private int TakeSlots()
    {
        uint count = ReadVarint32();
        // If a value starts with 1,000 bytes left, its budget is 66,536. A first array of 60,000
        // elements leaves 6,536, so a second one of 10,000 throws, even if it is nested in the
        // first. The field is a long, so subtracting any uint can't overflow.
        _slotsLeft -= count;
        if (_slotsLeft < 0)
            throw new InvalidDataException($"An array of {count} elements is too large for the data");
        return (int)count;
    }

    /// <summary>
    /// A code below NullType already belongs to a string, so it is passed on instead of being
    /// dropped. The codes for negative integers store the complement, which is small for small
    /// negative numbers: -5 is stored as 4, and ~4 is -5 again. Codes for fixed values, such as the
    /// empty string, have no data after them. Each arm must consume exactly the data of its value,
    /// or the next read starts at the wrong place.
    /// </summary>
    private object? Decode(SerializedType code) =>
        code switch
        {
            < SerializedType.NullType => ReadTokenizedString((byte)code),
            SerializedType.NullType => null,
            SerializedType.DBNullType => DBNull.Value,
            SerializedType.OtherType => throw new InvalidOperationException(
                "Compact streams don't support values of the general formatter"
            ),
            SerializedType.BooleanTrueType => true,
            SerializedType.BooleanFalseType => false,
            SerializedType.ByteType => ReadByte(),
            SerializedType.SByteType => ReadSByte(),
            SerializedType.CharType => ReadChar(),
            SerializedType.DecimalType => ReadOptimizedDecimal(),
            SerializedType.DoubleType => ReadDouble(),
            SerializedType.SingleType => ReadSingle(),
            SerializedType.Int16Type => ReadInt16(),
            SerializedType.Int32Type => ReadInt32(),
            SerializedType.Int64Type => ReadInt64(),
            SerializedType.UInt16Type => ReadUInt16(),
            SerializedType.UInt32Type => ReadUInt32(),
            SerializedType.UInt64Type => ReadUInt64(),
            >= SerializedType.ZeroByteType and <= SerializedType.ZeroUInt64Type => Zeros[code - SerializedType.ZeroByteType],
            >= SerializedType.OneByteType and <= SerializedType.OneUInt64Type => Ones[code - SerializedType.OneByteType],
            SerializedType.MinusOneInt16Type => (short)-1,
            SerializedType.MinusOneInt32Type => -1,
            SerializedType.MinusOneInt64Type => -1L,
            SerializedType.OptimizedInt16Type => ReadOptimizedInt16(),
            SerializedType.OptimizedInt16NegativeType => (short)~ReadOptimizedInt16(),
            SerializedType.OptimizedUInt16Type => ReadOptimizedUInt16(),
            SerializedType.OptimizedInt32Type => ReadOptimizedInt32(),
            SerializedType.OptimizedInt32NegativeType => ~ReadOptimizedInt32(),
            SerializedType.OptimizedUInt32Type => ReadOptimizedUInt32(),
            SerializedType.OptimizedInt64Type => ReadOptimizedInt64(),
            SerializedType.OptimizedInt64NegativeType => ~ReadOptimizedInt64(),
            SerializedType.OptimizedUInt64Type => ReadOptimizedUInt64(),
            SerializedType.OptimizedDateTimeType => ReadOptimizedDateTime(),
            SerializedType.OptimizedTimeSpanType => ReadOptimizedTimeSpan(),
            SerializedType.EmptyStringType => "",
            SerializedType.SingleSpaceType => " ",
            SerializedType.SingleCharStringType => ReadChar().ToString(),
            SerializedType.YStringType => "Y",
            SerializedType.NStringType => "N",
            SerializedType.DateTimeType => ReadDateTime(),
            SerializedType.MinDateTimeType => DateTime.MinValue,
            SerializedType.MaxDateTimeType => DateTime.MaxValue,
            SerializedType.TimeSpanType => ReadTimeSpan(),
            SerializedType.ZeroTimeSpanType => TimeSpan.Zero,
            SerializedType.GuidType => ReadGuid(),
            SerializedType.EmptyGuidType => Guid.Empty,
            SerializedType.BitVector32Type => ReadBitVector32(),
            SerializedType.BitArrayType => ReadOptimizedBitArray(),
            SerializedType.TypeType => ReadOptimizedString() is { } name ? StreamTypes.Find(name) : null,
            SerializedType.SingleInstanceType => CreateSingleInstance(ReadStringDirect()),
            SerializedType.ArrayListType => ReadOptimizedArrayList(),
            SerializedType.EmptyObjectArrayType => Array.Empty<object>(),
            SerializedType.OwnedDataSerializableAndRecreatableType => ReadRecreated(ReadOptimizedType()),
            SerializedType.EnumType => ReadEnum(ReadOptimizedType()),
            SerializedType.OptimizedEnumType => ReadOptimizedEnum(ReadOptimizedType()),
            SerializedType.SurrogateHandledType => ReadBySurrogate(ReadOptimizedType()),
            SerializedType.EmptyObjectTableType => Array.Empty<object[]>(),
            _ => ProcessArrayTypes(code) ?? throw new InvalidOperationException($"Unrecognized TypeCode: {code}"),
        };

    /// <summary>
    /// Returns null for a code that isn't an array, which Decode turns into an exception.
    /// </summary>
    private object? ProcessArrayTypes(SerializedType code)
    {
        switch (code)
        {
            case SerializedType.ObjectArrayType:
                return ReadOptimizedObjectArray(null);
            case SerializedType.EmptyTypedArrayType:
                // The element type is stored even without elements, so the result has the right
                // array type.
                return Array.CreateInstance(ReadOptimizedType(), 0);
            case SerializedType.NonOptimizedTypedArrayType:
            case SerializedType.FullyOptimizedTypedArrayType:
            case SerializedType.PartiallyOptimizedTypedArrayType:
                return ReadTypedArray(code);
            case SerializedType.OtherTypedArrayType:
                return ReadOptimizedObjectArray(ReadOptimizedType());
            case SerializedType.BooleanArrayType:
                // The flags are stored as bits and unpacked here, because callers expect a bool
                // array.
                BitArray bits = ReadOptimizedBitArray();
                var flags = new bool[bits.Length];
                bits.CopyTo(flags, 0);
                return flags;
            case SerializedType.ByteArrayType:
                // The length follows directly. ReadByteArray can't be used, since it would first
                // read another type code.
                return ReadBytes((int)ReadVarint32());
            case SerializedType.CharArrayType:
                return ReadChars((int)ReadVarint32());
            case SerializedType.DateTimeArrayType:
                // Unlike the raw arrays, this one has a second type code after the one consumed
                // here. It tells which elements have the short form. The integer and TimeSpan
                // arrays work the same way.
                return ReadDateTimeArray();
            case SerializedType.DecimalArrayType:
                // Decimals have no fixed size here, so the count is only checked against one byte
                // for each.
                var decimals = new decimal[ReadVarintCount(leastBytesEach: 1)];
                for (int i = 0; i < decimals.Length; i++)
                    decimals[i] = ReadOptimizedDecimal();
                return decimals;
            case SerializedType.DoubleArrayType:
                return ReadRawArray<double>();
            case SerializedType.SingleArrayType:
                return ReadRawArray<float>();
            case SerializedType.GuidArrayType:
                return ReadRawArray<Guid>();
            case SerializedType.Int16ArrayType:
                return ReadInt16Array();
            case SerializedType.Int32ArrayType:
                return ReadInt32Array();
            case SerializedType.Int64ArrayType:
                return ReadInt64Array();
            case SerializedType.SByteArrayType:
                return ReadRawArray<sbyte>();
            case SerializedType.TimeSpanArrayType:
                return ReadTimeSpanArray();
            case SerializedType.UInt16ArrayType:
                return ReadUInt16Array();
            case SerializedType.UInt32ArrayType:
                return ReadUInt32Array();
            case SerializedType.UInt64ArrayType:
                return ReadUInt64Array();
            case SerializedType.StringArrayType:
                return ReadOptimizedStringArray();
            default:
                return null;
        }
    }

    /// <summary>Reads an array of objects. Either each object has its own type code, or all objects are of the array's element type.</summary>
    private Array ReadTypedArray(SerializedType code)
    {
        // The stream holds the flags, the count and the element type in this order. Here a set
        // flag marks a null element, not a compact one.
        BitArray? absent = ReadTypedArrayOptimizeFlags(code);
        // Null elements take no bytes beyond their flag, so the count can't be checked against the
        // remaining bytes and is taken from the budget instead.
        int count = TakeSlots();
        Type element = ReadOptimizedType();
        // With flags, the elements have no type codes of their own, so the element type alone must
        // tell how to read them. This is checked before the array is created.
        if (absent is not null && !StreamTypes.IsRecreatable(element))
            throw new InvalidCastException($"{element} doesn't read its own content");
        if (absent is { Length: > 0 } && absent.Length != count)
            throw new InvalidDataException($"{absent.Length} flags for {count} elements");

        var values = Array.CreateInstance(element, count);
        for (int i = 0; i < count; i++)
        {
            // An element whose flag is set is skipped and stays null. With the flags 0, 1, 0, only
            // the first and third elements are read from the stream.
            if (absent is null)
                values.SetValue(ReadObject(), i);
            else if (absent.Length == 0 || !absent[i])
                values.SetValue(ReadRecreated(element), i);
        }
        return values;
    }

    private IOwnedDataSerializable ReadRecreated(Type type)
    {
        // Checked before the instance is created, so that no constructor runs for a type that
        // couldn't be used afterwards.
        if (!StreamTypes.IsRecreatable(type))
            throw new InvalidCastException($"{type} doesn't read its own content");
        var instance = (IOwnedDataSerializable)Activator.CreateInstance(type)!;
        // The object reads its own content and may call ReadObject for its members. These count as
        // nested values, because the depth is still raised.
        ReadOwnedData(instance, null);
        return instance;
    }

    /// <summary>
    /// The surrogate must be registered before reading. Without it the value can't be skipped
    /// either, because only its type is known here and not its length, so this throws.
    /// </summary>
    private object? ReadBySurrogate(Type type) =>
        SerializationWriter.TryFindSurrogateForType(type, out IFastSerializationTypeSurrogate? surrogate)
            ? surrogate.Deserialize(this, type)
            : throw new InvalidOperationException($"typeSurrogate not found: {type}");

    /// <summary>
    /// All arms are widened to ulong, and signed numbers keep their sign bits. An int of -2 becomes
    /// 2^64-2, and Enum.ToObject keeps the low 32 bits, which are -2 again. Long values use the
    /// last arm, as their eight bytes are the same with or without a sign.
    /// </summary>
    private object ReadEnum(Type type) =>
        Enum.ToObject(
            type,
            Type.GetTypeCode(EnumNumber(type)) switch
            {
                TypeCode.Int32 => (ulong)ReadInt32(),
                TypeCode.Byte => ReadByte(),
                TypeCode.Int16 => (ulong)ReadInt16(),
                TypeCode.UInt32 => ReadUInt32(),
                TypeCode.SByte => (ulong)ReadSByte(),
                TypeCode.UInt16 => ReadUInt16(),
                _ => ReadUInt64(),
            }
        );

    /// <summary>
    /// The varint form suits small values: 300 takes the two bytes 0xAC and 0x02, which give 44 +
    /// (2 &lt;&lt; 7).
    /// </summary>
    private object ReadOptimizedEnum(Type type) =>
        Enum.ToObject(
            type,
            Type.GetTypeCode(EnumNumber(type)) switch
            {
                TypeCode.Int32 or TypeCode.UInt32 or TypeCode.Int64 or TypeCode.UInt64 => ReadVarint64(),
                _ => ReadUInt64(),
            }
        );

    /// <summary>
    /// Type.GetTypeCode needs the underlying number type. The check also stops a stream that names
    /// some other type.
    /// </summary>
    private static Type EnumNumber(Type type) =>
        type.IsEnum ? Enum.GetUnderlyingType(type) : throw new InvalidCastException($"{type} is not an enumeration");

    /// <summary>
    /// Only the type name is stored, so the object has the state that its parameterless constructor
    /// gives it. An unknown type or a failed construction gives null, and reading can go on because
    /// the name is already consumed.
    /// </summary>
    private static object? CreateSingleInstance(string typeName)
    {
        try
        {
            // Private constructors are allowed too, which singleton classes usually have.
            return StreamTypes.Find(typeName) is { } type ? Activator.CreateInstance(type, nonPublic: true) : null;
        }
        catch (Exception error)
            when (error is MissingMethodException or System.Reflection.TargetInvocationException or MemberAccessException)
        {
            return null;
        }
    }
}
